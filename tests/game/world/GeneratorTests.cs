using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The passes, also those that none of the game's tiles uses.</summary>
public class GeneratorTests : GameTest
{
    const string Square = """
        LandmarkBehaviourCollection ruins: { landmarkBehaviours: [ship_wreck, college] }
        VoronoiData square:
          randomSiteCount: 12
          voronoiBounds: -1000 -1000 2000 2000
          regions: [{ region: City, pollutionLevel: Low, anchors: [0 0] }]
          roads: [{ nodes: [0 -1000, 0 1000] }]
          landmarks: [{ position: 600 0 }, { position: -600 0 }]

        """;

    [Theory]
    [InlineData("restriction: Radial, sampleAreaStart: 100, sampleAreaEnd: 900", 100, 900)]
    [InlineData("restriction: Rect, sampleRect: -600 -600 1200 1200, startAreaRadius: 220", 220, 849)]
    public void Grown_nodes_keep_apart_and_to_their_area_and_each_gets_a_patch(string restriction, float nearest, float farthest)
    {
        var tile = Generate("grow, fill", $$"""
            PoissonDiskPass grow: { sampleCount: 12, weightedDistanceRanges: [200 300 1, 900 901 0], {{restriction}} }
            PointOfInterestPass fill: { pointsOfInterest: [wood_drift, kelp_bed] }
            """);

        Assert.InRange(tile.PointsOfInterest.Count, 8, 12);
        Assert.All(tile.PointsOfInterest, patch => Assert.InRange(patch.TilePosition.Length(), nearest, farthest));
        Assert.True(Spacing(tile.Places) >= 200);
        Assert.All(tile.PointsOfInterest.Chunk(2), pair => Assert.Distinct(pair.Select(patch => patch.Properties)));
    }

    [Fact]
    public void Leaves_grow_only_from_the_nodes_that_were_there_and_only_so_many()
    {
        var nodes = Generate("tile_layout, grow", """
            PoissonDiskPass grow:
              { sampleCount: 20, weightedDistanceRanges: [100 200 1], sampleInitialization: GeneratorNodes,
                generateLeafNodes: true }
            """).Generator.Nodes;

        Assert.Equal([3, 3, 0, 0, 0, 0, 0, 0], nodes.Select(node => node.LeafCount));
    }

    [Fact]
    public void Landmarks_close_together_differ_and_a_node_for_which_none_is_left_stays_empty()
    {
        var tile = Generate("grow, fill", """
            PoissonDiskPass grow: { sampleCount: 4, weightedDistanceRanges: [50 60 1] }
            LandmarkPass fill: { landmarkBehaviours: [ship_wreck, college, factory], generateWithBearing: true }
            """);

        Assert.Equal(3, tile.Landmarks.DistinctBy(landmark => landmark.Name).Count());
        Assert.Null(tile.Generator.Nodes[3].Spawner);
        Assert.All(tile.Landmarks, landmark => Assert.Equal(ScoutingState.Scouted, landmark.ScoutingState));
    }

    [Theory]
    [InlineData(301, new float[0])]
    [InlineData(300, new float[] { -300, 300 })]
    [InlineData(190, new float[] { -400, -200, 200, 400 })]
    public void Nodes_are_linked_from_the_middle_and_long_links_get_nodes_at_even_steps(int interval, float[] added)
    {
        var generator = Generate("tile_layout, link", $$"""
            LandmarkConnectionPass link:
              { bounds: -999 -999 1998 1998, spawnInterval: {{interval}}, spawnDirectionRange: 0, spawnWidthRange: 0,
                minimumClearDistance: 200 }
            """).Generator;

        Assert.Equal([0, 0], generator.Connections.Select(link => link.Tier));
        Assert.Equal(added, generator.Nodes.Skip(2).Select(node => node.Position.X).Order());
    }

    [Theory]
    [InlineData("Low", 10)]
    [InlineData("High", 10)]
    [InlineData("Medium", 0)]
    public void A_region_gets_upright_landmarks_by_its_size_when_its_pollution_shares_a_bit(string levels, int count)
    {
        var placed = Generate("tile_layout, fill", $$"""
            RegionLandmarkPass fill:
              settings:
                - { worldRegionType: City, density: 400000, pollutionLevels: {{levels}}, landmarkBehaviourCollection: ruins }
            """).Landmarks.Where(landmark => landmark.Enabled).ToList();

        Assert.Equal(count, placed.Count);
        Assert.All(placed, landmark => Assert.Equal(1, Vector3.Transform(Vector3.UnitY, landmark.Rotation).Y, 1e-4));
    }

    [Fact]
    public void A_region_gets_the_patches_of_the_next_pollution_level_by_density_some_around_its_landmarks()
    {
        var tile = Generate("tile_layout, fill", """
            RegionPointOfInterestPass fill:
              regionSettings:
                - { region: City, pollutionLevel: High, density: 1000, pointsOfInterest: [oil_slick] }
                - { region: City, pollutionLevel: Medium, density: 133333, landmarkRatio: 2 2, landmarkSpawnRange: 60 70,
                    pointsOfInterest: [wood_drift 2, kelp_bed 1] }
                - { region: City, density: 1000, pointsOfInterest: [oil_slick] }
            """);

        Assert.Equal([("kelp_bed", 10), ("wood_drift", 20)],
            tile.PointsOfInterest.CountBy(patch => patch.Properties.Name).Select(kind => (kind.Key, kind.Value)).Order());
        Assert.Equal(4, tile.PointsOfInterest.Count(patch => tile.Landmarks.Any(near => Distance(near, patch) < 71)));
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(3, 8)]
    public void A_trail_branches_from_the_start_to_the_edge_of_its_region_with_the_first_patches_first(int branches, int count)
    {
        Content.LoadText($$"""
            VoronoiData shore:
              randomSiteCount: 400
              randomSiteEdgePadding: 0
              voronoiBounds: -1000 -1000 2000 2000
              regions: [{ region: Shallow, anchors: [0 0] }, { region: City, anchors: [-1200 0] }]
              landmarks: [{ position: -900 0, landmark: clock_tower }]
            RegionPassGroup trail:
              regions: [Shallow]
              passes:
                - { kind: ShallowStartRegionPass, spawnDistanceRange: 300 310, spawnDirectionDeviationMaximum: 10,
                    branchChances: [100], maxBranchCount: {{branches}}, firstPointsOfInterest: [oil_slick],
                    randomizedPointsOfInterest: [wood_drift, kelp_bed] }
            TileGenerator tested: { passes: [tile_layout, trail] }
            """);
        var generator = Assets.Get<TileGenerator>("tested");
        generator.OverrideSubTileGenerator(Assets.Get<VoronoiData>("shore"));
        List<string> Grow(bool isStartingTile)
        {
            generator.Initialize(isStartingTile);
            CoroutineRunner.RunCoroutine(generator.RunPasses());
            return [.. generator.Nodes.Select(node => node.Spawner).OfType<PointOfInterestSpawner>()
                .Select(patch => patch.Properties.Name)];
        }

        Assert.Empty(Grow(isStartingTile: false));
        var patches = Grow(isStartingTile: true);
        Assert.Equal(count, patches.Count);
        Assert.Equal("oil_slick", patches[0]);
        Assert.All(patches.Skip(1).Chunk(2), batch => Assert.Distinct(batch));
        Assert.DoesNotContain("oil_slick", patches.Skip(1));
    }

    [Fact]
    public void A_random_window_never_spawns_from_nothing_and_in_the_long_run_as_often_as_its_scores_say()
    {
        var window = new RandomWindow();
        Assert.False(window.DoSpawn());
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => window.DoSpawn()), 370, 380);
    }

    [Theory]
    [InlineData(800, 2)]
    [InlineData(571.42f, 4)]
    [InlineData(4000, 1)]
    [InlineData(0, 0)]
    public void Cells_divide_a_region_evenly_and_take_no_more_nodes_than_their_curve_allows(float size, int columns)
    {
        var generator = Generate("tile_layout").Generator;
        var settings = new RegionPassCells.Settings { SpawnChangeCurve = Curve.Straight(new(0, 1), new(2, 0)) };
        var cells = new RegionPassCells(settings, generator.Regions[0], new(size));

        Assert.Equal(2 * columns * columns, cells.DistributeNodes(generator, 100, _ => { }));
        Assert.Equal(columns == 0 ? 1 : 0, TakeLog().Length);
    }

    [Fact]
    public void A_hand_made_tile_keeps_what_has_a_shape_and_grows_to_hold_its_landmarks()
    {
        var tile = Generate("tile_layout", """
            HandmadeTileGenerator by_hand:
              townheart: { position: 5 0 7 }
              regions: [{ type: Forest, polygon: [0 0, 0 90, 90 90, 90 0] }, { type: City, polygon: [0 0, 1 1] }]
              roads: [{ nodes: [0 0, 0 -40] }, { nodes: [0 0] }]
              landmarks: [{ position: 20 30 }, { position: 300 200 }]
              pointsOfInterest: [{ pointOfInterestProperties: wood_drift }]
            """, "by_hand");

        Assert.Contains("dropped", Assert.Single(TakeLog()).Message);
        Assert.Equal((Rect.Between(new(-5120), new(300, 200)), new Vector3(5, 0, 7)), (tile.WorldBounds, tile.StartPosition));
        Assert.Equal([WorldRegionType.Forest, WorldRegionType.None], tile.Landmarks.Select(place => place.RegionType));
        var piece = Assert.Single(Assert.Single(tile.Roads).Elements);
        Assert.Equal(new(0, 0, -20), piece.Position);
        Assert.True(Vector3.Transform(Vector3.UnitX, piece.Rotation).Near(-Vector3.UnitZ));
    }

    [Theory]
    [InlineData("""
        FirstLandmarkClusterGenerator fill: { scoutCluster: two, otherClusters: [two 1] }
        ClusterLandmarkProvider two:
          primaryLandmarks:
            - { kind: SingleEntry, landmarkBehaviourCollection: ruins }
            - { kind: SingleEntry, landmarkBehaviourCollection: ruins, chance: -1 }
            - { kind: WeightedListEntry, weightedList: [ruins 1] }
        """)]
    [InlineData("""
        SecondLandmarkClusterGenerator fill:
          { scoutLandmarkBehaviourCollection: ruins, distributer: [{ object: [ruins 1], weight: 1 }], clusterMinimumCount: 1,
            clusterMaximumCount: 2, clusterSpawnRadius: 150 }
        """)]
    public void Clusters_lie_deep_in_their_region_apart_and_off_the_roads(string fill)
    {
        var tile = Generate("tile_layout",
            "SimpleLandmarkGenerator clusters: { tilesPerCluster: 100, clusterGenerator: fill }\n" + fill);
        var (generator, editor) = (Assets.Get<SimpleLandmarkGenerator>("clusters"), new Editor());

        generator.GenerateGrid(Assets.Get<VoronoiData>("square"), tile.Regions[0]);
        generator.GenerateClusters();
        generator.GenerateLandmarks(editor, tile.Regions[0]);

        Assert.Equal(150, Math.Abs(generator.Clusters[0].X), 0.1f);
        Assert.Equal([2, 2, 2], generator.Clusters.Select(center => editor.Count(place => place.IsInRange(center, 150))));
    }

    [Fact]
    public void A_spawn_grid_gives_places_that_keep_their_distance_until_it_has_no_room()
    {
        var grid = new SpawnGrid(40, 20, 200);
        grid.BlockSphereExterior(Vector2.Zero, 180);
        grid.BlockSphereInterior(Vector2.Zero, 40);
        var places = new List<Vector2>();
        while (grid.ReturnRandomSpawnPosition(20) is { } place) places.Add(place);

        Assert.True(places.Count > 8);
        Assert.All(places, place => Assert.InRange(place.Length(), 60, 160));
        Assert.All(places, place => Assert.Single(places, other => other.IsInRange(place, 40)));
    }

    [Fact]
    public void A_plan_finds_its_border_and_the_side_with_most_room_for_an_entrance()
    {
        var types = new LandmarkCellType[5, 5];
        for (var i = 1; i < 25; i++) types[i % 5, i / 5] = LandmarkCellType.Building;
        var plan = new LandmarkGrid(types);

        Assert.Equal((CardinalDirectionFlags.North, 2),
            (plan.ReturnCell(2, 4)!.EntranceDirection, plan.ReturnCell(2, 4)!.EntranceClearance));
        Assert.Equal(1, plan.ReturnCell(2, 0)!.EntranceClearance);
        Assert.Equal(CardinalDirectionFlags.None, plan.ReturnCell(4, 4)!.EntranceDirection);
        Assert.Equal([0, -1, -2, -1, 0], Enumerable.Range(0, 5).Select(x => plan.ReturnCell(x, 2)!.SignedDistanceFieldValue));
    }

    public static float Spacing(IEnumerable<ISpawner> places) =>
        places.Min(place => places.Where(other => other != place).Select(other => Distance(place, other)).Append(1e9f).Min());

    static float Distance(ISpawner a, ISpawner b) => Vector2.Distance(a.TilePosition, b.TilePosition);

    static WorldTile Generate(string passes, string content = "", string layout = "square")
    {
        Content.LoadText($"{Square}TileGenerator tested: {{ passes: [{passes}] }}\n{content}");
        var tile = new WorldTile(Assets.Get<TileGenerator>("tested"), Assets.Get<TileGeneratorBase>(layout));
        tile.Initialize(synchronous: true);
        return tile;
    }

    sealed class Editor : List<Vector2>, ILandmarkEditor
    {
        public void AddLandmark(ILandmarkBehaviourProvider landmarkBehaviourProvider, Vector2 position) => Add(position);

        public void RemoveLandmarksInRegion(IRegion region) => RemoveAll(region.ReturnContainsPosition);
    }

    [Fact]
    public void Drifting_debris_starts_up_the_current_and_other_debris_around_the_town_but_clear_of_it()
    {
        var settings = Assets.Get<GameSettings>("game").GameplaySettings;
        var (upstream, around) = (new ActiveSpawnPositionProvider { AngleRange = 30 }, new ActivateSpawnPositionProvider());
        upstream.Initialize(settings, new(0, 0, -5));
        around.Initialize(settings, default);
        for (var i = 0; i < 50; i++)
        {
            var place = upstream.ReturnSpawnPosition();
            Assert.InRange(Angles.Between(Vector3.UnitZ, place), 0, 30.1f);
            Assert.Equal(settings.DestructionRadius, place.Length(), 0.1f);
            Assert.InRange(around.ReturnInitialSpawnPosition(true).Length(), settings.ConstructionRadius, settings.MapRadius);
        }
    }
}
