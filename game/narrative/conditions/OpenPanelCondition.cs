namespace WrackleGame;

public sealed class OpenPanelCondition : IScenarioTriggerableCondition
{
    [Authored] PanelID _panelID;

    /// <summary>What the building panel must show.</summary>
    [Authored] BuildableProperties? _buildableProperties;

    public bool IsMet()
    {
        var container = GameManager.UIManager?.OpenPanels.Find(open => open.ID == _panelID);
        if (!container.Exists()) return false;
        if (_panelID != PanelID.BuildablePanel) return true;
        return container.OpenPanel is BuildablePanel panel && panel.Buildable.OrNull()?.Properties == _buildableProperties;
    }
}
