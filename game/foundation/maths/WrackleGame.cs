namespace WrackleGame;

/// <summary>
/// What all of the game needs now and then: picks by chance or distance, and values carried over to another range.
/// </summary>
public static class WrackleGame
{
    /// <summary>One of the items; none, with a warning, when there are none.</summary>
    public static T? Random<T>(IReadOnlyList<T>? inputList) => Pick(inputList, "list", out _);

    /// <inheritdoc cref="Random{T}(IReadOnlyList{T})"/>
    public static T? Random<T>(T[]? inputArray) => Pick(inputArray, "array", out _);

    /// <summary>One of the items and its place, or -1.</summary>
    public static T? Random<T>(IReadOnlyList<T>? inputList, out int index) => Pick(inputList, "list", out index);

    public static T RandomEnum<T>() where T : struct, Enum => Random(Enum.GetValues<T>());

    /// <summary>The item nearest to the position; of equally near ones the first.</summary>
    public static T? ReturnClosest<T>(Vector3 referencePosition, List<T> inputList) where T : Component =>
        inputList.MinBy(item => item.Transform.Position.DistanceToSquared(referencePosition));

    /// <summary>So many of the nearest items, the nearest first.</summary>
    public static List<T> ReturnClosest<T>(Vector3 referencePosition, List<T> inputList, int amount) where T : Component =>
        [.. inputList.OrderBy(item => item.Transform.Position.DistanceToSquared(referencePosition)).Take(amount)];

    public static bool IsCloser(Vector3 referencePosition, Vector3 newPosition, Vector3 formerClosestPosition) =>
        referencePosition.DistanceToSquared(newPosition) < referencePosition.DistanceToSquared(formerClosestPosition);

    /// <summary>
    /// A place around the center at its height, evenly spread over a ball seen from above or, like a crowd, mostly near the
    /// middle. What falls within the clear radius is pushed out of it.
    /// </summary>
    public static Vector3 RandomPosition(Vector3 centerPosition, float range, bool useGaussian = false, float clearRadius = 0)
    {
        if (range < clearRadius)
        {
            Log.Error("Clear center can't be bigger than the range!");
            return Vector3.Zero;
        }
        Vector3 offset;
        if (useGaussian)
        {
            var x = Dice.Shared.Bell(-range, range);
            offset = new(x, 0, Dice.Shared.Bell(-range, range));
        }
        else offset = (Dice.Shared.InSphere() * range).Leveled();

        if (offset.Length() < clearRadius)
            offset += offset.Direction() * (clearRadius + (range - clearRadius) * Dice.Shared.Fraction());
        return centerPosition + offset;
    }

    /// <summary>The turn that looks from the first point to the second; level ignores their heights.</summary>
    public static Quaternion PointsToRotation(Vector3 firstPoint, Vector3 secondPoint, bool level = false)
    {
        var way = secondPoint - firstPoint;
        return Angles.LookRotation(level ? way.Leveled() : way);
    }

    /// <summary>
    /// The same share of the way in another range, held at its ends; the start when the first range has no size.
    /// </summary>
    public static float RemapRange(
        float value, float originalRangeMin, float originalRangeMax, float targetRangeMin, float targetRangeMax) =>
        Numbers.Lerp(targetRangeMin, targetRangeMax, Numbers.InverseLerp(originalRangeMin, originalRangeMax, value));

    /// <summary>Both ranges start at 0.</summary>
    public static float RemapRange(float value, float originalRangeMax, float targetRangeMax) =>
        RemapRange(value, 0, originalRangeMax, 0, targetRangeMax);

    /// <summary>Each part of the vector has its own ranges.</summary>
    public static Vector2 RemapVector(Vector2 value, Vector2 fromMin, Vector2 fromMax, Vector2 toMin, Vector2 toMax) => new(
        RemapRange(value.X, fromMin.X, fromMax.X, toMin.X, toMax.X), RemapRange(value.Y, fromMin.Y, fromMax.Y, toMin.Y, toMax.Y));

    /// <inheritdoc cref="RemapVector(Vector2, Vector2, Vector2, Vector2, Vector2)"/>
    public static Vector3 RemapVector(Vector3 value, Vector3 fromMin, Vector3 fromMax, Vector3 toMin, Vector3 toMax) => new(
        RemapRange(value.X, fromMin.X, fromMax.X, toMin.X, toMax.X), RemapRange(value.Y, fromMin.Y, fromMax.Y, toMin.Y, toMax.Y),
        RemapRange(value.Z, fromMin.Z, fromMax.Z, toMin.Z, toMax.Z));

    /// <summary>Gives the transform its size in the world, whatever its parents' sizes.</summary>
    public static void SetWorldScale(Transform targetTransform, Vector3 targetScale) =>
        targetTransform.LocalScale = targetScale / (targetTransform.Parent.OrNull()?.Scale ?? Vector3.One);

    /// <summary>Gives the output object a collider like the input object's first one; none when it has none.</summary>
    public static Collider? CopyCollider(SceneObject inputObject, SceneObject outputObject, bool disableInputCollider = false)
    {
        if (!inputObject.TryGet<Collider>(out var original)) return null;
        var copy = original.CopyTo(outputObject);
        if (disableInputCollider) original.Enabled = false;
        return copy;
    }

    static T? Pick<T>(IReadOnlyList<T>? items, string kind, out int index)
    {
        index = -1;
        if (items is null || items.Count == 0)
        {
            Log.Warning($"Given {kind} for random {typeof(T).FullName} {(items is null ? "is null." : "is empty.")}");
            return default;
        }
        return items.GetRandom(out index);
    }
}
