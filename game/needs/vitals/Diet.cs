using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What a drifter may eat or drink, and the item set aside for it while the rations are handed out.</summary>
public sealed class Diet(Vital vital, Item.Tags tags, ProjectProperties? consumeProjectProperties)
{
    public sealed class Entry(ItemProperties itemProperties)
    {
        public ItemProperties ItemProperties => itemProperties;

        /// <summary>None forbids the kind.</summary>
        public AssignmentPriority Priority { get; set; } = AssignmentPriority.Lowest;
    }

    Item? _itemToConsume;

    /// <summary>In the order of the catalogue.</summary>
    public IReadOnlyList<Entry> Entries { get; } =
        [.. GameSettings.Instance!.ItemSettings.ReturnItemPropertiesWithTag(tags).Select(kind => new Entry(kind))];

    public ProjectProperties? ConsumeProjectProperties => consumeProjectProperties;
    public ItemProperties? LastReservedItemToConsume { get; private set; }
    public bool HasItemToConsume => _itemToConsume is not null;

    CommunityInventory? Stock => vital.Agent.Community?.Inventory;

    public int GetConsumableCount() => Stock?.ReturnCount(tags, includeReserved: false) ?? 0;

    /// <summary>Of the kinds with at least that priority, the last one in stock.</summary>
    public bool TryReserveItemToConsume(AssignmentPriority priority)
    {
        for (var i = Entries.Count - 1; i >= 0 && Stock is { } stock; i--)
        {
            if (Entries[i].Priority < priority || !stock.TryReserveItem(Entries[i].ItemProperties, out _itemToConsume)) continue;
            LastReservedItemToConsume = Entries[i].ItemProperties;
            return true;
        }
        return false;
    }

    /// <summary>The item stays reserved, now for the caller.</summary>
    public bool TryReturnAndClearItemToConsume([NotNullWhen(true)] out Item? item)
    {
        (item, _itemToConsume) = (_itemToConsume, null);
        return item is not null;
    }

    public void UnreserveAndClearItemToConsume()
    {
        if (TryReturnAndClearItemToConsume(out var item)) item.CancelReservation();
    }

    public void ClearLastReservedItemToCosume() => LastReservedItemToConsume = null;
}
