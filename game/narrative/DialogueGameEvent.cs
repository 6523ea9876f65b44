/*
 * Carries a dialogue's source along with the event, so that listeners to a start request know whom
 * to ask for the dialogue.
 */
namespace WrackleGame;

public sealed class DialogueGameEvent(GameEventType eventType) : GameEvent(eventType)
{
    /// <summary>The talk goes on with another dialogue.</summary>
    public bool IsToBeContinued { get; init; }

    public IDialogueInteractable? Interactable { get; init; }

    public static void DispatchDialogueStartRequest(IDialogueInteractable interactable) =>
        new DialogueGameEvent(GameEventType.DialogueStartRequest) { Interactable = interactable }.Dispatch();
}
