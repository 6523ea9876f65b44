namespace WrackleGame;

/// <summary>What is stored, and paler behind it what is on its way. A tooltip on it can say "%AMOUNT%".</summary>
public sealed class InventoryPanelCapacityBar : InventoryCapacityBar, ITextVariables
{
    /// <summary>It measures the room for items of its tags; otherwise a partition.</summary>
    [Authored] bool _useInventoryTag = true;
    /// <summary>None suits every inventory.</summary>
    [Authored] Item.Tags _inventoryTag;
    [Authored] float _warningThreshold = 0.9f;
    [Authored] Image _storedFill = null!;
    [Authored] Image _incomingFill = null!;
    [Authored] Label? _text;
    /// <summary>Shown from the threshold on.</summary>
    [Authored] Image? _warning;
    /// <summary>A full tank is good news: it never warns.</summary>
    [Authored] bool _isLiquid;

    /// <summary>As in "28 / 30".</summary>
    public string Amount { get; private set; } = "";

    public bool IsWarning { get; private set; }

    /// <summary>Hides itself if it doesn't suit the filter. True when it is the very bar for it.</summary>
    public bool Initialize(ICommunalInventory inventory, Item.Tags filter)
    {
        var suits = _inventoryTag == Item.Tags.None || Item.ContainsTagSet(_inventoryTag, filter);
        if (suits) Initialize(inventory);
        SceneObject.SetActive(suits);
        return filter != Item.Tags.None && filter == _inventoryTag;
    }

    public string ReplaceVariables(string text) => text.Replace("%AMOUNT%", Amount, StringComparison.OrdinalIgnoreCase);

    protected override void UpdateCapacity(ICommunalInventory inventory)
    {
        var (capacity, count, incoming) = Measure(inventory);
        Amount = $"{count + incoming} / {capacity}";
        if (_text.Exists()) _text.Text = Amount;
        _storedFill.FillAmount = Share(count);
        _incomingFill.FillAmount = incoming == 0 ? 0 : Share(count + incoming);
        IsWarning = !_isLiquid && Share(count + incoming) >= _warningThreshold;
        if (!_warning.Exists()) return;
        _warning.Enabled = IsWarning;
        _warning.FillAmount = _storedFill.FillAmount;

        float Share(int items) => capacity == 0 ? 0 : (float)items / capacity;
    }

    (int Capacity, int Count, int Incoming) Measure(ICommunalInventory inventory)
    {
        if (_useInventoryTag)
            return (inventory.ReturnCapacity(_inventoryTag), inventory.ReturnCount(_inventoryTag, includeReserved: true),
                inventory.ReturnIncomingItemsAmount(_inventoryTag));
        var type = _isLiquid ? SubInventoryType.Liquid : SubInventoryType.Storage;
        return (inventory.ReturnCapacity(type), inventory.ReturnCount(type, includeReserved: true),
            inventory.ReturnIncomingItemsAmount(type));
    }
}
