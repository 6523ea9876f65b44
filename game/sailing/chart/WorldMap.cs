namespace WrackleGame;

/// <summary>
/// The sea chart, on which the town is sailed. Its coordinates are the world's. While it is open only the town's piece moves; the
/// town itself makes the whole way at once when the chart closes.
/// </summary>
public sealed partial class WorldMap : Component
{
    const float ColliderRange = 250;

    [Authored] Color _fadeColor = new(0, 0, 1);
    [Authored] float _fadeTime = 0.5f;
    [Authored] public CursorProperties MovementCursorProperties = null!;
    [Authored] WorldMapTownheart _townheart = null!;
    [Authored] WorldMapTownheartPhycis2D _townheartPhysics = null!;
    /// <summary>How far boats get, round the town and round where a planned course would take it.</summary>
    [Authored] WorldMapRange _boatRadiusRenderer = null!, _plannedBoatRadiusRenderer = null!;
    [Authored] WorldMapCompass _compass = null!;
    [Authored] WorldMapCameraController _worldCameraController = null!;
    [Authored] float _defaultFOWRange = 375, _defaultScoutRange = 250, _watchFOWRange = 750, _watchTowerScoutRange = 250;

    Engine _engine = null!;
    bool _isChangingState;

    public WorldMapTownheart Townheart => _townheart;
    public WorldMapCompass Compass => _compass;
    public WorldMapCameraController WorldCameraController => _worldCameraController;
    public bool IsOpen => SceneObject.ActiveSelf;

    /// <summary>Holds the town's body, and what stops it: landmarks nearby and the world's edge.</summary>
    public FlatWorld Bodies => field ??= new() { StepsByItself = false };

    static World World => GameManager.WorldManager!.World!;
    static AudioSettings Audio => GameSettings.Instance!.AudioSettings;
    static WorldMapCanvas Canvas => GameManager.UIManager!.WorldMapCanvas!;
    public static bool IsOnEndTile => WorldManager.TryReturnCurrentRegion(out var region) && region.WorldTile.IsEndTile;

    public void Initialize()
    {
        SceneObject.SetLayerRecursively(VessaLayerHelper.ToLayer((int)WorldLayers.Map));
        TryInitializeTownheart();
        _compass.Initialize();
        UpdateTiles();
        ListenForTiles();
        InitializeTerraformers();
        GameEventDispatcher.AddListener(GameEventType.RevealSpawner, OnRevealLandmark);
        Canvas.Initialize(this);
    }

    protected override void OnFrame()
    {
        UpdateGlobalShaderVariables();
        UpdateScouting();
        Pay(_townheartPhysics.TakeDistanceMoved());
        // A town on a course makes no way of its own yet: whoever takes the helm has it at once.
        var hasHelm = _townheartPhysics.ProcessedInput && (_townheartPhysics.Moved || BoundFor is not null);
        var isSteered = hasHelm && !_mouseMovementTargetActive;
        if (isSteered && !IsTownMovementBlocked) StartKeyMovement();
        else EndKeyMovement();
        UpdateHoveredLandmark();
        UpdateDrifters();
        var hasBoat = Community.PlayerCommunity!.HasBoat();
        _boatRadiusRenderer.SceneObject.SetActive(hasBoat);
        _plannedBoatRadiusRenderer.SceneObject.SetActive(hasBoat);
    }

    protected override void OnLateFrame()
    {
        UpdateLastHarbour();
        UpdatePlanningPath();
        var position = _townheart.Position.Vector2TopDown();
        World.UpdateTiles(position);
        WeatherManager.Instance?.TrySpawnTerraformer(out _, position);
        foreach (var tile in _tiles) tile.UpdatePhyscis(position, ColliderRange * ColliderRange);
    }

    public void Open() => Open(opened: null);

    /// <param name="opened">Comes before the chart is seen.</param>
    void Open(Action? opened)
    {
        if (_isChangingState || IsOpen || !TryInitializeTownheart()) return;
        _isChangingState = Fade.InOut(
            _fadeColor, _fadeTime, Activate + opened, () => GameEvent.Dispatch(GameEventType.TransitionedToMapView));
    }

    /// <summary>Opens the chart, if it is closed, and takes the view to a place of the world.</summary>
    public void OpenToShow(Vector3 place)
    {
        if (IsOpen) LookAt(place);
        else Open(() => LookAt(place));
    }

    /// <summary>
    /// The open chart can't be left: the town sails, a place is shown, or this is the last tile, where the story ends.
    /// </summary>
    public bool StaysOpen => IsOpen && (_townheart.IsMoving || IsRevealing || IsOnEndTile);

    public bool CanBeClosed() => !_isChangingState && !StaysOpen;

    /// <param name="closed">Comes before the town is seen.</param>
    public bool Close(Action? closed = null)
    {
        if (!IsOpen || !CanBeClosed()) return false;
        _isChangingState = Fade.InOut(
            _fadeColor, _fadeTime, Deactivate + closed, () => GameEvent.Dispatch(GameEventType.TransitionedFromMapView));
        if (_isChangingState) AddMovementBlocker(this);
        return _isChangingState;
    }

    public void CenterOnTownheart() => _worldCameraController.SetRelativePosition(Vector3.Zero);

    /// <summary>The view follows the town, and the player hasn't moved it away.</summary>
    public bool IsLookingAtTown => _worldCameraController.RelativePosition.Length() < _townheart.PieceRadius;

    bool IsTownOnScreen => _worldCameraController.Camera.Frustum.Touches(_townheart.Position, 0);

    public void LookAt(Vector3 place) =>
        _worldCameraController.SetRelativePosition((place - _townheart.Position).Leveled());

    /// <summary>The press that closed a window mustn't go on to sail the town.</summary>
    public void ActivateForwardInputWait()
    {
        _townheartPhysics.Forward.ActivateWait(CtlmapComponent.Wait.ForUpAndAxisZero);
        if (MovementCursorProperties is MouseMovementCursorProperties mode)
            mode.Interact.ActivateWait(CtlmapComponent.Wait.ForUpAndAxisZero);
    }

    /// <summary>A new game has no heart until the player has chosen one.</summary>
    bool TryInitializeTownheart()
    {
        if (_townheart.Initialized && _engine.Exists()) return true;
        if (Community.PlayerCommunity?.Engine.OrNull() is not { } engine) return false;
        _engine = engine;
        if (_townheart.Initialized) return true;
        _townheartPhysics.Initialize(this);
        _townheart.Initialize(_townheartPhysics);
        _worldCameraController.Initialize(_townheart.Transform);
        InitializeCourses();
        _boatRadiusRenderer.Initialize(GameplaySettings.ReturnInteractionRadius());
        _plannedBoatRadiusRenderer.Initialize(GameplaySettings.ReturnInteractionRadius());
        return true;
    }

    void Activate()
    {
        GameManager.CursorManager!.Deactivate(cancelled: true);
        UpdateTiles();
        BeginVoyage();
        UIManager.SetState(UIState.Map);
        RemoveMovementBlocker(this);
        InitializeCameraPositionAndRotation();
        AudioManager.EnableMapAudio(Audio.MapOpenSound);
        UpdateScouting();
        UpdateGlobalShaderVariables();
        SceneObject.SetActive(true);
        Canvas.SceneObject.SetActive(true);
        GameManager.CursorManager!.Activate(MovementCursorProperties);
        EventSystem.SpendPress(hasTurned: true);
        GameEvent.Dispatch(GameEventType.MapActivated);
        _compass.UpdateBearings();
        _isChangingState = false;
        RevealLandmark();
    }

    /// <summary>Ends what <see cref="Activate"/> began, in the same order.</summary>
    void Deactivate()
    {
        EndVoyage();
        UIManager.EndState(UIState.Map, UIState.Normal);
        AddMovementBlocker(this);
        ReturnViewToTown();
        AudioManager.DisableMapAudio(Audio.MapCloseSound);
        SceneObject.SetActive(false);
        Canvas.SceneObject.SetActive(false);
        GameManager.CursorManager!.Deactivate(cancelled: false);
        EventSystem.SpendPress(hasTurned: true);
        GameEvent.Dispatch(GameEventType.MapDeactivated);
        _isChangingState = false;
        RevealLandmark();
        WrackleInputManager.ResetCameraTownheartMovementInputToggle();
        UpdateTiles();
    }

    void InitializeCameraPositionAndRotation() => _worldCameraController.TakeOver(CameraController.Instance!);

    void ReturnViewToTown()
    {
        var chosen = IsGoalInReach ? Goal!.Place!.Spawner.WorldPosition : (Vector3?)null;
        _worldCameraController.HandBack(CameraController.Instance!, hasSailed: _distanceMoved > 0, chosen);
    }

    void UpdateScouting()
    {
        var (fogRange, scoutRange) =
            WatchTower.AnyEnabled ? (_watchFOWRange, _watchTowerScoutRange) : (_defaultFOWRange, _defaultScoutRange);
        WorldMapFogOfWar.ScoutArea(_townheart.Position, fogRange);
        foreach (var tile in _tiles) tile.UpdateScouting(_townheart.Position, fogRange, scoutRange);
    }

    void UpdateGlobalShaderVariables()
    {
        ShaderGlobals.Values.Set("TOWNHEART_POSITION", new Vector4(_townheart.Position, 0));
        ShaderGlobals.Values.Set("TOWNHEART_RADIUS", GameplaySettings.ReturnSwimmingRadius());
    }
}

public static class WorldMapExtensions
{
    /// <summary>A copy that the chart's camera sees.</summary>
    public static SceneObject InstantiateOnMap(this SceneObject template, Transform parent)
    {
        var copy = template.Instantiate(parent);
        copy.SetLayerRecursively(parent.SceneObject.Layer);
        return copy;
    }

    public static T InstantiateOnMap<T>(this T template, Transform parent) where T : Component =>
        template.SceneObject.InstantiateOnMap(parent).Get<T>()!;
}
