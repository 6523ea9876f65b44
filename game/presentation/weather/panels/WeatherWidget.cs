namespace WrackleGame;

/// <summary>The weather's icon and temperature on the day board.</summary>
public sealed class WeatherWidget : SceneBehaviour
{
    [Authored] Image _weatherIcon = null!;
    [Authored] IntText _temperatureField = null!;
    [Authored] Tooltip _tooltip = null!;

    protected override void OnEnabled()
    {
        OnWeatherSampleUpdated(null);
        GameEventDispatcher.AddListener(GameEventType.WeatherSampleUpdate, OnWeatherSampleUpdated);
    }

    protected override void OnDisabled() =>
        GameEventDispatcher.RemoveListener(GameEventType.WeatherSampleUpdate, OnWeatherSampleUpdated);

    void OnWeatherSampleUpdated(GameEvent? gameEvent)
    {
        if (WeatherManager.Instance?.Weather is not { } weather) return;
        _weatherIcon.Sprite = weather.Icon;
        _temperatureField.SetValue(Numbers.RoundToInt(weather.Sample.Temperature));
        _tooltip.FallbackText = $"<b>{weather.Name}</b>\n{weather.Description}";
    }
}
