/*
 * Asks the UI manager for the authored panel and reports success only if DisplayPanel returns
 * true, so without a UI manager the result is false.
 */
namespace WrackleGame;

public sealed class TriggerableOpenPanel : ScenarioTriggerableBase
{
    [Authored] PanelID _panelId;

    protected override object Subject => _panelId;

    protected override bool Trigger(AgentDescriptor? actor) => GameManager.UIManager?.DisplayPanel(_panelId) == true;
}
