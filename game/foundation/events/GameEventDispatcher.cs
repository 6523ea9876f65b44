namespace WrackleGame;

/// <summary>
/// The switchboard through which the parts of the game tell each other what happened. Listeners are called at once, in the order
/// of adding. Main thread only.
/// </summary>
public static class GameEventDispatcher
{
    static readonly PerProcess<Dictionary<GameEventType, VessaGameEvent>> GameEvents = new(() => []);
    static readonly PerProcess<Dictionary<SessionEventType, VessaSessionEvent>> SessionEvents = new(() => []);

    /// <summary>The event is null when the sender gave only a type. A listener that is added twice is called twice.</summary>
    public static void AddListener(GameEventType type, Action<GameEvent?> listener)
    {
        if (!GameEvents.Value.TryGetValue(type, out var listeners)) GameEvents.Value[type] = listeners = new(type);
        listeners.Add(listener);
    }

    /// <summary>Removes it as often as it was added.</summary>
    public static void RemoveListener(GameEventType type, Action<GameEvent?> listener)
    {
        if (GameEvents.Value.TryGetValue(type, out var listeners)) listeners.RemoveAll(listener);
    }

    public static void RemoveAllListeners(GameEventType type)
    {
        if (GameEvents.Value.TryGetValue(type, out var listeners)) listeners.Clear();
        if (type == GameEventType.GameStart) FinalUpdate.AwaitGameStart();
    }

    /// <summary>For each scene load: nothing of the old scene goes on listening. The session's listeners stay.</summary>
    public static void RemoveAllGameEventListeners()
    {
        foreach (var listeners in GameEvents.Value.Values) listeners.Clear();
        FinalUpdate.AwaitGameStart();
    }

    public static void Dispatch(GameEvent gameEvent)
    {
        if (GameEvents.Value.TryGetValue(gameEvent.EventType, out var listeners)) listeners.Raise(gameEvent);
    }

    public static void Dispatch(GameEventType type)
    {
        if (GameEvents.Value.TryGetValue(type, out var listeners)) listeners.Raise(null);
    }

    public static void RemoveListeners(GameEventType type, Predicate<Action<GameEvent?>> match)
    {
        if (GameEvents.Value.TryGetValue(type, out var listeners)) listeners.RemoveWhere(match);
    }

    public static void AddListener(SessionEventType type, Action<SessionEventType, SessionEvent?> listener)
    {
        if (!SessionEvents.Value.TryGetValue(type, out var listeners)) SessionEvents.Value[type] = listeners = new(type);
        listeners.Add(listener);
    }

    public static void RemoveListener(SessionEventType type, Action<SessionEventType, SessionEvent?> listener)
    {
        if (SessionEvents.Value.TryGetValue(type, out var listeners)) listeners.RemoveAll(listener);
    }

    public static void RemoveAllListeners(SessionEventType type)
    {
        if (SessionEvents.Value.TryGetValue(type, out var listeners)) listeners.Clear();
    }

    public static void Dispatch(SessionEvent sessionEvent)
    {
        if (SessionEvents.Value.TryGetValue(sessionEvent.EventType, out var listeners))
            listeners.Raise(sessionEvent.EventType, sessionEvent);
    }

    public static void Dispatch(SessionEventType type)
    {
        if (SessionEvents.Value.TryGetValue(type, out var listeners)) listeners.Raise(type, null);
    }
}

/// <summary>The listeners of one type of game event.</summary>
public sealed class VessaGameEvent(GameEventType type) : Signal<GameEvent?>
{
    protected override void Failed(Action<GameEvent?> listener, Exception error) =>
        base.Failed(listener, new Exception($"Exception caught while disptaching '{type}'", error));
}

/// <summary>The listeners of one type of session event.</summary>
public sealed class VessaSessionEvent(SessionEventType type) : Signal<SessionEventType, SessionEvent?>
{
    protected override void Failed(Action<SessionEventType, SessionEvent?> listener, Exception error) =>
        base.Failed(listener, new Exception($"Exception caught while disptaching '{type}'", error));
}
