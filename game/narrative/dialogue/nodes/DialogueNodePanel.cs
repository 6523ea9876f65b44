/*
 * Opens or closes a panel as a step of the talk. After an opening it normally waits for the
 * `PanelClosed` event of that same panel; a closing, or `ProgressDialogueImmediately`, goes
 * straight on.
 */
namespace WrackleGame;

public sealed class DialogueNodePanel(DialogueNodePanelProperties properties)
    : DialogueNode<DialogueNodePanelProperties>(properties)
{
    public override void EnterNode(DialoguePanel panel, Dialogue dialogue)
    {
        base.EnterNode(panel, dialogue);
        var ui = GameManager.UIManager!;
        if (Properties is { HideDialoguePanel: true, ProgressDialogueImmediately: false }) panel.Hide();
        if (Properties.Action == DialogueNodePanelProperties.PanelAction.Close) ui.ClosePanel(Properties.PanelID);
        // A panel that refuses to open would be waited for in vain.
        else if (ui.DisplayPanel(Properties.PanelID) && !Properties.ProgressDialogueImmediately)
        {
            GameEventDispatcher.AddListener(GameEventType.PanelClosed, OnPanelClosed);
            return;
        }
        ProgressDialogue();
    }

    public override void ExitNode(DialoguePanel panel, Dialogue dialogue)
    {
        // Also runs when nothing was waited for. Without it a node already left would go on
        // hearing panels close.
        GameEventDispatcher.RemoveListener(GameEventType.PanelClosed, OnPanelClosed);
        base.ExitNode(panel, dialogue);
    }

    void OnPanelClosed(GameEvent? gameEvent)
    {
        // Other panels may close meanwhile; their events carry another ID and are passed over.
        if (gameEvent is PanelEvent closed && closed.ID == Properties.PanelID) ProgressDialogue();
    }
}
