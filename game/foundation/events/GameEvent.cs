namespace WrackleGame;

/// <summary>Something that happened in the game. Listeners must not keep it: many are used again.</summary>
public class GameEvent(GameEventType eventType) : EventBase<GameEventType>(eventType)
{
    public override void DispatchEvent() => GameEventDispatcher.Dispatch(this);

    public static void Dispatch(GameEventType eventType) => new GameEvent(eventType).Dispatch();
}
