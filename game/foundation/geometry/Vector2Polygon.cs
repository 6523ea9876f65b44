namespace WrackleGame;

/// <summary>An authored outline.</summary>
public sealed class Vector2Polygon
{
    [Authored] public Vector2[] Vertices = [];
}
