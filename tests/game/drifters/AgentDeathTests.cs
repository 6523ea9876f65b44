using WrackleGame;

namespace Wrackle.Tests;

public sealed class AgentDeathTests
{
    [Fact]
    public void Who_dies_at_work_is_mourned_by_all_listeners_whatever_news_they_raise()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 6").Aboard();
        town.Place("crate_stack", at: (7, 0));
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.CurrentActivity == Activity.ItemTaking));
        var victim = town.Drifters.Find(drifter => drifter.CurrentActivity == Activity.ItemTaking)!;
        var other = town.Drifters.Find(drifter => drifter != victim)!;
        List<(GameEventType, ActorDescriptor)> heard = [];
        GameEventDispatcher.AddListener(GameEventType.AgentDeath,
            _ => AgentEvent.Dispatch(GameEventType.AgentHouseUpdated, other));
        foreach (var type in new[] { GameEventType.AgentDeath, GameEventType.ActorDeath })
            GameEventDispatcher.AddListener(type, news => heard.Add((news!.EventType, ((ActorEvent)news).ActorDescriptor)));

        victim.KillAgent();

        Assert.Equal([(GameEventType.AgentDeath, victim.Descriptor), (GameEventType.ActorDeath, victim.Descriptor)], heard);
        Assert.Equal([other], town.Drifters);
        town.RunUntil(() => town.Buildings("crate_stack")[0].BuildPhase, reaches: BuildPhase.Finished);
        Assert.True(victim.Exists());
        Assert.Equal((Activity.Dead, DrifterEyesHandler.EyeState.Dead),
            (victim.CurrentActivity, victim.DrifterRig.EyesHandler.Shown));
    }

    [Fact]
    public void What_was_kept_for_the_meal_of_the_dead_feeds_another()
    {
        using var town = Town.Start(drifters: 1, stock: "water 1", needs: true).Aboard();
        var victim = town.Drifters[0];
        victim.Vitals.Thirst.SetValue(-1);
        victim.Vitals.TryReserveItemToConsume(VitalType.Thirst, AssignmentPriority.Lowest);
        victim.Vitals.TryInstantiateProjects([VitalType.Thirst]);
        var drink = victim.Vitals.Thirst.Project!.GeneralItems[0];
        victim.KillAgent();
        Assert.False(drink.IsReserved);
    }

    [Fact]
    public void The_star_core_comes_home_though_its_carrier_dies_and_the_stores_are_full()
    {
        using var town = Town.Start(drifters: 2);
        town.Give($"driftwood {town.Heart.Get<Storage>()!.DryCapacity}");
        town.Tick(town.Landmark("capsule", (70, 0)), "goods");
        Agent? Carrier() =>
            town.Drifters.Find(drifter => drifter.Inventory.ReturnItem(Town.Kind("star_core")) is not null);
        town.RunUntil(() => Carrier().Exists(), 200);
        Carrier()!.KillAgent();
        Assert.Equal(1, town.Stock("star_core", town.Heart));
    }

    [Fact]
    public void A_dead_swimmer_sinks()
    {
        using var town = Town.Start(drifters: 2);
        var swimmer = town.Drifters.Find(drifter => drifter.IsInWater)!;
        swimmer.KillAgent();
        town.RunUntil(() => !swimmer.Exists());
    }

    [Fact]
    public void When_the_last_one_dies_of_thirst_the_game_is_over_and_the_menu_is_a_click_away()
    {
        using var town = Town.Start(drifters: 1).Aboard();
        var thirst = town.Drifters[0].Vitals.Thirst;
        thirst.SetAmount(thirst.Limit);
        Assert.True(town.Drifters[0].WorldIconHandler.HasActiveIcons());
        thirst.SetAmount(thirst.Limit + 1);
        town.Run(0.5f);

        Assert.Equal("notice_died_of_thirst", town.Notices()[^1].Properties.Name);
        Assert.True(GameManager.UIManager!.TryGetPanel(PanelID.GameOver, out var panel) && panel.IsOpen());
        Assert.StartsWith("0", Scenes.FindFirst<PopulationCounter>()!.GetInChildren<Label>()!.Text);
        panel.GetAllInChildren<Button>().Single(button => button.Name == "MainMenu").Clicked.Raise();
        town.RunUntil(() => Scenes.FindFirst<MainMenu>().Exists());
    }
}
