/*
 * Plays a waveform built from the authored overtone levels. Fill first computes one cycle as a
 * table, then moves a phase between 0 and 1 through it, sample by sample, at a frequency bent by
 * the pitch course, vibrato and smoothed noise. With beating, a second phase reads the same table
 * and both are mixed.
 */
namespace Keel;

/// <summary>A held tone of overtones: reeds, whistles, cries. Two slightly different voices beat against each other.</summary>
public sealed class Tone : SoundLayer
{
    const int TableLength = 1024;

    [Authored] float[] _overtones = [1];
    [Authored] float _vibrato;
    [Authored] float _vibratoHertz = 5.2f;
    [Authored] float _beating;
    [Authored] float _roughness;

    protected override void Fill(Span<float> sound, float pitch, ref NoiseSource noise)
    {
        var table = Table();
        var (first, second) = (0f, noise.Between(0, 1));
        var rough = 0f;
        var vibrating = noise.Between(0, MathF.Tau);
        for (var i = 0; i < sound.Length; i++)
        {
            var seconds = i / (float)SoundWave.Rate;
            // Goes 2% of the way to each new noise value, so the pitch wanders slowly instead of
            // hissing.
            rough += (noise.Next() - rough) * 0.02f;
            // Vibrato comes after the beginning, as players do it.
            var swing = _vibrato * Math.Min(1, seconds * 3) * MathF.Sin(vibrating + MathF.Tau * _vibratoHertz * seconds);
            var hertz = pitch * SoundCourse.At(_pitch, i / (float)sound.Length) * (1 + swing + rough * _roughness);
            // The voices lie _beating hertz apart, half below and half above, so 4 makes them
            // swell four times a second.
            first = Turn(first, hertz - _beating * 0.5f);
            sound[i] = Read(table, first);
            if (_beating <= 0) continue;
            second = Turn(second, hertz + _beating * 0.5f);
            sound[i] = (sound[i] + Read(table, second)) * 0.7f;
        }
    }

    static float Turn(float phase, float hertz)
    {
        phase += hertz / SoundWave.Rate;
        // Keeping only the fraction keeps the phase precise in long sounds; Floor also turns -0.25
        // into 0.75.
        return phase - MathF.Floor(phase);
    }

    static float Read(float[] table, float phase)
    {
        var place = phase * TableLength;
        var index = (int)place;
        var next = index + 1 < TableLength ? index + 1 : 0;
        // A tiny negative phase can round up to exactly 1 in Turn; index is then 1024, and the
        // modulo reads entry 0.
        return table[index % TableLength] + (table[next] - table[index % TableLength]) * (place - index);
    }

    float[] Table()
    {
        var table = new float[TableLength];
        for (var overtone = 0; overtone < _overtones.Length; overtone++)
        {
            for (var i = 0; i < TableLength; i++)
                table[i] += _overtones[overtone] * MathF.Sin(MathF.Tau * (overtone + 1) * i / TableLength);
        }
        return table;
    }
}
