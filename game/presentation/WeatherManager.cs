namespace WrackleGame;

/// <summary>Brings the weather.</summary>
public sealed class WeatherManager : SceneBehaviour
{
    static readonly PerScene<WeatherManager?> Current = new(() => null);

    public static WeatherManager? Instance => Current.Value.OrNull() ?? (Current.Value = Scenes.FindFirst<WeatherManager>());

    /// <summary>Fair, outside the zones of weather.</summary>
    public WeatherSample CurrentSample { get; set; } = new(20, 0.3f, 0, 0, 0.3f);

    public void Initialize() { }

    public float GetProperty(WeatherProperty property) => CurrentSample.GetProperty(property);

    public static float GetPropertyValue(WeatherProperty property) => Instance.OrNull()?.GetProperty(property) ?? 0;
}
