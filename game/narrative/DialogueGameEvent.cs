namespace WrackleGame;

public sealed class DialogueGameEvent(GameEventType eventType) : GameEvent(eventType)
{
    /// <summary>The talk goes on with another dialogue.</summary>
    public bool IsToBeContinued { get; init; }
}
