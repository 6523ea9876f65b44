namespace WrackleGame;

/// <summary>Shows the town's unspent research points.</summary>
public sealed class ResearchPointCounter : SceneBehaviour
{
    [Authored] Label _text = null!;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.ResearchPointsUpdated, ShowPoints);
        ShowPoints(null);
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.ResearchPointsUpdated, ShowPoints);

    void ShowPoints(GameEvent? gameEvent) => _text.Text = $"{Community.PlayerCommunity?.Research.ResearchPoints ?? 0}";
}
