namespace WrackleGame;

public static class AnimationCurveExtensions
{
    /// <summary>The curve's value from time 0 to its last key, and 0 outside. Always true: callers test the value.</summary>
    public static bool TryEvaluate(this Curve curve, float time, out float value)
    {
        value = curve.Keys.Count > 0 && time >= 0 && time <= curve.Last.Time ? curve.Evaluate(time) : 0;
        return true;
    }
}
