/*
 * Tallies items by kind, with unreserved and reserved counts kept apart. The counting methods all
 * end in AddCountedItem, which looks the kind up by its id and, at first sight, puts one
 * CountedItem in both the array and CountedItems, so lookup and listing share the same object.
 * Reset sets those objects to 0 instead of dropping them, which lets the tally be reused. Counts
 * pile up until then, so a caller resets, counts and reads before another user of a shared
 * instance does the same.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A tally of items by kind that is used again and again: reset it, count into it, read it.</summary>
public sealed class InventoryAuditor(InventoryAuditor.Mode mode = InventoryAuditor.Mode.All)
{
    /// <summary>Which single items are counted; partitions are always counted whole.</summary>
    public enum Mode { All = 0, NotAssignedToProject = 1 }

    public enum CountType { Unreserved = 0, Reserved = 1, All = 2 }

    /// <summary>Sorts in the order in which the game shows its kinds.</summary>
    public sealed class CountedItem(ItemProperties itemProperties) : IComparable<CountedItem>
    {
        public ItemProperties ItemProperties { get; } = itemProperties;

        /// <summary>
        /// Looked up once, at creation. It is -1 when no settings are installed or the kind is not
        /// listed there, and such kinds sort first.
        /// </summary>
        public int Index { get; } = GameSettings.Installed?.ItemSettings.ItemProperties.IndexOf(itemProperties) ?? -1;

        public int UnreservedCount { get; set; }

        public int ReservedCount { get; set; }

        public int ReturnCount(CountType type) => type switch
        {
            CountType.Unreserved => UnreservedCount,
            CountType.Reserved => ReservedCount,
            _ => UnreservedCount + ReservedCount,
        };

        /// <summary>
        /// Indexes start at -1, so the subtraction cannot overflow: 2 against 5 gives -3, which
        /// sorts first.
        /// </summary>
        public int CompareTo(CountedItem? other) => Index - (other?.Index ?? -1);
    }

    static readonly PerScene<InventoryAuditor> Shared = new(() => new());

    /// <summary>
    /// Indexed by the kind's Id, so ids must lie between 0 and COUNT - 1. An entry stays null until
    /// its kind is first counted.
    /// </summary>
    readonly CountedItem?[] _countedItemArray = new CountedItem?[ItemProperties.COUNT];
    readonly List<CountedItem> _nonZeroCountedItems = [];

    public static InventoryAuditor Global => Shared.Value;

    /// <summary>Every kind that was ever counted, in that order; after a reset with counts of 0.</summary>
    public List<CountedItem> CountedItems { get; } = [];

    /// <summary>Reserved items included.</summary>
    public int TotalItemCount => CountedItems.Sum(counted => counted.ReturnCount(CountType.All));

    public void Reset()
    {
        foreach (var counted in CountedItems) counted.UnreservedCount = counted.ReservedCount = 0;
    }

    public void CountInventory(SubInventory inventory)
    {
        foreach (var slot in inventory.Slots) IncreaseOrAddItemCount(slot);
    }

    public void IncreaseOrAddItemCount(IInventorySlot slot) =>
        AddCountedItem(slot.ItemProperties, slot.UnreservedCount, slot.ReservedCount);

    public void CountItems(List<Item> items, bool reset = true)
    {
        // Pass false to add the list to earlier counts instead of replacing them.
        if (reset) Reset();
        foreach (var item in items) CountOrAddItem(item);
    }

    /// <summary>As unreserved, whether it is or not.</summary>
    public void CountOrAddItem(Item item)
    {
        // In the other mode only items of a community project are skipped; an item without a
        // project, or with one of another sort, is counted.
        if (mode == Mode.All || item.Project is not { IsCommunityProject: true }) CountOrAddItem(item.Properties);
    }

    public void CountOrAddItem(ItemProperties itemProperties, int count = 1) => AddCountedItem(itemProperties, count, 0);

    public void CountItemProperties(ItemProperties itemProperties, int count) => CountOrAddItem(itemProperties, count);

    public void CountItemProperties(List<ItemProperties> itemProperties)
    {
        foreach (var kind in itemProperties) CountOrAddItem(kind);
    }

    public void CountItemProperties(IEnumerable<CountedItemProperty> countedItemProperties)
    {
        foreach (var counted in countedItemProperties) CountOrAddItem(counted.ItemProperties, counted.Amount);
    }

    public void AddCountedItem(ItemProperties? itemProperties, int unreservedCount, int reservedCount)
    {
        if (itemProperties is null) return;
        if (!TryReturnCountedItem(itemProperties, out var counted))
            CountedItems.Add(_countedItemArray[itemProperties.Id] = counted = new(itemProperties));
        // A new entry starts at 0, so known and new kinds are treated alike: 3 free and 1
        // reserved, followed by 2 free, makes 5 and 1.
        counted.UnreservedCount += unreservedCount;
        counted.ReservedCount += reservedCount;
    }

    /// <summary>
    /// Also true for a kind counted before the last reset, whose counts are now 0; look at the
    /// counts to learn whether there are any.
    /// </summary>
    public bool TryReturnCountedItem(ItemProperties? itemProperties, [NotNullWhen(true)] out CountedItem? countedItem) =>
        (countedItem = itemProperties is null ? null : _countedItemArray[itemProperties.Id]) is not null;

    /// <summary>Unreserved ones.</summary>
    public int ReturnItemCount(ItemProperties itemProperties) =>
        TryReturnCountedItem(itemProperties, out var counted) ? counted.UnreservedCount : 0;

    /// <summary>In the order of their ids. The next call fills the same list.</summary>
    public List<CountedItem> ReturnNonZeroCountedItems()
    {
        _nonZeroCountedItems.Clear();
        foreach (var counted in _countedItemArray)
            if (IsNonZero(counted)) _nonZeroCountedItems.Add(counted);
        return _nonZeroCountedItems;
    }

    /// <summary>
    /// The kind with the lowest id among those counted, or null when all counts are 0.
    /// </summary>
    public ItemProperties? ReturnNonZeroItem() => Array.Find(_countedItemArray, IsNonZero)?.ItemProperties;

    /// <summary>
    /// Tests for not 0 rather than above 0, so a negative count passes too. A null entry matches
    /// neither pattern.
    /// </summary>
    static bool IsNonZero([NotNullWhen(true)] CountedItem? counted) =>
        counted is { UnreservedCount: not 0 } or { ReservedCount: not 0 };
}
