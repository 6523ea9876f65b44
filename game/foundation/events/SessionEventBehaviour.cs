/*
 * Hooks Dispatch to the Button's click when created, sending the authored type.
 */
namespace WrackleGame;

/// <summary>Its button announces a session event.</summary>
public sealed class SessionEventBehaviour : Component
{
    [Authored] SessionEventType _sessionEventType;

    /// <summary>
    /// Without a Button, only direct calls to Dispatch announce anything.
    /// </summary>
    protected override void OnCreated() => Get<Button>()?.Clicked.Add(Dispatch);

    public void Dispatch() => GameEventDispatcher.Dispatch(_sessionEventType);
}
