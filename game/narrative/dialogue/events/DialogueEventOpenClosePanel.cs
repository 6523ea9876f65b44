/*
 * Opens or closes one authored panel, and does nothing as long as there is no UI manager.
 */
namespace WrackleGame;

public sealed class DialogueEventOpenClosePanel : IDialogueEvent
{
    [Authored] bool _open = true;
    [Authored] PanelID _panelID = PanelID.None;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (_open) GameManager.UIManager?.DisplayPanel(_panelID);
        else GameManager.UIManager?.ClosePanel(_panelID);
    }
}
