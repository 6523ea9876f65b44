namespace WrackleGame;

/// <summary>Pointing at the building and clicking it.</summary>
public sealed partial class Buildable
{
    public ObjectType ObjectType => ObjectType.Buildable;
    public PanelID PanelID => PanelID.BuildablePanel;

    // Then a click on the connection point starts a cable instead.
    bool CanQuickConnect =>
        TryReturnBuildableExtendable<EnergyGridBuildableComponent>(out var connector) && connector.CanConnect();

    /// <summary>What it is, and what its panel would say first, unless all is as usual.</summary>
    public string GetTooltip(TooltipBuilder tooltipBuilder)
    {
        using var report = ListPool<Malfunction>.Get();
        StatusHolder.PopulateReport(report);
        var isAsUsual = Status == Shared.StatusWorkingProperties || Status == Shared.StatusIdleProperties;
        var news = report is [var first, ..] && !(isAsUsual && first.Alert == Status) ? first.Summary : "";
        return string.Join('\n', ((string[])[Name, _properties.Role.Text, news]).Where(line => line != ""));
    }

    public void OnShowTooltip() => TooltipPanel.ShowTooltip(this, delayed: true);

    public void OnSelected(bool playSelectionSound)
    {
        if (playSelectionSound) AudioManager.PlayOneShot(_properties.TonalEventReference_Select, Transform);
        GameManager.UIManager.OrNull()?.DisplayPanel(this);
        BuildableEvent.Dispatch(GameEventType.BuildableSelected, this);
    }

    public void OnDeselected()
    {
        GameManager.UIManager.OrNull()?.ClosePanel(PanelID);
        OutlineRenderer.OrNull()?.ResetHighlightOutline();
        BuildableEvent.Dispatch(GameEventType.BuildableDeselected, this);
    }

    void InitializeSelectionLinks()
    {
        foreach (var link in GetAllInChildren<SelectionLink>())
        {
            link.SetObjectToSelect(SceneObject, ObjectType);
            var isConnectionPoint = link.Get<QuickConnecting>().Exists();
            link.OnShowTooltip.Add(isConnectionPoint ? OnShowQuickConnectTooltip : OnShowTooltip);
            link.OnSelected.Add(isConnectionPoint ? OnQuickConnectSelected : OnSelected);
            link.OnDeselected.Add(isConnectionPoint ? OnQuickConnectDeselected : OnDeselected);
        }
    }

    void OnShowQuickConnectTooltip()
    {
        if (!CanQuickConnect) OnShowTooltip();
    }

    void OnQuickConnectSelected(bool playSelectionSound)
    {
        if (!CanQuickConnect) OnSelected(playSelectionSound: false);
    }

    void OnQuickConnectDeselected()
    {
        if (!CanQuickConnect) OnDeselected();
    }
}
