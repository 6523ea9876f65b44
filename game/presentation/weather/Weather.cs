namespace WrackleGame;

/// <summary>One kind of weather.</summary>
public sealed class Weather : PersistentProperties
{
    [Authored] VitalEffect[] _vitalEffects = [];

    public override Types Type => Types.Weather;

    /// <summary>What drifters take while it lasts, if the run lets the weather touch their needs.</summary>
    public IReadOnlyList<VitalEffect> VitalEffects => _vitalEffects;
}

public sealed class WeatherEvent(GameEventType eventType, Weather weather) : GameEvent(eventType)
{
    public Weather Weather => weather;
}
