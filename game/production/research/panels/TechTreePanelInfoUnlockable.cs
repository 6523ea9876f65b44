/*
 * Fills one entry of the tech tree's info box from an unlockable: icon, texts, style, properties,
 * build menu tab and costs. TechTreePanelInfo calls Initialize on cached entries at each refresh,
 * so every part is set or hidden anew and nothing of a previous unlockable remains.
 */
namespace WrackleGame;

/// <summary>In the box beside the tech tree, one thing that the node grants, and what it will cost to build.</summary>
public sealed class TechTreePanelInfoUnlockable : UiElement
{
    [Authored] Image _background = null!;
    [Authored] Image _icon = null!;
    [Authored] Label _title = null!;
    [Authored] Label _description = null!;
    /// <summary>Under which tab of the build menu it will be found.</summary>
    [Authored] Label _whereText = null!;
    /// <summary>With %CATEGORY%.</summary>
    [Authored] TermRef _where;
    [Authored] BuildablePropertiesBar _properties = null!;
    [Authored] ChildBehaviourCache<InventoryPanelItemSlot> _costs = new();
    [Authored] BoxStyle _buildingStyle = null!, _moduleStyle = null!, _decorationStyle = null!;

    public void Initialize(ResearchUnlockable unlockable)
    {
        (_icon.Sprite, _title.Text, _description.Text) =
            (unlockable.GetIcon(), unlockable.GetName(), unlockable.GetDescription());
        _background.Style = ReturnStyle(unlockable);
        // Anything but a building shows only added weight, which is 0 unless it is a module.
        if (unlockable is BuildableProperties building) _properties.Initialize(building);
        else _properties.ShowAddedWeight((unlockable as ModuleProperties)?.Weight ?? 0);
        // A building without ShowToggle gets no tab, which hides the line about where to find it.
        var tab = unlockable is BuildableProperties { ShowToggle: true } listed ? listed.Category : null;
        _whereText.SceneObject.SetActive(tab is not null);
        _whereText.Text = _where.Text.Replace("%CATEGORY%", tab?.Name.Text);
        _costs.Reset(activateParent: true);
        foreach (var cost in ReturnCosts(unlockable))
            _costs.Get(active: true).Initialize(cost.ItemProperties, cost.Amount, showCounter: true);
        _costs.Trim();
        // Counted after the trim; without costs the parent that Reset activated is hidden again.
        if (_costs.Count == 0) _costs.DeactivateParent();
    }

    /// <summary>
    /// A module whose cost varies from place to place lists none, as no single price would hold.
    /// </summary>
    static IReadOnlyList<CountedItemProperty> ReturnCosts(ResearchUnlockable unlockable) => unlockable switch
    {
        PlaceableProperties placeable => placeable.RequiredResources,
        ModuleProperties { CostsTheSameEverywhere: true } module => module.BaseCost,
        _ => [],
    };

    /// <summary>
    /// A group looks like its first member, found by recursion: one that begins with a decoration
    /// gets the decoration style. An empty group falls through to the building style.
    /// </summary>
    BoxStyle ReturnStyle(ResearchUnlockable unlockable) => unlockable switch
    {
        ResearchUnlockableGroup { Unlockables: [var first, ..] } => ReturnStyle(first),
        ModuleProperties => _moduleStyle,
        DecorationProperties => _decorationStyle,
        _ => _buildingStyle,
    };
}
