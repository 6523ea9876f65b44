/*
 * Synthesises a struck body as a sum of fading sines. Fill takes the material's table of partials,
 * scales the frequency, level and fade of each, and has Ring add it onto the buffer. The result
 * depends only on the pitch and the authored fields; the noise source stays untouched.
 */
namespace Keel;

public enum StruckMaterial { Wood, Marimba, Metal, Bell, Skin, Glass }

/// <summary>A body that was hit and rings: each material has its own partial tones that fade at their own pace.</summary>
public sealed class Struck : SoundLayer
{
    /// <summary>
    /// Ratio multiplies the base frequency, and Fade multiplies the ring time, so high partials
    /// with a small Fade die first.
    /// </summary>
    readonly record struct Partial(float Ratio, float Level, float Fade);

    [Authored] StruckMaterial _material;
    [Authored] float _ring = 0.3f;
    /// <summary>
    /// At 1 the partials keep their levels. At 0.5 the base of the power is 0.575, so a partial of
    /// ratio 4, two octaves up, keeps 0.575² = 0.33 of its level.
    /// </summary>
    [Authored] float _hardness = 0.5f;

    protected override float RingsOn => _ring;

    protected override void Fill(Span<float> sound, float pitch, ref NoiseSource noise)
    {
        foreach (var partial in Partials(_material))
        {
            var hertz = pitch * _pitch[0] * partial.Ratio;
            // A partial above half the sample rate would fold back as a wrong, lower tone; 0.45
            // stays a little below that limit.
            if (hertz > SoundWave.Rate * 0.45f) continue;
            // A soft mallet wakes the high partials less.
            var level = partial.Level * MathF.Pow(0.15f + 0.85f * _hardness, MathF.Log2(Math.Max(1, partial.Ratio)));
            Ring(sound, hertz, level, _ring * partial.Fade);
        }
    }

    /// <summary>A fading sine by turning a pointer: no sine a sample.</summary>
    static void Ring(Span<float> sound, float hertz, float level, float seconds)
    {
        // The factor for one sample which, multiplied over the given seconds, leaves a thousandth
        // of the level, or -60 dB.
        var fade = MathF.Pow(0.001f, 1 / (seconds * SoundWave.Rate));
        var (sin, cos) = MathF.SinCos(MathF.Tau * hertz / SoundWave.Rate);
        (sin, cos) = (sin * fade, cos * fade);
        // The pointer starts on the x axis, so y rises from zero without a click. Each step turns
        // and shrinks it at once, because sin and cos already contain the fade.
        var (x, y) = (level, 0f);
        for (var i = 0; i < sound.Length; i++)
        {
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
            sound[i] += y;
        }
    }

    static ReadOnlySpan<Partial> Partials(StruckMaterial material) => material switch
    {
        StruckMaterial.Wood => Wood,
        StruckMaterial.Marimba => Marimba,
        StruckMaterial.Metal => Metal,
        StruckMaterial.Bell => Bell,
        StruckMaterial.Skin => Skin,
        _ => Glass,
    };

    static readonly Partial[] Wood = [new(1, 1, 1), new(2.76f, 0.6f, 0.5f), new(5.4f, 0.35f, 0.3f), new(8.9f, 0.2f, 0.2f)];
    static readonly Partial[] Marimba = [new(1, 1, 1), new(3.98f, 0.35f, 0.3f), new(9.9f, 0.12f, 0.12f)];
    static readonly Partial[] Metal =
        [new(1, 0.8f, 1), new(1.53f, 0.6f, 0.9f), new(2.41f, 0.7f, 0.7f), new(3.67f, 0.5f, 0.6f),
            new(5.2f, 0.4f, 0.4f), new(7.1f, 0.3f, 0.3f)];
    /// <summary>
    /// Ratios 1 and 1.003 beat against each other: at 440 Hz they lie 1.32 Hz apart.
    /// </summary>
    static readonly Partial[] Bell =
    [
        new(0.5f, 0.5f, 1.6f), new(1, 1, 1), new(1.003f, 0.5f, 0.95f), new(1.19f, 0.5f, 0.7f),
        new(1.5f, 0.25f, 0.5f), new(2, 0.7f, 0.5f),
        new(2.67f, 0.3f, 0.3f), new(3.01f, 0.25f, 0.25f), new(4.1f, 0.2f, 0.18f),
    ];
    static readonly Partial[] Skin = [new(1, 1, 1), new(1.59f, 0.5f, 0.5f), new(2.14f, 0.35f, 0.4f), new(2.65f, 0.25f, 0.3f)];
    static readonly Partial[] Glass = [new(1, 1, 1), new(2.0f, 0.15f, 0.5f), new(2.76f, 0.25f, 0.4f), new(5.4f, 0.15f, 0.2f)];
}
