namespace WrackleGame;

/// <summary>Something that makes items for the town: a workshop, a fish farm, a crop.</summary>
public interface IItemProducer
{
    Buildable Buildable { get; }

    IReadOnlyList<ItemProperties> ProducedItems { get; }

    ResourceProvider? ExportResourceProvider { get; }

    /// <summary>Those that are being made now; they count against the production limit.</summary>
    int GetItemsInProductionCount(ItemProperties itemProperties);
}
