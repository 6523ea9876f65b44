using System.Runtime.CompilerServices;

namespace WrackleDesktop;

/// <summary>
/// Paints the ordinary surfaces where a software renderer does the work. By itself it would light every vertex before it finds
/// that most triangles can't be seen, run every branch of the shader and start anew for every object, all on the game's thread.
/// </summary>
sealed class SoftwareSurfaces : IDisposable
{
    /// <summary>Metres above the waves up to which low/surface.frag shows things wet.</summary>
    const float WetHeight = 0.3f;

    readonly TriangleCuller _culler = new();
    readonly TriangleStream _plain, _wet, _lamplit;
    uint[] _sorted = [];

    public SoftwareSurfaces(Toolbox tools)
    {
        (_plain, _wet, _lamplit) = (StreamOf("distant", "distant"), StreamOf("surface", "surface"), StreamOf("dry", "distant"));

        TriangleStream StreamOf(string vertex, string fragment) =>
            new(tools.Gl, () => tools.Materials.Use(tools.Shaders.Get(vertex, fragment)));
    }

    /// <summary>Takes what it paints out of the opaque batches.</summary>
    public void Paint(Batches batches, in SceneData scene)
    {
        var dryFrom = WetHeight + Vector4.Sum(Vector4.Abs(scene.WaveAmplitude));
        var dry = scene.Viewport.W > 0 && scene.AmbientAbove.W > 0 ? _lamplit : _plain;
        foreach (var batch in batches.Opaque)
        {
            if (!IsOrdinary(batch)) continue;
            var vertices = batch.Mesh.Vertices;
            for (var i = batch.First; i < batch.First + batch.Count; i++)
            {
                ref readonly var instance = ref batches.Instances[i];
                var seen = _culler.Cull(batch.Mesh, instance.Pose * scene.ToClip, scene.Viewport.AsVector2());
                if (batch.Material == Batches.Distant)
                {
                    _plain.Add(vertices, seen, instance);
                    continue;
                }
                var dryCount = SortByHeight(vertices, seen, instance.RowY, dryFrom);
                dry.Add(vertices, _sorted.AsSpan(0, dryCount), instance);
                _wet.Add(vertices, _sorted.AsSpan(dryCount..seen.Length), instance);
            }
        }
        _lamplit.Draw();
        _plain.Draw();
        _wet.Draw();
        batches.Opaque.RemoveAll(IsOrdinary);
    }

    static bool IsOrdinary(Batch batch) =>
        batch.OwnValues is null && (batch.Material == Material.Surface || batch.Material == Batches.Distant);

    /// <summary>First come the triangles that lie wholly above the height; returns how many indices they have.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    int SortByHeight(MeshVertex[] vertices, ReadOnlySpan<uint> indices, Vector4 toHeight, float height)
    {
        if (_sorted.Length < indices.Length) _sorted = new uint[indices.Length * 2];
        var (sorted, front, back) = (_sorted, 0, indices.Length);
        var (up, limit) = (toHeight.AsVector3(), height - toHeight.W);
        for (var i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            var isAbove = Vector3.Dot(vertices[a].Position, up) > limit && Vector3.Dot(vertices[b].Position, up) > limit
                && Vector3.Dot(vertices[c].Position, up) > limit;
            var at = isAbove ? (front += 3) - 3 : back -= 3;
            (sorted[at], sorted[at + 1], sorted[at + 2]) = (a, b, c);
        }
        return front;
    }

    public void Dispose()
    {
        _plain.Dispose();
        _wet.Dispose();
        _lamplit.Dispose();
    }
}
