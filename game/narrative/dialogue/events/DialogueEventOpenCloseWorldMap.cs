namespace WrackleGame;

public sealed class DialogueEventOpenCloseWorldMap : IDialogueEvent
{
    [Authored] bool _open = true;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (_open) WorldMapManager.WorldMap?.OpenToShow();
        else WorldMapManager.WorldMap?.Close();
    }
}
