namespace WrackleGame;

/// <summary>Opens and closes the sea chart: by its key, and by zooming out of the town or into the chart.</summary>
public sealed class WorldMapManager : SceneBehaviour
{
    [Authored] WorldMap? _worldMap;
    [Authored] ActionRef _toggleMapAction = CtlmapConsts.Action.Open_Map;

    /// <summary>The chart; none in a scene without one.</summary>
    [OnlyAlive] public static WorldMap? WorldMap => GameManager.WorldMapManager?._worldMap.OrNull();

    /// <summary>The town on the map.</summary>
    [OnlyAlive] public WorldMapTownheart? Townheart => _worldMap.OrNull()?.Townheart;

    public static IEnumerable<IWorldMapMarkerTarget> MarkerTargets => Canvas?.Targets ?? [];

    /// <summary>The chart can be opened: nothing is in hand to be built.</summary>
    public static bool CanOpenMap => UIManager.State is not (UIState.Building or UIState.Architect);

    [OnlyAlive] static WorldMapCanvas? Canvas => GameManager.UIManager?.WorldMapCanvas;

    public void Initialize()
    {
        if (!_worldMap.Exists()) return;
        _worldMap.Initialize();
        GameEventDispatcher.AddListener(GameEventType.CameraMaxZoom, _ => OpenByZoom());
        GameEventDispatcher.AddListener(GameEventType.CameraMinZoom, _ => TryCloseMap());
    }

    protected override void OnFrame()
    {
        if (GameManager.Gamepaused || UIManager.IsPaused || !WrackleInputManager.GetButtonDown(_toggleMapAction)) return;
        if (!TryCloseMap()) OpenMap();
    }

    public void OpenMap()
    {
        if (CanOpenMap) _worldMap.OrNull()?.Open();
    }

    /// <summary>Whoever looks for a place for his buoy or cable only wants to see more of the town.</summary>
    void OpenByZoom()
    {
        if (!CursorManager.HasTool) OpenMap();
    }

    public bool TryCloseMap() => _worldMap.OrNull() is { IsOpen: true } map && map.Close();

    /// <summary>
    /// Shows something in the town at once, or as soon as the open chart has made way. While that has to stay, the player hears
    /// why, and the answer is false.
    /// </summary>
    public static bool ShowInTown(Action show)
    {
        if (WorldMap is not { IsOpen: true } map) show();
        else if (!map.Close(closed: show))
        {
            MapUIInteractable.SayWhyMapStays();
            return false;
        }
        return true;
    }

    public static void InstantiateMarker(IWorldMapMarkerTarget target) => Canvas?.InstantiateMarker(target);

    public static void DestroyMarker(IWorldMapMarkerTarget target) => Canvas?.TryDestroyMarker(target);

    /// <summary>How near to the row's end the town gets a new tile.</summary>
    public static float ReturnTileSpawningRange(float withoutMap) => WorldMap?.ReturnTileSpawningRange() ?? withoutMap;

    /// <summary>What a save keeps of a tile's fog. None until the map has built the tile.</summary>
    public static WorldMapFogOfWar.PersistentData? ReturnFogOfWarPersistentData(WorldTile tile) =>
        WorldMap?.ReturnFogOfWarPersistentData(tile);

    /// <summary>Centres the open map; false while it is closed.</summary>
    public static bool CenterOnTownheart()
    {
        if (WorldMap is not { IsOpen: true } map) return false;
        map.CenterOnTownheart();
        return true;
    }
}
