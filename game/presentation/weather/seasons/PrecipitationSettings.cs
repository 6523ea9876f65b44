namespace WrackleGame;

/// <summary>When and how hard it rains, as a walk through noise. Time is counted in days.</summary>
public sealed class PrecipitationSettings : Asset
{
    [Authored] int _startDay;
    [Authored] CompositeWaveform? _precipitationWave;
    [Authored] Vector2 _perlinNoiseOffset, _perlinNoiseDirection;
    [Authored] float _perlinNoiseSpeed = 1;
    [Authored] RangedFloat _perlinNoiseMap = new(0, 1);

    public float EvaluateNoise(float time)
    {
        if (time < _startDay) return 0;
        var point = _perlinNoiseOffset + _perlinNoiseDirection * _perlinNoiseSpeed * time;
        return _perlinNoiseMap.Evaluate(Noise.Perlin(point.X, point.Y)).Clamp01();
    }

    public float EvaluateWave(float time) => (_precipitationWave?.Evaluate(time) ?? 0).Clamp01() * EvaluateNoise(time);
}
