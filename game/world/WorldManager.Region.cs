using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// The region under the town. It is followed from the first time that somebody asks, so that the story hears of the first one.
public sealed partial class WorldManager
{
    IWorldRegion? _region;
    bool _followsRegion;

    /// <summary>Takes a town that was under way to its place after a load.</summary>
    public Routine? Arrival { get; private set; }

    [OnlyAlive] public static WorldMapTownheart? MapTownheart => GameManager.WorldMapManager?.Townheart;

    public IWorldRegion? CurrentRegion
    {
        get
        {
            _followsRegion = true;
            if (_region is null)
                UpdateRegion(MapTownheart is { Initialized: true } townheart ? townheart.Position : TownheartWorldPosition);
            return _region;
        }
    }

    public static bool TryReturnCurrentRegion([NotNullWhen(true)] out IWorldRegion? region) =>
        (region = GameManager.WorldManager?.CurrentRegion) is not null;

    /// <summary>Finds the properties of the current region.</summary>
    public static bool TryReturnRegionProperties([NotNullWhen(true)] out WorldRegionProperties? regionProperties) =>
        (regionProperties = ReturnRegionProperties(GameManager.WorldManager?.CurrentRegion?.Type ?? default)) is not null;

    public static WorldRegionProperties? ReturnRegionProperties(WorldRegionType type) =>
        GameSettings.ReturnWorldSettings()?.ReturnRegionProperties(type);

    public static bool TryReturnRegionContainingWorldPosition([NotNullWhen(true)] out IWorldRegion? region, Vector3 worldPosition)
    {
        region = null;
        return CurrentWorld is { } world && world.TryReturnRegionContainingPosition(out region, worldPosition.Vector2TopDown());
    }

    public void Arrive(WorldMap.VoyagePersistentData voyage) => Arrival = Routines.Start(voyage.Arrive(), this);

    void FollowMapTownheart()
    {
        // Also while the town only drifts on with its helm let go.
        if (_followsRegion && WorldMapManager.WorldMap is { IsOpen: true } map) UpdateRegion(map.Townheart.Position);
    }

    void OnTownheartMoved(GameEvent? gameEvent)
    {
        if (_followsRegion) UpdateRegion(TownheartWorldPosition);
    }

    void UpdateRegion(Vector3 townheartPosition)
    {
        TryReturnRegionContainingWorldPosition(out var region, townheartPosition);
        if (region == _region) return;
        _region = region;
        region?.Enter();
    }
}
