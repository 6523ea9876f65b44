/*
 * Hands its corners to the base class through SetPoints, at construction or whenever SetVertices
 * is called later.
 */
namespace WrackleGame;

/// <summary>A shape made of given points.</summary>
public class ListBasedPolygon : Polygon2DBase
{
    public ListBasedPolygon() { }

    public ListBasedPolygon(params ReadOnlySpan<Vector2> vertices) => SetVertices(vertices);

    public void SetVertices(params ReadOnlySpan<Vector2> vertices) => SetPoints(vertices);
}
