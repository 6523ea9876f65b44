/*
 * Turns presses of one authored action into calls of OnButtonDown and OnButtonUp, which subclasses
 * fill in. Changes of device, UI state or UI flags lead to OnActiveInputUpdated, which decides
 * Interactable, enters or leaves the component in CtlmapPriorities and redraws the picture.
 * OnFrame then polls the button, and acts only while the component is interactable, no wait is
 * pending, nothing blocks the scene and HasPriority agrees. The count behind Block and the ranking
 * in CtlmapPriorities are shared by the components of a scene.
 */
namespace WrackleGame;

/// <summary>
/// Lets a button of the gamepad work something on the screen, and shows that button's picture beside it. Of several on the same
/// button only the one with the highest priority reacts.
/// </summary>
public abstract class CtlmapComponent : UiElement, ICtlmapComponent, ICtlmapAction
{
    /// <summary>
    /// Holds back input that began before the component became interactable. OnFrame drops
    /// ForNextFrame at its next run and the others at the button's release, and reads no press or
    /// release in that same run.
    /// </summary>
    public enum Wait { None = 0, ForUp = 1, ForNextFrame = 2, ForUpAndAxisZero = 3 }

    public enum RepeatMode { None = 0, InputModule = 1, Custom = 2 }

    /// <summary>
    /// A count and not a flag, so that blocks can overlap: after two calls of Block, one Unblock
    /// still leaves everything blocked.
    /// </summary>
    static readonly PerScene<int> BlockCount = new(() => 0);

    [Authored] ActionRef _action;
    [Authored] int _priority;
    [Authored] TermRef _description;
    [Authored] TermRef _prefix;
    [Authored] Image? _actionImage;
    [Authored] InputFlags _interactableInputs = InputFlags.Joystick;
    [Authored] bool _hidden;
    [Authored] CtlmapGlyphProvider? _glyphProvider;
    [Authored] UIState[] _nonInteractableUIStates = [];
    [Authored] RepeatMode _repeat;
    [Authored] float _actionRepeatDelay;
    [Authored] float _actionsPerSecond = 10;
    [Authored] bool _addToActionInfoBarOnEnable;
    [Authored] CtlmapActionInfoBarContext? _actionInfoBarContext;
    [Authored] int _actionInfoBarSortingOrder = 1024;
    [Authored] Animator? _animator;
    [Authored] bool _setInteractableParameter;
    [Authored] string _interactableParameter = "IsInteractable";
    [Authored] bool _setPressedParameter;
    [Authored] string _pressedParameter = "IsPressed";

    Wait _wait;
    float _repeatsIn;
    /// <summary>
    /// The answer of HasPriority when the picture was last drawn; OnFrame redraws only when it
    /// differs.
    /// </summary>
    bool _hadPriority;

    public int ActionId => _action;
    public int Priority => _priority;
    public int SortingOrder => _actionInfoBarSortingOrder;
    public virtual TermRef Description => _description;
    public TermRef Prefix => _prefix;
    public Image? ActionImage => _actionImage;

    /// <summary>It reacts at the moment.</summary>
    public bool Interactable { get; private set; }

    public static bool AreInteractable => BlockCount.Value == 0;

    public static void Block() => BlockCount.Value++;

    public static void Unblock()
    {
        // The count must not fall below zero: at -1 AreInteractable would be false, and the next
        // Block would bring it to 0 and open the input.
        if (BlockCount.Value < 1) Log.Error("CtlmapComponent was unblocked, but it was not blocked.");
        else BlockCount.Value--;
    }

    public static void RegisterCtlmapComponent(ICtlmapComponent component) => CtlmapPriorities.Register(component);

    public static void UnregisterCtlmapComponent(ICtlmapComponent component) => CtlmapPriorities.Unregister(component);

    public static bool HasPriority(ICtlmapComponent component) => CtlmapPriorities.HasPriority(component);

    public bool HasInteractableInput() => WrackleInputManager.HasActiveInput(_interactableInputs);

    public bool IsMappedToUICancel() => WrackleInputManager.IsMappedToUICancel(_action);

    public bool TryGetGlyph([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Sprite? glyph)
    {
        glyph = null;
        return _glyphProvider is not null && _glyphProvider.TryGetActiveControllerActionNameAndIcon(out _, out glyph, _action);
    }

    public void AddToActionInfoBar() => CtlmapActionInfoBar.Add(_actionInfoBarContext, this);

    public void RemoveFromActionInfoBar() => CtlmapActionInfoBar.Remove(_actionInfoBarContext, this);

    /// <summary>
    /// IsActiveAndEnabled is asked as well, since OnDisabled leaves Interactable as it was.
    /// </summary>
    public virtual bool VisibleInCtlmapActionInfoBar() => IsActiveAndEnabled && Interactable && AreInteractable;

    protected override void OnCreated()
    {
        if (!_hidden && !_actionImage.Exists())
            Log.Error($"Action Image is not set for CtlmapComponent '{Transform.HierarchyPathToString()}'", this);
    }

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        GameEventDispatcher.AddListener(GameEventType.UIStateChanged, OnActiveInputUpdated);
        GameEventDispatcher.AddListener(GameEventType.UIFlagsUpdated, OnActiveInputUpdated);
        // The events tell only of later changes, so the present state is worked out here, before
        // the bar of hints can ask for it.
        OnActiveInputUpdated(null);
        if (_addToActionInfoBarOnEnable) AddToActionInfoBar();
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.UIStateChanged, OnActiveInputUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.UIFlagsUpdated, OnActiveInputUpdated);
        if (_actionImage.Exists()) _actionImage.SceneObject.SetActive(false);
        // No frame runs after this to see the release, so the animator would stay pressed.
        ShowPressed(false);
        UnregisterCtlmapComponent(this);
        if (_addToActionInfoBarOnEnable) RemoveFromActionInfoBar();
    }

    protected override void OnFrame()
    {
        if (!Interactable) return;
        // A rival for the same button may come and go at any time, such as an opened list.
        if (_actionImage.Exists() && HasPriority(this) != _hadPriority) UpdateGlyph();
        if (_wait != Wait.None)
        {
            if (_wait == Wait.ForNextFrame || WrackleInputManager.GetButtonUp(_action)) _wait = Wait.None;
            return;
        }
        // Unlike losing Interactable, a block keeps the place in CtlmapPriorities. A release
        // during it brings no OnButtonUp.
        if (!AreInteractable)
        {
            ShowPressed(false);
            return;
        }
        var isDown = WrackleInputManager.GetButtonDown(_action);
        if (isDown && HasPriority(this))
        {
            // Comes before OnButtonDown, which may close or disable this very component: the press
            // is then already taken, and the next in rank can't react to it too.
            CtlmapPriorities.TakePress(this);
            ShowPressed(true);
            _repeatsIn = RepeatDelay;
            OnButtonDown();
        }
        else if (_repeat != RepeatMode.None && WrackleInputManager.GetButton(_action) && HasPriority(this)) Repeat();
        // A quick tap can go down and up within one frame.
        if (WrackleInputManager.GetButtonUp(_action) && HasPriority(this))
        {
            ShowPressed(false);
            OnButtonUp();
        }
    }

    protected abstract void OnButtonDown();

    protected virtual void OnButtonUp() { }

    /// <summary>The player changed his device, or what he is doing.</summary>
    protected virtual void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        // Removal searches the lists of all buttons, so the old entry goes even if the action now
        // sits on another one. Registering again puts the component behind its equals, where it
        // wins.
        UnregisterCtlmapComponent(this);
        Interactable = IsActiveAndEnabled && HasInteractableInput() && IsInInteractableUIState();
        if (Interactable) RegisterCtlmapComponent(this);
        // Must follow the registration, because the picture depends on HasPriority.
        UpdateGlyph();
        if (_setInteractableParameter && _animator.Exists()) _animator.SetBool(_interactableParameter, Interactable);
        if (!Interactable) return;
        // The press that brought it up is not meant for it.
        _wait = WrackleInputManager.GetButtonDown(_action) ? Wait.ForUp
            : WrackleInputManager.GetButtonUp(_action) ? Wait.ForNextFrame : Wait.None;
    }

    protected virtual void UpdateGlyph()
    {
        if (!_actionImage.Exists()) return;
        _hadPriority = HasPriority(this);
        var isShown = TryGetGlyph(out var glyph) && Interactable && _hadPriority;
        if (isShown) _actionImage.Sprite = glyph;
        _actionImage.SceneObject.SetActive(isShown);
    }

    protected virtual bool IsInInteractableUIState() => !_nonInteractableUIStates.Contains(UIManager.State);

    void Repeat()
    {
        _repeatsIn -= Clock.UnscaledDelta;
        if (_repeatsIn > 0) return;
        // Adding keeps the overshoot, so the rate holds on average: at 10 per second, a countdown
        // at -0.02 goes on from 0.08. There is at most one repeat per frame.
        _repeatsIn += RepeatInterval;
        OnButtonDown();
    }

    float RepeatDelay => _repeat == RepeatMode.InputModule ? WrackleInputManager.RepeatDelay : _actionRepeatDelay;

    /// <summary>
    /// Seconds between repeats. A rate of 0 gives infinity: one repeat after the delay, then none
    /// until a new press.
    /// </summary>
    float RepeatInterval =>
        1 / (_repeat == RepeatMode.InputModule ? WrackleInputManager.InputActionsPerSecond : _actionsPerSecond);

    void ShowPressed(bool pressed)
    {
        if (_setPressedParameter && _animator.Exists()) _animator.SetBool(_pressedParameter, pressed);
    }
}
