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

/// <summary>
/// A tab, a category, one of several tasks: it greys with what it stands for and keeps a mark once that is done.
/// </summary>
public class AnimatedToggle : MBToggle
{
    [Authored] Graphic? _completedMark;

    public override void Initialize(IToggleable? toggleable)
    {
        base.Initialize(toggleable);
        // A row that is used again loses the mark of what it stood for before.
        if (_completedMark.Exists()) _completedMark.SceneObject.SetActive(false);
        UpdateParameters();
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        UpdateParameters();
    }

    public void UpdateParameters()
    {
        if (Toggleable is not { } toggleable) return;
        Interactable = toggleable.IsInteractable;
        if (toggleable.IsCompleted) SetCompleted();
    }

    public void SetCompleted() => _completedMark.OrNull()?.SceneObject.SetActive(true);
}

/// <summary>Goes off when it is hidden.</summary>
public sealed class AutoOffToggle : Component
{
    [Authored] Toggle? _toggle;

    protected override void OnCreated()
    {
        if (!_toggle.Exists()) _toggle = Get<Toggle>();
    }

    protected override void OnDisabled()
    {
        if (_toggle.Exists()) _toggle.IsOn = false;
    }
}

/// <summary>Switches a toggle on whenever its own object is shown.</summary>
public sealed class ToggleTrigger : Component
{
    [Authored] Toggle _target = null!;
    [Authored] bool _withoutNotify = true;
    [Authored] bool _selects;

    protected override void OnEnabled()
    {
        if (_withoutNotify) _target.SetIsOnWithoutNotify(true);
        else _target.IsOn = true;
        if (_selects) _target.Select();
    }
}
