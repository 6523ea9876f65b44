namespace WrackleGame;

/// <summary>The town's name, painted on its heart.</summary>
public sealed class ShipName : Component
{
    [Authored] Label _text = null!;

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.GameStart, SetName);
        GameEventDispatcher.AddListener(GameEventType.NewGameStart, SetName);
        SetName(null);
    }

    void SetName(GameEvent? gameEvent) => _text.Text = Community.PlayerCommunity?.Name ?? "";
}
