namespace WrackleGame;

/// <summary>A button that stays on until it is used again. Its sound, event and action are for switching it on.</summary>
public class UIInteractableToggle : UIInteractable
{
    /// <summary>By itself the first picture below.</summary>
    [Authored] Image? _targetImage;
    [Authored] Sprite? _normal, _toggled;

    Toggle? _toggleComponent;

    /// <summary>Whoever flipped it: a click or the shortcut.</summary>
    public Signal ToggleUpdatedEvent { get; } = new();

    public bool IsOn => Control.OrNull()?.IsOn ?? false;

    // Others may ask or set it before it was ever shown.
    Toggle? Control => _toggleComponent.Exists() ? _toggleComponent : _toggleComponent = Get<Toggle>();

    protected override void OnCreated()
    {
        if (!_targetImage.Exists()) _targetImage = GetInChildren<Image>(includeInactive: true);
        if (!Control.Exists()) Debugger.Warning($"No toggle component found on {Name}.", this);
        ShowState();
        base.OnCreated();
    }

    protected override void Subscribe() => Control.OrNull()?.ValueChanged.Add(OnToggleValueChanged);

    public override void Interact()
    {
        Toggle(!IsOn, sendEvent: true);
        if (IsOn) base.Interact();
    }

    public virtual void Toggle(bool toggled, bool sendEvent)
    {
        Control.OrNull()?.SetIsOnWithoutNotify(toggled);
        ShowState();
        if (sendEvent) ToggleUpdatedEvent.Raise();
    }

    void OnToggleValueChanged(bool toggled) => Toggle(toggled, sendEvent: true);

    void ShowState()
    {
        if (_targetImage.Exists() && _normal is not null && _toggled is not null) _targetImage.Sprite = IsOn ? _toggled : _normal;
    }
}

/// <summary>Says in words whether it is on.</summary>
public sealed class UIInteractableTextToggle : UIInteractableToggle
{
    [Authored] Label _toggleText = null!;
    [Authored] TermRef _onText, _offText;

    public override void Toggle(bool toggled, bool sendEvent)
    {
        base.Toggle(toggled, sendEvent);
        _toggleText.Term = IsOn ? _onText : _offText;
    }
}

/// <summary>Its tooltip says what the next click does.</summary>
public class UIInteractableTooltippedToggle : UIInteractableToggle
{
    [Authored] Tooltip _tooltip = null!;
    [Authored] TermRef _enabledTooltip, _disabledTooltip;

    public override void Toggle(bool toggled, bool sendEvent)
    {
        base.Toggle(toggled, sendEvent);
        _tooltip.LocalizedText = toggled ? _enabledTooltip : _disabledTooltip;
    }
}
