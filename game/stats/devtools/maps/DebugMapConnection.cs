namespace WrackleGame;

/// <summary>A line with its tier and length, and the outline of its corridor. Those from the tile's middle are red.</summary>
public sealed class DebugMapConnection : UiElement
{
    const float OutlineWidth = 4;

    [Authored] Image _vector = null!;
    [Authored] Label _tierText = null!, _distanceText = null!;
    [Authored] Color _outlineColor = Color.White;

    public SceneObject Initialize(TileGeneratorConnection connection)
    {
        var line = _vector.RectTransform;
        (line.AnchoredPosition, line.Height) = (connection.Position, connection.Distance);
        line.LocalRotation = Angles.FromEuler(0, 0, Angles.Signed(Vector2.UnitY, connection.Vector));
        _tierText.Text = $"{connection.Tier}";
        _distanceText.Text = $"{Numbers.FloorToInt(connection.Distance)}";
        if (connection.Tier == 0) _vector.Color = DebugShapes.Red;
        foreach (var side in LineImageDrawer.DrawPolygon(connection.Polygon.Points.ToArray(), OutlineWidth, RectTransform))
            side.Color = _outlineColor;
        return SceneObject;
    }
}
