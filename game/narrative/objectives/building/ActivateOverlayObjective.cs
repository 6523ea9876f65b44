namespace WrackleGame;

/// <summary>Switch an overlay on while this objective is shown.</summary>
public sealed class ActivateOverlayObjective : QuestObjectiveBase
{
    [Authored] Overlays.Type _overlay;

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (active) CompleteOn<OverlayEvent>(GameEventType.OverlayUpdate, news => news.OverlayType == _overlay);
        else Uninitialize();
    }
}
