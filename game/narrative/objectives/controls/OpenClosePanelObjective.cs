/*
 * Completes on the first opening or closing event whose panel has the authored ID. The current
 * state is not looked at, so a panel that is already open must be closed and opened again.
 */
namespace WrackleGame;

/// <summary>Waits for a panel's next opening or closing, however it stands now.</summary>
public sealed class OpenClosePanelObjective : QuestObjectiveBase
{
    [Authored] PanelID _panelID = PanelID.None;
    [Authored] bool _needsOpen = true;

    public override void Initialize() =>
        CompleteOn<PanelEvent>(_needsOpen ? GameEventType.PanelOpened : GameEventType.PanelClosed,
            news => news.Panel.ID == _panelID);

    public override string GetNonLocalizedDescription() => $"{(_needsOpen ? "Open" : "Close")} panel: {_panelID}";

    public override string? GetParameterValue(string name) => name == "PANEL" ? $"{_panelID}" : base.GetParameterValue(name);
}
