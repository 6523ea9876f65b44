namespace WrackleGame;

/// <summary>
/// A harvest that would pass the town's limit stays on the farm. All else goes to the stores: unused wood, and what is left of
/// another recipe, which would keep the new one from growing.
/// </summary>
public sealed class HarvestLimiter(Producer farm) : IInventorySpaceLimiter
{
    public bool FitsItem(Item item) => For(item.Properties).FitsItem(item);

    public bool FitsItem(ItemProperties itemProperties) => For(itemProperties).FitsItem(itemProperties);

    public int GetCapacity(ItemProperties itemProperties) => For(itemProperties).GetCapacity(itemProperties);

    IInventorySpaceLimiter For(ItemProperties kind) => farm.SelectedRecipe.Properties.ReturnMayYield(kind)
        ? GameManager.ResourceManager!
        : farm.Buildable.Community.Inventory;
}
