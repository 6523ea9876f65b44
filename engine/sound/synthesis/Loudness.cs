namespace Keel;

/// <summary>Makes every sound equally loud to the ear, so that an event's volume means the same for all of them.</summary>
public static class Loudness
{
    const float Target = -22;
    const float HighestPeak = 0.89f;
    const float BassPace = MathF.Tau * 100 / SoundWave.Rate;
    const float MiddlePace = MathF.Tau * 1500 / SoundWave.Rate;

    /// <summary>Decibels of the loud parts, weighed as ears weigh them: less bass, more of the upper middle.</summary>
    /// <param name="right">empty when the sound is mono</param>
    public static float Measure(ReadOnlySpan<float> left, ReadOnlySpan<float> right = default)
    {
        var block = SoundWave.Samples(0.2f);
        var powers = new float[left.Length / block + 1];
        Weigh(left, powers, block);
        Weigh(right, powers, block);
        var quietest = powers.Max() * 0.1f;
        return 10 * MathF.Log10(powers.Where(p => p >= quietest).Average() / block + 1e-12f);
    }

    /// <summary>Brings a sound to the common loudness, or as near as its peaks allow.</summary>
    public static void Settle(Span<float> left, Span<float> right = default)
    {
        var peak = Math.Max(1e-6f, Math.Max(Peak(left), Peak(right)));
        var gain = Math.Min(MathF.Pow(10, (Target - Measure(left, right)) / 20), HighestPeak / peak);
        foreach (ref var sample in left) sample *= gain;
        foreach (ref var sample in right) sample *= gain;
    }

    static void Weigh(ReadOnlySpan<float> channel, float[] powers, int block)
    {
        var (bass, middle) = (0f, 0f);
        for (var i = 0; i < channel.Length; i++)
        {
            bass += (channel[i] - bass) * BassPace;
            middle += (channel[i] - middle) * MiddlePace;
            var weighed = 1.6f * channel[i] - bass - 0.6f * middle;
            powers[i / block] += weighed * weighed;
        }
    }

    static float Peak(ReadOnlySpan<float> channel)
    {
        var peak = 0f;
        foreach (var sample in channel) peak = Math.Max(peak, MathF.Abs(sample));
        return peak;
    }
}
