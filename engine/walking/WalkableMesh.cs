using System.Numerics;

namespace Keel;

/// <summary>
/// The ground of a landmark: triangles that one can walk over. It moves and turns with its object; all points given and taken
/// are in the world as it is now.
/// </summary>
public sealed class WalkableMesh : Component
{
    static readonly PerScene<List<WalkableMesh>> Present = new(() => []);

    /// <summary>Without points it takes the ground of the model on its object.</summary>
    [Authored] Vector3[] _points = [];
    /// <summary>Three indices a triangle.</summary>
    [Authored] int[] _triangles = [];

    TriangleGraph? _graph;

    internal TriangleGraph Graph => _graph ??= new(_points, _triangles);

    public static IReadOnlyList<WalkableMesh> All => Present.Value;

    public void SetTriangles(Vector3[] points, int[] triangles)
    {
        (_points, _triangles) = (points, triangles);
        _graph = null;
    }

    protected internal override void OnCreated()
    {
        if (_points.Length > 0 || !TryGet<ModelView>(out var view)) return;
        SetTriangles(view.Layout.GroundPoints, view.Layout.GroundTriangles);
    }

    protected internal override void OnEnabled() => Present.Value.Add(this);

    protected internal override void OnDisabled() => Present.Value.Remove(this);

    /// <summary>The nearest point to stand on, if there is one within reach.</summary>
    public bool TryFindGround(Vector3 near, float reach, out Vector3 ground)
    {
        var (triangle, point) = Graph.Nearest(Transform.ToLocal(near));
        ground = Transform.ToWorld(point);
        return triangle >= 0 && Vector3.Distance(near, ground) <= reach;
    }

    /// <summary>The nearest ground of all landmarks.</summary>
    public static bool TryFindGround(Vector3 near, float reach, out Vector3 ground, out WalkableMesh? mesh)
    {
        ground = near;
        mesh = null;
        foreach (var candidate in All)
        {
            if (!candidate.TryFindGround(near, reach, out var found)) continue;
            reach = Vector3.Distance(near, found);
            (ground, mesh) = (found, candidate);
        }
        return mesh.Exists();
    }

    /// <summary>The way over the ground nearest to both ends; if they don't connect, as near as one can get.</summary>
    public WalkPath FindPath(Vector3 from, Vector3 to)
    {
        var way = Graph.FindWay(Transform.ToLocal(from), Transform.ToLocal(to));
        return way with { Corners = [.. way.Corners.Select(Transform.ToWorld)] };
    }
}

public enum WalkStatus { Invalid, Partial, Complete }

/// <summary>From the start over every turn to the end.</summary>
public sealed record WalkPath(WalkStatus Status, Vector3[] Corners)
{
    public static readonly WalkPath None = new(WalkStatus.Invalid, []);

    public float Length
    {
        get
        {
            var length = 0f;
            for (var i = 1; i < Corners.Length; i++) length += Vector3.Distance(Corners[i - 1], Corners[i]);
            return length;
        }
    }
}
