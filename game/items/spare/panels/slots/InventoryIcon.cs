/*
 * Shows a kind of item with an amount. Initialize sets picture, colour, number and tooltip and
 * remembers kind and amount; UpdateValid later compares them with the town's stock and recolours
 * the background through SetValid. Initialize therefore has to come first.
 */
namespace WrackleGame;

/// <summary>An amount that something needs: in its type's colour while the town has it, else grey.</summary>
public sealed class InventoryIcon : UiElement
{
    [Authored] Image _itemBackgroundImage = null!;
    [Authored] Image _iconImage = null!;
    [Authored] Label? _stackNumber;

    ItemProperties? _itemProperties;
    int _stackSize;

    public IInventorySlot? InventorySlot { get; private set; }

    public void Initialize(
        ItemProperties itemProperties, int stackSize, bool isDisabledSlot = false, bool alwaysShowStacksize = false)
    {
        (_itemProperties, _stackSize) = (itemProperties, stackSize);
        _iconImage.Sprite = itemProperties.InventorySprite;
        SetResourceColor(itemProperties);
        // An amount of 1 gets no number unless the caller insists, and neither does a disabled
        // slot: 5 shows "5", 1 shows nothing.
        var showsStack = alwaysShowStacksize || (stackSize > 1 && !isDisabledSlot);
        if (showsStack && _stackNumber.Exists()) _stackNumber.Text = $"{stackSize}";
        this.GetOrAddComponent<ItemTooltip>().Initialize(itemProperties);
    }

    public void Initialize(IInventorySlot slot)
    {
        InventorySlot = slot;
        Initialize(slot.ItemProperties, slot.Count);
    }

    public void SetResourceColor(ItemProperties itemProperties) => _itemBackgroundImage.Color = itemProperties.ItemType.Color;

    public void SetValid(bool valid) => _itemBackgroundImage.Color = ItemSettings.Current.ReturnSlotColor(_itemProperties, valid);

    /// <summary>
    /// Reserved items don't count: with 3 needed and 2 free the icon turns invalid, as it does
    /// without a kind.
    /// </summary>
    public void UpdateValid(CommunityInventory inventory) =>
        SetValid(_itemProperties is not null && inventory.ReturnContainsItem(_itemProperties, _stackSize));
}
