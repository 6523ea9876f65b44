namespace Keel;

/// <summary>A noise of the world or the interface: some layers on top of each other.</summary>
public sealed class SoundEffect : SoundRecipe
{
    /// <summary>Far from the seeds of all takes.</summary>
    const int RightEar = 500;

    [Authored] float _length = 1;
    [Authored] float _room;

    /// <summary>It comes from everywhere, so each ear hears a take of its own.</summary>
    [Authored] bool _surrounds;
    [Authored] SoundLayer[] _layers = [];

    public override float Seconds => _length;

    public override SoundWave Render(int take, bool loop)
    {
        var left = Mix(_seed * 1000 + take, loop);
        if (!_surrounds)
        {
            Loudness.Settle(left.Span);
            return new(left);
        }
        var right = Mix(_seed * 1000 + take + RightEar, loop);
        Loudness.Settle(left.Span, right.Span);
        return new(left, right);
    }

    SampleBuffer<float> Mix(int seed, bool loop)
    {
        var noise = new NoiseSource(seed);
        var length = SoundWave.Samples(_length);
        var overlap = loop ? length / 4 : 0;
        var buffer = new SampleBuffer<float>(length + overlap);
        var mix = buffer.Span;
        foreach (var layer in _layers) layer.Add(mix, 1, mix.Length / (float)SoundWave.Rate, ref noise);
        if (_room > 0) new SoundRoom(1.2f).Add(mix, mix, default, _room);
        if (!loop) return buffer;
        using (buffer) return Close(mix, length);
    }

    /// <summary>Fades what lies beyond the end into the beginning, so that a loop has no seam.</summary>
    static SampleBuffer<float> Close(Span<float> mix, int length)
    {
        var overlap = mix.Length - length;
        for (var i = 0; i < overlap; i++)
        {
            var (rise, fall) = MathF.SinCos(MathF.PI / 2 * i / overlap);
            mix[i] = mix[i] * rise + mix[length + i] * fall;
        }
        var closed = new SampleBuffer<float>(length);
        mix[..length].CopyTo(closed.Span);
        return closed;
    }
}
