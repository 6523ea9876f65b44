namespace WrackleGame;

/// <summary>How weather zones are laid out, and what temperature and rain do to fields, crops, needs and sounds.</summary>
public sealed partial class WeatherSettings : Asset
{
    /// <summary>How far north or south of the world's middle line a zone's centre can lie.</summary>
    const int LargestSidewaysOffset = 1500;

    /// <summary>The gap between two zones.</summary>
    [Authored] RangedFloat _terraformerInterval;
    /// <summary>A weather follows itself only when that hasn't happened for more than so many zones.</summary>
    [Authored] int _duplicateSpawnCooldown = 8;
    /// <summary>And never among the first so many.</summary>
    [Authored] int _initialDuplicateSpawnCooldown;
    [Authored] LandmarkBehaviour _terraformBehaviour = null!;
    [Authored] Weather[] _terraformerWeatherOptions = [];
    [Authored] Weather _noTerraformerWeather = null!;
    [Authored] bool _debugTerraformerBearings;
    /// <summary>Without one the world has no zones.</summary>
    [Authored] Weather? _firstWeather;
    [Authored] float _firstWeatherOffset = 2000;

    [Authored] ItemProperties _waterProperties = null!;
    [Authored] RangedFloat _evaporationTemperatureRange = new(25, 40);
    /// <summary>Millilitres a day for each bed of a field: lost over the range of temperatures, gained from rain.</summary>
    [Authored] RangedFloat _evaporationRate, _absorbtionRate;
    [Authored] CropWeatherModifier[] _cropModifiers = [];
    /// <summary>By the temperature.</summary>
    [Authored] Curve _hungerRequirementMultiplier = null!, _thirstRequirementMultiplier = null!;

    [Authored] SoundParameter _temperatureParameter = null!, _rainParameter = null!, _windParameter = null!;
    [Authored] Curve _temperatureParameterMapping = null!;

    public int DuplicateSpawnCooldown => _duplicateSpawnCooldown;
    public int InitialDuplicateSpawnCooldown => _initialDuplicateSpawnCooldown;
    public LandmarkBehaviour TerraformBehaviour => _terraformBehaviour;
    public IReadOnlyList<Weather> TerraformWeatherOptions => _terraformerWeatherOptions;
    public Weather NoTerraformerWeather => _noTerraformerWeather;
    public bool DebugTerraformerBearings => _debugTerraformerBearings;
    public Weather? FirstWeather => _firstWeather;
    public float FirstWeatherOffset => _firstWeatherOffset;
    public ItemProperties WaterProperties => _waterProperties;
    public RangedFloat EvaporationTemperatureRange => _evaporationTemperatureRange;
    public RangedFloat EvaporationRate => _evaporationRate;
    public RangedFloat AbsorbtionRate => _absorbtionRate;
    public IReadOnlyList<CropWeatherModifier> CropModifiers => _cropModifiers;
    public Curve HungerRequirementMultiplier => _hungerRequirementMultiplier;
    public Curve ThirstRequirementMultiplier => _thirstRequirementMultiplier;

    public static float GetTerraformerPositionY() => Dice.Shared.Range(-LargestSidewaysOffset, LargestSidewaysOffset);

    public Weather[] GetAllWeatherTypes() => [_noTerraformerWeather, .. _terraformerWeatherOptions];

    public Weather GetRandomTerraformerWeather() => _terraformerWeatherOptions.GetRandom();

    public float GetTerraformerInterval() => _terraformerInterval.ReturnRandom();

    public CropWeatherModifier? FindCropModifier(PersistentProperties key) =>
        Array.Find(_cropModifiers, modifier => modifier.Key == key);

    public void SetTonalParameters(WeatherSample sample)
    {
        Sounds.SetParameter(_windParameter, sample.WindSpeed);
        Sounds.SetParameter(_rainParameter, sample.Precipitation);
        Sounds.SetParameter(_temperatureParameter, _temperatureParameterMapping.Evaluate(sample.Temperature));
    }
}
