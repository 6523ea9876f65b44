/*
 * Plays the side quests in a running town by doing what they ask: building, rescuing, climbing or
 * reporting salvage. Begin starts a quest and hears its talk out, AssertGoesOnAfterALoad puts a
 * load in the middle, and AssertEnds waits for the end and loads once more. Place, Line and Find
 * read the quest by its name at each use, because objects taken before a load belong to the game
 * that was left.
 */
using System.Numerics;
using WrackleGame;
using static Wrackle.Tests.StoryHands;

namespace Wrackle.Tests;

/// <summary>Each quest along the way can be completed, with a load in the middle.</summary>
public sealed class SideQuestTests
{
    static World World => GameManager.WorldManager!.World!;

    static Town Begin(string quest, string stock = "", WorldRegionType? region = null)
    {
        var town = Town.Start(stock: stock, world: "story_world");
        // The town enters the region before the quest starts, since tests read the quest's
        // landmark with Place as soon as Begin returns. Without a region the town stays where it
        // started.
        if (region is not null) town.EnterRegion(candidate => candidate.Type == region);
        StoryManager.StartQuest(Definition(quest), town.Drifters[0].Descriptor);
        town.HearOut();
        return town;
    }

    /// <summary>
    /// Variable 1 is where these quests keep their place: a landmark, or for damaged_stock a patch
    /// of debris. A quest may change its place under way, so a value kept from earlier can be out
    /// of date.
    /// </summary>
    static T Place<T>(string quest) where T : class => Find(quest)!.GetVariableValue<T>(1)!;

    static string Line(string quest, int objective) => Find(quest)!.Objectives!.Objectives[objective].ToString()!;

    /// <summary>
    /// Wants more than completion. The quest must have something to say at its end, so one that
    /// ends in silence fails, and it must still count as done after a load.
    /// </summary>
    static void AssertEnds(Town town, string quest)
    {
        town.RunUntil(() => Find(quest)!.IsCompleted, 400);
        Assert.NotEqual("", town.HearOut());
        town.SaveAndLoad();
        Assert.True(IsDone(quest));
    }

    static void AssertGoesOnAfterALoad(Town town, string quest)
    {
        // Time passes on both sides of the load, so that what was just done is taken in before the
        // save, and nothing that the load sets going ends the quest too early.
        town.Run(0.2f);
        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.True(IsActive(quest));
    }

    /// <summary>
    /// Puts the plant into the bed directly, without waiting for a farmer. It then waits for the
    /// count bed + 1, so beds must be planted in the order 0, 1, 2: planting bed 1 waits for "2/3".
    /// </summary>
    static void Plant(Town town, int bed)
    {
        town.Buildings("field")[0].Get<DecorationSlots>()!.AddDecoration(Assets.Get<DecorationProperties>("potato_plant"),
            default, 0, new[] { bed }, false);
        town.RunUntil(() => Find("in_theory")!.Objectives!.Objectives[1].ToString()!.Contains($"{bed + 1}/3"), 200);
    }

    [Fact]
    public void Toms_quest_starts_when_he_joins_and_its_plantings_are_counted_across_a_load()
    {
        using var town = Town.Start(stock: "potato_seed 3, water 20");
        town.Place("field", at: (9, 0), finished: true);
        // The quest is not started by the test. Tom's joining has to do that.
        GameManager.AgentManager!.SpawnStartingAgent(Assets.Get<AgentProfile>("tom").GetDescriptor());
        town.RunUntil(() => IsActive("in_theory"));
        town.HearOut();

        Plant(town, 0);
        town.SaveAndLoad();
        Assert.EndsWith("(1/3)", Line("in_theory", 1));
        Plant(town, 1);
        Assert.False(Find("in_theory")!.Objectives!.Objectives[1].IsCompleted());
        Plant(town, 2);
        town.Run(0.2f);
        // With the third planting the quest moves on to its next group, whose objective has a
        // count of its own. It starts at 0, so the three plantings must not be carried over into
        // it.
        Assert.EndsWith("(0/3)", Assert.Single(Find("in_theory")!.Objectives!.CurrentObjectivesGroup).ToString());

        // Waits up to 4000 here, as AssertEnds would give up after 400; its own wait then finds
        // the quest completed already.
        town.RunUntil(() => Find("in_theory")!.IsCompleted, 4000);
        AssertEnds(town, "in_theory");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Legwork_ends_with_a_cable_and_doesnt_ask_again_for_a_wheel_that_was_built(bool isLoaded)
    {
        using var town = Begin("legwork");
        town.Place("treadwheel", at: (10, 0), finished: true);
        AssertSteps();
        // The wheel is gone after this, but the step must stay done, with and without a load.
        town.Buildings("treadwheel")[0].Salvage();
        AssertSteps();

        town.Place("treadwheel", at: (0, 14), finished: true);
        // The last in the list is the wheel just placed, and not the one that was salvaged.
        Town.Cable(town.Buildings("treadwheel")[^1], town.Heart);
        AssertEnds(town, "legwork");

        void AssertSteps()
        {
            if (isLoaded) AssertGoesOnAfterALoad(town, "legwork");
            town.Run(0.2f);
            Assert.Equal([true, false], Find("legwork")!.Objectives!.Objectives.Take(2).Select(step => step.IsCompleted()));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Travel_light_ends_with_floats_also_with_those_that_a_building_has_already(bool isAhead)
    {
        using var town = Town.Start(stock: "glass 10, rope 6", world: "story_world");
        var field = town.Place("field", at: (9, 0), finished: true);
        // In one case the floats are placed while the quest runs; in the other they are there
        // before it, so no placing follows and the quest has to look at what the buildings have.
        if (!isAhead) Begin();
        Assert.True(field.Get<ModuleManager>()!.PlaceModule(Assets.Get<ModuleProperties>("glass_floats")));
        town.Run(0.1f);
        if (isAhead) Begin();
        town.RunUntil(() => Find("travel_light")!.IsCompleted, 400);
        town.HearOut();
        town.SaveAndLoad();
        Assert.True(IsDone("travel_light"));

        // Takes the place of the class's own Begin inside this method, because the town and its
        // field must be there before the quest in both cases.
        void Begin()
        {
            StoryManager.StartQuest(Definition("travel_light"), town.Drifters[0].Descriptor);
            town.HearOut();
        }
    }

    [Fact]
    public void Two_stars_takes_eight_bowls()
    {
        // Seven bowls are in stock, one short of eight, so the quest must still be open after the
        // load. The one given below ends it.
        using var town = Begin("two_stars", "chowder 7");
        AssertGoesOnAfterALoad(town, "two_stars");
        town.Give("chowder 1");
        AssertEnds(town, "two_stars");
    }

    [Fact]
    public void Lodgers_counts_gulls_and_not_people_across_a_load()
    {
        using var town = Begin("lodgers");
        town.Place("bird_house", at: (10, 0), finished: true);
        town.Landmark("castaway_raft", (0, 70)).Action<LandmarkActionRescue>().Rescueables[0].Spot.Rescue();
        town.Aboard();
        // A function and not a variable, as the rock is needed on both sides of the load and has
        // to be found again after it.
        LandmarkSpawner Rock() => World.AllLandmarks.Single(place => place.LandmarkBehaviour?.EditorName == "gull_rock");
        town.JumpTo(Rock().WorldPosition - new Vector3(70, 0, 0));
        foreach (var gull in Rock().Action<LandmarkActionRescue>().Rescueables[..2]) gull.Spot.Rescue();
        AssertGoesOnAfterALoad(town, "lodgers");
        // One person and two gulls have been rescued by now. If people counted, this would read 3
        // and the quest would be further on than it should be.
        Assert.EndsWith("(2/3)", Line("lodgers", 1));
        Rock().Action<LandmarkActionRescue>().Rescueables[2].Spot.Rescue();
        AssertEnds(town, "lodgers");
    }

    [Fact]
    public void Lie_of_the_land_wants_somebody_to_climb_its_lighthouse()
    {
        using var town = Begin("lie_of_the_land", region: WorldRegionType.City);
        World.Tiles[0].Regions.First(region => region.Type == WorldRegionType.Rural).Scout(null, scoutNeighbors: false);
        AssertGoesOnAfterALoad(town, "lie_of_the_land");
        var lighthouse = Place<LandmarkSpawner>("lie_of_the_land");
        Assert.Equal(ScoutingState.Confirmed, lighthouse.ScoutingState);
        town.JumpTo(lighthouse.WorldPosition - new Vector3(140, 0, 0));
        town.OpenChart();
        town.CloseChart();
        // Lying near it with the chart closed is enough to make the lighthouse scouted, so its
        // state must not be taken as proof that somebody climbed it.
        Assert.Equal(ScoutingState.Scouted, lighthouse.ScoutingState);
        Assert.False(Find("lie_of_the_land")!.Objectives!.Objectives[0].IsCompleted(), "It was only seen from the town");
        lighthouse.Region!.Scout(null, scoutNeighbors: false);
        Assert.False(Find("lie_of_the_land")!.Objectives!.Objectives[0].IsCompleted(), "Gulls told of the sea around it");
        Climb(lighthouse);
        AssertEnds(town, "lie_of_the_land");
    }

    [Fact]
    public void Who_has_sailed_past_the_lighthouse_may_climb_the_next_one()
    {
        using var town = Begin("lie_of_the_land", region: WorldRegionType.City);
        var passed = Place<LandmarkSpawner>("lie_of_the_land");
        // A clock tower has the same action that reveals the map, so this shows that the quest
        // looks at the kind of landmark and not just at the climb.
        Climb(town.Landmark("clock_tower", (70, 0)));
        Assert.False(Find("lie_of_the_land")!.IsCompleted);
        var next = town.Landmark("lighthouse", (70, 0));
        GameEvent.Dispatch(GameEventType.WorldMapStoppedMoving);
        Climb(next);
        // The first lighthouse was not visited, so its state must not change when the next one is
        // climbed in its place.
        Assert.Equal(ScoutingState.Confirmed, passed.ScoutingState);
        AssertEnds(town, "lie_of_the_land");
    }

    /// <summary>
    /// Reports the action as completed without sending anybody, so neither distance nor time
    /// matters. The tower must have an action that reveals the map.
    /// </summary>
    static void Climb(LandmarkSpawner tower) =>
        LandmarkNotificationEvent.Completed(tower.LandmarkBehaviour!, tower.Action<LandmarkActionRevealMap>());

    [Theory]
    [InlineData("overdue", WorldRegionType.City, "book", 4)]
    [InlineData("order_book", WorldRegionType.Industry, "scrap", 10)]
    public void A_landmarks_quest_takes_the_way_there_and_its_goods(string quest, WorldRegionType region, string item, int amount)
    {
        using var town = Begin(quest, region: region);
        // The full amount, but fished out at a buoy: it must not count, as the goods have to come
        // from a landmark. So the line below reads (3/4) for the books and (9/10) for the scrap.
        town.ReportSalvage(GameEventType.AgentActionSalvagedMarkerItem, item, amount);
        town.ReportSalvage(GameEventType.AgentActionSalvagedLandmarkItem, item, amount - 1);
        AssertGoesOnAfterALoad(town, quest);
        Assert.EndsWith($"({amount - 1}/{amount})", Line(quest, 1));

        town.OpenChart();
        town.Chart.Townheart.Teleport(Place<LandmarkSpawner>(quest).WorldPosition - new Vector3(140, 0, 0), Quaternion.Identity);
        town.Steer(0.3f, Key.Up);
        town.CloseChart();
        // The last piece comes after the arrival. The goods taken before it were counted already,
        // so just one is missing.
        town.ReportSalvage(GameEventType.AgentActionSalvagedLandmarkItem, item, 1);
        AssertEnds(town, quest);
    }

    [Fact]
    public void A_college_whose_books_the_skiff_fetches_from_afar_is_found()
    {
        using var town = Begin("overdue", region: WorldRegionType.City);
        town.Boat();
        var college = Place<LandmarkSpawner>("overdue");
        // 280 is too far for swimmers but within the boat's reach, and the town comes no nearer.
        // Opening the college from here has to count as finding it.
        town.JumpTo(college.WorldPosition - new Vector3(280, 0, 0));
        Assert.True(college.Behaviour().IsReachableByBoat());
        town.Open(college);
        town.ReportSalvage(GameEventType.AgentActionSalvagedLandmarkItem, "book", 4);
        AssertEnds(town, "overdue");
    }

    [Theory]
    [InlineData("overdue", WorldRegionType.City, "college", true)]
    [InlineData("order_book", WorldRegionType.Industry, "factory", true)]
    [InlineData("room_for_two", WorldRegionType.City, "rooftop_camp", false)]
    public void Who_has_sailed_past_a_place_may_do_its_quest_at_the_next_of_the_kind(
        string quest, WorldRegionType region, string kind, bool isServed)
    {
        using var town = Begin(quest, region: region);
        var another = town.Landmark(kind, (100, 0));
        Assert.NotEqual(another, Place<LandmarkSpawner>(quest));
        Assert.False(Find(quest)!.Objectives!.Objectives[0].IsCompleted());
        town.OpenChart();
        town.CloseChart();
        // The college and the factory may be exchanged for another of their kind nearby. The
        // rooftop camp may not: room_for_two goes on waiting for its own roof.
        Assert.Equal(isServed, Find(quest)!.Objectives!.Objectives[0].IsCompleted());
    }

    [Theory]
    [InlineData("overdue", "college", "book")]
    [InlineData("order_book", "factory", "scrap")]
    public void An_errand_keeps_its_place_until_that_is_emptied_or_far_behind_or_the_town_lies_at_another(
        string quest, string kind, string item)
    {
        using var town = Town.Start(world: "story_world");
        // Clears the world of this kind, so that the landmarks added below are the only
        // candidates. The list is copied first, because removing changes what is being walked
        // through.
        foreach (var other in World.AllLandmarks.Where(place => place.LandmarkBehaviour?.EditorName == kind).ToList())
            other.Region!.RemoveLandmarkSpawner(other);
        LandmarkSpawner Add(float x) => town.Landmark(kind, (x, 0));
        // They are 350, 450 and 400 away. The nearest is emptied before the quest starts, so the
        // choice falls on the one at 400, although it lies in the other direction.
        var (emptied, passed, first) = (Add(350), Add(450), Add(-400));
        emptied.Strip(item);
        StoryManager.StartQuest(Definition(quest), town.Drifters[0].Descriptor);
        town.HearOut();
        AssertShown(first);

        // Now the first is 500 away and the one ahead 350. A nearer place alone is no reason to
        // change, so the quest keeps the first until it is emptied.
        town.JumpTo(town.Position + new Vector3(100, 0, 0));
        AssertShown(first);
        first.Strip(item);
        AssertShown(passed);
        var (next, farther) = (Add(2000), Add(2600));
        // At 900 past its place the quest still holds on to it, and at 1100 it lets go, so the
        // limit lies between the two.
        town.JumpTo(passed.WorldPosition + new Vector3(900, 0, 0));
        AssertShown(passed);
        town.JumpTo(passed.WorldPosition + new Vector3(1100, 0, 0));
        AssertShown(next);
        // The place shown before is neither emptied nor far behind here. Lying right at another of
        // the kind is enough to change to that one.
        town.JumpTo(farther.WorldPosition - new Vector3(70, 0, 0));
        AssertShown(farther);

        void AssertShown(LandmarkSpawner place)
        {
            town.OpenChart();
            // Takes the places of this quest's active bearings; several bearings at one place
            // count once. If none is active, the place in the quest's variable is compared
            // instead.
            Assert.Equal([place.WorldPosition], town.Chart.Compass.Targets
                .Where(target => target.Quest == Find(quest) && target.IsBearingActive())
                .Select(target => target.WorldPosition).Distinct().DefaultIfEmpty(Place<LandmarkSpawner>(quest).WorldPosition));
            town.CloseChart();
        }
    }

    [Theory]
    [InlineData("swimming_marker", 45)]
    [InlineData("boat_marker", 230)]
    public void Damaged_stock_drops_one_crate_whose_copper_is_fished_out(string buoy, float distance)
    {
        using var town = Begin("damaged_stock");
        AssertGoesOnAfterALoad(town, "damaged_stock");
        town.ReportSalvage(GameEventType.AgentActionSalvagedMarkerItem, "copper", 6);
        Assert.False(Find("damaged_stock")!.Objectives!.Objectives[1].IsCompleted(), "Copper from elsewhere counts");
        // The quest has been through a load by now, so finding a single crate also shows that
        // loading does not drop a second one.
        var crate = Assert.Single(World.AllPointsOfInterest, patch => patch.Properties.Name == "dropped_stores");
        town.Boat();
        town.JumpTo(crate.WorldPosition - new Vector3(distance, 0, 0));
        town.Run(1);
        Assert.True(town.Mark((crate.SpawnPosition.X, crate.SpawnPosition.Z), buoy).Exists());
        // No salvage is reported here. The buoy is real and the town has to fish the copper out
        // itself, which needs the longer wait.
        town.RunUntil(() => Find("damaged_stock")!.IsCompleted, 1500);
        AssertEnds(town, "damaged_stock");
    }

    [Fact]
    public void A_crate_that_was_reached_and_left_behind_lies_there_still_after_a_load()
    {
        using var town = Begin("damaged_stock");
        // Keeps the position and not the spawner, so that it can be compared with the one the
        // quest gives after the load.
        var crate = Place<PointOfInterestSpawner>("damaged_stock").WorldPosition;
        town.JumpTo(crate - new Vector3(45, 0, 0));
        town.Shift(3200);
        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.True(Find("damaged_stock")!.Objectives!.Objectives[0].IsCompleted());
        Assert.Equal(crate, Place<PointOfInterestSpawner>("damaged_stock").WorldPosition);
    }

    [Fact]
    public void The_dropped_crate_holds_the_copper_that_is_asked_for_however_the_dice_fall()
    {
        using var town = Begin("damaged_stock");
        var crate = Place<PointOfInterestSpawner>("damaged_stock").Properties;
        ((SalvageMarkerObjective)Find("damaged_stock")!.Objectives!.Objectives[1]).TryGetProgressValues(out _, out var wanted);
        // The contents are drawn by chance, so one good draw proves little. Each of 300 draws has
        // to hold enough.
        for (var i = 0; i < 300; i++)
        {
            using var pieces = crate.ReturnItems();
            using var bundles = crate.ReturnCompositedWrackle();
            // Copper may float loose or be part of a bundle, so both are added up: 2 loose pieces
            // and a bundle with 3 make 5. The wanted amount is read from the objective, and more
            // than that is fine.
            var copper = pieces.Count(piece => piece == Town.Kind("copper"))
                + bundles.SelectMany(bundle => bundle.Composition).Where(part => part.ItemProperties == Town.Kind("copper"))
                    .Sum(part => part.Amount);
            Assert.InRange(copper, wanted, int.MaxValue);
        }
    }

    [Fact]
    public void Room_for_two_ends_when_both_are_off_the_roof()
    {
        using var town = Begin("room_for_two");
        AssertGoesOnAfterALoad(town, "room_for_two");
        town.RescueAll(Place<LandmarkSpawner>("room_for_two"));
        AssertEnds(town, "room_for_two");
        // The three who were there from the start and the two from the roof.
        Assert.Equal(5, town.Drifters.Count);
    }

    [Fact]
    public void Whoever_is_picked_up_on_the_way_to_the_roof_is_not_one_of_the_two()
    {
        using var town = Begin("room_for_two");
        // Two people are rescued from rafts, as many as the quest wants from the roof. If any
        // rescue counted, the second step would be done on arrival; the check below wants the
        // first step alone.
        foreach (var raft in (int[])[-70, 70])
            town.Landmark("castaway_raft", (0, raft)).Action<LandmarkActionRescue>().Rescueables[0].Spot.Rescue();
        town.Aboard();
        town.JumpTo(Place<LandmarkSpawner>("room_for_two").WorldPosition - new Vector3(70, 0, 0));
        GameEvent.Dispatch(GameEventType.WorldMapStoppedMoving);
        town.Run(0.2f);
        Assert.Equal([true, false], Find("room_for_two")!.Objectives!.Objectives.Select(step => step.IsCompleted()));
        AssertGoesOnAfterALoad(town, "room_for_two");
        town.RescueAll(Place<LandmarkSpawner>("room_for_two"));
        AssertEnds(town, "room_for_two");
    }

    [Fact]
    public void A_caller_waits_once_and_his_quest_ends_when_he_is_aboard()
    {
        using var town = Town.Start(world: "story_world");
        Assert.True(StoryManager.StartDistressSignal(Assets.Get<AgentProfile>("gudrun").GetDescriptor()));
        town.HearOut();
        AssertGoesOnAfterALoad(town, "distress_call");
        Assert.Contains("Gudrun Vale", Line("distress_call", 0));
        // Asks for exactly one raft in the whole world, after a load, so a second one put out for
        // the same caller would fail here.
        town.RescueAll(Assert.Single(World.AllLandmarks, place => place.LandmarkBehaviour?.EditorName == "castaway_raft"));
        town.Run(0.2f);
        Assert.True(IsDone("distress_call"));
    }
}
