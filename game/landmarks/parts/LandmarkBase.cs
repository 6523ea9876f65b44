namespace WrackleGame;

public enum LandmarkBasePolygonMode { Single = 0, Multiple = 1 }

/// <summary>A landmark's outline, and perhaps finer shapes for boats and swimmers to go around.</summary>
public sealed class LandmarkBase : Component, IPolygonProvider
{
    [Authored] LandmarkBasePolygonMode _polygonMode;
    [Authored] Polygon _polygon = new();
    [Authored] Polygon[] _pathfindingPolygons = [];
    /// <summary>Its minimum is how deep a landmark without mooring points lies.</summary>
    [Authored] public RangedFloat InactiveYOffsetRange;

    public Polygon Polygon => _polygon;
    public LandmarkBasePolygonMode PolygonMode => _polygonMode;
    public IReadOnlyList<Polygon> PathfindingPolygons => _pathfindingPolygons;

    bool IsMultiple => _polygonMode == LandmarkBasePolygonMode.Multiple;

    /// <summary>0 is the outline.</summary>
    public Polygon ReturnPolygon(int index) => index > 0 && IsMultiple ? _pathfindingPolygons[index - 1] : _polygon;

    public List<Polygon> ReturnPolygons() => IsMultiple ? [_polygon, .. _pathfindingPolygons] : [_polygon];

    public bool TryGetPathfindingPolygons(out Polygon[] polygons) => (polygons = _pathfindingPolygons).Length > 0 || IsMultiple;

    public List<Vector2> ReturnVertexPositions() => _polygon.Vertices.ConvertAll(vertex => vertex.LocalPosition.Vector2TopDown());
}
