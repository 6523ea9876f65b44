namespace WrackleGame;

/// <summary>One kind of item in a cost: "3/5" with what the town has, or the amount alone.</summary>
public sealed class BuildableTooltipItemSlot : BuildableTooltipSlot, GUIItemSlot
{
    [Authored] Image _icon = null!;
    /// <summary>The kind's name and, while some is lacking, where it comes from.</summary>
    [Authored] Label? _label;

    CountedItemProperty? _slotItem;
    bool _showAvailable;
    int _multiplier = 1;

    public static void Fill(ChildBehaviourCache<BuildableTooltipItemSlot> slots, CountedItemProperty[] costs)
    {
        slots.Reset();
        foreach (var cost in costs) slots.Get(active: true).Initialize(cost, showAvailable: true);
        slots.Trim();
    }

    public void Initialize(CountedItemProperty slotItem, bool showAvailable, int multiplier = 1)
    {
        (_slotItem, _showAvailable, _multiplier) = (slotItem, showAvailable, multiplier);
        ShowKind(slotItem.ItemProperties, showCounter: true);
        UpdateSlot();
    }

    /// <summary>Shows an amount that isn't compared with the stock, as what a salvage brings.</summary>
    public void Initialize(ItemProperties itemProperties, int amount, bool showCounter)
    {
        (_slotItem, Counter.Text) = (null, $"{amount}");
        ShowKind(itemProperties, showCounter);
        OverrideColor(validColor: true);
    }

    public override void UpdateSlot()
    {
        if (_slotItem is null) return;
        var count = Community.PlayerCommunity?.Inventory.ReturnCount(_slotItem.ItemProperties) ?? 0;
        var needed = _slotItem.Amount * _multiplier;
        Counter.Text = _showAvailable ? $"{count}/{needed}" : $"{needed}";
        var isLacking = count < needed;
        OverrideColor(!isLacking);
        if (!_label.Exists()) return;
        var kind = _slotItem.ItemProperties;
        _label.Text = kind.LocalizedName + (isLacking ? ItemSources.Of(kind).DescribeOrigin() : "");
    }

    void ShowKind(ItemProperties kind, bool showCounter)
    {
        _icon.Sprite = kind.InventorySprite;
        Counter.SceneObject.SetActive(showCounter);
        Get<ItemTooltip>()?.Initialize(kind);
        if (_label.Exists()) _label.Text = kind.LocalizedName;
    }
}
