/*
 * Tells listeners what the player did to the view. Each dispatching method has GetInstance fill
 * the shared event and sends it at once. GetInstance writes every value, so nothing from the
 * previous event remains, and whatever a kind of event doesn't use reads as zero.
 */
namespace WrackleGame;

/// <summary>
/// The player moved the camera. One object carries all of these, as they come every frame: listeners mustn't keep it.
/// </summary>
public sealed class CameraGameEvent : GameEvent
{
    static readonly PerProcess<CameraGameEvent> Shared = new(() => new());

    CameraGameEvent() : base(GameEventType.CameraReset) { }

    /// <summary>
    /// In world axes when the water is dragged, in the rig's own axes when the view is steered.
    /// </summary>
    public Vector3 Movement { get; private set; }
    public float DistanceMoved { get; private set; }

    /// <summary>In degrees.</summary>
    public float Rotation { get; private set; }

    /// <summary>The change of the zoom level.</summary>
    public float Zoom { get; private set; }

    public static void DispatchReset() => GetInstance(GameEventType.CameraReset).Dispatch();

    public static void DispatchManualMovement(Vector3 movement, float distanceMoved = 0) =>
        GetInstance(GameEventType.ManualCameraMovement, movement, distanceMoved).Dispatch();

    public static void DispatchManualRotation(float rotation) =>
        GetInstance(GameEventType.ManualCameraRotation, rotation: rotation).Dispatch();

    /// <summary>
    /// Positive when the view backs away: from level 0.5 to 0.4 it is -0.1.
    /// </summary>
    public static void DispatchManualZoom(float zoom) => GetInstance(GameEventType.ManualCameraZoom, zoom: zoom).Dispatch();

    public static void DispatchMaxZoom() => GetInstance(GameEventType.CameraMaxZoom).Dispatch();

    public static void DispatchMinZoom() => GetInstance(GameEventType.CameraMinZoom).Dispatch();

    public static CameraGameEvent GetInstance(
        GameEventType eventType, Vector3 movement = default, float distanceMoved = 0, float rotation = 0, float zoom = 0)
    {
        var shared = Shared.Value;
        shared.EventType = eventType;
        shared.Movement = movement;
        // A distance of 0 counts as not given, and the movement's length stands in: (3, 0, 4)
        // gives 5.
        shared.DistanceMoved = distanceMoved == 0 ? movement.Length() : distanceMoved;
        shared.Rotation = rotation;
        shared.Zoom = zoom;
        return shared;
    }
}
