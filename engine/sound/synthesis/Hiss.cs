namespace Keel;

/// <summary>Noise: wind, water, brushes, breath. Its band gives it its character.</summary>
public sealed class Hiss : SoundLayer
{
    protected override void Fill(Span<float> sound, float pitch, ref NoiseSource noise)
    {
        for (var i = 0; i < sound.Length; i++) sound[i] = noise.Next();
    }
}
