namespace WrackleGame;

/// <summary>
/// Tests on bare outlines that need no polygon to be made. Unlike polygons, outlines that only touch don't overlap; a point may
/// also be asked of an outline that isn't convex.
/// </summary>
public static partial class PointLists
{
    extension(Math)
    {
        public static bool ArePolygonsOverlapping(ReadOnlySpan<Vector2> first, ReadOnlySpan<Vector2> second) =>
            !Math.CanAxisBeFoundBetweenPolygons(first, second) && !Math.CanAxisBeFoundBetweenPolygons(second, first);

        /// <summary>Whether one of the first outline's sides has the second one beyond it.</summary>
        public static bool CanAxisBeFoundBetweenPolygons(ReadOnlySpan<Vector2> first, ReadOnlySpan<Vector2> second)
        {
            for (var i = 0; i < first.Length; i++)
            {
                var axis = new Polygon2DLine(first[i], first[(i + 1) % first.Length]).Normal;
                var (a, b) = (Polygon2DProjection.Of(first, axis), Polygon2DProjection.Of(second, axis));
                if (a.Min >= b.Max || a.Max <= b.Min) return true;
            }
            return false;
        }

        /// <summary>Counts how many sides lie to the right of the point: an odd number around it.</summary>
        public static bool IsPointOverlappingPolygon(Vector2 point, ReadOnlySpan<Vector2> polygon)
        {
            var isInside = false;
            for (var i = 0; i < polygon.Length; i++)
            {
                var (a, b) = (polygon[i], polygon[(i + 1) % polygon.Length]);
                if (a.Y > point.Y == b.Y > point.Y) continue;
                if (point.X < a.X + (b.X - a.X) * ((point.Y - a.Y) / (b.Y - a.Y))) isInside = !isInside;
            }
            return isInside;
        }

        /// <summary>Whether the way from the origin along the vector, which has a width, meets the outline.</summary>
        public static bool IsLineIntersectingPolygon(Vector2 lineOrigin, Vector2 lineVector,
            ReadOnlySpan<Vector2> polygon, float width = 0)
        {
            if (width != 0)
            {
                var half = lineVector.ReturnPerpendicularVector().Direction() * (width / 2);
                return Math.ArePolygonsOverlapping(
                    [lineOrigin + half, lineOrigin + half + lineVector, lineOrigin - half + lineVector, lineOrigin - half],
                    polygon);
            }
            for (var i = 0; i < polygon.Length; i++)
                if (Math.LineLineIntersection(out _, lineOrigin, lineOrigin + lineVector, polygon[i],
                    polygon[(i + 1) % polygon.Length]))
                    return true;
            return false;
        }
    }
}
