using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>
/// A town with 20 stores. The goal: counting a kind takes as long with 3,000 items as with 600, and leaves no garbage.
/// </summary>
public class StockBench
{
    const int Stores = 20;

    BenchGame _game = null!;
    CommunityInventory _stock = null!;
    ItemProperties _planks = null!;
    Inventory _store = null!;

    [Params(600, 3000)]
    public int Items;

    [GlobalSetup]
    public void Setup()
    {
        _game = new();
        _game.StartTown();

        (_stock, _planks) = (Community.PlayerCommunity!.Inventory, Assets.Get<ItemProperties>("planks"));
        var kinds = ItemSettings.Current.ReturnItemPropertiesWithTag(Item.Tags.Construction);
        var template = Assets.Get<BuildableProperties>("general_store").Prefab;
        for (var i = 0; i < Stores; i++)
        {
            _store = Buildable.Place(
                template, new(20 + i % 5 * 10, 0, i / 5 * 10), Quaternion.Identity, instantPlacement: true).Inventory;
            for (var k = 0; k < Items / Stores; k++) _store.AddItem(new(kinds[k % kinds.Count]));
        }
        _game.Frames.Run(0.1f);
    }

    [GlobalCleanup]
    public void Cleanup() => _game.Dispose();

    [Benchmark]
    public int CountAKind() => _stock.ReturnCount(_planks);

    [Benchmark]
    public int CountEverythingForTheStrip() => _stock.ReturnStorageCount(SubInventoryType.Storage).CountedItems.Count;

    /// <summary>With all that follows after the frame: the shelves, the town's counts, the strip and the bars.</summary>
    [Benchmark]
    public void TakeAnItemAndPutItBack()
    {
        _store.AddItem(_store.RemoveItem(_planks)!);
        _store.LateUpdate();
        _stock.LateUpdate();
    }
}
