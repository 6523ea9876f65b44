/*
 * Passes the town's count of one kind to an item slot. It listens to the inventory only while
 * enabled, and Initialize sets the kind and whether reserved items count.
 */
namespace WrackleGame;

/// <summary>Follows how many of one kind the town has.</summary>
public sealed class CommunityInventoryItemSlot : UiElement
{
    [Authored] InventoryPanelItemSlot _itemSlot = null!;

    ItemProperties? _itemProperties;
    bool _includeReserved;

    protected override void OnEnabled()
    {
        Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Add(UpdateInventory);
        // Catches up on changes that went unheard while the slot was disabled.
        UpdateInventory();
    }

    protected override void OnDisabled() => Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Remove(UpdateInventory);

    public void Initialize(ItemProperties itemProperties, bool includeReserved = false)
    {
        (_itemProperties, _includeReserved) = (itemProperties, includeReserved);
        _itemSlot.Initialize(itemProperties, GetCount(), showCounter: true);
    }

    /// <summary>
    /// Gives 0 without a kind or without a town.
    /// </summary>
    public int GetCount() =>
        _itemProperties is null ? 0 : Community.PlayerCommunity?.Inventory.ReturnCount(_itemProperties, _includeReserved) ?? 0;

    void UpdateInventory()
    {
        if (_itemProperties is not null) _itemSlot.SetCount(GetCount());
    }
}
