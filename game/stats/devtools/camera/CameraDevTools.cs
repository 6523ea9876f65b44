/*
 * Connects a panel of toggles, sliders and buttons to a recording camera that OnCreated
 * instantiates. Values pass both ways: the controls' handlers write to the recorder, and OnFrame
 * copies the recorder's state back without raising those handlers. Orbiting builds on filming:
 * ToggleTurnaround calls ToggleCinematicCamera, which hands a switch-off back to ToggleTurnaround
 * while the orbit toggle is on. The static properties read the instance kept in Current, so
 * callers need no reference to the panel.
 */
namespace WrackleGame;

/// <summary>Hands the screen to a second camera that films the town, flying freely or circling what is selected.</summary>
public sealed class CameraDevTools : Component, IUIFlagsProvider
{
    /// <summary>
    /// Null until a panel's OnCreated has run in the scene; both static properties then answer
    /// false.
    /// </summary>
    static readonly PerScene<CameraDevTools?> Current = new(() => null);

    [Authored] RecordingCameraController _recordingCameraControllerPrefab = null!;
    [Authored] ChildBehaviourCache<LabelledButton> _presetButtons = null!;
    [Authored] Button _overwriteButton = null!;
    [Authored] Toggle _cinematicToggle = null!, _uiToggle = null!, _localAxisToggle = null!, _turnaroundToggle = null!;
    [Authored] Slider _fovSlider = null!, _movementSpeedSlider = null!, _rotationSpeedSlider = null!;
    [Authored] Slider _turnaroundSpeedSlider = null!, _turnaroundAngleSlider = null!;
    [Authored] Slider _turnaroundRadiusSlider = null!, _turnaroundOffsetSlider = null!;
    [Authored] Toggle _debugCinematicLock = null!;

    RecordingCameraController _recorder = null!;

    /// <summary>While it films, the player's camera rests.</summary>
    public static bool CinematicCameraIsActive => Current.Value.OrNull()?._recorder.Camera.Enabled ?? false;

    /// <summary>Selecting a landmark turns the camera to its castaway, also when he has nothing to say.</summary>
    public static bool DebugCinematicLock => DevTools.Unlocked && Current.Value.OrNull() is { _debugCinematicLock.IsOn: true };

    public PanelContainerFlags Flags => PanelContainerFlags.BlockCursorContext;

    public bool BlockCancel => false;

    protected override void OnCreated()
    {
        if (Current.Value.Exists()) Log.Error("Multiple CameraDevTools instances are active!", this);
        // Must come before the subscriptions: the overwrite button binds its method to this very
        // instance, while the lambdas read the field only when they run.
        _recorder = _recordingCameraControllerPrefab.Instantiate();
        Current.Value = this;
        AddPresetButtons();
        _overwriteButton.Clicked.Add(_recorder.OverwriteCurrentCamera);
        _cinematicToggle.ValueChanged.Add(ToggleCinematicCamera);
        _turnaroundToggle.ValueChanged.Add(ToggleTurnaround);
        _uiToggle.ValueChanged.Add(ToggleUI);
        _localAxisToggle.ValueChanged.Add(isOn => _recorder.UseLocalUpAxis = isOn);
        _debugCinematicLock.ValueChanged.Add(isOn =>
        {
            if (!isOn) CameraController.Instance!.UnlockCinematicLock(centerOnTransform: true);
        });
        _fovSlider.ValueChanged.Add(value => _recorder.Camera.FieldOfView = value);
        _movementSpeedSlider.ValueChanged.Add(value => _recorder.MoveSpeed = value);
        _rotationSpeedSlider.ValueChanged.Add(value => _recorder.RotationSpeed = value);
        _turnaroundSpeedSlider.ValueChanged.Add(value => _recorder.TurnaroundSpeed = value);
        _turnaroundAngleSlider.ValueChanged.Add(value => _recorder.TurnaroundVerticalAngle = value);
        _turnaroundRadiusSlider.ValueChanged.Add(value => _recorder.TurnaroundRadius = value);
        _turnaroundOffsetSlider.ValueChanged.Add(value => _recorder.TurnaroundHeightOffset = value);
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, _ => UpdateFlags());
        // Ends the orbit and the filming together, shows the interface again and clears the
        // target. This also holds in free flight, when the map is opened.
        _recorder.Interrupted.Add(() => ToggleTurnaround(false));
    }

    // The camera's own keys change the same values as the controls.
    protected override void OnFrame()
    {
        // An orbit needs something to circle, so the toggle answers only while there is a
        // selection.
        _turnaroundToggle.Interactable = Selector.Selection.Exists();
        _uiToggle.SetIsOnWithoutNotify(GameManager.UIManager!.IsUIEnabled);
        _localAxisToggle.SetIsOnWithoutNotify(_recorder.UseLocalUpAxis);
        _fovSlider.SetValueWithoutNotify(_recorder.Camera.FieldOfView);
        _movementSpeedSlider.SetValueWithoutNotify(_recorder.MoveSpeed);
        _rotationSpeedSlider.SetValueWithoutNotify(_recorder.RotationSpeed);
        _turnaroundSpeedSlider.SetValueWithoutNotify(_recorder.TurnaroundSpeed);
        _turnaroundAngleSlider.SetValueWithoutNotify(_recorder.TurnaroundVerticalAngle);
        _turnaroundRadiusSlider.SetValueWithoutNotify(_recorder.TurnaroundRadius);
        _turnaroundOffsetSlider.SetValueWithoutNotify(_recorder.TurnaroundHeightOffset);
    }

    public void ToggleCinematicCamera(bool active)
    {
        // With the orbit toggle on, switching off goes through ToggleTurnaround, which clears that
        // toggle and calls back here with false. The second pass fails this test and does the
        // rest, so the detour happens once.
        if (!active && _turnaroundToggle.IsOn)
        {
            ToggleTurnaround(false);
            return;
        }
        // The chart has a camera of its own, and switches the town's on again when it closes.
        CameraController.Instance!.Camera!.Enabled = !active && UIManager.State != UIState.Map;
        _recorder.Camera.Enabled = active;
        _cinematicToggle.SetIsOnWithoutNotify(active);
        // Filming starts from the saved view at the current index, not from where the camera last
        // stood. An orbit then replaces the position but keeps the view's field of view.
        if (active) _recorder.ResetCurrentCamera();
        // Has to follow the change of the recorder's camera, because UpdateFlags reads its Enabled
        // through CinematicCameraIsActive.
        UpdateFlags();
    }

    public void ToggleTurnaround(bool value)
    {
        // The toggle must show the new value before the next call: if it were still on when value
        // is false, ToggleCinematicCamera would call back here without end.
        _turnaroundToggle.SetIsOnWithoutNotify(value);
        ToggleCinematicCamera(value);
        ToggleUI(!value);
        // Null makes the recorder fly freely. That is also the result when value is true but
        // nothing is selected.
        _recorder.TurnaroundGameObject = value ? Selector.Selection?.ObjectToSelect : null;
    }

    public static void ToggleUI(bool active)
    {
        if (active) GameManager.UIManager!.EnableUI();
        else GameManager.UIManager!.DisableUI();
    }

    void AddPresetButtons()
    {
        foreach (var (index, preset) in _recorder.SavedCameras.Index())
        {
            var button = _presetButtons.Get(active: true);
            button.Label.Text = button.SceneObject.Name = preset.Name;
            // Each pass has its own index, so a button keeps its own place in SavedCameras. The
            // view is looked up at the click, which is why a view overwritten later is found too.
            button.Clicked.Add(() => _recorder.SetSavedCamera(index));
        }
    }

    /// <summary>A gamepad's buttons fly the camera, so they must not also act on what lies under the crosshair.</summary>
    void UpdateFlags()
    {
        // The answer depends on filming and on the input device, so this runs after a camera
        // switch and on each ActiveInputUpdated event.
        if (CinematicCameraIsActive && WrackleInputManager.IsJoystick) UIManager.AddFlagsProvider(this);
        else UIManager.RemoveFlagsProvider(this);
    }
}
