/*
 * Puts weather and light under the control of the keyboard without a running game. OnCreated
 * installs the settings, OnStarted sets a first weather, and OnFrame reads the keys.
 */
namespace WrackleGame;

/// <summary>The keys 1 to 6 choose a weather, N the next hour and R the next kind of region.</summary>
public sealed class WeatherShow : Component
{
    static readonly float[] Hours = [1, 0.5f, 0];

    [Authored(Default = "game")] GameSettings _settings = null!;
    [Authored] WeatherManager _weather = null!;
    [Authored] CircadianVisuals _light = null!;

    int _hour, _region;

    protected override void OnCreated() => GameSettings.SetInstance(_settings);

    protected override void OnStarted() =>
        _weather.SetSample(_weather.Settings.FirstWeather ?? _weather.Settings.NoTerraformerWeather);

    protected override void OnFrame()
    {
        // Keys follow the order of the weather types, counted on from Digit1.
        foreach (var (i, weather) in _weather.Settings.GetAllWeatherTypes().Index())
            if (Keyboard.WentDown(Key.Digit1 + (byte)i)) _weather.SetSample(weather);
        // Counts before it reads, so the first press gives 0.5, then 0, then 1.
        if (Keyboard.WentDown(Key.N)) _light.DebugBlendProgress = Hours[++_hour % Hours.Length];
        if (Keyboard.WentDown(Key.R)) _light.ActivateSettings(_light.WorldSettings[++_region % _light.WorldSettings.Count]);
    }
}
