namespace WrackleGame;

/// <summary>The part of the building panel that shows a boat's captain and load, and sends somebody after one adrift.</summary>
public sealed class BoatPanel : UiElement, IBuildablePanelElement
{
    [Authored] Button _reclaimButton = null!;
    [Authored] Tooltip _reclaimButtonTooltip = null!;
    [Authored] TermRef _reclaimableTooltipText, _unReclaimableTooltipText;
    [Authored] DrifterEntryPanel _drifterEntryPanel = null!;
    [Authored] InventoryView _hold = null!;

    public Boat? Boat { get; private set; }

    public BuildablePanelElementId Id => BuildablePanelElementId.Boat;

    protected override void OnCreated() => _reclaimButton.Clicked.Add(() => Boat.OrNull()?.Reclaim());

    // Whether it can be reclaimed also hangs on where the town is, of which the boat tells nobody.
    protected override void OnLateFrame()
    {
        if (Boat.Exists()) UpdatePanel(Boat);
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        Deactivate();
        if (!finished || !buildable.TryReturnBuildableExtendable<Boat>(out var boat)) return false;
        Boat = boat;
        SceneObject.SetActive(true);
        _hold.Initialize(buildable.Inventory, SubInventoryType.Storage);
        _hold.AllowEject = buildable.Properties.CanEjectFromStorage;
        boat.Navigator.LineRenderer.EnablePathVisuals(true);
        UpdatePanel(boat);
        return true;
    }

    public void Deactivate()
    {
        Boat.OrNull()?.Navigator.LineRenderer.EnablePathVisuals(false);
        Boat = null;
        SceneObject.SetActive(false);
    }

    void UpdatePanel(Boat boat)
    {
        _reclaimButton.SceneObject.SetActive(boat.NeedsReclaiming());
        _reclaimButton.Interactable = boat.CanBeReclaimed();
        _reclaimButtonTooltip.LocalizedText = _reclaimButton.Interactable ? _reclaimableTooltipText : _unReclaimableTooltipText;
        _drifterEntryPanel.UpdateDrifter(boat.Captain);
    }
}
