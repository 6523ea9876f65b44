using WrackleGame;

namespace Wrackle.Tests;

public sealed partial class Town
{
    /// <summary>Until the town moves.</summary>
    public void SetWeather(string weather) => WeatherManager.Instance!.SetSample(Assets.Get<Weather>(weather));

    /// <inheritdoc cref="SetWeather(string)"/>
    public void SetWeather(WeatherSample sample)
    {
        var weather = new Weather();
        Override(weather, "_sample", sample);
        WeatherManager.Instance!.SetSample(weather);
    }
}
