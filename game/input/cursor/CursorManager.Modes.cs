namespace WrackleGame;

/// <summary>The tool in hand, and the pointer's picture.</summary>
public sealed partial class CursorManager
{
    /// <summary>Hears which mode ended, and whether the player broke it off.</summary>
    public delegate void CursorEvent(CursorProperties properties, bool cancelled);

    const int MostChainedModes = 8;

    /// <summary>Metres by which a hand that rests on a mouse strays.</summary>
    const float AimDrift = 1;

    readonly List<CursorEvent> _onCursorDeactivation = [];
    CursorState? _cursorState;
    bool _cursorStateLocked, _wasActiveThisFrame;
    Vector3? _doneAt;

    /// <summary>The tool in hand, if any.</summary>
    public CursorProperties? Properties { get; private set; }

    /// <summary>
    /// A tool is in hand that the player has taken up. The chart's own, which is always in hand there, is none.
    /// </summary>
    public static bool HasTool => Instance is { Properties: not null } && UIManager.Mode != UIState.Map;

    public CursorState State => _cursorState ?? CursorState.Normal;

    /// <summary>
    /// The tool in hand has just done its work, and the player has neither aimed elsewhere nor pressed again. What speaks against
    /// doing it there once more is no answer to that.
    /// </summary>
    public static bool HasJustDone => Instance is { _doneAt: not null };

    /// <summary>A tool that stays in hand tells that it has done its work.</summary>
    public static void TellDone()
    {
        if (Instance is { } cursor) cursor._doneAt = BuildingPosition;
    }

    /// <summary>A click of this frame belonged to a tool.</summary>
    public static bool WasActiveThisFrame() => Instance is { _wasActiveThisFrame: true };

    /// <param name="checkProperties">Activating the current mode again keeps it running;
    /// only its end callback is replaced.</param>
    public void Activate(CursorProperties properties, CursorEvent? deactivatedEvent = null, bool checkProperties = false)
    {
        if (checkProperties && Properties == properties) TellDeactivated(properties, cancelled: false);
        var keepsRunning = checkProperties && Properties == properties;
        if (!keepsRunning && !TryEndAllModes()) return;
        if (deactivatedEvent is not null) _onCursorDeactivation.Add(deactivatedEvent);
        if (keepsRunning) return;
        MakeRoom();
        // The chart's own tool is always in hand there, also under a window.
        if (UIManager.Mode != UIState.Map) GameManager.UIManager?.PutWindowsAway();
        // Nor can anybody aim at a town that slides away after a walking drifter.
        CameraController.Instance?.Unlock();
        (Properties, _doneAt) = (properties, null);
        WrackleTouchInput.AimAnew();
        _wasActiveThisFrame = true;
        WrackleInputManager.PushCancelable(this);
        properties.InitializeCursorState();
        properties.Activate();
        // A mode that finds nothing to do may end itself at once.
        if (Properties != properties) return;
        SetCursorState(properties.DefaultCursor, ignoreLock: true);
        LockCursorState();
    }

    /// <summary>
    /// A gamepad can't aim past the panel that the tool was taken from: the panel holds its stick and its buttons. With
    /// fingers it lies over the tool's own buttons.
    /// </summary>
    static void MakeRoom()
    {
        var isPad = WrackleInputManager.IsJoystick;
        if (isPad || WrackleInputManager.IsTouch) GameManager.UIManager?.CloseDock();
        if (!isPad) return;
        GameManager.UIManager?.ClosePanel(PanelID.BuildableCreation);
        GameManager.UIManager?.ClosePanel(PanelID.DecorationCreation);
    }

    // The listener of an ending mode may start another one, which has to be torn down too.
    bool TryEndAllModes()
    {
        for (var round = 0; round < MostChainedModes && Properties is not null; round++) Deactivate(cancelled: true);
        if (Properties is not null) Log.Error("Cursor modes keep starting each other when they are cancelled.", Properties);
        return Properties is null;
    }

    public void Deactivate(bool cancelled)
    {
        if (Properties is not { } ended) return;
        // Cleared first: a listener may start the next mode, and that one stays.
        Properties = null;
        WrackleInputManager.RemoveCancelable(this);
        UnlockCursorState();
        SetCursorState(CursorState.Normal);
        ended.DeactivateImmediately();
        TellDeactivated(ended, cancelled);
    }

    public Front Front => HasTool ? Front.Tool : Front.World;

    /// <summary>Puts the tool away, if it can be put away without a question.</summary>
    public bool TryCancel()
    {
        if (Properties is not { CanBeDeactivated: true }) return false;
        Deactivate(cancelled: true);
        return true;
    }

    /// <summary>True when the tool asks the player something before it can be put away: the game menu waits.</summary>
    public bool TryDisplayExitPanel() => Properties is { CanBeDeactivated: false } properties && properties.DisplayExitPanel();

    /// <summary>Changes the pointer's picture, unless a tool or a text field holds it.</summary>
    public static void SetCursorState(CursorState state) => Instance?.SetCursorState(state, ignoreLock: false);

    public void SetCursorState(CursorState state, bool ignoreLock)
    {
        if (_cursorState == state || _cursorStateLocked && !ignoreLock) return;
        _cursorState = state;
        var picture = Settings.ReturnCursorTexture(state);
        if (picture is null) Log.Warning($"No texture found for cursor state '{state}'!", this);
        MouseCursor.Set(picture, Settings.CursorHotSpot);
        JoystickCursor.SetCursor(picture);
        Crosshair.SetCursorState(state);
    }

    public static void LockCursorState()
    {
        if (Instance is { } cursor) cursor._cursorStateLocked = true;
    }

    public static void UnlockCursorState()
    {
        if (Instance is { } cursor) cursor._cursorStateLocked = false;
    }

    void UpdateCursorProperties()
    {
        _wasActiveThisFrame = Properties is not null;
        if (Properties is not { } properties || properties.TryToDeactivate(this)) return;
        var goesOn = properties.Interact.GetButtonDown() || _doneAt?.IsInRange(BuildingPosition, AimDrift) == false;
        if (goesOn) _doneAt = null;
        properties.UpdateCursor(this);
        if (Properties is { } active) SetCursorState(active.Cursor, ignoreLock: true);
    }

    void TellDeactivated(CursorProperties ended, bool cancelled)
    {
        CursorEvent[] listeners = [.. _onCursorDeactivation];
        _onCursorDeactivation.Clear();
        foreach (var listener in listeners)
        {
            try { listener(ended, cancelled); }
            catch (Exception error) { Log.Exception(error, ended); }
        }
    }
}
