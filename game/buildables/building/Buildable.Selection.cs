namespace WrackleGame;

/// <summary>Pointing at the building and clicking it.</summary>
public sealed partial class Buildable
{
    public ObjectType ObjectType => ObjectType.Buildable;
    public PanelID PanelID => PanelID.BuildablePanel;

    // Then a click on the connection point starts a cable instead.
    bool CanQuickConnect =>
        TryReturnBuildableExtendable<EnergyGridBuildableComponent>(out var connector) && connector.CanConnect();

    public string GetTooltip(TooltipBuilder tooltipBuilder) =>
        string.Join('\n', DescribeNews().Prepend(_properties.Role.Text).Prepend(Name).Where(line => line != ""));

    /// <summary>What the sign above it means, or else what it waits for. Nothing while it is at work.</summary>
    public IEnumerable<string> DescribeNews()
    {
        using var alerts = ListPool<PlaceableAlertProperties>.Get();
        PopulateSigns(alerts, PlaceableAlertProperties.AlertType.Major);
        if (alerts.Count == 0) PopulateNews(alerts);
        else if (alerts.Contains(Shared.ErrorItemsMissingProperties))
        {
            // Another order may only wait for a higher limit.
            alerts.Clear();
            PopulateMalfunctions(alerts, PlaceableAlertProperties.AlertType.Minor);
        }
        var reasons = alerts.Distinct().ToList();
        return reasons.Select(alert => Tell(alert, withTopic: reasons.Count > 1));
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

    string Tell(PlaceableAlertProperties alert, bool withTopic)
    {
        var topic = withTopic ? ReturnExtendable<Producer>()?.ReturnTopic(alert) : null;
        return (topic is null ? "" : $"{topic}: ") + TextManager.ReplaceVariables(alert.Summary.Text, this);
    }

    /// <summary>What its panel would say first, unless all is as usual.</summary>
    void PopulateNews(List<PlaceableAlertProperties> alerts)
    {
        if (Status is not { } status || status == Shared.StatusWorkingProperties) return;
        // A building site isn't blamed for the small faults of the building that it will be.
        if (!IsInConstruction()) PopulateMalfunctions(alerts, PlaceableAlertProperties.AlertType.Minor);
        if (alerts.Count == 0 && status != Shared.StatusIdleProperties) alerts.Add(status);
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
