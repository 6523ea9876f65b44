namespace WrackleGame;

/// <summary>
/// What a player with a gamepad can do with the thing under the crosshair, in a ring around it. The stick points at an option,
/// letting the button go does it.
/// </summary>
// After the cursor manager: letting go mustn't select the thing as well.
[Order(-600)]
public sealed partial class RadialMenu : UiElement, IUIFlagsProvider
{
    const InputFlags SupportedInputs = InputFlags.Joystick;

    static readonly PerScene<RadialMenu?> Current = new(() => null);

    /// <summary>The options, in the order in which they are given actions.</summary>
    [Authored] RadialMenuOption[] _options = [];
    /// <summary>How far the stick must be out of its middle.</summary>
    [Authored] float _selectedMagnitude = 0.33f;
    /// <summary>Where the options' angles begin; they go on clockwise.</summary>
    [Authored] Vector2 _angleVector = new(-1, 0);
    [Authored] float _angleOffset;
    [Authored] Label _label = null!;
    [Authored] Label _description = null!;
    [Authored] TermRef _defaultDescription;
    /// <summary>With the stick in its middle nothing is picked.</summary>
    [Authored] bool _allowSelectNull = true;
    /// <summary>The hint alone. Whoever lets go before he points presses again.</summary>
    [Authored] CtlmapAction _choose = new(CtlmapConsts.Action.Interact, new("Hint_Choose"));
    [Authored] CtlmapAction _cancel = new(CtlmapConsts.Action.Cancel, new("UI_Cancel"));

    CursorContext? _context;
    RadialMenuOption? _selectedOption;

    [OnlyAlive] static RadialMenu? Instance => Current.Value.OrNull();

    /// <summary>The ring is open.</summary>
    public static bool IsEnabled => Instance is { IsActiveAndEnabled: true };

    // The stick that points would move the thing away from under the crosshair, and the other buttons would open menus below.
    PanelContainerFlags IUIFlagsProvider.Flags => PanelContainerFlags.BlockCameraInput | PanelContainerFlags.BlockDPadInput
        | PanelContainerFlags.BlockDrifterOverview | PanelContainerFlags.BlockNotificationHandler;

    bool IUIFlagsProvider.BlockCancel => false;

    public static void Enable(CursorContext context) => Instance?.Open(context);

    /// <summary>Shows a text in place of the description of the option that is pointed at.</summary>
    public void Describe(string text) => _description.Text = text;

    protected override void OnCreated()
    {
        if (Instance.Exists())
        {
            SceneObject.Destroy();
            return;
        }
        Current.Value = this;
        SceneObject.SetActive(false);
    }

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        UIManager.AddFlagsProvider(this);
        UIManager.AddCtlmapActionInfoToContext(this, _choose, _cancel);
    }

    // Hidden with its layer, it doesn't come back with it.
    protected override void OnDisabled()
    {
        SceneObject.SetActive(false);
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        UIManager.RemoveFlagsProvider(this);
        UIManager.DisableCtlmapActionInfoContext(this);
        Deselect();
        _context = null;
    }

    void Open(CursorContext context)
    {
        // The stick is busy while it moves a pointer.
        if (WrackleInputManager.IsJoystickMouse) return;
        if (!WrackleInputManager.HasActiveInput(SupportedInputs) || context.Actions.Count == 0) return;
        if (context.Actions.Count > _options.Length)
            throw new NotSupportedException(
                $"{context} has {context.Actions.Count} actions, and the radial menu room for {_options.Length}");
        _context = context;
        // The place of one that can't be done stays empty: a practised hand finds each in the same direction.
        for (var i = 0; i < _options.Length; i++)
            _options[i].Show(context.Actions.ElementAtOrDefault(i) is { IsEnabled: true } action ? action : null);
        ShowContext();
        SceneObject.SetActive(true);
    }

    protected override void OnFrame()
    {
        var stick = WrackleInputManager.GetLeftStick();
        if (stick.Length() > _selectedMagnitude) Pick(OptionAt(stick));
        else if (_allowSelectNull) Pick(null);

        var isDone = WrackleInputManager.GetButtonUp(CtlmapConsts.Action.Interact) && _selectedOption.Exists();
        var isBrokenOff = WrackleInputManager.GetButtonUp(CtlmapConsts.Action.Cancel) || GameManager.Gamepaused
            || WrackleInputManager.IsJoystickMouse;
        if (isDone || isBrokenOff)
        {
            var action = isDone ? _selectedOption!.Action : null;
            SceneObject.SetActive(false);
            if (action is { IsInteractable: true }) action.Trigger();
        }
    }

    RadialMenuOption? OptionAt(Vector2 stick)
    {
        var turn = MathF.Atan2(stick.X * _angleVector.Y - stick.Y * _angleVector.X, Vector2.Dot(stick, _angleVector));
        var degree = Numbers.Round((turn * Angles.ToDegrees + _angleOffset + 360) % 360);
        return Array.Find(_options, option => option.Range.ReturnContainsValue(degree));
    }

    void Pick(RadialMenuOption? option)
    {
        var action = option.OrNull()?.Action;
        if (action is null) option = null;
        if (ReferenceEquals(option, _selectedOption) || action is null && !_allowSelectNull) return;
        Deselect();
        _selectedOption = option;
        _selectedOption.OrNull()?.Select();
        if (action is null) ShowContext();
        else ShowText(action.GetLabel(), action.GetDescription());
        action?.RadialMenuSelect(this);
    }

    void Deselect()
    {
        if (!_selectedOption.Exists()) return;
        _selectedOption.Deselect();
        _selectedOption.Action?.RadialMenuDeselect(this);
        _selectedOption = null;
    }

    void ShowContext() => ShowText(_context!.Title, _context.Description.IsEmpty ? _defaultDescription : _context.Description);

    void ShowText(TermRef label, TermRef description)
    {
        _label.Text = label.Text;
        _description.Text = TextManager.ReplaceVariablesWithEmptyString(description.Text);
    }

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (!WrackleInputManager.HasActiveInput(SupportedInputs)) SceneObject.SetActive(false);
    }
}
