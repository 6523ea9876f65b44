/*
 * Sails a town through whole worlds and checks what is loaded, dropped, revealed, announced and
 * saved on the way. A test starts a town in a named world, moves it with MoveTo, which dispatches
 * a move event and lets the game run briefly, and then reads the result from the world. Many tests
 * use the small Coast world, whose fixed anchors, landmarks and road make the expected positions
 * easy to work out. Tiles are 8000 wide and the first is centred on x = 0, so tile n has its
 * centre at 8000 n until a load shifts the row.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A town in its world.</summary>
public class VoyageTests
{
    /// <summary>Forest in the north, city in the south, and shallows along the north edge.</summary>
    const string Coast = """
        TileProperties coast:
          { gameMode: Narrative, tileGenerator: layout_only, startSubTileGenerators: [coast_tile],
            fallbackWorldTileProvider: more }
        FallbackWorldTileProvider more: { tiles: [coast_tile] }
        VoronoiData coast_tile:
          randomSiteCount: 200
          townheart: { position: -3000 0 1000 }
          regions: [{ region: Forest, anchors: [0 1000] }, { region: City, pollutionLevel: Low, anchors: [0 -1000] },
            { region: Shallow, anchors: [0 5000] }]
          landmarks: [{ position: 0 1000 }, { position: -300 1000 }, { position: 300 1000 }, { position: 0 -1000 }]
          roads: [{ nodes: [-4000 1000, 4000 1000], pieceLength: 100 }]
        """;

    /// <summary>
    /// Read from the manager at each use, so that after a load the tests see the world that is
    /// current then.
    /// </summary>
    static World World => GameManager.WorldManager!.World!;

    [Fact]
    public void Half_a_patch_is_still_half_after_a_load_and_after_sailing_away_and_back()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var home = World.TownheartWorldPosition;
        Assert.Equal(home.X, World.TownheartMaxX);
        var whole = PiecesOfFirstPatch();
        // Empties the pieces with even index. With 5 pieces, 0, 2 and 4 are emptied and 2 remain,
        // which is 5 / 2 in whole numbers. The lists are copies, so taking items doesn't disturb
        // the loop.
        foreach (var piece in Afloat().Where((_, index) => index % 2 == 0))
            foreach (var item in piece.Inventory.ReturnAllItems().ToList()) piece.Inventory.TakeItem(item);
        town.Run(0.2f);
        var half = PiecesOfFirstPatch();
        Assert.Equal(whole.Count / 2, half.Count);

        town.SaveAndLoad();
        // Compares places and item counts, not just the number of pieces, so a patch refilled with
        // other pieces would fail.
        Assert.Equal(half, PiecesOfFirstPatch());

        // Far enough for the patch to be cleared from the world; the way back must then restore
        // the half and not the whole.
        MoveTo(town, home.X + 3000, 0, turn: 40);
        Assert.Empty(Afloat());
        MoveTo(town, home.X, home.Z);
        Assert.Equal(half, PiecesOfFirstPatch());

        static List<WrackleGame.Wrackle> Afloat() =>
        [
            .. GameManager.WorldManager!.WrackleInWorld.Where(piece =>
                piece.Transform.Position.IsInRangeXZ(World.Tiles[0].PointsOfInterest[0].SpawnPosition, 40)),
        ];

        // Positions are rounded and the list is sorted, so neither tiny shifts nor another order
        // of pieces counts as a difference.
        static List<(float, float, int)> PiecesOfFirstPatch() =>
        [
            .. Afloat().Select(piece => (MathF.Round(piece.Transform.Position.X), MathF.Round(piece.Transform.Position.Z),
                piece.Inventory.ReturnAllItems().Count)).Order(),
        ];
    }

    [Fact]
    public void Nothing_of_a_landmark_stays_in_memory_when_the_town_has_left_it()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        // Holds weak references only. A strong one in this method would keep a landmark alive and
        // spoil the test.
        var visits = new[] { VisitWreck(town), VisitWreck(town), VisitWreck(town) };
        // The last event about a landmark still names it.
        var other = World.Tiles[0].Landmarks.Where(place => place.Enabled).MaxBy(place => place.WorldPosition.X)!;
        MoveTo(town, other.WorldPosition.X, other.WorldPosition.Z);
        LandmarkNotificationEvent.Deselected(other.LandmarkBehaviour!.Landmark!);
        GC.Collect();
        Assert.DoesNotContain(visits, landmark => landmark.IsAlive);

        while (World.Tiles.Count < 5) World.AddNextTile(World.GetNextWorldTile(null)!, synchronous: true);
        // x = 16000 is the centre of tile 2. Tile 0 gets dropped, which the index 1 of the first
        // remaining tile confirms below.
        World.UpdateTiles(new(16000, 0));
        MoveTo(town, 16000, 0);
        GC.Collect();

        Assert.Equal(1, World.Tiles[0].Index);
        Assert.DoesNotContain(visits, landmark => landmark.IsAlive);

        // Must not be inlined: its locals refer strongly to the wreck's landmark, and they have to
        // be gone with its stack frame before the collection runs.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference VisitWreck(Town town)
        {
            MoveTo(town, -2740, 0);
            var wreck = World.GetNearestLandmarkOfType(Assets.Get<LandmarkBehaviour>("ship_wreck"))!;
            var landmark = new WeakReference(wreck.LandmarkBehaviour!.Landmark!);
            // Leaves the wreck far behind, so that its landmark can be released before the caller
            // checks.
            MoveTo(town, 2000, 3000);
            return landmark;
        }
    }

    [Fact]
    public void A_landmark_on_a_tile_that_joins_after_the_town_has_stopped_is_seen_at_once()
    {
        using var town = Town.Start(drifters: 1, world: "bay", content: $$"""
            {{Coast}}
            TileProperties bay:
              { gameMode: Narrative, tileGenerator: layout_only, startSubTileGenerators: [coast_tile],
                fallbackWorldTileProvider: towers }
            FallbackWorldTileProvider towers: { tiles: [tower_tile] }
            VoronoiData tower_tile: { randomSiteCount: 1, landmarks: [{ position: -3900 0, landmark: clock_tower }] }
            """);
        // The tower stands at 8000 - 3900 = 4100, which is 600 ahead of a town at 3500. The town
        // makes no further move, so the landmark has to appear through the arrival of the tile
        // alone.
        MoveTo(town, 3500, 0);
        World.UpdateTiles(new(3500, 0));
        town.RunUntil(() => World.Tiles.Count, reaches: 2);
        town.Run(0.1f);
        // Scene positions are relative to the town, hence 600 and not 4100.
        Assert.True(World.Tiles[1].Landmarks[0].Behaviour().Landmark!.Transform.Position.IsInRangeXZ(new(600, 0, 0), 1));
    }

    [Theory]
    [InlineData("story_world", 24)]
    [InlineData("classic_world", 0)]
    public void Rafts_and_camps_are_there_from_the_start_only_in_the_classic_world(string world, int freePlaces)
    {
        using var town = Town.Start(drifters: 1, world: world);

        // A free place is a landmark spawner that is present but not enabled.
        Assert.Equal(freePlaces, World.AllLandmarks.Count(place => !place.Enabled));
        Assert.Equal("orchard_coast", World.GetNextWorldTile(null)!.SubTileGeneratorPrefab!.Name);
    }

    [Fact]
    public void Searches_find_the_nearest_landmark_ahead_that_offers_what_is_asked()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var wreck = Assets.Get<LandmarkBehaviour>("ship_wreck");
        var first = World.GetNearestLandmarkOfType(wreck)!;
        Assert.Equal(new(-2740, 110), first.WorldPosition2D);

        MoveTo(town, -2600, 0);
        // The wreck at x = -2740 now lies 140 behind the town. The search by type still finds it,
        // while the search for unscouted landmarks below must return something at or ahead of x =
        // -2600.
        Assert.Same(first, World.GetNearestLandmarkOfType(wreck));
        Assert.True(WorldManager.TryReturnClosestUnscoutedLandmarkInRange(out var ahead, 9000, 0, WorldMapScoutingId.Cache));
        Assert.True(ahead.WorldPosition.X >= -2600);
        Assert.True(
            WorldManager.TryReturnClosestSpawnerWithLandmarkAction<LandmarkActionRevealMap>(out var tower, 9000, default));
        Assert.True(tower.IsScoutingLandmark());
        // The same search with a range of 100 finds nothing, which shows that the range is
        // respected.
        Assert.False(WorldManager.TryReturnClosestSpawnerWithLandmarkAction<LandmarkActionRevealMap>(out _, 100, default));
    }

    [Fact]
    public void A_long_voyage_is_loaded_with_its_row_at_the_origin_and_all_that_was_seen()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        while (World.Tiles.Count < 5) World.AddNextTile(World.GetNextWorldTile(null)!, synchronous: true);
        // Tile 0 is dropped here, so the row that gets saved begins with tile 1.
        World.UpdateTiles(new(24000, -1000));
        MoveTo(town, 24000, -1000, turn: 90);
        GameManager.WorldManager!.CurrentRegion!.Scout(null, scoutNeighbors: false);

        town.SaveAndLoad();

        Assert.Equal([1, 2, 3, 4], World.Tiles.Select(tile => tile.Index));
        // The load puts tile 1 at the origin, so the town moves from 24000 to 24000 - 8000 =
        // 16000, and the offset keeps the 8000 that was taken off.
        Assert.Equal((new Vector3(16000, 0, -1000), 8000), (World.TownheartWorldPosition, World.FirstTileOffsetX));
        Assert.Equal(90, World.TownheartRotation.Euler().Y, 0.01f);
        // The town is on tile 3, third in the list, and z = -1000 lies in City, the second region
        // of the layout. Visited comes from being there, Scouted from the call before the save.
        Assert.Equal(WorldRegionFlags.Scouted | WorldRegionFlags.Visited, World.Tiles[2].Regions[1].Flags);
        // Spawners are looked up by the tile's lasting index, 3, and not by its place in the list,
        // which is 2.
        Assert.True(World.TryReturnLandmarkSpawner(out var seen, tileIndex: 3, spawnerIndex: 3));
        Assert.Equal((World.TownheartWorldPosition, ScoutingState.Scouted), (seen.WorldPosition, seen.ScoutingState));
    }

    [Fact]
    public void A_save_with_a_tile_that_the_game_lacks_is_refused()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        town.Save();
        // Changes the layout's id after saving, so the id in the save no longer matches any layout
        // in the game.
        Town.Override(Assets.Get<VoronoiData>("coast_tile"), "<Guid>k__BackingField", new Guid(8, 0, 0, new byte[8]));

        Session.Profile!.ActiveRun!.Continue();
        town.Run(2);

        Assert.Contains(town.TakeLog(), entry => entry.ToString().Contains("of a kind that this game doesn't have"));
        Assert.True(Scenes.FindFirst<LoadingFailureView>().Exists());
    }

    [Fact]
    public void Regions_are_entered_once_and_then_entered_again()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        Assert.Equal(WorldRegionType.Forest, GameManager.WorldManager!.CurrentRegion!.Type);
        var heard = town.Listen(GameEventType.RegionEntered, GameEventType.RegionReentered);

        // The town starts in Forest, so z = 1200 raises nothing. -1000 enters City for the first
        // time, -5000 adds no event, and 1000 comes back to Forest, which counts as entering
        // again.
        foreach (var z in new[] { 1200, -1000, -5000, 1000 }) MoveTo(town, 0, z);

        Assert.Equal([GameEventType.RegionEntered, GameEventType.RegionReentered], heard);
    }

    [Fact]
    public void A_border_is_crossed_on_the_chart_also_while_the_town_drifts_on_with_its_helm_let_go()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        Assert.Equal(WorldRegionType.Forest, GameManager.WorldManager!.CurrentRegion!.Type);
        var heard = town.Listen(GameEventType.RegionEntered);
        town.OpenChart();

        // Moves the town's marker on the chart straight into City without steering, so the
        // crossing must be noticed although the marker doesn't count as moving.
        town.Chart.Townheart.Teleport(new(0, 0, -1000), Quaternion.Identity);
        town.Run(0.1f);

        Assert.False(town.Chart.Townheart.IsMoving);
        Assert.Single(heard);
    }

    [Fact]
    public void Scouting_reveals_a_square_or_a_region_with_its_neighbours_but_not_the_shallows_at_the_edge()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        var (tile, heard) = (World.Tiles[0], town.Listen(GameEventType.ScoutRegion, GameEventType.RegionScouted));
        bool[] Scouted() => [.. tile.Landmarks.Select(place => place.ScoutingState == ScoutingState.Scouted)];

        WorldManager.ClearFogOfWar(tile.Landmarks[0]);
        // The second and third landmarks are both 300 from the first, yet only the second is
        // revealed: the square is not centred on the landmark.
        Assert.Equal([true, true, false, false], Scouted());

        tile.Regions[2].Scout(null, scoutNeighbors: true);
        // The fourth landmark is the only one in City, so its reveal proves that the neighbour of
        // Forest was scouted too. The two RegionScouted events fit Forest and City; the Shallow
        // region scouted just before adds none.
        tile.Regions[0].Scout(null, scoutNeighbors: true);
        Assert.Equal([true, true, true, true], Scouted());
        Assert.Equal([GameEventType.ScoutRegion, GameEventType.RegionScouted, GameEventType.RegionScouted], heard);
    }

    [Fact]
    public void The_story_can_put_a_patch_ahead_on_a_later_tile_but_not_on_a_landmark()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        World.AddNextTile(World.GetNextWorldTile(null)!, synchronous: true);
        var kind = Assets.Get<PointOfInterestProperties>("dropped_stores");

        Assert.True(World.TrySpawnPointOfInterest(out var patch, kind, 9000, 0, 0, 1, 50));
        // 9000 ahead of the start at x = -3000 is 6000, which falls on tile 1, spanning 4000 to
        // 12000.
        Assert.Equal((new Vector3(6000, 0, 1000), World.Tiles[1]), (patch.WorldPosition, patch.WorldTile));
        Assert.Same(patch, World.GetNearestPOIOfType(kind));

        // (8000, 1000) is where tile 1 has its first landmark, at 0 1000 in the layout. The
        // refusal leaves one log entry.
        Assert.False(World.TrySpawnPointOfInterest(out _, kind, new Vector3(8000, 0, 1000), 20, 10, 50));
        Assert.Single(town.TakeLog());
    }

    [Fact]
    public void A_lost_town_is_put_into_free_water_far_east_in_a_region_that_it_has_visited()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        var visited = GameManager.WorldManager!.CurrentRegion!;

        Assert.True(World.Tiles[0].TryReturnTownheartResetPosition(out var position, 50));
        // The tile ends at x = 4000, and the town stays its own construction radius inside that
        // edge.
        Assert.Equal(4000 - GameplaySettings.ReturnConstructionRadius(), position.X);
        Assert.True(visited.ReturnContainsPosition3D(position));
    }

    [Fact]
    public void Ground_and_roads_follow_the_town_and_stay_under_water_near_it()
    {
        using var town = Town.Start(drifters: 1, content: Coast, world: "coast");
        var (terrain, road) = (GameManager.TerrainManager!, World.Tiles[0].Roads[0].Elements);
        Assert.Equal(WorldRegionType.Forest, terrain[7, 7].RegionType);
        // Road pieces are 100 long and start at x = -4000, so piece 21 begins 1100 east of the
        // town at -3000 and piece 22 begins 1200 east. The road is built only up to about there.
        Assert.Equal((true, false), (road[21].Instance.Exists(), road[22].Instance.Exists()));
        Assert.Equal([false, true, true], AboveWater(10, 11, 13));
        town.Landmark(null, (350, 0));
        Assert.True(LandmarkPicker.Settings.Get(350, 200)
            .SpawnDrifter(out _, AgentDescriptor.CreateInstance(), null, Assets.Get<LandmarkBehaviour>("castaway_raft")));
        // The landmark at 350 from the town lies over piece 13, which spans 300 to 400, so that
        // piece goes under water as well, while piece 11 stays up.
        Assert.Equal([false, true, false], AboveWater(10, 11, 13));

        var (corner, second) = (terrain[0, 0].Tile, terrain[1, 0].Tile.Transform.Position);
        terrain.Follow(new(300, 0, 0));
        Assert.Equal(second, terrain[0, 0].Tile.Transform.Position);
        // The piece that was first in its row is reused as number 13, while its neighbour takes
        // index 0 without changing place.
        Assert.Equal((corner, 600), (terrain[13, 0].Tile, corner.Transform.Position.X));

        MoveTo(town, 0, -2000);
        Assert.Equal(WorldRegionType.City, terrain[7, 7].RegionType);
        // The road runs along z = 1000, now 3000 away, so none of its pieces may be left.
        Assert.DoesNotContain(road, piece => piece.Instance.Exists());

        // Ask only for pieces near the town, since a piece that isn't built has no instance to
        // look at.
        IEnumerable<bool> AboveWater(params int[] pieces) =>
            pieces.Select(piece => road[piece].Instance!.Transform.Children[0].SceneObject.ActiveSelf);
    }

    /// <summary>
    /// Jumps in one step from the present position to the given one, at height 0. The heading is
    /// set too, so leaving out the turn resets it to 0. The short run afterwards gives the game
    /// time to react before a test looks.
    /// </summary>
    static void MoveTo(Town town, float x, float z, float turn = 0)
    {
        MovementEvent.DispatchTownheartMove(World.TownheartWorldPosition, new(x, 0, z), World.TownheartRotation,
            Angles.FromEuler(0, turn, 0), 0);
        town.Run(0.2f);
    }
}
