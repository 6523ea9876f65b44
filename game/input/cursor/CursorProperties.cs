namespace WrackleGame;

/// <summary>A tool in hand: while it is active, the pointer serves this one task. The cursor manager runs at most one.</summary>
public abstract class CursorProperties : PersistentProperties
{
    [Authored] CursorState _defaultCursor = CursorState.Salvage;
    [Authored] CtlmapAction _interact = new(CtlmapConsts.Action.Interact, new("UI_Interact"));
    [Authored] CtlmapAction _cancel = new(CtlmapConsts.Action.Cancel, new("UI_Cancel"));
    [Authored] bool _dialogBlocksInteraction;

    bool _canBeDeactivated = true;

    /// <summary>For buttons that show whether the tool may be put away.</summary>
    public Signal OnChangeCanBeDeactivated { get; } = new();

    /// <summary>What the tool wants the pointer to show now.</summary>
    public CursorState Cursor { get; protected set; }

    public CtlmapAction Interact => _interact;
    public CtlmapAction Cancel => _cancel;

    /// <summary>The panel that the tool was taken from closes, because it may cover what the tool is for.</summary>
    public virtual bool NeedsOpenView => false;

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

    /// <summary>The click that took the tool up does nothing else.</summary>
    public virtual void ActivateCtlmapActions()
    {
        _interact.ActivateWait(CtlmapComponent.Wait.None);
        _cancel.ActivateWait(CtlmapComponent.Wait.None);
    }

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

    public bool IsNotBlockedByDialog() => !_dialogBlocksInteraction || PopUpDialog.CanPopup;

    public bool GetInteract() =>
        !WrackleInputManager.IsPointerOverUI && _interact.GetButtonUp() && IsNotBlockedByDialog();

    /// <summary>Turning the camera with the same button cancels nothing, nor does a press that a window took.</summary>
    public bool GetCancel()
    {
        if (!IsNotBlockedByDialog() || WrackleInputManager.IsTakenCancelUp()) return false;
        var isClick = _cancel.GetButtonUp() && !WrackleInputManager.IsMouseDragEnd();
        return isClick || WrackleInputManager.GetButtonUp(CtlmapConsts.Action.Escape);
    }

    public bool GetCancelDown() => _cancel.GetButtonDown() && IsNotBlockedByDialog();
}
