namespace WrackleGame;

/// <summary>
/// The player's view of the town: a rig that stands on the water and turns, a swivel in it that tilts, a dolly that backs away
/// from it, and on the dolly the camera. The rig never leaves the reach of the town's heart.
/// </summary>
[Order(-800)]
public sealed partial class CameraController : SceneBehaviour, IUIFlagsProvider
{
    static readonly PerScene<CameraController?> Current = new(() => null);
    static readonly PerScene<Camera?> Main = new(() => null);

    [Authored] CameraPresetProperties? _preset;
    [Authored] InputFlags _blockableInputs = InputFlags.Joystick;
    [Authored] SoundListener? _tonalListener;
    [Authored] Transform _swivel = null!;
    [Authored] Transform? _zoomTransform;
    [Authored] Camera? _camera;

    CameraControllerGrab _grabber = null!;
    CameraZoomController _zoomController = null!;

    public bool Initialized { get; private set; }

    [OnlyAlive]
    public static CameraController? Instance => Current.Value.OrNull() ?? (Current.Value = Scenes.FindFirst<CameraController>());

    [OnlyAlive] public static Camera? MainCamera => Main.Value.OrNull();

    public static Vector3 MainCameraPosition => MainCamera?.Transform.Position ?? Vector3.Zero;

    /// <summary>Where the camera is, seen from what it follows: it changes only when the player moves the view.</summary>
    public static Vector3 OwnPlace =>
        MainCameraPosition
            - (Current.Value.OrNull() is { _lockedTransform: { } target } && target.Exists() ? target.Position : Vector3.Zero);

    public Camera? Camera => _camera.OrNull();

    /// <summary>Where the rig stood at the end of the last frame.</summary>
    public Vector3 CameraPosition { get; private set; }

    /// <summary>From 0, the nearest, to 1.</summary>
    public float CurrentZoomLevel => _zoomController.CurrentZoomLevel;

    public float DesiredZoomLevel => _zoomController.DesiredZoomLevel;

    PanelContainerFlags IUIFlagsProvider.Flags => PanelContainerFlags.BlockCameraInput;

    bool IUIFlagsProvider.BlockCancel => false;

    public static void SetInstance(CameraController? instance) => Current.Value = instance;

    public void Initialize()
    {
        if (Initialized) return;
        if (!_camera.Exists())
        {
            Log.Error("Camera reference not set. Trying to get it from components.", this);
            _camera = GetInChildren<Camera>(includeInactive: true);
        }
        _zoomController = Get<CameraZoomController>()!;
        LoadPreset(overridePosition: true);
        CameraPosition = Transform.Position;
        _grabber = new(_camera!);
        Initialized = true;
        Main.Value = Keel.Camera.Main;
    }

    public void LoadPreset(bool overridePosition)
    {
        if (_preset is not null) ApplyPreset(_preset, overridePosition);
        else Log.Error("No camera preset set.", this);
    }

    public void ApplyPreset(CameraPresetProperties preset, bool overridePosition)
    {
        if (overridePosition) Transform.Position = preset.Position;
        Transform.LocalRotation = Angles.FromEuler(preset.Rotation);
        _swivel.LocalRotation = Angles.FromEuler(preset.SwivelRotation);
        SetCameraVerticalRotation(preset.SwivelRotation.X, 0);
        if (_zoomTransform.Exists()) _zoomController.SetZoom(preset.ZoomLevel, overwriteDesiredZoom: true);
        else Log.Warning("Zoom field hasn't been set.", this);
    }

    /// <summary>The point that the camera circles.</summary>
    public Vector3 ReturnFocusPoint() => _swivel.Position;

    public void SetZoom(float level, bool overwriteDesiredZoom)
    {
        if (!_isCinematicLocked) _zoomController.SetZoom(level, overwriteDesiredZoom);
    }

    /// <summary>The sea chart has ears of its own.</summary>
    public void SetAudioListenerEnabled(bool enabled)
    {
        if (_tonalListener.Exists()) _tonalListener.Enabled = enabled;
    }

    protected override void OnStarted()
    {
        Initialize();
        Selector.SelectedObjectsUpdatedEvent.Add(OnSelectionUpdated);
    }

    protected override void OnFrame()
    {
        Main.Value = Keel.Camera.Main;
        // What is held in view may be gone before whoever asked for it lets go.
        if (_isCinematicLocked && !_lockedTransform.Exists() && !IsCentering) UnlockCinematicLock(centerOnTransform: true);
        var isSteered = !CameraDevTools.CinematicCameraIsActive && !_isCinematicLocked && ReturnHandleInput();
        HoldPointer(isSteered);
        if (CameraDevTools.CinematicCameraIsActive || _isCinematicLocked) return;
        if (isSteered) HandleInput();
        else StopCoasting();
        InterpolateVerticalAngle();
        FollowLockedObject();
        Ground();
        LimitCameraDistance();
        CameraPosition = Transform.Position;
    }

    protected override void OnDisabled() => HoldPointer(false);

    /// <summary>
    /// Whether the player steers. What a window forbids counts for gamepads; a mouse is wherever the player wants it.
    /// </summary>
    public bool ReturnHandleInput() =>
        !GameManager.Gamepaused && UIManager.State != UIState.Map && !IsGlidingToTownheart && !IsCentering
        && !(WrackleInputManager.HasActiveInput(_blockableInputs) && UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput));

    void LimitCameraDistance()
    {
        var heart = Construction.TownheartPosition;
        var radius = GameplaySettings.ReturnInteractionRadius();
        var offset = Transform.Position - heart;
        if (offset.Length() >= radius) Transform.Position = heart + offset.Direction() * radius;
    }
}
