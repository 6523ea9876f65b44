/*
 * Stores a kind as its persistent index beside a count, and converts auditors and dictionaries to
 * such records. Reading back looks the index up again, which can fail, so callers have to expect
 * fewer kinds than were saved.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A kind and a count in a save.</summary>
[Serializable]
public struct CountedItemPersistentData(ItemProperties itemProperties, int count)
{
    public int Count = count;

    readonly int _propertiesIndex = itemProperties.GetPersistentIndex();

    public CountedItemPersistentData(InventoryAuditor.CountedItem counted)
        : this(counted.ItemProperties, counted.ReturnCount(InventoryAuditor.CountType.All)) { }

    public CountedItemPersistentData(KeyValuePair<ItemProperties, int> pair) : this(pair.Key, pair.Value) { }

    public readonly bool TryRestoreItemProperties([NotNullWhen(true)] out ItemProperties? itemProperties) =>
        PersistenceManager.TryReturnPropertiesReference(_propertiesIndex, out itemProperties);

    /// <summary>
    /// Kinds whose full count, reserved items included, is 0 are left out.
    /// </summary>
    public static CountedItemPersistentData[] GenerateFromInventoryAuditor(InventoryAuditor auditor) =>
    [
        .. auditor.CountedItems.Where(counted => counted.ReturnCount(InventoryAuditor.CountType.All) != 0)
            .Select(counted => new CountedItemPersistentData(counted)),
    ];

    /// <summary>
    /// Null stands for an empty dictionary as well as for none; ToDictionary turns it back into an
    /// empty one.
    /// </summary>
    public static CountedItemPersistentData[]? FromDictionary(Dictionary<ItemProperties, int>? counts) =>
        counts.IsNullOrEmpty() ? null : [.. counts.Select(pair => new CountedItemPersistentData(pair))];

    public static Dictionary<ItemProperties, int> ToDictionary(CountedItemPersistentData[]? records)
    {
        var counts = new Dictionary<ItemProperties, int>();
        // Records whose kind can't be found are skipped. If a kind occurs twice, with 3 and then
        // 5, the later 5 stands.
        foreach (var record in records ?? [])
            if (record.TryRestoreItemProperties(out var kind)) counts[kind] = record.Count;
        return counts;
    }
}
