namespace WrackleGame;

/// <summary>Opens the page of a building's panel that names its cables and cuts them.</summary>
public sealed class BuildableActionCables : BuildableAction
{
    [Authored] ActionData _data;

    public override bool IsEnabled => Connector?.HasConnections() == true;

    protected override ActionData Look => _data;

    [OnlyAlive] EnergyGridConnector? Connector => Selectable.OrNull()?.Get<EnergyGridConnector>().OrNull();

    public override void Trigger()
    {
        Connector?.SelectOwner();
        if (GameManager.UIManager!.TryGetPanel(PanelID.BuildablePanel, out var panel))
            panel.GetInChildren<PanelTabContainer>()?.OpenPageWith<EnergyGridConnectionPanel>();
    }
}
