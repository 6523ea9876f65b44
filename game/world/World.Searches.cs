using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Looking for places in the whole row. Of equally near ones the first in the row wins.
public sealed partial class World
{
    public IEnumerable<LandmarkSpawner> AllLandmarks => _tiles.SelectMany(tile => tile.Landmarks);

    /// <summary>The landmark at which somebody still waits to be rescued.</summary>
    public bool TryFindWaiting(ActorDescriptor actor, [NotNullWhen(true)] out LandmarkSpawner? place,
        [NotNullWhen(true)] out LandmarkActionRescue? rescue)
    {
        foreach (var candidate in AllLandmarks)
        {
            place = candidate;
            if (place.LandmarkBehaviour is ActionsBehaviour landmark
                && landmark.TryReturnAction(out rescue, includeCompleted: false)
                && rescue.HasDescriptor(actor)) return true;
        }
        (place, rescue) = (null, null);
        return false;
    }

    public IEnumerable<PointOfInterestSpawner> AllPointsOfInterest => _tiles.SelectMany(tile => tile.PointsOfInterest);

    public IEnumerable<IWorldRegion> AllRegions => _tiles.SelectMany(tile => tile.Regions);

    /// <summary>Where the player sees the town: on the map, once there is one.</summary>
    public Vector3 ShownTownheartPosition =>
        WorldManager.MapTownheart is { Initialized: true } townheart ? townheart.Position : TownheartWorldPosition;

    /// <summary>A town that is under way on the chart gets its new surroundings when it arrives.</summary>
    bool IsSceneUpToDate => ShownTownheartPosition.IsInRangeXZ(TownheartWorldPosition, 1);

    public IEnumerable<LandmarkSpawner> GetAllScoutingLandmarks() =>
        AllRegions.SelectMany(region => region.GetScoutingLandmarks());

    public int GetScoutedRegionsCount() => AllRegions.Count(region => region.Flags.HasFlag(WorldRegionFlags.Scouted));

    /// <summary>The patches within reach that cover a place of the scene.</summary>
    public IEnumerable<PointOfInterestSpawner> ReturnOverlappingPointsOfInterest(Vector3 spawnPosition) =>
        AllPointsOfInterest.Where(patch => patch.State == ISpawnerState.Interactable
            && patch.SpawnPosition.IsInRangeXZ(spawnPosition, patch.Properties.Radius));

    /// <summary>Of any type when none is given.</summary>
    public PointOfInterestSpawner? GetNearestPOIOfType(PointOfInterestProperties? poiType) =>
        Closest(AllPointsOfInterest.Where(patch => poiType is null || patch.Properties == poiType), ShownTownheartPosition);

    public bool TryReturnClosestUnscoutedLandmarkInRange([NotNullWhen(true)] out LandmarkSpawner? closest, float range,
        float offsetMinX, WorldMapScoutingId filter)
    {
        var minimumX = TownheartMaxX + offsetMinX;
        var candidates = AllLandmarks.Where(landmark =>
            !SkipLandmark(landmark, minimumX, ScoutingState.None) && landmark.MatchesScoutingFilter(filter));
        closest = TilesBetween(minimumX, TownheartWorldPosition.X + range).Any()
            ? Closest(candidates, TownheartWorldPosition, range)
            : null;
        return closest is not null;
    }

    /// <summary>In a corridor there is no way back, so what lies behind doesn't count.</summary>
    public bool SkipLandmark(LandmarkSpawner landmarkSpawner, float minimumX, ScoutingState maximumScouting)
    {
        var isBehind = TileProperties.IsCorridor && landmarkSpawner.WorldPosition.X < minimumX;
        return isBehind || landmarkSpawner.ScoutingState > maximumScouting;
    }

    /// <summary>Offers the picker the free places from the town's tile on, and new tiles until it takes one.</summary>
    public bool TryReturnDisabledLandmarkSpawner(ILandmarkPicker picker)
    {
        do
        {
            var places = new List<LandmarkSpawner>();
            TryReturnTileContainingPositionX(out var townTile, TownheartWorldPosition.X);
            var regions = _tiles.Skip(_tiles.IndexOf(townTile ?? _tiles[^1])).SelectMany(tile => tile.Regions);
            foreach (var region in regions.Where(region => !picker.SkipRegion(region)))
                region.PopulateDisabledLandmarkSpawners(places, picker.MaximumScoutingState);
            if (picker.SetBestPick(places)) return true;
        }
        while (TryForceNextTile(picker));
        return false;
    }

    IEnumerable<WorldTile> TilesBetween(float minimumX, float maximumX) =>
        _tiles.Where(tile => tile.WorldBounds.Max.X >= minimumX && tile.WorldBounds.X <= maximumX);

    static T? Closest<T>(IEnumerable<T> spawners, Vector3 position, float range = float.MaxValue) where T : class, ISpawner
    {
        T? closest = null;
        var shortest = range * range;
        foreach (var spawner in spawners)
        {
            var distance = spawner.WorldPosition.DistanceToSquared(position);
            if (distance < shortest) (closest, shortest) = (spawner, distance);
        }
        return closest;
    }
}
