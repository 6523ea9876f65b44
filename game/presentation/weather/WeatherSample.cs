namespace WrackleGame;

public enum WeatherProperty { Temperature = 0, CloudDensity = 1, Precipitation = 2, WindDirection = 3, WindSpeed = 4 }

/// <summary>The weather of one moment: degrees Celsius, the wind's direction in degrees, and all else from 0 to 1.</summary>
public readonly record struct WeatherSample(
    [field: Authored] float Temperature,
    [field: Authored] float CloudDensity,
    [field: Authored] float Precipitation,
    [field: Authored] float WindDirection,
    [field: Authored] float WindSpeed)
{
    public float GetProperty(WeatherProperty property) => property switch
    {
        WeatherProperty.Temperature => Temperature,
        WeatherProperty.CloudDensity => CloudDensity,
        WeatherProperty.Precipitation => Precipitation,
        WeatherProperty.WindDirection => WindDirection,
        WeatherProperty.WindSpeed => WindSpeed,
        _ => 0,
    };
}
