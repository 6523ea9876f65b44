namespace WrackleGame;

/// <summary>Brings the weather.</summary>
public sealed class WeatherManager : SceneBehaviour
{
    static readonly PerScene<WeatherManager?> Current = new(() => null);

    public static WeatherManager? Instance => Current.Value.OrNull() ?? (Current.Value = Scenes.FindFirst<WeatherManager>());

    /// <summary>Fair, outside the zones of weather.</summary>
    public WeatherSample CurrentSample
    {
        get;
        set
        {
            field = value;
            foreach (var modifier in Weathers.CropModifiers) modifier.EvaluateEfficiency(value);
            GameEvent.Dispatch(GameEventType.WeatherSampleUpdate);
        }
    } = new(20, 0.3f, 0, 0, 0.3f);

    /// <summary>Millilitres a second for each bed of a field.</summary>
    public float Absorbtion => ReturnFieldRate(Weathers.AbsorbtionRate, CurrentSample.Precipitation);

    /// <inheritdoc cref="Absorbtion"/>
    public float Evaporation => ReturnFieldRate(Weathers.EvaporationRate, CurrentSample.Temperature);

    static WeatherSettings Weathers => GameSettings.Instance!.WeatherSettings;

    public Weather? CurrentWeather { get; set; }

    // What heat and cold do to the drifters' needs.
    public float HungerRequirementMultiplier { get; set; } = 1;
    public float ThirstRequirementMultiplier { get; set; } = 1;

    public void Initialize() { }

    /// <summary>Whether the run lets the weather touch that part of the game.</summary>
    public static bool HasFlag(WeatherFlags flag) =>
        GameManager.Instance?.RunSettings is { WeatherMode: WeatherMode.VisualsAndGameplay } run
            && run.WeatherFlags.HasFlag(flag);

    public float GetProperty(WeatherProperty property) => CurrentSample.GetProperty(property);

    public static float GetPropertyValue(WeatherProperty property) => Instance.OrNull()?.GetProperty(property) ?? 0;

    /// <summary>None in a run whose weather leaves crops alone.</summary>
    public static CropWeatherModifier? GetCropModifier(PersistentProperties key) =>
        RunHas(WeatherFlags.CropModifiers) ? Weathers.CropModifiers.FirstOrDefault(modifier => modifier.Key == key) : null;

    static bool RunHas(WeatherFlags flag) => (GameManager.Instance.OrNull()?.RunSettings.WeatherFlags & flag) == flag;

    static float ReturnFieldRate(Curve perDay, float property) =>
        RunHas(WeatherFlags.FieldModifiers) ? perDay.Evaluate(property) / TimeManager.CycleDuration : 0;
}
