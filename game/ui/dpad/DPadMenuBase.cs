namespace WrackleGame;

/// <summary>What a direction of the D-pad opens. Its object is shown exactly while it is open.</summary>
public abstract class DPadMenuBase : SceneBehaviour
{
    [Authored] DPadMenuId _id;
    [Authored] bool _pauseGame;
    [Authored] bool _handlesInput = true;
    [Authored] CtlmapAction _interact = new(CtlmapConsts.Action.Interact, new("Hint_Choose"));
    [Authored] CtlmapAction _cancel = new(CtlmapConsts.Action.Cancel, new("UI_Cancel"));
    /// <summary>Who holds the direction for longer than this chooses by letting it go.</summary>
    [Authored] float _triggerUpThreshold = 2;

    float _triggerDownTime;
    bool _triggerOnUp, _isInteractHeld;

    public DPadMenuId Id => _id;

    /// <summary>The action that opened the menu.</summary>
    public int TriggerAction { get; private set; }

    public bool HandlesInput => _handlesInput && WrackleInputManager.IsJoystick;

    /// <summary>A menu with nothing to choose doesn't open.</summary>
    public abstract bool HasEntries { get; }

    protected override void OnFrame()
    {
        if (!HandlesInput || UIManager.IsPaused) return;
        if (_triggerOnUp && WrackleInputManager.GetButton(TriggerAction))
        {
            _triggerDownTime += Clock.UnscaledDelta;
            return;
        }
        var isHeldOut = _triggerOnUp && _triggerDownTime > _triggerUpThreshold;
        _triggerOnUp = false;
        // The release of a press that went to a window above chooses nothing.
        _isInteractHeld |= _interact.GetButtonDown();
        if (isHeldOut) Trigger();
        else if (_isInteractHeld && _interact.GetButtonUp()) Interact();
        else if (_cancel.GetButtonUp()) Disable();
    }

    // Hidden with its layer, it doesn't come back with it.
    protected override void OnDisabled()
    {
        SceneObject.SetActive(false);
        UIManager.DisableCtlmapActionInfoContext(this);
        if (_pauseGame) GameSpeedManager.SetFlag(GameSpeedFlags.Tool, false);
    }

    public virtual void Enable(int triggerAction)
    {
        (TriggerAction, _triggerDownTime, _triggerOnUp, _isInteractHeld) = (triggerAction, 0, true, false);
        if (_pauseGame) GameSpeedManager.SetFlag(GameSpeedFlags.Tool, true);
        SceneObject.SetActive(true);
        UIManager.AddCtlmapActionInfoToContext(this, _interact, _cancel);
    }

    /// <summary>Closes the menu and does what is selected in it.</summary>
    public abstract void Trigger();

    /// <summary>Answers "interact", which was pressed and let go again.</summary>
    protected virtual void Interact() => Trigger();

    public virtual void Disable() => SceneObject.SetActive(false);
}
