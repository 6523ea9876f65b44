namespace WrackleGame;

/// <summary>The chart closes in on the place where the voyage ends, and stays there.</summary>
public sealed class DialogueEventShowLandfall : IDialogueEvent
{
    public void TriggerEvent(Dialogue? dialogue)
    {
        if (WorldManager.TryReturnCurrentRegion(out var region) && region.WorldTile is { IsEndTile: true, Landmarks: [var last, ..] })
            WorldMapManager.WorldMap?.ShowLandfall(last);
    }
}
