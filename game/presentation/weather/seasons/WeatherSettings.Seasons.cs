namespace WrackleGame;

// Weather by the calendar instead of by zones. The voyage doesn't use it: its weather depends on where the town lies.
public sealed partial class WeatherSettings
{
    /// <summary>Clouds and rain within a band of temperatures.</summary>
    public sealed class Setting
    {
        [Authored] RangedFloat _temperatureRange;
        [Authored] CompositeWaveform? _cloudDensityWave;
        [Authored] float _cloudThreshold = 0.5f;
        [Authored] PrecipitationSettings? _precipitation;

        /// <summary>How far a value lies on the way from the threshold to 1.</summary>
        public static float GetValue(float value, float threshold) => Numbers.InverseLerp(threshold, 1, value);

        public bool IsActiveForTemperature(float temperature) => _temperatureRange.ReturnContainsValue(temperature);

        public float GetCloudDensity(float time) =>
            _cloudDensityWave is null ? 0 : GetValue(_cloudDensityWave.Evaluate(time), _cloudThreshold);

        public float GetPrecipitation(float time, float multiplier) => (_precipitation?.EvaluateNoise(time) ?? 0) * multiplier;
    }

    const float SeasonalWindSpeed = 0.1f;

    [Authored] int _dayOffset;
    [Authored] float _dayMultiplier = 1;
    [Authored] Waveform _temperatureSeasonWave = new();
    [Authored] CompositeWaveform? _temperatureNoiseWave;
    [Authored] float _temperatureNoiseMultiplier = 10, _temperatureNoiseAmplitude = 5, _temperatureNoiseOffset;
    [Authored] Setting[] _tempratureSettings = [];
    /// <summary>For so many days the sky is clear and the temperature stays.</summary>
    [Authored] int _startDays, _startTemperature = 20;

    public Waveform SeasonWave => _temperatureSeasonWave;
    public CompositeWaveform? TemperatureNoise => _temperatureNoiseWave;

    public WeatherSample EvaluateWeather(int day, float time)
    {
        if (day < _startDays) return new(_startTemperature, 0, 0, 0, SeasonalWindSpeed);
        var modelDay = GetDay(day);
        var temperature = EvaluateTemperature(modelDay);
        var band = GetSetting(temperature);
        var clouds = band.GetCloudDensity(modelDay + time);
        return new(temperature, clouds, band.GetPrecipitation(modelDay + time, clouds), 0, SeasonalWindSpeed);
    }

    public int GetDay(int day) => Numbers.RoundToInt((day - _startDays) * _dayMultiplier + _dayOffset);

    public float EvaluateTemperature(int day)
    {
        var noise = _temperatureNoiseWave?.Evaluate(_temperatureNoiseOffset + _temperatureNoiseMultiplier * day) ?? 0;
        return _temperatureSeasonWave.Evaluate(day) + noise * _temperatureNoiseAmplitude;
    }

    public Setting GetSetting(float temperature) =>
        Array.Find(_tempratureSettings, band => band.IsActiveForTemperature(temperature))
        ?? throw new NotSupportedException($"No setting found for temperature: {temperature}!");
}
