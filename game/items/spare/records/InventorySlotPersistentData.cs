namespace WrackleGame;

/// <summary>A slot in a save, as a kind and a count: nobody can refer to its items.</summary>
[Serializable]
public sealed class InventorySlotPersistentData(InventorySlot inventorySlot)
{
    public int ItemPropertiesIndex = inventorySlot.IsEmpty ? -1 : inventorySlot.ItemProperties.GetPersistentIndex();
    public int Count = inventorySlot.Count;

    public void Restore(InventorySlot slot)
    {
        if (ItemPropertiesIndex == -1) return;
        if (!PersistenceManager.TryReturnPropertiesReference<ItemProperties>(ItemPropertiesIndex, out var kind))
        {
            Log.Warning("ItemPropertiesIndex is out of bounds. Save game mismatch!");
            return;
        }
        for (var i = 0; i < Count; i++)
            if (!slot.AddItem(new(kind))) Log.Warning("Item could not be added to InventorySlot!");
    }
}
