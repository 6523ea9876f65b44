namespace Keel;

/// <summary>Noise as a signal: millions of draws for one sound, the same ones for the same seed on every machine.</summary>
public struct NoiseSource(int seed)
{
    uint _state = (uint)seed * 2654435769u + 0x9E3779B9u | 1u;

    /// <summary>From -1 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state * (1f / int.MaxValue);
    }

    public float Between(float low, float high) => low + (high - low) * (Next() * 0.5f + 0.5f);
}
