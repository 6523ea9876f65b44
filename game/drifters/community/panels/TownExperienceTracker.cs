namespace WrackleGame;

/// <summary>Shows how near the town's work has brought it to the next research point.</summary>
public sealed class TownExperienceTracker : SceneBehaviour
{
    [Authored] Image _progressSlider = null!;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.CommunityExperienceUpdated, ShowProgress);
        ShowProgress(null);
    }

    protected override void OnDisabled() =>
        GameEventDispatcher.RemoveListener(GameEventType.CommunityExperienceUpdated, ShowProgress);

    void ShowProgress(GameEvent? gameEvent) =>
        _progressSlider.FillAmount = ExpertiseManager.ResearchPointProgress;
}
