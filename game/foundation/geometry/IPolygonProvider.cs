namespace WrackleGame;

/// <summary>Has a shape on the water that others take over, and perhaps shapes that ships and swimmers go around.</summary>
public interface IPolygonProvider : IAlive
{
    Polygon Polygon { get; }

    bool TryGetPathfindingPolygons(out Polygon[] polygons);
}
