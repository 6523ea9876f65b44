using System.Numerics;

namespace Keel;

/// <summary>How the finished image is coloured: warmer in the evening, paler under an overlay.</summary>
public readonly record struct Grading(Color Tint, float Exposure = 1, float Saturation = 1, float Vignette = 1)
{
    static readonly PerProcess<Grading> Current = new(() => Plain);

    public static Grading Plain => new(Color.White);

    /// <summary>For all cameras that have effects.</summary>
    public static Grading Now { get => Current.Value; set => Current.Value = value; }

    public static Grading Blend(Grading a, Grading b, float t) => new(
        Color.Lerp(a.Tint, b.Tint, t), Numbers.Lerp(a.Exposure, b.Exposure, t), Numbers.Lerp(a.Saturation, b.Saturation, t),
        Numbers.Lerp(a.Vignette, b.Vignette, t));
}
