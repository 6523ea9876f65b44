using System.Numerics;

namespace Keel;

/// <summary>
/// Triangles with flat normals and vertex colours. Clockwise seen from outside, left-handed, +y up, +z the front.
/// Whoever draws it keeps its own copy and renews that when <see cref="Version"/> has changed.
/// </summary>
public sealed class Mesh
{
    public static readonly Mesh Empty = new([], []);

    ModelForms? _asForms;

    public Mesh(MeshVertex[] vertices, uint[] indices)
    {
        Vertices = vertices;
        Indices = indices;
        Bounds = Measure(vertices);
    }

    public MeshVertex[] Vertices { get; private set; }
    public uint[] Indices { get; private set; }
    public Bounds Bounds { get; private set; }
    public int Version { get; private set; }

    /// <summary>Grows when nothing but vertex colours has changed.</summary>
    public int ColorVersion { get; private set; }

    public int TriangleCount => Indices.Length / 3;

    /// <summary>This mesh for every distance; always the same answer, so that all who show it are painted together.</summary>
    public ModelForms AsForms => _asForms ??= new(this);

    public void Replace(MeshVertex[] vertices, uint[] indices)
    {
        Vertices = vertices;
        Indices = indices;
        Changed();
    }

    /// <summary>To be called after the arrays were edited in place.</summary>
    public void Changed()
    {
        Bounds = Measure(Vertices);
        Version++;
    }

    /// <summary>Much cheaper than <see cref="Changed"/>, for a large mesh that is repainted often.</summary>
    public void ColorsChanged() => ColorVersion++;

    static Bounds Measure(MeshVertex[] vertices)
    {
        var bounds = Bounds.Empty;
        foreach (var vertex in vertices) bounds = bounds.Include(vertex.Position);
        return bounds;
    }
}
