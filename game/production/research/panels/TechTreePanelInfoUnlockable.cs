namespace WrackleGame;

/// <summary>In the box beside the tech tree, one thing that the node grants, and what it will cost to build.</summary>
public sealed class TechTreePanelInfoUnlockable : UiElement
{
    [Authored] Image _background = null!;
    [Authored] Image _icon = null!;
    [Authored] Label _title = null!;
    [Authored] Label _description = null!;
    [Authored] BuildablePropertiesBar _properties = null!;
    [Authored] ChildBehaviourCache<InventoryPanelItemSlot> _costs = new();
    [Authored] BoxStyle _buildingStyle = null!, _moduleStyle = null!, _decorationStyle = null!;

    public void Initialize(ResearchUnlockable unlockable)
    {
        (_icon.Sprite, _title.Text, _description.Text) =
            (unlockable.GetIcon(), unlockable.GetName(), unlockable.GetDescription());
        _background.Style = ReturnStyle(unlockable);
        if (unlockable is BuildableProperties building) _properties.Initialize(building);
        else _properties.SceneObject.SetActive(false);
        _costs.Reset(activateParent: true);
        foreach (var cost in (unlockable as PlaceableProperties)?.RequiredResources ?? [])
            _costs.Get(active: true).Initialize(cost.ItemProperties, cost.Amount, showCounter: true);
        _costs.Trim();
        if (_costs.Count == 0) _costs.DeactivateParent();
    }

    BoxStyle ReturnStyle(ResearchUnlockable unlockable) => unlockable switch
    {
        ResearchUnlockableGroup { Unlockables: [var first, ..] } => ReturnStyle(first),
        ModuleProperties => _moduleStyle,
        DecorationProperties => _decorationStyle,
        _ => _buildingStyle,
    };
}
