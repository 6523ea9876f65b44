namespace WrackleGame;

/// <summary>
/// One input action in the hands of its owner, with the hint that explains it. It answers only for the kinds of input it is meant
/// for, and not to the press that brought it up.
/// </summary>
public class CtlmapAction : ICtlmapAction, ICtlmapComponent
{
    [Authored] ActionRef _id;
    [Authored] int _priority;
    [Authored] TermRef _description;
    [Authored] TermRef _prefix;
    [Authored] InputFlags _activeFlags = InputFlags.All;
    [Authored] InputFlags _infoBarFlags = InputFlags.All;
    [Authored] CtlmapActionInfoBarContext? _actionInfoBarContext;
    [Authored] int _infoBarSortingOrder = 1024;

    readonly HeldPress _held = new();
    CtlmapComponent.Wait _wait;
    float _clickDownTime = float.NegativeInfinity;
    bool _isWithheld;

    public CtlmapAction() { }

    public CtlmapAction(int id, TermRef description = default) => (_id, _description) = (id, description);

    public int ActionId => _id;
    public int Priority => _priority;
    public int SortingOrder => _infoBarSortingOrder;
    public TermRef Description { get => _description; set => _description = value; }
    public TermRef Prefix => _prefix;
    public InputFlags ActiveFlags { get => _activeFlags; set => _activeFlags = value; }
    public InputFlags InfoBarFlags { get => _infoBarFlags; set => _infoBarFlags = value; }

    /// <summary>A press would do nothing just now, so the hints don't speak of it.</summary>
    public bool IsIdle { get; set; }

    public virtual bool IsActive() =>
        !_isWithheld && _wait == CtlmapComponent.Wait.None && WrackleInputManager.HasActiveInput(_activeFlags);

    public bool GetButtonDown() => IsActive() && WrackleInputManager.GetButtonDown(_id);
    public bool GetButton() => IsActive() && WrackleInputManager.GetButton(_id);
    public bool GetButtonUp() => IsActive() && WrackleInputManager.GetButtonUp(_id);
    public bool GetButtonShortPress() => IsActive() && WrackleInputManager.GetButtonShortPress(_id);
    public bool GetButtonDoublePressUp() => IsActive() && WrackleInputManager.GetButtonDoublePressUp(_id);
    public bool GetButtonTimedPress(float time) => IsActive() && WrackleInputManager.GetButtonTimedPress(_id, time);
    public float GetAxis() => IsActive() ? WrackleInputManager.GetAxis(_id) : 0;
    public float GetAxisRaw() => GetAxis();

    /// <summary>Pressed, and while it is held again and again, as a button on the screen.</summary>
    public bool GetButtonRepeating()
    {
        if (!GetButtonDown()) return GetButton() && _held.Repeats();
        _held.Begin();
        return true;
    }

    /// <summary>Let go now, at most so many seconds after the press.</summary>
    public bool GetButtonClick(float interval)
    {
        if (!IsActive()) return false;
        if (WrackleInputManager.GetButtonDown(_id)) _clickDownTime = Clock.UnscaledNow;
        return WrackleInputManager.GetButtonUp(_id) && Clock.UnscaledNow - _clickDownTime <= interval;
    }

    /// <summary>Keeps silent until the click that is going on has ended.</summary>
    public void ActivateWait(CtlmapComponent.Wait wait)
    {
        if (wait != CtlmapComponent.Wait.None) _wait = wait;
        // Asked first, for a quick click begins and ends in one frame.
        else if (WrackleInputManager.GetButtonUp(_id)) _wait = CtlmapComponent.Wait.ForNextFrame;
        else if (WrackleInputManager.GetButtonDown(_id)) _wait = CtlmapComponent.Wait.ForUp;
        else
        {
            _wait = CtlmapComponent.Wait.None;
            return;
        }
        FinalUpdate.Register(OnFinalUpdate);
    }

    void OnFinalUpdate()
    {
        var goesOn = _wait switch
        {
            CtlmapComponent.Wait.ForUp => !WrackleInputManager.GetButtonUp(_id),
            CtlmapComponent.Wait.ForUpAndAxisZero => WrackleInputManager.GetButtonDown(_id) || WrackleInputManager.GetButton(_id)
                || WrackleInputManager.GetButtonUp(_id) || WrackleInputManager.GetAxis(_id) != 0,
            _ => false,
        };
        if (goesOn) return;
        _wait = CtlmapComponent.Wait.None;
        FinalUpdate.Unregister(OnFinalUpdate);
    }

    public void Enable() => CtlmapComponent.RegisterCtlmapComponent(this);

    public void Disable() => CtlmapComponent.UnregisterCtlmapComponent(this);

    public void AddToActionInfoBar() => CtlmapActionInfoBar.Add(_actionInfoBarContext, this);

    public void RemoveFromActionInfoBar() => CtlmapActionInfoBar.Remove(_actionInfoBarContext, this);

    /// <summary>
    /// For what can't be done all the time in a window: it works, and the hints speak of it, only while it can.
    /// </summary>
    public void Offer(bool canBeDone)
    {
        _isWithheld = !canBeDone || WrackleInputManager.Front == Front.Question;
        if (_isWithheld) RemoveFromActionInfoBar();
        else AddToActionInfoBar();
    }

    public static void AddToActionInfoBar(params ReadOnlySpan<CtlmapAction> actions)
    {
        foreach (var action in actions) action.AddToActionInfoBar();
    }

    public static void RemoveFromActionInfoBar(params ReadOnlySpan<CtlmapAction> actions)
    {
        foreach (var action in actions) action.RemoveFromActionInfoBar();
    }

    public bool VisibleInCtlmapActionInfoBar() => !IsIdle && WrackleInputManager.HasActiveInput(_infoBarFlags);
}
