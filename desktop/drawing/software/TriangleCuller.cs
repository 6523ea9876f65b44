using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace WrackleDesktop;

/// <summary>Finds the triangles of a mesh that can colour a pixel: they face the camera and reach a pixel's centre.</summary>
sealed class TriangleCuller
{
    /// <summary>Pixels by which the renderer's own rounding may move a vertex.</summary>
    const float Tolerance = 1 / 64f;

    // On the screen, with the pixels' centres at whole numbers; not a number behind the camera, which keeps the triangle.
    Vector128<float>[] _points = [];
    uint[] _kept = [];

    /// <summary>The indices of what is left, in their order. They hold until the next call.</summary>
    /// <param name="size">Of the image, in pixels.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public ReadOnlySpan<uint> Cull(Mesh mesh, in Matrix4x4 toClip, Vector2 size)
    {
        var (vertices, indices) = (mesh.Vertices, mesh.Indices);
        Project(vertices, toClip, size);
        if (_kept.Length < indices.Length) _kept = new uint[indices.Length * 2];
        var (points, kept, count) = (_points, _kept, 0);
        var (tolerance, lastPixel) = (Vector128.Create(Tolerance), Vector128.Create(size.X - 1, size.Y - 1, 0, 0));
        for (var i = 0; i + 2 < indices.Length; i += 3)
        {
            var (a, b, c) = (points[indices[i]], points[indices[i + 1]], points[indices[i + 2]]);
            var (toB, toC) = (b - a, c - a);
            var area = toB[0] * toC[1] - toB[1] * toC[0];
            var first = Vector128.Ceiling(Vector128.MinNative(a, Vector128.MinNative(b, c)) - tolerance);
            var last = Vector128.Floor(Vector128.MaxNative(a, Vector128.MaxNative(b, c)) + tolerance);
            var misses = Vector128.GreaterThanAny(Vector128.MaxNative(first, default), Vector128.MinNative(last, lastPixel));
            (kept[count], kept[count + 1], kept[count + 2]) = (indices[i], indices[i + 1], indices[i + 2]);
            // Without a branch: which way a triangle faces can't be predicted.
            count += (area < 0 & !misses | float.IsNaN(area) ? 1 : 0) * 3;
        }
        return kept.AsSpan(0, count);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Project(MeshVertex[] vertices, Matrix4x4 toClip, Vector2 size)
    {
        if (_points.Length < vertices.Length) _points = new Vector128<float>[vertices.Length * 2];
        var points = _points;
        var (half, centre) = (new Vector4(size / 2, 0, 0), new Vector4(size / 2 - new Vector2(0.5f), 0, 0));
        for (var i = 0; i < vertices.Length; i++)
        {
            var clip = Vector4.Transform(vertices[i].Position, toClip);
            points[i] = (clip.W > 0 ? clip / clip.W * half + centre : Vector4.NaN).AsVector128();
        }
    }
}
