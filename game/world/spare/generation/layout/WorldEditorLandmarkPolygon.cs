namespace WrackleGame;

/// <summary>A landmark's outline as a free shape, for trying places without putting anything into the scene.</summary>
public sealed class WorldEditorLandmarkPolygon : Polygon2DBase
{
    readonly Vector2[] _localVertices;

    public WorldEditorLandmarkPolygon(LandmarkBehaviour landmark)
        : this(landmark.ReturnLandmarkPrefabPolygon().Vertices.Select(vertex => vertex.Position.Vector2TopDown())) { }

    public WorldEditorLandmarkPolygon(IEnumerable<Vector2> localVertices)
    {
        _localVertices = [.. localVertices];
        SetPositionAndRotation(Vector2.Zero, Quaternion.Identity);
    }

    public Vector2 Position { get; private set; }

    public Quaternion Rotation { get; private set; }

    /// <param name="rotation">The shape lies in the x-y plane: a turn about z keeps it flat.</param>
    public void SetPositionAndRotation(Vector2 position, Quaternion rotation)
    {
        (Position, Rotation) = (position, rotation);
        SetPoints(Array.ConvertAll(_localVertices, vertex => Vector2.Transform(vertex, rotation) + position));
    }
}
