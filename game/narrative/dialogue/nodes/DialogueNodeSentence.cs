/*
 * Puts one sentence into the box. If the box is hidden a resume is requested first, since setting
 * the text doesn't show it.
 */
namespace WrackleGame;

public sealed class DialogueNodeSentence(DialogueNodeSentenceProperties properties)
    : DialogueNode<DialogueNodeSentenceProperties>(properties)
{
    public override void EnterNode(DialoguePanel panel, Dialogue dialogue)
    {
        base.EnterNode(panel, dialogue);
        if (!panel.IsShown) DialogueGameEvent.DispatchDialogueResumeRequest(dialogue);
        panel.SetDialogueText(Properties);
    }
}
