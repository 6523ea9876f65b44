namespace WrackleGame;

/// <summary>
/// Which kinds a store accepts: those that are switched on and have a tag that is switched on. A kind keeps its own switch while
/// its category is off.
/// </summary>
public sealed class ItemFilter
{
    static readonly PerProcess<Dictionary<Item.Tags, HashSet<ItemProperties>>> FilterCache = new(() => []);
    static readonly PerProcess<Dictionary<Item.Tags, ItemFilter>> ItemFiltersToCopy = new(() => []);

    /// <param name="tags">The categories it covers.</param>
    /// <param name="allItems">Shared with all filters of these tags.</param>
    /// <param name="toggleItemFilters">Whether it starts with every kind switched on.</param>
    public ItemFilter(Item.Tags tags, HashSet<ItemProperties> allItems, bool toggleItemFilters)
    {
        Tags = AcceptedTags = tags;
        AllItems = allItems;
        ShowFilterPanel = allItems.Count > 1;
        AcceptedItems = [.. allItems.Where(kind => toggleItemFilters || kind.ExcludeFromItemFilter)];
    }

    public Item.Tags Tags { get; }

    public Item.Tags AcceptedTags { get; private set; }

    public HashSet<ItemProperties> AllItems { get; }

    public HashSet<ItemProperties> AcceptedItems { get; }

    public bool ShowFilterPanel { get; }

    public Signal OnUpdated { get; } = new();

    public static ItemFilter Get(Item.Tags tags, bool toggleItemFilters)
    {
        if (!FilterCache.Value.TryGetValue(tags, out var kinds))
            FilterCache.Value[tags] = kinds = Community.PlayerCommunity!.Inventory.ReturnItemFilter(tags);
        return new(tags, kinds, toggleItemFilters);
    }

    public bool AcceptsTags(Item.Tags tags) => Item.ContainsTagSet(tags, AcceptedTags);

    public bool AcceptsItem(ItemProperties kind) => AcceptsTags(kind.Tags) && AcceptedItems.Contains(kind);

    public void AddAcceptedTags(Item.Tags tags)
    {
        AcceptedTags |= tags & Tags;
        OnUpdated.Raise();
    }

    public void RemoveAcceptedTags(Item.Tags tags)
    {
        AcceptedTags &= ~tags;
        OnUpdated.Raise();
    }

    public void AddAcceptedItem(ItemProperties kind)
    {
        if (AcceptsTags(kind.Tags) && AcceptedItems.Add(kind)) OnUpdated.Raise();
    }

    public void RemoveAcceptedItem(ItemProperties kind)
    {
        if (AcceptsTags(kind.Tags) && AcceptedItems.Remove(kind)) OnUpdated.Raise();
    }

    public bool TryAddDiscoveredItem(ItemProperties kind)
    {
        if (!kind.HasAnyTag(Tags) || !AllItems.Add(kind)) return false;
        Log.Info("New item discovered: " + kind.LocalizedName);
        AddAcceptedItem(kind);
        return true;
    }

    /// <summary>Only filters of the same tags can paste it.</summary>
    public void Copy() => ItemFiltersToCopy.Value[Tags] = this;

    public bool CanPaste() => ItemFiltersToCopy.Value.ContainsKey(Tags);

    public bool Paste()
    {
        if (!ItemFiltersToCopy.Value.TryGetValue(Tags, out var source) || source == this) return false;
        TakeOver(source);
        return true;
    }

    /// <summary>What the other doesn't cover stays as it is.</summary>
    public void TakeOver(ItemFilter source)
    {
        AcceptedTags = Tags & source.AcceptedTags | AcceptedTags & ~source.Tags;
        AcceptedItems.ExceptWith(source.AllItems);
        AcceptedItems.UnionWith(source.AcceptedItems.Where(AllItems.Contains));
        OnUpdated.Raise();
    }

    public static void ResetCopyPaste() => ItemFiltersToCopy.Value.Clear();

    /// <summary>Without indices every kind is switched on, also those that later versions of the game add.</summary>
    public void Restore(Item.Tags acceptedTags, int[]? acceptedItemIndices)
    {
        AcceptedTags = Item.Tags.None;
        AcceptedItems.Clear();
        AddAcceptedTags(acceptedTags);
        if (acceptedItemIndices is null) AcceptedItems.UnionWith(AllItems);
        foreach (var index in acceptedItemIndices ?? [])
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind) && AllItems.Contains(kind))
                AcceptedItems.Add(kind);
        OnUpdated.Raise();
    }
}
