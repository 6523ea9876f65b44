/*
 * Ties one button to one kind in an ItemFilter and flips the kind's acceptance when it is used.
 * The filter holds the state: IsAccepted asks it each time, and ActivateFilter writes to it and
 * then repaints, so a change made to the filter elsewhere shows only at the next repaint.
 * Initialize must run first, since the filter is null until then.
 */
namespace WrackleGame;

/// <summary>One kind in a store's filter: in its type's colour while it is accepted, else grey and crossed out.</summary>
public sealed class FilterUIInteractable : UIInteractable
{
    [Authored] Image _icon = null!;
    [Authored] Image _background = null!;
    [Authored] SceneObject _refusedMark = null!;
    [Authored] float _refusedAlpha = 0.35f;

    ItemFilter _filter = null!;

    public ItemProperties ItemProperties { get; private set; } = null!;

    public bool IsAccepted => _filter.AcceptsItem(ItemProperties);

    public void Initialize(ItemProperties itemProperties, ItemFilter filter)
    {
        (ItemProperties, _filter) = (itemProperties, filter);
        Get<ItemTooltip>()?.Initialize(itemProperties);
        _icon.Sprite = itemProperties.InventorySprite;
        SetBackground();
    }

    public override void Interact()
    {
        // Flipped first, so that whatever the base call sets off finds the new state in the
        // filter.
        InvertFilter();
        base.Interact();
    }

    public void InvertFilter() => ActivateFilter(!IsAccepted);

    public void ActivateFilter(bool activate)
    {
        if (activate) _filter.AddAcceptedItem(ItemProperties);
        else _filter.RemoveAcceptedItem(ItemProperties);
        SetBackground();
    }

    void SetBackground()
    {
        _background.Color = ItemSettings.Current.ReturnSlotColor(ItemProperties, IsAccepted);
        _icon.Color = Color.White.WithAlpha(IsAccepted ? 1 : _refusedAlpha);
        _refusedMark.SetActive(!IsAccepted);
    }
}
