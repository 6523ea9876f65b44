namespace WrackleGame;

/// <summary>Waves that add up, such as the weather's.</summary>
public sealed class CompositeWaveform : Asset
{
    [Authored] public Waveform[] WaveForms = [];
    [Authored] public float Offset;

    /// <summary>Squeezes the sum into 0 to 1.</summary>
    [Authored] public bool Normalize;

    public float Evaluate(float time)
    {
        float sum = 0, total = 0;
        foreach (var wave in WaveForms)
        {
            sum += wave.Evaluate(time);
            total += wave.Amplitude;
        }
        if (!Normalize) return sum + Offset;
        return total == 0 ? 0 : (total + sum) / (2 * total) + Offset;
    }
}
