/*
 * Turns the chosen preset, and for a customisable one the controls below it, into the difficulty
 * and run settings of the new game. OnStarted fills the controls once, Show switches between the
 * picture and the rows of rules whenever another preset is picked, and Apply reads the controls
 * when the player goes on. The controls themselves hold the player's rules in the meantime;
 * nothing is written to a preset.
 */
namespace WrackleGame;

/// <summary>A preset with its picture. One that can be customised shows its rules instead.</summary>
public sealed class DifficultyPage : GameSetupPage
{
    [Authored(Default = "gameplay")] GameplaySettings _gameplaySettings = null!;
    [Authored] int _initialIndex = 1;
    [Authored] ArrowList _presetSelector = null!;
    [Authored] Label _description = null!;
    [Authored] Image _picture = null!;
    [Authored] ArrowList _weatherMode = null!;
    [Authored] ArrowToggle _weatherFlagFieldModifiers = null!;
    [Authored] ArrowToggle _weatherFlagCropModifiers = null!;
    [Authored] ArrowToggle _weatherFlagConsumptionModifiers = null!;
    [Authored] ArrowList _vitalMode = null!;
    [Authored] ArrowToggle _hungerResetOnConsume = null!;
    [Authored] ArrowToggle _thirstResetOnConsume = null!;
    [Authored] ArrowList _producerBalancing = null!;
    [Authored] EnumOptions<WeatherMode> _weatherModeOptions = new();
    [Authored] EnumOptions<DietVitalMode> _vitalModeOptions = new();
    [Authored] EnumOptions<ProducerBalancing> _producerBalancingOptions = new();

    IReadOnlyList<Difficulty> Presets => _gameplaySettings.DifficultyPresets;

    Selectable[] Rules =>
        [_weatherMode, .. WeatherFlagToggles, _vitalMode, _hungerResetOnConsume, _thirstResetOnConsume, _producerBalancing];

    ArrowToggle[] WeatherFlagToggles => [_weatherFlagFieldModifiers, _weatherFlagCropModifiers, _weatherFlagConsumptionModifiers];

    WeatherMode ChosenWeather => _weatherModeOptions.GetOptionValue(_weatherMode.Index, WeatherMode.None);

    public override GameSetup Apply(GameSetup setup)
    {
        // A disabled page is passed over by GameSetupPanel but still asked for its choice, so this
        // can't rely on the selector having options. The index is held within the list: with three
        // presets, 5 becomes 2. An empty list makes Clamp throw.
        if (!Enabled) return setup with { Difficulty = Presets[Math.Clamp(_initialIndex, 0, Presets.Count - 1)] };
        var preset = Presets[_presetSelector.Index];
        // With the rules that the page doesn't show.
        var settings = preset.RunSettings.Copy();
        // Writes to the copy, because the preset's own settings serve again for the next game.
        if (preset.Customizable) TakeRules(settings);
        return setup with { Difficulty = preset, RunSettings = settings };
    }

    // The toggles below have their options by now.
    protected override void OnStarted()
    {
        // Options come before FillRules, which selects by position among them.
        _weatherMode.AddOptions(_weatherModeOptions);
        _vitalMode.AddOptions(_vitalModeOptions);
        _producerBalancing.AddOptions(_producerBalancingOptions);
        if (Presets.FirstOrDefault(preset => preset.Customizable) is { } custom) FillRules(custom.RunSettings);
        _weatherMode.OnValueChanged.Add(_ => ShowWeatherFlags());
        _presetSelector.AddOptions(Presets.Select(preset => (object)preset.Name));
        // Without notice, as Show isn't subscribed yet; the call below draws the first preset.
        _presetSelector.SetIndexWithoutNotify(_initialIndex);
        _presetSelector.OnValueChanged.Add(Show);
        Show(_presetSelector.Index);
    }

    void Show(int index)
    {
        var preset = Presets[index];
        _description.Term = preset.Description;
        _picture.Sprite = preset.Picture;
        _picture.SceneObject.SetActive(!preset.Customizable);
        // This switches the flag rows on together with the others, so ShowWeatherFlags has to come
        // after it to hide them again where the weather has no effect on play. For a fixed preset
        // it mustn't run, or it could bring the flag rows back.
        foreach (var rule in Rules) SetRowActive(rule, preset.Customizable);
        if (preset.Customizable) ShowWeatherFlags();
    }

    // Only once: the player's own choices outlast a look at another preset.
    void FillRules(RunSettings settings)
    {
        // Settings hold values and lists hold positions; TakeRules goes the opposite way with the
        // same options, so a new rule needs a line in both methods.
        _weatherMode.SetIndexWithoutNotify(_weatherModeOptions.GetOptionIndex(settings.WeatherMode));
        _weatherFlagFieldModifiers.SetIsOnWithoutNotify(settings.WeatherFlags.HasFlag(WeatherFlags.FieldModifiers));
        _weatherFlagCropModifiers.SetIsOnWithoutNotify(settings.WeatherFlags.HasFlag(WeatherFlags.CropModifiers));
        _weatherFlagConsumptionModifiers.SetIsOnWithoutNotify(settings.WeatherFlags.HasFlag(WeatherFlags.VitalModifiers));
        _vitalMode.SetIndexWithoutNotify(_vitalModeOptions.GetOptionIndex(settings.DietVitalMode));
        _hungerResetOnConsume.SetIsOnWithoutNotify(settings.HungerResetOnConsume);
        _thirstResetOnConsume.SetIsOnWithoutNotify(settings.ThirstResetOnConsume);
        _producerBalancing.SetIndexWithoutNotify(_producerBalancingOptions.GetOptionIndex(settings.ProducerBalancing));
    }

    void TakeRules(RunSettings settings)
    {
        (settings.HungerResetOnConsume, settings.ThirstResetOnConsume) = (_hungerResetOnConsume.IsOn, _thirstResetOnConsume.IsOn);
        settings.SetWeatherMode(ChosenWeather);
        // The toggles keep their state while hidden, so what they say must be dropped here unless
        // weather affects play. Whoever returns to that mode finds them as they were.
        settings.SetWeatherFlags(ChosenWeather == WeatherMode.VisualsAndGameplay ? ChosenFlags() : WeatherFlags.None);
        settings.SetDietVitalMode(_vitalModeOptions.GetOptionValue(_vitalMode.Index, DietVitalMode.OncePerDay));
        settings.SetProducerBalancing(
            _producerBalancingOptions.GetOptionValue(_producerBalancing.Index, ProducerBalancing.Default));
    }

    // They say nothing while weather is only for looking at.
    void ShowWeatherFlags()
    {
        foreach (var toggle in WeatherFlagToggles) SetRowActive(toggle, ChosenWeather == WeatherMode.VisualsAndGameplay);
    }

    /// <summary>
    /// Switches the parent of the control, which is the whole row. Each rule therefore needs a
    /// parent of its own, or its neighbours would vanish with it.
    /// </summary>
    static void SetRowActive(Selectable rule, bool active) => rule.Transform.Parent!.SceneObject.SetActive(active);

    /// <summary>
    /// Field and consumption on, crop off, gives FieldModifiers | VitalModifiers; with all three
    /// off the result is 0.
    /// </summary>
    WeatherFlags ChosenFlags() =>
        (_weatherFlagFieldModifiers.IsOn ? WeatherFlags.FieldModifiers : 0)
        | (_weatherFlagCropModifiers.IsOn ? WeatherFlags.CropModifiers : 0)
        | (_weatherFlagConsumptionModifiers.IsOn ? WeatherFlags.VitalModifiers : 0);
}
