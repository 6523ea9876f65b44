namespace WrackleGame;

public sealed class RadioMessageEvent(GameEventType eventType, RadioMessage message) : GameEvent(eventType)
{
    public RadioMessage Message => message;

    /// <summary>The player has picked it.</summary>
    public static void DispatchReceived(RadioMessage message) =>
        new RadioMessageEvent(GameEventType.RadioMessageReceived, message).Dispatch();

    /// <summary>It is completed or has failed.</summary>
    public static void DispatchRead(RadioMessage message) =>
        new RadioMessageEvent(GameEventType.RadioMessageRead, message).Dispatch();
}
