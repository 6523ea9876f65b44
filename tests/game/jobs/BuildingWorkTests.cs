/*
 * Follows a building site from the order to the finished building, and back again through salvage,
 * with simulated drifters doing the work. The tests place a raft or a shed, run the town until a
 * phase, an activity or a count of built-in items is reached, and then disturb the work by
 * nightfall, death, changed duties, a lower limit or a reload. The final checks compare stock,
 * which is what lies ready in the stores, with the total, which also counts what is built in.
 * Together they show that material is neither lost nor doubled.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Drifters fetch a building's materials, build it and take it down again.</summary>
public class BuildingWorkTests
{
    const string Raft = "crate_stack";
    /// <summary>
    /// Driftwood that one raft needs. It is also the number of items built in once the raft is
    /// finished.
    /// </summary>
    const int Cost = 6;

    /// <summary>
    /// Both buildings need two ropes and the barn adds six planks, so an upgrade can reuse the
    /// shed's rope and has to fetch just the planks.
    /// </summary>
    const string Sheds = """
        BuildableProperties shed:
          { category: stores, width: 2, depth: 2, prefab: shed, requiredResources: [rope 2], upgrade: barn }
        BuildableProperties barn:
          { category: stores, width: 2, depth: 2, prefab: barn, requiredResources: [rope 2, planks 6] }
        Template shed: { base: crate_stack, Buildable: { properties: shed } }
        Template barn: { base: crate_stack, Buildable: { properties: barn } }
        """;

    [Fact]
    public void A_drifter_brings_the_wood_and_the_raft_gets_built()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 10, rope 2");
        var raft = town.Place(Raft, Work.East);
        town.RunUntil(raft.IsFinished);
        town.Settled();
        // Ten less the six used leaves 4 in stock, while the total stays 10 because built-in wood
        // still counts.
        Assert.Equal((10 - Cost, 2), (town.Stock("driftwood"), town.Stock("rope")));
        Assert.Equal(10, town.Total("driftwood"));
    }

    [Fact]
    public void A_site_says_after_loading_that_somebody_is_at_work_there()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6");
        foreach (var status in (string[])["materials_coming", "being_built"])
        {
            // The first round places the raft. The second finds the loaded one and lets its work
            // go on from "materials_coming" to "being_built".
            if (town.Buildings(Raft).Count == 0) town.Place(Raft, Work.East);
            town.RunUntil(() => town.Buildings(Raft)[0].Status!.Name, reaches: status);
            town.SaveAndLoad();
            Assert.Equal(status, town.Buildings(Raft)[0].Status!.Name);
        }
    }

    [Fact]
    public void Building_takes_the_same_game_time_at_the_slowest_and_the_fastest_speed()
    {
        var (slow, fast) = (SecondsToBuild(GameSpeed.One), SecondsToBuild(GameSpeed.Eight));
        // A ratio of 1 would mean equal game time. The range leaves a fifth either way, since the
        // two runs do not meet the same frames.
        Assert.InRange(fast / slow, 0.8f, 1.2f);

        static float SecondsToBuild(GameSpeed speed)
        {
            using var town = Town.Start(drifters: 1, stock: "driftwood 6").Settled();
            GameSpeedManager.SetGameSpeed(speed, sendEvent: true);
            // Tuple parts are evaluated from left to right, so the clock is read after the raft is
            // placed.
            var (raft, start) = (town.Place(Raft, Work.East), Clock.Now);
            // The frame length is the same for both speeds, so the speed setting is the one thing
            // that differs between the runs.
            Assert.True(town.Game.RunUntil(raft.IsFinished, maxSeconds: 200, frame: 1 / 60f));
            return Clock.Now - start;
        }
    }

    [Fact]
    public void A_builder_walks_every_step_of_its_way_and_never_across_the_middle_of_the_heart()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6").Settled();
        var (raft, body) = (town.Place(Raft, Work.East), town.Drifters[0].Transform);
        // The cap on frames ends the loop when the raft never gets finished; the last assertion
        // then reports it.
        for (var frames = 0; !raft.IsFinished() && frames < 2000; frames++)
        {
            var before = body.Position;
            town.Game.Step(Town.FrameTime);
            // A limit on the way covered in one frame catches a drifter that is set down at its
            // goal instead of walking there.
            Assert.InRange(body.Position.DistanceToLeveled(before), 0, 0.3f);
            // The forbidden middle is a box from -3.5 to 3.5 in X and -2.5 to 2.5 in Z. Being
            // outside on one axis is enough: (3, 3) passes and (3, 2) fails.
            Assert.True(MathF.Abs(body.Position.X) > 3.5f || MathF.Abs(body.Position.Z) > 2.5f, $"At {body.Position}");
        }
        Assert.True(raft.IsFinished());
    }

    [Fact]
    public void A_drifter_that_only_hauls_brings_the_wood_and_leaves_the_building_to_others()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6");
        town.Drifters[0].SetDuties((AssignmentType.Hauling, AssignmentPriority.Highest));
        var raft = town.Place(Raft, Work.East);
        town.RunUntil(() => raft.BuildPhase, reaches: BuildPhase.Build);
        // Gives the drifter time to start building if its duties allowed it. All six pieces must
        // still lie loose in the raft afterwards.
        town.Run(30);
        Assert.Equal((Cost, 0), (town.Stock("driftwood", raft), raft.BuiltIn()));
        Assert.Null(town.Drifters[0].Assignment);
    }

    [Fact]
    public void At_nightfall_a_builder_finishes_the_item_in_hand_and_at_daybreak_goes_on()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6");
        var raft = town.Place(Raft, Work.East);
        town.RunUntil(() => raft.BuiltIn(), reaches: 2);
        // One second more puts the builder in the middle of the third item, which is why three are
        // expected to be built in by night.
        town.Run(1);
        var day = GameManager.TimeManager!.CurrentDay!;
        // Sets the clock just past the daytime share of the day. With 300 of 400 seconds being
        // daytime, that would be 0.751.
        day.SetPercentualTime(day.DaytimeLength / day.DayLength + 0.001f);
        // Listening starts after the jump to night, so the count covers just the assignments taken
        // in the dark, of which one at most is tolerated.
        var taken = town.Listen(GameEventType.AgentStartAssignment);

        town.Run(15);
        Assert.False(TimeManager.ReturnIsDayTime());
        Assert.Equal(3, raft.BuiltIn());
        Assert.Empty(raft.AssignedProject!.Assignments);
        Assert.InRange(taken.Count, 0, 1);

        town.RunUntil(TimeManager.ReturnIsDayTime, maxSeconds: day.NighttimeLength);
        town.RunUntil(raft.IsFinished, maxSeconds: 40);
    }

    [Fact]
    public void A_builder_sent_off_by_a_lower_limit_drops_its_item_and_earns_nothing_for_it()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 6");
        var raft = town.Place(Raft, Work.East);
        var built = town.Listen(GameEventType.AgentActionCompositionAdded);
        town.RunUntil(() => raft.BuildPhase, reaches: BuildPhase.Build);
        raft.AssignmentLimit = 2;
        // Both drifters have to be building before the limit falls, so that the one sent off has
        // an item in hand.
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.CurrentActivity == Activity.Building));

        raft.AssignmentLimit = 1;
        town.Run(0.2f);
        Assert.Single(raft.AssignedProject!.Assignments);
        town.RunUntil(raft.IsFinished);
        // One event for each of the six items. A seventh would mean that the dropped item had been
        // credited as well as its later completion.
        Assert.Equal(Cost, built.Count);
    }

    [Theory]
    [InlineData(Activity.ItemTaking)]
    [InlineData(Activity.ItemDropping)]
    [InlineData(Activity.Building)]
    public void When_a_drifter_dies_at_work_another_takes_over(Activity activity)
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 6");
        var raft = town.Place(Raft, Work.East);
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.CurrentActivity == activity));
        // The drifter that shows the activity is the one that dies, so death falls in the middle
        // of taking, dropping or building.
        town.Drifters.Find(drifter => drifter.CurrentActivity == activity)!.KillAgent();
        town.AssertBooksAreRight();
        town.RunUntil(raft.IsFinished);
        Assert.Equal(Cost, town.Total("driftwood"));
    }

    [Fact]
    public void A_builder_that_is_called_away_steps_back_onto_the_deck()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6");
        var (raft, builder) = (town.Place(Raft, Work.East), town.Drifters[0]);
        town.RunUntil(() => raft.BuiltIn(), reaches: 1);
        // An empty list of duties calls the builder away. No step follows before the checks, so it
        // must let go of its place within this call.
        builder.SetDuties();
        Assert.False(raft.BuildSlots.IsAttached(builder.Transform));
        // One piece is built in, so the piece that was being worked on has to be back among the
        // other five.
        Assert.Equal(Cost - 1, raft.Inventory.ReturnCount(SubInventoryType.Resources));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(Cost)]
    public void Salvaging_brings_every_item_back_to_the_stores(int builtIn)
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 6");
        var raft = town.Place(Raft, Work.East);
        // Waiting for a first load means that even the case with nothing built in has begun
        // hauling when the salvage is ordered.
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.Carried() > 0));
        town.RunUntil(() => raft.BuiltIn(), reaches: builtIn);
        town.Run(0.2f);
        raft.Salvage();
        town.RunUntil(() => !raft.Exists(), maxSeconds: 200);
        town.Settled();
        Assert.Equal((Cost, Cost), (town.Stock("driftwood"), town.Total("driftwood")));
    }

    [Fact]
    public void An_upgrade_is_hauled_and_built_like_a_new_building()
    {
        using var town = Town.Start(drifters: 3, stock: "planks 7", content: Sheds);
        BuildingDevTools.InstantUnlock = true;
        town.Place("shed", Work.East, finished: true).Upgrade();
        town.RunUntil(() => town.Buildings("barn") is [var barn] && barn.IsFinished(), maxSeconds: 200);
        Assert.Empty(town.Buildings("shed"));
        // Seven planks less six leave 1. The 8 are six planks and two ropes, and as the stock held
        // no rope, those two come over from the shed.
        Assert.Equal((1, 8), (town.Stock("planks"), town.Buildings("barn")[0].BuiltIn()));
    }

    [Fact]
    public void Saved_at_any_of_fifty_moments_the_raft_gets_finished_and_the_books_are_right()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 8");
        var (raft, start) = (town.Place(Raft, Work.East), Clock.Now);
        var first = town.Save();
        town.RunUntil(raft.IsFinished);
        // A first run to the end measures how long the raft takes. Its fiftieth part spaces the
        // saves evenly over the whole work.
        var interval = (Clock.Now - start) / 50;

        town.Load(first);
        var moments = new List<byte[]>();
        // The saves are gathered in one undisturbed run before the first of them is loaded, so no
        // moment depends on how an earlier one turned out.
        while (moments.Count < 50)
        {
            town.Run(interval);
            moments.Add(town.Save());
        }
        foreach (var (moment, save) in moments.Index())
        {
            town.Load(save);
            town.AssertBooksAreRight();
            town.RunUntil(town.Buildings(Raft)[0].IsFinished, awaited: $"finished after save {moment}");
            town.Settled().AssertBooksAreRight();
            // The moment stands on both sides so that a failure names the save it came from. Eight
            // less the raft's six leaves 2 in stock.
            Assert.Equal((moment, 2, 8), (moment, town.Stock("driftwood"), town.Total("driftwood")));
        }
    }
}
