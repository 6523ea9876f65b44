/*
 * Carries news about landmarks to the game's event listeners. Each static method picks an event
 * type and passes what it knows to Send, which fills one message and dispatches it. The Landmark
 * in a message is read from the behaviour at that moment, so a sender who wants it included must
 * send before clearing it.
 */
namespace WrackleGame;

/// <summary>Something happened at a landmark. Each kind of event fills only what it knows.</summary>
public sealed class LandmarkNotificationEvent : GenericGameEvent<LandmarkNotificationEvent>
{
    /// <summary>
    /// Null when the behaviour has no object in the scene, as when OnLandmarkLost sends Remove.
    /// </summary>
    public Landmark? Landmark { get; private set; }
    public LandmarkBehaviour? LandmarkBehaviour { get; private set; }
    public LandmarkAction? LandmarkAction { get; private set; }
    public LandmarkSpawner? LandmarkSpawner { get; private set; }

    public static void Initialize(LandmarkBehaviour behaviour) => Send(GameEventType.LandmarkNotificationInitialize, behaviour);

    public static void Idle(LandmarkBehaviour behaviour, LandmarkAction action) =>
        Send(GameEventType.LandmarkNotificationIdle, behaviour, action);

    public static void Update(LandmarkBehaviour behaviour, LandmarkAction action) =>
        Send(GameEventType.LandmarkNotificationUpdate, behaviour, action);

    public static void Working(LandmarkBehaviour behaviour, LandmarkAction action) =>
        Send(GameEventType.LandmarkNotificationWorking, behaviour, action);

    public static void Remove(LandmarkBehaviour behaviour) => Send(GameEventType.LandmarkNotificationDestroy, behaviour);

    public static void Completed(LandmarkBehaviour behaviour, LandmarkAction action) =>
        Send(GameEventType.LandmarkActionCompleted, behaviour, action);

    /// <summary>
    /// Only the behaviour is passed on; the message's Landmark is then whatever that behaviour
    /// holds.
    /// </summary>
    public static void Selected(Landmark landmark) => Send(GameEventType.LandmarkSelected, landmark.Behaviour);

    public static void Deselected(Landmark landmark) => Send(GameEventType.LandmarkDeselected, landmark.Behaviour);

    /// <summary>
    /// A spawner without a behaviour still sends its message, with LandmarkBehaviour and Landmark
    /// both null.
    /// </summary>
    public static void Spawned(LandmarkSpawner spawner) =>
        Send(GameEventType.LandmarkSpawned, spawner.LandmarkBehaviour, spawner: spawner);

    public static void Disposed(LandmarkSpawner spawner) =>
        Send(GameEventType.LandmarkDisposed, spawner.LandmarkBehaviour, spawner: spawner);

    static void Send(
        GameEventType type, LandmarkBehaviour? behaviour, LandmarkAction? action = null, LandmarkSpawner? spawner = null)
    {
        // All four properties are assigned, nulls included, so a message holds only what this call
        // was given.
        var message = ReturnInstance(type);
        (message.Landmark, message.LandmarkBehaviour) = (behaviour?.Landmark, behaviour);
        (message.LandmarkAction, message.LandmarkSpawner) = (action, spawner);
        message.Dispatch();
    }
}
