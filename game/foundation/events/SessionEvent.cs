/*
 * Pairs a SessionEventType with the dispatcher call that sends it.
 */
namespace WrackleGame;

public class SessionEvent(SessionEventType eventType) : EventBase<SessionEventType>(eventType)
{
    public override void DispatchEvent() => GameEventDispatcher.Dispatch(this);
}
