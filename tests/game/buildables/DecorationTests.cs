/*
 * Checks decorations on the cells of a square and plants in the beds of a garden raft: how they
 * are built, saved, removed, cancelled and unlocked, and which cell a tool picks. Each test starts
 * its own town and disposes of it at the end. Rules of the grid are tested by calling
 * DecorationSlots directly through the small helpers, while the later tests use BuildingHands and
 * read the preview or its tooltip. Loading a save replaces the objects, so decorations have to be
 * fetched again afterwards.
 */
using WrackleGame;
using static WrackleGame.DecorationProperties;

namespace Wrackle.Tests;

public class DecorationTests
{
    /// <summary>
    /// Extra content with a decoration two cells wide, handed to Town.Start by the test on nearest
    /// cells, which needs one that covers more than a single cell and less than a block.
    /// </summary>
    const string Bench = """
        DecorationProperties bench: { category: ornaments, decorationType: Decoraton, width: 2, visualPrefabs: [lamp_post] }
        """;

    static DecorationProperties Kind(string id) => Assets.Get<DecorationProperties>(id);

    /// <summary>
    /// Finds the town's square, or places a finished one at the first call. As it searches each
    /// time, it also gives the right square after a load, where a kept reference would be out of
    /// date.
    /// </summary>
    static DecorationSlots Square(Town town) =>
        (town.Buildings("square").FirstOrDefault().OrNull() ?? town.Place("square", at: (8, 0), finished: true))
            .Get<DecorationSlots>()!;

    /// <summary>
    /// Adds a decoration with a quarter turn to one cell, numbered row by row from 0 to 8. The
    /// result can be null in spite of the exclamation mark, namely when the town cannot pay.
    /// </summary>
    static Decoration Add(Town town, string id, int cell, bool finished = false) =>
        Square(town).AddDecoration(Kind(id), Turns.Quarter, 0, new[] { cell }, finished)!;

    [Fact]
    public void A_lamp_is_built_saved_and_taken_down_again()
    {
        using var town = Town.Start(drifters: 1, stock: "fittings 1, glass 2");
        var lamp = Add(town, "lamp_post", 4);
        lamp.Name = "Beacon";
        // Waits for the first progress, so that the save catches the lamp half built and not
        // merely planned.
        town.RunUntil(() => lamp.ConstructionHandler.Progress > 0);
        town.SaveAndLoad();
        lamp = Square(town).Decorations.Single();
        Assert.Equal("being_built", lamp.StatusHolder.Status!.Name);
        town.RunUntil(() => !lamp.IsInConstruction());
        // Name and turn come from before the save, and the beauty of 4 counts only now that the
        // lamp is finished. While it stands, the square itself cannot be taken down.
        Assert.Equal(("Beacon", Turns.Quarter, 4), (lamp.Name, lamp.Turn, Square(town).Buildable.ReturnBeautyScore()));
        Assert.False(Square(town).Buildable.CanBeDeconstructed(out _));

        Square(town).RemoveDecoration(lamp);
        // The second save falls into the hauling away of the materials. After it the lamp variable
        // is stale, so the rest asks only the square and the stock, until both glass are back and
        // the cell is free.
        town.RunUntil(() => lamp.ConstructionHandler.BuildPhase, reaches: BuildPhase.HaulFrom);
        town.SaveAndLoad();

        town.RunUntil(() => Square(town).Decorations.Count == 0 && town.Stock("glass") == 2);
        Assert.Equal((0, true), (Square(town).BeautyScore, Square(town).Slots[4].IsAvailable(Kind("lamp_post"))));
    }

    [Theory]
    [InlineData(BuildPhase.Deconstructing)]
    [InlineData(BuildPhase.HaulFrom)]
    public void A_cancelled_removal_builds_the_materials_back_in(BuildPhase when)
    {
        using var town = Town.Start(drifters: 2);
        var lamp = Add(town, "lamp_post", 0, finished: true);
        Square(town).RemoveDecoration(lamp);
        // Progress below 1 makes sure that the removal has really begun, so the cancelling has
        // something to build back.
        town.RunUntil(() => lamp.ConstructionHandler is { Progress: < 1 } handler && handler.BuildPhase == when);
        Square(town).CancelDecorationRemoval(lamp);
        town.RunUntil(() => !lamp.IsInConstruction());
        // Runs on after the lamp is done, so that a late haul to the stores would show. No glass
        // in stock, 2 in total and a full composition together mean that all of it is in the lamp.
        town.Run(20);
        Assert.Equal((0, 2, 1f), (town.Stock("glass"), town.Total("glass"), lamp.Inventory.ReturnCompositionProgress()));
    }

    [Fact]
    public void Who_stood_at_a_lamp_that_is_gone_stays_aboard_the_square_and_leaves_it_with_everybody()
    {
        using var town = Town.Start(drifters: 1);
        var (lamp, walker) = (Add(town, "lamp_post", 8, finished: true), town.Drifters[0].Navigator);
        // Ties the walker to the lamp itself, which is then removed at once. No game time passes,
        // so UpdateParent is called by hand to find the new footing.
        walker.AttachToTarget(lamp.Inventory.Target!);
        Square(town).RemoveDecoration(lamp, immediately: true);
        walker.UpdateParent();
        Assert.Equal(Square(town).Buildable, walker.Get<Agent>()!.ReturnCurrentBuildable());
        Assert.True(walker.Transform.IsChildOf(Square(town).Transform));

        // Parking the square has to put its passengers off first, so the walker ends on the heart.
        SingleConstructionPreviewStrategy.Park(Square(town).Buildable);
        Assert.Equal(town.Heart, walker.Get<Agent>()!.ReturnCurrentBuildable());
    }

    [Fact]
    public void A_decoration_that_the_town_cannot_pay_for_takes_no_cell()
    {
        using var town = Town.Start(drifters: 0, stock: "glass 2");
        // A lamp takes one fitting besides the two glass, and there is none. The refusal must come
        // before anything is made: one log message, a free cell and no decoration in the scene.
        Assert.Null(Add(town, "lamp_post", 0));
        Assert.Contains("required resources are not available", Assert.Single(town.TakeLog()).Message);
        Assert.True(Square(town).Slots[0].IsAvailable(Kind("lamp_post")));
        Assert.Empty(Scenes.FindAll<Decoration>());
    }

    // A flower tub stands on the middle cell, and the pointer is over the given one.
    [Theory]
    [InlineData("rope_rail", Turns.Full, 4, "4")]
    [InlineData("lamp_post", Turns.Full, 8, "8")]
    [InlineData("bench", Turns.Full, 8, "7 8")]
    [InlineData("bench", Turns.Quarter, 8, "5 8")]
    [InlineData("figurehead", Turns.Full, 0, "")]
    public void A_decoration_goes_to_the_nearest_cells_that_take_it(string id, Turns turn, int pointedAt, string cells)
    {
        using var town = Town.Start(drifters: 0, content: Bench);
        Add(town, "flower_tub", 4, finished: true);
        var (grid, found) = (Square(town), new List<int>());
        // The list is read whatever the call returns, and stays empty where nothing fits. A bench
        // pointed at cell 8 covers 7 and 8, or 5 and 8 after a quarter turn. The figurehead needs
        // 2 by 2, and each such block of a 3 by 3 square contains the taken middle. The rail can
        // share that middle cell with the tub.
        grid.TryPopulateClosestSlotIndices(found, grid.Slots[pointedAt].Transform.Position, out _, Kind(id), turn);
        Assert.Equal(cells, string.Join(' ', found));
    }

    [Fact]
    public void What_covers_several_places_says_so_where_none_that_are_free_lie_together()
    {
        using var town = Town.Start(drifters: 0, stock: "planks 10, copper 4, tools 1");
        Add(town, "flower_tub", 4, finished: true);
        var (hands, corner) = (new BuildingHands(town), Square(town).Slots[0].Transform.Position);
        hands.Take("figurehead");
        // Point takes x, z and then the height, which is why Y comes last. The corner cell itself
        // is free, so the reason must speak of the whole block.
        hands.Point(corner.X, corner.Z, corner.Y);
        Assert.Equal("It needs 2x2 free places side by side on a square", BuildablePreviewTooltip.Instance!.Reason);
    }

    [Fact]
    public void Seeds_find_the_last_free_bed_from_anywhere_on_its_raft()
    {
        using var town = Town.Start(drifters: 0, stock: "potato_seed 1");
        var raft = town.Place("field", at: (-14, 0), finished: true);
        var grid = raft.Get<DecorationSlots>()!;
        // Fills beds 0 to 4 and leaves one, so each corner of the raft has to lead to that same
        // bed, however far away it is.
        for (var bed = 0; bed < 5; bed++) grid.AddDecoration(Kind("herb_bed"), Turns.Full, 0, new[] { bed }, true);
        var hands = new BuildingHands(town);
        hands.Take("potato_plant");
        List<Vector2> corners = [];
        raft.OutlinePolygon.PopulateVertices(corners);
        Assert.All(corners, corner =>
        {
            // The outline is flat, so the Y of a corner is the z of the world, and the height
            // comes from a bed.
            hands.Point(corner.X, corner.Y, grid.Slots[0].Transform.Position.Y);
            Assert.Null(BuildablePreviewTooltip.Instance!.Reason);
        });
    }

    // Crops grow in the back row, and the treadwheel stands so close that the air around it is before the beds.
    [Theory]
    [InlineData(0, 0)]
    [InlineData(180, 0.5f)]
    [InlineData(215, 1)]
    public void Seeds_go_into_the_free_bed_under_the_pointer_up_to_its_corners(float heading, float zoom)
    {
        using var town = Town.Start(drifters: 0, stock: "potato_seed 1");
        var grid = town.Place("field", at: (-14, 0), finished: true).Get<DecorationSlots>()!;
        town.Place("treadwheel", at: (-14, 7), finished: true);
        town.Place("treadwheel", at: (-14, -7), finished: true);
        for (var back = 0; back < 3; back++) grid.AddDecoration(Kind("herb_bed"), Turns.Full, 0, new[] { back }, true);
        var view = CameraController.Instance!;
        // Turns and zooms the camera before the tool is taken. The ray to a bed then passes the
        // treadwheels at different angles, and the answer has to stay the same.
        view.Transform.Rotation = Angles.FromEuler(0, heading, 0);
        view.SetZoom(zoom, overwriteDesiredZoom: true);
        var hands = new BuildingHands(town);
        hands.Take("potato_plant");
        foreach (var bed in grid.Slots[3..])
            foreach (var (x, z) in ((float, float)[])[(0.9f, 0.9f), (-0.9f, 0.9f), (0.9f, -0.9f), (-0.9f, -0.9f)])
            {
                // The corners are 0.9 from the middle in the bed's own space and are carried over
                // to the world, so the test does not depend on how the raft is turned.
                var place = bed.Transform.ToWorld(new(x, 0, z));
                hands.Point(place.X, place.Z, place.Y);
                var preview = ((DecorationCursorProperties)BuildingHands.Tool!).Preview!.Transform.Position;
                Assert.True(preview.IsInRange(bed.Transform.Position, 0.1f), $"{preview} for {place}");
            }
    }

    [Fact]
    public void The_tool_that_removes_plants_reaches_one_through_the_air_around_a_treadwheel()
    {
        using var town = Town.Start(drifters: 0);
        Models.Open(Path.Combine(Content.Folder, "models"));
        var grid = town.Place("field", at: (-14, 0), finished: true).Get<DecorationSlots>()!;
        town.Place("treadwheel", at: (-14, -7), finished: true);
        var plant = grid.AddDecoration(Kind("herb_bed"), Turns.Full, 0, new[] { 3 }, true)!;
        var hands = new BuildingHands(town);
        GameManager.CursorManager!.Activate(Assets.Get<RemoveDecorationCursorProperties>("remove_decoration"));
        hands.Point(0, -20);
        Assert.Equal("Nothing finished here can be taken away", BuildablePreviewTooltip.Instance!.Reason);
        // A point near the plant's side rather than its middle, given in the plant's own space.
        // With no drifters aboard the removal cannot be finished, so IsInConstruction shows that
        // the click was taken.
        var place = plant.Transform.ToWorld(new(-0.9f, 0.1f, 0.3f));
        hands.Click(place.X, place.Z, place.Y);
        Assert.True(plant.IsInConstruction());
    }

    // The rail runs along its place's edge, with the tub in the middle.
    [Theory]
    [InlineData("flower_tub", "rope_rail")]
    [InlineData("rope_rail", "flower_tub")]
    public void Of_two_in_one_place_the_tool_outlines_and_takes_what_it_points_at(string first, string second)
    {
        using var town = Town.Start(drifters: 0);
        Models.Open(Path.Combine(Content.Folder, "models"));
        // Both go into cell 4, in either order, so that the choice cannot rest on which was added
        // first.
        foreach (var kind in (string[])[first, second]) Add(town, kind, 4, finished: true);
        var (grid, hands) = (Square(town), new BuildingHands(town));
        GameManager.CursorManager!.Activate(Assets.Get<RemoveDecorationCursorProperties>("remove_decoration"));
        (string, Vector3)[] targets = [("flower_tub", new(0, 0.7f, 0)), ("rope_rail", new(0.68f, 0.5f, 0.68f))];
        foreach (var (kind, pointedAt) in targets)
        {
            var decoration = grid.Decorations.Find(candidate => candidate.Properties == Kind(kind))!;
            // The offsets belong to the visual, so they follow its quarter turn. The rail is met
            // near the corner at 0.68, away from the tub in the middle.
            var place = decoration.SpawnedVisual.Transform.ToWorld(pointedAt);
            hands.Point(place.X, place.Z, place.Y);
            Assert.Equal([decoration], grid.Decorations.Where(other => other.OutlineController!.IsHighlightEnabled));
            hands.Click(place.X, place.Z, place.Y);
            Assert.True(decoration.IsInConstruction());
            // Leaves and comes back, so that the spot is judged afresh now that its decoration is
            // being removed. After the second round neither of the two is finished, which gives
            // the reason below.
            hands.Point(0, 20);
            hands.Point(place.X, place.Z, place.Y);
        }
        Assert.Equal("Nothing finished here can be taken away", BuildablePreviewTooltip.Instance!.Reason);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_plant_is_unlocked_for_good_by_finding_its_seed(bool beforeTheManagerStarts)
    {
        using var town = Town.Start(drifters: 0, stock: "planks 1, potato_seed 1", researched: false);
        // Lets the unlocks of the starting stock happen before listening begins, so only those of
        // the new seed are counted.
        town.Run(0.1f);
        Assert.False(Kind("flower_tub").IsUnlocked());
        var unlocks = town.Listen(GameEventType.UnlockableUnlocked);
        // In this case no manager is there when the seed arrives. The one added later must notice
        // seeds that already lie in the town, not only new ones.
        if (beforeTheManagerStarts) Scenes.FindAll<SeedManager>().Single().Destroy();
        town.Give("herb_seed 2");
        if (beforeTheManagerStarts) new SceneObject("Late").Add<SeedManager>();
        town.Run(0.1f);
        // Feverleaf grows from the same seed.
        Assert.Equal(2, unlocks.Count);

        // Unlocks one kind directly as well, to show that both ways outlast a load. The rail stays
        // locked, so loading does not simply unlock everything.
        Kind("lamp_post").Unlock();
        town.SaveAndLoad();
        Assert.Equal((true, true, false),
            (Kind("flower_tub").IsUnlocked(), Kind("lamp_post").IsUnlocked(), Kind("rope_rail").IsUnlocked()));
    }

    [Theory]
    [InlineData("flower_tub", "It needs a free place on a square", "Town pride")]
    [InlineData("potato_plant", "It needs a free bed on a garden raft", "Gardening")]
    public void What_has_no_place_says_where_it_belongs_and_which_research_that_takes(string kind, string reason, string research)
    {
        // The stock pays for either kind, so neither the card nor the preview can name a shortage
        // instead of the place or the research.
        using var town = Town.Start(drifters: 0, stock: "planks 1, herb_seed 1, potato_seed 1", researched: false);
        GameManager.UIManager!.StartBuildableTooltipTimer(Kind(kind), Scenes.FindFirst<Button>()!.SceneObject, delay: false);
        town.Run(0.2f);
        Assert.Contains(Scenes.FindFirst<BuildableTooltip>()!.GetAllInChildren<Label>(),
            label => label.Text == $"First research {research}");
        var hands = new BuildingHands(town);
        Assert.Equal($"{reason}. First research {research}", ReasonFor(kind));
        // Its card is grey until then.
        Assert.False(Kind(kind).ReturnCanBePlaced(Community.PlayerCommunity!));

        // Puts the tool down so that ReasonFor takes it up anew after the research. Then only the
        // missing place is left as a reason.
        GameManager.CursorManager!.Deactivate(cancelled: true);
        Assets.All<TechTreeNode>().Single(node => node.Name == research).Unlock();
        Assert.Equal(reason, ReasonFor(kind));
        // The card asks for research and materials and not for a free place, so it turns buildable
        // although the preview is still refused.
        Assert.True(Kind(kind).ReturnCanBePlaced(Community.PlayerCommunity!));

        string? ReasonFor(string held)
        {
            hands.Take(held);
            hands.Point(0, 20);
            return BuildablePreviewTooltip.Instance!.Reason;
        }
    }
}
