namespace WrackleGame;

/// <summary>A place on the water where a building could stand, with the edge that it would dock to.</summary>
public readonly record struct Placement(
    Vector3 Position, Quaternion Rotation, Hookable? Hookable = null, Hookable.Hook? Hook = null)
{
    public bool IsHooked => Hook is not null && Hookable.Exists();

    /// <summary>Where a point of the building would be.</summary>
    public Vector3 ToWorld(Vector3 point) => Position + Vector3.Transform(point, Rotation);
}
