namespace WrackleGame;

/// <summary>Brings the weather.</summary>
public sealed class WeatherManager : SceneBehaviour
{
    static readonly PerScene<WeatherManager?> Current = new(() => null);

    public static WeatherManager? Instance => Current.Value.OrNull() ?? (Current.Value = Scenes.FindFirst<WeatherManager>());

    public void Initialize() { }
}
