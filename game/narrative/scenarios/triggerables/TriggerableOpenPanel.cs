namespace WrackleGame;

/// <summary>An offer that comes by itself: it is over when the player is at another window, which it would cover.</summary>
public sealed class TriggerableOpenPanel : ScenarioTriggerableBase
{
    [Authored] PanelID _panelId;

    protected override object Subject => _panelId;

    protected override bool Trigger(AgentDescriptor? actor) =>
        UIManager.HasPanelInUse || GameManager.UIManager?.DisplayPanel(_panelId) == true;
}
