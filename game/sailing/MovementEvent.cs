namespace WrackleGame;

/// <summary>
/// The town has sailed. The scene stays centred on the town, so all that isn't part of it must move the other way.
/// </summary>
public sealed class MovementEvent(GameEventType eventType) : GameEvent(eventType)
{
    public Vector3 PositionFrom { get; init; }
    public Vector3 PositionTo { get; init; }
    public Quaternion RotationFrom { get; init; } = Quaternion.Identity;
    public Quaternion RotationTo { get; init; } = Quaternion.Identity;

    /// <summary>The object keeps its place in the world.</summary>
    public void ApplyMovementToTransformLocal(Transform transform)
    {
        var back = Quaternion.Inverse(RotationTo);
        transform.Position = Vector3.Transform(Vector3.Transform(transform.Position, RotationFrom) + PositionFrom - PositionTo,
            back);
        transform.Rotation = back * RotationFrom * transform.Rotation;
    }
}
