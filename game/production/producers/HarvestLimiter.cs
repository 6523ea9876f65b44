namespace WrackleGame;

/// <summary>
/// A harvest that would pass the town's limit stays on the farm. But what is left of another recipe than the chosen one
/// goes to the stores, or it would keep the new one from growing.
/// </summary>
public sealed class HarvestLimiter(Producer farm) : IInventorySpaceLimiter
{
    public bool FitsItem(Item item) => For(item.Properties).FitsItem(item);

    public bool FitsItem(ItemProperties itemProperties) => For(itemProperties).FitsItem(itemProperties);

    public int GetCapacity(ItemProperties itemProperties) => For(itemProperties).GetCapacity(itemProperties);

    IInventorySpaceLimiter For(ItemProperties kind) =>
        farm.ReturnProducesItem(kind) && !farm.SelectedRecipe.Properties.ReturnProducesItem(kind)
            ? farm.Buildable.Community.Inventory
            : GameManager.ResourceManager!;
}
