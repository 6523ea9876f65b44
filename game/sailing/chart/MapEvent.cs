namespace WrackleGame;

/// <summary>Something happened on the world's map.</summary>
public sealed class MapEvent(GameEventType eventType) : GameEvent(eventType)
{
    public MapPath.State State { get; init; }
    public WorldTile? WorldTile { get; init; }
    public IWorldRegion? Region { get; init; }
    public PointOfInterestSpawner? PointOfInterestSpawner { get; init; }
    public IWorldMapCompassBearingTarget? BearingTarget { get; init; }
    public WeatherManager.Terraformer? Terraformer { get; init; }

    public static void DispatchTerraformerSpawned(WeatherManager.Terraformer zone) =>
        new MapEvent(GameEventType.TerraformerSpawned) { Terraformer = zone }.Dispatch();

    public static void DispatchTerraformerRemoved(WeatherManager.Terraformer zone) =>
        new MapEvent(GameEventType.TerraformerRemoved) { Terraformer = zone }.Dispatch();

    public static void DispatchCompassBearingTargetUpdate(IWorldMapCompassBearingTarget target) =>
        new MapEvent(GameEventType.CompassBearingTargetUpdate) { BearingTarget = target }.Dispatch();

    public static void DispatchDeactivateCompassBearingTarget(IWorldMapCompassBearingTarget target) =>
        new MapEvent(GameEventType.DeactivateCompassBearingTarget) { BearingTarget = target }.Dispatch();

    public static void DispatchMapPathStateUpdated(MapPath.State state) =>
        new MapEvent(GameEventType.MapPathStateUpdated) { State = state }.Dispatch();

    public static void DispatchWorldTiledAddedEvent(WorldTile tile) =>
        new MapEvent(GameEventType.WorldTileAdded) { WorldTile = tile }.Dispatch();

    public static void DispatchWorldTileRemovedEvent(WorldTile tile) =>
        new MapEvent(GameEventType.WorldTileRemoved) { WorldTile = tile }.Dispatch();

    public static void DispatchRegionEntered(IWorldRegion region)
    {
        var type = region.Flags.HasFlag(WorldRegionFlags.Visited) ? GameEventType.RegionReentered : GameEventType.RegionEntered;
        new MapEvent(type) { Region = region }.Dispatch();
    }

    public static void DispatchPointOfInterestSpawned(WorldTile tile, PointOfInterestSpawner spawner) =>
        new MapEvent(GameEventType.PointOfInterestSpawned) { WorldTile = tile, PointOfInterestSpawner = spawner }.Dispatch();
}
