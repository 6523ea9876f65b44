namespace WrackleGame;

/// <summary>A first fog of war: a sheet whose vertices turn clear around the player, and stay so.</summary>
public sealed class FOW_Camera : Component
{
    [Authored] MeshRenderer _fogOfWarPlane = null!;
    [Authored] Transform _player = null!;
    [Authored] float _clearRadius = 30;
    [Authored] float _size = 400;
    [Authored] int _squares = 100;

    Mesh _mesh = null!;

    // The sheet is made at its full size, as its vertices are compared with places in the world.
    protected override void OnStarted()
    {
        _mesh = MeshShapes.Plane(_squares);
        foreach (ref var vertex in _mesh.Vertices.AsSpan()) vertex.Position *= _size / 10;
        _mesh.Changed();
        _fogOfWarPlane.Mesh = _mesh;
    }

    protected override void OnFrame()
    {
        var player = _player.Position;
        foreach (ref var vertex in _mesh.Vertices.AsSpan())
        {
            // The plain shader takes the openness as the alpha.
            var alpha = byte.MaxValue * Vector3.Distance(vertex.Position, player) / _clearRadius;
            if (alpha < vertex.Openness) vertex.Openness = (byte)alpha;
        }
        _mesh.ColorsChanged();
    }
}
