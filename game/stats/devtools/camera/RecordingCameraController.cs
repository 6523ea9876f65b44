/*
 * Moves the filming camera, either around a target or by the developer's controls, and returns it
 * to saved views. OnFrame leads: it rests while the camera is off, raises Interrupted when the
 * orbit has lost its target or the map is open, and then chooses between Orbit and Fly. Views are
 * found by CurrentCameraSave in SavedCameras, where a replacement stored in Overwritten goes
 * before the authored one. Speeds and angles are public, so a panel can set them while the camera
 * films.
 */
namespace WrackleGame;

/// <summary>The camera for films. Its keys are authored beside it, in ui/dev_camera.yaml.</summary>
public sealed class RecordingCameraController : Component, IChecked
{
    /// <summary>Views that a developer has stored over the authored ones; they last until the program ends.</summary>
    static readonly PerProcess<Dictionary<CameraPresetProperties, CameraPresetProperties>> Overwritten = new(() => []);

    /// <summary>
    /// Must hold at least one view, which FindFaults checks: the current one is read by index, and
    /// cycling divides by the length. The entries also serve as keys into Overwritten.
    /// </summary>
    [Authored] public CameraPresetProperties[] SavedCameras = [];
    [Authored] public float MoveSpeed = 50, RotationSpeed = 50;
    [Authored] public bool UseLocalUpAxis;
    [Authored] public float TurnaroundVerticalAngle = 35, TurnaroundSpeed = 10, TurnaroundRadius = 50, TurnaroundHeightOffset;
    [Authored] float _speedIncrement = 3;
    [Authored] Camera _camera = null!;
    [Authored] CinematicAxis _horizontal = new(), _forward = new(), _up = new(), _down = new();
    [Authored] CinematicAxis _horizontalRotation = new(), _verticalRotation = new();
    [Authored] CinematicAxis _speed = new(), _turnSpeed = new();
    /// <summary>Negative hides and shows the interface; positive changes what "up" means.</summary>
    [Authored] CinematicAxis _switches = new();
    [Authored] CinematicAxis _cycle = new(), _overwrite = new(), _reset = new(), _pauseWater = new();

    /// <summary>
    /// In degrees, and not reset, so a new orbit goes on from the angle where the last one stopped.
    /// </summary>
    float _turnaroundHorizontalAngle;

    public Camera Camera => _camera;
    public int CurrentCameraSave { get; private set; }
    public SceneObject? TurnaroundGameObject { get; set; }

    /// <summary>
    /// What it circled is gone or no longer selected, or the chart was opened. The panel may be hidden by then.
    /// </summary>
    public Signal Interrupted { get; } = new();

    /// <summary>
    /// False without a target, so free flight is not interrupted by this. Selecting another object
    /// does not count as a loss; only an empty selection or a dead target does.
    /// </summary>
    bool HasLostTarget => TurnaroundGameObject is { IsAlive: var isAlive } && !(isAlive && Selector.Selection.Exists());

    protected override void OnFrame()
    {
        if (!_camera.Enabled) return;
        // Stands before the pause check, so that the signal also goes out while the game is paused
        // or another camera is the main one.
        if (HasLostTarget || UIManager.State == UIState.Map) Interrupted.Raise();
        if (GameManager.Gamepaused || CameraController.MainCamera != _camera) return;

        // Copied in each frame of filming, so that changes to the town camera's layers and fog
        // show in the film as well.
        var town = CameraController.Instance!.Camera!;
        (_camera.Layers, _camera.FogDensity) = (town.Layers, town.FogDensity);
        // The orbit returns early, so the keys for flying, saved views, interface and water do
        // nothing meanwhile.
        if (TurnaroundGameObject.Exists())
        {
            Orbit(TurnaroundGameObject.Transform.Position);
            return;
        }
        Fly();
        // At most one of these acts in a frame: cycling goes before overwriting, and overwriting
        // before resetting.
        if (_cycle.Press != 0) CycleSavedCamera(_cycle.Press);
        else if (_overwrite.Press != 0) OverwriteCurrentCamera();
        else if (_reset.Press != 0) ResetCurrentCamera();
        if (_pauseWater.Press != 0) GeneralDevTools.TogglePauseWater();
    }

    public void SetSavedCamera(int index)
    {
        CurrentCameraSave = index;
        ResetCurrentCamera();
    }

    /// <summary>
    /// Adding the length keeps the sum from falling below zero. With 4 views, -1 from index 0 gives
    /// (0 - 1 + 4) % 4 = 3, and 1 from index 3 gives 8 % 4 = 0.
    /// </summary>
    public void CycleSavedCamera(int direction) =>
        SetSavedCamera((CurrentCameraSave + direction + SavedCameras.Length) % SavedCameras.Length);

    /// <summary>
    /// The authored view stays as it is and remains the key, so storing again replaces the earlier
    /// replacement.
    /// </summary>
    public void OverwriteCurrentCamera() => Overwritten.Value[SavedCameras[CurrentCameraSave]] =
        new(Transform.Position, Transform.Rotation.Euler(), _camera.FieldOfView);

    public void ResetCurrentCamera() => UpdateCurrentCamera(GetCurrentSavedCamera());

    public CameraPresetProperties GetCurrentSavedCamera() =>
        Overwritten.Value.GetValueOrDefault(SavedCameras[CurrentCameraSave], SavedCameras[CurrentCameraSave]);

    public void UpdateCurrentCamera(CameraPresetProperties savedCamera)
    {
        Transform.SetLocalPose(savedCamera.Position, Angles.FromEuler(savedCamera.Rotation));
        _camera.FieldOfView = savedCamera.FOV;
    }

    public IEnumerable<string> FindFaults() => SavedCameras.Length > 0 ? [] : ["it needs a saved camera to start from"];

    void Orbit(Vector3 target)
    {
        _turnaroundHorizontalAngle += TurnaroundSpeed * Clock.Delta;
        var (sin, cos) = MathF.SinCos(_turnaroundHorizontalAngle * Angles.ToRadians);
        var rise = MathF.Sin(TurnaroundVerticalAngle * Angles.ToRadians);
        // The height and the distance outwards add up to the radius. At 35 degrees the sine is
        // about 0.57, so a radius of 50 gives about 28.7 up and 21.3 out; at 0 degrees the camera
        // is level with the target, at 90 right above it.
        var offset = new Vector3(cos * (1 - rise), rise, sin * (1 - rise)) * TurnaroundRadius;
        // The look direction leaves the height offset out, so the offset lifts the whole picture
        // instead of tilting the camera.
        Transform.SetLocalPose(target + offset + Vector3.UnitY * TurnaroundHeightOffset, Angles.LookRotation(-offset));
    }

    void Fly()
    {
        if (_switches.Press < 0) GameManager.UIManager!.ToggleUIEnabled();
        else if (_switches.Press > 0) UseLocalUpAxis = !UseLocalUpAxis;
        // A held control adds up to _speedIncrement in each frame. The floor of 0 keeps a long
        // press from reversing the flight.
        MoveSpeed = MathF.Max(MoveSpeed + _speed.Value * _speedIncrement, 0);
        RotationSpeed = MathF.Max(RotationSpeed + _turnSpeed.Value * _speedIncrement, 0);

        var up = UseLocalUpAxis ? Transform.Up : Vector3.UnitY;
        var way = Transform.Right * _horizontal.Value + Transform.Forward * _forward.Value + up * (_up.Value - _down.Value);
        Transform.Position += way * MoveSpeed * Clock.Delta;

        var turn = RotationSpeed * Clock.Delta;
        // The horizontal turn stands on the left and so goes about the world's vertical, the other
        // on the right and about the camera's own side axis. Exchanging them would tilt the
        // horizon.
        Transform.Rotation = Angles.FromEuler(0, _horizontalRotation.Value * turn, 0) * Transform.Rotation
            * Angles.FromEuler(_verticalRotation.Value * turn, 0, 0);
    }
}
