namespace WrackleGame;

/// <summary>Lets a gamepad choose a slot.</summary>
public sealed class InventoryViewSelectable : Selectable
{
    [Authored] InventoryPanelItemSlot? _slot;

    public ItemProperties? ItemProperties => _slot.OrNull()?.ItemProperties;
}
