namespace WrackleGame;

/// <summary>Decides which weather the town is in, shows it, and says what it does to fields, crops and needs.</summary>
public sealed partial class WeatherManager : SceneBehaviour
{
    /// <summary>Objects of the scene that are there only in some weathers.</summary>
    public readonly record struct ActiveInWeather(
        [field: Authored] IWeatherContainer WeatherContainer, [field: Authored] SceneObject[] GameObjects);

    static readonly PerScene<WeatherManager?> Current = new(() => null);

    [Authored] IWeatherVisual[] _visuals = [];
    [Authored] ActiveInWeather[] _activeInWeather = [];

    RunSettings? _runSettings;
    WeatherSample _sample;

    [OnlyAlive] public static WeatherManager? Instance => Current.Value.OrNull();

    public WeatherSettings Settings => field ??= GameSettings.Instance!.WeatherSettings;

    /// <summary>None before the game has started.</summary>
    public Weather? Weather { get; private set; }

    public float Temperature => _sample.Temperature;
    public float CloudDensity => _sample.CloudDensity;
    public float Precipitation => _sample.Precipitation;
    public float WindDirection => _sample.WindDirection;
    public float WindSpeed => _sample.WindSpeed;

    /// <summary>Millilitres a second for each bed of a field.</summary>
    public float Absorbtion => ReturnFieldRate(Settings.AbsorbtionRate.Evaluate(Precipitation));

    /// <inheritdoc cref="Absorbtion"/>
    public float Evaporation =>
        ReturnFieldRate(Settings.EvaporationRate.Evaluate(Settings.EvaporationTemperatureRange.EvaluatePercentage(Temperature)));

    public float HungerRequirementMultiplier => ReturnVitalMultiplier(Settings.HungerRequirementMultiplier);
    public float ThirstRequirementMultiplier => ReturnVitalMultiplier(Settings.ThirstRequirementMultiplier);

    protected override void OnCreated()
    {
        if (Instance.Exists())
        {
            Log.Exception(new NotSupportedException("Not a Singleton"), this);
            Enabled = false;
            return;
        }
        Current.Value = this;
        base.OnCreated();
    }

    public void Initialize()
    {
        if (!GameManager.TryGetRunSettings(out _runSettings)) Log.Error("WeatherManager was unable to fetch RunSettings.", this);
        // What starts before this manager mustn't find frost and a dead calm.
        _sample = Settings.NoTerraformerWeather.Sample;
    }

    protected override void OnStarted()
    {
        if (_terraformers.Count == 0) BeginAnew();
        OnTownheartMoved(null);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
        GameEventDispatcher.AddListener(GameEventType.WorldTileAdded, OnWorldTileAdded);
        GameEventDispatcher.AddListener(GameEventType.WorldTileRemoved, OnWorldTileRemoved);
    }

    // Shader values and sound parameters outlive the scene: the menu mustn't lie under snow.
    protected override void OnDestroyed()
    {
        if (Weather is null) return;
        Settings.NoTerraformerWeather.GlobalShaderSettings?.Apply();
        Settings.SetTonalParameters(Settings.NoTerraformerWeather.Sample);
    }

    /// <summary>Whether the run lets the weather touch all these parts of the game.</summary>
    public static bool HasFlag(WeatherFlags flags) => Instance?._runSettings?.WeatherFlags.HasFlag(flags) ?? false;

    /// <summary>None in a run whose weather leaves crops alone.</summary>
    public static CropWeatherModifier? GetCropModifier(PersistentProperties key) =>
        HasFlag(WeatherFlags.CropModifiers) ? Instance!.Settings.FindCropModifier(key) : null;

    public static float GetPropertyValue(WeatherProperty property) => Instance?.GetProperty(property) ?? 0;

    public float GetProperty(WeatherProperty property) => _sample.GetProperty(property);

    /// <summary>Makes it the town's weather, until the town has moved.</summary>
    public void SetSample(Weather weather)
    {
        if (weather == Weather) return;
        Weather?.Deactivate();
        (Weather, _sample) = (weather, weather.Sample);

        foreach (var visual in _visuals) visual.ApplyWeather(_sample);
        foreach (var (container, sceneObjects) in _activeInWeather)
            foreach (var sceneObject in sceneObjects) sceneObject.SetActive(container.ContainsWeather(weather));
        foreach (var modifier in Settings.CropModifiers) modifier.EvaluateEfficiency(_sample);
        Settings.SetTonalParameters(_sample);
        weather.GlobalShaderSettings?.Apply();

        weather.Activate();
        GameEvent.Dispatch(GameEventType.WeatherSampleUpdate);
    }

    /// <summary>What a town has there, whether or not it sails on.</summary>
    public Weather ReturnWeatherAt(Vector3 worldPosition)
    {
        var place = worldPosition.Vector2TopDown();
        // From the newest, and no further than the first zone that lies behind the place.
        var zone = _terraformers.FindLast(candidate => candidate.Contains(place) || candidate.WorldPosition.X < place.X);
        return zone is not null && zone.Contains(place) ? zone.Weather : Settings.NoTerraformerWeather;
    }

    void OnTownheartMoved(GameEvent? gameEvent) => SetSample(ReturnWeatherAt(WorldManager.TownheartWorldPosition));

    static float ReturnFieldRate(float perDay) => HasFlag(WeatherFlags.FieldModifiers) ? perDay / TimeManager.CycleDuration : 0;

    float ReturnVitalMultiplier(Curve curve) => HasFlag(WeatherFlags.VitalModifiers) ? curve.Evaluate(Temperature) : 1;
}
