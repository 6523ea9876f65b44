namespace WrackleGame;

/// <summary>A row, a card, a field that reacts to pointer and selection and, while it is selected, to an input action.</summary>
public class UIComponent : Selectable
{
    /// <summary>Pressing it shows the selected element pressed.</summary>
    [Authored] ActionRef _inputActionId;
    /// <summary>For whom it shows that it is selected.</summary>
    [Authored] InputFlags _selectableInputs = InputFlags.All;
    [Authored] MouseButton _mouseButton = MouseButton.Left;
    /// <summary>A look beside the control's own; by itself that of the animator on the same object.</summary>
    [Authored] Transition? _secondTransition;

    bool _hasButton;

    /// <summary>Replaces the authored action where it is one.</summary>
    public int InputActionIdOverride { get; set; } = UIInteractable.NoAction;

    public int InputActionId => InputActionIdOverride != UIInteractable.NoAction ? InputActionIdOverride : _inputActionId;

    /// <summary>It shows its selection to the player of the device in use.</summary>
    public bool Selectable => WrackleInputManager.HasActiveInput(_selectableInputs);

    protected override MouseButton PressButton => _mouseButton;

    Transition? SecondTransition => _secondTransition ??= Get<Animator>() is { } animator ? new(animator) : null;

    public void SetAnimatorTrigger(string trigger) => SecondTransition?.SetAnimatorTrigger(trigger);

    public void SetAnimatorBool(string name, bool value) => SecondTransition?.SetAnimatorBool(name, value);

    public void SetAnimatorInteger(string name, int value) => SecondTransition?.SetAnimatorInteger(name, value);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_selectableInputs != InputFlags.All)
            GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnInputUpdated);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnInputUpdated);
        _hasButton = false;
        base.OnDisabled();
    }

    void OnInputUpdated(GameEvent? gameEvent) => UpdateLook();

    protected override void ShowLook(Look look, bool instantly)
    {
        base.ShowLook(look, instantly);
        SecondTransition?.Show(look);
    }

    protected override Look FindLook()
    {
        var look = base.FindLook();
        if (look == Look.Disabled) return look;
        if (IsSelected && _hasButton) return Look.Pressed;
        if (look != Look.Selected || Selectable) return look;
        return HasPointer ? Look.Highlighted : Look.Normal;
    }

    protected override void OnLateFrame()
    {
        var hasButton = IsSelected && WrackleInputManager.GetButton(InputActionId);
        if (_hasButton == hasButton) return;
        _hasButton = hasButton;
        UpdateLook();
    }
}
