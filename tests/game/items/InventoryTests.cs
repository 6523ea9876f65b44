/*
 * Tests how an inventory counts, reserves, refuses and announces items, and then the item events,
 * the random deck and the list of kinds. Most of it works on _crate, which has room for three and
 * is made anew for each test. Add puts a new item into the crate and fails at once if it is
 * refused, while New leaves the item loose for tests that expect a refusal. Announcements come
 * with the game's frames, so tests that listen for them have to step the game.
 */
using WrackleGame;
using static WrackleGame.SubInventoryType;

namespace Wrackle.Tests;

/// <summary>Inventories by themselves, without a town.</summary>
public class InventoryTests : GameTest
{
    readonly Inventory _crate;

    public InventoryTests()
    {
        // Set before the first inventory is made, as no town does it here.
        GameSettings.SetInstance(Assets.Get<GameSettings>("game"));
        _crate = Make(capacity: 3);
    }

    static Inventory Make(int capacity)
    {
        var inventory = new SceneObject("Crate").Add<Inventory>();
        inventory.Initialize(InventoryType.Boat);
        inventory.GetOrAddSubInventory(SubInventoryType.Storage, capacity);
        return inventory;
    }

    static Item New(string kind) => new(Town.Kind(kind));

    Item Add(string kind, SubInventoryType partition = SubInventoryType.Storage)
    {
        var item = New(kind);
        Assert.True(_crate.AddItem(item, partition));
        return item;
    }

    [Fact]
    public void A_reservation_made_anywhere_takes_the_item_out_of_what_is_free()
    {
        var (first, last) = (Add("planks"), Add("planks"));
        Assert.True(last.Reserve());
        Assert.False(last.Reserve());
        // Two items lie in the crate, but the reserved one counts only when asked for.
        Assert.Equal((1, 2), (_crate.ReturnCount(), _crate.ReturnCount(includeReserved: true)));
        Assert.Same(first, _crate.PeekAtFirstItem());

        // It leaves without its reservation, and the slot it left no longer follows it.
        Assert.True(last.TakeFromInventory());
        Assert.False(last.IsReserved);
        var other = Make(1);
        // Reserved while it lies in no inventory, the item still counts as taken in the next one:
        // 0 free of 1. Cancelling frees it there, and the crate stays at 1 because it no longer
        // follows the item.
        last.Reserve();
        other.AddItem(last);
        Assert.Equal((1, 0), (_crate.ReturnCount(), other.ReturnCount()));
        last.CancelReservation();
        Assert.Equal((1, 1), (_crate.ReturnCount(), other.ReturnCount()));

        first.Reserve();
        _crate.Clear();
        Assert.False(first.IsReserved);
    }

    [Fact]
    public void Room_that_was_kept_for_an_item_is_its_own_even_when_others_have_filled_the_crate()
    {
        // Two ropes and the kept room use up the capacity of 3, so no further planks can be
        // expected or fit.
        Add("rope");
        Add("rope");
        var expected = New("planks");
        Assert.True(_crate.ReserveIncomingItem(expected));
        Assert.False(_crate.ReserveIncomingItem(New("planks")));
        Assert.False(_crate.FitsInInventory(New("planks")));
        // Adding is less strict than asking: this third rope goes in although the last room is
        // kept. The expected planks still get theirs afterwards, as the fourth item.
        Add("rope");

        Assert.True(_crate.AddItem(expected));
        Assert.False(expected.MoveToInventory.Exists());
        Assert.False(_crate.HasIncomingItems());
        // Goes in even now, while ordinary planks are refused, so the limit depends on the kind.
        // That makes three ropes, the planks and the core: 5 items for a capacity of 3.
        Assert.True(_crate.AddItem(New("star_core")));
        Assert.False(_crate.AddItem(New("planks")));
        Assert.Contains("No capacity available", Assert.Single(TakeLog()).Message);
        Assert.Equal(5, _crate.ReturnCount());
    }

    [Fact]
    public void Changes_are_announced_once_a_frame_with_the_new_weight_and_a_listeners_own_in_the_next()
    {
        var weights = new List<float>();
        _crate.InventoryUpdatedEvent.Add(() =>
        {
            weights.Add(_crate.Weight);
            // Adds only on the first call, since each addition leads to another announcement and
            // it would never end.
            if (weights.Count == 1) Add("bricks");
        });
        Add("planks");
        Add("rope");
        Game.Run(0.1f);
        // Planks and rope are announced together with a weight of 3, and the bricks, added while
        // listening, a frame later with 7.
        Assert.Equal([3, 7], weights);
    }

    [Fact]
    public void A_composition_takes_what_it_is_made_of_and_tells_its_progress()
    {
        _crate.InitializeComposition(Town.Items("planks 3, rope 2"));
        var progress = new List<float>();
        _crate.CompositionUpdatedEvent.Add(progress.Add);
        var built = Enumerable.Range(0, 3).Select(_ => Add("planks", Composition)).ToList();
        // A fourth plank is refused because the composition needs only three, and the message
        // about it is taken from the log.
        Assert.False(_crate.AddItem(New("planks"), Composition));
        TakeLog();
        // A step between the changes keeps them apart, as changes within one frame are announced
        // as one.
        Game.Step();
        _crate.TakeItem(built[0]);
        Game.Step();
        _crate.FillComposition();

        // Five items are needed in all: 3 of 5 give 0.6, taking one out leaves 2 of 5 or 0.4, and
        // filling up gives 1.
        Assert.Equal([0.6f, 0.4f, 1], progress);
        Assert.Equal(Town.Items("planks 3, rope 2"), _crate.ReturnInventory(Composition)!.ReturnAsCounteItemPropertyArray());
        Assert.All(_crate.ReturnAllItems(Composition), item => Assert.Same(_crate, item.Inventory));
    }

    [Fact]
    public void A_kind_that_a_composition_lists_twice_can_be_taken_out_whole()
    {
        _crate.InitializeComposition(Town.Items("planks 2, rope 1, planks 1"));
        _crate.FillComposition();

        // The planks are listed as 2 and 1, so three of the four items share a kind. Each must
        // come back as itself, including the one from the second entry.
        Assert.Equal(4, _crate.ReturnAllItems(Composition).Count(item => _crate.TakeItem(item) == item));
    }

    [Fact]
    public void Only_new_and_imported_items_are_exported()
    {
        _crate.GetOrAddSubInventory(Import);
        _crate.GetOrAddSubInventory(Export, 1);
        var foreign = New("tar");
        Make(1).AddItem(foreign);
        // In order: a loose item, an imported one, one that lies in another inventory, and one
        // from the crate's own storage.
        Item[] items = [New("salt"), Add("kelp", Import), foreign, Add("rope")];

        Assert.Equal([true, true, false, false], items.Select(_crate.ExportItem));
        // Both are in, although the export partition was made with a capacity of 1. The kelp has
        // also left the import partition.
        Assert.Equal(items[..2], _crate.ReturnAllItems(Export));
        Assert.True(_crate.ReturnIsEmpty(Import));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void An_item_event_raised_by_a_listener_leaves_the_running_one_alone()
    {
        // Raises a second event in the middle of the first. If the two shared their data, the
        // listener below would hear of tar.
        GameEventDispatcher.AddListener(GameEventType.ItemsProduced,
            _ => ItemEvent.Dispatch(GameEventType.ItemResourceLimitUpdated, Town.Kind("tar")));
        string? heard = null;
        GameEventDispatcher.AddListener(GameEventType.ItemsProduced,
            e => heard = $"{e!.EventType} {string.Join(' ', ((ItemEvent)e).ProducedItems)}");

        ItemEvent.DispatchItemsProduced([New("rope"), New("planks"), New("rope")]);
        // The rope was produced twice but is named once, in the order of first appearance.
        Assert.Equal("ItemsProduced rope planks", heard);
    }

    [Fact]
    public void A_deck_of_kinds_deals_each_its_share_before_it_is_refilled()
    {
        var deck = new TaggedItemPropertiesRandomizer();
        // Sets the fields by their names as text, so renaming one in the deck breaks this test
        // only when it runs.
        Town.Override(deck, "_mode", TaggedItemPropertiesRandomizer.Modes.RandomFromCachedList);
        Town.Override(deck, "_tag", Item.Tags.Seed);
        Town.Override(deck, "_itemsToExclude", new[] { Town.Kind("herb_seed") });
        Town.Override(deck, "_cachedListRefillCount", 2);
        deck.Initialize();
        // Without the herb seed two kinds remain, and two of each make a deck of four. Every four
        // draws must therefore hold both kinds twice; sorting removes the random order, and five
        // rounds cover the refills.
        for (var round = 0; round < 5; round++)
            Assert.Equal(["potato_seed", "potato_seed", "tomato_seed", "tomato_seed"],
                Enumerable.Range(0, 4).Select(_ => deck.GetRandom()!.Name).Order());
    }

    [Fact]
    public void Every_kind_is_listed_once_and_has_an_id_of_its_own_and_its_looks()
    {
        var kinds = ItemSettings.Current.ItemProperties;
        // Comparing the sorted names finds a kind that is missing from the list as well as one
        // that is listed twice.
        Assert.Equal(Assets.All<ItemProperties>().Select(kind => kind.Name).Order(), kinds.Select(kind => kind.Name).Order());
        Assert.Distinct(kinds.Select(kind => kind.Id));
        Assert.All(kinds, kind => Assert.True(
            kind is { InventorySprite: not null, StorageVisualPrefab.IsAlive: true,
                WrackleProperties.VisualPrefabs.Count: > 0 }));
    }
}
