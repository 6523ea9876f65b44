using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>An item in a save. Whoever had reserved it restores his own claim.</summary>
[Serializable]
public sealed class ItemPersistentData(Item item) : PersistentReference<Item>(item)
{
    public int PropertiesIndex = item.Properties.GetPersistentIndex();
    public bool IsReserved = item.IsReserved;
    public bool IsSalvageAble = item.IsSalvageAble;

    /// <param name="filterSuperItems">A super item comes back as one of the kinds it stands for.</param>
    /// <param name="item">It lies in no inventory yet.</param>
    public bool TryRestore(bool filterSuperItems, [NotNullWhen(true)] out Item? item)
    {
        item = Make(filterSuperItems);
        if (item is not null) Register(item);
        return item is not null;
    }

    /// <summary>For the older layout, which drops what doesn't fit.</summary>
    public bool TryRestore(
        bool filterSuperItems, Inventory inventory, SubInventoryType subInventoryType, [NotNullWhen(true)] out Item? item)
    {
        item = Make(filterSuperItems) is { } made && inventory.FitsInInventory(made, subInventoryType) ? made : null;
        if (item is not null) Register(item);
        return item is not null;
    }

    public static ItemPersistentData[]? FromItems(List<Item>? items) =>
        items.IsNullOrEmpty() ? null : [.. items.Select(item => new ItemPersistentData(item))];

    /// <summary>Once all items were captured.</summary>
    public static int[]? ToIndices(List<Item>? items) =>
        items.IsNullOrEmpty() ? null : [.. items.Select(item => item.PersistentIndex)];

    /// <summary>Makes the items again, in a borrowed list.</summary>
    public static ListPool<Item>.List? ToItems(ItemPersistentData[]? data)
    {
        if (data.IsNullOrEmpty()) return null;
        var items = ListPool<Item>.Get(data.Length);
        foreach (var record in data)
            if (record.TryRestore(filterSuperItems: true, out var item)) items.Add(item);
        return items;
    }

    /// <summary>Finds restored items by their numbers, in a borrowed list.</summary>
    public static ListPool<Item>.List? ToItems(int[]? indices)
    {
        if (indices is null) return null;
        var items = ListPool<Item>.Get(indices.Length);
        foreach (var index in indices)
            if (TryReturnReference(index, out var item)) items.Add(item);
        return items;
    }

    Item? Make(bool filterSuperItems)
    {
        if (!PersistenceManager.TryReturnPropertiesReference<ItemProperties>(PropertiesIndex, out var kind)) return null;
        return new(filterSuperItems && kind.TryReturnSubItemProperties(out var subKind) ? subKind : kind);
    }

    void Register(Item restored)
    {
        Instance = restored;
        if (IsReserved) restored.Reserve();
        restored.IsSalvageAble = IsSalvageAble;
        Restore();
    }
}
