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
    public float Distance { get; init; }

    public static void DispatchStartedMoving() => new MovementEvent(GameEventType.WorldMapStartedMoving).Dispatch();

    public static void DispatchStoppedMoving() => new MovementEvent(GameEventType.WorldMapStoppedMoving).Dispatch();

    /// <summary>What counts metres counts these, which come on the day on which they are sailed.</summary>
    public static void DispatchMoved(Vector3 position, float distance) =>
        new MovementEvent(GameEventType.WorldMapMoved) { PositionTo = position.Leveled(), Distance = distance }.Dispatch();

    /// <summary>Asks the world to put the town there.</summary>
    public static void DispatchTownheartMove(Vector3 positionFrom, Vector3 positionTo, Quaternion rotationFrom,
        Quaternion rotationTo, float distance) =>
        Dispatch(GameEventType.TownheartMove, positionFrom, positionTo, rotationFrom, rotationTo, distance);

    public static void DispatchTownheartMoved(Vector3 positionFrom, Vector3 positionTo, Quaternion rotationFrom,
        Quaternion rotationTo, float distance) =>
        Dispatch(GameEventType.TownheartMoved, positionFrom, positionTo, rotationFrom, rotationTo, distance);

    /// <summary>The object keeps its place in the world.</summary>
    public void ApplyMovementToTransformLocal(Transform transform)
    {
        var back = Quaternion.Inverse(RotationTo);
        transform.Position = Vector3.Transform(Vector3.Transform(transform.Position, RotationFrom) + PositionFrom - PositionTo,
            back);
        transform.Rotation = back * RotationFrom * transform.Rotation;
    }

    static void Dispatch(GameEventType type, Vector3 from, Vector3 to, Quaternion rotationFrom, Quaternion rotationTo,
        float distance) => new MovementEvent(type)
    {
        PositionFrom = from.Leveled(),
        PositionTo = to.Leveled(),
        RotationFrom = rotationFrom,
        RotationTo = rotationTo,
        Distance = distance,
    }.Dispatch();
}
