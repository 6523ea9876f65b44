namespace WrackleGame;

/// <summary>Lines and segments in space. Their directions are unit vectors unless said otherwise.</summary>
public static partial class Math3d
{
    /// <summary>The height at x of the line on the plane through the origin and Q.</summary>
    public static float LinearFunction2DBasic(float x, float qx, float qy) => qy / qx * x;

    /// <summary>The height at x of the line on the plane through P and Q.</summary>
    public static float LinearFunction2DFull(float x, float px, float py, float qx, float qy) =>
        LinearFunction2DBasic(x - px, qx - px, qy - py) + py;

    public static Vector3 ProjectPointOnLine(Vector3 linePoint, Vector3 lineVec, Vector3 point) =>
        linePoint + lineVec * Vector3.Dot(lineVec, point - linePoint);

    /// <summary>The point of the segment nearest to the given one.</summary>
    public static Vector3 ProjectPointOnLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point)
    {
        var foot = ProjectPointOnLine(linePoint1, (linePoint2 - linePoint1).Direction(), point);
        return PointOnWhichSideOfLineSegment(linePoint1, linePoint2, foot) switch
        {
            0 => foot,
            1 => linePoint1,
            _ => linePoint2,
        };
    }

    /// <summary>The foot of the point on the endless line, and whether it lies on the segment.</summary>
    public static bool TryProjectPointOnLineSegment(out Vector3 projectedPoint, Vector3 linePoint1,
        Vector3 linePoint2, Vector3 point)
    {
        projectedPoint = ProjectPointOnLine(linePoint1, (linePoint2 - linePoint1).Direction(), point);
        return PointOnWhichSideOfLineSegment(linePoint1, linePoint2, projectedPoint) == 0;
    }

    /// <summary>Whether the way over the point is no longer than the segment.</summary>
    public static bool IsPointOnSegment(Vector3 start, Vector3 end, Vector3 point) =>
        Vector3.Distance(start, end).Near(Vector3.Distance(start, point) + Vector3.Distance(point, end));

    /// <summary>For a point on the line: 0 on the segment, 1 before its first point, 2 beyond its second one.</summary>
    public static int PointOnWhichSideOfLineSegment(Vector3 linePoint1, Vector3 linePoint2, Vector3 point)
    {
        var (line, way) = (linePoint2 - linePoint1, point - linePoint1);
        var along = Vector3.Dot(line, way);
        if (along.Near(0)) return 0;
        if (along < 0) return 1;
        return way.LengthSquared() <= line.LengthSquared() ? 0 : 2;
    }

    /// <summary>
    /// Where two endless lines come nearest to each other; parallel ones never do. Any lengths of direction serve.
    /// </summary>
    public static bool ClosestPointsOnTwoLines(out Vector3 closestPointLine1, out Vector3 closestPointLine2,
        Vector3 linePoint1, Vector3 lineVec1, Vector3 linePoint2, Vector3 lineVec2)
    {
        closestPointLine1 = closestPointLine2 = Vector3.Zero;
        var (a, b, e) = (lineVec1.LengthSquared(), Vector3.Dot(lineVec1, lineVec2), lineVec2.LengthSquared());
        var d = a * e - b * b;
        if (d == 0) return false;
        var offset = linePoint1 - linePoint2;
        var (c, f) = (Vector3.Dot(lineVec1, offset), Vector3.Dot(lineVec2, offset));
        closestPointLine1 = linePoint1 + lineVec1 * ((b * f - c * e) / d);
        closestPointLine2 = linePoint2 + lineVec2 * ((a * f - c * b) / d);
        return true;
    }

    /// <summary>Whether two segments cross, seen from where they seem nearest: one may pass above the other.</summary>
    public static bool AreLineSegmentsCrossing(Vector3 pointA1, Vector3 pointA2, Vector3 pointB1, Vector3 pointB2) =>
        ClosestPointsOnTwoLines(out var onA, out var onB, pointA1, (pointA2 - pointA1).Direction(),
            pointB1, (pointB2 - pointB1).Direction())
        && PointOnWhichSideOfLineSegment(pointA1, pointA2, onA) == 0
        && PointOnWhichSideOfLineSegment(pointB1, pointB2, onB) == 0;

    /// <summary>
    /// Whether the point is no farther from the rectangle's middle lines than its sides are; A and C are opposite corners.
    /// </summary>
    public static bool IsPointInRectangle(Vector3 point, Vector3 rectA, Vector3 rectC, Vector3 rectB, Vector3 rectD)
    {
        var center = (rectA + rectC) / 2;
        var (width, height) = (rectB - rectA, rectD - rectA);
        return Vector3.Distance(point, ProjectPointOnLine(center, width.Direction(), point)) <= height.Length() / 2
            && Vector3.Distance(point, ProjectPointOnLine(center, height.Direction(), point)) <= width.Length() / 2;
    }

    /// <summary>Whether the segment lies in the rectangle or crosses one of its sides.</summary>
    public static bool IsLineInRectangle(
        Vector3 linePoint1, Vector3 linePoint2, Vector3 rectA, Vector3 rectB, Vector3 rectC, Vector3 rectD) =>
        IsPointInRectangle(linePoint1, rectA, rectC, rectB, rectD)
        || IsPointInRectangle(linePoint2, rectA, rectC, rectB, rectD)
        || AreLineSegmentsCrossing(linePoint1, linePoint2, rectA, rectB)
        || AreLineSegmentsCrossing(linePoint1, linePoint2, rectB, rectC)
        || AreLineSegmentsCrossing(linePoint1, linePoint2, rectC, rectD)
        || AreLineSegmentsCrossing(linePoint1, linePoint2, rectD, rectA);
}
