namespace WrackleGame;

/// <summary>Only the bars of a building's tanks. It has no id, so it shows only where its host asks it by name.</summary>
public sealed class LiquidPanel : UiElement, IBuildablePanelElement
{
    [Authored] InventoryCapacityBar[] _capacityBars = [];

    public BuildablePanelElementId Id => BuildablePanelElementId.None;

    public bool Activate(Buildable buildable, bool finished)
    {
        if (!finished || !buildable.Properties.ReturnShowElement(this, true)) return false;
        foreach (var bar in _capacityBars) bar.Initialize(buildable.Inventory);
        SceneObject.SetActive(true);
        return true;
    }

    public void Deactivate() => SceneObject.SetActive(false);
}
