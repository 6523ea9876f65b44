namespace Keel;

/// <summary>A finished sound: samples from -1 to 1, mono when it has no right side.</summary>
public sealed record SoundWave(SampleBuffer<float> Left, SampleBuffer<float>? Right = null) : IDisposable
{
    /// <summary>Samples a second of everything we make: up to 16 kHz, which is more than wood, strings and water hold.</summary>
    public const int Rate = 32000;

    public bool IsStereo => Right is not null;
    public float Seconds => Left.Length / (float)Rate;

    public static int Samples(float seconds) => (int)MathF.Round(seconds * Rate);

    /// <summary>16-bit samples, left and right in turn, as sound devices want them.</summary>
    public SampleBuffer<short> ToPcm()
    {
        var channels = IsStereo ? 2 : 1;
        var pcm = new SampleBuffer<short>(Left.Length * channels);
        Write(Left.Span, pcm.Span, channels);
        if (Right is not null) Write(Right.Span, pcm.Span[1..], channels);
        return pcm;
    }

    public void Dispose()
    {
        Left.Dispose();
        Right?.Dispose();
    }

    static void Write(ReadOnlySpan<float> samples, Span<short> pcm, int channels)
    {
        for (var i = 0; i < samples.Length; i++) pcm[i * channels] = Pcm(samples[i]);
    }

    static short Pcm(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
