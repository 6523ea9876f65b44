/*
 * Answers ray and overlap queries by testing a cached box first and the exact shape only when the
 * box passes. Each query starts with Refresh, which reads again the boxes whose transform version
 * has changed. Add and Remove keep the arrays packed, and Moved marks one entry as stale.
 */
using System.Numerics;

namespace Keel;

/// <summary>What rays hit: a flat list of the colliders' boxes, and the exact shapes behind them.</summary>
public static class Physics
{
    public const int AllLayers = -1;

    /// <summary>
    /// An index stands for the same collider in each array, and its Slot holds that index; a
    /// negative Slot means it isn't listed.
    /// </summary>
    sealed class State
    {
        public Collider[] Colliders = new Collider[64];
        public Bounds[] Boxes = new Bounds[64];
        public int[] Versions = new int[64];
        public int Count;
        public int MovesSeen = -1;
    }

    static readonly PerProcess<State> Current = new(() => new());

    /// <summary>
    /// Layers 0 and 3 give 1 | 8 = 9; no layers give 0, which lets nothing through.
    /// </summary>
    public static int MaskOf(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers) mask |= 1 << layer;
        return mask;
    }

    /// <summary>The nearest collider, triggers included, on the layers of the mask.</summary>
    public static bool Raycast(Ray ray, float maxDistance, int layerMask, out RayHit hit)
    {
        var state = Current.Value;
        Refresh(state);
        hit = default;
        var nearest = maxDistance;
        var inverse = Vector3.One / ray.Direction;
        for (var i = 0; i < state.Count; i++)
        {
            ref var box = ref state.Boxes[i];
            // Along x, a box from 4 to 6, an origin at 0 and a direction of 2 give 2 and 3. A zero
            // direction gives infinities, which set no limit on this axis while the origin lies
            // between the faces.
            var a = (box.Min - ray.Origin) * inverse;
            var b = (box.Max - ray.Origin) * inverse;
            var near = Vector3.MinNumber(a, b);
            var far = Vector3.MaxNumber(a, b);
            var enter = MathF.Max(near.X, MathF.Max(near.Y, near.Z));
            var leave = MathF.Min(far.X, MathF.Min(far.Y, far.Z));
            // Skips a box that the ray misses, that lies behind it, or that begins beyond the best
            // hit so far. An origin inside gives a negative enter and passes.
            if (enter > leave || leave < 0 || enter > nearest) continue;
            var collider = state.Colliders[i];
            if ((layerMask & 1 << collider.SceneObject.Layer) == 0 || !collider.Exists()) continue;
            if (!collider.Raycast(ray, nearest, out var found)) continue;
            hit = found;
            nearest = found.Distance;
        }
        return hit.Collider.Exists();
    }

    /// <summary>Every collider whose shape touches the given one.</summary>
    public static void FindOverlaps(Collider with, List<Collider> found)
    {
        var state = Current.Value;
        Refresh(state);
        var bounds = with.Bounds;
        for (var i = 0; i < state.Count; i++)
        {
            var other = state.Colliders[i];
            if (state.Boxes[i].Touches(bounds) && !ReferenceEquals(other, with) && other.Exists() && with.Overlaps(other))
                found.Add(other);
        }
    }

    /// <summary>
    /// A view of the live array, so adding or removing colliders while walking it can skip entries
    /// or miss a grown array.
    /// </summary>
    internal static ReadOnlySpan<Collider> All => Current.Value.Colliders.AsSpan(0, Current.Value.Count);

    internal static void Add(Collider collider)
    {
        var state = Current.Value;
        if (collider.Slot >= 0) return;
        if (state.Count == state.Colliders.Length)
        {
            Array.Resize(ref state.Colliders, state.Count * 2);
            Array.Resize(ref state.Boxes, state.Count * 2);
            Array.Resize(ref state.Versions, state.Count * 2);
        }
        collider.Slot = state.Count++;
        state.Colliders[collider.Slot] = collider;
        Moved(collider);
    }

    /// <summary>
    /// The last entry fills the gap, so order isn't kept: with five listed, removing slot 1 moves
    /// slot 4 there.
    /// </summary>
    internal static void Remove(Collider collider)
    {
        var state = Current.Value;
        if (collider.Slot < 0) return;
        var last = --state.Count;
        state.Colliders[collider.Slot] = state.Colliders[last];
        state.Colliders[collider.Slot].Slot = collider.Slot;
        state.Boxes[collider.Slot] = state.Boxes[last];
        state.Versions[collider.Slot] = state.Versions[last];
        state.Colliders[last] = null!;
        // Comes last, because removing the last entry makes the lines above write its old slot
        // back.
        collider.Slot = -1;
    }

    /// <summary>
    /// Resetting both marks makes the next query read this box again, even when the transform's
    /// version is unchanged.
    /// </summary>
    internal static void Moved(Collider collider)
    {
        if (collider.Slot < 0) return;
        var state = Current.Value;
        state.Versions[collider.Slot] = -1;
        state.MovesSeen = -1;
    }

    static void Refresh(State state)
    {
        // Several rays within a frame look at the same world.
        if (state.MovesSeen == Transform.Moves) return;
        state.MovesSeen = Transform.Moves;
        for (var i = 0; i < state.Count; i++)
        {
            var collider = state.Colliders[i];
            if (state.Versions[i] == collider.Transform.Version) continue;
            state.Boxes[i] = collider.Bounds;
            state.Versions[i] = collider.Transform.Version;
        }
    }
}
