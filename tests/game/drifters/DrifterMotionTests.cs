/*
 * Runs small towns and checks how drifters move: without jumps, spins, twitches or slides, beside
 * each other on a shared spot, and with the right things in their hands. The tests on movement
 * call Watcher.Look inside the condition of RunUntil, so that it sees the figure at each check,
 * and then read the faults and states that it gathered. Where a test steers a drifter itself, it
 * switches the agent off first and uses the navigator directly. The other tests wait for an
 * activity and then look at the rig.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What the player sees of a drifter, frame by frame.</summary>
public sealed class DrifterMotionTests
{
    /// <summary>
    /// Handed to RunUntil as the length of a step. The limits per look in Watcher suit this length,
    /// and a longer step would report faults in ordinary movement.
    /// </summary>
    const float Frame = 1 / 60f;

    [Fact]
    public void From_the_water_to_a_finished_raft_nobody_slides_jumps_or_twitches()
    {
        using var town = Town.Start(drifters: 3, stock: "driftwood 12");
        Buildable[] sites = [town.Place("crate_stack", at: (7, 0)), town.Place("crate_stack", at: (0, -6))];
        var watchers = town.Drifters.ConvertAll(drifter => new Watcher(drifter));

        Assert.True(town.Game.RunUntil(() =>
        {
            watchers.ForEach(watcher => watcher.Look());
            return sites.All(site => site.BuildPhase == BuildPhase.Finished) && town.Drifters.TrueForAll(Crew.IsAtHome);
        }, maxSeconds: 120, Frame));

        var faults = watchers.SelectMany(watcher => watcher.Faults).ToList();
        // Forty faults are enough for the message, as a single mistake can repeat over many
        // frames.
        Assert.True(faults.Count == 0, string.Join('\n', faults.Take(40)));
        // The expected set comes first. These states must have been seen, otherwise a crew that
        // did nothing would pass without a fault.
        Assert.Superset(new HashSet<string> { "Swim", "ClimbOut", "Run", "Take", "RunCarrying", "Drop", "Build" },
            watchers.SelectMany(watcher => watcher.States).ToHashSet());
    }

    [Theory]
    [InlineData(4)]
    [InlineData(14)]
    public void Those_who_go_to_one_spot_are_seen_beside_each_other(int drifters)
    {
        using var town = Town.Start(drifters).Aboard();
        var spot = town.Heart.GetAllInChildren<HierarchicalNodeMarker>()[^1].Node!;
        foreach (var drifter in town.Drifters)
        {
            // Its own will would send it elsewhere.
            drifter.Enabled = false;
            drifter.Navigator.StartNavigation(new PathfindingNodeTarget(spot));
        }
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.Navigator.State == NavigatorState.Idling));
        town.Drifters.ForEach(drifter => drifter.UpdateActivity(Activity.ItemTaking));
        town.Run(2.5f);

        // The agents themselves stand almost in one place, and only their figures are moved apart.
        // That is why the first line measures the agent's transform and the second the rig's.
        Assert.InRange(Nearest(drifter => drifter.Transform), 0, 0.3f);
        Assert.InRange(Nearest(drifter => drifter.DrifterRig.Transform), 0.4f, 2);

        // Stairs leave no room beside them.
        var aside = town.Drifters.MaxBy(Aside)!;
        // The test takes the drifter whose figure stands furthest aside, so that its return to the
        // agent's own position can be told from never having left it.
        aside.DrifterRig.Get<DrifterGait>()!.Climbed = Vector3.UnitY;
        aside.UpdateActivity(Activity.Moving);
        town.Run(2.5f);
        Assert.Equal(0, Aside(aside), 0.01f);

        float Aside(Agent drifter) => drifter.DrifterRig.Transform.Position.DistanceToLeveled(drifter.Transform.Position);

        // The smallest distance between any two drifters. It needs at least two, since Min throws
        // on an empty sequence of numbers.
        float Nearest(Func<Agent, Transform> seen) => town.Drifters.Min(one => town.Drifters.Where(other => other != one)
            .Min(other => Vector3.Distance(seen(one).Position, seen(other).Position)));
    }

    [Fact]
    public void A_drifter_hops_into_the_water_in_an_arc_swims_and_climbs_out_again()
    {
        using var town = Town.Start(drifters: 1).Aboard();
        var drifter = town.Drifters[0];
        var (watcher, deck, highest) = (new Watcher(drifter), drifter.Transform.Position.Y, 0f);
        // Three times the position lies on the same line from the origin but three times as far
        // out, which leads away from the deck.
        var outAtSea = GameManager.GraphManager!.WaterSurfaceGraph.ReturnNode(drifter.Transform.Position * 3)!;
        // Its own will would call it back at once.
        drifter.Enabled = false;
        drifter.Navigator.StartNavigation(new PathfindingNodeTarget(outAtSea));

        Assert.True(town.Game.RunUntil(() =>
        {
            watcher.Look();
            // Only the part of the passage outside the water counts, to measure the height of the
            // arc over the deck.
            if (drifter.CurrentActivity == Activity.Transitioning && !drifter.IsInWater)
                highest = MathF.Max(highest, drifter.Transform.Position.Y);
            // The drifter gets its will back once it floats at its goal, and then swims home. With
            // |= it stays switched on, where a plain assignment would switch it off as soon as it
            // moved again.
            drifter.Enabled |= drifter.IsInWater && drifter.Navigator.State == NavigatorState.Idling;
            // The drifter is at home already when the test starts, so having climbed out must be
            // part of the condition.
            return watcher.States.Contains("ClimbOut") && drifter.IsAtHome();
        }, maxSeconds: 30, Frame));

        Assert.InRange(highest - deck, 0.3f, 1.2f);
        Assert.Superset(new HashSet<string> { "DiveIn", "Swim" }, watcher.States);
        Assert.True(watcher.Faults.Count == 0, string.Join('\n', watcher.Faults));
    }

    [Fact]
    public void Whoever_has_nothing_to_do_strolls_about_until_there_is_work()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6").Aboard();
        var (drifter, start) = (town.Drifters[0], town.Drifters[0].Transform.Position);
        var watcher = new Watcher(drifter);
        Assert.True(town.Game.RunUntil(() =>
        {
            // Looking only during a stroll keeps other movement out of States, so the absence of
            // Run below speaks of strolling alone.
            if (drifter.IsStrolling) watcher.Look();
            return drifter.IsStrolling && !drifter.Transform.Position.IsInRange(start, 0.5f);
        }, maxSeconds: 60, Frame));
        Assert.Contains("Walk", watcher.States);
        Assert.DoesNotContain("Run", watcher.States);

        var site = town.Place("crate_stack", at: (7, 0));
        // The stroll has to give way within one second, and to this very site's project.
        town.RunUntil(() => site.AssignedProject is { } work && drifter.Assignment?.Project == work, maxSeconds: 1);
    }

    [Fact]
    public void A_drifter_shows_each_item_that_it_carries_and_holds_the_hammer_only_to_build()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 6").Aboard();
        var (drifter, site) = (town.Drifters[0], town.Place("crate_stack", at: (7, 0)));
        var tools = drifter.DrifterRig.AnimationTools;
        town.RunUntil(() => drifter.Inventory.ReturnCount(SubInventoryType.Storage, true) == 5
            && drifter.CurrentActivity == Activity.Moving);
        Assert.Equal(Enumerable.Repeat(Town.Kind("driftwood"), 5), tools.Load!.Shown.Select(visual => visual.ItemProperties));
        Assert.True(tools.IsCarrying);

        // As soon as the hand holds something, the drifter must already be building and the load
        // must be gone from its arms.
        town.RunUntil(() => tools.ReturnHeld(AnimationTools.Socket.RightHand).Exists());
        Assert.Equal((Activity.Building, 0), (drifter.CurrentActivity, tools.Load.Shown.Count));
        town.RunUntil(() => site.BuildPhase == BuildPhase.Finished && drifter.CurrentActivity == Activity.Idling);
        Assert.False(tools.ReturnHeld(AnimationTools.Socket.RightHand).Exists());
    }

    [Fact]
    public void With_every_store_full_an_idle_drifter_turns_to_the_camera_and_calls_for_a_while()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 3").Aboard();
        var drifter = town.Drifters[0];
        // The free capacity is read after the first three ropes are stored, so this fills the
        // store to the brim.
        town.Give($"rope {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");

        town.RunUntil(() => drifter.CurrentActivity, reaches: Activity.AttentionSeeking, maxSeconds: 130);
        town.Run(0.5f);

        // Both directions are levelled, as the camera's height must not count. The figure may be
        // off by up to 5 degrees.
        var toCamera = (CameraController.MainCameraPosition - drifter.Transform.Position).Leveled();
        Assert.InRange(Angles.Between(drifter.DrifterRig.Transform.Forward.Leveled(), toCamera), 0, 5);
        Assert.True(drifter.WorldIconHandler.HasActiveIcons());
        town.RunUntil(() => drifter.CurrentActivity == Activity.Idling && !drifter.WorldIconHandler.HasActiveIcons(),
            maxSeconds: 10);
    }

    /// <summary>
    /// Compares a drifter's figure with what it was at the previous look. Look has to be called
    /// once per frame, because steps and turns are measured from one call to the next.
    /// </summary>
    sealed class Watcher(Agent drifter)
    {
        /// <summary>
        /// The step is in metres and the turn in degrees, both per look. At 60 looks a second, 0.15
        /// m allows 9 m/s. The state is in seconds, and the slide in metres over one state.
        /// </summary>
        const float LongestStep = 0.15f, SharpestTurn = 16, ShortestState = 0.1f, LongestSlide = 0.25f;

        /// <summary>
        /// Compared as beginnings of names, so that RunCarrying passes as Run. In these states the
        /// figure may travel.
        /// </summary>
        static readonly string[] Gaits = ["Run", "Walk", "Swim", "Tread", "DiveIn", "ClimbOut", "Hop"];

        (Vector3 Position, Vector3 Forward)? _last;
        (string Name, string Before, float Since) _state = ("", "", 0);
        /// <summary>
        /// Metres travelled since the present state began, counted only in states that are no gait.
        /// </summary>
        float _slid;

        public List<string> Faults { get; } = [];
        public HashSet<string> States { get; } = [];

        public void Look()
        {
            var (figure, state) = (drifter.DrifterRig.Transform, drifter.DrifterRig.MeshAnimator.Animator.StateName);
            States.Add(state);
            // A twitch goes from one state to another and back at once. If Run gives way to Drop
            // for 0.05 s and returns, that is noted, being between 0.025 and 0.1 s. A change to a
            // third state is none.
            if (state != _state.Name)
            {
                // A state that lasts one frame hasn't begun to blend in.
                if (state == _state.Before && Clock.Now - _state.Since is > 1.5f * Frame and < ShortestState)
                    Note($"twitches through {_state.Name}");
                (_state, _slid) = ((state, _state.Name, Clock.Now), 0);
            }
            // There is nothing to compare with at the first look.
            if (_last is var (position, forward))
            {
                var step = (figure.Position - position).Leveled().Length();
                if (step > LongestStep) Note($"jumps {step:F2} m");
                if (Angles.Between(forward, figure.Forward) > SharpestTurn)
                    Note($"spins {Angles.Between(forward, figure.Forward):F0} degrees");
                // The order matters: the step is added only outside a gait and while the sum is
                // within the limit. So a slide is noted once per state, at the crossing: 0.24 +
                // 0.02 passes 0.25, and the next look stops at the second condition.
                var isSliding = !Gaits.Any(state.StartsWith) && _slid <= LongestSlide && (_slid += step) > LongestSlide;
                if (isSliding) Note("slides");
            }
            _last = (figure.Position, figure.Forward);

            void Note(string what) => Faults.Add($"{Clock.Now:F2} {drifter.Name} {what} in {state} ({drifter.CurrentActivity})");
        }
    }
}
