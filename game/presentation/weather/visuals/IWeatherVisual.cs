namespace WrackleGame;

/// <summary>Something in the scene that follows the weather. The weather manager lists them and calls on every change.</summary>
public interface IWeatherVisual
{
    void ApplyWeather(WeatherSample sample);
}
