/*
 * Tests quest objectives about sailing, landmarks and floating debris in a running town: when each
 * one is met, and where its bearing on the chart points. Begin writes a small quest named errand
 * around the objective under test and starts it; Objective then looks that objective up. What must
 * exist or listen before the quest starts goes into the before callback. After that a test moves
 * the town, opens the chart or reports salvage, and reads IsCompleted or the bearing that the last
 * CompassBearingTargetUpdate brought.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SailingObjectiveTests
{
    /// <summary>A quest with these objectives, which a last one that is never met keeps running.</summary>
    static Town Begin(string objectives, Action<Town>? before = null)
    {
        // Both objectives stand in one group, so meeting the one under test leaves the quest
        // running and it can still be read. Variables 1 and 2 are there for objectives that name a
        // landmark or a patch by id; two_sticks is a patch with a fixed count of 2. The doubled
        // dollar sign makes doubled braces the ones that interpolate, so the single braces belong
        // to the content.
        var town = Town.Start(content: $$"""
            PointOfInterestProperties two_sticks:
              { randomItemAmount: false, fixedItemCount: 2, wrackleItems: [driftwood 1], fixedCompositeCount: 0 }
            QuestProperties errand:
              dialogueTree: d_ropes
              variables:
                - { id: 1, kind: LandmarkVariable, landmark: ship_wreck }
                - { id: 2, kind: POIVariable, poiProperties: kelp_bed, distanceX: 600 }
              objectives:
                groups: [[0, 1]]
                list:
                  - { id: 0, {{objectives}} }
                  - { id: 1, kind: GameEventObjective, gameEventType: LaunchedSpaceship }
            """);
        // Must run before StartQuest: the tests of bearings add their listener here, and would
        // otherwise miss the update that comes with the quest's start.
        before?.Invoke(town);
        StoryManager.StartQuest(StoryHands.Definition("errand"), town.Drifters[0].Descriptor);
        town.Run(0.2f);
        return town;
    }

    /// <summary>
    /// Looks the quest up again at each read instead of keeping an object. Index 0 is the place in
    /// the list where Begin puts the objective under test.
    /// </summary>
    static IQuestObjective Objective => StoryHands.Find("errand")!.Objectives!.Objectives[0];

    [Fact]
    public void Sailing_backwards_counts_at_a_frame_rate_above_that_of_the_physics_and_forwards_does_not()
    {
        using var town = Begin("kind: MoveTownBackwardsObjective");
        town.OpenChart();
        // Forwards goes first, as a met objective would hide whether sailing ahead had counted.
        town.Steer(2, Key.Up);
        Assert.False(Objective.IsCompleted());
        Devices.Post(new KeyEvent(Key.Down, true));
        // The key stays pressed while this runs. A step of 0.005 makes 200 frames a second, more
        // than the physics takes, so there are frames in which the town has not moved yet; they
        // must not keep the objective from being met within 5 seconds.
        Assert.True(town.Game.RunUntil(Objective.IsCompleted, 5, 0.005f));
    }

    /// <summary>
    /// Each pair lies 1 to either side of the expected radius: 150 for swimmers and 300 for the
    /// boat. A custom radius of 10 also gives 150, so the swimming radius is its lower limit, while
    /// 200 is above that and stays 200.
    /// </summary>
    [Theory]
    [InlineData("radiusMode: SwimmingRaduis", 149, 151)]
    [InlineData("radiusMode: BoatRadius", 299, 301)]
    [InlineData("radiusMode: ClampedCustomRadius, clampedCustomRadius: 10", 149, 151)]
    [InlineData("radiusMode: ClampedCustomRadius, clampedCustomRadius: 200", 199, 201)]
    public void A_landmark_is_reached_within_the_radius_and_stays_reached(string radius, float near, float far)
    {
        using var town = Begin($"kind: MoveTownToLandmarkObjective, specificLandmark: ship_wreck, {radius}",
            before: town => town.Landmark("ship_wreck", (600, 0)));
        var wreck = town.Landmarks[0].WorldPosition;
        town.JumpTo(wreck - new Vector3(far, 0, 0));
        Assert.False(Objective.IsCompleted());
        town.JumpTo(wreck - new Vector3(near, 0, 0));
        // 500 is outside each of the radii, so the objective is still met here because reaching
        // was remembered, not because it is measured again.
        town.JumpTo(wreck - new Vector3(500, 0, 0));
        Assert.True(Objective.IsCompleted());
    }

    /// <summary>
    /// The mode Reach has no number of its own to test. It has to agree with the landmark's climb
    /// action, and the two ranges check that the boat extends it: 140 to 200 without one, 290 to
    /// 350 with one.
    /// </summary>
    [Theory]
    [InlineData(false, 140, 200)]
    [InlineData(true, 290, 350)]
    public void A_landmark_counts_as_reached_where_somebody_of_the_town_could_go_there(bool hasBoat, float near, float far)
    {
        using var town = Begin("kind: MoveTownToLandmarkObjective, specificLandmark: OldChurch_StartTile, radiusMode: Reach",
            before: town => town.Landmark("OldChurch_StartTile", (600, 0)));
        var church = town.Landmarks[0];
        var climb = church.Action<LandmarkActionRevealMap>();
        if (hasBoat) town.Boat();
        // The loop takes off 5 before it jumps, so the first distance tried is 350, the upper end
        // of the range with a boat.
        var distance = 355;
        while (!Objective.IsCompleted())
        {
            // While the objective is open the climb must be closed, and after the loop it must be
            // open. So the two change at the same step of 5, and neither runs ahead of the other.
            Assert.False(climb.ReturnIsInteractable());
            distance -= 5;
            town.JumpTo(church.WorldPosition - new Vector3(distance, 0, 0));
        }
        Assert.True(climb.ReturnIsInteractable());
        Assert.InRange(distance, near, far);
    }

    [Fact]
    public void The_first_boat_brings_a_landmark_within_reach_where_the_town_lies()
    {
        // 250 is too far for swimmers and near enough for a boat, so the boat alone decides and
        // the town need not move.
        using var town = Begin("kind: MoveTownToLandmarkObjective, specificLandmark: ship_wreck, radiusMode: Reach",
            before: town => town.Landmark("ship_wreck", (250, 0)));
        var updates = 0;
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, _ => updates++);
        Assert.False(Objective.IsCompleted());
        town.Boat();
        // An update must have gone out as well. Without it the objective would answer that it is
        // met, but the quest would not be told to look. How many updates come is left open.
        Assert.Equal((true, true), (Objective.IsCompleted(), updates > 0));
    }

    /// <summary>The tick on the card asks the objective each time; the quest looks only when it is told.</summary>
    [Theory]
    [InlineData("ScoutRegionObjective, landmarkVariable: 1", true)]
    [InlineData("ScoutRegionObjective, landmarkVariable: 1, needsClimb: true", false)]
    [InlineData("ScoutLandmarkObjective, landmarkVariable: 1", true)]
    [InlineData("MoveTownToLandmarkObjective, mode: LandmarkVariable, landmarkVariable: 1", true)]
    [InlineData("SelectLandmarkObjective, landmarkMode: LandmarkVariable, landmarkVariable: 1", true)]
    [InlineData("PlaceSalvageMarkerObjective, itemProperties: driftwood", true)]
    public void What_gets_its_tick_lets_the_quest_go_on(string objective, bool isDone)
    {
        using var town = Begin($"kind: {objective}", before: town => town.Landmark("ship_wreck", (600, 0)));
        var isKnown = false;
        // Keeps what the objective answered at the latest update, which is what the quest last had
        // a chance to see. Comparing it with a fresh answer shows a tick that came without an
        // update.
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, _ => isKnown = Objective.IsCompleted());
        town.Float("kelp 1", (0, 60));
        town.Mark((0, 60), size: 0);
        town.Run(0.1f);
        // Either answer will do at this point, as the cases differ in what meets them; it just has
        // to be the same one that the last update gave.
        Assert.Equal(isKnown, Objective.IsCompleted());

        var wreck = town.Landmarks[0];
        // Arriving, opening and closing the chart and stopping may each change the answer, so the
        // two are compared again after them.
        town.JumpTo(wreck.WorldPosition - new Vector3(100, 0, 0));
        town.OpenChart();
        town.CloseChart();
        MovementEvent.DispatchStoppedMoving();
        Assert.Equal(isKnown, Objective.IsCompleted());
        town.Open(wreck);
        // By now the wreck was approached and opened, which meets each case but the one with
        // needsClimb, since nobody has climbed anything.
        Assert.Equal((isDone, isDone), (isKnown, Objective.IsCompleted()));
    }

    [Fact]
    public void A_place_that_was_in_reach_from_the_start_is_named()
    {
        using var town = Begin("kind: MoveTownToLandmarkObjective, mode: LandmarkVariable, landmarkVariable: 1",
            before: town => town.Landmark("ship_wreck", (100, 0)));
        // At 100 the wreck is within reach when the quest starts, so no arrival follows that could
        // fill in the name. The text still has to find it.
        Assert.True(Objective.IsCompleted());
        Assert.Equal(town.Landmarks[0].Name, ((ITextParameters)Objective).GetParameterValue("LANDMARK"));
    }

    [Fact]
    public void A_bearing_waits_for_its_condition_and_goes_with_its_objective()
    {
        List<IWorldMapCompassBearingTarget> bearings = [];
        // The condition names the objective itself (0), the spaceship (1) and an id that the quest
        // does not have (7). The bearing wakes as soon as 1 is done, so neither its own open
        // objective nor the unknown id may hold it back.
        using var town = Begin("kind: SelectLandmarkObjective, landmarkMode: LandmarkVariable, landmarkVariable: 1, "
            + "bearing: { scoutingState: Confirmed, completedObjectivesCondition: [0, 1, 7] }", before: town =>
        {
            town.Landmark("ship_wreck", (600, 0));
            GameEventDispatcher.AddListener(GameEventType.CompassBearingTargetUpdate,
                news => bearings.Add(((MapEvent)news!).BearingTarget!));
        });
        var (wreck, bearing) = (town.Landmarks[0], Assert.Single(bearings));
        Assert.Equal((false, ScoutingState.None), (bearing.IsBearingActive(), wreck.ScoutingState));

        // This meets objective 1, which keeps the quest running in the other tests. From here on,
        // meeting objective 0 ends the quest, as the last assertion expects.
        GameEvent.Dispatch(GameEventType.LaunchedSpaceship);
        Assert.Equal((true, ScoutingState.Confirmed), (bearing.IsBearingActive(), wreck.ScoutingState));

        // Opening some other landmark must neither meet the objective nor put out its bearing.
        town.Open(town.Landmark("castaway_raft", (0, 70)));
        Assert.True(bearing.IsBearingActive());
        town.JumpTo(wreck.WorldPosition - new Vector3(100, 0, 0));
        town.Open(wreck);
        Assert.Equal((false, true), (bearing.IsBearingActive(), StoryHands.IsDone("errand")));
    }

    [Theory]
    [InlineData("kind: ScoutRegionObjective, landmarkVariable: 1")]
    [InlineData("kind: MoveTownToLandmarkObjective, mode: LandmarkVariable, landmarkVariable: 1, alwaysStartFalse: true")]
    [InlineData("kind: MoveTownToLandmarkObjective, specificLandmark: ship_wreck, alwaysStartFalse: true")]
    public void An_objectives_talk_plays_when_its_own_landmark_is_selected(string objective)
    {
        using var town = Begin(objective + ", dialogueTriggers: [{ trigger: OnLandmarkSelected, dialogue: d_laden }]",
            before: town => town.Landmark("ship_wreck", (280, 0)));
        var wreck = town.Landmarks[0];
        // The other landmark is opened first: a trigger that listened to any selection would have
        // played its talk here already. The cases cover a landmark found through a variable and
        // one named directly.
        town.Open(town.Landmark("OldChurch_StartTile", (0, 100)));
        Assert.Empty(town.Hear());
        town.Open(wreck);
        Assert.Single(town.Hear());
    }

    [Theory]
    [InlineData("SelectLandmarkObjective, landmarkMode: LandmarkVariable")]
    [InlineData("SalvageLandmarkObjective, itemProperties: scrap, amount: 3, targetLandmarkVariable: true")]
    public void Two_runs_of_one_quest_have_a_bearing_each(string objective)
    {
        // A set, as one target may be announced several times. If both runs shared a bearing, or
        // had equal ones, it would hold one entry and the count below would be 1.
        HashSet<IWorldMapCompassBearingTarget> bearings = [];
        using var town = Begin($"kind: {objective}, landmarkVariable: 1", before: town =>
        {
            town.Landmark("ship_wreck", (600, 0));
            GameEventDispatcher.AddListener(GameEventType.CompassBearingTargetUpdate,
                news => bearings.Add(((MapEvent)news!).BearingTarget!));
        });
        // Built by hand and not through StoryManager.StartQuest, so that a second run of the same
        // definition stands beside the first.
        new Quest(StoryHands.Definition("errand")).Start(null);
        Assert.Equal(2, bearings.Count(bearing => bearing.IsBearingActive()));
    }

    [Fact]
    public void Only_a_buoy_on_the_wanted_debris_counts()
    {
        using var town = Begin("kind: PlaceSalvageMarkerObjective, itemProperties: driftwood, includePreexistingMarkers: false");
        town.Float("kelp 1", (0, 60));
        town.Float("driftwood 1", (0, -60));
        // The kelp and the driftwood lie 120 apart on opposite sides, so this buoy is clearly on
        // the wrong kind and the next one on the right kind.
        town.Mark((0, 60), size: 0);
        town.Run(0.1f);
        Assert.False(Objective.IsCompleted());
        town.Mark((0, -60), size: 0);
        town.Run(0.1f);
        Assert.True(Objective.IsCompleted());
    }

    [Theory]
    [InlineData("", false)]
    [InlineData(", reachBehind: 1000", true)]
    public void The_chart_points_to_the_nearest_debris_of_the_kind_that_is_not_too_far_behind_and_names_it(string reach,
        bool turnsRound)
    {
        using var town = Begin("kind: SalvageMarkerObjective, itemProperties: driftwood, amount: 5" + reach);
        // This patch is 200 away and the one ahead about 267 (260 and 60), so by distance alone
        // the one behind would win. It is passed over unless reachBehind allows for it. The kelp
        // is nearer than the wood ahead too, but of the wrong kind.
        var behind = town.Patch("wood_drift", (-200, 0));
        town.Patch("kelp_bed", (200, 0));
        var ahead = town.Patch("wood_drift", (260, 60));
        IWorldMapCompassBearingTarget? bearing = null;
        GameEventDispatcher.AddListener(GameEventType.CompassBearingTargetUpdate,
            news => bearing = ((MapEvent)news!).BearingTarget);
        town.OpenChart();
        Assert.True(bearing!.IsBearingActive() && bearing.IsBearingTo(turnsRound ? behind : ahead));
        var driftwood = Town.Kind("driftwood");
        Assert.EndsWith(driftwood.LocalizedName, bearing.BearingName);
        Assert.Equal(driftwood.InventorySprite, bearing.BearingIcon);

        // Moves the town on the chart to 100 before the patch ahead. The one behind is then about
        // 365 away, so the answer is the same in both cases, even where reachBehind still allows
        // turning round.
        town.Chart.Townheart.Teleport(ahead.WorldPosition - Vector3.UnitX * 100, Quaternion.Identity);
        MovementEvent.DispatchStoppedMoving();
        Assert.True(bearing.IsBearingTo(ahead), "It still points to what was nearest before the voyage");
    }

    /// <summary>
    /// The near patch has 2 sticks. That falls short of 5, so the farther one is shown; it is
    /// enough for 2. With 200 the near one is expected again, so falling short does not rule a
    /// patch out by itself.
    /// </summary>
    [Theory]
    [InlineData(5, false)]
    [InlineData(2, true)]
    [InlineData(200, true)]
    public void The_chart_passes_over_debris_with_less_than_is_asked_for_if_more_floats_elsewhere(int amount, bool isNearEnough)
    {
        using var town = Begin($"kind: SalvageMarkerObjective, itemProperties: driftwood, amount: {amount}");
        var (sticks, drift) = (town.Patch("two_sticks", (100, 0)), town.Patch("wood_drift", (300, 0)));
        IWorldMapCompassBearingTarget? bearing = null;
        GameEventDispatcher.AddListener(GameEventType.CompassBearingTargetUpdate,
            news => bearing = ((MapEvent)news!).BearingTarget);
        town.OpenChart();
        Assert.True(bearing!.IsBearingTo(isNearEnough ? sticks : drift));
    }

    [Fact]
    public void What_a_salvager_catches_is_fished_out_as_well()
    {
        using var town = Begin("kind: SalvageMarkerObjective, itemProperties: copper, amount: 2");
        town.ReportSalvage(GameEventType.AgentActionSalvagedMarkerItem, "copper", 1);
        Assert.False(StoryHands.Find("errand")!.Objectives!.Objectives[0].IsCompleted());
        // Both kinds of event feed one count: the piece from a buoy makes 1 of 2, and the
        // salvager's piece fills it.
        town.ReportSalvage(GameEventType.AgentActionSalvagedSalvagerItem, "copper", 1);
        Assert.True(StoryHands.Find("errand")!.Objectives!.Objectives[0].IsCompleted());
    }

    [Theory]
    [InlineData("kelp", "kelp_bed")]
    [InlineData("driftwood", "wood_drift")]
    public void The_chart_leaves_a_quests_own_patch_when_it_has_none_left_of_the_kind(string item, string shown)
    {
        using var town = Begin($"kind: SalvageMarkerObjective, itemProperties: {item}, amount: 5, "
            + "mode: PointOfInterestVariable, pointOfInterestVariable: 2");
        // The quest's own patch is the kelp_bed of variable 2. It has kelp, so the first case
        // stays with it; for driftwood the bearing has to leave it for the other patch, although
        // the objective names the variable.
        var own = StoryHands.Find("errand")!.GetVariableValue<PointOfInterestSpawner>(2)!;
        var patches = new[] { own, town.Patch("wood_drift", (260, 60)) };
        IWorldMapCompassBearingTarget? bearing = null;
        GameEventDispatcher.AddListener(GameEventType.CompassBearingTargetUpdate,
            news => bearing = ((MapEvent)news!).BearingTarget);
        town.OpenChart();
        Assert.True(bearing!.IsBearingActive() && bearing.IsBearingTo(patches.Single(patch => patch.Properties.Name == shown)));
    }

    [Fact]
    public void Wanted_debris_within_the_ring_has_the_sign_over_it()
    {
        using var town = Begin("kind: SalvageMarkerObjective, itemProperties: driftwood, amount: 5");
        // Taken from the setting and not written as a number, so the patch stays just inside the
        // ring if the radius changes.
        var patch = town.Patch("wood_drift", (GameplaySettings.ReturnSwimmingRadius() * 0.9f, 0));
        town.OpenChart();
        var needle = Assert.Single(Scenes.FindAll<WorldMapCompassBearing>(), needle => needle.IsShown);
        var sign = needle.GetInChildren<WorldMapHoverNote>()!.Transform.Position;
        Assert.InRange(sign.DistanceToLeveled(patch.WorldPosition), 0, 40);
    }

    [Theory]
    [InlineData(0, 140)]
    [InlineData(0, -140)]
    [InlineData(140, 0)]
    public void A_course_to_the_sign_of_wanted_debris_leads_there(float x, float z)
    {
        using var town = Begin("kind: SalvageMarkerObjective, itemProperties: driftwood, amount: 5");
        var patch = town.Patch("wood_drift", (x, z));
        town.OpenChart();
        var sign = Assert.Single(Scenes.FindAll<WorldMapCompassBearing>(), needle => needle.IsShown)
            .GetInChildren<WorldMapHoverNote>()!.Transform.Position;
        // The click goes to where the sign is drawn, not to the patch. The course must still end
        // within 10 of the debris, so the sign may stand a little aside without leading the town
        // astray.
        town.ClickOnChart(sign.X, sign.Z);
        Assert.InRange(town.Chart.PlannedCourse!.Destination.DistanceToLeveled(patch.WorldPosition), 0, 10);
    }
}
