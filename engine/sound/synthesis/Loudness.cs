namespace Keel;

/// <summary>Makes every sound equally loud to the ear, so that an event's volume means the same for all of them.</summary>
public static class Loudness
{
    const float Target = -22;
    const float HighestPeak = 0.89f;
    const float BassPace = MathF.Tau * 100 / SoundWave.Rate;
    const float MiddlePace = MathF.Tau * 1500 / SoundWave.Rate;

    /// <summary>Decibels of the loud parts, weighed as ears weigh them: less bass, more of the upper middle.</summary>
    public static float Measure(params ReadOnlySpan<float[]> channels)
    {
        var block = SoundWave.Samples(0.2f);
        var powers = new float[channels[0].Length / block + 1];
        foreach (var channel in channels)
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
        var quietest = powers.Max() * 0.1f;
        return 10 * MathF.Log10(powers.Where(p => p >= quietest).Average() / block + 1e-12f);
    }

    /// <summary>Brings a sound to the common loudness, or as near as its peaks allow.</summary>
    public static void Settle(params ReadOnlySpan<float[]> channels)
    {
        var peak = 1e-6f;
        foreach (var channel in channels) peak = Math.Max(peak, channel.Max(MathF.Abs));
        var gain = Math.Min(MathF.Pow(10, (Target - Measure(channels)) / 20), HighestPeak / peak);
        foreach (var channel in channels)
        {
            for (var i = 0; i < channel.Length; i++) channel[i] *= gain;
        }
    }
}
