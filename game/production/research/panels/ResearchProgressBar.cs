/*
 * Shows the current research's progress against its cost as segments. While enabled it listens to
 * the four events in Changes, each of which leads to ShowProgress.
 */
namespace WrackleGame;

/// <summary>A piece for each point that the current research costs; none while there is no research.</summary>
public sealed class ResearchProgressBar : SceneBehaviour
{
    static readonly GameEventType[] Changes =
    [
        GameEventType.ResearchStarted, GameEventType.ResearchProgressPointsUpdated, GameEventType.ResearchFinished,
        GameEventType.ResearchCancelled,
    ];

    [Authored] ImageSegmentBar _bar = null!;

    protected override void OnEnabled()
    {
        foreach (var type in Changes) GameEventDispatcher.AddListener(type, ShowProgress);
        // Events raised while it was disabled went unheard, so it catches up here.
        ShowProgress(null);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Changes) GameEventDispatcher.RemoveListener(type, ShowProgress);
    }

    void ShowProgress(GameEvent? gameEvent)
    {
        // Without a player community the bar keeps its last value.
        if (Community.PlayerCommunity?.Research is { } research) _bar.SetValue(research.CurrentProgress, research.CurrentCost);
    }
}
