/*
 * Tells listeners which save was added, removed or overwritten: Dispatch wraps it in a new event
 * of the given type.
 */
namespace WrackleGame;

/// <summary>A save came, went or was written again.</summary>
public sealed class SaveEvent(GameEventType eventType, SaveInfo save) : GameEvent(eventType)
{
    public static ReadOnlySpan<GameEventType> Types =>
        [GameEventType.SaveAdded, GameEventType.SaveRemoved, GameEventType.SaveOverwritten];

    public SaveInfo Save => save;

    public static void Dispatch(GameEventType type, SaveInfo save) => new SaveEvent(type, save).Dispatch();
}
