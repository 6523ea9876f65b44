/*
 * Collects hits by walking the drawn canvases from the last to the first, then adds at most one
 * collider hit by a ray from the main camera. For each canvas the screen point is first placed on
 * its plane, then Walk goes down the tree, parents before children, and appends what is hit. That
 * is painting order, so each canvas's own stretch of the list is reversed afterwards. The list is
 * only appended to; the caller clears it.
 */
using System.Numerics;

namespace Keel;

/// <summary>Finds what lies under a point: the front-most canvases first, then colliders in the world.</summary>
static class PointerPick
{
    const float Reach = 500;

    /// <summary>From front to back.</summary>
    public static void Collect(Vector2 point, List<PointerHit> hits, int layers)
    {
        CollectUi(point, hits);
        if (HitWorld(point, layers) is { Object: { } } hit) hits.Add(hit);
    }

    /// <summary>
    /// Without a camera or a hit the default has a null Object, which is what Collect tests for.
    /// </summary>
    public static PointerHit HitWorld(Vector2 point, int layers) =>
        Camera.Main.OrNull() is { } camera && Physics.Raycast(camera.ScreenToRay(point), Reach, layers, out var hit)
            ? new(hit.Collider.SceneObject, null, hit.Point, hit.Distance)
            : default;

    public static void CollectUi(Vector2 point, List<PointerHit> hits)
    {
        var drawn = Ui.Drawn;
        for (var i = drawn.Count - 1; i >= 0; i--)
        {
            var canvas = drawn[i];
            if (!canvas.CatchesPointer || !TryPlacePoint(canvas, point, out var world, out var distance)) continue;
            var start = hits.Count;
            Walk(canvas.RectTransform, canvas, world, distance, hits, isCaught: true);
            // Painted last lies in front.
            hits.Reverse(start, hits.Count - start);
        }
    }

    /// <summary>Where the point touches the canvas, in the world.</summary>
    public static bool TryPlacePoint(Canvas canvas, Vector2 point, out Vector3 world, out float distance)
    {
        (world, distance) = (new(point, 0), 0);
        // A canvas that doesn't stand in the world keeps the screen point itself as its place, at
        // distance 0.
        if (canvas.Root.OrNull() is not { Space: CanvasSpace.World } root) return true;
        if (Camera.Main.OrNull() is not { } camera) return false;
        var ray = camera.ScreenToRay(point);
        var normal = root.Transform.Forward;
        var slope = Vector3.Dot(ray.Direction, normal);
        // The ray runs along the plane and never meets it; dividing by so small a slope would give
        // a useless distance.
        if (MathF.Abs(slope) < 1e-5f) return false;
        // Distance to the plane along its normal, divided by how much of each step goes that way:
        // 10 units off at a slope of 0.5 is met after 20. A negative result lies behind the camera
        // and is refused below.
        distance = Vector3.Dot(root.Transform.Position - ray.Origin, normal) / slope;
        world = ray.At(distance);
        return distance > 0;
    }

    static void Walk(RectTransform at, Canvas ground, Vector3 point, float distance, List<PointerHit> hits, bool isCaught)
    {
        // Scaled down to nothing, it has no place of its own, and every point would seem to lie on it.
        if (at.LocalScale is { X: 0 } or { Y: 0 }) return;
        if (at.OwnCanvas is { IsAlive: true } inner && !ReferenceEquals(inner, ground))
        {
            // A nested canvas with its own order isn't painted in its parent's sequence, so its
            // hits don't belong in this stretch.
            if (inner.HasOwnOrder || !inner.Enabled || !inner.CatchesPointer) return;
            ground = inner;
        }
        // Worked out at most once per object, and only if a mask or graphic asks.
        Vector2? local = null;
        foreach (var component in at.SceneObject.Components)
        {
            if (!component.Enabled || !component.IsAlive) continue;
            // A group that ignores its parents can switch catching on again below one that is off,
            // so the walk goes on even while nothing is caught. This loop ends before graphics are
            // tested, so the order of components doesn't matter to them.
            if (component is CanvasGroup group) isCaught = group.CatchesPointer && (isCaught || group.IgnoresParentGroups);
            else if (component is Mask mask && !mask.Area.Contains(local ??= Place())) return;
        }
        // One hit per object is enough, hence the break. Where a graphic isn't solid it still
        // counts if something here or above listens; that climb is tried last.
        foreach (var component in at.SceneObject.Components)
            if (isCaught && component is Graphic { Enabled: true, TakesPointer: true, IsAlive: true } graphic
                && graphic.IsHit(local ??= Place()) && (graphic.IsSolidAt(local.Value) || HasListener(at)))
            {
                hits.Add(new(at.SceneObject, ground, point, distance));
                break;
            }
        foreach (var child in at.Children)
            if (child is RectTransform below && LayoutPass.IsShown(below)) Walk(below, ground, point, distance, hits, isCaught);

        Vector2 Place()
        {
            var found = at.ToLocal(point);
            return new(found.X, found.Y);
        }
    }

    static bool HasListener(Transform start)
    {
        // Asks only for a living listener, whatever kind of pointer event it wants.
        for (var at = start; at is { }; at = at.Parent)
            foreach (var component in at.SceneObject.Components)
                if (component is IPointerHandler { IsAlive: true }) return true;
        return false;
    }
}
