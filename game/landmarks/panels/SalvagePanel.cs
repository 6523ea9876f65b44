namespace WrackleGame;

/// <summary>A row of the item kinds that can be salvaged: <see cref="Enable"/>, then a slot for each.</summary>
public class SalvagePanel : UiElement
{
    [Authored] ChildBehaviourCache<MarkerPanelItemSlot> _itemSlots = new();
    /// <summary>Also those of which none is left.</summary>
    [Authored] bool _showAllToggles = true;

    public Signal<ItemProperties> ItemSlotToggleEvent { get; } = new();

    public void Enable()
    {
        _itemSlots.Reset();
        _itemSlots.Trim();
    }

    public virtual void AddItemSlot(ItemProperties item, int count, bool enabled, bool hideToggle)
    {
        if (count <= 0 && !_showAllToggles) return;
        var slot = _itemSlots.Get(active: true);
        slot.Initialize(item, count, enabled, hideToggle);
        slot.OnToggleEvent.Add(ItemSlotToggleEvent.Raise);
    }
}
