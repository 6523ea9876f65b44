/*
 * Scatters short sine tones over the buffer: Fill draws each drop's start, pitch, level and ring
 * from the noise, and Fall adds it in.
 */
namespace Keel;

/// <summary>Falling drops and bubbles: short tones that rise as the bubble closes, more at first than later.</summary>
public sealed class Drops : SoundLayer
{
    [Authored] int _count = 12;
    [Authored] float _ring = 0.05f;
    [Authored] float _range = 2;

    protected override void Fill(Span<float> sound, float pitch, ref NoiseSource noise)
    {
        for (var drop = 0; drop < _count; drop++)
        {
            var late = noise.Between(0, 1);
            // Squaring crowds the starts towards the beginning: a draw of 0.5 starts a quarter of
            // the way in.
            var start = (int)(late * late * sound.Length);
            // With a range of 2, drops spread from about half to double the pitch.
            var hertz = pitch * _pitch[0] * MathF.Pow(_range, noise.Next());
            Fall(sound, start, hertz, noise.Between(0.2f, 1) * (1 - 0.6f * late), _ring * noise.Between(0.5f, 1.5f));
        }
    }

    static void Fall(Span<float> sound, int start, float hertz, float level, float seconds)
    {
        // At twice its ring a drop has faded to exp(-7), about 0.001, so the cut makes no click.
        var end = Math.Min(sound.Length, start + SoundWave.Samples(seconds * 2));
        var phase = 0f;
        for (var i = start; i < end; i++)
        {
            var time = (i - start) / (seconds * SoundWave.Rate);
            phase += hertz * (1 + 0.35f * time) / SoundWave.Rate;
            sound[i] += level * MathF.Exp(-3.5f * time) * Math.Min(1, time * 12) * MathF.Sin(MathF.Tau * phase);
        }
    }
}
