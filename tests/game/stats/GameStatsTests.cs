/*
 * Tests the counters behind the game's statistics: work, salvage, camera turns and the drift of
 * the world. The tests cause the events in a running town, then read the counters back, often
 * after a save and load. Some figures belong to the current run and others outlast it, which
 * decides what is left when a run ends.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class GameStatsTests
{
    static GameStatsManager Stats => GameManager.GameStatsManager;

    [Fact]
    public void Work_is_counted_as_it_is_done_and_loading_neither_adds_nor_loses_any()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 8");
        var (planks, workshop) = (Town.Kind("planks"), town.Producer("workshop"));
        var kind = workshop.Buildable.Properties;
        workshop.Order("saw_planks", 2);
        town.Run(1);
        // Counts the orders and not the planks: two orders yield the 4 planks awaited next.
        Assert.Equal(2, Stats.GetItemProductionsQueuedCount(planks));
        town.RunUntil(() => town.Stock("planks", town.Heart), reaches: 4, 200);
        AgentEvent.Dispatch(GameEventType.AgentRescue, town.Drifters[0]);
        CameraGameEvent.DispatchManualRotation(-30);
        CameraGameEvent.DispatchManualRotation(30);

        // The load sits in the loop's step, so the first round checks the live figures and the
        // second the loaded ones. Counting an event again on load would show there.
        for (var loads = 0; loads < 2; loads++, town.SaveAndLoad())
        {
            Assert.Equal((0, 4, 4), (Stats.GetItemProductionsQueuedCount(planks), Stats.GetProducedItemsCount(planks),
                Stats.GetProducedItemsCount(planks.ItemType)));
            // Turns add up by size whatever their direction: -30 and 30 make 60, not 0.
            Assert.Equal((1, 60f), (Stats.GetBuildablesBuiltCount(kind), Stats.TotalCameraRotationChanges));
            Assert.Equal(1, GameStatsManager.GetActorStat(ActorType.Agent, ActorStat.LastRescuedDay));
            Assert.Equal(0, GameStatsManager.GetActorStat(ActorType.Seagull, ActorStat.RescuedCount));
        }

        // Ending the run resets what was produced but keeps the camera total.
        Session.Profile!.ActiveRun!.End();
        Assert.Equal((0, 60f), (Stats.GetProducedItemsCount(planks), Stats.TotalCameraRotationChanges));
    }

    [Fact]
    public void Stores_count_as_salvaged_only_for_a_save_without_statistics()
    {
        using var town = Town.Start(stock: "scrap 5, kelp_crisps 2");
        var (scrap, crisps) = (Town.Kind("scrap"), Town.Kind("kelp_crisps"));
        // Cleared statistics are still saved as statistics. The load must accept their zeros and
        // not estimate from the stores, which the direct call below does.
        Stats.Clear();
        town.SaveAndLoad();
        Assert.Equal(0, Stats.GetSalvagedMarkerItemsCount(scrap));

        GameStatsManager.PersistentData.AssessDataFromCurrentWorldState();
        // The estimate books scrap as salvaged and kelp_crisps as produced, and does not count the
        // heart as built.
        Assert.Equal((5, 2, 0), (Stats.GetSalvagedMarkerItemsCount(scrap), Stats.GetProducedItemsCount(crisps),
            Stats.GetBuildablesBuiltCount(town.Heart.Properties)));
    }

    [Fact]
    public void A_landmark_action_counts_while_it_runs_and_its_salvage_for_good()
    {
        using var town = Town.Start(drifters: 2);
        var wreck = town.Landmark("ship_wreck", (70, 20));
        var salvage = wreck.Action<LandmarkActionSalvage>();
        town.Tick(wreck, "timber");
        Assert.Equal(1, Stats.GetLandmarkActionsInProgressCount(salvage));

        town.RunUntil(() => Stats.GetSalvagedLandmarkItemsCount(Town.Kind("planks")) > 0, 200);
        // Ticking the same entry a second time takes the order back, so the action no longer
        // counts as in progress.
        town.Tick(wreck, "timber");
        Assert.Equal(0, Stats.GetLandmarkActionsInProgressCount(salvage));
    }

    [Fact]
    public void The_drift_of_the_world_is_saved_and_shown_in_miles_and_knots()
    {
        using var town = Town.Start(content: "Template log: { value: 0 label, DistanceCounter: { counterText: / } }");
        GameManager.WorldManager!.WorldParent.Position = new(0, 0, 3);
        town.Run(0.2f);
        town.SaveAndLoad();
        Assert.Equal((3f, 3f), (Stats.GameData.DistanceTravelled, GameManager.WorldManager!.WorldParent.Position.Z));

        var log = Assets.Get<Template>("log").Root.Instantiate().Get<Label>()!;
        (Stats.GameData.DistanceTravelled, Stats.GameData.CurrentVelocity) = (3704, 5);
        town.Game.Step(0);
        // A nautical mile has 1852 metres: 3704 / 1852 = 2.000 miles, and 5 metres per second are
        // 5 * 3600 / 1852 = 9.7 knots.
        Assert.Equal("2.000 M (9.7 kn)", log.Text);
    }
}
