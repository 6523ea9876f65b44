/*
 * Holds the rules of one run. Weather and reset choices are simply stored, while diet mode and
 * producer balancing also dispatch an event when their value really changes. The game manager owns
 * one instance and, when it is created, fills it through Restore from the settings of the active
 * run.
 */
namespace WrackleGame;

public enum WeatherMode { None = 0, VisualsOnly = 1, VisualsAndGameplay = 2 }

/// <summary>
/// The values are single bits and can be combined: field and vital modifiers together are 1 + 4 =
/// 5.
/// </summary>
[Flags]
public enum WeatherFlags { None = 0, FieldModifiers = 1, CropModifiers = 2, VitalModifiers = 4 }

public enum DietVitalMode { OncePerDay = 0, ConsumptionRate = 1 }

public enum ProducerBalancing { Default = 0, Calories = 1 }

/// <summary>The rules that the player chose for one run.</summary>
[Serializable, DefaultsFromConstructor]
public sealed class RunSettings
{
    /// <summary>
    /// Of the methods here only Restore changes it, and only to a value strictly between 0.01 and
    /// 100; a stored 0, 100 or NaN leaves the present scale.
    /// </summary>
    [Authored] float _dayNightCycleScale = 1;
    [Authored] WeatherMode _weatherMode;
    [Authored] WeatherFlags _weatherFlags;
    [Authored] DietVitalMode _dietVitalMode;
    [Authored] bool _hungerResetOnConsume;
    [Authored] bool _thirstResetOnConsume;
    [Authored] ProducerBalancing _producerBalancing;

    public float DayNightCycleScale => _dayNightCycleScale;
    public WeatherMode WeatherMode => _weatherMode;
    public WeatherFlags WeatherFlags => _weatherFlags;
    public DietVitalMode DietVitalMode => _dietVitalMode;
    public ProducerBalancing ProducerBalancing => _producerBalancing;
    public bool HungerResetOnConsume { get => _hungerResetOnConsume; set => _hungerResetOnConsume = value; }
    public bool ThirstResetOnConsume { get => _thirstResetOnConsume; set => _thirstResetOnConsume = value; }

    public void SetWeatherMode(WeatherMode mode) => _weatherMode = mode;

    public void SetWeatherFlags(WeatherFlags flags) => _weatherFlags = flags;

    public void SetDietVitalMode(DietVitalMode mode)
    {
        // Setting the same mode again announces nothing, so restoring equal settings stays silent.
        if (mode == _dietVitalMode) return;
        _dietVitalMode = mode;
        // Dispatched after the field is set, so listeners that read the mode get the new one.
        GameEvent.Dispatch(GameEventType.DietVitalModeUpdated);
    }

    public void SetProducerBalancing(ProducerBalancing balancing)
    {
        if (balancing == _producerBalancing) return;
        _producerBalancing = balancing;
        GameEvent.Dispatch(GameEventType.ProducerBalancingUpdated);
    }

    /// <summary>Takes another set's choices and announces what changes.</summary>
    public void Restore(RunSettings? other)
    {
        // Without an active run there is nothing to take over, and the present values stay.
        if (other is null) return;
        _weatherMode = other._weatherMode;
        _weatherFlags = other._weatherFlags;
        // A damaged save's day may take no time, or forever.
        if (other._dayNightCycleScale is > 0.01f and < 100) _dayNightCycleScale = other._dayNightCycleScale;
        // Uses the setter, not the field, so that a changed mode is announced. Weather and day
        // length have been taken over by then.
        SetDietVitalMode(other._dietVitalMode);
        _hungerResetOnConsume = other._hungerResetOnConsume;
        _thirstResetOnConsume = other._thirstResetOnConsume;
        SetProducerBalancing(other._producerBalancing);
    }

    /// <summary>The same choices, announcing nothing.</summary>
    public RunSettings Copy() => (RunSettings)MemberwiseClone();
}
