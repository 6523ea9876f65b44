/*
 * Checks that contents, reservations and room kept for expected items survive a save and a load.
 * Reload takes records through the whole cycle, from capture and serialization to new inventories,
 * and each test compares what comes out. References between records are handled in a pass of their
 * own, after all records have been captured or restored, because an inventory may expect an item
 * that another one holds.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class InventorySaveTests
{
    static Inventory Make(int capacity)
    {
        var inventory = new SceneObject("Crate").Add<Inventory>();
        inventory.GetOrAddSubInventory(SubInventoryType.Storage, capacity);
        return inventory;
    }

    /// <summary>Captures, writes, reads and restores into new inventories of this capacity.</summary>
    static Inventory[] Reload(Func<InventoryPersistentData[]> capture, int capacity = 5)
    {
        // Capturing has to happen between the two lifecycle calls. The references are filled in
        // only after every record exists, and before anything is serialized.
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Saving);
        var records = capture();
        InventoryPersistentData.PopulateAllReferences();
        var files = Array.ConvertAll(records, PersistenceLifeCycle.Serialize);
        PersistenceLifeCycle.OnPostPersistenceAction();

        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Loading);
        // One inventory for each record, matched by position, so results come in the order of
        // capture. Without ToArray the query would make new inventories each time it is read, and
        // the caller would get empty ones.
        var restored = records.Select(_ => Make(capacity)).ToArray();
        foreach (var (file, inventory) in files.Zip(restored))
            ((InventoryPersistentData)PersistenceLifeCycle.Deserialize(file)).Restore(inventory);
        InventoryPersistentData.RestoreAllReferences();
        PersistenceLifeCycle.OnPostPersistenceAction();
        return restored;
    }

    static void Discard(params Inventory[] inventories) =>
        Array.ForEach(inventories, inventory => inventory.SceneObject.Destroy());

    [Fact]
    public void Room_that_waits_for_an_item_which_no_record_holds_finds_no_other_item()
    {
        using var town = Town.Start(drifters: 0);
        var (source, target) = (Make(5), Make(5));
        Item rope = new(Town.Kind("rope")), adrift = new(Town.Kind("planks"));
        source.AddItem(adrift);
        // The plank had the number 0 in this earlier save; the rope will have it in the next.
        Discard(Reload(() => [new(source)]));
        // From here on the planks lie in no inventory, yet the target goes on expecting them. The
        // record of the target thus refers to an item that no record holds.
        source.TakeItem(adrift);
        source.AddItem(rope);
        rope.Reserve();
        target.ReserveIncomingItem(adrift);

        var loaded = Reload(() => [new(target), new(source)]);
        // The expectation is dropped and not passed on to the rope, which also keeps its
        // reservation.
        Assert.Empty(loaded[0].ReturnIncomingItems()!);
        Assert.True(Assert.Single(loaded[1].ReturnAllItems()).IsReserved);
        Discard([source, target, .. loaded]);
    }

    [Fact]
    public void The_older_layout_brings_back_what_fits_and_what_is_expected()
    {
        using var town = Town.Start(drifters: 0);
        static List<Item> New(params string[] kinds) => [.. kinds.Select(kind => new Item(Town.Kind(kind)))];

        // Fills the records by hand in the older layout. Three items are stored for a capacity of
        // 2, and the tar that the store expects is held by the carrier, whose record comes second.
        var loaded = Reload(capacity: 2, capture: () =>
        {
            var carried = New("tar");
            var carrier = new InventoryPersistentData(null) { Storage = ItemPersistentData.FromItems(carried) };
            var store = new InventoryPersistentData(null)
            {
                Storage = ItemPersistentData.FromItems(New("rope", "rope", "salt")),
                Composition = ItemPersistentData.FromItems(New("planks", "rope", "planks")),
                IncomingStorage = ItemPersistentData.ToIndices(carried),
            };
            Assert.Equal(Town.Items("planks 2, rope 1"), store.ReturnCountedItems(SubInventoryType.Composition));
            return [store, carrier];
        });

        Assert.StartsWith("Not all items could be restored", Assert.Single(town.TakeLog()).Message);
        // Two of the three stored items fit, and the one left over is logged once. The composition
        // gets all three back, as the capacity of 2 is that of the storage.
        Assert.Equal((2, 3), (loaded[0].ReturnCount(), loaded[0].ReturnCount(SubInventoryType.Composition)));
        // The expected item has to be the very tar restored in the carrier, although the store was
        // restored before it.
        Assert.Equal(loaded[1].ReturnAllItems(), loaded[0].ReturnIncomingItems());
        Discard(loaded);
    }
}
