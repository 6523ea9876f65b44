using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Objects of one mesh and material that are painted in one go.</summary>
readonly record struct Batch(
    Mesh Mesh, Material Material, ShaderValues? OwnValues, int First, int Count, float Distance, int SortingOrder)
{
    /// <summary>See-through things are painted by sorting order, then by their materials' order, then from far to near.</summary>
    public (int, int, float) Rank => (SortingOrder, Material.Order, -Distance);
}

/// <summary>Up to which distance a model shows its finer forms.</summary>
readonly record struct Detail(float FullWithin, float LowWithin)
{
    public int FormAt(float distanceSquared) =>
        distanceSquared < FullWithin * FullWithin ? 0 : distanceSquared < LowWithin * LowWithin ? 1 : 2;
}

/// <summary>
/// Sorts what one camera sees into batches. Its lists are kept from frame to frame, so that nothing is allocated.
/// </summary>
sealed class Batches(GL gl, SlotColorTexture slotColors) : IDisposable
{
    readonly List<Instance>[] _forms = [[], [], []];
    readonly LooseThings _loose = new();

    public Instances Instances { get; } = new(gl);

    public List<Batch> Opaque { get; } = [];

    /// <summary>From the farthest to the nearest.</summary>
    public List<Batch> SeeThrough { get; } = [];

    public int Triangles { get; private set; }

    /// <summary>What a camera sees.</summary>
    public void Collect(View view, Detail detail)
    {
        Gather(view.Frustum, view.Layers, view.Eye, detail, onlyShadows: false);
        _loose.AddTo(this, view.Frustum, view.Layers, view.Eye, view.Turn);
        SeeThrough.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        Instances.Send();
    }

    /// <summary>What throws a shadow and isn't farther away than it reaches.</summary>
    public void CollectShadows(Frustum view, int layers, Vector3 eye, Detail detail, float reach = float.MaxValue)
    {
        Gather(view, layers, eye, detail, onlyShadows: true, reach);
        Instances.Send();
    }

    /// <summary>Just these, wherever they are.</summary>
    public void Collect(ReadOnlySpan<MeshRenderer> members, Detail detail, Vector3 eye)
    {
        Clear();
        foreach (var renderer in members)
        {
            if (!renderer.Exists() || !renderer.IsActiveAndEnabled || renderer.Forms is not { } forms) continue;
            var form = detail.FormAt(Vector3.DistanceSquared(renderer.Bounds.Center, eye));
            _forms[form].Add(Describe(renderer));
            Add(FormOf(forms, form), Material.Surface, null, _forms[form], 0);
        }
        Instances.Send();
    }

    void Gather(Frustum view, int layers, Vector3 eye, Detail detail, bool onlyShadows, float reach = float.MaxValue)
    {
        Clear();
        foreach (var group in MeshGroup.All)
        {
            var material = group.Material;
            if (onlyShadows && material.Blending != Blending.Opaque) continue;
            var nearest = float.MaxValue;
            foreach (var renderer in group.Members)
            {
                if ((layers & 1 << renderer.SceneObject.Layer) == 0 || onlyShadows && !renderer.CastsShadow) continue;
                var bounds = renderer.Bounds;
                if (!view.Touches(bounds)) continue;

                var distance = Vector3.DistanceSquared(bounds.Center, eye);
                if (onlyShadows && distance > reach * reach) continue;
                nearest = Math.Min(nearest, distance);
                var form = detail.FormAt(distance);
                _forms[form].Add(Describe(renderer));
                if (!onlyShadows && (renderer.HasOwnValues || renderer.SortingOrder != 0))
                    Add(FormOf(group.Forms, form), material, renderer.Values, _forms[form], distance, renderer.SortingOrder);
            }
            for (var form = 0; form < 3; form++) Add(FormOf(group.Forms, form), material, null, _forms[form], nearest);
        }
    }

    void Clear()
    {
        Opaque.Clear();
        SeeThrough.Clear();
        Instances.Clear();
        Triangles = 0;
    }

    /// <summary>
    /// Takes what was gathered over as a batch. Values of its own, and the sorting order with them, are the last one's: it ends
    /// the batch before it too.
    /// </summary>
    public void Add(
        Mesh mesh, Material material, ShaderValues? ownValues, List<Instance> gathered, float distance, int sortingOrder = 0)
    {
        if (gathered.Count == 0) return;
        var list = material.Blending == Blending.Opaque ? Opaque : SeeThrough;
        var first = Instances.Add(CollectionsMarshal.AsSpan(gathered));
        var shared = ownValues is null ? gathered.Count : gathered.Count - 1;
        if (shared > 0) list.Add(new(mesh, material, null, first, shared, distance, ownValues is null ? sortingOrder : 0));
        if (ownValues is not null) list.Add(new(mesh, material, ownValues, first + shared, 1, distance, sortingOrder));
        Triangles += mesh.TriangleCount * gathered.Count;
        gathered.Clear();
    }

    static Mesh FormOf(ModelForms forms, int form) => form == 0 ? forms.Full : form == 1 ? forms.Low : forms.Far;

    Instance Describe(MeshRenderer renderer)
    {
        var instance = new Instance
        {
            Tint = renderer.Tint == Color.White ? uint.MaxValue : renderer.Tint.Pack(),
            Glow = renderer.Glow,
            Slots = renderer.Colors is { } colors ? slotColors.RowOf(colors) : -1,
        };
        instance.SetPose(renderer.Transform.ToWorldMatrix);
        return instance;
    }

    public void Dispose() => Instances.Dispose();
}
