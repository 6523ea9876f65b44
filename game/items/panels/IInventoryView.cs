namespace WrackleGame;

/// <summary>Shows an inventory in slots, which ask it to throw items away.</summary>
public interface IInventoryView : IAlive
{
    bool AllowEject { get; }

    void ThrowItem(ItemProperties itemProperties);

    /// <summary>The player's click is told even when there is nothing to throw. What a project counts on stays.</summary>
    static void ThrowAway(Item? item)
    {
        UIEvent.Dispatch(UIEvent.Type.EjectItem);
        if (item is null || item.IsQuestItem || !item.IsAvailable()) return;
        item.UnreserveMoveToInventory();
        item.GiveUp();
    }
}
