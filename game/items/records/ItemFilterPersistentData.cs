namespace WrackleGame;

/// <summary>Which kinds of a category the player wants salvaged, in a save.</summary>
[Serializable]
public sealed class ItemFilterPersistentData
{
    readonly Dictionary<int, bool>? _itemFilter;
    readonly int _categoryIndex;

    public ItemFilterPersistentData(Dictionary<ItemProperties, bool> itemFilter, int categoryIndex = 0)
    {
        (_itemFilter, _categoryIndex) = (new(itemFilter.Count), categoryIndex);
        foreach (var (kind, accepted) in itemFilter)
            if (kind.TryGetPersistentIndex(out var index)) _itemFilter[index] = accepted;
    }

    public int CategoryIndex => _categoryIndex;

    /// <summary>Sets the kinds that the filter has; it adds none.</summary>
    public void Restore(Dictionary<ItemProperties, bool> itemFilter)
    {
        foreach (var (index, accepted) in _itemFilter ?? [])
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind)
                && itemFilter.ContainsKey(kind))
                itemFilter[kind] = accepted;
    }
}
