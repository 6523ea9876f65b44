namespace WrackleGame;

/// <summary>The player may cap how many of a kind the town holds; producers ask before they make more.</summary>
public sealed partial class ResourceManager : IInventorySpaceLimiter
{
    public const int NoLimit = -1;

    static readonly GameEventType[] StockEvents =
        [GameEventType.ItemFarmed, GameEventType.ItemSalvagered, GameEventType.ItemsProduced, GameEventType.StoredItemTaken];

    readonly Dictionary<ItemProperties, int> _resourceLimits = [];

    // For each capped kind, its limit less the stock.
    readonly Dictionary<ItemProperties, int> _resourceCapacties = [];

    public void Initialize()
    {
        foreach (var type in StockEvents) GameEventDispatcher.AddListener(type, OnItemEvent);
    }

    protected override void OnStarted()
    {
        foreach (var kind in _resourceLimits.Keys.ToArray()) UpdateResourceCapacity(kind);
    }

    /// <summary>Gives a kind its default limit, unless it has one.</summary>
    public void AddResourceLimit(ItemProperties resource) => _resourceLimits.TryAdd(resource, DefaultLimitOf(resource));

    public void AddProductionLimits(IItemProducer producer)
    {
        foreach (var kind in producer.ProducedItems) AddResourceLimit(kind);
    }

    /// <summary>Sets the limit of a kind that the town makes. Below 0 is no limit.</summary>
    public void UpdateResourceLimit(ItemProperties resource, int limit)
    {
        if (!_resourceLimits.ContainsKey(resource)) return;
        _resourceLimits[resource] = limit;
        UpdateResourceCapacity(resource);
        // No room is counted without a limit, but whoever has waited at it must hear that it is gone.
        if (limit < 0) ItemEvent.Dispatch(GameEventType.ItemResourceLimitUpdated, resource);
    }

    public int ReturnResourceLimit(ItemProperties resource) =>
        _resourceLimits.GetValueOrDefault(resource, DefaultLimitOf(resource));

    public IReadOnlyDictionary<ItemProperties, int> ReturnResourceLimits()
    {
        UpdateUnlockedResourceLimits();
        return _resourceLimits;
    }

    public bool HasResourceLimit()
    {
        AddSeaLimits();
        return _resourceLimits.Count > 0;
    }

    /// <summary>
    /// Lists the kinds that an unlocked recipe makes and those that float everywhere, and drops those that only locked
    /// recipes make.
    /// </summary>
    public void UpdateUnlockedResourceLimits()
    {
        AddSeaLimits();
        var products = (Community.PlayerCommunity?.Producers ?? []).OfType<Producer>()
            .SelectMany(producer => producer.Recipes)
            .SelectMany(recipe => recipe.ProducedItems, (recipe, made) => (Kind: made.ItemProperties, recipe))
            .ToLookup(product => product.Kind, product => product.recipe.IsUnlocked());
        foreach (var recipesOfKind in products)
        {
            if (recipesOfKind.Contains(true)) AddResourceLimit(recipesOfKind.Key);
            else if (_resourceLimits.Remove(recipesOfKind.Key)) _resourceCapacties.Remove(recipesOfKind.Key);
        }
    }

    public void RestoreResourceLimits(Dictionary<ItemProperties, int> limits)
    {
        foreach (var (kind, limit) in limits)
            if (limit != DefaultLimitOf(kind)) _resourceLimits[kind] = limit;
    }

    public void UpdateResourceCapacity(ItemProperties? kind)
    {
        if (kind is null || !_resourceLimits.TryGetValue(kind, out var limit)) return;
        if (limit < 0)
        {
            _resourceCapacties.Remove(kind);
            return;
        }
        _resourceCapacties[kind] = limit - Stock.ReturnStoredItemCount(kind);
        ItemEvent.Dispatch(GameEventType.ItemResourceLimitUpdated, kind);
    }

    public bool IsResourceCapacityReached(ItemProperties kind) => ReturnRoom(kind) < 1;

    /// <summary>Whether so many more would pass the limit, beside those that are being made.</summary>
    /// <param name="kind">What is made.</param>
    /// <param name="amount">Of a batch.</param>
    /// <param name="asker">The workshop that asks. All that it has begun itself counts, also while it stands still.</param>
    public bool IsProductionLimitReached(ItemProperties kind, int amount = 1, IItemProducer? asker = null)
    {
        var limit = ReturnResourceLimit(kind);
        if (limit < 0) return false;
        // Counted afresh: a batch that was finished in this frame is in no producer's queue and in no cached count.
        var wanted = amount + CountUnderWay(kind, asker);
        return limit - Stock.ReturnStoredItemCount(kind) < wanted && CountMissed(kind) < wanted;
    }

    /// <summary>
    /// Nobody fetches the kind now: there is more of it everywhere, and one more would pass its limit, together with what others
    /// are out for.
    /// </summary>
    public bool IsLeftInTheSea(ItemProperties kind) =>
        kind.SeaLimit >= 0 && ReturnResourceLimit(kind) is >= 0 and var limit
        && Stock.ReturnStoredItemCount(kind) + CountOutside(kind) >= limit;

    public bool FitsItem(Item item) => !IsResourceCapacityReached(item.Properties) && Stock.FitsItem(item);

    public bool FitsItem(ItemProperties itemProperties) =>
        !IsResourceCapacityReached(itemProperties) && Stock.FitsItem(itemProperties);

    public int GetCapacity(ItemProperties itemProperties) =>
        Math.Min(Stock.GetCapacity(itemProperties), ReturnRoom(itemProperties));

    /// <summary>How many there are and are to come, as the player reads it: "6", or "6, and 6 to come".</summary>
    public static string DescribeStock(ItemProperties kind) =>
        Count("Stock_ToCome", Stock.ReturnStoredItemCount(kind), CountToCome(kind));

    /// <summary>How many are ordered from those who can work or, of what floats everywhere, on their way to the town.</summary>
    public static int CountToCome(ItemProperties kind) => kind.SeaLimit >= 0 ? CountOutside(kind) : CountUnderWay(kind);

    static int CountUnderWay(ItemProperties kind, IItemProducer? asker = null)
    {
        var count = 0;
        foreach (var producer in Community.PlayerCommunity!.ProducersOf(kind))
        {
            // What ripens by itself keeps no workshop waiting: seven dew nets hold as much as the usual limit on water.
            if (asker is not null && producer is Producer { IsFarm: true }) continue;
            if (producer.GetItemsInProductionCount(kind) is > 0 and var begun && (producer == asker || producer.WillDeliver))
                count += begun;
        }
        return count;
    }

    /// <summary>
    /// How many are in boats that aren't home yet, carried by gulls, or about to be fetched. What a store keeps room for is
    /// counted there already.
    /// </summary>
    static int CountOutside(ItemProperties kind)
    {
        var count = 0;
        foreach (var boat in Community.PlayerCommunity!.ReturnAllBoats(returnOnlyFinished: false))
            if (boat.ResourceProvider.RegisteredCommunity is null) count += boat.Buildable.Inventory.ReturnCount(kind);
        foreach (var gull in Community.PlayerCommunity.Birds) count += gull.Inventory.ReturnCount(kind);
        foreach (var piece in GameManager.WorldManager!.WrackleInWorld)
            foreach (var item in piece.Inventory.Composition?.ReturnAllItems() ?? [])
                if (item.Properties == kind && item.IsReserved && !item.MoveToInventory.Exists()) count++;
        return count;
    }

    void AddSeaLimits()
    {
        foreach (var kind in Community.PlayerCommunity?.FoundItems ?? [])
            if (kind.SeaLimit >= 0) AddResourceLimit(kind);
    }

    int ReturnRoom(ItemProperties kind) => !_resourceCapacties.TryGetValue(kind, out var room) ? int.MaxValue
        : room > 0 ? room
        : CountMissed(kind);

    /// <summary>
    /// The usual limit is the same for two people as for fifty, so food and drink pass it while the town runs low on them.
    /// Whoever sets a higher one wants more, not less.
    /// </summary>
    int CountMissed(ItemProperties kind) =>
        ReturnResourceLimit(kind) >= DefaultLimitOf(kind) ? Provisions.CountMissing(kind) : 0;

    static int DefaultLimitOf(ItemProperties kind) =>
        kind.SeaLimit >= 0 ? kind.SeaLimit
        : kind.ProductionLimit >= 0 ? kind.ProductionLimit
        : ItemSettings.Current.DefaultProductionLimit;

    void OnItemEvent(GameEvent? gameEvent)
    {
        if (gameEvent is not ItemEvent change) return;
        UpdateResourceCapacity(change.ItemProperties);
        foreach (var kind in change.ProducedItems) UpdateResourceCapacity(kind);
    }
}
