/*
 * Computes a sine or cosine wave at a given time, shifted by nothing, a fixed amount or another
 * composite of waves, which is evaluated at the same time and must not lead back to this wave.
 */
namespace WrackleGame;

public enum WaveFormFunction { Sine = 0, Cosine = 1 }

/// <summary>An authored wave over time.</summary>
public sealed class Waveform
{
    [Authored] public WaveFormFunction Function;
    [Authored] public float WaveLength = 1;
    [Authored] public float Amplitude = 1;
    [Authored] public float ValueOffset;
    [Authored] public bool Disabled;
    [Authored] public Offset WaveLengthOffset;
    [Authored] public float FixedOffset;
    [Authored] public CompositeWaveform? WaveFormOffset;

    /// <summary>What shifts the wave in time, counted in wave lengths.</summary>
    public enum Offset { None = 0, FixedValue = 1, WaveForm = 2 }

    public float Evaluate(float time)
    {
        // A disabled wave drops its ValueOffset as well.
        if (Disabled) return 0;
        // The offset is added before the turn to radians, so 0.25 shifts by a quarter wave.
        var angle = (time / WaveLength + GetOffset(time)) * MathF.Tau;
        return ValueOffset + Amplitude * (Function == WaveFormFunction.Sine ? MathF.Sin(angle) : MathF.Cos(angle));
    }

    float GetOffset(float time) => WaveLengthOffset switch
    {
        Offset.FixedValue => FixedOffset,
        Offset.WaveForm => WaveFormOffset?.Evaluate(time) ?? 0,
        _ => 0,
    };
}
