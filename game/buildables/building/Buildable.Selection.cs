/*
 * Answers the pointer: tooltip, selection, panel and the events that go with them.
 * InitializeSelectionLinks connects the clickable children to these handlers. Links with a
 * QuickConnecting component get the variants that stay silent while a cable can be started there,
 * and otherwise pass on to the ordinary handlers.
 */
namespace WrackleGame;

/// <summary>Pointing at the building and clicking it.</summary>
public sealed partial class Buildable
{
    public ObjectType ObjectType => ObjectType.Buildable;
    public PanelID PanelID => PanelID.BuildablePanel;

    // Then a click on the connection point starts a cable instead.
    bool CanQuickConnect =>
        TryReturnBuildableExtendable<EnergyGridBuildableComponent>(out var connector) && connector.CanConnect();

    public string GetTooltip(TooltipBuilder tooltipBuilder) => StatusHolder.Describe(Name, _properties.Role.Text);

    public void OnShowTooltip() => TooltipPanel.ShowTooltip(this, delayed: true);

    public void OnSelected(bool playSelectionSound)
    {
        // The sound is optional because Remove hands the selection to an upgrade without it.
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

    /// <summary>
    /// Runs after InitializeVisual, so that links inside a freshly spawned visual are found too.
    /// </summary>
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
        // CanQuickConnect is asked anew each time, so the point acts as an ordinary link whenever
        // the connector cannot connect.
        if (!CanQuickConnect) OnShowTooltip();
    }

    void OnQuickConnectSelected(bool playSelectionSound)
    {
        // Selecting through the connection point makes no selection sound, whatever the caller
        // asks for.
        if (!CanQuickConnect) OnSelected(playSelectionSound: false);
    }

    void OnQuickConnectDeselected()
    {
        if (!CanQuickConnect) OnDeselected();
    }
}
