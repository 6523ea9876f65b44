/*
 * Dispatches one authored game event by its type alone, also in a repeated talk unless
 * `_shouldTriggerOnDialogueRepeat` is cleared.
 */
namespace WrackleGame;

public sealed class DialogueEventGameEvent : IDialogueEvent
{
    [Authored] GameEventType _gameEventType;
    [Authored] bool _shouldTriggerOnDialogueRepeat = true;

    public bool ShouldTriggerOnDialogueRepeat => _shouldTriggerOnDialogueRepeat;

    public void TriggerEvent(Dialogue? dialogue) => GameEventDispatcher.Dispatch(_gameEventType);
}
