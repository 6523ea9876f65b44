namespace WrackleGame;

/// <summary>Foresees, while something is being placed, whether cables could join it to the town's heart.</summary>
public static class CablePlan
{
    /// <summary>It may stand there all the same: a mast can follow.</summary>
    public static PlacementFault FindConcern(VisualPrefab preview) =>
        EnergyGridConnector.FindPlug(preview) is { } plug && !CanJoinHeart(plug.Position)
            ? PlacementFault.BeyondCables
            : PlacementFault.None;

    /// <summary>Through whatever stands or is being built between them and has the plugs for it.</summary>
    static bool CanJoinHeart(Vector3 plug)
    {
        List<EnergyGridConnector> free =
            [.. QuickConnecting.QuickConnectors.Select(spot => spot.Component).Where(connector => connector.HasFreePlug)];
        var joined = free.FindAll(connector => connector.EnergyGrid is { IsTownheartGrid: true });
        for (var i = 0; i < joined.Count; i++)
        {
            var next = joined[i];
            if (next.Reaches(plug)) return true;
            foreach (var entry in free.Except(joined).Where(other => next.Reaches(other.ConnectionTransform.Position)).ToArray())
                joined.AddUniqueRange(free.Where(other => LeadsOn(entry, other)));
        }
        return false;
    }

    /// <summary>The cable that comes in takes a plug; whatever is cabled to that building already keeps its own.</summary>
    static bool LeadsOn(EnergyGridConnector entry, EnergyGridConnector exit) => exit == entry
        ? entry.Connections.Count(other => !other.Exists()) > 1
        : exit.EnergyGrid is { } grid && grid == entry.EnergyGrid;
}
