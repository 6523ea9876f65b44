namespace WrackleGame;

/// <summary>Below the ring: what an upgrade costs and a salvage brings.</summary>
public sealed partial class RadialMenu
{
    [Authored] SceneObject _details = null!;
    [Authored] Label _upgradeName = null!;
    [Authored] BuildablePropertiesBar _stats = null!;
    [Authored] ChildBehaviourCache<BuildableTooltipItemSlot> _resourceSlots = new();

    public void SetUpgradeInfo(Buildable buildable, bool upgradeResources)
    {
        var definition = buildable.Properties;
        ShowDetails(hasStats: true);
        _upgradeName.Text = definition.Upgrade?.Name ?? "";
        if (definition.Upgrade is { } upgrade) _description.Text = upgrade.GetDescription();
        _stats.InitializeForPlacing(definition);
        BuildableTooltipItemSlot.Fill(_resourceSlots, definition.ReturnTooltipRequiredResources(upgradeResources));
    }

    public void SetDeconstructInfo(Buildable buildable)
    {
        _resourceSlots.Reset();
        foreach (var counted in buildable.Inventory.ReturnInventoryCount(
            SubInventoryType.Composition).ReturnNonZeroCountedItems())
            _resourceSlots.Get(active: true)
                .Initialize(counted.ItemProperties, counted.ReturnCount(InventoryAuditor.CountType.All), showCounter: true);
        _resourceSlots.Trim();
        if (_resourceSlots.Count > 0) ShowDetails(hasStats: false);
    }

    public void ClearBuildable() => _details.SetActive(false);

    void ShowDetails(bool hasStats)
    {
        _details.SetActive(true);
        _upgradeName.SceneObject.SetActive(hasStats);
        _stats.SceneObject.SetActive(hasStats);
    }
}
