/*
 * Shows one kind's picture on the slot colour that ItemSettings gives for it.
 */
namespace WrackleGame;

/// <summary>A small picture of a kind that a buoy gathers.</summary>
public sealed class MarkerIcon : UiElement
{
    [Authored] Image _icon = null!, _background = null!;

    public ItemProperties? ItemProperties { get; private set; }

    public void Initialize(ItemProperties itemProperties)
    {
        // MarkerOrderPanelEntry fills its icons anew each frame, so an unchanged kind ends here.
        if (itemProperties == ItemProperties) return;
        (ItemProperties, _icon.Sprite) = (itemProperties, itemProperties.InventorySprite);
        _background.Color = ItemSettings.Current.ReturnSlotColor(itemProperties, true);
    }
}
