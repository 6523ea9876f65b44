/*
 * On start, passes its object to a recursive walk over the active direct children. Those with a
 * renderer become pieces, which are grouped by material and merged; those without are descended
 * into and get a combined child of their own. The merged objects hang below the pieces' own
 * parent, so local poses are enough to place the vertices.
 */
namespace WrackleGame;

/// <summary>Merges the meshes of its object's children and removes the pieces.</summary>
public sealed class MeshCombine : Component
{
    // Not at creation: the children's models have no meshes yet.
    protected override void OnStarted() => MeshCombiner.CombineMeshesInChildren(SceneObject, destroyOriginal: true);
}

public static class MeshCombiner
{
    /// <summary>
    /// Makes a child "Combined_…" that holds one mesh for each material. Children without a mesh are groups, each combined by
    /// itself.
    /// </summary>
    public static void CombineMeshesInChildren(SceneObject parent, bool destroyOriginal)
    {
        var pieces = new List<MeshRenderer>();
        foreach (var child in parent.Transform.Children.ToArray())
        {
            if (!child.SceneObject.ActiveSelf) continue;
            if (child.SceneObject.TryGet<MeshRenderer>(out var piece)) pieces.Add(piece);
            else CombineMeshesInChildren(child.SceneObject, destroyOriginal);
        }
        // One piece without a mesh leaves this whole level uncombined, though nested groups have
        // been handled by now.
        if (pieces.Count == 0 || pieces.Exists(piece => piece.Mesh is null)) return;

        // Groups keep this order, and the first piece in it decides shadow casting for all the
        // merged objects.
        var sorted = pieces.OrderBy(piece => piece.Material.Name, StringComparer.Ordinal).ToList();
        var combined = new SceneObject("Combined_" + parent.Name, parent.Transform) { Layer = parent.Layer };
        foreach (var group in sorted.GroupBy(piece => piece.Material))
        {
            var renderer = new SceneObject(group.Key.Name, combined.Transform) { Layer = parent.Layer }.Add<MeshRenderer>();
            (renderer.Material, renderer.Mesh, renderer.CastsShadow) = (group.Key, Merge(group), sorted[0].CastsShadow);
        }
        if (destroyOriginal) pieces.ForEach(piece => piece.SceneObject.Destroy());
    }

    static Mesh Merge(IEnumerable<MeshRenderer> pieces)
    {
        var vertices = new List<MeshVertex>();
        var indices = new List<uint>();
        foreach (var piece in pieces)
        {
            // Taken before the piece's vertices are added: after 24 merged vertices, its index 0
            // must become 24.
            var (pose, first) = (piece.Transform, (uint)vertices.Count);
            indices.AddRange(piece.Mesh!.Indices.Select(index => first + index));
            vertices.AddRange(piece.Mesh.Vertices.Select(vertex => vertex with
            {
                Position = pose.LocalPosition + Vector3.Transform(pose.LocalScale * vertex.Position, pose.LocalRotation),
                Normal = Vector3.Transform(vertex.Normal, pose.LocalRotation),
            }));
        }
        return new([.. vertices], [.. indices]);
    }
}
