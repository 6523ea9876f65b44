/*
 * Searches the outlines of the listed hookables for the edge nearest to a point, or for the first
 * crossing of a line. TryHook asks each hookable through TryToHookPoint, which gets the nearest
 * edge from TryReturnClosestEdge and refuses it if a walkway merely runs along it. Distances on
 * this path are squared. InitializeEdges stores the edges as positions of that moment, so it has
 * to run again after a building has moved.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Finding the edge that a point snaps to.</summary>
public sealed partial class Hookable
{
    /// <summary>
    /// Serves two measures: how far the cosine may be from 1, and how far the squared distance may
    /// be from the squared width.
    /// </summary>
    const float ParallelTolerance = 1e-4f;

    Edge[] _edges = [];

    public IReadOnlyList<Edge> Edges => _edges;

    /// <summary>
    /// The nearest edge of any hookable; among equally near ones, that whose middle is nearest. A walkway gives its direction
    /// and width, a building says that it is a construction.
    /// </summary>
    public static bool TryHook([NotNullWhen(true)] out Hook? closestHook, [NotNullWhen(true)] out Hookable? closestHookable,
        float snapDistance, Vector3 pointToHook, Hookable? illegalHook = null, bool construction = false,
        Vector3 hookDirection = default, float hookableWidth = 0)
    {
        (closestHook, closestHookable) = (null, null);
        var limit = snapDistance * snapDistance;
        // The centre distance starts at its maximum so that a first hook lying exactly on the
        // limit, which counts as a tie, is still taken.
        var (best, bestToCenter) = (limit, float.MaxValue);
        foreach (var hookable in Hookables)
        {
            if (hookable == illegalHook || !hookable.Exists()) continue;
            if (construction && !hookable.CanHookConstruction()) continue;
            // Passes the full limit and not the best so far, since an edge farther by a rounding
            // error would otherwise be dropped before the tie check.
            if (!hookable.TryToHookPoint(pointToHook, limit, out var hook, hookDirection, hookableWidth)) continue;
            var isTie = hook.SqrDistance.Near(best);
            if (isTie ? hook.SqrDistanceToCenter >= bestToCenter : hook.SqrDistance >= best) continue;
            // A tie leaves the best distance alone, so a row of near ties can't shift it step by
            // step. With hooks at squared distance 1 and middles at 9 and then 4, the second wins.
            if (!isTie) best = hook.SqrDistance;
            (bestToCenter, closestHook, closestHookable) = (hook.SqrDistanceToCenter, hook, hookable);
        }
        return closestHook is not null && closestHookable.Exists();
    }

    /// <summary>Where the line from start to end first crosses the outline of a hookable.</summary>
    public static bool TryReturnClosestIntersection(out Vector2 closestIntersection, Vector2 start,
        Vector2 end, Hookable? illegalHook)
    {
        closestIntersection = Vector2.Zero;
        var length = Vector2.Distance(start, end);
        // Only a crossing nearer than the end counts. On a line of length 10, crossings at 7 and 4
        // give the one at 4, while one at exactly 10 gives false.
        var best = length;
        foreach (var hookable in Hookables)
        {
            if (hookable == illegalHook || !hookable.Exists()) continue;
            var outline = hookable.Buildable.OutlinePolygon;
            outline.FastUpdate();
            if (!outline.ReturnIsLineIntersecting(start, end, out var crossing) || Vector2.Distance(start, crossing) >= best)
                continue;
            (closestIntersection, best) = (crossing, Vector2.Distance(start, crossing));
        }
        return best < length;
    }

    /// <summary>A walkway that runs along an edge, just touching it, must not snap on to it.</summary>
    public static bool IsHookingParallelToEdge(Edge edge, float sqrDistance, Vector3 hookDirection, float hookableWidth) =>
        MathF.Abs(MathF.Abs(Vector3.Dot(hookDirection, edge.Vector)) - 1) <= ParallelTolerance &&
        MathF.Abs(sqrDistance - hookableWidth * hookableWidth) <= ParallelTolerance;

    public bool TryToHookPoint(Vector3 pointToHook, float sqrMaximumDistance, [NotNullWhen(true)] out Hook? hook,
        Vector3 hookDirection = default, float hookableWidth = 0)
    {
        hook = null;
        if (!TryReturnClosestEdge(pointToHook, sqrMaximumDistance, out var edge, out var sqrDistance, out var foot)) return false;
        // Refuses the whole hookable without trying its next nearest edge. With the default
        // direction of zero the dot product is 0, so nothing is refused.
        if (IsHookingParallelToEdge(edge, sqrDistance, hookDirection, hookableWidth)) return false;
        hook = new(edge, foot, sqrDistance, Vector3.DistanceSquared(pointToHook, edge.Center));
        return true;
    }

    /// <summary>Only edges count that the point lies squarely in front of: a corner catches nothing.</summary>
    public bool TryReturnClosestEdge(Vector3 point, float sqrMaximumDistance, [NotNullWhen(true)] out Edge? closestEdge,
        out float sqrSmallestDistance, out Vector3 closestEdgeProjection)
    {
        (closestEdge, sqrSmallestDistance, closestEdgeProjection) = (null, sqrMaximumDistance, Vector3.Zero);
        // An edge exactly at the maximum still counts, and of equally near edges the later one
        // wins.
        foreach (var edge in _edges)
        {
            if (!Math3d.TryProjectPointOnLineSegment(out var foot, edge.StartPoint, edge.EndPoint, point)) continue;
            var sqrDistance = Vector3.DistanceSquared(point, foot);
            if (sqrDistance <= sqrSmallestDistance)
                (closestEdge, sqrSmallestDistance, closestEdgeProjection) = (edge, sqrDistance, foot);
        }
        return closestEdge is not null;
    }

    public bool HasCornerNear(Vector3 point, float distance)
    {
        // The outline is closed, so each corner is the start of one edge and the end points
        // needn't be checked.
        foreach (var edge in _edges)
            if (edge.StartPoint.IsInRangeXZ(point, distance)) return true;
        return false;
    }

    public void InitializeEdges(Buildable buildable)
    {
        var (corners, gridSize) = (buildable.OutlineCorners, BuildableSettings.Current.GridSize);
        // Each edge runs from the next corner back to this one, and the index wraps: of four
        // corners, the last edge goes from corner 0 to corner 3. The direction matters, because
        // InwardNormal is derived from it; swapping the ends would turn it to the other side.
        _edges = [.. corners.Select((corner, i) => new Edge(corners.GetValueWrapped(i + 1).Position, corner.Position, gridSize))];
    }
}
