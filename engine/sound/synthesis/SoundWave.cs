namespace Keel;

/// <summary>A finished sound: samples from -1 to 1, mono when it has no right side.</summary>
public sealed record SoundWave(float[] Left, float[]? Right = null)
{
    /// <summary>Samples a second of everything we make: up to 16 kHz, which is more than wood, strings and water hold.</summary>
    public const int Rate = 32000;

    public bool IsStereo => Right is not null;
    public float Seconds => Left.Length / (float)Rate;

    public static int Samples(float seconds) => (int)MathF.Round(seconds * Rate);

    /// <summary>16-bit samples, left and right in turn, as sound devices want them.</summary>
    public short[] ToPcm()
    {
        var channels = IsStereo ? 2 : 1;
        var pcm = new short[Left.Length * channels];
        for (var i = 0; i < Left.Length; i++)
        {
            pcm[i * channels] = Pcm(Left[i]);
            if (Right is not null) pcm[i * 2 + 1] = Pcm(Right[i]);
        }
        return pcm;
    }

    static short Pcm(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
