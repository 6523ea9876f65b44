namespace WrackleGame;

/// <summary>An ellipse that fills a share of the screen: signs for what lies outside stand on it.</summary>
public sealed class ResolutionEllipse
{
    [Authored] float _widthFill = 0.8f;
    [Authored] float _heightFill = 0.8f;

    /// <summary>0 degrees lie to the right of the middle, 90 above it.</summary>
    public Vector2 ReturnPoint(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return Screen.Size / 2 * (Vector2.One + new Vector2(cos * _widthFill, sin * _heightFill));
    }
}
