/*
 * Unlocks one authored unlockable, whichever dialogue it is triggered from.
 */
namespace WrackleGame;

public sealed class DialogueEventUnlockUnlockable : IDialogueEvent
{
    [Authored] Unlockable _unlockable = null!;

    public void TriggerEvent(Dialogue? dialogue) => _unlockable.Unlock();
}
