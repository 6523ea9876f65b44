/*
 * Keeps the loads that a drifter hauls for its project, the one item reserved for work in place,
 * and its water. New items must pass ReturnCanHaulItem; then AddItemToHaulUnique builds the load
 * and lists it, unless the item already lies where it should. The ways in differ in what they
 * claim first: room in a store, an entry of the project's general items, or nothing. Restoring
 * skips the capacity test. Loads leave one by one through RemoveItemToHaul or together through
 * ReleaseItemsToHaul, and both dispose of them.
 */
using System.Diagnostics.CodeAnalysis;
using static WrackleGame.ItemToHaul;

namespace WrackleGame;

/// <summary>The items that a drifter has taken on.</summary>
public sealed partial class ProjectAssignment
{
    const float MillilitresPerItem = 1000;

    /// <summary>
    /// Holds an item at most once, as AddItemToHaulUnique alone adds to it. A load that reaches
    /// Finished later stays listed until it is removed or released, so counts of open work must
    /// filter by state.
    /// </summary>
    readonly List<ItemToHaul> _itemsToHaul = [];

    public IReadOnlyList<ItemToHaul> ItemsToHaul => _itemsToHaul;

    /// <summary>The one that the drifter works on where it lies.</summary>
    public Item? ReservedItem { get; private set; }

    /// <summary>In millilitres.</summary>
    public float Water { get; private set; }

    public bool RequiresStorageSpace => project.Properties.RequiresGeneralStorageSpace;

    /// <summary>Where items lie on their way: in the drifter's hands, or in the boat that it steers.</summary>
    public Inventory ReturnTransitInventory()
    {
        // A passenger carries in its own hands, even when the assignment has a boat.
        if (!agent.IsCaptain) return agent.Inventory;
        if (Boat.Exists() && agent.Boat == Boat) return Boat.Buildable.Inventory;
        Log.Error($"'{agent.Name}' is a captain, but not of boat '{Boat.OrNull()?.Name ?? "null"}' referenced by the project " +
            "assignment!", agent);
        return agent.Inventory;
    }

    /// <summary>
    /// With PickupOnly the trip ends where the item is carried, so target and transit are the same
    /// inventory. Otherwise the result is null when the project has no target.
    /// </summary>
    public Inventory? ReturnTargetInventory() =>
        project.Properties.PickupOnly ? ReturnTransitInventory() : project.TargetInventory;

    public int ReturnItemHaulingCapacity()
    {
        // Chosen by the assignment's boat alone, without asking whether the drifter is its captain
        // as ReturnTransitInventory does.
        var carrier = Boat.Exists() ? Boat.Buildable.Inventory : agent.Inventory;
        if (project.SalvageTarget is null) return carrier.ReturnStorageCapacity();
        // Salvagers take on more in the middle of a trip: what is stowed by then, or was never put away, takes up room.
        var stowed = carrier.ReturnCount(SubInventoryType.Storage, includeReserved: true)
            - _itemsToHaul.Count(load => load.Item.Inventory == carrier);
        // Loads already aboard are left out of what is stowed, because ReturnCanHaulItem counts
        // the unfinished ones itself. With a capacity of 10 and 6 items aboard, 2 of them listed,
        // 4 are stowed and the result is 6.
        return carrier.ReturnStorageCapacity() - stowed;
    }

    /// <summary>
    /// An item that already lies in the transit inventory takes no further room. For others the
    /// comparison is strict: with a capacity of 4, a drifter with 3 unfinished loads may add one,
    /// and with 4 it may not.
    /// </summary>
    public bool ReturnCanHaulItem(Item item) =>
        item.Inventory == ReturnTransitInventory() || ReturnRemainingItemToHaulCount() < ReturnItemHaulingCapacity();

    /// <summary>
    /// No store keeps places for a boat's load, so what it has taken on already counts here as stored. Or it would come home with
    /// more than the town has room for, and couldn't sail again until that is used up.
    /// </summary>
    public bool HasRoomAtHome(Item item)
    {
        var stores = agent.Community!.Inventory;
        if (!Boat.Exists() || !stores.FitsItem(item)) return stores.FitsItem(item);
        // Union counts an item once, even if it is both aboard and on the list.
        var load = Boat.Buildable.Inventory.ReturnAllItems().Union(_itemsToHaul.Select(taken => taken.Item));
        // Liquids and other goods are counted apart. With a capacity of 20 for a dry item, 19 dry
        // items in the load leave room for it and 20 don't, however much liquid is aboard.
        return load.Count(taken => taken.Properties.IsLiquid == item.Properties.IsLiquid) < stores.GetCapacity(item.Properties);
    }

    public bool ReturnIsItemToHaul(Item item) => _itemsToHaul.Exists(load => load.Item == item);

    public int ReturnRemainingItemToHaulCount() => _itemsToHaul.Count(load => load.State != HaulState.Finished);

    /// <summary>
    /// Finds the first match in the order of adding; the out value is null when the result is
    /// false.
    /// </summary>
    public bool TryReturnItemToHaul(HaulState state, [NotNullWhen(true)] out ItemToHaul? itemToHaul) =>
        (itemToHaul = _itemsToHaul.Find(load => load.State == state)) is not null;

    public bool HasItemsInTransitWithoutReservedStorageSpace() =>
        _itemsToHaul.Exists(load => load.State == HaulState.Transit && !load.HasStorageSpaceReserved());

    public string ReturnItemsToHaulString() =>
        string.Join(", ", _itemsToHaul.Select(load => $"'{load.Item.Properties.LocalizedName}'"));

    /// <summary>An item that isn't the project's yet. Without a boat it goes to a store, where room is kept for it.</summary>
    public bool AddItemToHaul(Item item, SubInventoryType subInventory)
    {
        if (!ReturnCanHaulItem(item)) return false;
        var needsRoom = !Boat.Exists() && !item.MoveToInventory.Exists();
        // Room is asked for only without a boat and when the item has no inventory to move to yet.
        // It must be had before the load is built, so a full store ends the attempt with the list
        // untouched.
        if (needsRoom && !agent.Community!.ReserveIncomingItems(item, subInventory)) return false;
        if (AddItemToHaulUnique(out var load, item, subInventory, isGeneralListItem: false))
        {
            // A finished load isn't kept in the list, so its item isn't reserved either.
            if (load.State != HaulState.Finished) item.Reserve();
            return true;
        }
        item.UnreserveMoveToInventory();
        return false;
    }

    public bool AddGeneralItemToHaul(Item item, SubInventoryType subInventory) => AddGeneralItemToHaul(out _, item, subInventory);

    public bool AddGeneralItemToHaul([NotNullWhen(true)] out ItemToHaul? itemToHaul, Item item, SubInventoryType subInventory)
    {
        itemToHaul = null;
        if (!ReturnCanHaulItem(item)) return false;
        // Taking the item off the general list claims it for this drifter. The capacity test comes
        // earlier, so that a full drifter leaves the list alone, and a failed add below puts the
        // item back. Callers must pass an item that is still on that list, or this throws.
        if (!project.GeneralItems.Remove(item))
            throw new NotSupportedException(
                $"Item '{item.Properties.LocalizedName}' was being added as general item to haul for " +
                $"agent '{agent.Name}' working on project '{project.Properties}', but it is not in the projects " +
                "general items list!");
        if (AddItemToHaulUnique(out itemToHaul, item, subInventory, isGeneralListItem: true)) return true;
        project.GeneralItems.Add(item);
        return false;
    }

    public bool AddItemToPickup(Item item) =>
        project.Properties.PickupOnly
        && ReturnCanHaulItem(item)
        && AddItemToHaulUnique(out _, item, SubInventoryType.Storage, isGeneralListItem: false);

    /// <summary>An item that already lies where it should go counts as added, but isn't kept.</summary>
    public bool AddItemToHaulUnique(
        [NotNullWhen(true)] out ItemToHaul? itemToHaul, Item item, SubInventoryType subInventory, bool isGeneralListItem)
    {
        itemToHaul = null;
        // A duplicate is refused without a log entry, and the out value stays null.
        if (ReturnIsItemToHaul(item)) return false;
        if (!TryGet(out itemToHaul, this, item, subInventory, isGeneralListItem))
        {
            Log.Error("ItemToHaul is in state 'NONE'. this is a bug!", agent);
            return false;
        }
        if (itemToHaul.State != HaulState.Finished) _itemsToHaul.Add(itemToHaul);
        return true;
    }

    /// <summary>False also for an item whose destination has no place for it; it is let go.</summary>
    public bool RestoreItemToHaul(Item item, SubInventoryType subInventory, bool isGeneralListItem)
    {
        if (!TryRestoreItemToHaul(out var load, item, subInventory, isGeneralListItem)) return false;
        // The load had to be built first, as it is the load that knows whether its destination has
        // a place.
        if (load.HasDestination) return true;
        Log.Error($"'{item.Properties}' was on its way to {load.TargetSubInventory} of '{load.TargetInventory.Name}'", agent);
        RemoveItemToHaul(load);
        return false;
    }

    public bool TryRestoreItemToHaul(
        [NotNullWhen(true)] out ItemToHaul? itemToHaul, Item item, SubInventoryType subInventory, bool isGeneralListItem)
    {
        if (AddItemToHaulUnique(out itemToHaul, item, subInventory, isGeneralListItem)) return true;
        Log.Error($"ItemToHaul '{item.Properties}' could not be restored for agent '{agent.Name}' assigned to project " +
            $"'{project.Properties}'", agent);
        return false;
    }

    /// <summary>
    /// Only for items that belong to this project; others are logged and left alone.
    /// </summary>
    public bool RemoveItem(Item item)
    {
        if (item.Project == project) return RemoveItemToHaul(item);
        Log.Error($"Item '{item.Properties.LocalizedName}' is removed from project assignment with '{agent.Name}' for project " +
            $"'{project.Properties}'", agent);
        return false;
    }

    public bool RemoveItemToHaul(Item item)
    {
        if (_itemsToHaul.FindLast(load => load.Item == item) is not { } found) return false;
        // Only reported: the load is removed all the same.
        if (found.State == HaulState.Transit) Log.Error("Item to haul should not be removed when it is in transit!", agent);
        return RemoveItemToHaul(found);
    }

    public bool RemoveItemToHaul(ItemToHaul itemToHaul)
    {
        // Disposes only of a load that was still listed, so a second call for the same one returns
        // false and does nothing.
        if (!_itemsToHaul.Remove(itemToHaul)) return false;
        itemToHaul.Dispose(finished: false);
        return true;
    }

    public void RemoveItemsToPickup()
    {
        // Runs backwards because each removal shifts the later entries down. Loads in transit
        // stay, since the drifter already carries them.
        for (var i = _itemsToHaul.Count - 1; i >= 0; i--)
            if (_itemsToHaul[i].State is HaulState.None or HaulState.Pickup) RemoveItemToHaul(_itemsToHaul[i]);
    }

    public void ReserveItem(Item item)
    {
        // Asking again for the same item changes nothing, so Reserve isn't called twice. A
        // different item takes over the single slot, after the former one's reservation is
        // cancelled.
        if (ReservedItem == item) return;
        if (ReservedItem is { } former)
        {
            Log.Error($"Adding a reserved item ({item}) to agent \"{agent.Name}\" but it still had an associated reserved item " +
                $"({former})", agent);
            former.CancelReservation();
        }
        ReservedItem = item;
        item.Reserve();
    }

    public void UnreserveItem(Item item)
    {
        // A mismatch leaves both items and the slot as they are.
        if (ReservedItem != item)
        {
            Log.Error($"Trying to unreserve item \"{item}\" for agent \"{agent.Name}\" but it was not reserved by this agent " +
                $"(currently reserved item by this agent is \"{ReservedItem}\")", agent);
            return;
        }
        item.CancelReservation();
        ReservedItem = null;
    }

    /// <summary>That the item is reserved came back with the item.</summary>
    public void RestoreReservedItem(Item item)
    {
        if (ReservedItem is { } former)
        {
            Log.Error($"Restoring a reserved item ({item}) to agent \"{agent.Name}\" but it still had an associated reserved " +
                $"item associated ({former})", agent);
            former.CancelReservation();
        }
        ReservedItem = item;
    }

    /// <summary>The item is poured out and gone.</summary>
    public void AddWater(Item item)
    {
        // Water rises only if the inventory hands over this very item; an item without an
        // inventory ends in the error. Two items poured out make 2000.
        if (item.Inventory.OrNull()?.TakeItem(item) == item) Water += MillilitresPerItem;
        else Log.Error("Huh?", agent);
    }

    /// <summary>
    /// Stops at zero: taking 500 from 300 leaves 0.
    /// </summary>
    public void RemoveWater(float amount) => Water = MathF.Max(0, Water - amount);

    void ReleaseItemsToHaul(bool finished)
    {
        // Clears the list only after the loop, as removing loads one by one would change the list
        // while it is being walked.
        foreach (var load in _itemsToHaul) load.Dispose(finished);
        _itemsToHaul.Clear();
    }
}
