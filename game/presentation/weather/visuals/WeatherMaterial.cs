namespace WrackleGame;

/// <summary>Writes properties of the weather into a material.</summary>
public sealed class WeatherMaterial : IWeatherVisual
{
    public sealed class WeatherMaterialProperty
    {
        [Authored] public WeatherProperty WeatherProperty;
        [Authored] public MaterialPropertyBase? MaterialProperty;
    }

    [Authored] Material _material = null!;
    [Authored] WeatherMaterialProperty[] _materialProperties = [];

    public void ApplyWeather(WeatherSample sample)
    {
        foreach (var entry in _materialProperties)
            entry.MaterialProperty?.Apply(_material, sample.GetProperty(entry.WeatherProperty));
    }
}
