namespace WrackleGame;

/// <summary>The items that came by one way in a day, a slot for each kind.</summary>
public sealed class DailyReportResourcesSlots : UiElement
{
    [Authored] ChildBehaviourCache<InventoryPanelItemSlot> _prefab = null!;
    [Authored] SceneObject _emptyNotice = null!;

    public void UpdateItems(Dictionary<ItemProperties, int> items)
    {
        _prefab.Reset(activateParent: true);
        foreach (var (kind, count) in items) _prefab.Get(active: true).Initialize(kind, count, showCounter: true);
        _prefab.Trim();
        _emptyNotice.SetActive(items.Count == 0);
    }
}
