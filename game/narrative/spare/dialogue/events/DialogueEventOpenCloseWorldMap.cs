/*
 * Opens or closes the world map; an opening stays wanted until its dialogue is over, or without
 * limit if there is none.
 */
namespace WrackleGame;

public sealed class DialogueEventOpenCloseWorldMap : IDialogueEvent
{
    [Authored] bool _open = true;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (_open) WorldMapManager.WorldMap?.OpenInTime(isWanted: () => dialogue?.IsDialogueOver() != true);
        else WorldMapManager.WorldMap?.Close();
    }
}
