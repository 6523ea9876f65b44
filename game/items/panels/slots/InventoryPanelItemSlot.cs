namespace WrackleGame;

/// <summary>A kind with its count. A right click or a double tap throws one away, where the view around it allows that.</summary>
public class InventoryPanelItemSlot : UiElement, GUIItemSlot, IPointerClickHandler
{
    /// <summary>Coloured by the kind's type, and grey at a count of 0.</summary>
    [Authored] Image? _background;
    [Authored] bool _applyBackgroundColor = true;
    [Authored] Image _icon = null!;
    /// <summary>How opaque the icon is at a count of 0.</summary>
    [Authored] float _lackingAlpha = 1;
    [Authored] Label? _counter;
    /// <summary>Without a kind it shows no icon at all, instead of the authored one.</summary>
    [Authored] bool _disableIcon;
    [Authored] Label? _label;

    public ItemProperties? ItemProperties { get; private set; }

    public int Count { get; private set; } = int.MinValue;

    /// <summary>One of the kind can go overboard from here.</summary>
    public bool CanThrow => Count > 0 && ItemProperties is { IsQuestItem: false }
        && GetInParents<IInventoryView>() is { AllowEject: true };

    public void Initialize(ItemProperties? itemProperties) => Initialize(itemProperties, 0, showCounter: false);

    public void Initialize(InventoryAuditor.CountedItem item) => Initialize(item.ItemProperties, item.UnreservedCount, true);

    public virtual void Initialize(ItemProperties? itemProperties, int amount, bool showCounter)
    {
        ItemProperties = itemProperties;
        Get<ItemTooltip>()?.Initialize(itemProperties);
        _icon.Enabled = itemProperties is not null || !_disableIcon;
        _icon.OverrideSprite = itemProperties?.InventorySprite;
        if (_label.Exists()) _label.Text = itemProperties?.LocalizedName ?? "";
        if (_counter.Exists()) _counter.SceneObject.SetActive(showCounter);
        if (showCounter) SetCount(amount);
        SetBackground(amount, itemProperties);
        SceneObject.SetActive(true);
    }

    public void SetCount(int count)
    {
        if (count == Count) return;
        Count = count;
        if (_counter.Exists()) _counter.Text = $"{count}";
        SetBackground(count, ItemProperties);
    }

    public void SetBackground(int itemCount, ItemProperties? itemProperties)
    {
        _icon.Color = Color.White.WithAlpha(itemCount == 0 ? _lackingAlpha : 1);
        if (_applyBackgroundColor && _background.Exists())
            _background.Color = ItemSettings.Current.ReturnSlotColor(itemProperties, itemCount != 0);
    }

    /// <summary>Each later slot of a row is smaller by the padding.</summary>
    public void SetSize(int index, float size, float padding) => RectTransform.Size = new(size - index * padding);

    public void OnPointerClick(PointerEvent e)
    {
        // A finger that rests here only reads what this is.
        var throws = e.PointerId < 0 ? e.Button == MouseButton.Right : e is { ClickCount: > 1, IsSecondary: false };
        if (throws && ItemProperties is { IsQuestItem: false } kind) GetInParents<IInventoryView>()?.ThrowItem(kind);
    }
}
