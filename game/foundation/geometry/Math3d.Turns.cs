namespace WrackleGame;

// Turns, and things in the scene that are turned by them.
public static partial class Math3d
{
    /// <summary>What is left of a turn when everything stays level.</summary>
    public static Quaternion FlattenQuaternion(Quaternion q) => Angles.FromEuler(0, q.Euler().Y, 0);

    /// <summary>The turn that leads from A to B.</summary>
    public static Quaternion SubtractRotation(Quaternion b, Quaternion a) => Quaternion.Conjugate(a) * b;

    /// <summary>Degrees a second about each axis for a turn that took so long, each by the shorter way round.</summary>
    public static Vector3 RotDiffToSpeedVec(Quaternion rotation, float deltaTime)
    {
        var turn = rotation.Euler();
        return new Vector3(Angles.Delta(0, turn.X), Angles.Delta(0, turn.Y), Angles.Delta(0, turn.Z)) / deltaTime;
    }

    /// <summary>Where a vector that is fixed to a thing points after the thing went from one turn to the other.</summary>
    public static Vector3 RotateVectorFromTo(Quaternion from, Quaternion to, Vector3 vector) =>
        Vector3.Transform(vector, to * Quaternion.Conjugate(from));

    /// <summary>How far B points to the side of A, seen along the normal.</summary>
    public static float SignedDotProduct(Vector3 vectorA, Vector3 vectorB, Vector3 normal) =>
        Vector3.Dot(Vector3.Cross(normal, vectorA), vectorB);

    public static Vector3 SetVectorLength(Vector3 vector, float size) => vector.Direction() * size;

    /// <summary>Makes the vector longer by so much.</summary>
    public static Vector3 AddVectorLength(Vector3 vector, float size) => SetVectorLength(vector, vector.Length() + size);

    /// <summary>Turns the object so that its own given forward and up lie along the vector and the normal.</summary>
    public static void LookRotationExtended(
        Transform target, Vector3 alignWithVector, Vector3 alignWithNormal, Vector3 customForward, Vector3 customUp) =>
        target.Rotation = Angles.LookRotation(alignWithVector, alignWithNormal)
            * Quaternion.Conjugate(Angles.LookRotation(customForward, customUp));

    /// <summary>
    /// Turns and moves the object so that a triangle of it lies on a given place. The triangle is in the object's own space.
    /// </summary>
    public static void PreciseAlign(Transform target, Vector3 alignWithVector, Vector3 alignWithNormal, Vector3 alignWithPosition,
        Vector3 triangleForward, Vector3 triangleNormal, Vector3 trianglePosition)
    {
        LookRotationExtended(target, alignWithVector, alignWithNormal, triangleForward, triangleNormal);
        target.Position += alignWithPosition - target.ToWorld(trianglePosition);
    }

    /// <summary>Where a child ends up when its parent goes from one pose to another.</summary>
    public static void TransformWithParent(out Quaternion childRotation, out Vector3 childPosition,
        Quaternion parentRotation, Vector3 parentPosition, Quaternion startParentRotation, Vector3 startParentPosition,
        Quaternion startChildRotation, Vector3 startChildPosition)
    {
        var turn = parentRotation * Quaternion.Conjugate(startParentRotation);
        childRotation = turn * startChildRotation;
        childPosition = parentPosition + Vector3.Transform(startChildPosition - startParentPosition, turn);
    }
}
