namespace WrackleGame;

/// <summary>Carries one text, such as the page of the survival guide that was opened.</summary>
public sealed class StringEvent : GenericGameEvent<StringEvent>
{
    public StringEvent() { }

    public StringEvent(GameEventType eventType, string data) => (EventType, Data) = (eventType, data);

    public string Data { get; set; } = "";

    public static void Dispatch(GameEventType eventType, string data)
    {
        var shared = ReturnInstance(eventType);
        shared.Data = data;
        shared.Dispatch();
    }
}
