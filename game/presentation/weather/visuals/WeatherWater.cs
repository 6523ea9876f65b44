namespace WrackleGame;

/// <summary>The waves grow with the wind.</summary>
public sealed class WeatherWater : IWeatherVisual
{
    /// <summary>Multipliers, from no wind to the strongest.</summary>
    [Authored] RangedFloat _wavelength, _steepness, _amplitude, _speed;

    public void ApplyWeather(WeatherSample sample)
    {
        var (water, wind) = (WaterManager.Instance, sample.WindSpeed);
        water.SetWavelength(_wavelength.Evaluate(wind));
        water.SetSteepness(_steepness.Evaluate(wind));
        water.SetAmplitude(_amplitude.Evaluate(wind));
        water.SetSpeed(_speed.Evaluate(wind));
    }
}
