using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public class GreatWorksTests
{
    static readonly string[] Stages = ["rocket_hull", "rocket_tanks", "rocket_guidance"];

    static QuestProperties Launch => Assets.Get<QuestProperties>("launch");

    static bool IsShipThere => Scenes.FindFirst<Spaceship>().Exists();

    [Fact]
    public void The_rocket_flies_once_and_a_save_in_mid_climb_finds_it_on_its_pad()
    {
        using var town = WithRocket(Stages);
        var ship = Scenes.FindFirst<Spaceship>()!;
        PressLaunch(town);
        town.Run(2.5f);
        Assert.InRange(ship.Transform.Position.Y, -1, 1);
        Assert.False(Modules(town).CanLaunchRocket());
        town.RunUntil(() => ship.Transform.Position.Y > 20, maxSeconds: 10);

        town.SaveAndLoad();
        town.Hear();
        PressLaunch(town);
        town.RunUntil(() => StoryManager.IsQuestCompleted(Launch) || town.Hear().Count > 0, maxSeconds: 20);
        town.RunUntil(() => !IsShipThere, maxSeconds: 20);
        Assert.True(Modules(town).HasLaunchedRocket());

        town.SaveAndLoad();
        town.Run(0.5f);
        Assert.False(IsShipThere);
    }

    [Fact]
    public void The_launch_is_filmed_without_the_HUD_until_the_player_has_seen_enough()
    {
        using var town = WithRocket(Stages);
        var (ui, playersView) = (GameManager.UIManager!, Camera.Main);
        PressLaunch(town);
        town.Run(3);
        Assert.Equal((true, false), (Camera.Main != playersView, ui.IsUILayerActive(UIElementsLayerID.HUD)));

        town.Game.Tap(Key.Escape);
        town.Run(0.2f);
        Assert.Equal((false, true), (Camera.Main != playersView, ui.IsUILayerActive(UIElementsLayerID.HUD)));
        Assert.True(IsShipThere);
    }

    [Fact]
    public void A_launch_from_stopped_time_lets_it_run_for_the_film_which_shows_the_rocket_rising()
    {
        using var town = WithRocket(Stages);
        var (ship, playersView) = (Scenes.FindFirst<Spaceship>()!, Camera.Main);
        town.Game.Tap(Key.Digit3);
        town.Game.Tap(Key.Space);
        PressLaunch(town);
        town.RunUntil(() => ship.Transform.Position.Y > 20, maxSeconds: 10);
        Assert.NotEqual(playersView, Camera.Main);

        town.RunUntil(() => Camera.Main == playersView, maxSeconds: 20);
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        town.Game.Tap(Key.Space);
        Assert.Equal(GameSpeed.Three, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void A_rebuilt_rocket_keeps_its_finished_stages_and_cannot_fly_without_the_last()
    {
        using var town = WithRocket(Stages[..2]);
        town.Place("rocket", at: (0, -14), finished: true);
        town.Run(0.5f);
        town.SaveAndLoad();
        town.Run(0.5f);
        var rebuilt = town.Buildings("rocket")[1].Get<ModuleManager>()!;
        Assert.Equal([true, true, false], Stages.Select(stage => rebuilt.IsActiveModule(Assets.Get<ModuleProperties>(stage))));
        Assert.False(rebuilt.CanLaunchRocket());
    }

    [Fact]
    public void What_has_flown_is_not_given_back_with_the_raft_that_it_stood_on()
    {
        using var town = WithRocket(Stages);
        var floats = Assets.Get<ModuleProperties>("glass_floats");
        town.Give("glass 16", town.Buildings("general_store")[0]);
        // The guidance has glass in it, too.
        Assert.False(Modules(town).PlaceModule(floats));
        town.Give("glass 4", town.Buildings("general_store")[0]);
        Assert.True(Modules(town).PlaceModule(floats));
        town.Run(0.5f);
        const string Raft = " and get back: 24 x Planks, 12 x Iron fittings, 12 x Bricks, 12 x Rope, 20 x Glass";
        string Returns() => TextManager.ReplaceVariables("%SALVAGERETURNS%", town.Buildings("rocket")[0]);
        Assert.Contains("16 x Rocket fuel", Returns());

        PressLaunch(town);
        town.RunUntil(() => town.Hear() is not null && !IsShipThere, maxSeconds: 30);
        Assert.Equal(Raft, Returns());
        town.Give("plating 16", town.Buildings("general_store")[0]);
        Assert.False(Modules(town).PlaceModule(Assets.Get<ModuleProperties>("rocket_hull")));

        // Older saves still hold it.
        town.Buildings("rocket")[0].Inventory.AddItem(new(Assets.Get<ItemProperties>("rocket_fuel")), SubInventoryType.Modules);
        town.SaveAndLoad();
        town.Run(0.5f);
        Assert.Equal(Raft, Returns());
    }

    [Fact]
    public void A_star_kettle_is_celebrated_once_however_often_its_town_is_loaded()
    {
        using var town = Town.Start(drifters: 1);
        var kettle = town.Place("fusion_reactor", at: (-11, 0), finished: true);
        Town.Cable(kettle, town.Place("treadwheel", at: (11, 0), finished: true));
        town.Run(1);
        town.SaveAndLoad();
        town.Run(1);
        Assert.True(Scenes.FindFirst<EnergyPassiveGenerator>()!.IsGenerating);
        Assert.Single(Scenes.FindFirst<NotificationLog>()!.Notifications,
            notice => notice.Properties == Assets.Get<NotificationProperties>("notice_kettle_lit"));
    }

    [Fact]
    public void A_star_core_that_was_fetched_and_then_lost_can_be_wound_anew_though_Anselm_is_not_there_to_say_how()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        town.ReportSalvage(GameEventType.AgentActionSalvagedLandmarkItem, "star_core", 1);
        StoryManager.StartQuest(Assets.Get<QuestProperties>("weather_permitting"), null);
        Assert.True(Assets.Get<ProductionRecipeProperties>("wind_core").IsUnlocked());
    }

    [Fact]
    public void The_dome_needs_the_star_kettle_and_its_quest_and_then_clears_the_air()
    {
        using var town = Town.Start(drifters: 1, world: "story_world", stock: "star_core 1");
        var building = town.Place("ozone_shield", at: (12, 0), finished: true);
        var (dome, kettle) = (building.Get<OzoneShield>()!, town.Place("fusion_reactor", at: (-11, 0), finished: true));
        Town.Cable(building, town.Place("wind_turbine", at: (0, 9), finished: true));
        town.Run(1);
        Assert.False(dome.IsConnected());

        Town.Cable(building, kettle);
        town.Run(1);
        Assert.Equal((true, false), (dome.IsConnected(), dome.IsInteractable()));
        Assert.Empty(building.Alerts().Concat(kettle.Alerts()));

        StoryManager.StartQuest(Assets.Get<QuestProperties>("weather_permitting"), null);
        town.Hear();
        GameManager.UIManager!.DisplayPanel(building);
        town.Run(0.5f);
        Assert.False(dome.IsWorking);
        town.Game.Tap(Key.Digit2);
        town.Game.Click("Switch on");
        town.Run(0.5f);
        town.Game.Tap(Key.Space);
        Assert.Contains("Everybody hold something.", town.HearWords());
        Assert.Equal((true, GameSpeed.One), (dome.IsWorking, GameSpeedManager.GameSpeed));
        town.Game.Tap(Key.Escape);
        Assert.Equal((GameSpeed.Zero, GameSpeed.Two), (GameSpeedManager.GameSpeed, GameSpeedManager.ZeroedGameSpeed));

        town.Run(6);
        var vault = dome.GetInChildren<SkyVault>()!.Transform;
        Assert.All(Community.PlayerCommunity!.Buildables,
            under => Assert.True(Vector3.Distance(under.Transform.Position, vault.Position) < vault.LocalScale.X));

        GameManager.UIManager.DisplayPanel(building);
        town.Run(0.5f);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.StartsWith("The air is clean."));
        Assert.DoesNotContain(Scenes.FindAll<Label>(), label => label.PlainText == "Switch on");
    }

    [Fact]
    public void A_dome_that_was_built_ahead_waits_until_its_quest_has_been_explained_also_after_a_load()
    {
        using var town = Town.Start(drifters: 1, world: "story_world", stock: "star_core 1");
        var kettle = town.Place("fusion_reactor", at: (-11, 0), finished: true);
        Town.Cable(town.Place("ozone_shield", at: (12, 0), finished: true), kettle);
        StoryManager.StartQuest(Assets.Get<QuestProperties>("weather_permitting"), null);
        town.Run(0.5f);
        Scenes.FindFirst<OzoneShield>()!.Trigger();
        town.SaveAndLoad();
        town.Hear();
        var dome = Scenes.FindFirst<OzoneShield>()!;
        Assert.Equal((false, true), (dome.IsWorking, dome.IsInteractable()));
    }

    [Fact]
    public void The_dome_works_once_the_last_tile_has_come_keeps_the_town_further_from_landmarks_and_stays_up()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var dome = town.Place("ozone_shield", at: (12, 0), finished: true).Get<OzoneShield>()!;
        var factory = town.Landmark("factory", (0, 150));
        float Approach()
        {
            town.HeartGrid.FillStorageEnergy(10_000);
            town.Steer(3, Key.Up);
            return factory.WorldPosition.Z - town.Chart.Townheart.Position.Z;
        }
        var start = town.Position;
        town.OpenChart();
        var bare = Approach();
        town.Chart.Townheart.Teleport(start, Quaternion.Identity);
        Assert.Equal((false, true), (dome.IsWorking, dome.Buildable.CanBeDeconstructed(out _)));
        Assert.Contains(BuildableSettings.Current.ErrorNotLinkedToEnergyGridProperties, dome.Alerts());

        StoryManager.StartQuest(Assets.Get<QuestProperties>("the_occupier"), null);
        town.HearOut();
        town.OpenChart();

        Assert.Equal((true, false), (dome.IsWorking, dome.Buildable.CanBeDeconstructed(out _)));
        Assert.InRange(Approach() - bare, 20, 40);

        var turbine = town.Place("wind_turbine", at: (0, 9), finished: true);
        Town.Cable(dome.Buildable, turbine);
        EnergyGrid.Disconnect(dome.Get<EnergyGridBuildableComponent>()!, turbine.Get<EnergyGridBuildableComponent>()!);
        Assert.Empty(dome.Alerts());
        town.SaveAndLoad();
        town.Run(0.1f);
        Assert.Empty(Scenes.FindFirst<OzoneShield>()!.Alerts());
    }

    static ModuleManager Modules(Town town) => town.Buildings("rocket")[0].Get<ModuleManager>()!;

    static Town WithRocket(string[] stages)
    {
        var town = Town.Start(drifters: 1, world: "story_world");
        var store = town.Place("general_store", at: (0, 10), finished: true);
        town.Give("plating 20, rocket_fuel 16, circuits 8, coil 4, glass 4", store);
        StoryManager.StartQuest(Launch, null);
        town.Hear();
        town.Place("laboratory", at: (-11, 0), finished: true);
        town.Place("rocket", at: (12, 0), finished: true);
        town.Run(1);
        foreach (var stage in stages) Assert.True(Modules(town).PlaceModule(Assets.Get<ModuleProperties>(stage)));
        town.Run(5);
        town.Hear();
        return town;
    }

    static void PressLaunch(Town town)
    {
        GameManager.UIManager!.DisplayPanel(town.Buildings("rocket")[0]);
        town.Run(0.5f);
        town.Game.Click("Launch");
    }
}
