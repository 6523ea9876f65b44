namespace WrackleGame;

/// <summary>Shows the lookout of the town's region on the chart.</summary>
public sealed class TriggerableScoutTowerReveal : ScenarioTriggerableBase
{
    [Authored] DialogueTrigger? _prePanDialogue, _postPanDialogue;

    protected override bool Trigger(AgentDescriptor? actor)
    {
        if (!WorldManager.TryReturnCurrentRegion(out var region) || !region.TryReturnScoutingLandmark(out var lookout))
            return false;
        RevealSpawnerEvent.Dispatch(lookout, _prePanDialogue, _postPanDialogue);
        return true;
    }
}
