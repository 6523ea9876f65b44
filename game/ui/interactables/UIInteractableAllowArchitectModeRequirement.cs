/*
 * Asks UIManager whenever the blockers change; the base class raises ChangedEvent only if the
 * answer differs.
 */
namespace WrackleGame;

/// <summary>Nothing on the screen forbids the architect's mode.</summary>
public sealed class UIInteractableAllowArchitectModeRequirement : UIInteractableRequirementBase
{
    protected override bool ReturnIsMet() => UIManager.AllowArchitectMode;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.UIBlockersUpdated, Check);
        // Changes made while it was disabled went unheard.
        Check();
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.UIBlockersUpdated, Check);
}
