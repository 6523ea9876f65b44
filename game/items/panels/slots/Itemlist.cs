namespace WrackleGame;

/// <summary>A row of slots that its owner fills from the first on, hiding what is left over.</summary>
public sealed class Itemlist : UiElement
{
    [Authored] InventoryPanelItemSlot _itemSlotPrefab = null!;

    readonly List<InventoryPanelItemSlot> _itemSlots = [];

    /// <summary>A count below 0 shows none.</summary>
    public void AddItemSlotAtIndex(int index, ItemProperties itemProperties, int count)
    {
        if (index >= _itemSlots.Count) _itemSlots.Add(_itemSlotPrefab.Instantiate(Transform));
        _itemSlots.GetValueClamped(index).Initialize(itemProperties, count, showCounter: count >= 0);
    }

    /// <summary>False when one of the slots that were filled so far shows the kind.</summary>
    public bool TryAddUniqueItemSlot(int uniqueItemCount, ItemProperties itemProperties)
    {
        if (_itemSlots.Take(uniqueItemCount).Any(slot => slot.ItemProperties == itemProperties)) return false;
        AddItemSlotAtIndex(uniqueItemCount, itemProperties, -1);
        return true;
    }

    public void DeactivateItemSlots(int startingIndex = 0)
    {
        foreach (var slot in _itemSlots.Skip(startingIndex)) slot.SceneObject.SetActive(false);
    }
}
