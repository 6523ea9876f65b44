namespace WrackleGame;

// How far the mouse is from things in the world, in pixels; infinitely far while no camera shows them.
public static partial class Math3d
{
    public static float MouseDistanceToLine(Vector3 linePoint1, Vector3 linePoint2)
    {
        if (!Camera.Main.Exists()) return float.PositiveInfinity;
        var line = new Polygon2DLine(OnScreen(linePoint1), OnScreen(linePoint2));
        return Vector2.Distance(Mouse.Position, line.ReturnClosesPointOnLineSegment(Mouse.Position));
    }

    /// <summary>Negative within the circle, whose radius is in pixels too.</summary>
    public static float MouseDistanceToCircle(Vector3 point, float radius) =>
        Camera.Main.Exists() ? Vector2.Distance(Mouse.Position, OnScreen(point)) - radius : float.PositiveInfinity;

    static Vector2 OnScreen(Vector3 point)
    {
        var at = Camera.Main!.WorldToScreen(point);
        return new(at.X, at.Y);
    }
}
