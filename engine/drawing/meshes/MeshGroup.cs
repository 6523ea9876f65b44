/*
 * Finds or makes one group per pair of forms and material through Of, and lists it in Filled from
 * its first Add to its last Remove. Members fill the front of an array without gaps, and each
 * renderer's PlaceInGroup holds its index there. Add and Remove keep both in step, so a renderer
 * may be in only one group at a time.
 */
using System.Runtime.InteropServices;

namespace Keel;

/// <summary>The visible objects that share a model and a material, painted together.</summary>
public sealed class MeshGroup
{
    static readonly PerProcess<Dictionary<(ModelForms, Material), MeshGroup>> Known = new(() => []);
    static readonly PerProcess<List<MeshGroup>> Filled = new(() => []);

    readonly (ModelForms, Material) _key;
    MeshRenderer[] _members = new MeshRenderer[4];

    MeshGroup(ModelForms forms, Material material) => _key = (forms, material);

    /// <summary>Those with members.</summary>
    public static ReadOnlySpan<MeshGroup> All => CollectionsMarshal.AsSpan(Filled.Value);

    public ModelForms Forms => _key.Item1;

    public Material Material => _key.Item2;

    public int Count { get; private set; }

    public ReadOnlySpan<MeshRenderer> Members => _members.AsSpan(0, Count);

    internal static MeshGroup Of(ModelForms forms, Material material)
    {
        if (Known.Value.TryGetValue((forms, material), out var group)) return group;
        return Known.Value[(forms, material)] = new(forms, material);
    }

    internal void Add(MeshRenderer renderer)
    {
        if (Count == 0) Filled.Value.Add(this);
        if (Count == _members.Length) Array.Resize(ref _members, Count * 2);
        renderer.PlaceInGroup = Count;
        _members[Count++] = renderer;
    }

    internal void Remove(MeshRenderer renderer)
    {
        // The last member fills the gap, so nothing is searched but the order changes: removing A
        // from A, B, C leaves C, B.
        var last = _members[--Count];
        _members[renderer.PlaceInGroup] = last;
        last.PlaceInGroup = renderer.PlaceInGroup;
        _members[Count] = null!;
        if (Count > 0) return;
        // Forgotten when empty, so that a mesh built for one moment isn't kept for good.
        Filled.Value.Remove(this);
        Known.Value.Remove(_key);
    }
}
