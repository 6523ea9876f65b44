/*
 * Shows the gameplay data of the settings in sliders and toggles and writes the player's changes
 * straight back into it. OnCreated ties the controls to their values through Follow, which also
 * raises Changed, so that the window around the pages knows there is something to save. Load takes
 * over the current data and sets the controls without notifying. A confirmed reset runs Reset,
 * then Load, then Changed, so Reset needn't touch the controls.
 */
namespace WrackleGame;

public sealed class GameplaySettingsPanel : SettingsPanel
{
    [Authored] Slider _movementSensitivitySlider = null!;
    [Authored] Slider _rotationSensitivitySlider = null!;
    [Authored] Slider _scrollingSensitivitySlider = null!;
    [Authored] Slider _autosaveLimitSlider = null!;
    [Authored] Toggle _edgeScrollingToggle = null!;
    [Authored] Toggle _invertHorizontalRotationToggle = null!;
    [Authored] Toggle _invertVerticalRotationToggle = null!;
    [Authored] Toggle _invertScrollingToggle = null!;
    [Authored] Toggle _forceMouseAndKeyboard = null!;
    [Authored] Toggle _toggleGeneralStorageFilters = null!;
    [Authored] Toggle _logUsageToggle = null!;

    /// <summary>
    /// The handlers from OnCreated look this field up when they run, so they write to the data that
    /// the latest Load put here. Until then they have this fresh object instead of null.
    /// </summary>
    GameplayPlayerData _gameplayData = new();

    public override void Load(Settings settings)
    {
        _gameplayData = settings.GameplayPlayerData;
        // The slider counts in percent and the data in fractions: 0.5 is shown as 50, and the
        // handler turns 50 back into 0.5. Setting without notice keeps a mere Load from raising
        // Changed.
        _movementSensitivitySlider.SetValueWithoutNotify(_gameplayData.MovementSensitivity * 100);
        _rotationSensitivitySlider.SetValueWithoutNotify(_gameplayData.RotationSensitivity * 100);
        _scrollingSensitivitySlider.SetValueWithoutNotify(_gameplayData.ScrollingSensitivity * 100);
        // A plain count, so it isn't scaled by 100 like the sensitivities.
        _autosaveLimitSlider.SetValueWithoutNotify(_gameplayData.AutosaveLimit);
        _edgeScrollingToggle.SetIsOnWithoutNotify(_gameplayData.EdgeScrolling);
        _invertHorizontalRotationToggle.SetIsOnWithoutNotify(_gameplayData.InvertHorizontalRotation);
        _invertVerticalRotationToggle.SetIsOnWithoutNotify(_gameplayData.InvertVerticalRotation);
        _invertScrollingToggle.SetIsOnWithoutNotify(_gameplayData.InvertScrolling);
        _toggleGeneralStorageFilters.SetIsOnWithoutNotify(_gameplayData.ToggleGeneralStorageFilters);
        _logUsageToggle.SetIsOnWithoutNotify(_gameplayData.LogUsage);
        _forceMouseAndKeyboard.SetIsOnWithoutNotify(_gameplayData.ForceMouseAndKeyboard);
    }

    protected override void Reset()
    {
        _gameplayData.ResetSettings();
        // The Load that follows sets the toggle silently, so its handler won't tell the input
        // manager about the restored value.
        WrackleInputManager.SetForceMouseAndKeyboard(_gameplayData.ForceMouseAndKeyboard);
    }

    // Whoever has only a gamepad couldn't take it back. But one whose stick never rests must not keep the mouse from it.
    protected override void OnLateFrame() => _forceMouseAndKeyboard.Interactable =
        !WrackleInputManager.IsJoystick || _forceMouseAndKeyboard.RectTransform.ScreenRect.Contains(Mouse.Position);

    protected override void OnCreated()
    {
        Follow(_movementSensitivitySlider, value => _gameplayData.MovementSensitivity = value / 100);
        Follow(_rotationSensitivitySlider, value => _gameplayData.RotationSensitivity = value / 100);
        Follow(_scrollingSensitivitySlider, value => _gameplayData.ScrollingSensitivity = value / 100);
        // The cast drops the fraction: 4.7 becomes 4.
        Follow(_autosaveLimitSlider, value => _gameplayData.AutosaveLimit = (int)value);
        Follow(_edgeScrollingToggle, isOn => _gameplayData.EdgeScrolling = isOn);
        Follow(_invertHorizontalRotationToggle, isOn => _gameplayData.InvertHorizontalRotation = isOn);
        Follow(_invertVerticalRotationToggle, isOn => _gameplayData.InvertVerticalRotation = isOn);
        Follow(_invertScrollingToggle, isOn => _gameplayData.InvertScrolling = isOn);
        Follow(_toggleGeneralStorageFilters, isOn => _gameplayData.ToggleGeneralStorageFilters = isOn);
        Follow(_logUsageToggle, isOn => _gameplayData.LogUsage = isOn);
        Follow(_forceMouseAndKeyboard, isOn =>
        {
            _gameplayData.ForceMouseAndKeyboard = isOn;
            // The input manager is told as well as the data, so that the choice works at once and
            // not after the next start.
            WrackleInputManager.SetForceMouseAndKeyboard(isOn);
        });
    }
}
