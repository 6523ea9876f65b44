namespace WrackleGame;

/// <summary>Straight lines on the UI, for tools that show how things are.</summary>
public static class LineImageDrawer
{
    /// <summary>Grows from the first point to the second; its left edge lies on the way.</summary>
    public static Image DrawLine(Vector2 from, Vector2 to, float lineWidth, RectTransform parent, Color? color = null)
    {
        var line = Ui.AddPart(parent.SceneObject, "Line");
        var way = to - from;
        line.Pin(Vector2.Zero, from, new(lineWidth, way.Length()));
        var angle = way.LengthSquared() < 1e-30f ? 0 : MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI;
        line.Rotation = Angles.FromEuler(0, 0, angle);
        var image = line.SceneObject.Add<Image>();
        image.Style = Assets.Get<BoxStyle>("cover");
        image.Color = color ?? Color.White;
        return image;
    }

    /// <summary>Closed: the last point leads back to the first.</summary>
    public static Image[] DrawPolygon(Vector2[] vertices, float lineWidth, RectTransform parent) =>
        [.. vertices.Select((vertex, i) => DrawLine(vertex, vertices[(i + 1) % vertices.Length], lineWidth, parent))];
}
