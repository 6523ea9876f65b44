using WrackleGame;

namespace Wrackle.Tests;

public sealed class AchievementTests
{
    static TimeManager Time => GameManager.TimeManager!;

    /// <summary>The name on the pop-up; empty while there is none.</summary>
    static string Shown => Scenes.FindAll<AchievementPanel>().SelectMany(panel => panel.GetAllInChildren<Label>())
        .SingleOrDefault(label => label.Name == "Title").OrNull()?.Text ?? "";

    static AchievementBase Get(string id) => Assets.Get<AchievementBase>(id);

    static bool Has(string id) => Session.Profile!.IsAchievementUnlocked(Get(id));

    static void Rescue(Town town) => AgentEvent.Dispatch(GameEventType.AgentRescue, town.Drifters[0]);

    static Bird Gull(Town town) => BirdDescriptor.CreateInstance(ActorType.Seagull)!.Spawn<Bird>(town.Community, new(20, 5, 0));

    static void Repeat(int times, Action action)
    {
        for (var i = 0; i < times; i++) action();
    }

    static void Make(string item, int count) =>
        Repeat(count, () => ItemEvent.Dispatch(GameEventType.ProducerItemProduced, new Item(Town.Kind(item))));

    static void Eat(Town town, string item, int count) =>
        Repeat(count, () => AgentItemPropertiesEvent.Dispatch(GameEventType.AgentAteFood, town.Drifters[0], Town.Kind(item)));

    [Fact]
    public void The_game_has_each_achievement_once_and_each_has_its_own_picture()
    {
        using var town = Town.Start();
        var all = GameManager.StatsAndAchievementsManager!.Achievements;
        Assert.Equal(Enum.GetValues<AchievementId>().Skip(1), all.Select(one => one.Id).Order());
        Assert.Distinct(all.Select(one => one.Icon));
    }

    [Fact]
    public void The_first_rescue_is_announced_once_and_is_in_the_players_file()
    {
        using var town = Town.Start(drifters: 1);
        var raft = town.Landmark("castaway_raft", (35, 0));
        town.Tick(raft, raft.Action<LandmarkActionRescue>().Rescueables[0]);
        town.RunUntil(() => town.Drifters.Count, reaches: 2, 200);
        Assert.Equal("Budge Up", Shown);

        var file = Directory.GetFiles(App.DataFolder, "statistics.wvt", SearchOption.AllDirectories).Single();
        Assert.True(PlayerStatistics.TryRead(new(file, true, File.ReadAllBytes(file)), out var stored));
        Assert.Equal([AchievementId.Rescue_Drifter], stored.Achievements.Unlocked);
        town.SaveAndLoad();
        Rescue(town);
        Assert.Equal(("", true), (Shown, Get("budge_up").ItIsAchieved));
    }

    [Fact]
    public void Pop_ups_take_turns_in_a_stopped_game_quests_first_and_a_click_cuts_one_short()
    {
        using var town = Town.Start();
        GameSpeedManager.ToggleGameSpeedZero();
        foreach (var id in (string[])["parish", "express", "handy"]) Session.Profile!.UnlockAchievement(Get(id));
        Assert.Equal("Parish", Shown);
        town.Run(7);
        Assert.Equal("Express", Shown);

        var quest = Assets.Get<QuestProperties>("launch");
        Town.Override(quest, "_questTitle", new TermRef("ItemType_Food"));
        Scenes.FindFirst<AchievementPanel>()!.OnPointerClick(null!);
        GameManager.UIManager!.DisplayPanel(new Quest(quest));
        town.Run(1);
        Assert.Equal("Food", Shown);
        town.Run(4);
        Assert.Equal("Handy", Shown);
        town.Run(7);
        Assert.Equal("", Shown);
    }

    [Fact]
    public void A_pop_up_waits_for_windows_for_the_storys_scenes_and_for_the_tool_in_hand_and_takes_none_of_their_clicks()
    {
        using var town = Town.Start(stock: "driftwood 30");
        var ui = GameManager.UIManager!;
        Session.Profile!.UnlockAchievement(Get("parish"));
        town.Run(1);
        var popUp = Scenes.FindFirst<AchievementPanel>()!;
        (Action Begin, Action End)[] others =
        [
            (() => ui.DisplayPanel(PanelID.GameMenu), () => ui.ClosePanel(PanelID.GameMenu)),
            (() =>
            {
                ui.DisplayPanel(PanelID.SurvivalGuide);
                Session.Profile!.UnlockAchievement(Get("express"));
            }, () => ui.ClosePanel(PanelID.SurvivalGuide)),
            (() => ui.SetGameInputsBlockerActive(true), () => ui.SetGameInputsBlockerActive(false)),
            (() => Assets.Get<PlaceableProperties>("crate_stack").ActivateCursor((_, _) => { }),
                () => GameManager.CursorManager!.Deactivate(cancelled: true)),
        ];
        foreach (var (begin, end) in others)
        {
            begin();
            town.Run(10);
            Assert.False(IsInFront());
            end();
            town.Run(1);
            Assert.True(IsInFront());
        }

        bool IsInFront()
        {
            List<PointerHit> hits = [];
            EventSystem.Current!.RaycastAll(popUp.RectTransform.ScreenRect.Center, hits);
            return hits is [{ Object: { } front }, ..] && front.Transform.IsChildOf(popUp.Transform);
        }
    }

    /// <summary>Each deed is done to a measure: one short of what is asked, or just enough.</summary>
    static readonly Dictionary<string, Action<Town, int>> Deeds = new()
    {
        ["well_salted"] = (_, lack) => Repeat(50 - lack, Time.NextDay),
        ["feeding_time"] = (_, lack) => EndDay(() => Make("fish_feed", 24 - lack)),
        ["labels_come_off"] = (town, lack) => EndDay(() =>
        {
            Eat(town, "tinned_food", 19 - lack);
            ItemEvent.Dispatch(GameEventType.ProducerItemConsumed, new Item(Town.Kind("tinned_food")));
        }),
        ["three_stars"] = (_, lack) =>
        {
            Repeat(2, () => EndDay(() => Make("chowder", 20)));
            Make("tinned_food", 5);
            Make("chowder", 10);
            EndDay(() => Make("harbour_pie", 10 - lack));
        },
        ["gerald_lives"] = (town, lack) =>
        {
            EndDay(() => Eat(town, "salt_fish", 1));
            Repeat(lack, Time.NextDay);
            Repeat(3 - lack, () => EndDay(() => Eat(town, "tomato", 1)));
        },
        ["sole_occupier"] = (town, lack) =>
        {
            EndDay(() => Rescue(town));
            Repeat(5 - lack, Time.NextDay);
        },
        ["dry_socks"] = (_, lack) => BuildableEvent.Dispatch(GameEventType.BuildableBuilt,
            Assets.Get<BuildableProperties>(lack > 0 ? "fishing_boat" : "SalvagingBoat")),
        ["out_of_ideas"] = (_, lack) =>
        {
            foreach (var node in GameSettings.Instance!.TechTree.Nodes.SkipLast(lack)) node.Unlock();
            GameEvent.Dispatch(GameEventType.ResearchFinished);
        },
        ["air_mail"] = (_, lack) => new QuestEvent(GameEventType.QuestCompleted,
            new(Assets.Get<QuestProperties>(lack > 0 ? "first_signal" : "launch"))).Dispatch(),
        ["local_round"] = (town, lack) => SailEast(town, 5001 - 2 * lack),
        ["express"] = (town, lack) =>
        {
            Repeat(11 + 2 * lack, Time.NextDay);
            SailEast(town, 15001);
        },
        ["needs_salt"] = (_, lack) => AgentEvent.Dispatch(GameEventType.AgentRescue,
            Assets.Get<AgentProfile>(lack > 0 ? "tom" : "dolores").GetDescriptor()),
        ["door_to_door"] = (town, lack) => EndDay(() =>
        {
            for (var i = lack; i < 3; i++)
            {
                var wreck = town.Landmark("ship_wreck", (90, 60 * i - 60));
                var salvage = wreck.Action<LandmarkActionSalvage>();
                salvage.Categories.Clear();
                LandmarkNotificationEvent.Idle(wreck.Behaviour(), salvage);
                LandmarkNotificationEvent.Completed(wreck.Behaviour(), salvage);
            }
        }),
        ["mustnt_grumble"] = (town, lack) =>
        {
            Town.Override(Get("mustnt_grumble"), "_drifterCount", 1);
            var mood = new MoraleCategory { Id = lack > 0 ? MoraleCategoryId.Happy : MoraleCategoryId.Ecstatic };
            Town.Override(town.Drifters[0].Morale, "<CurrentMoraleCategory>k__BackingField", mood);
            GameEvent.Dispatch(GameEventType.AgentMoraleUpdate);
        },
        ["hats_advised"] = (town, lack) => Repeat(6 - lack, () => BirdEvent.Dispatch(GameEventType.BirdRescue, Gull(town))),
        ["outvoted"] = (town, lack) =>
        {
            town.Drifters[0].SetHouse(town.Place("shelter", (-7, 0), finished: true).Get<House>());
            town.Place("bird_house", (7, 0), finished: true);
            Repeat(2 - lack, () => Gull(town));
            town.RunUntil(() => town.Community.Birds.TrueForAll(gull => gull.BirdHouse.Exists()));
        },
        ["parish"] = (town, lack) =>
        {
            Town.Override(Get("parish"), "_requirement", 1 + lack);
            Rescue(town);
        },
        ["indoors"] = (town, lack) =>
        {
            Town.Override(Get("indoors"), "_requirement", 0);
            town.Drifters[0].SetHouse(town.Beside(lack > 0 ? "shelter" : "house").Get<House>());
        },
        ["excess_postage"] = (town, lack) =>
        {
            Town.Override(Get("excess_postage"), "_requirement", (int)Engine.TownWeight + 1 + 1000 * lack);
            town.Beside("workshop");
        },
        ["going_nowhere_fast"] = (town, lack) =>
        {
            var capstan = town.Heart.Get<EnergyManualProducer>()!;
            Town.Override(Get("going_nowhere_fast"), "_requirement", capstan.RechargeSpeed * (0.4f + 2 * lack));
            town.HeartGrid.RequestStorageEnergy(4000);
            town.RunUntil(() => capstan.IsGenerating);
            Repeat(5, () => AchievementEvent.Dispatch(GameEventType.ManualPowerGenerationStarted, capstan));
        },
        ["handy"] = (town, lack) =>
        {
            var skills = town.Drifters[0].Attributes;
            foreach (var type in Enum.GetValues<DrifterAttributes.AttributeType>().Skip(1).Take(8))
                skills.AddExpertise(type,
                    2 - (type == DrifterAttributes.AttributeType.Fishing ? lack : 0) - skills.ReturnExpertise(type));
            new AttributeEvent(GameEventType.AgentAttributeLeveled, DrifterAttributes.AttributeType.Cooking, town.Drifters[0])
                .Dispatch();
        },
        ["bath_night"] = (town, lack) =>
        {
            Town.Override(Get("bath_night"), "_count", 2);
            Town.Override(Get("bath_night"), "_evaluateStepSize", 1);
            var homes = new[] { town.Place("house", (9, 0), finished: true), town.Place("house", (-9, 0), finished: true) };
            foreach (var home in homes.Skip(lack))
                home.Get<ModuleManager>()!.ActivateModule(Assets.Get<ModuleProperties>("wash_tub"));
        },
    };

    public static TheoryData<string, bool> Attempts()
    {
        var attempts = new TheoryData<string, bool>();
        foreach (var id in Deeds.Keys)
        {
            attempts.Add(id, false);
            attempts.Add(id, true);
        }
        return attempts;
    }

    static void EndDay(Action deed)
    {
        deed();
        Time.NextDay();
    }

    static void SailEast(Town town, float distance)
    {
        GameManager.WorldManager!.World!.StartX -= distance;
        town.Shift(0);
    }

    [Theory]
    [MemberData(nameof(Attempts))]
    public void A_deed_unlocks_its_achievement_and_nearly_doing_it_does_not(string id, bool isEnough)
    {
        using var town = Town.Start(drifters: 1, researched: id != "out_of_ideas");
        Deeds[id](town, isEnough ? 0 : 1);
        town.Run(0.5f);
        Assert.Equal(isEnough, Has(id));
    }

    [Fact]
    public void In_a_sea_without_a_story_everything_is_what_can_be_researched_there()
    {
        using var town = Town.Start(researched: false, world: "classic_world");
        foreach (var node in GameSettings.Instance!.TechTree.Nodes.Where(node => !node.IsOutOfReach()).ToList())
        {
            Assert.False(Has("out_of_ideas"));
            node.Unlock();
            GameEvent.Dispatch(GameEventType.ResearchFinished);
        }
        Assert.True(Has("out_of_ideas"));
    }

    [Fact]
    public void Liking_a_craft_is_not_enough_for_whistling_but_working_at_it_is()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 20, planks 20, rope 10", needs: true);
        Town.Override(Get("whistling"), "_requirement", 1);
        var roofer = (Agent)AgentDescriptor.CreateInstance(Assets.Get<DrifterAttributesEffect>("roofer"))
            .Spawn(Community.ReturnRandomCommunity()!, town.Drifters[0].Transform.Position);
        roofer.Navigator.PlaceAt(new(12, 0, 12));
        roofer.Rescue(null, null);
        town.Drifters[0].Vitals.KillAgent();
        Assert.False(Has("whistling"));

        town.Place("shelter", at: (8, 0));
        town.RunUntil(() => Has("whistling"));
    }

    [Fact]
    public void Seven_treadwheels_with_a_crew_to_tread_them_go_nowhere_fast()
    {
        using var town = Town.Start(drifters: 8);
        var wheels = Enumerable.Range(0, 7).Select(i => town.Place("treadwheel", at: (7 + 4 * i, 0), finished: true));
        Town.Cable([town.Heart, .. wheels]);
        town.HeartGrid.RequestStorageEnergy(5000);
        town.RunUntil(() => Has("going_nowhere_fast"));
    }

    [Fact]
    public void The_way_east_is_measured_from_the_start_also_after_a_load()
    {
        using var town = Town.Start(world: "story_world");
        town.Shift(100);
        town.SaveAndLoad();
        Assert.Equal(100, GameManager.WorldManager!.World!.DistanceEast, 0.01f);
    }

    [Fact]
    public void Who_sails_far_enough_in_time_neednt_close_the_chart_for_it()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        GameManager.WorldManager!.World!.StartX -= 15100;
        town.Steer(1, Key.Up);
        Assert.True(town.Chart.IsOpen && Has("express"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_end_grants_the_delivery_and_without_a_death_in_any_sitting_the_full_count(bool hasDied)
    {
        using var town = Town.Start();
        if (hasDied) town.Drifters[0].KillAgent();
        Time.NextDay();
        town.SaveAndLoad();
        Assert.False(Has("counted_twice"));

        Assets.Get<Template>("game_finished_achievements").Root.Instantiate().Get<GameFinishedAchievements>()!.Trigger();
        Assert.Equal((true, !hasDied), (Has("delivered"), Has("counted_twice")));

        var cards = Assets.Get<Template>("ending_achievements").Root.Instantiate();
        town.Run(0.1f);
        Assert.Equal(hasDied ? ["Delivered"] : ["Delivered", "Counted Twice"],
            cards.GetAllInChildren<Label>().Where(label => label.Name == "Title").Select(label => label.Text));
    }

    [Theory]
    [InlineData(AchievementProgress.Type.xOffY, 12, "10 / 10")]
    [InlineData(AchievementProgress.Type.xOffY, -3, "0 / 10")]
    [InlineData(AchievementProgress.Type.Percentage, 5, "50")]
    public void Progress_stays_within_its_target(AchievementProgress.Type type, int current, string text)
    {
        var progress = new AchievementProgress(type, 10);
        progress.SetCurrent(current);
        Assert.Equal((text, current >= 10), (progress.ToString(), progress.IsCompleted));
    }
}
