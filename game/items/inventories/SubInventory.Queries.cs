using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Finding and counting. Counts walk the slots, never the items.</summary>
public partial class SubInventory
{
    public bool TryReturnSlot(ItemProperties itemProperties, [NotNullWhen(true)] out IInventorySlot? slot)
    {
        for (var i = 0; i < _slots.Count; i++)
            if ((slot = _slots[i]).ItemProperties == itemProperties) return true;
        slot = null;
        return false;
    }

    public bool ContainsSlotForItem(Item item) => TryReturnSlot(item.Properties, out _);

    /// <summary>A free item of the kind; nothing is taken.</summary>
    public Item? ReturnItemFromProperties(ItemProperties itemProperties) =>
        TryReturnSlot(itemProperties, out var slot) ? slot.PeekItem() : null;

    /// <summary>None also when the first kind that is here has only reserved items.</summary>
    public virtual Item? PeekAtFirstItem() => _slots.Find(static slot => !slot.IsEmpty)?.PeekItem();

    /// <summary>True when the kind is here; the item is none when all of them are reserved.</summary>
    public bool TryReturnItem(ItemProperties itemProperties, out Item? item) =>
        TryPeek(_slots.Find(slot => !slot.IsEmpty && slot.ItemProperties == itemProperties), out item);

    /// <inheritdoc cref="TryReturnItem"/>
    public bool TryReturnItemContainingTag(Item.Tags tag, out Item? item) =>
        TryPeek(_slots.Find(slot => !slot.IsEmpty && slot.ItemProperties.HasAllTags(tag)), out item);

    public bool ReturnFirstAvailableItem([NotNullWhen(true)] out Item? item, IInventorySpaceLimiter? limiter = null)
    {
        foreach (var slot in _slots)
            if (slot.TryReturnFirstAvailableItem(out item, limiter)) return true;
        item = null;
        return false;
    }

    public List<Item> ReturnAllItems(List<Item>? listToPopulate = null, bool includeReserved = true) =>
        ReturnItemsWithTags(Item.Tags.None, listToPopulate, includeReserved);

    /// <summary>Of the kinds that carry all of the tags.</summary>
    public List<Item> ReturnItemsWithTags(Item.Tags tags, List<Item>? listToPopulate = null, bool includeReserved = true)
    {
        listToPopulate ??= new(Count);
        foreach (var slot in _slots)
            if (slot.ItemProperties.HasAllTags(tags)) slot.PopulateItemList(listToPopulate, includeReserved);
        return listToPopulate;
    }

    /// <summary>Free ones. False for a kind that was never here, also for an amount of 0.</summary>
    public bool ReturnContainsItems(ItemProperties itemProperties, int amount) =>
        TryReturnSlot(itemProperties, out _) && ReturnItemCount(itemProperties) >= amount;

    public bool ReturnContainsItems(IEnumerable<CountedItemProperty> countedItems) =>
        countedItems.All(counted => ReturnContainsItems(counted.ItemProperties, counted.Amount));

    public int ReturnItemCount(bool includeReserved = false) =>
        includeReserved ? Count : CountWhere(0, static (_, _) => true, includeReserved: false);

    public int ReturnItemCount(ItemProperties itemProperties, bool includeReserved = false)
    {
        var count = 0;
        foreach (var slot in _slots)
            if (slot.ItemProperties == itemProperties) count += CountOf(slot, includeReserved);
        return count;
    }

    /// <summary>Of the kinds that carry any of the tags.</summary>
    public int ReturnItemContainingTagCount(Item.Tags tags, bool includeReserved = false) =>
        CountWhere(tags, static (kind, wanted) => kind.HasAnyTag(wanted), includeReserved);

    /// <summary>Free items of the kinds that have exactly these tags.</summary>
    public int ReturnItemMatchingTagsCount(Item.Tags tags) =>
        CountWhere(tags, static (kind, wanted) => kind.Tags == wanted, includeReserved: false);

    public float ReturnCalories(ItemProperties itemProperties, bool includeReserved = false) =>
        itemProperties.Calories * ReturnItemCount(itemProperties, includeReserved);

    public float ReturnItemContainingTagNutritionalValue(Item.Tags tags, bool includeReserved = false)
    {
        var value = 0f;
        foreach (var slot in _slots)
            if (slot.ItemProperties.HasAnyTag(tags))
                value += slot.ItemProperties.NutritionalValue * CountOf(slot, includeReserved);
        return value;
    }

    /// <summary>Added up anew, without the rounding that <see cref="Weight"/> gathers.</summary>
    public float ReturnWeight()
    {
        var weight = 0f;
        foreach (var slot in _slots) weight += slot.ItemProperties.Weight * slot.Count;
        return weight;
    }

    public CountedItemProperty[] ReturnAsCounteItemPropertyArray() =>
        [.. _slots.Select(slot => new CountedItemProperty(slot.ItemProperties, slot.Count))];

    /// <summary>Sets each amount to the free items of its kind.</summary>
    public void PopulateCountedItemPropertyArray(CountedItemProperty[] countedItems)
    {
        if (countedItems is null) throw new NotSupportedException("The counted item property array cannot be null");
        foreach (var counted in countedItems) counted.Amount = ReturnItemCount(counted.ItemProperties);
    }

    public string ReturnFormattedInventorySlotList() =>
        string.Concat(_slots.Select(slot => $"{slot.ItemProperties.Name} ({slot.Count}/{slot.Capacity}).\n"));

    int CountWhere(Item.Tags tags, Func<ItemProperties, Item.Tags, bool> matches, bool includeReserved)
    {
        var count = 0;
        foreach (var slot in _slots)
            if (matches(slot.ItemProperties, tags)) count += CountOf(slot, includeReserved);
        return count;
    }

    static int CountOf(IInventorySlot slot, bool includeReserved) => includeReserved ? slot.Count : slot.UnreservedCount;

    static bool TryPeek(IInventorySlot? slot, out Item? item)
    {
        item = slot?.PeekItem();
        return slot is not null;
    }
}
