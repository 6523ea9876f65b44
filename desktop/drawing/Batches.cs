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

/// <summary>
/// Sorts what one camera sees into batches. Its lists are kept from frame to frame, so that nothing is allocated.
/// </summary>
sealed class Batches(GL gl, SlotColorTexture slotColors) : IDisposable
{
    public static readonly Material Distant = new("distant");

    readonly List<Instance>[] _forms = [[], [], [], []];
    readonly LooseThings _loose = new();

    public Instances Instances { get; } = new(gl);

    public List<Batch> Opaque { get; } = [];

    /// <summary>From the farthest to the nearest.</summary>
    public List<Batch> SeeThrough { get; } = [];

    public int Triangles { get; private set; }

    /// <summary>What a camera sees.</summary>
    public void Collect(View view, LevelOfDetail detail)
    {
        Gather(view, view.Frustum, detail, onlyShadows: false);
        _loose.AddTo(this, view.Frustum, view.Layers, view.Eye, view.Turn);
        SeeThrough.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        Instances.Send();
    }

    /// <summary>What throws a shadow from within a space, as finely as the view shows it.</summary>
    public void CollectShadows(View view, Frustum space, LevelOfDetail detail)
    {
        Gather(view, space, detail, onlyShadows: true);
        Instances.Send();
    }

    /// <summary>Just these, wherever they are.</summary>
    public void Collect(ReadOnlySpan<MeshRenderer> members, LevelOfDetail detail, View view)
    {
        Clear();
        foreach (var renderer in members)
        {
            if (!renderer.Exists() || !renderer.IsActiveAndEnabled || renderer.Forms is not { } forms) continue;
            var form = detail.Choose(renderer, renderer.Bounds, view) ?? Detail.Tiny;
            _forms[(int)form].Add(Describe(renderer));
            Add(forms[form], Material.Surface, null, _forms[(int)form], 0);
        }
        Instances.Send();
    }

    void Gather(in View view, in Frustum space, LevelOfDetail detail, bool onlyShadows)
    {
        Clear();
        foreach (var group in MeshGroup.All)
        {
            var material = group.Material;
            if (onlyShadows && material.Blending != Blending.Opaque) continue;
            var nearest = float.MaxValue;
            foreach (var renderer in group.Members)
            {
                if ((view.Layers & 1 << renderer.SceneObject.Layer) == 0 || onlyShadows && !renderer.CastsShadow) continue;
                var bounds = renderer.Bounds;
                if (!space.Touches(bounds)) continue;
                var chosen = onlyShadows ? detail.Choose(renderer, bounds, view) : detail.Continue(renderer, bounds, view);
                if (chosen is not { } form) continue;

                var distance = Vector3.DistanceSquared(bounds.Center, view.Eye);
                nearest = Math.Min(nearest, distance);
                _forms[(int)form].Add(Describe(renderer));
                if (!onlyShadows && (renderer.HasOwnValues || renderer.SortingOrder != 0))
                    Add(group.Forms[form], material, renderer.Values, _forms[(int)form], distance, renderer.SortingOrder);
            }
            for (var form = Detail.Full; form <= Detail.Tiny; form++)
            {
                // Asking for a form would make or read it.
                if (_forms[(int)form].Count == 0) continue;
                var isDistant = form == Detail.Tiny && material == Material.Surface;
                Add(group.Forms[form], isDistant ? Distant : material, null, _forms[(int)form], nearest);
            }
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
