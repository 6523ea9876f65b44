namespace WrackleGame;

/// <summary>The weathers of the game.</summary>
public sealed class WeatherSettings : Asset
{
    [Authored] CropWeatherModifier[] _cropModifiers = [];

    /// <summary>Millilitres a day for each bed of a field: gained by the precipitation, lost by the temperature.</summary>
    [Authored] Curve _absorbtionRate = null!, _evaporationRate = null!;

    public IReadOnlyList<CropWeatherModifier> CropModifiers => _cropModifiers;
    public Curve AbsorbtionRate => _absorbtionRate;
    public Curve EvaporationRate => _evaporationRate;
}
