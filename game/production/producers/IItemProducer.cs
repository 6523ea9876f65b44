namespace WrackleGame;

/// <summary>Something that makes items for the town: a workshop, a fish farm, a crop.</summary>
public interface IItemProducer
{
    Buildable Buildable { get; }

    IReadOnlyList<ItemProperties> ProducedItems { get; }

    ResourceProvider? ExportResourceProvider { get; }

    /// <summary>What it has begun will come by itself. Else it doesn't count towards the limit of others.</summary>
    bool WillDeliver => true;

    /// <summary>Those that are being made now; they count against the production limit.</summary>
    int GetItemsInProductionCount(ItemProperties itemProperties);
}
