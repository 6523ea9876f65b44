/*
 * Offers the player answers and leads the talk into the branch of the one chosen. `EnterNode`
 * shows the buttons, `Choose` stores an index and progresses, and `ExitNode` forgets it, so
 * `Branches` has to be read before that.
 */
namespace WrackleGame;

public sealed class DialogueNodePlayerChoices(DialogueNodePlayerChoicesProperties properties)
    : DialogueNode<DialogueNodePlayerChoicesProperties>(properties)
{
    /// <summary>
    /// -1 until an answer is chosen. With 1, `Branches` shrinks to the branch of the second choice.
    /// </summary>
    int _playerChoiceIndex = -1;

    public override IReadOnlyList<DialogueNodeProperties?> Branches =>
        _playerChoiceIndex < 0 ? base.Branches : [Properties.Choices[_playerChoiceIndex].Branch];

    public override void EnterNode(DialoguePanel panel, Dialogue dialogue)
    {
        base.EnterNode(panel, dialogue);
        if (!panel.IsShown) DialogueGameEvent.DispatchDialogueResumeRequest(dialogue);
        panel.DisplayPlayerChoiceButtons(Properties.Choices, this);
        // Whoever presses on through the talk has read neither the question nor the answer that is selected now.
        EventSystem.SpendPress();
    }

    public override void ExitNode(DialoguePanel panel, Dialogue dialogue)
    {
        base.ExitNode(panel, dialogue);
        _playerChoiceIndex = -1;
        panel.ClearPlayerChoiceButtons();
    }

    /// <summary>
    /// An answer is needed even in a repeat, which would otherwise pass the conditions.
    /// </summary>
    public override bool CanExitNode(bool isInRepeat) => _playerChoiceIndex >= 0 && base.CanExitNode(isInRepeat);

    public void Choose(int choiceIndex)
    {
        _playerChoiceIndex = choiceIndex;
        ProgressDialogue();
    }
}
