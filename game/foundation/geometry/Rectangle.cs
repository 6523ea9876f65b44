namespace WrackleGame;

/// <summary>Four corners, set over and over: from a rectangle along the axes, or from a line with a width.</summary>
public sealed class Rectangle : Polygon2DBase
{
    public void Set(Rect rect) => SetPoints([rect.Min, new(rect.X, rect.Max.Y), rect.Max, new(rect.Max.X, rect.Y)]);

    /// <summary>The line from the origin along the direction, with half of the width on each side.</summary>
    public void Set(Vector2 origin, Vector2 direction, float width)
    {
        var half = direction.ReturnPerpendicularVector().Direction() * (width / 2);
        SetPoints([origin + half, origin + half + direction, origin - half + direction, origin - half]);
    }
}
