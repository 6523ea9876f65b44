/*
 * Tells listeners which piece of debris a game event concerns; Dispatch sets the piece before
 * sending, so that handlers can read it.
 */
namespace WrackleGame;

/// <summary>Something happened to a piece of debris.</summary>
public sealed class WrackleEvent : GenericGameEvent<WrackleEvent>
{
    public Wrackle Wrackle { get; private set; } = null!;

    public static void Dispatch(GameEventType eventType, Wrackle wrackle)
    {
        var instance = ReturnInstance(eventType);
        instance.Wrackle = wrackle;
        instance.Dispatch();
    }
}
