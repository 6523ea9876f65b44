using System.Collections;

namespace WrackleGame;

/// <summary>Shows the lookout of the town's region on the chart.</summary>
public sealed class TriggerableScoutTowerReveal : ScenarioTriggerableBase
{
    [Authored] DialogueTrigger? _prePanDialogue, _postPanDialogue;

    public override InterruptedTalk? GetInterruptedTalk() =>
        InterruptedTalk.Of(_prePanDialogue) ?? InterruptedTalk.Of(_postPanDialogue);

    public override void Resume(InterruptedTalk talk) => Routines.Start(ShowAgain(), GameManager.WorldManager);

    protected override bool Trigger(AgentDescriptor? actor)
    {
        if (!WorldManager.TryReturnCurrentRegion(out var region) || !region.TryReturnScoutingLandmark(out var lookout))
            return false;
        RevealSpawnerEvent.Dispatch(lookout, _prePanDialogue, _postPanDialogue);
        return true;
    }

    /// <summary>A town that was saved on the open chart has to get into the region first.</summary>
    IEnumerator ShowAgain()
    {
        yield return GameManager.WorldManager?.Arrival;
        Trigger(null);
    }
}
