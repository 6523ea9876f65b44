namespace WrackleGame;

public sealed class DialogueEventOpenCloseWorldMap : IDialogueEvent
{
    [Authored] bool _open = true;

    public void TriggerEvent(Dialogue? dialogue)
    {
        // Whoever is building looks at it when he is done.
        if (_open && WorldMapManager.CanOpenMap) WorldMapManager.WorldMap?.OpenToShow();
        else if (!_open) WorldMapManager.WorldMap?.Close();
    }
}
