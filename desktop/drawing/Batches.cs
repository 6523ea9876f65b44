using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Objects of one mesh and material that are painted in one go.</summary>
readonly record struct Batch(Mesh Mesh, Material Material, ShaderValues? OwnValues, int First, int Count, float Distance);

/// <summary>Up to which distance a model shows its finer forms.</summary>
readonly record struct Detail(float FullWithin, float LowWithin)
{
    public int FormAt(float distanceSquared) =>
        distanceSquared < FullWithin * FullWithin ? 0 : distanceSquared < LowWithin * LowWithin ? 1 : 2;
}

/// <summary>Sorts what one camera sees into batches. Its lists are kept from frame to frame, so that nothing is allocated.</summary>
sealed class Batches(GL gl, Clothes clothes) : IDisposable
{
    readonly List<Instance>[] _forms = [[], [], []];

    public Instances Instances { get; } = new(gl);

    public List<Batch> Opaque { get; } = [];

    /// <summary>From the farthest to the nearest.</summary>
    public List<Batch> SeeThrough { get; } = [];

    public void Collect(Frustum view, int layers, Vector3 eye, Detail detail, bool onlyShadows = false)
    {
        Opaque.Clear();
        SeeThrough.Clear();
        Instances.Clear();
        foreach (var group in MeshGroup.All)
        {
            var material = group.Material;
            var isOpaque = material.Blending == Blending.Opaque;
            if (onlyShadows && !isOpaque) continue;
            var nearest = float.MaxValue;
            foreach (var renderer in group.Members)
            {
                if ((layers & 1 << renderer.SceneObject.Layer) == 0 || onlyShadows && !renderer.CastsShadow) continue;
                var bounds = renderer.Bounds;
                if (!view.Touches(bounds)) continue;

                var distance = Vector3.DistanceSquared(bounds.Center, eye);
                nearest = Math.Min(nearest, distance);
                var form = detail.FormAt(distance);
                _forms[form].Add(Describe(renderer));
                if (renderer.HasOwnValues && !onlyShadows) Close(group, form, renderer.Values, distance, isOpaque);
            }
            for (var form = 0; form < 3; form++) Close(group, form, null, nearest, isOpaque);
        }
        SeeThrough.Sort(static (a, b) =>
            a.Material.Order != b.Material.Order ? a.Material.Order.CompareTo(b.Material.Order) : b.Distance.CompareTo(a.Distance));
        Instances.Send();
    }

    /// <summary>Makes a batch of what was gathered for a form. An object with values of its own ends the batch before it too.</summary>
    void Close(MeshGroup group, int form, ShaderValues? ownValues, float distance, bool isOpaque)
    {
        var gathered = _forms[form];
        if (gathered.Count == 0) return;
        var list = isOpaque ? Opaque : SeeThrough;
        var mesh = form == 0 ? group.Forms.Full : form == 1 ? group.Forms.Low : group.Forms.Far;
        var first = Instances.Add(CollectionsMarshal.AsSpan(gathered));
        var shared = ownValues is null ? gathered.Count : gathered.Count - 1;
        if (shared > 0) list.Add(new(mesh, group.Material, null, first, shared, distance));
        if (ownValues is not null) list.Add(new(mesh, group.Material, ownValues, first + shared, 1, distance));
        gathered.Clear();
    }

    Instance Describe(MeshRenderer renderer)
    {
        var instance = new Instance
        {
            Tint = renderer.Tint == Color.White ? uint.MaxValue : renderer.Tint.Pack(),
            Glow = renderer.Glow,
            Slots = renderer.Colors is { } colors ? clothes.RowOf(colors) : -1,
        };
        instance.SetPose(renderer.Transform.ToWorldMatrix);
        return instance;
    }

    public void Dispose() => Instances.Dispose();
}
