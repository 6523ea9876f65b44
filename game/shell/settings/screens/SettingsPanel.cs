namespace WrackleGame;

/// <summary>A page of the settings. What the player changes counts at once.</summary>
public abstract class SettingsPanel : UiElement
{
    [Authored] DialogProperties? _resetDialogProperties;

    /// <summary>There is something new to keep.</summary>
    public Signal Changed { get; } = new();

    /// <summary>There is something on it to set.</summary>
    public bool CanReset => _resetDialogProperties is not null;

    /// <summary>Shows what is set; it may have changed elsewhere since the page was open.</summary>
    public abstract void Load(Settings settings);

    public void ResetToDefault()
    {
        if (_resetDialogProperties is not { } question) return;
        PopUpDialog.Instance?.TryOpenPopUpDialog(question, answered: isSure =>
        {
            if (!isSure || Settings.Instance is not { } settings) return;
            Reset();
            Load(settings);
            Changed.Raise();
        });
    }

    protected abstract void Reset();

    protected void Follow(Slider slider, Action<float> set) => slider.ValueChanged.Add(value =>
    {
        set(value);
        Changed.Raise();
    });

    protected void Follow(Toggle toggle, Action<bool> set) => toggle.ValueChanged.Add(isOn =>
    {
        set(isOn);
        Changed.Raise();
    });
}
