namespace WrackleGame;

/// <summary>Opens and closes the map of the world.</summary>
public sealed class WorldMapManager : SceneBehaviour
{
    /// <summary>The town on the map, once there is a map.</summary>
    [OnlyAlive] public WorldMapTownheart? Townheart { get; set; }

    public void Initialize() { }

    /// <summary>So near to the row's end the town gets a new tile.</summary>
    public static float ReturnTileSpawningRange(float withoutMap) => withoutMap;

    /// <summary>None until the map has built that tile.</summary>
    public static WorldMapFogOfWar.PersistentData? ReturnFogOfWarPersistentData(WorldTile tile) => null;

    /// <summary>Centres the open map; false while it is closed.</summary>
    public static bool CenterOnTownheart() => false;
}
