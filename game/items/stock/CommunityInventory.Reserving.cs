/*
 * Claims free items for a caller from the providers known for each kind. The methods for several
 * items fill one list from provider after provider, and a request that falls short goes through
 * Release, which gives back what was already claimed. The closest variants first gather providers
 * for a destination and then take from them by distance.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Reserving is all or nothing. The items are then the caller's to use or to release.</summary>
public sealed partial class CommunityInventory
{
    readonly IComparer<ItemDataInventory> _distanceSorter = new SortInventoriesByDistance();

    public bool TryReserveItem(ItemProperties kind, [NotNullWhen(true)] out Item? item)
    {
        foreach (var provider in _itemData[kind.Id].ItemProviders)
            if ((item = provider.SubInventory.ReturnItemFromProperties(kind)) is not null) return item.Reserve();
        item = null;
        return false;
    }

    public bool TryReserveItems(ItemProperties kind, int amount, [NotNullWhen(true)] out List<Item>? items)
    {
        items = null;
        // Asks for the count first, so that a hopeless request touches no reservation. It leaves
        // items null, while a shortfall after the loop leaves an empty list.
        if (!ReturnContainsItem(kind, amount)) return false;
        items = [];
        // The amount is the target for the shared list, not a share per provider: with 5 wanted
        // and 3 in the list, the next one adds 2 at most.
        foreach (var provider in _itemData[kind.Id].ItemProviders) provider.ReserveItems(kind, amount, items);
        return items.Count == amount || Release(items);
    }

    public bool TryReserveClosestItems(IPathfindingNodeProvider destination, CountedItemProperty counted, out List<Item> items) =>
        TryReserveClosestItems(destination, counted.ItemProperties, counted.Amount, out items);

    /// <summary>From the nearest provider by the walkways, and from the next nearest only what that one lacks.</summary>
    public bool TryReserveClosestItems(IPathfindingNodeProvider destination, ItemProperties kind,
        int amount, out List<Item> items)
    {
        items = [];
        using var candidates = ListPool<ItemDataItemProvider>.Get();
        _itemData[kind.Id].PopulateItemProviders(destination, candidates);
        while (candidates.Count > 0 && items.Count < amount)
        {
            // MinBy passes over null keys while any other key exists, so a candidate without a
            // path comes last.
            var closest = candidates.MinBy(candidate => candidate.Path?.ReturnDistance())!;
            closest.ReserveItems(kind, amount, items);
            // Without this a provider that can't fill the request would be picked again forever.
            candidates.Remove(closest);
        }
        return items.Count == amount || Release(items);
    }

    public bool TryReturnReserveClosestItems(
        IPathfindingNodeProvider destination, IReadOnlyList<CountedItemProperty> countedItems, out List<Item> items)
    {
        if (countedItems is [var only]) return TryReserveClosestItems(destination, only, out items);
        items = [];
        using var providers = ListPool<ItemDataItemProvider>.Get();
        foreach (var counted in countedItems)
        {
            // The tally lives in the caller's own objects, so what an earlier call left there has
            // to go.
            counted.ReservedAmount = 0;
            _itemData[counted.ItemProperties.Id].PopulateItemProviders(destination, providers);
        }
        Sorting.SlowSort<ItemDataItemProvider>(providers, _distanceSorter);
        foreach (var provider in providers)
            if (provider.ReserveItems(countedItems, items)) return true;
        // Reached only if no provider reported the request as met. A total of 0 still succeeds;
        // anything else is released.
        return CountedItemProperty.ReturnTotalAmount(countedItems) == 0 || Release(items);
    }

    /// <summary>Undoes a reservation that fell short; always false.</summary>
    static bool Release(List<Item> items)
    {
        // Cancelled before the list is cleared, as the list is what leads to the claimed items.
        foreach (var item in items) item.CancelReservation();
        items.Clear();
        return false;
    }
}
