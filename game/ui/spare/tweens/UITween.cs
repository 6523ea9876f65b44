namespace WrackleGame;

/// <summary>One slide of a <see cref="UITweener"/>.</summary>
public sealed class UITween
{
    [Authored] public UITweener.Type Type;
    [Authored] public Vector2 TargetPosition;
    [Authored] public float Duration = 1;
    /// <summary>The share of the way for a share of the time.</summary>
    [Authored] public Curve Curve = Curve.EaseInOut(0, 0, 1, 1);
}
