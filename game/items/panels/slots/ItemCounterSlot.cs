/*
 * Draws an icon, a background colour, a count and a tooltip, each of the last two only where it is
 * authored. The Initialize overloads build on one another: the one for a kind looks up picture,
 * colour and name and hands them to the one that takes everything. Later changes go through
 * SetCount, which touches only what differs.
 */
namespace WrackleGame;

/// <summary>A small picture with a count; the picture needn't be an item's.</summary>
public class ItemCounterSlot : UiElement, GUIItemSlot
{
    [Authored] Image? _backgroundImage;
    [Authored] Image _itemImage = null!;
    [Authored] Tooltip? _tooltip;
    [Authored] Label? _counter;

    int _count;

    /// <summary>The kind it was last given.</summary>
    public ItemProperties? ItemProperties { get; private set; }

    public Color BackgroundColor => _backgroundImage.OrNull()?.Color ?? Color.White;

    public int Count
    {
        get => _count;
        set => SetCount(value, updateBackgroundColor: false);
    }

    public void Initialize(ItemProperties itemProperties, int amount, bool showCounter)
    {
        // Set first, because the overload called next reads it to fill the tooltip.
        ItemProperties = itemProperties;
        Initialize(itemProperties.InventorySprite, ItemSettings.Current.ReturnSlotColor(itemProperties, amount >= 1), amount,
            new(itemProperties.LocalizedNameTerm));
        // Comes last, since the overload with a count always switches the counter on.
        if (_counter.Exists()) _counter.SceneObject.SetActive(showCounter);
    }

    public void Initialize(Sprite? icon, Color background)
    {
        if (_backgroundImage.Exists()) _backgroundImage.Color = background;
        _itemImage.Sprite = icon;
    }

    public void Initialize(Sprite? icon, Color background, int count)
    {
        Initialize(icon, background);
        // Bypasses SetCount, which would return early on an equal count: a new slot given 0 would
        // never get its text written.
        _count = count;
        if (!_counter.Exists()) return;
        _counter.SceneObject.SetActive(true);
        _counter.Text = $"{count}";
    }

    public void Initialize(Sprite? icon, Color background, TermRef tooltip)
    {
        Initialize(icon, background);
        if (_tooltip is ItemTooltip itemTooltip) itemTooltip.Initialize(tooltip);
        else if (_tooltip.Exists()) _tooltip.LocalizedText = tooltip;
    }

    public void Initialize(Sprite? icon, Color background, int count, TermRef tooltip)
    {
        Initialize(icon, background, tooltip);
        Initialize(icon, background, count);
        // The term set above cleared the kind from the tooltip, so this puts the kind's full
        // description back.
        if (ItemProperties is not null && _tooltip is ItemTooltip itemTooltip) itemTooltip.Initialize(ItemProperties);
    }

    public void SetCount(int count, bool updateBackgroundColor = false)
    {
        // An equal count leaves the colour alone too. Going from 3 to 0 recolours the background
        // only if the caller asks for it; the Count setter doesn't.
        if (count == _count) return;
        _count = count;
        if (_counter.Exists()) _counter.Text = $"{count}";
        if (updateBackgroundColor && _backgroundImage.Exists())
            _backgroundImage.Color = ItemSettings.Current.ReturnSlotColor(ItemProperties, count >= 1);
    }
}
