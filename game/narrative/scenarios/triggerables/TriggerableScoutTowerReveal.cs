namespace WrackleGame;

/// <summary>Shows the lookout of the town's region on the chart.</summary>
public sealed class TriggerableScoutTowerReveal : ScenarioTriggerableBase
{
    [Authored] DialogueTrigger? _prePanDialogue, _postPanDialogue;

    public override InterruptedTalk? GetInterruptedTalk() =>
        InterruptedTalk.Of(_prePanDialogue) ?? InterruptedTalk.Of(_postPanDialogue);

    /// <summary>The chart has to pan there again for it.</summary>
    public override void Resume(InterruptedTalk talk) => Trigger(null);

    protected override bool Trigger(AgentDescriptor? actor)
    {
        if (!WorldManager.TryReturnCurrentRegion(out var region) || !region.TryReturnScoutingLandmark(out var lookout))
            return false;
        RevealSpawnerEvent.Dispatch(lookout, _prePanDialogue, _postPanDialogue);
        return true;
    }
}
