/*
 * Generates the tiles that the game ships with and checks that their layouts stay playable and
 * repeatable. Generate builds a starting tile from a generator and a layout without starting a
 * town, and the tests then inspect its regions, landmarks, roads and debris. One test pins the
 * sites themselves.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The game's own tiles.</summary>
public class WorldContentTests : GameTest
{
    /// <summary>Saves keep region flags by their order, so what grows from a seed must never change.</summary>
    [Fact]
    public void The_sites_of_a_seed_are_fixed_for_good_and_take_nothing_from_the_dice()
    {
        // Taken before and compared after, so that generating sites can't shift later rolls of the
        // shared dice.
        var dice = Dice.Shared.State;
        var sites = Assets.Get<VoronoiData>("home_shoals").GenerateSites();

        // The count, the second site and the last one stand for the whole list; a changed order or
        // an extra draw would show in them.
        Assert.Equal((170, new Vector2(-487, -1555), new Vector2(-1075, 139)),
            (sites.Count, Vector2.Round(sites[1]), Vector2.Round(sites[^1])));
        Assert.Equal(dice, Dice.Shared.State);
    }

    [Theory]
    [InlineData("first_light")]
    [InlineData("home_shoals")]
    [InlineData("orchard_coast")]
    [InlineData("drowned_city")]
    [InlineData("rust_coast")]
    [InlineData("grey_water")]
    [InlineData("far_shore")]
    public void Regions_are_whole_and_can_be_scouted_and_landmarks_keep_to_the_lane(string layout)
    {
        var tile = Generate("layout_only", layout);

        Assert.Equal(12, tile.Regions.Count);
        foreach (var region in tile.Regions.Cast<VoronoiWorldRegion>())
        {
            // Shoelace formula: half the sum of the cross products is the enclosed area. A square
            // of side 2 from the origin gives (0 + 4 + 4 + 0) / 2 = 4. A gap or a reversed segment
            // would generally change the sum, while Abs allows either direction round.
            var enclosed = Math.Abs(region.Border.Sum(segment => segment.Start.Cross(segment.End))) / 2;
            Assert.Equal(1, enclosed / region.ReturnSurface(), 1e-3);
            Assert.True(region.IsScoutable());
            // Tiles other than the end tile need two free places in each region. On an end tile,
            // the pollution belt must instead stay in the west, at or below x = -2800.
            if (!tile.IsEndTile) Assert.Equal(2, tile.Generator.Nodes.Count(node => IsFreePlace(node, region)));
            else if (region.Type == WorldRegionType.PollutionBelt) Assert.True(region.Bounds.Max.X <= -2800);
        }
        Assert.All(tile.Landmarks, landmark => Assert.InRange(landmark.TilePosition.Y, -900, 900));
        Assert.True(GeneratorTests.Spacing(tile.Landmarks) >= 350);
    }

    [Theory]
    [InlineData("first_light")]
    [InlineData("home_shoals")]
    public void Every_new_game_has_the_same_regions_and_roads_other_debris_and_its_first_goods_near(string layout)
    {
        // The list is built once; a lazy sequence would generate new tiles on each pass.
        var tiles = Enumerable.Range(0, 4).Select(_ => Generate("sea_with_debris", layout)).ToList();

        foreach (var tile in tiles)
        {
            var near = tile.PointsOfInterest.Where(patch => patch.WorldPosition.IsInRange(tile.StartPosition, 80.01f));
            // The first set is the required one, so further kinds of debris nearby are allowed.
            Assert.Superset(new HashSet<string> { "wood_drift", "kelp_bed", "net_tangle" },
                near.Select(patch => patch.Properties.Name).ToHashSet());
            Assert.InRange(tile.PointsOfInterest.Count, 700, 900);
            Assert.Equal(tiles[0].Regions.Select(region => region.Bounds), tile.Regions.Select(region => region.Bounds));
            Assert.Equal(tiles[0].Roads.Select(road => road.Nodes), tile.Roads.Select(road => road.Nodes));
        }
        // The last patch must lie elsewhere on each of the four tiles, or the debris would not
        // differ between games.
        Assert.Distinct(tiles.Select(tile => tile.PointsOfInterest[^1].TilePosition));
    }

    static bool IsFreePlace(TileGeneratorNode node, IWorldRegion region) =>
        node.Spawner is LandmarkSpawner { Enabled: false } place && place.Region == region;

    static WorldTile Generate(string generator, string layout)
    {
        WorldManager.SetTileProperties(Assets.Get<TileProperties>("story_world"));
        // Moves the clock on by a second, so that successive tiles are not generated at the same
        // wall time.
        Clock.WallTime = Clock.WallTime.AddSeconds(1);
        var tile = new WorldTile(Assets.Get<TileGenerator>(generator), Assets.Get<VoronoiData>(layout), startingTile: true);
        tile.Initialize(synchronous: true);
        // Must follow Initialize, which fills in the landmarks; no world is there to tell them
        // that their tile is ready.
        foreach (var landmark in tile.Landmarks) landmark.OnWorldTileInitialized();
        return tile;
    }
}
