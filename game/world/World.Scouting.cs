using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// What the player comes to know of the world.
public sealed partial class World
{
    /// <summary>Reveals a place, all others in the square around it, and the sea within the clear radius.</summary>
    public void ClearFogOfWar(ISpawner spawner, float clearRadius, float scoutRadius)
    {
        spawner.RaiseScoutingState(ScoutingState.Scouted);
        var square = new Rect(spawner.WorldPosition2D, Vector2.Zero).Grow(scoutRadius);
        foreach (var other in _tiles.Where(tile => tile.WorldBounds.Overlaps(square)).SelectMany(tile => tile.Places))
            if (square.Contains(other.WorldPosition2D)) other.RaiseScoutingState(ScoutingState.Scouted);
        WorldMapFogOfWar.ScoutArea(spawner.WorldPosition.Leveled(), clearRadius);
    }

    public bool TrySetScoutingStateInRegion([NotNullWhen(true)] out IWorldRegion? region, Vector3 position,
        ScoutingState scoutingState, Agent? agent)
    {
        if (!TryReturnRegionContainingPosition(out region, position.Vector2TopDown())) return false;
        foreach (var place in region.WorldTile.Places)
            if (region.ReturnContainsPosition3D(place.WorldPosition)) place.RaiseScoutingState(scoutingState);
        ScoutingEvent.DispatchRegionScouted(agent, region);
        return true;
    }
}
