namespace Keel;

/// <summary>One filter with three outputs whose frequency may move while it works.</summary>
struct SoundFilter
{
    float _first, _second;
    float _bend, _width, _scale;

    public float Low { get; private set; }
    public float Band { get; private set; }
    public float High { get; private set; }

    /// <param name="hertz">the middle of the band, or the edge of low and high</param>
    /// <param name="width">the band's width in octaves, roughly; 1.4 is without any ringing</param>
    public void Tune(float hertz, float width = 1.4f)
    {
        // tan(pi f / rate) by a short fraction: a moving filter needs it for every sample.
        var x = MathF.PI * Math.Clamp(hertz, 10, SoundWave.Rate * 0.45f) / SoundWave.Rate;
        _bend = x * (15 - x * x) / (15 - 6 * x * x);
        _width = width;
        _scale = 1 / (1 + _bend * (_bend + width));
    }

    public void Step(float input)
    {
        High = (input - (_bend + _width) * _first - _second) * _scale;
        var band = _bend * High + _first;
        Low = _bend * band + _second;
        _first = _bend * High + band;
        _second = _bend * band + Low;
        Band = band * _width;
    }
}
