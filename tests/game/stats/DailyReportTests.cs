/*
 * Tests the daily report from both ends: the figures that game events add to a day, and the panel
 * and button that show them. Happen raises a fixed set of events, which the tests repeat around
 * saves, loads and day changes to see on which day they land. Today follows the current day, while
 * Time.Days[0] stays on the first one, so the two differ as soon as NextDay has run. The helpers
 * look their objects up anew at each use, which keeps them valid after a load replaces the scene.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DailyReportTests
{
    static TimeManager Time => GameManager.TimeManager!;

    static DailyReport Today => Time.CurrentDay!.Report;

    static DailyReportUIInteractable ReportButton => Scenes.FindFirst<DailyReportUIInteractable>()!;

    /// <summary>
    /// Inactive objects are included because the panel must also be found while it is closed or
    /// hidden.
    /// </summary>
    static DailyReportPanel Panel => Scenes.FindAll<DailyReportPanel>(includeInactive: true).Single();

    static T Part<T>(string path) where T : Component => Panel.SceneObject.Find($"Content/{path}")!.Get<T>()!;

    static string Text(string path) => Part<Label>(path).Text;

    /// <summary>
    /// Adds the same amounts at every call, so a day that saw two calls must hold exactly twice
    /// these figures: 617.3 metres become 1234.6, 7 energy becomes 14 and 3 farmed tomatoes become
    /// 6.
    /// </summary>
    static void Happen(Town town)
    {
        ItemEvent.Dispatch(GameEventType.ProducerItemProduced, new Item(Town.Kind("grilled_fish")));
        ItemEvent.Dispatch(GameEventType.ProducerItemProduced, new Item(Town.Kind("water")));
        ItemEvent.Dispatch(GameEventType.ProducerItemConsumed, new Item(Town.Kind("tomato")));
        ItemEvent.Dispatch(GameEventType.ItemFarmed, new CountedItemProperty(Town.Kind("tomato"), 3));
        ItemEvent.Dispatch(GameEventType.WrackleItemSalvage, new Item(Town.Kind("murky_water")));
        AgentItemPropertiesEvent.Dispatch(GameEventType.AgentAteFood, town.Drifters[0], Town.Kind("tinned_food"));
        new EnergyEvent(GameEventType.EnergyConsumed, 7).Dispatch();
        MovementEvent.DispatchMoved(default, 617.3f);
        ExpertiseManager.Instance!.IncreaseCommunityExperience(1.25f);
    }

    static float Portions(string item) => Town.Kind(item).NutritionalValue;

    /// <summary>
    /// The first two calls of Happen fall on day 1, one before and one after a load, and the third
    /// falls on day 2. Day 1 must therefore hold double figures and today single ones, and the
    /// second load must not change either.
    /// </summary>
    [Fact]
    public void A_day_that_was_loaded_at_noon_has_both_halves_and_is_closed_at_night()
    {
        using var town = Town.Start(drifters: 2);
        Happen(town);
        town.SaveAndLoad();
        Happen(town);
        Time.NextDay();
        Happen(town);
        town.SaveAndLoad();

        var report = Time.Days[0].Report;
        Assert.Equal((2 * Portions("grilled_fish"), 2 * Portions("tomato"), 2 * Portions("tinned_food")),
            (report.FoodData.Gained, report.FoodData.Ingredients, report.FoodData.Lost));
        Assert.Equal((2 * Portions("water"), 14f), (report.WaterData.Gained, report.EnergyData.Lost));
        // Farming brings 3 tomatoes per call and cooking uses 1, so the same item stands at 6 in
        // one table and at 2 in another.
        Assert.Equal((6, 2, 2, 2), (report.FarmedResources[Town.Kind("tomato")], report.Processed[Town.Kind("tomato")],
            report.GatheredResources[Town.Kind("murky_water")], report.Consumed[Town.Kind("tinned_food")]));
        Assert.Equal((1234.6f, 2.5f, 2), (report.TravelledDistance, report.ExperienceGained, report.StartAgentCount));
        Assert.Equal((617.3f, 1.25f), (Today.TravelledDistance, Today.ExperienceGained));
    }

    /// <summary>
    /// The day ends without the chart being closed, so the distance has to be booked before the
    /// change of day. After the load, one more second must add nothing to either day, or the same
    /// metres would count twice.
    /// </summary>
    [Fact]
    public void Metres_count_on_the_day_on_which_they_are_sailed_though_the_chart_stays_open()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.Steer(4, Key.Up);
        Time.NextDay();
        var sailed = Time.Days[0].Report.TravelledDistance;
        Assert.True(sailed > 20);

        town.SaveAndLoad();
        town.Run(1);
        Assert.Equal((sailed, 0f), (Time.Days[0].Report.TravelledDistance, Today.TravelledDistance));
    }

    /// <summary>
    /// Experience is fed in single units until the first point arrives. The event dispatched after
    /// the load brings no new point, so the count has to stay at 1 rather than be taken again from
    /// the points now held.
    /// </summary>
    [Fact]
    public void Research_points_earned_before_a_load_stay_and_spending_takes_none_away()
    {
        using var town = Town.Start();
        while (Today.ResearchPointsGained == 0) ExpertiseManager.Instance!.IncreaseCommunityExperience(1);
        town.SaveAndLoad();
        GameEvent.Dispatch(GameEventType.ResearchPointsUpdated);
        Assert.Equal(1, Today.ResearchPointsGained);
    }

    [Fact]
    public void Real_work_meals_and_energy_reach_the_report()
    {
        using var town = Town.Start(drifters: 3, stock: "driftwood 4, water 6, tinned_food 6", needs: true);
        town.HeartGrid.RequestStorageEnergy(4000);
        town.Producer("workshop").Order("saw_planks", 1);
        // Waits for the second day to begin, which closes the report of the first. The limit lies
        // just above one full cycle, so a day that fails to end fails the test.
        town.RunUntil(() => Time.Days.Count, reaches: 2, TimeManager.CycleDuration + 1);

        var report = Time.Days[0].Report;
        // One order of saw_planks turns 2 driftwood into 2 planks.
        Assert.Equal((2, 2), (report.CraftedResources[Town.Kind("planks")], report.Processed[Town.Kind("driftwood")]));
        // What was drunk is worked out from the stores: 6 at the start less what is left, times
        // the value of one portion. The report must reach the same sum through its own events.
        Assert.Equal((6 - town.Total("water")) * Portions("water"), report.WaterData.Lost, 0.001f);
        Assert.Equal((6 - town.Total("tinned_food")) * Portions("tinned_food"), report.FoodData.Lost, 0.001f);
        Assert.True(report is { FoodData.Lost: > 0, EnergyData.Gained: > 0, EnergyData.Lost: > 500, ExperienceGained: > 0 });
    }

    [Fact]
    public void However_food_and_drink_come_and_go_the_account_tells_what_the_stores_gained()
    {
        using var town = Town.Start(drifters: 2, stock: "water 12, murky_water 4, tinned_food 3");
        // Reserved items are still in the stores, so leaving them out would make the stock seem to
        // fall whenever somebody lays claim to one.
        float Stored(Item.Tags tag) => town.Community.Inventory.ReturnNutritionalValue(tag, includeReserved: true);
        // Ingredients count as an outflow like losses, because cooking takes them from the stores
        // and the finished dish is entered separately as a gain.
        static float Balance(DailyReportTableData day) => day.Gained + day.Found - day.Ingredients - day.Lost;
        var (food, drink) = (Stored(Item.Tags.Food), Stored(Item.Tags.Drink));

        var camp = town.Landmark("rooftop_camp", (60, 0));
        town.Tick(camp, "provisions");
        town.Tick(camp, camp.Action<LandmarkActionRescue>().Rescueables[0]);
        // The stock starts at 3 and has to reach 9 through the camp, before one tin is thrown away
        // on purpose as a loss that nobody ate.
        town.RunUntil(() => town.Stock("tinned_food"), reaches: 9, 300);
        IInventoryView.ThrowAway(town.Community.Inventory.ReturnItem(Town.Kind("tinned_food")));

        town.Producer("salt_boiler").Order("boil_murky", 1);
        var field = town.Place("field", at: (-8, 0), finished: true);
        var tomatoes = field.Get<DecorationSlots>()!.AddDecoration(
            Assets.Get<DecorationProperties>("tomato_plant"), default, 0, new[] { 0 }, true)!.Get<CropDecorationBehaviour>()!;
        // Leaves the crop one short of the water it needs, so that the harvest comes within the
        // time limit.
        tomatoes.RestoreCrop(tomatoes.WaterRequirement - 1);
        town.RunUntil(() => town.Total("murky_water") == 0 && town.Stock("tomato") > 0, 300);
        town.Run(60);

        // Three tins at the start plus 6 gathered less 1 thrown away make 8. The second figure is
        // the same sum seen from the report: 6 gathered plus 2.
        Assert.Equal((8, 8), (town.Stock("tinned_food"), Today.GatheredResources[Town.Kind("tinned_food")] + 2));
        Assert.Equal(Stored(Item.Tags.Food) - food, Balance(Today.FoodData), 0.001f);
        Assert.Equal(Stored(Item.Tags.Drink) - drink, Balance(Today.WaterData), 0.001f);
    }

    /// <summary>
    /// An update counts nothing while salvage is left. Once the categories are empty, Update and
    /// Idle both report the same wreck, yet the count may rise only once.
    /// </summary>
    [Fact]
    public void An_emptied_landmark_counts_once()
    {
        using var town = Town.Start();
        var wreck = town.Landmark("ship_wreck", (70, 20));
        var salvage = wreck.Action<LandmarkActionSalvage>();
        LandmarkNotificationEvent.Update(wreck.Behaviour(), salvage);
        Assert.Equal(0, Today.LandmarksSalvaged);

        salvage.Categories.Clear();
        LandmarkNotificationEvent.Update(wreck.Behaviour(), salvage);
        LandmarkNotificationEvent.Idle(wreck.Behaviour(), salvage);
        Assert.Equal(1, Today.LandmarksSalvaged);

        town.Landmark("ship_wreck", (-70, 20));
        town.SaveAndLoad();
        // The loop empties both wrecks, including the one counted before the load. A total of 2
        // shows that the first is still known as counted; otherwise it would be 3.
        foreach (var place in town.Landmarks)
        {
            place.Action<LandmarkActionSalvage>().Categories.Clear();
            LandmarkNotificationEvent.Idle(place.Behaviour(), place.Action<LandmarkActionSalvage>());
        }
        Assert.Equal(2, Today.LandmarksSalvaged);
    }

    [Fact]
    public void A_death_is_remembered_after_the_body_is_gone()
    {
        using var town = Town.Start();
        town.Drifters[0].KillAgent();
        town.Run(1);
        town.SaveAndLoad();
        // Read after a load, so the death must have been saved with the day. The other two values
        // show that one death marks neither another kind of actor nor a rescue.
        Assert.Equal((true, false, false),
            (Today.HasActorDeath(ActorType.Agent), Today.HasActorDeath(ActorType.Seagull), Today.HasActorRescue(
                ActorType.Agent)));
    }

    [Fact]
    public void Food_is_counted_in_whole_portions_and_the_account_adds_up()
    {
        using var town = Town.Start();
        ReportButton.Interact();
        Today.FoodData.AddGained(10);
        Today.FoodData.AddFound(3);
        Today.FoodData.AddIngredient(2.4f);
        Today.FoodData.AddLost(2.4f);
        // The balance is taken from the rounded figures: 10 + 3 - 2 - 2 gives 9. The exact sum, 10
        // + 3 - 2.4 - 2.4 = 8.2, would show 8 and not match the amounts beside it.
        Assert.Equal(("10", "3", "2", "2", "+9"), (Text("Accounts/Food/Made/Amount"), Text("Accounts/Food/Found/Amount"),
            Text("Accounts/Food/Cooked/Amount"), Text("Accounts/Food/Used/Amount"),
            Text("Accounts/Food/Head/Balance/Amount")));
    }

    [Fact]
    public void The_panel_follows_the_day_it_shows_and_steps_on_to_a_day_that_began_while_it_was_open()
    {
        using var town = Town.Start();
        ReportButton.Interact();
        var (previous, next) = (Part<Button>("Days/Previous"), Part<Button>("Days/Next"));
        Assert.Equal(("Day 1", false, false), (Text("Days/Day"), previous.Interactable, next.Interactable));
        Happen(town);
        // A talk hides the panel for a while.
        GameManager.UIManager!.SetUILayersActive(UIElementsLayer.PlayLayers, false);
        Happen(town);
        GameManager.UIManager!.SetUILayersActive(UIElementsLayer.PlayLayers, true);
        // Both calls must show, including the one made while the panel was hidden: 1234.6 metres
        // appear as 1235, 2.5 experience as 2, and twice 7 energy as -14.
        Assert.Equal(("1235 m sailed", "2 experience", "-14"),
            (Text("Gains/Distance/Text"), Text("Gains/Experience/Text"), Text("Accounts/Energy/Head/Balance/Amount")));
        Assert.NotEqual(Part<Image>("Accounts/Drink/Head/Balance").Color, Part<Image>("Accounts/Energy/Head/Balance").Color);

        // The panel stays open over the change of day, so the Next button, disabled until now, has
        // to become usable without reopening.
        Time.NextDay();
        town.Game.Click(next);
        Assert.Equal(("Day 2", "0 m sailed"), (Text("Days/Day"), Text("Gains/Distance/Text")));
        Assert.Empty(Panel.GetAllInChildren<InventoryPanelItemSlot>());

        town.Game.Click(previous);
        // These events belong to day 2 while the panel shows day 1, so the distance on display
        // must stay as it was.
        Happen(town);
        Assert.Equal("1235 m sailed", Text("Gains/Distance/Text"));
        Assert.Equal(4, Panel.GetAllInChildren<InventoryPanelItemSlot>().Count);
    }

    [Fact]
    public void The_button_opens_an_unread_day_and_then_today_and_any_way_into_the_report_takes_its_dot_away()
    {
        using var town = Town.Start();
        var alert = ReportButton.SceneObject.Find("Alert")!;
        // In the first round a day has just closed unread, so the button opens that day. In the
        // second nothing is unread and the same button opens today.
        foreach (var (day, isUnread) in new[] { ("Day 1", true), ("Day 2", false) })
        {
            if (isUnread) Time.NextDay();
            Assert.Equal(isUnread, alert.ActiveSelf);
            ReportButton.Interact();
            town.Run(0.5f);
            Assert.Equal((day, false), (Text("Days/Day"), alert.ActiveSelf));
            ReportButton.Interact();
            town.Run(0.5f);
            Assert.False(Panel.IsOpen());
        }
        Time.NextDay();
        // The index counts from zero, so 0 opens Day 1. The dot goes out although the day that has
        // just closed is Day 2.
        new DayObjectOfInterest(0).NotificationLeftClick();
        town.Run(0.5f);
        Assert.Equal(("Day 1", false), (Text("Days/Day"), alert.ActiveSelf));
    }

    /// <summary>
    /// At nine tenths of the day the notice appears but no dot, since the figures can still change.
    /// Reading the report then does not use up the dot: it comes on when the day closes and goes
    /// out once that day is opened.
    /// </summary>
    [Fact]
    public void A_day_has_its_dot_once_when_its_figures_are_final_and_none_at_nightfall()
    {
        using var town = Town.Start();
        var alert = ReportButton.SceneObject.Find("Alert")!;
        Time.CurrentDay!.SetPercentualTime(0.9f);
        town.Run(0.5f);
        Assert.Equal(("notice_daily_report", false), (NotificationData.Notifications.Single().Properties.Name, alert.ActiveSelf));
        ReportButton.Interact();
        Assert.Equal("Day 1", Text("Days/Day"));
        ReportButton.Interact();
        town.Run(0.5f);

        Time.NextDay();
        Assert.True(alert.ActiveSelf);
        new DayObjectOfInterest(0).NotificationLeftClick();
        town.Run(0.1f);
        Assert.False(alert.ActiveSelf);
    }
}
