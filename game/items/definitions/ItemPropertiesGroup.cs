namespace WrackleGame;

/// <summary>Kinds that are switched on and off together, and the items that were found of them.</summary>
public sealed class ItemPropertiesGroup
{
    [Authored] ItemProperties[] _properties = [];
    [Authored] ItemProperties? _uiProperties;
    [Authored] public bool Enabled = true;

    public List<Item> Items { get; set; } = [];

    /// <summary>The kind that stands for the group in panels.</summary>
    public ItemProperties? UIProperties => _uiProperties ?? _properties.FirstOrDefault();

    public bool Contains(ItemProperties properties) => _properties.IndexOf(properties) >= 0;

    public bool TryAddItem(Item item)
    {
        if (!Contains(item.Properties)) return false;
        Items.Add(item);
        return true;
    }

    public void ClearItems() => Items.Clear();
}
