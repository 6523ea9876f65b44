/*
 * Checks its unlockable once at the start and again whenever something is unlocked.
 */
namespace WrackleGame;

/// <summary>A button that works once something is unlocked.</summary>
public sealed class UIInteractableUnlockableRequirement : UIInteractableRequirementBase
{
    [Authored] Unlockable _unlockable = null!;

    protected override bool ReturnIsMet() => UnlockableManager.IsUnlocked(_unlockable);

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.UnlockableUnlocked, Check);
        // The event only tells of unlocks still to come, so what was unlocked earlier is found
        // here.
        Check();
    }
}
