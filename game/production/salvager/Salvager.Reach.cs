using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What floats within its reach, and which item it takes next.</summary>
public sealed partial class Salvager
{
    /// <summary>Kinds that the player switches on and off together, and that take equally long.</summary>
    public sealed class SalvageableCategory : IToggleable
    {
        [Authored] ItemProperties _mainItemProperties = null!;
        [Authored] float _salvageTime = 30;
        [Authored] ItemProperties[] _subItemProperties = [];

        public ItemProperties MainItemProperties => _mainItemProperties;
        public IEnumerable<ItemProperties> Kinds => _subItemProperties.Prepend(_mainItemProperties);
        public float SalvageTime => _salvageTime;

        /// <summary>Those within reach now.</summary>
        public List<Item> Items { get; } = [];
        public bool Enabled { get; set; } = true;

        bool IToggleable.IsInteractable => true;
        bool IToggleable.IsCompleted => false;
        bool IToggleable.IsToggled => Enabled;

        public void Toggle() => Enabled = !Enabled;

        public bool Accepts(ItemProperties kind) => kind == _mainItemProperties || _subItemProperties.Contains(kind);
    }

    const float FallbackSalvageTime = 60;

    /// <summary>Debris counts only if it has all of these tags.</summary>
    [Authored] Item.Tags _itemFilter = Item.Tags.FishMarker;
    /// <summary>It takes from the first that has anything.</summary>
    [Authored] SalvageableCategory[] _salvageableCategories = [];

    readonly List<Wrackle> _wrackleInRange = [];
    Item? _cachedClosestAvailableItem;
    int _piecesInWorld = -1;

    public IReadOnlyList<SalvageableCategory> SalvageableCategories => _salvageableCategories;
    public IEnumerable<ItemProperties> Kinds => _salvageableCategories.SelectMany(static category => category.Kinds);
    public Signal SalvageableItemsUpdated { get; } = new();

    /// <summary>A kind that the last search found, but of which the town has enough.</summary>
    ItemProperties? _plentiful;

    /// <summary>The last search found something of which the last catch still waits for room in the stores.</summary>
    bool IsHeldByStores { get; set; }

    static List<Wrackle> WrackleInWorld => GameManager.WorldManager!.WrackleInWorld;

    /// <summary>The one that it has begun, or else the first free one; distance plays no part.</summary>
    public bool TryReturnClosestAvailableItem([NotNullWhen(true)] out Item? item)
    {
        // After loading, the task may ask before the building has had its first frame.
        WatchForNewDebris();
        if (IsCurrentItemSalvageable()) item = CurrentItem;
        else if (IsItemAvailableForSalvage(_cachedClosestAvailableItem)) item = _cachedClosestAvailableItem;
        else item = _cachedClosestAvailableItem = FindAvailableItem();
        return item is not null;
    }

    public bool IsCurrentItemSalvageable() => IsSalvageableItem(CurrentItem);

    public bool IsItemAvailableForSalvage(Item? item) => item is not null && item.IsAvailable() && IsSalvageableItem(item);

    public bool IsSalvageableItem(Item? item) =>
        item is { InventoryType: InventoryType.Wrackle } && item.Inventory.Exists()
        && CategoryOf(item) is { Enabled: true }
        && !IsAtLimit(item);

    public float ReturnSalvageTime(Item item)
    {
        if (CategoryOf(item) is { } category) return category.SalvageTime;
        Log.Exception(
            new NotSupportedException($"Unable to return salvage time for {item.Properties}, this item is not salvageable!"),
            this);
        return FallbackSalvageTime;
    }

    public void CountSalvageableItemsInRange(InventoryAuditor auditor)
    {
        foreach (var piece in _wrackleInRange) piece.Inventory.Count(auditor);
    }

    Item? FindAvailableItem()
    {
        (_plentiful, IsHeldByStores) = (null, false);
        foreach (var category in _salvageableCategories)
        {
            if (!category.Enabled) continue;
            foreach (var item in category.Items)
            {
                if (item.Properties == _plentiful || !item.IsAvailable() || !item.Inventory.Exists()) continue;
                if (IsPiledUp(item.Properties)) IsHeldByStores = true;
                else if (!IsAtLimit(item)) return item;
                else _plentiful = item.Properties;
            }
        }
        return null;
    }

    // The item in work is counted as in production already.
    bool IsAtLimit(Item item) =>
        GameManager.ResourceManager!.IsProductionLimitReached(item.Properties, item == CurrentItem ? 0 : 1);

    bool IsPiledUp(ItemProperties kind) =>
        Export.TryReturnSlot(kind, out var slot) && Buildable.Community.Inventory.CountWithoutRoom(slot) > 0;

    SalvageableCategory? CategoryOf(Item item)
    {
        foreach (var category in _salvageableCategories)
            if (category.Items.Contains(item)) return category;
        return null;
    }

    void StartListening()
    {
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
        GameEventDispatcher.AddListener(GameEventType.WrackleItemSalvage, OnItemSalvaged);
    }

    void StopListening()
    {
        GameEventDispatcher.RemoveListener(GameEventType.TownheartMoved, OnTownheartMoved);
        GameEventDispatcher.RemoveListener(GameEventType.WrackleItemSalvage, OnItemSalvaged);
    }

    // Debris also comes and goes while the town lies still: it is thrown, used up, or dropped by the story.
    void WatchForNewDebris()
    {
        if (WrackleInWorld.Count != _piecesInWorld) UpdateWrackleInRange();
    }

    void UpdateWrackleInRange()
    {
        _piecesInWorld = WrackleInWorld.Count;
        _wrackleInRange.Clear();
        _wrackleInRange.AddRangeWhere(WrackleInWorld, IsInReach);
        UpdateSalvageableItems();
    }

    bool IsInReach(Wrackle piece) =>
        piece.Inventory.Tags.HasFlag(_itemFilter) && WorldManager.IsInSwimmingRadius(piece.Position);

    void UpdateSalvageableItems()
    {
        foreach (var category in _salvageableCategories) category.Items.Clear();
        foreach (var piece in _wrackleInRange)
            foreach (var item in piece.Inventory.Composition?.ReturnAllItems() ?? [])
                Array.Find(_salvageableCategories, category => category.Accepts(item.Properties))?.Items.Add(item);
        SalvageableItemsUpdated.Raise();
    }

    void OnTownheartMoved(GameEvent? gameEvent)
    {
        UpdateWrackleInRange();
        if (CurrentItem is not null && !IsCurrentItemSalvageable()) ResetSalvageProgress();
    }

    void OnItemSalvaged(GameEvent? gameEvent) => UpdateSalvageableItems();
}
