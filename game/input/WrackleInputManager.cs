namespace WrackleGame;

[Flags]
public enum InputFlags
{
    None = 0,
    MouseAndKeyboard = 1,
    Joystick = 2,
    All = 3,
}

/// <summary>
/// The one place through which the game reads keyboard, mouse, gamepad and touch. It knows what the player plays with; without
/// one in the scene nothing is ever pressed.
/// </summary>
[Order(-900)]
public sealed partial class WrackleInputManager : Component
{
    /// <summary>Which movement actions steer the camera.</summary>
    public enum Layouts { World = 0, Map = 1 }

    static readonly PerScene<WrackleInputManager?> Current = new(() => null);
    static readonly PerProcess<InputFlags> Active = new(() => InputFlags.MouseAndKeyboard);
    static readonly PerProcess<bool> Touching = new(() => false);

    [Authored] CtlmapInputModule? _inputModule;
    [Authored] Sprite? _pointer;
    [Authored] DialogProperties? _gamepadGone;
    [Authored] ActionRef _cycleDriftersAction = CtlmapConsts.Action.Cycle_Drifters;
    [Authored] ActionRef _leftShiftAction = CtlmapConsts.Action.Invert_Cycle_Drifters;

    InputController? _lastUsed, _activeController;
    bool _forceMouseAndKeyboard;

    [OnlyAlive] static WrackleInputManager? Instance => Current.Value.OrNull();

    public static bool Initialized => Instance.Exists();

    public static InputPlayer CtlmapPlayer => InputPlayer.First;

    /// <summary>Ask for a kind by its bit, never by equality.</summary>
    public static InputFlags ActiveInput => Active.Value;

    public static bool IsJoystick => HasActiveInput(InputFlags.Joystick);

    /// <summary>Touch mode: from a finger's touch until a mouse or a gamepad is used. Typing doesn't end it.</summary>
    public static bool IsTouch => Touching.Value;

    /// <summary>Nothing at hand has letters: the game must bring some.</summary>
    public static bool NeedsLetters => IsJoystick || IsTouch && !TextEntry.HasScreenKeyboard.Value;

    /// <summary>Those letters are chosen with a gamepad, perhaps one that was taken up while fingers were writing.</summary>
    public static bool WritesByPad => NeedsLetters && Devices.LastUsed is DeviceKind.Gamepad;

    /// <summary>The middle of the screen while a gamepad steers, unless its own pointer is out.</summary>
    public static Vector2 MousePosition => (IsJoystick, IsTouch) switch
    {
        (true, _) => JoystickMousePosition ?? new((int)Screen.Size.X / 2, (int)Screen.Size.Y / 2),
        (_, true) => WrackleTouchInput.Position,
        _ => Mouse.Position,
    };

    /// <summary>What lies there stays there while the player zooms.</summary>
    public static Vector2 ZoomPosition => IsTouch ? WrackleTouchInput.ZoomPosition : MousePosition;

    /// <summary>For what lies on the screen. A finger on it isn't the one that points at the world.</summary>
    public static Vector2 UIPosition => IsTouch && EventSystem.Current is { } events ? events.UiPoint : MousePosition;

    /// <summary>A crosshair is over the world whatever lies there, and so is a finger that aims.</summary>
    public static bool IsPointerOverUI => !HasCrosshair && EventSystem.Current is { } events
        && (IsTouch ? events.WasUiPressed : events.IsPointerOverUi);

    /// <summary>
    /// A click would be for a panel: what is in hand must not look as if it could be placed. A finger presses buttons beside the
    /// place that it has aimed at.
    /// </summary>
    public static bool IsPointerOffWorld => !IsTouch && IsPointerOverUI;

    /// <summary>
    /// For what shows itself to a pointer that rests on it. A finger that was lifted rests on nothing, nor does a mouse that was
    /// put away for a gamepad.
    /// </summary>
    public static bool IsPointingAtWorld => !IsPointerOverUI && (IsTouch
        ? WrackleTouchInput.IsPointing
        : IsJoystick || EventSystem.Current is not { HasMouse: false });

    public static bool HasActiveInput(InputFlags inputFlags) => (inputFlags & ActiveInput) != 0;

    public static InputController? GetActiveController() => Instance?._activeController;

    public static bool TryGetInstance([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out WrackleInputManager? instance) =>
        (instance = Instance).Exists();

    /// <summary>The player's option: gamepads do nothing.</summary>
    public static void SetForceMouseAndKeyboard(bool force)
    {
        if (Instance is not { } facade || facade._forceMouseAndKeyboard == force) return;
        Devices.IgnoresGamepads = facade._forceMouseAndKeyboard = force;
        if (force) facade.SetActiveController(InputController.Keyboard);
    }

    protected override void OnCreated()
    {
        if (Instance.Exists())
        {
            Enabled = false;
            return;
        }
        Current.Value = this;
        MouseCursor.Set(_pointer, Vector2.Zero);
        Devices.IgnoresGamepads = _forceMouseAndKeyboard = Settings.Instance?.GameplayPlayerData.ForceMouseAndKeyboard ?? false;
        SetActiveController(CtlmapPlayer.LastController);
        CtlmapPlayer.Used.Add(StopWithoutGamepad);
        CtlmapPlayer.Used.Add(SetActiveController);
        CtlmapPlayer.Used.Add(FollowFront);
        AddJoystickMouseInputSource();
    }

    void HandleHotkeys()
    {
        if (CtlmapPlayer.WentDown(_cycleDriftersAction) && !GameManager.Gamepaused && UIManager.State != UIState.Typing)
            Community.PlayerCommunity?.CycleAgents(forward: GetButton(_leftShiftAction));
    }

    static void SetTouchMode(bool isTouch)
    {
        if (IsTouch == isTouch) return;
        Touching.Value = isTouch;
        TellInput();
    }

    void SetActiveController(InputController controller)
    {
        if (_forceMouseAndKeyboard && controller.Kind == DeviceKind.Gamepad) return;
        // At once, also while a name is typed: the rest waits for its end.
        MouseCursor.IsHidden = controller.Kind == DeviceKind.Gamepad;
        var isTyping = UIManager.State == UIState.Typing;
        // A gamepad writes on with the letters that the fingers had.
        if (controller.Kind != DeviceKind.Keyboard && !(isTyping && controller.Kind == DeviceKind.Gamepad))
            SetTouchMode(controller.Kind == DeviceKind.Touch);
        if (controller == _lastUsed || isTyping) return;
        _lastUsed = controller;
        // A pointer shows itself where it is, and a gamepad in the town doesn't press what was clicked last at the screen's edge.
        // Neither may end what is being typed.
        var keepsSelection = controller.Kind == DeviceKind.Keyboard || TextEntry.Area is not null
            || controller.Kind == DeviceKind.Gamepad && IsAtButtons;
        if (!keepsSelection) EventSystem.Current?.Select(null);
        var kind = InputFlags.Joystick;
        if (controller.Kind != DeviceKind.Gamepad)
        {
            controller = InputController.Keyboard;
            kind = InputFlags.MouseAndKeyboard;
        }
        if (controller == _activeController) return;
        _activeController = controller;
        SetActiveInput(kind);
    }

    /// <summary>Whose battery dies can't stop time any more. A menu or a talk has done so already.</summary>
    void StopWithoutGamepad(InputController next)
    {
        var isGone = IsJoystick && Devices.Events.Any(happened =>
            happened is PadDisconnected gone && gone.Pad == _activeController?.Pad);
        if (isGone && _gamepadGone is not null && Session.IsTownAtStake && !UIManager.IsPaused)
            PopUpDialog.Instance?.TryOpenPopUpDialog(_gamepadGone);
    }

    void GoOnWithGamepad()
    {
        if (_gamepadGone is not null && Devices.Events.Any(static happened => happened is PadConnected))
            PopUpDialog.Instance?.TakeBack(_gamepadGone);
    }

    static void SetActiveInput(InputFlags kind)
    {
        Active.Value = kind;
        TellInput();
    }

    /// <summary>Texts that speak of clicks have others beside them for fingers and for a gamepad.</summary>
    static void TellInput()
    {
        Texts.Variant = IsTouch ? "_Touch" : IsJoystick ? "_Pad" : "";
        GameEvent.Dispatch(GameEventType.ActiveInputUpdated);
    }
}
