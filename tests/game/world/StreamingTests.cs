using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The row of tiles alone: a world without a town in it.</summary>
public class StreamingTests : GameTest
{
    readonly World _world;
    readonly List<GameEventType> _heard;

    public StreamingTests()
    {
        Content.LoadText("""
            VoronoiData last: { randomSiteCount: 1, isEndTile: true, regions: [{ region: Utopia, anchors: [0 0] }] }
            VoronoiData broken: { randomSiteCount: 1, voronoiBounds: 0 0 1e9 1e9 }
            VoronoiData woods:
              randomSiteCount: 9
              regions: [{ region: Forest, anchors: [0 0] }]
              landmarks: [{ position: 100 0 }]
            WorldTileProvider three: { tiles: [woods, last, open_water_tile] }
            TileProperties elsewhere:
              { tileGenerator: layout_only, startSubTileGenerators: [woods], fallbackWorldTileProvider: more_open_water }
            """);
        GameSettings.SetInstance(Assets.Get<GameSettings>("game"));
        _world = new(Assets.Get<TileProperties>("open_water"));
        _world.Spawn();
        _heard = Listen(GameEventType.WorldTileAdded, GameEventType.WorldTileRemoved);
    }

    float EastEdge => _world.Tiles[^1].WorldBounds.Max.X;

    string Row => string.Join(' ', _world.Tiles.Select(tile => tile.Regions[0].Type));

    [Fact]
    public void A_tile_joins_when_the_edge_comes_near_and_the_westmost_leaves_once_the_town_is_past_two()
    {
        var range = WorldMapManager.ReturnTileSpawningRange(1500);
        SailTo(4000 - range);
        Assert.Single(_world.Tiles);
        SailTo(4001 - range);
        Assert.Equal(new Rect(4000, -4000, 8000, 8000), _world.Tiles[1].WorldBounds);
        Assert.Contains(_world.Tiles[0].Regions[0], _world.Tiles[1].Regions[0].Neighbors);

        while (_world.Tiles.Count < 6) _world.AddNextTile(Tile("open_water_tile"), synchronous: true);
        SailTo(11999);
        Assert.Equal(6, _world.Tiles.Count);
        _world.UpdateTiles(new(30000, 0));
        _world.PruneWorldTiles();
        Assert.Equal([1, 2, 3, 4, 5], _world.Tiles.Select(tile => tile.Index));
        Assert.Equal((5, GameEventType.WorldTileRemoved),
            (_heard.Count(type => type == GameEventType.WorldTileAdded), _heard[^1]));
    }

    [Fact]
    public void A_tile_that_has_left_the_row_is_not_kept_in_memory()
    {
        var first = FirstTile();
        for (var i = 0; i < 5; i++) SailTo(EastEdge - 1);
        GC.Collect();
        Assert.False(first.IsAlive);

        WeakReference FirstTile() => new(_world.Tiles[0]);
    }

    [Fact]
    public void No_tile_joins_after_the_end_tile_not_even_one_that_was_under_way()
    {
        _world.UpdateTiles(new(3999, 0));
        _world.AddNextTile(Tile("last"), synchronous: true);
        SailTo(EastEdge - 1);

        Assert.Equal("Rural Utopia", Row);
        Assert.False(_world.TryForceNextTile(new Picker()));
    }

    [Fact]
    public void The_end_tile_drops_none_of_those_where_the_town_may_still_have_something_to_do()
    {
        for (var i = 0; i < 3; i++) SailTo(EastEdge - 1);
        Assert.Equal(4, _world.Tiles.Count);
        _world.AddNextTile(Tile("last"), synchronous: true);
        SailTo(EastEdge - 1);
        Assert.Equal(5, _world.Tiles.Count);
    }

    [Fact]
    public void An_overtaken_tile_joins_behind_the_forced_one_with_its_own_regions_and_holds_back_further_tiles()
    {
        _world.UpdateTiles(new(3999, 0));
        Game.Step();
        _world.AddNextTile(Tile("woods"), synchronous: true);
        _world.UpdateTiles(new(11999, 0));
        Game.Run(1);

        Assert.Equal("Rural Forest Rural", Row);
        Assert.Equal([1, 9, 1], _world.Tiles.Select(tile => ((VoronoiRegion)tile.Regions[0].DataRegion!).Sites.Count));
        Assert.Equal(8100, _world.Tiles[1].Landmarks[0].WorldPosition.X);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tile_whose_diagram_fails_is_given_up_and_another_takes_its_place(bool synchronous)
    {
        _world.AddNextTile(Tile("broken"), synchronous);
        Game.Run(1);
        Assert.Single(TakeLog());

        SailTo(3999);
        Assert.Equal("Rural Rural", Row);
    }

    [Fact]
    public void Another_world_starts_afresh_even_from_the_end_tile()
    {
        _world.UpdateTiles(new(3999, 0));
        _world.AddNextTile(Tile("last"), synchronous: true);
        _world.RepositionTownheart(new(9000, 0, 0), Quaternion.Identity, 0);

        Assert.False(_world.UpdateTileProperties(_world.TileProperties));
        Assert.True(_world.UpdateTileProperties(Assets.Get<TileProperties>("elsewhere")));
        Game.Run(1);
        Assert.Equal(("Forest", 0), (Row, _world.TownheartMaxX));
        SailTo(3999);
        Assert.Equal("Forest Rural", Row);
    }

    [Fact]
    public void The_town_may_go_to_the_very_edge_but_no_farther()
    {
        Assert.True(_world.RepositionTownheart(new(4000, 0, 0), Quaternion.Identity, 0));
        Assert.False(_world.RepositionTownheart(new(4001, 0, 0), Quaternion.Identity, 0));
        Assert.Contains("outside the world bounds", Assert.Single(TakeLog()).Message);
        Assert.Equal(4000, _world.TownheartWorldPosition.X);
    }

    [Fact]
    public void A_quest_keeps_its_place_in_the_row_and_the_row_short_until_it_is_done()
    {
        _world.AddNextTile(Tile("woods"), synchronous: true);
        var objective = new Objective();
        var blocker = new WorldTileSpawningBlocker { Enabled = true, QuestObjective = objective };
        blocker.AddBlockingSpawner(_world.Tiles[1].Landmarks[0]);

        for (var i = 0; i < 3; i++) SailTo(EastEdge - 1);
        Assert.Equal("Rural Forest Rural", Row);
        Assert.Equal([true, false, true], _world.Tiles.Select(WorldManager.CanPruneWorldTile));

        objective.IsDone = true;
        blocker.LateUpdate();
        SailTo(EastEdge - 1);
        Assert.Equal(4, _world.Tiles.Count);
    }

    [Fact]
    public void A_provider_gives_each_tile_once_before_any_again_unless_a_picker_needs_it()
    {
        var provider = Assets.Get<WorldTileProvider>("three");
        string Draw(Picker? picker = null) => provider.GetNextWorldTile(_world, picker)?.SubTileGeneratorPrefab!.Name ?? "none";

        Assert.Equal(["woods", "woods", "none"], [Draw(new()), Draw(new()), Draw(new() { Wanted = WorldRegionType.City })]);
        Assert.Equal(["last", "open_water_tile"], new[] { Draw(), Draw() }.Order());
        Assert.Equal(3, new[] { Draw(), Draw(), Draw() }.Distinct().Count());
    }

    [Fact]
    public void The_search_for_a_free_place_forces_a_tile_only_when_none_lies_from_the_town_on()
    {
        _world.SetWorldTileProvider(Assets.Get<WorldTileProvider>("three"));
        _world.AddNextTile(Tile("woods"), synchronous: true);

        // North of all regions.
        _world.RepositionTownheart(new(5000, 0, 4500), Quaternion.Identity, 0);
        Assert.True(_world.TryReturnDisabledLandmarkSpawner(new Picker()));
        Assert.Equal("Rural Forest", Row);

        _world.AddNextTile(Tile("open_water_tile"), synchronous: true);
        _world.RepositionTownheart(new(13000, 0, 0), Quaternion.Identity, 0);
        var picker = new Picker();
        Assert.True(_world.TryReturnDisabledLandmarkSpawner(picker));
        Assert.Equal(24100, picker.BestPick!.WorldPosition.X);
    }

    WorldTile Tile(string layout) => new(_world.TileProperties.TileGenerator, Assets.Get<VoronoiData>(layout));

    void SailTo(float x) => Game.RunUntil(() =>
    {
        _world.UpdateTiles(new(x, 0));
        return false;
    }, 0.5f);

    sealed class Objective : QuestObjectiveBase
    {
        public bool IsDone;

        public override bool IsCompleted() => IsDone;

        public override void TriggerDialogue(DialogueTriggerType type) { }
    }

    sealed class Picker : ILandmarkPicker
    {
        public WorldRegionType Wanted = WorldRegionType.Forest;

        public LandmarkSpawner? BestPick { get; private set; }

        public bool CanPickFrom(TileGeneratorBase tileGenerator) => tileGenerator.HasRegionOfType(Wanted);

        public bool SkipRegion(IWorldRegion region) => region.Type != Wanted;

        public bool SetBestPick(LandmarkSpawner spawner) => (BestPick ??= spawner) == spawner;

        public bool IsBetterPick(LandmarkSpawner spawner) => false;

        public bool ConfirmBestPick(LandmarkSpawner spawner) => false;

        public bool TryGetNextWorldTile([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out WorldTile? tile, World world)
        {
            tile = null;
            return false;
        }
    }
}
