namespace WrackleGame;

// Planes in space, each given by its unit normal and any of its points.
public static partial class Math3d
{
    /// <summary>Planes nearer to parallel than this have no line in common worth having.</summary>
    const float NearlyParallel = 0.006f;

    /// <summary>How far the point is above the plane, negative below it.</summary>
    public static float SignedDistancePlanePoint(Vector3 planeNormal, Vector3 planePoint, Vector3 point) =>
        Vector3.Dot(planeNormal, point - planePoint);

    public static Vector3 ProjectPointOnPlane(Vector3 planeNormal, Vector3 planePoint, Vector3 point) =>
        point - planeNormal * SignedDistancePlanePoint(planeNormal, planePoint, point);

    public static Vector3 ProjectVectorOnPlane(Vector3 planeNormal, Vector3 vector) =>
        vector - planeNormal * Vector3.Dot(planeNormal, vector);

    /// <summary>The angle between a unit vector and the plane, in radians; negative when the vector points below it.</summary>
    public static float AngleVectorPlane(Vector3 vector, Vector3 normal) =>
        MathF.Asin(Math.Clamp(Vector3.Dot(vector, normal), -1, 1));

    /// <summary>Where an endless line pierces the plane.</summary>
    public static bool LinePlaneIntersection(
        out Vector3 intersection, Vector3 linePoint, Vector3 lineVec, Vector3 planeNormal, Vector3 planePoint)
    {
        intersection = Vector3.Zero;
        var approach = Vector3.Dot(lineVec, planeNormal);
        if (approach == 0) return false;
        intersection = linePoint - lineVec * (SignedDistancePlanePoint(planeNormal, planePoint, linePoint) / approach);
        return true;
    }

    /// <summary>The line that two planes have in common.</summary>
    public static bool PlanePlaneIntersection(out Vector3 linePoint, out Vector3 lineVec,
        Vector3 plane1Normal, Vector3 plane1Position, Vector3 plane2Normal, Vector3 plane2Position)
    {
        linePoint = Vector3.Zero;
        lineVec = Vector3.Cross(plane1Normal, plane2Normal);
        var towardsLine = Vector3.Cross(plane2Normal, lineVec);
        var approach = Vector3.Dot(plane1Normal, towardsLine);
        if (MathF.Abs(approach) <= NearlyParallel) return false;
        linePoint = plane2Position
            - towardsLine * (SignedDistancePlanePoint(plane1Normal, plane1Position, plane2Position) / approach);
        return true;
    }

    /// <summary>
    /// The plane through a triangle, facing those who see its corners run clockwise, and the triangle's centre.
    /// </summary>
    public static void PlaneFrom3Points(out Vector3 planeNormal, out Vector3 planePoint, Vector3 pointA,
        Vector3 pointB, Vector3 pointC)
    {
        planeNormal = Vector3.Cross(pointB - pointA, pointC - pointA).Direction();
        planePoint = (pointA + pointB + pointC) / 3;
    }
}
