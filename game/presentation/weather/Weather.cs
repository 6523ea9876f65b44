namespace WrackleGame;

/// <summary>One weather, or a group of them.</summary>
public interface IWeatherContainer
{
    bool ContainsWeather(Weather weather);
}

/// <summary>What a weather does in a run that lets it touch that part of the game.</summary>
public readonly record struct WeatherConsequence([field: Authored] WeatherFlags Flag, [field: Authored] TermRef Text);

/// <summary>One kind of weather.</summary>
public sealed class Weather : PersistentProperties, IWeatherContainer, ISurvivalGuideIdentifiable
{
    public const string DEGREES_CELCIUS_FORMAT = "{0} °C", PERCENTAGE_FORMAT = "{0}%", SPEED_KMH_FORMAT = "{0} km/h";

    [Authored] Sprite? _icon;
    [Authored] Color _worldMapRangeColor = Color.White;
    [Authored] WorldMapWeatherZone? _worldMapWeatherZonePrefab;
    /// <summary>The radius of its zones.</summary>
    [Authored] float _range = 2000;
    /// <summary>Among so many zones in a row, at most so many have this weather.</summary>
    [Authored] int _spawnWindow = 5, _maxSpawnedInWindow = 2;
    [Authored] WeatherSample _sample;
    [Authored] VitalEffect[] _vitalEffects = [];
    [Authored] GlobalShaderSettings? _globalShaderSettings;
    [Authored] TermRef _name, _description;
    [Authored] WeatherConsequence[] _consequences = [];
    [Authored] string _fallbackName = "", _fallbackDescription = "";

    public override Types Type => Types.Weather;
    public Sprite? Icon => _icon;
    public Color WorldMapRangeColor => _worldMapRangeColor;
    public WorldMapWeatherZone? WorldMapWeatherZonePrefab => _worldMapWeatherZonePrefab;
    public float Range => _range;
    public int SpawnWindow => _spawnWindow;
    public int MaxSpawnedInWindow => _maxSpawnedInWindow;
    public WeatherSample Sample => _sample;

    /// <summary>What drifters take while it lasts, if the run lets the weather touch their needs.</summary>
    public IReadOnlyList<VitalEffect> VitalEffects => _vitalEffects;

    public GlobalShaderSettings? GlobalShaderSettings => _globalShaderSettings;
    public string AssetName => base.Name;
    public new string Name => _name.IsEmpty ? _fallbackName : _name.Text;
    public string NameTerm => _name.IsEmpty ? _fallbackName : _name.Term!;

    /// <summary>As it is in this run.</summary>
    public string Description => string.Join(' ', _consequences
        .Where(consequence => WeatherManager.HasFlag(consequence.Flag)).Select(consequence => consequence.Text.Text)
        .Prepend(_description.HasText ? _description.Text : _fallbackDescription));

    public string SurvivalGuideIdentifier => "weather-" + AssetName.ToLowerInvariant();

    public bool ContainsWeather(Weather weather) => weather == this;

    public void Activate() => new WeatherEvent(GameEventType.WeatherActivated, this).Dispatch();

    public void Deactivate() => new WeatherEvent(GameEventType.WeatherDeactivated, this).Dispatch();
}

public sealed class WeatherGroup : PersistentProperties, IWeatherContainer
{
    [Authored] Weather[] _weatherTypes = [];

    public override Types Type => Types.WeatherGroup;
    public IReadOnlyList<Weather> WeatherTypes => _weatherTypes;

    public bool ContainsWeather(Weather weather) => _weatherTypes.Contains(weather);
}

public sealed class WeatherEvent(GameEventType eventType, Weather weather) : GameEvent(eventType)
{
    public Weather Weather => weather;
}
