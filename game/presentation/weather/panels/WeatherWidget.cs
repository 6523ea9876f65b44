namespace WrackleGame;

/// <summary>The weather on the day board. Under sail it is that of the waters round the town's piece.</summary>
public sealed class WeatherWidget : SceneBehaviour
{
    [Authored] Image _weatherIcon = null!;
    [Authored] IntText _temperatureField = null!;
    [Authored] Tooltip _tooltip = null!;

    Weather? _shown;

    protected override void OnEnabled()
    {
        Refresh();
        GameEventDispatcher.AddListener(GameEventType.WeatherSampleUpdate, OnWeatherSampleUpdated);
    }

    protected override void OnFrame()
    {
        if (UIManager.State == UIState.Map) Refresh();
    }

    protected override void OnDisabled() =>
        GameEventDispatcher.RemoveListener(GameEventType.WeatherSampleUpdate, OnWeatherSampleUpdated);

    void OnWeatherSampleUpdated(GameEvent? gameEvent) => Refresh();

    void Refresh()
    {
        if (WeatherManager.Instance is not { Weather: { } atTown } manager) return;
        var weather = UIManager.State == UIState.Map && WorldManager.MapTownheart is { } piece
            ? manager.ReturnWeatherAt(piece.Position)
            : atTown;
        if (weather == _shown) return;
        _shown = weather;
        _weatherIcon.Sprite = weather.Icon;
        _temperatureField.SetValue(Numbers.RoundToInt(weather.Sample.Temperature));
        _tooltip.FallbackText = $"<b>{weather.Name}</b>\n{weather.Description}";
    }
}
