using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What a drifter may eat or drink, and the item set aside for it while the rations are handed out.</summary>
public sealed class Diet(Vital vital, Item.Tags tags, ProjectProperties consumeProjectProperties, GameEventType failedEvent)
{
    public sealed class Entry(ItemProperties itemProperties)
    {
        public ItemProperties ItemProperties => itemProperties;

        /// <summary>None forbids the kind.</summary>
        public AssignmentPriority Priority { get; internal set; } = AssignmentPriority.Lowest;
    }

    /// <summary>A diet in a save: the favourite, what the player has changed, and the meals of the last days.</summary>
    [Serializable]
    public sealed class PD(Diet diet)
    {
        readonly Dictionary<int, AssignmentPriority> _entries = diet.Entries
            .Where(entry => entry.Priority != AssignmentPriority.Lowest)
            .ToDictionary(entry => entry.ItemProperties.GetIndex(), entry => entry.Priority);

        readonly int _favourite = (diet.Favourite?.ItemProperties).GetPersistentIndex();

        readonly int[]? _consumedItems = [.. diet.ConsumedItems.Select(kind => kind.GetPersistentIndex())];

        public void Restore(Diet restored)
        {
            foreach (var (index, priority) in _entries)
                if (restored.TryReturnEntry(KindAt(index), out var entry)) entry.Priority = priority;
            restored.SetFavourite(KindAt(_favourite));
            if (_consumedItems is not { Length: > 0 and <= DaysRemembered }) return;
            restored._consumedItems.Clear();
            restored._consumedItems.AddRange(_consumedItems.Select(KindAt));
        }

        static ItemProperties? KindAt(int index) =>
            index >= 0 && PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind) ? kind : null;
    }

    const int DaysRemembered = 5;

    readonly List<ItemProperties?> _consumedItems = [null];
    Item? _itemToConsume;

    /// <summary>In the order of the catalogue.</summary>
    public IReadOnlyList<Entry> Entries { get; } =
        [.. ItemSettings.Current.ReturnItemPropertiesWithTag(tags).Select(kind => new Entry(kind))];

    public ProjectProperties ConsumeProjectProperties => consumeProjectProperties;

    /// <summary>The news that the drifter has had to go without.</summary>
    public GameEventType FailedEvent => failedEvent;

    public Entry? Favourite { get; private set; }
    public ItemProperties? LastReservedItemToConsume { get; private set; }
    public bool HasItemToConsume => _itemToConsume is not null;

    /// <summary>The best of each day, from today backwards.</summary>
    public IReadOnlyList<ItemProperties?> ConsumedItems => _consumedItems;

    CommunityInventory? Stock => vital.Agent.Community?.Inventory;

    public static Diet GetInstance(DietVital vital) => vital.VitalType == VitalType.Hunger
        ? new(vital, Item.Tags.Food, ProjectSettings.Instance.GetAndEatProperties!, GameEventType.AgentAteNoFood)
        : new(vital, Item.Tags.Drink, ProjectSettings.Instance.GetAndDrinkProperties!, GameEventType.AgentDrankNoDrink);

    public int GetConsumableCount() => Stock?.ReturnCount(tags, includeReserved: false) ?? 0;

    /// <summary>The drifter goes without beside meals or drinks, and only the player can change that.</summary>
    public bool ForbidsAllInStock => ReturnNextItem() is null
        && Entries.Any(entry => entry.Priority == AssignmentPriority.None && Stock?.ReturnCount(entry.ItemProperties) > 0);

    public bool TryReturnEntry(ItemProperties? kind, [NotNullWhen(true)] out Entry? entry) =>
        (entry = Entries.FirstOrDefault(candidate => candidate.ItemProperties == kind)) is not null;

    public void SetPriority(ItemProperties kind, AssignmentPriority priority)
    {
        if (!TryReturnEntry(kind, out var entry) || entry.Priority == priority) return;
        entry.Priority = priority;
        GameEvent.Dispatch(GameEventType.AgentDietUpdated);
    }

    /// <summary>Without a kind one is drawn.</summary>
    public void SetFavourite(ItemProperties? kind)
    {
        var isKnown = TryReturnEntry(kind, out var entry);
        Favourite = entry ?? Entries.GetRandom();
        if (!isKnown && kind is not null)
            Log.Error($"Unable to apply '{kind}' as favourite, no entry found in diet for this item. " +
                $"'{Favourite?.ItemProperties}' was assigned as replacement.", vital.Agent);
    }

    /// <summary>Of the kinds with at least that priority: the favourite, else the last one in stock.</summary>
    public bool TryReserveItemToConsume(AssignmentPriority priority)
    {
        if (Favourite is not null && TryReserveItemToConsume(Favourite, priority)) return true;
        for (var i = Entries.Count - 1; i >= 0; i--)
            if (TryReserveItemToConsume(Entries[i], priority)) return true;
        return false;
    }

    /// <summary>The item stays reserved, now for the caller.</summary>
    public bool TryReturnAndClearItemToConsume([NotNullWhen(true)] out Item? item)
    {
        (item, _itemToConsume) = (_itemToConsume, null);
        return item is not null;
    }

    public void UnreserveAndClearItemToConsume()
    {
        if (TryReturnAndClearItemToConsume(out var item)) item.CancelReservation();
    }

    public void ClearLastReservedItemToCosume() => LastReservedItemToConsume = null;

    public void OnDayStarted()
    {
        _consumedItems.Insert(0, null);
        if (_consumedItems.Count > DaysRemembered) _consumedItems.RemoveAt(DaysRemembered);
    }

    public void ConsumeItem(Item item)
    {
        if (_consumedItems[0] is not { } best || best.Quality?.Value < item.Properties.Quality?.Value)
            _consumedItems[0] = item.Properties;
    }

    /// <summary>Before the day's first meal, the one that the drifter is on its way to.</summary>
    public ItemProperties? ReturnItemConsumedToday() => _consumedItems[0] ?? ReturnItemUnderWay();

    /// <summary>
    /// The meal under way or set aside; for a drifter who isn't hungry yet, what it would take of today's stock.
    /// </summary>
    public ItemProperties? ReturnNextItem() => ReturnItemUnderWay() ?? LastReservedItemToConsume ?? Entries.Reverse()
        .Where(entry => entry.Priority != AssignmentPriority.None && Stock?.ReturnCount(entry.ItemProperties) > 0)
        .MaxBy(entry => (entry.Priority, entry == Favourite))?.ItemProperties;

    ItemProperties? ReturnItemUnderWay() => vital.Project switch
    {
        { GeneralItems: [var item, ..] } => item.Properties,
        { Assignments: [{ ItemsToHaul: [var load, ..] }, ..] } => load.Item.Properties,
        _ => null,
    };

    bool TryReserveItemToConsume(Entry entry, AssignmentPriority priority)
    {
        if (entry.Priority < priority || Stock?.TryReserveItem(entry.ItemProperties, out _itemToConsume) != true) return false;
        LastReservedItemToConsume = entry.ItemProperties;
        return true;
    }
}
