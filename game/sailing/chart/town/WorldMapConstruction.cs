/*
 * Turns a building's outline into the padded or scaled polygon that is both drawn here and added
 * to the town's body as a collision shape.
 */
namespace WrackleGame;

/// <summary>The outline of one building under the town's piece.</summary>
public sealed class WorldMapConstruction : Component
{
    [Authored] PolygonMeshRenderer _footprintRenderer = null!;
    [Authored] float _outlinePadding;
    [Authored] float _townheartScale = 1;

    Vector2[] _outline = [];

    /// <summary>In the town's frame.</summary>
    public Vector2[] Polygon { get; private set; } = [];

    public void Initialize(Construction construction)
    {
        var outline = construction.Buildable.OutlinePolygon;
        outline.Update(checkPosition: true);
        // Points are compared by value, so repeated calls don't rebuild the mesh. An empty first
        // outline equals the initial one and leaves Polygon empty.
        if (outline.Points.SequenceEqual(_outline)) return;
        _outline = [.. outline.Points];
        Polygon = construction == Construction.Townheart
            ? Geometry2D.ScalePolygon(_outline, _townheartScale)
            : Geometry2D.AddPaddingToPolygon(_outline, _outlinePadding);
        _footprintRenderer.Initialize(Polygon);
    }
}
