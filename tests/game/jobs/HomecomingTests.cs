using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whatever becomes of a trip, nobody stays out there.</summary>
public class HomecomingTests
{
    public enum Mishap { CalledOff, CalledOffTwice, Death }

    const int Rescuer = 0, Castaway = 1;

    [Theory]
    [InlineData(Rescuer, Mishap.CalledOff)]
    [InlineData(Rescuer, Mishap.CalledOffTwice)]
    [InlineData(Rescuer, Mishap.Death)]
    [InlineData(Castaway, Mishap.CalledOff)]
    [InlineData(Castaway, Mishap.Death)]
    public void At_any_moment_of_the_way_back_from_a_rescue_by_boat_those_who_live_get_home(int who, Mishap mishap)
    {
        using var town = Town.Start(drifters: 1);
        town.Boat();
        var raft = town.Landmark("castaway_raft", (35, 0));
        town.Tick(raft, raft.Action<LandmarkActionRescue>().Rescueables[0]);
        town.RunUntil(() => town.Drifters.Count, reaches: 2, 200);
        List<byte[]> saves = [];
        for (; !AreHome(); town.Run(saves.Count < 6 ? 0.7f : 4)) saves.Add(town.Save());

        foreach (var (moment, save) in saves.Index())
        {
            town.Load(save);
            town.Run(0.2f);
            var drifter = town.Drifters[who];
            if (mishap == Mishap.Death) drifter.KillAgent();
            else drifter.Assignment?.Stop(ProjectFlags.Priority);
            town.Run(0.2f);
            if (mishap == Mishap.CalledOffTwice) drifter.Assignment?.Stop(ProjectFlags.Priority);
            town.RunUntil(AreHome, awaited: $"home after moment {moment}");
            town.AssertBooksAreRight();
        }

        bool AreHome() => town.Drifters.TrueForAll(
            drifter => drifter is { Assignment: null, Boat: null, Navigator.Terrain: Navigator.TerrainType.Construction });
    }

    [Fact]
    public void At_any_moment_of_a_trip_whose_captain_dies_the_boat_can_be_fetched_home()
    {
        using var town = Town.Start(drifters: 2);
        var berth = town.Boat().TownMooringPoint!;
        var wreck = town.Landmark("ship_wreck", (45, 0));
        town.Tick(wreck, "timber");
        wreck.Behaviour().SetAssignmentLimit(1);
        List<byte[]> saves = [];
        for (; wreck.Left("timber") > 12 || !berth.MooredBoat.Exists(); town.Run(3)) saves.Add(town.Save());

        foreach (var (moment, save) in saves.Index())
        {
            town.Load(save);
            town.Run(0.2f);
            town.Drifters.MaxBy(drifter => drifter.Transform.Position.X)!.KillAgent();
            town.Run(0.2f);
            var boat = Scenes.FindFirst<Boat>()!;
            boat.Reclaim();
            town.RunUntil(() => boat.CurrentMooringPoint.Exists() && boat.CurrentMooringPoint == boat.TownMooringPoint,
                awaited: $"home after moment {moment}");
            town.AssertBooksAreRight();
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-270)]
    public void Whoever_is_sent_home_from_the_wrong_side_of_a_landing_gets_there_also_when_the_town_sails(int way)
    {
        using var town = Town.Start(drifters: 1).Settled();
        var raft = town.Landmark("castaway_raft", (45, 0));
        town.Tick(raft, "timber");
        var drifter = town.Drifters[0];
        town.RunUntil(() => !drifter.Inventory.ReturnIsEmpty(SubInventoryType.Storage));
        drifter.Assignment!.Stop(ProjectFlags.DoNotTryGoToTown);
        Assert.True(drifter.TryReturnStorableItems(out var load));
        using (load)
        {
            var putAway = new Project(ProjectSettings.Instance.ClearInventoryProperties!, town.Heart.SceneObject, load);
            Assert.True(putAway.AssignAgent(drifter, false));
        }
        if (way != 0) town.Shift(way);
        town.RunUntil(() => drifter.Navigator.Terrain, reaches: Navigator.TerrainType.Construction);
    }

    [Fact]
    public void Nobody_is_left_on_a_raft_whatever_moment_of_his_errand_there_the_town_sails_at()
    {
        using var town = Town.Start(drifters: 1).Settled();
        // It lies between its landing and the town.
        var raft = town.Landmark("castaway_raft", (45, 0), turn: 225);
        town.Tick(raft, "timber");
        var start = town.Save();
        for (var moment = 1; moment <= 40; moment++)
        {
            town.Load(start);
            town.Run(moment);
            town.Shift(-330);
            town.RunUntil(() => town.Drifters[0] is { Assignment: null, Navigator.Terrain: Navigator.TerrainType.Construction },
                awaited: $"home after {moment} s");
        }
        town.AssertBooksAreRight();
    }

    [Fact]
    public void Whoever_has_strolled_from_a_deck_onto_a_raft_beside_it_is_aboard_again_when_the_town_sails()
    {
        using var town = Town.Start(drifters: 1).Settled();
        var raft = town.Landmark("castaway_raft", (0, 6.5f), turn: 180);
        var spot = raft.Behaviour().Landmark!.GetInChildren<LandmarkRescueable>()!.Get<HierarchicalNodeMarker>()!;
        Assert.Contains(spot.Node!.Neighbors, place => place is HierarchicalNode);
        town.Drifters[0].Navigator.AttachToNode(spot.Node);
        town.Shift(-100);
        town.RunUntil(() => town.Drifters[0].ReturnCurrentBuildable() == town.Heart);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_load_that_the_town_has_no_room_for_waits_in_the_hands_of_who_brought_it_home(bool byBoat)
    {
        using var town = Town.Start(drifters: 1, stock: "water 30").Settled();
        if (byBoat) town.Boat();
        var wreck = town.Landmark("ship_wreck", (45, 0));
        town.Tick(wreck, "timber");
        var drifter = town.Drifters[0];
        town.RunUntil(() => drifter.Navigator.Terrain, reaches: Navigator.TerrainType.VessaNavMesh);
        town.Tick(wreck, "timber");
        drifter.Assignment?.Stop(ProjectFlags.Priority | ProjectFlags.DoNotTryGoToTown);
        drifter.Inventory.AddItem(new(Town.Kind("water")));
        town.RunUntil(() => drifter is { Assignment: null, Navigator.Terrain: Navigator.TerrainType.Construction });
        town.AssertBooksAreRight();

        town.Heart.Inventory.ReturnAllItems(SubInventoryType.Liquid)[0].TakeFromInventory();
        town.RunUntil(() => drifter.Carried(), reaches: 0);
        Assert.Equal(30, town.Stock("water", town.Heart));
    }

    [Fact]
    public void Whoever_works_on_a_wreck_stays_at_his_place_on_it_from_the_moment_in_which_the_town_moves()
    {
        using var town = Town.Start(drifters: 1).Settled();
        var wreck = town.Landmark("ship_wreck", (45, 0));
        town.Tick(wreck, "timber");
        var drifter = town.Drifters[0];
        town.RunUntil(() => drifter.Navigator.Terrain, reaches: Navigator.TerrainType.VessaNavMesh);
        var place = PlaceOnWreck();

        var world = GameManager.WorldManager!.World!;
        world.RepositionTownheart(world.TownheartWorldPosition + new Vector3(9, 0, 9), world.TownheartRotation, 0);

        Assert.Equal(0, Vector3.Distance(place, PlaceOnWreck()), 0.01f);

        Vector3 PlaceOnWreck() => wreck.Behaviour().Landmark!.Transform.ToLocal(drifter.Transform.Position);
    }
}
