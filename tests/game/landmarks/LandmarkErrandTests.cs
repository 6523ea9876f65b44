using WrackleGame;

namespace Wrackle.Tests;

// The actions that the panel has no switch for.
public sealed class LandmarkErrandTests
{
    const string Places = """
        LandmarkActionScout scout: {}
        LandmarkActionSalvage hidden_salvage: { requiresScouting: true }
        LandmarkActionAnimalRescue fetch_animals: {}
        LandmarkActionInvestigate investigate: {}
        ActionsBehaviour unknown_tower: { actions: [scout, hidden_salvage], landmarkPrefab: clock_tower }
        ActionsBehaviour roost: { actions: [rescue, fetch_animals], landmarkPrefab: gull_rock }
        ActionsBehaviour riddle: { actions: [investigate, salvage], landmarkPrefab: clock_tower }
        """;

    static LandmarkSpawner Place(Town town, string kind)
    {
        Content.LoadText(Places);
        return town.Landmark(kind, (70, 0));
    }

    static bool IsHome(Agent drifter) => drifter is { Assignment: null, Navigator.Terrain: Navigator.TerrainType.Construction };

    [Fact]
    public void A_boat_that_has_sailed_round_a_landmark_brings_out_its_hidden_work()
    {
        using var town = Town.Start(drifters: 1);
        town.Boat();
        var tower = Place(town, "unknown_tower");
        var (scout, salvage) = (tower.Action<LandmarkActionScout>(), tower.Action<LandmarkActionSalvage>());
        Assert.Equal(ILandmarkActionStates.Hidden, salvage.State);

        scout.Activate();
        town.RunUntil(() => town.Drifters[0].Transform.Position.X > tower.Behaviour().LocalPosition.X, 200);
        town.RunUntil(() => scout.IsCompleted, 200);

        Assert.Equal(ILandmarkActionStates.Inactive, salvage.State);
        Assert.False(town.Drifters[0].Boat.Exists());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Animals_that_are_fetched_join_the_town(bool byBoat)
    {
        using var town = Town.Start(drifters: 1);
        if (byBoat) town.Boat();
        var fetch = Place(town, "roost").Action<LandmarkActionAnimalRescue>();

        fetch.UseBoat = byBoat;
        fetch.Activate();
        town.RunUntil(() => fetch.IsCompleted, 200);
        town.RunUntil(() => IsHome(town.Drifters[0]), 200);

        Assert.Equal(3, town.Community.Birds.Count);
    }

    [Fact]
    public void An_investigation_doesnt_keep_the_panel_from_offering_the_other_work()
    {
        using var town = Town.Start(drifters: 1);
        var riddle = Place(town, "riddle");
        town.Tick(riddle, "stone");
        Assert.Equal(ILandmarkActionStates.Active, riddle.Action<LandmarkActionSalvage>().State);
    }

    [Theory]
    [InlineData("")]
    [InlineData("called off")]
    [InlineData("saved")]
    public void The_sea_is_charted_from_the_top_of_a_tower_and_nobody_stays_up_there(string incident)
    {
        using var town = Town.Start(drifters: 1);
        var chart = town.Landmark("lighthouse", (70, 0)).Action<LandmarkActionRevealMap>();
        chart.UseBoat = false;
        chart.Activate();
        town.RunUntil(() => Height() > 20, 200);

        if (incident == "called off") chart.Deactivate();
        else if (incident == "saved") town.SaveAndLoad();
        else town.RunUntil(() => chart.IsCompleted, 20);

        town.RunUntil(() => Height() < 2, 10);
        town.RunUntil(() => IsHome(town.Drifters[0]), 200);
        Assert.Equal(town.Drifters[0].Transform.Position.Y, Height(), 0.01f);

        float Height() => town.Drifters[0].DrifterRig.Transform.Position.Y;
    }
}
