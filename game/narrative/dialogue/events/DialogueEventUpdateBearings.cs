/*
 * Gives landmarks a scouting state, bearing features and an icon, and can clear the fog around
 * them. `TriggerEvent` collects them from quest variables, from the regions of those landmarks, or
 * from the region that `FindRegion` picks. All of them end in `UpdateBearing`, which decides
 * whether an active bearing may be touched.
 */
namespace WrackleGame;

/// <summary>Puts landmarks on the chart and its compass.</summary>
public sealed class DialogueEventUpdateBearings : IDialogueEvent
{
    public enum Mode
    {
        QuestLandmarkVariable = 0,
        QuestLandmarkVariableRegion = 1,
        QuestLandmarkVariableAndRegion = 2,
        CurrentRegion = 3,
    }

    [Authored] Mode _mode;
    [Authored] QuestVariableReference[] _landmarkVariables = [];
    [Authored] WorldMapScoutingId _scoutingIds;
    [Authored] BearingFeatures _bearingFeatures;
    [Authored] BearingIconType _bearingIcon;
    [Authored] bool _overrideActiveBearing;
    [Authored] ScoutingState _scoutingState;
    [Authored] bool _clearFogOfWar;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (_mode == Mode.CurrentRegion)
        {
            if (FindRegion() is { } here) ApplyBearingFeaturesToLandmarksInRegion(here);
            return;
        }
        foreach (var variable in _landmarkVariables)
        {
            if (variable.GetValue<LandmarkSpawner>() is not { } landmark) continue;
            // A landmark named by a variable is updated whatever its scouting id; those reached
            // through its region must pass `IsMeant`.
            if (_mode != Mode.QuestLandmarkVariableRegion) UpdateBearing(landmark);
            if (_mode != Mode.QuestLandmarkVariable && landmark.Region is { } its) ApplyBearingFeaturesToLandmarksInRegion(its);
        }
    }

    public void ApplyBearingFeaturesToLandmarksInRegion(IWorldRegion region)
    {
        foreach (var landmark in region.Landmarks)
            if (IsMeant(landmark)) UpdateBearing(landmark);
    }

    public void UpdateBearing(LandmarkSpawner landmark)
    {
        // Without the override an active bearing stops everything, the scouting state and the fog
        // as well as the icon.
        if (landmark.IsBearingActive() && !_overrideActiveBearing) return;
        landmark.RaiseScoutingState(_scoutingState);
        if (_clearFogOfWar) landmark.ClearFogOfWar();
        landmark.SetBearingFeatures(_bearingFeatures, _bearingIcon);
    }

    /// <summary>The town's own, else the nearest charted one: the town may have sailed on while somebody looked.</summary>
    IWorldRegion? FindRegion()
    {
        if (!WorldManager.TryReturnWorld(out var world)) return null;
        WorldManager.TryReturnCurrentRegion(out var current);
        // The current region scores -1, below any squared distance, so it wins if it holds a
        // landmark that is meant. Otherwise scouted regions whose nearest such landmarks lie 30
        // and 50 away score 900 and 2500, and the first is taken. With none left the result is
        // null.
        return world.AllRegions
            .Where(region => region == current || region.Flags.HasFlag(WorldRegionFlags.Scouted))
            .Where(region => region.Landmarks.Any(IsMeant))
            .MinBy(region => region == current ? -1 : region.Landmarks.Where(IsMeant)
                .Min(place => Vector3.DistanceSquared(place.WorldPosition, world.TownheartWorldPosition)));
    }

    /// <summary>
    /// One shared bit is enough: ids 6 and 2 share 2, while 4 and 2 share nothing. With no ids
    /// authored no landmark is meant.
    /// </summary>
    bool IsMeant(LandmarkSpawner landmark) => (landmark.ScoutingId & _scoutingIds) != 0;
}
