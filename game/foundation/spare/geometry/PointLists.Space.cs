/*
 * Flattens points or markers to the ground plane and passes them to the tests on two-dimensional
 * outlines. FromAbove returns arrays of Vector2, which select the span overloads, so these methods
 * don't call themselves. Only the endless line is worked out here, in Meets. Outlines are copied
 * anew at each call, so markers count where they stand at that moment.
 */
namespace WrackleGame;

// The same tests for points and markers in the scene, seen from above: heights don't count.
public static partial class PointLists
{
    extension(Math)
    {
        public static bool ArePolygonsOverlapping(IReadOnlyList<Vector3> first, IReadOnlyList<Vector3> second) =>
            Math.ArePolygonsOverlapping(FromAbove(first), FromAbove(second));

        public static bool ArePolygonsOverlapping(IReadOnlyList<Transform> first, IReadOnlyList<Transform> second) =>
            Math.ArePolygonsOverlapping(FromAbove(first), FromAbove(second));

        // Tries the sides of the first outline only, so false doesn't yet prove an overlap; that
        // takes a second call with the outlines swapped.
        public static bool CanAxisBeFoundBetweenPolygons(IReadOnlyList<Vector3> first, IReadOnlyList<Vector3> second) =>
            Math.CanAxisBeFoundBetweenPolygons(FromAbove(first), FromAbove(second));

        public static bool CanAxisBeFoundBetweenPolygons(IReadOnlyList<Transform> first, IReadOnlyList<Transform> second) =>
            Math.CanAxisBeFoundBetweenPolygons(FromAbove(first), FromAbove(second));

        public static bool IsPointOverlappingPolygon(Vector3 point, IReadOnlyList<Vector3> polygon) =>
            Math.IsPointOverlappingPolygon(point.Vector2TopDown(), FromAbove(polygon));

        public static bool IsPointOverlappingPolygon(Vector3 point, IReadOnlyList<Transform> polygon) =>
            Math.IsPointOverlappingPolygon(point.Vector2TopDown(), FromAbove(polygon));

        /// <summary>
        /// A line without a width may be endless both ways; one with a width always ends where its vector does.
        /// </summary>
        public static bool IsLineIntersectingPolygon(Vector3 lineOrigin, Vector3 lineVector, IReadOnlyList<Vector3> polygon,
            float width = 0, bool finiteLength = true) =>
            Meets(lineOrigin.Vector2TopDown(), lineVector.Vector2TopDown(), FromAbove(polygon), width, finiteLength);

        public static bool IsLineIntersectingPolygon(Vector3 lineOrigin, Vector3 lineVector, IReadOnlyList<Transform> polygon,
            float width = 0, bool finiteLength = true) =>
            Meets(lineOrigin.Vector2TopDown(), lineVector.Vector2TopDown(), FromAbove(polygon), width, finiteLength);
    }

    static bool Meets(Vector2 origin, Vector2 vector, Vector2[] polygon, float width, bool finiteLength)
    {
        // Any width other than 0 leads here too, even when finiteLength is false.
        if (finiteLength || width != 0) return Math.IsLineIntersectingPolygon(origin, vector, polygon, width);
        // An endless line meets what has corners on both sides of it.
        var sides = polygon.Select(corner => vector.Cross(corner - origin));
        // Along (1, 0) from the origin, corners at heights -1 and 1 give sides of opposite sign,
        // so the line meets them; heights 1 and 2 don't. A corner on the line gives 0 and
        // satisfies both questions, so touching is enough. A zero vector would give 0 for every
        // corner and meet any outline, hence the first condition.
        return !vector.Near(Vector2.Zero) && sides.Any(side => side <= 0) && sides.Any(side => side >= 0);
    }

    /// <summary>
    /// Keeps the order of the points, since the tests join each corner to the next and the last to
    /// the first.
    /// </summary>
    static Vector2[] FromAbove(IReadOnlyList<Vector3> points) => [.. points.Select(point => point.Vector2TopDown())];

    static Vector2[] FromAbove(IReadOnlyList<Transform> markers) =>
        [.. markers.Select(marker => marker.Position.Vector2TopDown())];
}
