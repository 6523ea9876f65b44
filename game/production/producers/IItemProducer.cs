namespace WrackleGame;

/// <summary>Something that makes items for the town: a workshop, a fish farm, a crop.</summary>
public interface IItemProducer
{
    Buildable Buildable { get; }

    IReadOnlyList<ItemProperties> ProducedItems { get; }

    ResourceProvider? ExportResourceProvider { get; }

    /// <summary>What the producer has begun will come by itself. Else that doesn't count towards the limit of others.</summary>
    bool WillDeliver => true;

    /// <summary>How many of a kind are being made now. They count against the production limit.</summary>
    int GetItemsInProductionCount(ItemProperties itemProperties);
}
