/*
 * Ties two dropdowns and two toggles to the RunSettings of the running game. OnCreated fills the
 * options and sends changes to the rules; OnEnabled copies the rules into the controls, so changes
 * made elsewhere show up when the panel is enabled again.
 */
namespace WrackleGame;

/// <summary>Changes the rules of the running game; they are saved with it.</summary>
public sealed class DifficultyDevTools : Component
{
    [Authored] Dropdown _vitalConsumableMode = null!, _producerBalacing = null!;
    [Authored] Toggle _hungerReset = null!, _thirstReset = null!;

    /// <summary>
    /// Looked up at each use, so no handler holds on to the settings of an earlier game.
    /// </summary>
    static RunSettings Rules => GameManager.Instance!.RunSettings;

    protected override void OnCreated()
    {
        _vitalConsumableMode.SetOptions<DietVitalMode>();
        _producerBalacing.SetOptions<ProducerBalancing>();
        _vitalConsumableMode.ValueChanged.Add(_ => Rules.SetDietVitalMode(_vitalConsumableMode.GetValue<DietVitalMode>()));
        _producerBalacing.ValueChanged.Add(_ => Rules.SetProducerBalancing(_producerBalacing.GetValue<ProducerBalancing>()));
        _hungerReset.ValueChanged.Add(isOn => Rules.HungerResetOnConsume = isOn);
        _thirstReset.ValueChanged.Add(isOn => Rules.ThirstResetOnConsume = isOn);
    }

    protected override void OnEnabled()
    {
        // Set without notice, or merely showing the rules would write them back through the
        // handlers.
        _vitalConsumableMode.SetValueWithoutNotify(Rules.DietVitalMode);
        _producerBalacing.SetValueWithoutNotify(Rules.ProducerBalancing);
        _hungerReset.SetIsOnWithoutNotify(Rules.HungerResetOnConsume);
        _thirstReset.SetIsOnWithoutNotify(Rules.ThirstResetOnConsume);
    }
}
