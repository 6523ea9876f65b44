namespace WrackleGame;

/// <summary>Turns and drives the wind that takes smoke, spray and rain along.</summary>
public sealed class WeatherWindZone : IWeatherVisual
{
    [Authored] WindZone _windZone = null!;
    /// <summary>From no wind to the strongest.</summary>
    [Authored] RangedFloat _main, _turbulence, _pulseMagnitude, _pulseFrequency;

    public void ApplyWeather(WeatherSample sample)
    {
        _windZone.Transform.Rotation = Angles.FromEuler(0, sample.WindDirection, 0);
        _windZone.Main = _main.Evaluate(sample.WindSpeed);
        _windZone.Turbulence = _turbulence.Evaluate(sample.WindSpeed);
        _windZone.PulseMagnitude = _pulseMagnitude.Evaluate(sample.WindSpeed);
        _windZone.PulseFrequency = _pulseFrequency.Evaluate(sample.WindSpeed);
    }
}
