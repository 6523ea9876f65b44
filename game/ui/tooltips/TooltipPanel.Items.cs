namespace WrackleGame;

// The box beside the pointer that counts what a buoy would gather. While it is up, no text tooltip is shown.
public sealed partial class TooltipPanel
{
    /// <summary>From the screen's lower edge: the keys that are shown there must stay in sight.</summary>
    const float HintsTop = 120;

    static readonly Vector2 ItemBoxOffset = new(52, -10);

    [Authored] RectTransform _itemBox = null!;
    [Authored] Label _itemText = null!;
    [Authored] ChildBehaviourCache<TooltipItemSlot> _itemSlots = new();

    bool _isItemTooltipUp;

    /// <summary>Called in every frame for as long as it is to follow the pointer.</summary>
    public void DisplayItemTooltip(InventoryAuditor? inventoryAuditor, string preText = "")
    {
        if (!_isItemTooltipUp) Hide();
        _isItemTooltipUp = true;
        _itemText.SceneObject.SetActive(preText != "");
        _itemText.Text = preText;
        _itemSlots.Reset();
        foreach (var counted in inventoryAuditor?.CountedItems ?? [])
            if (counted.UnreservedCount > 0) _itemSlots.Get(active: true).Initialize(counted);
        _itemSlots.Trim();
        _itemBox.SceneObject.SetActive(_itemSlots.Count > 0 || _itemText.SceneObject.ActiveSelf);
        _itemBox.RebuildLayout();
        var pointer = WrackleInputManager.MousePosition;
        // Pushed back from the screen's edge, it would lie under the pointer.
        var isCramped = RectTransform.ScreenToLocal(pointer, out var place)
            && place.X + ItemBoxOffset.X + _itemBox.Size.X > RectTransform.Rect.Max.X;
        var offset = isCramped ? ItemBoxOffset with { X = -_itemBox.Size.X - 12 } : ItemBoxOffset;
        var lowest = RectTransform.Rect.Min.Y + HintsTop + _itemBox.Size.Y * _itemBox.Pivot.Y;
        _itemBox.PlaceWithin(RectTransform, pointer, offset with { Y = MathF.Max(offset.Y, lowest - place.Y) });
    }

    public void HideItemTooltip()
    {
        _isItemTooltipUp = false;
        _itemBox.SceneObject.SetActive(false);
    }
}

/// <summary>A kind and how many of it are free.</summary>
public sealed class TooltipItemSlot : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _counter = null!;

    public void Initialize(InventoryAuditor.CountedItem countedItem) =>
        (_icon.Sprite, _counter.Text) = (countedItem.ItemProperties.InventorySprite, $"{countedItem.UnreservedCount}");
}
