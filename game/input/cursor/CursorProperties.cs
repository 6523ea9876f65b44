namespace WrackleGame;

/// <summary>A tool in hand: while it is active, the pointer serves this one task. The cursor manager runs at most one.</summary>
public abstract class CursorProperties : PersistentProperties
{
    [Authored] CursorState _defaultCursor = CursorState.Salvage;
    [Authored] WorldAction _interact = new(CtlmapConsts.Action.Interact, new("UI_Interact"));
    [Authored] WorldAction _cancel = new(CtlmapConsts.Action.Cancel, new("UI_Cancel"));

    readonly WorldAction _menu = new(CtlmapConsts.Action.Escape);
    /// <summary>Also when the menu opens with another key. On a gamepad every button can be given to a tool.</summary>
    readonly WorldAction _escape = new(CtlmapConsts.Action.UICancel) { ActiveFlags = InputFlags.MouseAndKeyboard };
    bool _canBeDeactivated = true;

    /// <summary>For buttons that show whether the tool may be put away.</summary>
    public Signal OnChangeCanBeDeactivated { get; } = new();

    /// <summary>What the tool wants the pointer to show now.</summary>
    public CursorState Cursor { get; protected set; }

    public WorldAction Interact => _interact;
    public WorldAction Cancel => _cancel;

    public bool CanBeDeactivated
    {
        get => _canBeDeactivated;
        protected set
        {
            if (_canBeDeactivated == value) return;
            _canBeDeactivated = value;
            OnChangeCanBeDeactivated.Raise();
        }
    }

    public override Types Type => Types.CursorProperties;

    public CursorState DefaultCursor => _defaultCursor;

    public void InitializeCursorState() => Cursor = _defaultCursor;

    public abstract void Activate();

    /// <summary>Every frame. It may end the mode itself.</summary>
    public abstract void UpdateCursor(CursorManager cursor);

    public abstract void DeactivateImmediately();

    public virtual bool TryToDeactivate(CursorManager cursor)
    {
        if (!GetCancel()) return false;
        cursor.Deactivate(cancelled: true);
        return true;
    }

    /// <summary>Asks the player first, where the tool can't simply be put away.</summary>
    public virtual bool DisplayExitPanel() => false;

    public bool GetInteract() =>
        !WrackleInputManager.IsPointerOverUI && _interact.GetButtonUp() && !Devices.WereInterrupted;

    public bool GetCancel() => GetCancelClick() || _menu.GetButtonUp() || _escape.GetButtonUp();

    /// <summary>Turning the camera with the same button cancels nothing.</summary>
    protected bool GetCancelClick() => _cancel.GetButtonUp() && !WrackleInputManager.IsMouseDragEnd();
}
