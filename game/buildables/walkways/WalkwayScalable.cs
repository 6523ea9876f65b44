namespace WrackleGame;

/// <summary>A piece of a walkway's look that is stretched to its length. Factors apply to the authored scale.</summary>
public sealed class WalkwayScalable : Component
{
    Vector3? _scale;

    public static void SetZScale(IEnumerable<WalkwayScalable> scalables, float factor)
    {
        foreach (var scalable in scalables) scalable.SetZScale(factor);
    }

    public void SetScale(Vector3 scale) => Transform.LocalScale = (_scale ??= Transform.LocalScale) * scale;

    public void SetXScale(float factor) => SetScale(new(factor, 1, 1));

    public void SetYScale(float factor) => SetScale(new(1, factor, 1));

    public void SetZScale(float factor) => SetScale(new(1, 1, factor));
}
