namespace WrackleGame;

/// <summary>
/// The player's settings, a page for each subject. Whatever changes is kept as soon as the player lets go of it.
/// </summary>
public sealed class MasterSettingsWindow : PauseMenuWindow
{
    [Authored] SettingsPanel[] _settingsPanels = [];
    [Authored] Button _resetButton = null!;
    [Authored] DialogProperties _saveFailedDialog = null!;

    bool _isUnsaved, _hasTold;

    [OnlyAlive] SettingsPanel? Current => Array.Find(_settingsPanels, panel => panel.IsActiveAndEnabled);

    public void ResetToDefault() => Current?.ResetToDefault();

    protected override void OnCreated()
    {
        base.OnCreated();
        _resetButton.Clicked.Add(ResetToDefault);
        foreach (var panel in _settingsPanels) panel.Changed.Add(() => _isUnsaved = true);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _hasTold = false;
        if (Settings.Instance is not { } settings) return;
        foreach (var panel in _settingsPanels) panel.Load(settings);
    }

    protected override void OnLateFrame()
    {
        _resetButton.Interactable = Current is { CanReset: true };
        // A slider that is being dragged would write a file each frame.
        if (!Devices.IsPointerHeld) Save();
    }

    protected override void OnDisabled()
    {
        Save();
        base.OnDisabled();
    }

    void Save()
    {
        if (!_isUnsaved) return;
        _isUnsaved = false;
        if (Settings.Instance?.Save() is not { } fault || _hasTold) return;
        _hasTold = PopUpDialog.Instance?.TryOpenPopUpDialog(_saveFailedDialog, SaveTexts.Reason(fault)) == true;
    }
}
