namespace WrackleGame;

/// <summary>Lets particles be born as fast as one property of the weather says.</summary>
public sealed class WeatherParticleEmission : IWeatherVisual
{
    /// <summary>Particles a second, where the property is 0 and where it is 1.</summary>
    public readonly record struct EmissionRate(
        [field: Authored] Particles ParticleSystem, [field: Authored] float MinimumRate, [field: Authored] float MaximumRate)
    {
        public void Lerp(float value) =>
            ParticleSystem.Strength = Math.Max(0, Numbers.Lerp(MinimumRate, MaximumRate, value)) / ParticleSystem.Look.Rate;
    }

    /// <summary>Active only while the property is above 0.</summary>
    [Authored] SceneObject _container = null!;
    [Authored] EmissionRate[] _emissionRates = [];
    [Authored] WeatherProperty _property;

    public void ApplyWeather(WeatherSample sample)
    {
        var value = sample.GetProperty(_property);
        _container.SetActive(value > 0);
        foreach (var rate in _emissionRates) rate.Lerp(value);
    }
}
