/*
 * Follows people and gulls who wait at a landmark from the tick in its panel until they belong to
 * the town, by boat or swimming. Most of the tests order a rescue with Tick, run the game until
 * AreHome holds or the rescue action is completed, and then look at stock, names, panel texts or
 * agents. Others disturb the trip by moving the town, saving and loading, taking duties away or
 * ending a quest. Loading replaces the landmarks, so a test that goes on afterwards takes its
 * place anew from town.Landmarks.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class RescueTests
{
    /// <summary>
    /// The count has to match exactly, so somebody who joined twice fails this as much as somebody
    /// missing. Having no assignment isn't enough either: each drifter must stand on the town's
    /// construction, not in the water or at the landmark.
    /// </summary>
    static bool AreHome(Town town, int drifters) =>
        town.Drifters.Count == drifters
        && town.Drifters.TrueForAll(
            drifter => drifter is { Assignment: null, Navigator.Terrain: Navigator.TerrainType.Construction });

    /// <summary>
    /// Those who have been ticked, paid for or fetched can still be found here under the same
    /// index, which is why tests can ask entry 0 for its state during and after the trip.
    /// </summary>
    static List<LandmarkActionRescue.Rescueable> Waiting(LandmarkSpawner place) =>
        place.Action<LandmarkActionRescue>().Rescueables;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_who_are_paid_for_once_join_the_town_and_come_home(bool byBoat)
    {
        using var town = Town.Start(drifters: 1, stock: "water 5");
        if (byBoat) town.Boat();
        var camp = town.Landmark("rooftop_camp", (70, 0));
        var names = Waiting(camp).ConvertAll(one => one.Label);

        town.Tick(camp, Waiting(camp)[1]);
        town.Run(0.1f);
        // Of 5 water 1 is left, so 4 were taken once for both. Ticking the second of them has
        // toggled and unlocked the first as well.
        Assert.Equal(1, town.Stock("water"));
        Assert.All(Waiting(camp), one => Assert.True(one is { IsToggled: true, Unlocked: true }));
        town.RunUntil(() => town.Drifters.Count, reaches: 3, 200);
        // All three must be under way at the same moment, the two who were fetched included: each
        // has a boat, or each is in the water.
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => byBoat ? drifter.Boat.Exists() : drifter.IsInWater));
        town.RunUntil(() => AreHome(town, 3), 200);

        // Skipping the drifter the town started with leaves the newcomers, in the order in which
        // the camp listed them.
        Assert.Equal(names, town.Drifters.Skip(1).Select(drifter => drifter.Name));
        Assert.True(camp.Action<LandmarkActionRescue>().IsCompleted);
    }

    [Fact]
    public void While_the_only_boat_fetches_somebody_the_timber_beside_them_waits_for_it()
    {
        using var town = Town.Start(drifters: 2);
        town.Boat();
        var raft = town.Landmark("castaway_raft", (200, 0));
        town.Tick(raft, Waiting(raft)[0]);
        town.Tick(raft, "timber");
        // The timber can only lack a boat once somebody has taken the single one, so the test
        // waits for that and gives the salvage project half a second to report it.
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.Boat.Exists()));
        town.Run(0.5f);

        Assert.Equal("job_no_boat", raft.Action<LandmarkActionSalvage>().Project!.Malfunction?.Alert.Name);
    }

    [Theory]
    [InlineData("castaway_raft")]
    [InlineData("gull_rock")]
    public void A_click_on_somebody_who_waits_opens_the_place_from_which_they_are_fetched(string place)
    {
        using var town = Town.Start(drifters: 1);
        var landmark = town.Landmark(place, (60, 0));
        town.Run(0.5f);
        // A spot can be without an actor, so the first one that has somebody on it is taken. The
        // click then goes a little above the actor's own position and not to the landmark's.
        var waiting = landmark.Behaviour().Landmark!.GetAllInChildren<LandmarkRescueable>().First(spot => spot.Actor.Exists());
        var at = waiting.Actor!.Transform.Position;

        new BuildingHands(town).Click(at.X, at.Z, at.Y + 0.3f);
        town.Run(0.3f);

        Assert.True(landmark.Behaviour().IsSelected());
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.LandmarkPanel));
    }

    [Fact]
    public void Those_who_wait_have_one_box_and_a_click_on_the_next_of_them_doesnt_call_off_the_trip_for_all()
    {
        using var town = Town.Start(drifters: 1);
        var rock = town.Landmark("gull_rock", (90, 0));
        town.Tick(rock, Waiting(rock)[0]);
        town.Run(1);
        // Three lines are listed, but only the first shows its box; the other two have theirs
        // faded out with an alpha of 0.
        Assert.Equal([1, 0, 0], Scenes.FindAll<LandmarkRescueableToggle>().Select(
            line => line.SceneObject.Find("Box")!.Get<CanvasGroup>()!.Alpha));
        // Ticking the second gull changes nothing, whereas the first one's line, which has the
        // box, calls the trip off for all three. The minute that follows shows that nobody is
        // fetched after that.
        town.Tick(rock, Waiting(rock)[1]);
        Assert.All(Waiting(rock), gull => Assert.True(gull.IsToggled));

        town.Tick(rock, Waiting(rock)[0]);
        town.Run(60);
        Assert.All(Waiting(rock), gull => Assert.True(gull is { IsToggled: false, IsCompleted: false }));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_rescues_are_taken_off_the_duties_only_who_has_been_reached_still_comes(bool isReached)
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Landmark("castaway_raft", (50, 0));
        town.Tick(raft, Waiting(raft)[0]);
        // The duties are taken away at one of two moments: after the castaway has stopped waiting
        // on his spot, or while the drifter is still swimming towards him.
        town.RunUntil(() => isReached ? !Waiting(raft)[0].Spot.IsWaiting : town.Drifters[0].IsInWater);
        town.Drifters[0].SetDuties();
        // With the castaway reached, two must come home; otherwise the drifter returns alone and
        // the order stays in the community's projects, complaining that nobody has the duty.
        town.RunUntil(() => AreHome(town, isReached ? 2 : 1));

        Assert.Equal(isReached, raft.Action<LandmarkActionRescue>().IsCompleted);
        town.RunUntil(() => Complaints().SequenceEqual(isReached ? [] : ["Nobody has this duty: Expeditions"]), 10);
        Assert.Equal(!isReached, town.Community.Projects.Exists(work => work.Duty?.Type == AssignmentType.LandmarkInteraction));
    }

    /// <summary>
    /// The malfunction panel is looked for even while it is inactive, so that a place without
    /// complaints gives an empty list instead of failing on a missing panel.
    /// </summary>
    static List<string> Complaints() => Scenes.FindFirst<LandmarkPanel>()!
        .GetInChildren<ProjectMalfunctionPanel>(includeInactive: true)!.GetAllInChildren<Label>()
        .ConvertAll(line => line.PlainText);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Saved_at_any_moment_of_a_rescue_the_castaway_joins_exactly_once(bool byBoat)
    {
        using var town = Town.Start(drifters: 1);
        if (byBoat) town.Boat();
        var raft = town.Landmark("castaway_raft", (35, 0));
        town.Tick(raft, Waiting(raft)[0]);
        List<byte[]> saves = [];
        // Saves are taken from the order until both are home, every 4 seconds while the drifter is
        // in the water and every 1.3 seconds otherwise, since boarding, landing and picking up
        // pass faster than swimming. The count of 100 bounds the loop.
        for (; !AreHome(town, 2) && saves.Count < 100; town.Run(town.Drifters[0].IsInWater ? 4 : 1.3f)) saves.Add(town.Save());

        foreach (var save in saves)
        {
            town.Load(save);
            town.RunUntil(() => AreHome(town, 2) && town.Landmarks[0].Action<LandmarkActionRescue>().IsCompleted);
            // Agents are counted in the whole scene and not only in the town's list, so a second
            // castaway left behind on the raft would show up here.
            Assert.Equal(2, Scenes.FindAll<Agent>().Count());
            town.AssertBooksAreRight();
        }
    }

    /// <summary>
    /// The raft is 120 off along x. A move of 50 brings the town within 70 of it, -150 leaves 270
    /// between them and -400 leaves 520, each time with 40 to the side as well.
    /// </summary>
    [Theory]
    [InlineData(false, 50)]
    [InlineData(true, 50)]
    [InlineData(true, -150)]
    [InlineData(true, -400)]
    public void Whenever_the_town_moves_during_a_rescue_everybody_gets_home(bool byBoat, float move)
    {
        using var town = Town.Start(drifters: 1);
        if (byBoat) town.Boat();
        var raft = town.Landmark("castaway_raft", (120, 0), turn: 90);
        town.Tick(raft, Waiting(raft)[0]);
        List<byte[]> saves = [];
        for (; !AreHome(town, 2) && saves.Count < 100; town.Run(byBoat ? 2 : 8)) saves.Add(town.Save());

        foreach (var save in saves)
        {
            town.Load(save);
            town.Run(0.5f);
            town.Shift(move, 40);
            town.Run(1);
            // The town's own count is passed in because it depends on the save whether the
            // castaway has joined: what matters is that whoever belongs to the town is home.
            town.RunUntil(() => AreHome(town, town.Drifters.Count), 300);
            town.AssertBooksAreRight();
        }
    }

    [Fact]
    public void A_captain_who_cannot_land_comes_home_and_does_not_look_for_the_castaway_there()
    {
        using var town = Town.Start(drifters: 1);
        var boat = town.Boat();
        var raft = town.Landmark("castaway_raft", (120, 0));
        town.Tick(raft, Waiting(raft)[0]);
        town.RunUntil(() => boat.Transform.Position.X > 40);
        // Breaks off the trip when the boat is more than 40 out, well short of the raft at 120.
        // The boat must then get back to its mooring in the town.
        boat.Navigator.StopNavigation(ProjectFlags.Exception);
        town.RunUntil(() => boat.CurrentMooringPoint == boat.TownMooringPoint);
        town.Run(1);

        // The order may or may not have outlived the failed trip. Ticking a line that is still on
        // would call it off, so it is pressed only when it is off.
        if (!Waiting(raft)[0].IsToggled) town.Tick(raft, Waiting(raft)[0]);
        town.RunUntil(() => AreHome(town, 2), 200);
    }

    [Fact]
    public void A_castaway_who_was_sighted_from_afar_is_still_on_his_raft_when_the_town_has_come_near()
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Landmark("castaway_raft", (900, 0));
        town.Shift(840);
        // The raft was placed 900 away and the town came 840 nearer, which leaves 60. The castaway
        // must have moved along with his raft in the scene, give or take 10.
        Assert.InRange(Waiting(raft)[0].Agent!.Transform.Position.X, 50, 70);

        town.Tick(raft, Waiting(raft)[0]);
        town.RunUntil(() => AreHome(town, 2));
    }

    [Fact]
    public void The_same_people_wait_after_sailing_and_loading_and_their_price_stays_paid()
    {
        using var town = Town.Start(drifters: 1, stock: "water 4");
        var camp = town.Landmark("rooftop_camp", (140, 0));
        var names = Waiting(camp).ConvertAll(one => one.Label);
        town.Tick(camp, Waiting(camp)[0]);
        town.Run(1);

        town.Shift(2000);
        // With the camp far away, the one agent in any community is the town's own drifter: those
        // who wait aren't counted among them.
        Assert.Single(Community.Communities.SelectMany(community => community.Agents));
        town.Shift(-2000);
        // The stock held just the 4 water that were paid, so a forgotten payment couldn't be made
        // again. It is checked first after sailing alone, then after sailing with a save and load
        // far away.
        Assert.All(Waiting(camp), one => Assert.True(one.Unlocked));
        town.Shift(2000);
        town.SaveAndLoad();
        town.Shift(-2000);

        Assert.Equal(names, Waiting(town.Landmarks[0]).Select(one => one.Label));
        Assert.All(Waiting(town.Landmarks[0]), one => Assert.True(one.Unlocked));
    }

    [Fact]
    public void A_raft_that_was_emptied_stays_empty_far_away_and_its_castaway_does_not_return_from_the_dead()
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Landmark("castaway_raft", (30, 0));
        town.Tick(raft, Waiting(raft)[0]);
        town.Tick(raft, "timber");
        town.RunUntil(() => town.Stock("driftwood") == 6 && AreHome(town, 2), 400);
        // The second drifter is the castaway who has just joined. With him dead, coming back could
        // only show him again if the raft made a new one.
        town.Drifters[1].KillAgent();

        town.Shift(2000);
        town.SaveAndLoad();
        town.Shift(-2000);

        raft = town.Landmarks[0];
        // The timber was ordered and is gone, the provisions weren't and are all still counted:
        // the raft remembers each category by itself.
        Assert.Equal((0, 4), (raft.Left("timber"), raft.Left("provisions")));
        Assert.True(raft.Action<LandmarkActionRescue>().IsCompleted);
        Assert.Empty(raft.Behaviour().Landmark!.GetAllInChildren<Agent>());
    }

    [Theory]
    [InlineData("castaway_raft", "Nobody has to wave it", "Survivors")]
    [InlineData("gull_rock", "The gulls have left", "Wildlife")]
    public void Where_nobody_waits_any_more_neither_the_sign_nor_the_open_panel_promises_a_rescue(
        string kind, string news, string promise)
    {
        using var town = Town.Start(drifters: 1);
        var place = town.Landmark(kind, (35, 0));
        town.Tick(place, Waiting(place)[0]);
        Assert.Contains(promise, Texts());
        Assert.Contains("Rescue", Texts());
        var sign = Sign();
        town.RunUntil(() => place.Action<LandmarkActionRescue>().IsCompleted, 200);
        town.Run(0.1f);
        AssertDeserted();

        town.SaveAndLoad();
        place = town.Landmarks[0];
        AssertDeserted();

        void AssertDeserted()
        {
            // The news may be part of a longer text, while the promise and "Rescue" are compared
            // with whole labels. The local functions use the variable place, so after the load
            // they open the new landmark.
            Assert.Contains(Texts(), text => text.Contains(news));
            Assert.DoesNotContain(promise, Texts());
            Assert.DoesNotContain("Rescue", Texts());
            Assert.NotEqual(sign, Sign());
        }

        List<string> Texts() => town.Open(place).GetAllInChildren<Label>().ConvertAll(label => label.Text);

        static string Sign() =>
            Scenes.FindFirst<LandmarkNotification>()!.SceneObject.Find("Disc/Icon")!.Get<Image>()!.Sprite!.Name;
    }

    [Fact]
    public void An_emptied_raft_that_is_far_away_when_the_game_is_loaded_still_counts_as_done()
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Landmark("castaway_raft", (35, 0));
        town.Tick(raft, Waiting(raft)[0]);
        town.RunUntil(() => AreHome(town, 2) && raft.Action<LandmarkActionRescue>().IsCompleted);
        town.Shift(2000);
        town.SaveAndLoad();

        raft = town.Landmarks[0];
        Assert.Equal(1, raft.Action<LandmarkActionRescue>().ReturnProgress());
        // The raft is still out of reach here, so progress and the missing action must come from
        // what was saved, without a visit.
        Assert.False(raft.Behaviour().ReturnHasAction<LandmarkActionRescue>());
    }

    [Fact]
    public void A_lost_quest_kills_only_those_who_still_wait()
    {
        using var town = Town.Start(drifters: 1, content: "QuestProperties mayday: {}\nQuestProperties other: {}");
        var camp = town.Landmark("rooftop_camp", (60, 0));
        var (saved, lost) = (Waiting(camp)[0], Waiting(camp)[1].Agent!);
        // Without this the one who says yes would bring the other along, and nobody would be left
        // waiting for the quest to kill.
        Town.Override(saved.Spot, "_buddies", Array.Empty<LandmarkRescueable>());
        camp.Action<LandmarkActionRescue>().AssignDrifterQuest(Assets.Get<QuestProperties>("mayday"));
        saved.OnDialogueResponse(DialogueResponseType.Yes);
        saved.OnDialogueResponse(DialogueResponseType.EndOfDialogue);

        // A quest that isn't the one assigned to the camp must leave them alone. Failing and
        // abandoning are both tried, the latter with the right quest.
        new QuestEvent(GameEventType.QuestFailed, new(Assets.Get<QuestProperties>("other"))).Dispatch();
        Assert.True(lost.IsAlive);
        new QuestEvent(GameEventType.QuestAbandoned, new(Assets.Get<QuestProperties>("mayday"))).Dispatch();

        Assert.False(lost.IsAlive);
        Assert.False(camp.Behaviour().ReturnHasAction<LandmarkActionRescue>());
        town.RunUntil(() => AreHome(town, 2));
    }

    [Fact]
    public void Who_agreed_to_come_brings_the_buddy_and_is_not_rescued_again()
    {
        using var town = Town.Start(drifters: 1);
        var camp = town.Landmark("rooftop_camp", (60, 0));
        var (first, heard) = (Waiting(camp)[0], town.Listen(GameEventType.AgentRescue));
        first.OnDialogueResponse(DialogueResponseType.No);
        first.OnDialogueResponse(DialogueResponseType.EndOfDialogue);
        // The answer no ends the talk without a rescue event, and the same person can still be
        // asked again and agree.
        Assert.Empty(heard);

        first.OnDialogueResponse(DialogueResponseType.Yes);
        first.OnDialogueResponse(DialogueResponseType.EndOfDialogue);
        // Starts the rescue once more for somebody who has already agreed. The two events counted
        // below are one each for the first and the buddy, so this adds none.
        first.Spot.StartRoutine(first.Spot.IsRescuedCoroutine(null!, null));
        town.RunUntil(() => AreHome(town, 3));

        Assert.Equal(2, heard.Count);
        Assert.True(camp.Action<LandmarkActionRescue>().IsCompleted);
    }

    [Fact]
    public void Three_gulls_join_the_town()
    {
        using var town = Town.Start(drifters: 1);
        var rock = town.Landmark("gull_rock", (50, 0));
        // Ticking the third brings all three. They are counted among the community's birds and not
        // its drifters, and again in the scene to rule out doubles after the load.
        town.Tick(rock, Waiting(rock)[2]);
        town.RunUntil(() => rock.Action<LandmarkActionRescue>().IsCompleted, 200);
        town.SaveAndLoad();
        Assert.Equal(3, town.Community.Birds.Count);
        Assert.Equal(3, Scenes.FindAll<Bird>().Count());
    }

    [Fact]
    public void A_rescue_is_remembered_on_later_days_and_after_a_load()
    {
        using var town = Town.Start(drifters: 1, stock: "water 5");
        var camp = town.Landmark("rooftop_camp", (70, 0));
        town.Tick(camp, Waiting(camp)[0]);
        town.RunUntil(() => town.Drifters.Count, reaches: 3, 200);
        GameManager.TimeManager!.NextDay();
        town.SaveAndLoad();
        // The drifter from the start was never rescued; the other two carry it in their
        // descriptors, past the change of day and the load.
        Assert.Equal([false, true, true], town.Drifters.Select(drifter => LandmarkRescueable.WasRescued(drifter.Descriptor)));
    }

    [Fact]
    public void A_castaways_door_opens_when_he_is_paid_for_and_is_open_after_a_load()
    {
        // There are no drifters, so nobody can go and fetch the castaway: the door has to open on
        // payment alone. The template adds a door with an animator to the usual camp and ties the
        // first spot to it.
        using var town = Town.Start(drifters: 0, stock: "water 4", content: """
            AnimatorTable door:
              parameters: [{ name: Locked, kind: Bool }, { name: Unlock, kind: Trigger }]
              states: [{ name: Still }]
            Template barred_camp:
              base: rooftop_camp
              /Door: { Animator: { table: door }, LandmarkRescueableUnlockable: { animator: /Door } }
              at /First: { LandmarkRescueable: { unlockable: /Door } }
            """);
        // Has to come before the landmark is placed, which is built from the template set at that
        // time.
        Town.BuildFrom("rooftop_camp", template: "barred_camp");
        var camp = town.Landmark("rooftop_camp", (70, 0));
        Assert.True(IsLocked());
        town.Tick(camp, Waiting(camp)[0]);
        town.RunUntil(() => Waiting(camp)[0].IsToggled, 10);
        Assert.False(IsLocked());
        town.SaveAndLoad();
        Assert.False(IsLocked());

        static bool IsLocked() => Scenes.FindFirst<LandmarkRescueableUnlockable>()!.Get<Animator>()!.GetBool("Locked");
    }
}
