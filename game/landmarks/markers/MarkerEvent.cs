namespace WrackleGame;

/// <summary>A buoy was dropped, or is gone.</summary>
public sealed class MarkerEvent(GameEventType eventType, Marker marker) : GameEvent(eventType)
{
    public Marker Marker => marker;

    public static void Dispatch(GameEventType eventType, Marker marker) => new MarkerEvent(eventType, marker).Dispatch();
}
