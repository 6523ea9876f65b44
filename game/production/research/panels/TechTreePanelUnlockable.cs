namespace WrackleGame;

/// <summary>On a node's card, one thing that it grants. A small sign tells modules and upgrades from new buildings.</summary>
public sealed class TechTreePanelUnlockable : TechTreePanelIcon, IIconProvider
{
    [Authored] SceneObject _upgradeIcon = null!;
    [Authored] SceneObject _moduleIcon = null!;
    [Authored] Sprite _unknowIcon = null!;

    public void Initialize(TechTreeNode node, ResearchUnlockable unlockable)
    {
        IIconProvider shown = node.IsUnknown() ? this : unlockable;
        Initialize(shown);
        _upgradeIcon.SetActive(shown is BuildableProperties building && building.ReturnIsUpgarde());
        _moduleIcon.SetActive(shown is ModuleProperties);
    }

    Sprite IIconProvider.GetIcon() => _unknowIcon;

    string ITooltipProvider.GetTooltip(TooltipBuilder tooltipBuilder) => "";

    void IIconProvider.ShowTooltip(SceneObject trigger, bool delayed) { }
}
