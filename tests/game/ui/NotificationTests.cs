using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public class NotificationTests
{
    static NotificationLog Log => Scenes.FindFirst<NotificationLog>(includeInactive: true)!;

    /// <summary>From the top.</summary>
    static List<NotificationLogLine> Lines => Log.GetAllInChildren<NotificationLogLine>();

    static string[] Texts => [.. Lines.Select(line => line.GetInChildren<Label>()!.PlainText)];

    static void Raise(string notice, INotificationObjectOfInterest? target = null) =>
        NotificationHandler.AddNotification(Assets.Get<NotificationProperties>(notice), target);

    static T Bubble<T>(string name) where T : WarningBubble =>
        Scenes.FindAll<T>(includeInactive: true).Single(bubble => bubble.Name == name);

    [Fact]
    public void A_notice_that_is_clicked_on_the_chart_selects_nobody_behind_it()
    {
        using var town = Town.Start();
        town.OpenChart();
        new AgentObjectOfInterest(town.Drifters[0]).NotificationLeftClick();
        Assert.False(Selector.Selection.Exists());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_notice_in_the_log_closes_the_chart_only_for_what_is_seen_in_the_town(bool isAboutDrifter)
    {
        using var town = Town.Start(drifters: 1);
        var drifter = town.Drifters[0];
        town.OpenChart();
        Log.Clear();
        Raise("notice_level_up", isAboutDrifter ? new AgentObjectOfInterest(drifter) : new DayObjectOfInterest(0));
        town.Run(0.1f);
        town.Game.Click(Lines[0]);
        town.Run(1);
        Assert.Equal((!isAboutDrifter, isAboutDrifter), (town.Chart.IsOpen, Selector.ReturnIsSelected(drifter.SceneObject)));
    }

    [Fact]
    public void A_notice_that_the_chart_keeps_from_being_followed_stays()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.ClickOnChart(400, 0);
        town.SetSail();
        Log.Clear();
        Raise("notice_level_up", new AgentObjectOfInterest(town.Drifters[0]));
        town.Run(0.5f);
        town.Game.Click(Lines[0]);
        town.Run(0.5f);
        Assert.True(town.Chart.Townheart.IsMoving);
        Assert.Single(Log.Notifications);
    }

    [Fact]
    public void A_double_click_follows_one_notice_also_beside_an_open_panel()
    {
        using var town = Town.Start(drifters: 3);
        foreach (var drifter in town.Drifters) Raise("notice_level_up", new AgentObjectOfInterest(drifter));
        Selector.Select(town.Drifters[0].SceneObject, ObjectType.Agent, playSelectionSound: false);
        town.Run(0.5f);
        town.Game.Point(Log);
        town.Run(0.5f);
        var place = Lines[0].RectTransform.ScreenRect.Center;
        for (var click = 0; click < 2; click++)
        {
            town.Game.ClickAt(place);
            town.Run(0.2f);
        }
        Assert.Equal(2, Log.Notifications.Count);
        Assert.True(Selector.ReturnIsSelected(town.Drifters[2].SceneObject));
    }

    [Fact]
    public void A_notice_about_a_building_shows_it_from_outside()
    {
        using var town = Town.Start();
        var store = town.Place("general_store", at: (9, 0), finished: true);

        new BuildableObjectOfInterest(store.SceneObject, store.Properties).NotificationLeftClick();
        town.Run(0.1f);

        Assert.InRange((CameraController.MainCamera!.Transform.Position - store.Transform.Position).Length(), 15, 40);
    }

    [Fact]
    public void Hauling_brings_a_level_a_point_and_one_notice_that_selects_the_drifter()
    {
        using var town = Town.Start(drifters: 1, stock: "rope 2");
        var drifter = town.Drifters[0];
        Town.Override(Assets.All<ExpertiseProperties>().Single(), "_drifterBaseExperienceRequirement", 7f);
        var points = drifter.Attributes.SpendablePoints;
        var store = town.Place("crate_stack", at: (7, 0), finished: true);
        town.Game.Step();
        Log.Clear();
        town.Heart.Get<Storage>()!.Filter.RemoveAcceptedItem(Town.Kind("rope"));
        town.RunUntil(() => town.Stock("rope", store), reaches: 2);
        town.Run(2);

        Assert.Equal(points + 1, drifter.Attributes.SpendablePoints);
        Assert.Equal([$"{drifter.Name} has gained a level"], Texts);
        town.Game.Click(Lines[0]);
        Assert.True(Selector.ReturnIsSelected(drifter.SceneObject));
        Assert.False(Log.SceneObject.ActiveSelf);
    }

    [Fact]
    public void A_buildings_notice_takes_the_camera_there()
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("general_store", at: (9, 0), finished: true);
        town.Run(0.1f);
        store.Salvage();
        store.CancelDeconstruction();
        town.Run(0.1f);
        Assert.Equal([$"{store.Name} is finished"], Texts);
        town.Game.Click(Lines[0]);
        town.Run(3);
        Assert.InRange(Vector3.Distance(CameraController.Instance!.Transform.Position.Leveled(), new(9, 0, 0)), 0, 1);
    }

    [Fact]
    public void A_notice_about_a_building_that_the_architect_put_away_leaves_the_view_in_the_town()
    {
        using var town = Town.Start();
        var store = town.Place("general_store", at: (9, 0), finished: true);
        town.Run(0.1f);
        new BuildingHands(town).Rearrange(store, to: null);
        town.Game.Click(Lines.Single(line => $"{line.Data}".Contains(store.Name)));
        town.Run(3);
        Assert.InRange(CameraController.Instance!.Transform.Position.Length(), 0, 20);
    }

    [Theory]
    [InlineData(70, true)]
    [InlineData(700, false)]
    public void A_landmarks_notice_leads_there_while_it_is_within_reach_and_keeps_its_text_in_a_save(float x, bool leadsThere)
    {
        using var town = Town.Start(drifters: 0);
        var place = town.Landmark("ship_wreck", (x, 0));
        var wreck = place.Behaviour();
        for (var i = 0; i < 2; i++) LandmarkNotificationEvent.Completed(wreck, place.Action<LandmarkActionSalvage>());
        town.Run(0.1f);
        town.Game.Click(Lines[0]);
        Assert.False(wreck.IsSelected());
        town.Run(5);
        Assert.Equal((leadsThere, leadsThere), (wreck.IsSelected(), CameraController.Instance!.Transform.Position.X > 30));

        town.SaveAndLoad();
        town.Run(0.1f);
        Assert.Contains(wreck.Name, Assert.Single(Texts));
    }

    [Fact]
    public void A_second_building_for_research_begins_nothing_after_a_load_either()
    {
        using var town = Town.Start();
        town.Place("research_station", at: (9, 0), finished: true);
        town.Run(301);
        town.SaveAndLoad();
        town.Place("research_station", at: (-9, 0), finished: true);
        town.Run(0.1f);
        Assert.DoesNotContain("Research can begin", Texts);
    }

    [Fact]
    public void Notices_are_the_same_after_loading_also_those_whose_subject_is_gone_or_never_was()
    {
        using var town = Town.Start(drifters: 3, content: StockTests.Sawmill);
        var (living, doomed) = (town.Drifters[0], town.Drifters[1]);
        town.Place("sawmill", at: (7, 0), finished: true);
        Raise("notice_level_up", new AgentObjectOfInterest(living));
        Raise("notice_drifter_joined", new DefaultObjectOfInterest(doomed.SceneObject, ObjectType.CommunityMember));
        Raise("notice_boat_abandoned");
        Raise("notice_daily_report", new DayObjectOfInterest(0));
        Assets.Get<ProductionRecipeProperties>("boil").Unlock();
        var doomedName = doomed.Name;
        doomed.KillAgent();
        doomed.SceneObject.Destroy();
        town.Run(0.1f);
        var before = Texts;
        Assert.Contains($"{doomedName} has joined the town", before);
        Assert.Contains("New recipe: Tar", before);

        town.SaveAndLoad();
        town.Run(0.1f);
        Assert.Equal(before, Texts);
    }

    [Theory]
    [InlineData("notice_level_up", 180)]
    [InlineData("notice_boat_abandoned", 300)]
    public void A_notice_stays_for_its_own_time_or_the_logs_longest(string notice, float lifetime)
    {
        using var town = Town.Start(drifters: 0);
        Raise(notice);
        GameManager.TimeManager!.CurrentPlayTime += lifetime - 1;
        town.Game.Step();
        Assert.Single(Lines);
        GameManager.TimeManager.CurrentPlayTime += 2;
        town.Game.Step();
        Assert.Empty(Lines);
    }

    [Fact]
    public void A_sign_keeps_its_place_while_the_pointer_is_among_them()
    {
        using var town = Town.Start(drifters: 2, needs: true, stock: "grilled_fish 10");
        var home = Bubble<HomelessDriftersWarningBubble>("Homeless");
        var thirst = Bubble<VitalsLoweredWarningBubble>("Thirst");
        void SetThirst(float value)
        {
            foreach (var one in town.Drifters) one.Vitals.Thirst.SetValue(value);
            town.Run(0.7f);
        }
        float PlaceOfHome() => MathF.Round(home.Transform.Position.X);
        float HeightOfHome() => MathF.Round(home.Transform.Position.Y);
        Raise("notice_first_boat");
        town.Run(0.5f);
        var first = PlaceOfHome();

        town.Game.Point(home.GetInChildren<Button>()!);
        SetThirst(-10);
        Assert.Equal((true, first), (thirst.SceneObject.ActiveSelf, PlaceOfHome()));
        Assert.True(thirst.Transform.Position.X > first);
        var (height, log) = (HeightOfHome(), Log.Transform.Position.Y);
        var stores = Log.Transform.Parent!.SceneObject.Find("Stores")!;
        stores.SetActive(false);
        town.Run(0.1f);
        Assert.Equal((height, log), (HeightOfHome(), Log.Transform.Position.Y));
        Devices.Post(new MouseMoved(new(700, 400), Vector2.One));
        town.Run(0.1f);
        Assert.True(HeightOfHome() > height);
        var second = PlaceOfHome();
        Assert.True(second > first && second > thirst.Transform.Position.X);

        town.Game.Point(home.GetInChildren<Button>()!);
        SetThirst(90);
        Assert.Equal((false, second), (thirst.SceneObject.ActiveSelf, PlaceOfHome()));
        Devices.Post(new MouseMoved(new(700, 400), Vector2.One));
        town.Run(0.1f);
        Assert.Equal(first, PlaceOfHome());
    }

    [Fact]
    public void The_log_grows_under_the_pointer_with_each_new_line_up_to_five()
    {
        using var town = Town.Start(drifters: 0);
        Raise("notice_first_boat");
        town.Game.Step();
        town.Game.Point(Log);
        Raise("notice_boat_abandoned");
        Assert.Equal(2, LinesShownAfterAWhile());
        Assert.All(Lines, line => Assert.True(line.Interactable));

        Raise("notice_boat_abandoned");
        Assert.Equal(3, LinesShownAfterAWhile());
        for (var i = 0; i < 4; i++) Raise("notice_research_unlocked");
        Assert.Equal(5, LinesShownAfterAWhile());

        town.Game.Click(Lines[0], MouseButton.Right);
        Assert.Equal(6, Lines.Count);
        town.Game.Tap(Key.Escape);
        Assert.Equal(1, LinesShownAfterAWhile());

        float LinesShownAfterAWhile()
        {
            town.Run(0.5f);
            return Log.GetInChildren<ScrollView>()!.RectTransform.Size.Y / Log.GetLineCountHeight(1);
        }
    }

    [Fact]
    public void The_newest_notice_comes_to_the_top_and_no_line_moves_under_the_pointer()
    {
        using var town = Town.Start(drifters: 2);
        var (ada, bo) = (town.Drifters[0], town.Drifters[1]);
        Raise("notice_first_boat");
        Raise("notice_boat_abandoned");
        Raise("notice_level_up", new AgentObjectOfInterest(ada));
        town.Game.Step();
        var before = Texts;
        Assert.Equal($"{ada.Name} has gained a level", before[0]);

        town.Game.Point(Log);
        town.Run(0.5f);
        Raise("notice_level_up", new AgentObjectOfInterest(bo));
        Raise("notice_research_unlocked");
        GameManager.TimeManager!.CurrentPlayTime += 200;
        town.Run(0.5f);
        Assert.Equal(before, Texts[..3]);

        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        var newest = Assets.Get<NotificationProperties>("notice_research_unlocked").LocalizedDescription;
        Assert.Equal([newest, .. before[1..]], Texts);
    }

    [Fact]
    public void Escape_closes_the_window_before_the_log_that_has_opened_under_the_pointer()
    {
        using var town = Town.Start(drifters: 1);
        Raise("notice_first_boat");
        GameManager.UIManager!.DisplayPanel(PanelID.DailyReportPanel);
        town.Run(0.5f);
        town.Game.Point(Log);
        town.Run(0.5f);
        Assert.True(Log.IsOpen);

        town.Game.Tap(Key.Escape);
        town.Run(0.5f);

        Assert.Equal((false, true), (GameManager.UIManager.IsPanelOpen(PanelID.DailyReportPanel), Log.IsOpen));
    }

    [Fact]
    public void A_log_that_was_hidden_while_it_was_open_shows_the_newest_notice_again()
    {
        using var town = Town.Start(drifters: 1);
        Raise("notice_first_boat");
        town.Game.Step();
        town.Game.Point(Log);
        town.Run(0.5f);
        Raise("notice_research_unlocked");
        town.Run(0.5f);
        Log.SceneObject.SetActive(false);
        Log.SceneObject.SetActive(true);
        town.Run(0.5f);
        Assert.Equal(Assets.Get<NotificationProperties>("notice_research_unlocked").LocalizedDescription, Texts[0]);
    }

    [Fact]
    public void A_gamepad_opens_the_log_to_remove_notices_and_goes_on_in_what_one_opens()
    {
        using var town = Town.Start(drifters: 0);
        for (var i = 0; i < 4; i++) Raise("notice_boat_abandoned");
        town.Game.TakeGamepad();
        Open();
        Assert.True(Log.IsOpen);

        Press(PadButton.RightShoulder);
        Assert.Equal((GameSpeed.Zero, true), (GameSpeedManager.GameSpeed, Log.IsOpen));
        Press(PadButton.RightShoulder);
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);
        Press(PadButton.West);
        Assert.Equal(3, Lines.Count);
        Assert.True(GameManager.UIManager!.SceneObject.Find("HUD_Sticky/Status/NotificationsHandler/Stores")!.ActiveSelf);
        Press(PadButton.East);
        Assert.False(Log.IsOpen);
        Raise("notice_boat_abandoned");
        Open();
        Assert.Equal(Lines[0].SceneObject, EventSystem.Current!.Selected);
        Press(PadButton.East);

        Log.Clear();
        foreach (var lesson in new[] { TutorialID.Weight, TutorialID.Energy })
            Raise("notice_lesson", new TutorialObjectOfInterest(lesson));
        Open();
        Press(PadButton.South);
        Assert.True(GameManager.UIManager.TryGetPanel(PanelID.TutorialPanel, out var lessons));
        Assert.True(EventSystem.Current.Selected!.Transform.IsChildOf(lessons.Transform));

        void Press(PadButton button) => town.Game.Tap(button, wait: 0.5f);

        void Open() => PullTrigger(town);
    }

    [Fact]
    public void The_log_shows_the_notice_that_a_gamepad_has_got_to()
    {
        using var town = Town.Start(drifters: 0);
        for (var i = 0; i < 8; i++) Raise("notice_boat_abandoned");
        town.Game.TakeGamepad();
        PullTrigger(town);
        foreach (var button in (PadButton[])[.. Enumerable.Repeat(PadButton.Down, 7), .. Enumerable.Repeat(PadButton.Up, 7)])
        {
            town.Game.Tap(button, wait: 0.3f);
            var line = ((RectTransform)EventSystem.Current!.Selected!.Transform).ScreenRect;
            var view = Log.GetInChildren<ScrollView>()!.RectTransform.ScreenRect.Grow(1);
            Assert.True(view.Contains(line.Min) && view.Contains(line.Max), $"{line} in {view}");
        }
    }

    [Fact]
    public void A_gamepad_is_offered_to_see_what_a_notice_is_about_only_while_that_is_there()
    {
        using var town = Town.Start(drifters: 2);
        town.Float("driftwood 1", (40, 0));
        var buoy = town.Mark((40, 0), size: 0)!;
        town.RunUntil(() => !buoy.Exists());
        Raise("notice_level_up", new AgentObjectOfInterest(town.Drifters[0]));
        town.Game.TakeGamepad();
        PullTrigger(town);
        Assert.Equal(["Show", "Remove"], Hints());
        town.Game.Tap(PadButton.Down, wait: 0.3f);
        Assert.Equal(["Remove"], Hints());

        static string[] Hints() => [.. Scenes.FindAll<CtlmapActionInfoBarAction>()
            .SelectMany(hint => hint.SceneObject.GetAllInChildren<Label>()).Select(label => label.PlainText)
            .Where(text => text is "Show" or "Remove")];
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(1.22f)]
    [InlineData(1.5f)]
    public void No_sign_lies_behind_the_bar_or_the_drawer_however_long_the_quest_is(float interfaceScale)
    {
        var ids = Enumerable.Range(0, 9).ToList();
        var tasks = string.Join(", ", ids.Select(id => $"{{ id: {id}, kind: BuildObjective, buildable: shelter }}"));
        using var town = Town.Start(drifters: 1, stock: "planks 4", content: $"""
            QuestProperties long_quest:
              dialogueTree: d_heavy
              objectives:
                groups: [[{string.Join(", ", ids)}]]
                list: [{tasks}]
            """);
        Settings.Instance!.GraphicsPlayerData.UIScale = interfaceScale;
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        town.Landmark("ship_wreck", (45, 0));
        var ui = GameManager.UIManager!;
        Assert.True(StandBelowTheCard());
        var quest = town.Begin("long_quest");
        StandBelowTheCard();
        ui.DisplayPanel(PanelID.BuildableCreation);
        Assert.Equal(interfaceScale == 1, StandBelowTheCard());
        quest.SetFailed();
        Assert.True(StandBelowTheCard());

        // Else beside it; in either case free of everything else.
        bool StandBelowTheCard()
        {
            town.Run(1);
            var signs = Scenes.FindFirst<SteadyRow>()!.RectTransform.ScreenRect;
            IEnumerable<Transform> boards =
            [
                ui.SceneObject.Find("BottomBar_Game/HUD_BottomBar_Full/Tools")!.Transform,
                .. Scenes.FindAll<BuildableCreation>().Select(drawer => drawer.Board),
                .. Scenes.FindAll<ObjectivesHandler>().Select(card => card.Transform),
            ];
            Assert.All(boards.Cast<RectTransform>(), board => Assert.False(board.ScreenRect.Overlaps(signs), $"{board}"));
            return signs.Min.X < 30;
        }
    }

    [Fact]
    public void The_signs_of_landmarks_are_in_order_as_soon_as_the_chart_closes_though_the_pointer_lies_there()
    {
        using var town = Town.Start(drifters: 0);
        town.LeaveEnergy(5000);
        foreach (var at in new[] { (0, -100), (0, 150), (0, 400), (200, 300) }) town.Landmark("ship_wreck", at);
        town.Run(1);
        var place = Signs()[1].RectTransform.ScreenRect.Center;
        town.OpenChart();
        town.Steer(5, Key.Up);
        Devices.Post(new MouseMoved(place, Vector2.One));
        town.CloseChart();
        var signs = Signs();
        Assert.True(Scenes.FindFirst<SteadyRow>()!.IsHeld);
        Assert.Equal(signs.OrderBy(sign => sign.Distance), signs);
        town.Run(5);
        Assert.Equal(signs, Signs());

        static List<LandmarkNotification> Signs() =>
            [.. Scenes.FindAll<LandmarkNotification>().OrderBy(sign => sign.RectTransform.ScreenRect.Center.X)];
    }

    [Fact]
    public void A_landmarks_sign_shows_the_landmark_and_its_panel_and_no_tooltip_covers_that_until_the_selection_moves()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (45, 0)).Behaviour();
        Raise("notice_first_boat");
        town.Game.TakeGamepad();
        PullTrigger(town);
        town.Game.Tap(PadButton.Up, wait: 0.3f);
        town.Game.Tap(PadButton.South, wait: 2);
        Assert.True(wreck.IsSelected());
        Assert.True(CameraController.Instance!.Transform.Position.IsInRangeXZ(wreck.Landmark!.Transform.Position, 25),
            $"{CameraController.Instance.Transform.Position}");
        Assert.NotNull(EventSystem.Current!.Selected.OrNull()?.GetInParents<LandmarkPanel>());
        Assert.Null(TooltipPanel.Provider);
        town.Game.Tap(PadButton.Right, wait: 1);
        Assert.NotNull(TooltipPanel.Provider);
    }

    [Fact]
    public void A_new_notice_leaves_a_gamepads_selection_where_the_player_took_it()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (45, 0)).Behaviour();
        Raise("notice_first_boat");
        town.Game.TakeGamepad();
        PullTrigger(town);
        town.Game.Tap(PadButton.Up, wait: 0.3f);
        Assert.NotNull(SelectedAfterNews<LandmarkNotification>());
        town.Game.Tap(PadButton.South, wait: 0.5f);
        Assert.True(wreck.IsSelected());
        Assert.NotNull(SelectedAfterNews<LandmarkPanel>());

        PullTrigger(town);
        Assert.NotNull(SelectedAfterNews<NotificationLog>());

        // What the player has gone to, once there is news of the landmark, too.
        T? SelectedAfterNews<T>() where T : Component
        {
            var selected = EventSystem.Current!.Selected;
            Raise("notice_boat_abandoned");
            LandmarkNotificationEvent.Update(wreck, wreck.Actions[0]);
            town.Run(0.5f);
            Assert.Equal(selected, EventSystem.Current.Selected);
            return selected.OrNull()?.GetInParents<T>();
        }
    }

    /// <summary>The presses follow each other as quickly as with somebody who knows the way by heart.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void A_gamepad_gets_to_the_signs_by_way_of_the_notices_whatever_stands_there(bool isNews, bool isWreck)
    {
        using var town = Town.Start(drifters: 0);
        if (isWreck) town.Landmark("ship_wreck", (45, 0));
        if (isNews) Raise("notice_first_boat");
        town.Game.TakeGamepad();
        Devices.Post(new PadAxisEvent(0, PadAxis.RightTrigger, 1));
        town.Run(0.05f);
        foreach (var button in new[] { PadButton.Up, PadButton.South }) town.Game.Tap(button, wait: 0.1f);
        town.Run(0.5f);
        Assert.Equal(isWreck ? [PanelID.LandmarkPanel] : [], GameManager.UIManager!.OpenPanels.Select(open => open.ID));
        Assert.Empty(Scenes.FindAll<DPadMenuBase>());

        foreach (var button in new[] { PadButton.East, PadButton.East, PadButton.Up }) town.Game.Tap(button, wait: 0.5f);
        Assert.Single(Scenes.FindAll<DPadMenuBase>());
    }

    [Fact]
    public void A_gamepad_reads_that_there_are_no_notices_until_one_comes()
    {
        using var town = Town.Start(drifters: 0);
        town.Game.TakeGamepad();
        PullTrigger(town);
        Assert.Equal(["No notices"], Texts);

        Raise("notice_first_boat");
        town.Run(0.5f);
        Assert.Equal([Assets.Get<NotificationProperties>("notice_first_boat").LocalizedDescription], Texts);
        Assert.Equal(Lines[0].SceneObject, EventSystem.Current!.Selected);

        Log.Clear();
        town.Run(0.5f);
        PullTrigger(town);
        town.Game.Tap(PadButton.East, wait: 0.5f);
        Assert.Equal((false, 0), (Log.SceneObject.ActiveSelf, Log.Notifications.Count));
    }

    /// <summary>With a gamepad that opens the log.</summary>
    static void PullTrigger(Town town)
    {
        Devices.Post(new PadAxisEvent(0, PadAxis.RightTrigger, 0));
        town.Run(0.1f);
        Devices.Post(new PadAxisEvent(0, PadAxis.RightTrigger, 1));
        town.Run(0.6f);
    }

    [Fact]
    public void A_bubble_counts_those_affected_and_each_click_shows_the_next()
    {
        using var town = Town.Start(drifters: 3);
        var (bubble, drifters) = (Bubble<HomelessDriftersWarningBubble>("Homeless"), town.Drifters.ToArray());
        town.Run(1);
        Assert.Equal("3", bubble.GetInChildren<Label>()!.Text);
        foreach (var next in (Agent[])[.. drifters, drifters[0]])
        {
            town.Game.Click(bubble.GetInChildren<Button>()!);
            Assert.True(Selector.ReturnIsSelected(next.SceneObject));
        }

        drifters[0].KillAgent();
        drifters[2].KillAgent();
        Assert.Equal(1, bubble.Count);
        Assert.False(bubble.GetInChildren<Label>().Exists());
    }

    [Fact]
    public void A_shelter_that_is_switched_off_leaves_its_people_without_a_roof_also_after_loading()
    {
        using var town = Town.Start(drifters: 2);
        var beds = $"{town.Place("shelter", at: (8, 0), finished: true).Get<House>()!.Properties.Capacity}";
        Assert.Equal((0, beds), Count());
        town.Buildings("shelter")[0].Deactivate();
        Assert.Equal((2, "0"), Count());
        town.SaveAndLoad();
        Assert.Equal((2, "0"), Count());
        town.Buildings("shelter")[0].Activate();
        Assert.Equal((0, beds), Count());

        (int Homeless, string Beds) Count()
        {
            town.Run(0.1f);
            return (Bubble<HomelessDriftersWarningBubble>("Homeless").Count,
                Scenes.FindFirst<PopulationCounter>()!.HousesText.Text);
        }
    }

    [Fact]
    public void A_bubble_that_is_clicked_on_the_chart_shows_the_drifter_in_the_town()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.Game.Click(Bubble<HomelessDriftersWarningBubble>("Homeless").GetInChildren<Button>()!);
        town.Run(1);
        Assert.False(town.Chart.IsOpen);
        Assert.True(Selector.ReturnIsSelected(town.Drifters[0].SceneObject));
    }

    [Fact]
    public void The_thirst_bubble_pulses_for_any_drifter_comes_back_in_its_own_size_and_leads_to_the_thirst()
    {
        using var town = Town.Start(drifters: 2);
        town.PlayAs("relaxed");
        var bubble = Bubble<VitalsLoweredWarningBubble>("Thirst");
        var disc = bubble.GetInChildren<Button>(includeInactive: true)!.Transform;
        Assert.False(bubble.SceneObject.ActiveSelf);

        for (var round = 0; round < 2; round++)
        {
            SetThirstyDays(2);
            town.RunUntil(() => disc.LocalScale.X, reaches: 1, maxSeconds: 1);
            town.RunUntil(() => disc.LocalScale.X > 1.2f, maxSeconds: 2);
            SetThirstyDays(0);
            Assert.False(bubble.SceneObject.ActiveSelf);
            Assert.Equal(1, disc.LocalScale.X);
        }

        SetThirstyDays(1);
        bubble.SelectObjectOfInterest();
        town.Run(0.5f);
        Assert.Equal(AgentPanelTab.Thirst, Scenes.FindFirst<AgentPanel>()!.CurrentTab);

        void SetThirstyDays(int days)
        {
            new VitalsPersistentData(town.Drifters[0].Vitals) { ThirstAmount = days }.Restore(town.Drifters[0].Vitals);
            GameEventDispatcher.Dispatch(GameEventType.VitalsUpdated);
        }
    }
}
