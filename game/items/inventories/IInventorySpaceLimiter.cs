namespace WrackleGame;

/// <summary>Decides whether the town has room for more of a kind.</summary>
public interface IInventorySpaceLimiter
{
    bool FitsItem(Item item);
    bool FitsItem(ItemProperties itemProperties);
    int GetCapacity(ItemProperties itemProperties);
}
