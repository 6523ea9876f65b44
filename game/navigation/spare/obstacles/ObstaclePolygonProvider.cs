namespace WrackleGame;

/// <summary>
/// Gives the obstacle above it an outline and, where that isn't convex, the convex pieces to block the water with.
/// </summary>
public sealed class ObstaclePolygonProvider : Component, IPolygonProvider
{
    [Authored] Polygon _mapPolygon = new();
    [Authored] Polygon[] _polygons = [];

    public Polygon Polygon => _mapPolygon;

    public bool TryGetPathfindingPolygons(out Polygon[] polygons)
    {
        polygons = _polygons;
        return polygons.Length > 0;
    }
}
