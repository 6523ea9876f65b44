namespace WrackleGame;

/// <summary>Something in the game that a toggle shows and flips.</summary>
public interface IToggleable
{
    bool IsInteractable { get; }
    bool IsCompleted { get; }
    bool IsToggled { get; }
    void Toggle();
}

/// <summary>
/// A toggle for something in the game, or for an action: on while that is the current speed, the open overlay and so on. It can
/// behave differently for players with a gamepad.
/// </summary>
public class MBToggle : Toggle
{
    public struct SettingsBlock
    {
        [Authored] public InputFlags Inputs;
        /// <summary>Choosing it is enough, as in a row of tabs.</summary>
        [Authored] public bool ToggleOnSeleced;
        [Authored] public bool StopSelectPropagation;
        [Authored] public bool BlockSubmit;
    }

    /// <summary>The first that fits the player's device counts.</summary>
    [Authored] SettingsBlock[] _settings = [];
    [Authored] ActionBase? _isOnAction;
    [Authored] bool _onEnableInvokeValueChanged;

    public IToggleable? Toggleable { get; private set; }

    SettingsBlock CurrentSettings => Array.Find(_settings, block => (block.Inputs & WrackleInputManager.ActiveInput) != 0);

    public virtual void Initialize(IToggleable? toggleable)
    {
        Toggleable = toggleable;
        if (toggleable is null) return;
        SetIsOnWithoutNotify(toggleable.IsToggled);
        if (toggleable.IsToggled) _isOnAction?.Trigger();
    }

    protected virtual void OnValueChanged(bool value)
    {
        Toggleable?.Toggle();
        if (value) _isOnAction?.Trigger();
    }

    public void ToggleIfInteractable() => SetIsOnIfInteractable(!IsOn);

    public void SetIsOnIfInteractable(bool value)
    {
        if (IsInteractable()) IsOn = value;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_onEnableInvokeValueChanged) ValueChanged.Raise(IsOn);
        ValueChanged.Add(OnValueChanged);
    }

    protected override void OnDisabled()
    {
        ValueChanged.Remove(OnValueChanged);
        base.OnDisabled();
    }

    // What it stands for may have come about elsewhere.
    protected override void OnLateFrame()
    {
        if (_isOnAction is { IsSelected: true }) SetIsOnWithoutNotify(true);
    }

    public override void OnSubmit(UiEvent e)
    {
        if (!CurrentSettings.BlockSubmit) base.OnSubmit(e);
    }

    public override void OnSelect(UiEvent e)
    {
        var settings = CurrentSettings;
        if (!settings.StopSelectPropagation) base.OnSelect(e);
        if (settings.ToggleOnSeleced) IsOn = true;
    }
}
