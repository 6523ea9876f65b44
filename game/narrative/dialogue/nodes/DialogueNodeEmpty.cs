/*
 * A step without text of its own. Hiding the box takes precedence over progressing, which waits
 * for the final update so that entering is finished first.
 */
namespace WrackleGame;

public sealed class DialogueNodeEmpty(DialogueNodeEmptyProperties properties)
    : DialogueNode<DialogueNodeEmptyProperties>(properties)
{
    public override void EnterNode(DialoguePanel panel, Dialogue dialogue)
    {
        base.EnterNode(panel, dialogue);
        if (Properties.HideDialoguePanel) panel.Hide();
        else if (Properties.ProgressDialogue) FinalUpdate.RegisterOneShot(ProgressDialogue);
    }
}
