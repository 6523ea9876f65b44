namespace WrackleGame;

/// <summary>Opens and closes the map of the world.</summary>
public sealed class WorldMapManager : SceneBehaviour
{
    static readonly PerScene<List<IWorldMapMarkerTarget>> Marked = new(() => []);

    /// <summary>The town on the map, once there is a map.</summary>
    [OnlyAlive] public WorldMapTownheart? Townheart { get; set; }

    public static IReadOnlyList<IWorldMapMarkerTarget> MarkerTargets => Marked.Value;

    public void Initialize() { }

    public static void InstantiateMarker(IWorldMapMarkerTarget target) => Marked.Value.AddUnique(target);

    public static void DestroyMarker(IWorldMapMarkerTarget target) => Marked.Value.Remove(target);

    /// <summary>So near to the row's end the town gets a new tile.</summary>
    public static float ReturnTileSpawningRange(float withoutMap) => withoutMap;

    /// <summary>None until the map has built that tile.</summary>
    public static WorldMapFogOfWar.PersistentData? ReturnFogOfWarPersistentData(WorldTile tile) => null;

    /// <summary>Centres the open map; false while it is closed.</summary>
    public static bool CenterOnTownheart() => false;
}
