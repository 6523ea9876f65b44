namespace WrackleGame;

/// <summary>Draws the outline of a polygon of the map. The line lies in its object's x-y plane.</summary>
public sealed class PolygonLineRenderer : Component
{
    [Authored] Vector3 _offset = new(0, -0.1f, 0);
    [Authored] LineRenderer _lineRenderer = null!;

    public void InitializeLocalSpace(IEnumerable<Vector2> vertices2D)
    {
        _lineRenderer.IsLocal = true;
        _lineRenderer.SetPoints([.. vertices2D.Select(ToLine)]);
        _lineRenderer.Transform.Position += _offset;
    }

    Vector3 ToLine(Vector2 vertex) =>
        new(Transform.Parent.OrNull()?.ToLocal(vertex.Vector3TopDown(0)).Vector2TopDown() ?? vertex, 0);
}
