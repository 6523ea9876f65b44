namespace Keel;

/// <summary>One filter with three outputs whose frequency may move with every sample.</summary>
struct SoundFilter
{
    float _first, _second;

    public float Low { get; private set; }
    public float Band { get; private set; }
    public float High { get; private set; }

    /// <param name="input">the next sample</param>
    /// <param name="hertz">the middle of the band, or the edge of low and high</param>
    /// <param name="width">the band's width in octaves, roughly; 1.4 is without any ringing</param>
    public void Step(float input, float hertz, float width = 1.4f)
    {
        var g = Bend(hertz);
        var scale = 1 / (1 + g * (g + width));
        High = (input - (g + width) * _first - _second) * scale;
        var band = g * High + _first;
        Low = g * band + _second;
        _first = g * High + band;
        _second = g * band + Low;
        Band = band * width;
    }

    /// <summary>tan(pi f / rate) by a short fraction, for it is needed for every sample.</summary>
    static float Bend(float hertz)
    {
        var x = MathF.PI * Math.Clamp(hertz, 10, SoundWave.Rate * 0.45f) / SoundWave.Rate;
        var square = x * x;
        return x * (15 - square) / (15 - 6 * square);
    }
}
