/*
 * Opens an authored pop-up, as an input or a plain dialog, and goes on in the talk when it closes.
 * If there is no pop-up instance or it refuses to open, no closing would ever come, so the node
 * logs that and progresses at once.
 */
namespace WrackleGame;

public sealed class DialogueNodeDialogPopUp(DialogueNodeDialogPopUpProperties properties)
    : DialogueNode<DialogueNodeDialogPopUpProperties>(properties)
{
    public override void EnterNode(DialoguePanel panel, Dialogue dialogue)
    {
        base.EnterNode(panel, dialogue);
        if (Properties.HideDialoguePanel) panel.Hide();
        if (PopUpDialog.Instance is { } popUp && TryOpen(popUp)) popUp.OnPopUpClosed += ProgressDialogue;
        else
        {
            Log.Error($"Failed to open popup {Properties.PopUpProperties} for some reason :(", dialogue.DialogueProperties);
            ProgressDialogue();
        }
    }

    bool TryOpen(PopUpDialog popUp) => Properties.IsInputDialog
        ? popUp.TryPopUpInput(Properties.PopUpProperties, "")
        : popUp.TryOpenPopUpDialog(Properties.PopUpProperties);
}
