using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever reads why something stands still reads the true cause, and the same cause wherever he looks.</summary>
public sealed class ReasonTests
{
    /// <summary>For each trouble or status what it is about, and a town in which the returned building has it.</summary>
    static readonly Dictionary<string, (string Subject, Func<Town, Buildable> Cause)> Troubles = new()
    {
        ["berth_blocked"] = ("", town =>
        {
            town.CloseOffEast();
            return town.Beside("mooring_point");
        }),
        ["no_cable"] = ("", town => town.Beside("wind_turbine")),
        ["not_cabled_to_heart"] = ("", town => town.Beside("Sails")),
        ["no_energy"] = ("", town =>
        {
            var press = town.Producer("water_press");
            Town.Cable(town.Heart, press.Buildable);
            town.HeartGrid.RequestStorageEnergy(float.MaxValue);
            press.Order("press_water", 1);
            return press.Buildable;
        }),
        ["no_fuel"] = ("Charcoal", town =>
        {
            var generator = town.Beside("generator");
            Town.Cable(town.Heart, generator);
            return generator;
        }),
        ["limit_reached"] = ("Planks", town =>
        {
            var workshop = town.Beside("workshop");
            GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("planks"), 0);
            workshop.Get<Producer>()!.Order("saw_planks", 1);
            return workshop;
        }),
        ["job_nobodys_duty"] = ("Crafting", town =>
        {
            town.Give("driftwood 2");
            town.Drifters[0].SetDuties((AssignmentType.Hauling, AssignmentPriority.Default));
            return Order(town, "workshop", "saw_planks");
        }),
        ["no_water"] = ("Fresh water", town =>
        {
            var field = town.Beside("field");
            field.Get<DecorationSlots>()!.AddDecoration(
                Assets.Get<DecorationProperties>("potato_plant"), default, 0, new[] { 0 }, instantFreeBuild: true);
            return field;
        }),
        ["no_brood"] = ("Herring", town =>
        {
            var farm = town.Beside("fish_farm");
            farm.Get<AquaFarm>()!.AddBroodFish();
            return farm;
        }),
        ["no_feed"] = ("Fish feed", town =>
        {
            town.Give("herring 1");
            var farm = town.Beside("fish_farm");
            farm.Get<AquaFarm>()!.AddBroodFish();
            return farm;
        }),
        ["gulls_hungry"] = ("Herring", town =>
        {
            BirdDescriptor.CreateInstance(ActorType.Seagull)!.Spawn<Bird>(town.Community, new(20, 5, 0));
            return town.Beside("bird_house");
        }),
        ["output_full"] = ("Planks", town =>
        {
            town.Give("driftwood 12");
            var workshop = Order(town, "workshop", "saw_planks", 6);
            workshop.Get<Producer>()!.ExportResourceProvider!.Locked = true;
            return workshop;
        }),
        ["ingredients_missing"] = ("Driftwood", town => Order(town, "workshop", "saw_planks")),
        ["no_room_in_stores"] = ("Salt", town =>
        {
            town.Give("driftwood 9");
            town.Heart.Inventory.Storage!.Filter.RemoveAcceptedItem(Town.Kind("salt"));
            return Order(town, "salt_boiler", "boil_salt", 9);
        }),
        ["nothing_in_reach"] = ("", town => town.Beside("fishing_hut")),
        ["no_books"] = ("", town => town.Beside("school")),
    };

    public static TheoryData<string> Alerts => [.. Troubles.Keys];

    [Theory]
    [MemberData(nameof(Alerts))]
    public void Sign_tip_and_panel_name_the_same_trouble(string alert)
    {
        using var town = Town.Start(drifters: 1, stock: "rope 1");
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        town.Drifters[0].Plain();
        var (subject, cause) = Troubles[alert];
        var building = cause(town);
        town.RunUntil(() => First(building)?.Name == alert, 300);
        town.Run(0.2f);

        var trouble = Assets.Get<PlaceableAlertProperties>(alert);
        var told = building.GetTooltip(null!).Split('\n')[^1];
        Assert.Contains(subject, told);
        building.OnSelected(playSelectionSound: false);
        town.Run(0.3f);
        Assert.Equal(told, Scenes.FindFirst<BuildableAlertPanel>()!.GetInChildren<Label>()!.PlainText);
        var sign = building.GetInChildren<WorldIcon>()?.Properties;
        Assert.Equal(trouble.Alert == PlaceableAlertProperties.AlertType.Major ? trouble.WorldIconProperties : null, sign);
    }

    [Fact]
    public void A_masts_tip_and_panel_say_that_its_grid_is_overloaded()
    {
        using var town = Town.Start(drifters: 0);
        var mast = Town.Pole(town.Walkway(town.Heart, (0, 4), (0, 10), finished: true).EndHookable!.Buildable);
        Town.Cable(town.Heart, mast);
        town.HeartGrid.RequestStorageEnergy(float.MaxValue);
        TestLoad.On(town.Heart, 1);
        town.Run(0.5f);

        var told = Assets.Get<PlaceableAlertProperties>("grid_overloaded").Summary.Text;
        Assert.EndsWith(told, mast.Get<EnergyPoleDecorationBehaviour>()!.GetTooltip(null!));
        mast.Select();
        town.Run(0.3f);
        Assert.Equal(told, Scenes.FindFirst<DecorationAlertPanel>()!.GetInChildren<Label>()!.PlainText);
    }

    [Theory]
    [InlineData("job_nobodys_duty", "Salvaging")]
    [InlineData("job_storage_space", "Driftwood")]
    [InlineData("job_no_boat", "")]
    [InlineData("job_no_way", "")]
    public void Sign_tip_and_panel_of_a_buoy_name_the_same_trouble(string alert, string subject)
    {
        using var town = Town.Start(drifters: 1);
        town.Float("driftwood 3", (60, 0));
        if (alert == "job_nobodys_duty") town.Drifters[0].SetDuties();
        if (alert == "job_storage_space") town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        if (alert == "job_no_way")
        {
            town.Settled().Boat();
            foreach (var (x, z) in new[] { (60f, 5f), (60f, -5f), (55f, 0f), (65f, 0f), (60f, 0f) })
                town.Place("crate_stack", at: (x, z), finished: true);
        }
        var buoy = town.Mark((60, 0), alert is "job_nobodys_duty" or "job_storage_space" ? "swimming_marker" : "boat_marker")!;
        town.RunUntil(() => buoy.Project!.Malfunction?.Alert.Name, reaches: alert);
        Selector.Select(buoy.GetInChildren<SelectionLink>()!);
        town.Run(0.3f);

        var line = Scenes.FindFirst<MarkerPanel>()!.GetInChildren<ProjectMalfunctionPanel>()!.GetInChildren<Label>()!;
        Assert.EndsWith(subject, line.PlainText);
        Assert.Contains(subject, buoy.GetTooltip(null!));
        Assert.Equal(buoy.Project!.Malfunction!.Value.Alert.WorldIconProperties, buoy.GetInChildren<WorldIcon>()!.Properties);
    }

    [Fact]
    public void Two_workshops_on_one_cable_dont_read_that_it_leads_to_nobody_who_uses_energy()
    {
        using var town = Town.Start(drifters: 0);
        var (press, other) = (town.Beside("water_press"), town.Place("water_press", at: (-8, 0), finished: true));
        Town.Cable(press, other);
        town.Run(0.2f);
        Assert.EndsWith("\nNo cable brings energy here or takes any away.", press.GetTooltip(null!));
    }

    [Fact]
    public void A_buoys_window_says_how_its_work_goes_as_a_workshops_does()
    {
        using var town = Town.Start(drifters: 1);
        town.Float("driftwood 3", (60, 0));
        var other = town.Queue(Work.Kind());
        town.RunUntil(() => other.Assignments.Count, reaches: 1);
        var buoy = town.Mark((60, 0))!;
        Selector.Select(buoy.GetInChildren<SelectionLink>()!);
        buoy.SetAgentAmount(0);
        town.RunUntil(Line, reaches: "Switched off.", 5);
        buoy.SetAgentAmount(1);
        town.RunUntil(Line, reaches: "Waiting for a worker.", 5);
        other.Stop(ProjectFlags.Cancelled);
        town.RunUntil(Line, reaches: "Working.", 5);

        static string? Line() => Scenes.FindFirst<MarkerPanel>()?.GetInChildren<ProjectMalfunctionPanel>()
            ?.GetInChildren<Label>()?.PlainText;
    }

    [Fact]
    public void In_a_large_town_no_order_is_held_up_by_what_is_free()
    {
        using var voyage = new Voyage(new(From: LateSaveTests.Save));
        HashSet<string> faults = [];
        Frame.Join(Stage.End, () => faults.UnionWith(Community.PlayerCommunity!.Producers.OfType<Producer>()
            .SelectMany(producer => producer.Recipes).Where(IsWronglyHeldUp).Select(recipe => recipe.Properties.Name)));
        for (var turns = 0; turns < 60; turns++) voyage.Player.TakeTurn();
        Assert.Empty(faults);
    }

    /// <summary>Beside the logs that it leaves to the fires, its own may take some.</summary>
    static bool IsWronglyHeldUp(Producer.Recipe recipe)
    {
        if (recipe.Malfunction is not { Alert.Name: "ingredients_missing", Subject: ItemProperties kind }) return false;
        var needed = recipe.Ingredients.FirstOrDefault(part => part.ItemProperties == kind)?.Amount ?? 0;
        return ResourceManager.CountAvailableItems(kind) >= needed + 2 * BuildableSettings.Current.FuelReserve.Amount;
    }

    static PlaceableAlertProperties? First(Buildable building)
    {
        List<Malfunction> report = [];
        building.StatusHolder.PopulateReport(report);
        return report is [var first, ..] ? first.Alert : null;
    }

    static Buildable Order(Town town, string building, string recipe, int batches = 1)
    {
        var producer = town.Producer(building);
        producer.Order(recipe, batches);
        return producer.Buildable;
    }
}
