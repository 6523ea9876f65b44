using WrackleGame;
using static Wrackle.Tests.BuildingHands;

namespace Wrackle.Tests;

public sealed class ArchitectTests : IDisposable
{
    const float Roof = 4;

    readonly Town _town = Town.Start(drifters: 1);
    readonly BuildingHands _hands;

    public ArchitectTests() => _hands = new(_town);

    public void Dispose() => _town.Dispose();

    static ArchitectBottomBar Bar => Scenes.FindAll<ArchitectBottomBar>(includeInactive: true).Single();

    static StoredBuildingsWarningBubble Reminder =>
        Scenes.FindAll<StoredBuildingsWarningBubble>(includeInactive: true).Single();

    static bool IsInMode =>
        Tool is MoveBuildableCursorProperties && GameManager.UIManager!.IsPanelOpen(PanelID.ArchitectBottomBar);

    Buildable Wheel => _town.Buildings("treadwheel")[0];

    [Theory]
    [InlineData("stored")]
    [InlineData("switched off")]
    [InlineData("taken down")]
    public void A_log_in_a_skiff_that_a_boiler_no_longer_wants_goes_to_the_stores_and_the_skiff_sails_again(string boilerIs)
    {
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        var skiff = _town.Boat();
        skiff.Buildable.Inventory.AddItem(new(Town.Kind("driftwood")), SubInventoryType.Storage);
        var boiler = _town.Producer("salt_boiler");
        boiler.Order("boil_salt", 1);
        _town.RunUntil(() => boiler.ImportProject!.Assignments.Count, reaches: 1);
        var hauler = boiler.ImportProject!.Assignments[0];
        if (boilerIs == "stored") _hands.Rearrange(boiler.Buildable, to: null);
        else if (boilerIs == "switched off") boiler.Buildable.Deactivate();
        else boiler.Buildable.Salvage();
        hauler.Stop(ProjectFlags.Cancelled);
        _town.RunUntil(() => skiff.TownMooringPoint!.ReturnHasAvailableBoat(skiff.Type));
        _town.RunUntil(() => _town.Stock("driftwood", _town.Heart), reaches: 1);
    }

    [Fact]
    public void A_building_moved_from_under_its_worker_loses_its_cables_and_works_in_its_new_place()
    {
        var wheel = _town.Place("treadwheel", (7, 0), finished: true).Get<EnergyManualProducer>()!;
        _town.Heart.Get<EnergyManualProducer>()!.Deactivate();
        Town.Cable(wheel, _town.Heart);
        _town.HeartGrid.RequestStorageEnergy(4000);
        _town.RunUntil(() => wheel.IsGenerating);

        Open();
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        _hands.Click(7, 0, Roof);
        _hands.Click(40, 0);
        Bar.Apply();
        Answer(true);
        _hands.Click(-7, 0);
        Apply();
        Assert.Equal((false, GameSpeed.One, Overlays.Type.None), (IsInMode, GameSpeedManager.GameSpeed, Overlays.OverlayType));
        Assert.False(wheel.Connector!.HasConnections());
        Assert.Equal("no_cable", Wheel.Alerts()[0].Name);
        var bounds = _town.Community.ReturnBounds();
        Assert.True(bounds is { X: < -7, Max.X: < 7 }, $"The fog leaves {bounds} in sight.");

        Town.Cable(wheel, _town.Heart);
        _town.RunUntil(() => wheel.IsGenerating);
        _town.Run(3);
        AssertAt(-7, 0, Wheel.Transform.Position);
        Assert.True(wheel.GeneratingAgent!.Transform.Position.IsInRangeXZ(new(-7, 0, 0), 2));
    }

    [Fact]
    public void A_gamepad_moves_a_building_with_the_crosshair()
    {
        _town.Place("treadwheel", (7, 0), finished: true);
        var player = new PadInHand(_town.Game);
        Open();
        player.Select(new(7, Roof, 0));
        player.Select(new(-7, 0, 0));
        // The crosshair rests on it still.
        player.Tap(PadButton.Start);
        Assert.Equal((true, 0), (UIManager.IsPaused, ArchitectBottomBar.StoredBuildableCount));
        player.Tap(PadButton.Start);
        player.Tap(PadButton.North);
        Assert.False(IsInMode);
        AssertAt(-7, 0, Wheel.Transform.Position);
    }

    [Fact]
    public void With_fingers_Build_opens_the_store_and_the_mode_goes_on()
    {
        _town.Place("treadwheel", (7, 0), finished: true);
        var player = new Fingers(_town.Game);
        Open();
        player.UseTool(new(7, Roof, 0));
        var build = WrackleMobileControls.Instance!.Controls.Single(control => control.Id == "build");
        Assert.False(build.IsActiveAndEnabled, "It would open an empty store");
        player.PutToolAway();
        player.Tap("build");
        Assert.Equal((true, true), (IsInMode, GameManager.UIManager!.IsPanelOpen(PanelID.ArchitectBuildableCreation)));
    }

    [Fact]
    public void The_mode_does_not_begin_in_a_pause_whose_end_would_set_time_going()
    {
        GameManager.UIManager!.OpenGameMenu();
        GameManager.UIManager.DisplayPanel(PanelID.ArchitectBottomBar);
        _town.Run(0.3f);
        Assert.Equal((false, GameSpeed.Paused), (IsInMode, GameSpeedManager.GameSpeed));
    }

    [Fact]
    public void What_holds_others_stays_and_they_flash_and_get_their_own_colour_back()
    {
        _town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true);
        var held = _town.Place("crate_stack", (3, 11), finished: true);
        var look = held.SpawnedVisual.Add<MeshRenderer>();
        var own = look.Tint = new(0.2f, 0.4f, 0.6f, 1);
        Open();
        _hands.Point(0, -20);
        Assert.False(Tool!.Interact.VisibleInCtlmapActionInfoBar());
        _hands.Click(0, 7, 0.6f);
        Assert.True(Tool!.Interact.VisibleInCtlmapActionInfoBar());
        Assert.Equal(new(1, 0, 0, 1), look.Tint);
        Assert.False(((MoveBuildableCursorProperties)Tool!).IsCarrying);
        _town.Run(2);
        Assert.Equal(own, look.Tint);

        _hands.Click(0, 7, 0.6f);
        Apply();
        Assert.Equal(own, look.Tint);
    }

    [Fact]
    public void A_building_site_stays_and_says_why()
    {
        _town.Give("driftwood 6");
        _town.Run(0.1f);
        _town.Place("crate_stack", (7, 0));
        Open();
        _hands.Click(7, 0, 0.6f);
        var tool = (MoveBuildableCursorProperties)Tool!;
        Assert.Equal((false, "This is still being worked on. It can be moved once that is done."),
            (tool.IsCarrying, tool.GetTooltip(null!)));
    }

    [Fact]
    public void Beds_that_are_being_sown_and_the_heart_dont_ask_for_the_rest_of_the_town_to_be_moved()
    {
        _town.Place("crate_stack", (0, 7), finished: true);
        var beds = _town.Place("field", (8, 0), finished: true).Get<DecorationSlots>()!;
        _town.Give("potato_seed 1");
        beds.AddDecoration(Assets.Get<DecorationProperties>("potato_plant"), default, 0, new[] { 0 });
        _town.Run(0.2f);
        Open();
        _hands.Click(8, 0, 0.5f);
        Assert.Equal(Texts.Get("Architect_Unfinished"), Refusal());
        _hands.Click(0, 0, 0.6f);
        Assert.Equal(Texts.Get("Architect_Heart"), Refusal());

        static string Refusal() => ((MoveBuildableCursorProperties)Tool!).GetTooltip(null!);
    }

    [Fact]
    public void Who_clicks_on_a_boat_is_told_that_it_goes_along_with_its_berth()
    {
        var boat = _town.Boat("SalvagingBoat", finished: true).Transform;
        Open();
        _hands.Click(boat.Position.X, boat.Position.Z, 0.6f);
        _town.Run(0.1f);
        Assert.Equal(Texts.Get("Architect_Boat"), TooltipPanel.FormatTooltip(TooltipPanel.Provider));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_switched_off_is_put_down_switched_off(bool savedMeanwhile)
    {
        _town.Place("treadwheel", (7, 0), finished: true).Deactivate();
        Open();
        _hands.Click(7, 0, Roof);
        if (savedMeanwhile)
        {
            _hands.LetTimeRun();
            _town.SaveAndLoad();
            Open();
            TakeStored();
        }
        _hands.Click(-7, 0);
        Apply();
        Assert.Equal((false, false), (SingleConstructionPreviewStrategy.IsParked(Wheel), Wheel.IsActive));
    }

    [Fact]
    public void Apply_asks_while_a_building_is_stored_and_reverting_returns_to_the_start_of_this_visit()
    {
        _town.Place("treadwheel", (7, 0), finished: true);
        Open();
        _hands.Click(7, 0, Roof);
        _hands.Click(-7, 0);
        _hands.LetTimeRun(GameSpeed.Two);
        _town.Run(0.2f);
        Assert.Equal((false, GameSpeed.Two), (IsInMode, GameSpeedManager.GameSpeed));

        Open();
        _hands.Point(-7, 0, Roof);
        _hands.Press(MouseButton.Right);
        Apply();
        Answer(false);
        Assert.True(IsInMode);
        Apply();
        Answer(true);
        _town.RunUntil(() => !LoadingScreen.IsShown);
        AssertAt(-7, 0, Wheel.Transform.Position);
        Assert.Equal((false, 0), (IsInMode, ArchitectBottomBar.StoredBuildableCount));
    }

    [Fact]
    public void A_plan_that_was_left_goes_on_after_the_load_and_can_still_be_reverted()
    {
        _town.Place("treadwheel", (7, 0), finished: true);
        Open();
        _hands.Point(7, 0, Roof);
        _hands.Press(MouseButton.Right);

        _town.SaveAndLoad();
        _town.Run(0.2f);
        Assert.Equal((true, 1, GameSpeed.Zero),
            (IsInMode, ArchitectBottomBar.StoredBuildableCount, GameSpeedManager.GameSpeed));

        Bar.Revert();
        Answer(true);
        _town.RunUntil(() => !LoadingScreen.IsShown);
        _town.Run(0.2f);
        AssertAt(7, 0, Wheel.Transform.Position);
        Assert.Equal((false, 0, GameSpeed.One),
            (IsInMode, ArchitectBottomBar.StoredBuildableCount, GameSpeedManager.GameSpeed));
    }

    [Fact]
    public void Escape_stores_only_what_is_carried_and_else_opens_the_menu()
    {
        _town.Place("treadwheel", (7, 0), finished: true);
        Open();
        _hands.Click(7, 0, Roof);
        Escape();
        _town.Run(0.3f);
        Assert.Equal((1, false), (ArchitectBottomBar.StoredBuildableCount, GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu)));
        Escape();
        _town.Run(0.3f);
        Assert.True(GameManager.UIManager.IsPanelOpen(PanelID.GameMenu));
        Escape();
        _town.Run(0.3f);
        Assert.Equal((true, 1), (IsInMode, ArchitectBottomBar.StoredBuildableCount));
    }

    [Fact]
    public void A_speed_ends_the_mode_also_when_time_stood_still_before_and_a_stored_building_survives_a_save()
    {
        _town.Give("planks 3", _town.Place("crate_stack", (7, 0), finished: true));
        GameSpeedManager.ToggleGameSpeedZero();
        Open();
        _hands.Click(7, 0, Roof);
        _hands.LetTimeRun();
        _town.Run(5);
        Assert.Equal((false, 1), (IsInMode, Reminder.Count));

        _town.SaveAndLoad();
        _town.Run(0.3f);
        Reminder.SelectObjectOfInterest();
        _town.Run(0.3f);
        TakeStored();
        _hands.Click(-7, 0);
        Apply();
        Assert.Equal(0, Reminder.Count);
        var crates = Assert.Single(_town.Buildings("crate_stack"));
        Assert.Equal((false, 3), (IsInMode, _town.Stock("planks", crates)));
        Assert.True(crates.Transform.Position.X < -5);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Time_asks_before_it_runs_over_an_unfinished_plan_whose_way_back_stays_open(bool stoodStillBefore)
    {
        _town.Place("treadwheel", (7, 0), finished: true);
        _town.Place("crate_stack", (0, 7), finished: true);
        if (stoodStillBefore) GameSpeedManager.ToggleGameSpeedZero();
        Open();
        _hands.Click(7, 0, Roof);
        _hands.Click(-7, 0);
        _hands.Click(0, 7, 0.6f);
        _town.Game.Tap(Key.Space);
        _town.Run(0.3f);
        Assert.StartsWith("Not put down yet: Crate raft.\n",
            Scenes.FindFirst<DialogPanel>()!.GetAllInChildren<Label>().Single(label => label.Name == "Message").PlainText);
        Answer(false);
        Assert.Equal((true, GameSpeed.Zero), (IsInMode, GameSpeedManager.GameSpeed));
        Assert.True(((MoveBuildableCursorProperties)Tool!).IsCarrying);

        Bar.Revert();
        Answer(true);
        _town.RunUntil(() => !LoadingScreen.IsShown);
        AssertAt(7, 0, Wheel.Transform.Position);
        Assert.Equal((false, 0), (IsInMode, ArchitectBottomBar.StoredBuildableCount));
    }

    [Fact]
    public void A_walkway_is_laid_anew_for_nothing_and_is_kept_while_the_town_cannot_take_it()
    {
        _town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true);
        Open();
        _hands.Click(0, 7, 0.6f);
        Assert.Empty(_town.Community.WalkwaySegments);
        _hands.Click(0, -5);
        Town.Override(Town.Definition("pontoon"), "_weight", 5000f);
        _hands.Click(0, -12);
        Assert.False(Assets.Get<LineConstructionPreviewStrategy>("carry_walkway").MoveBuildable());

        Town.Override(Town.Definition("pontoon"), "_weight", 2f);
        _hands.Click(0, -12);
        Apply();
        Assert.False(IsInMode);
        Assert.False(Assert.Single(_town.Community.WalkwaySegments).Buildable.IsInConstruction());
    }

    [Theory]
    [InlineData("crate_stack")]
    [InlineData("walkway_6")]
    [InlineData("deck_pole")]
    public void A_save_has_what_is_in_the_hand_in_the_store_and_leaves_it_in_the_hand(string kind)
    {
        IConstructible NewestOf(string kind) => kind == "deck_pole"
            ? Scenes.FindAll<Decoration>().Single()
            : _town.Buildings(kind).Single();
        if (kind == "crate_stack") _town.Place(kind, (0, 6), finished: true);
        else
        {
            var walkway = _town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true);
            if (kind == "deck_pole") Town.Pole(walkway.EndHookable!.Buildable);
            walkway.EndHookable!.Buildable.Name = "Land's End";
        }
        switch (NewestOf(kind))
        {
            case Buildable building: building.Name = "Old Faithful"; break;
            case Decoration mast: mast.Name = "Old Faithful"; break;
        }
        Open();
        if (kind == "deck_pole") _hands.Click(0, 11, 2);
        else _hands.Click(0, 6, 0.6f);
        var save = _town.Save();
        Assert.True(((MoveBuildableCursorProperties)Tool!).IsCarrying);

        _town.Load(save);
        Assert.Equal(1, ArchitectBottomBar.StoredBuildableCount);
        Open();
        TakeStored();
        if (kind == "deck_pole") _hands.Click(0, 11);
        else _hands.Click(0, -6);
        if (kind == "walkway_6") _hands.Click(0, -12);
        Assert.Equal("Old Faithful", NewestOf(kind).Name);
        if (kind != "crate_stack") Assert.Equal("Land's End", _town.Buildings("pontoon").Single().Name);
    }

    [Fact]
    public void What_is_in_the_store_is_no_part_of_the_town()
    {
        _town.Place("shelter", (8, 0), finished: true);
        _town.Place("radio_station", (0, 8), finished: true);
        var home = _town.Place("shelter", (-8, 0), finished: true);
        Open();
        foreach (var (x, z) in new[] { (8, 0), (0, 8) })
        {
            _hands.Point(x, z, 1);
            _hands.Press(MouseButton.Right);
        }
        ((MoveBuildableCursorProperties)Tool!).End(cancelled: true);
        Assert.Equal("3", Scenes.FindAll<PopulationCounter>().Single().HousesText.Text);
        Assert.False(GameManager.RadioMessagesManager.HasRadioStation());

        Selector.Select(home.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        _town.Run(0.3f);
        _town.Game.Click(Scenes.FindAll<AnimatedToggle>().Single(tab => tab.Name == "Others"));
        _town.Run(0.3f);
        Assert.True(Assert.Single(Scenes.FindAll<BuildableOverviewListItem>()).IsCurrent);
    }

    [Fact]
    public void A_stored_pole_does_not_hold_up_the_plan_and_comes_down_on_another_pontoon()
    {
        var pole = Town.Pole(_town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true).EndHookable!.Buildable);
        var other = _town.Walkway(_town.Heart, (5, 0), (11, 0), finished: true).EndHookable!.Get<DecorationSlots>()!;
        Town.Cable(pole, _town.Heart);
        Open();
        _hands.Point(0, 11, 2);
        _hands.Press(MouseButton.Right);
        Apply();
        Assert.Equal((false, 1, 1), (IsInMode, _town.HeartGrid.Links.Count, Reminder.Count));
        Assert.True(Reminder.SceneObject.ActiveInHierarchy);

        Open();
        TakeStored();
        _hands.Click(12, 0);
        Assert.False(Assert.Single(other.Decorations).IsInConstruction());
        Apply();
        Assert.Equal((0, false), (ArchitectBottomBar.StoredBuildableCount, Reminder.SceneObject.ActiveInHierarchy));
    }

    [Fact]
    public void The_click_that_answers_a_question_lifts_nothing_beneath_it()
    {
        _town.Place("treadwheel", (7, 0), finished: true);
        Open();
        _hands.Point(7, 0, Roof);
        Bar.Revert();
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        _town.Game.Step();
        PopUpDialog.Instance!.AnswerDialog(false);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        _town.Game.Step();
        Assert.False(((MoveBuildableCursorProperties)Tool!).IsCarrying);
    }

    [Fact]
    public void A_store_that_is_moved_under_its_haulers_still_feeds_the_site()
    {
        _town.Give("planks 8, rope 3", _town.Place("crate_stack", (7, 0), finished: true));
        var site = _town.Place("treadwheel", (0, -6));
        _town.RunUntil(() => _town.Drifters[0].Assignment is not null && _town.Drifters[0].Transform.Position.X > 4);
        Open();
        _hands.Click(7, 0, Roof);
        _hands.Click(-7, 0);
        Apply();
        _town.RunUntil(() => !site.IsInConstruction(), 300);
    }

    [Fact]
    public void A_site_waits_for_goods_in_a_stored_building_until_that_is_put_down()
    {
        _town.Give("planks 8, rope 3", _town.Place("crate_stack", (7, 0), finished: true));
        var site = _town.Place("treadwheel", (0, -6));
        Open();
        _hands.Click(7, 0, Roof);
        _hands.LetTimeRun();
        _town.Run(40);
        Assert.True(_town.Drifters[0].Transform.Position.Length() < 20);
        Open();
        TakeStored();
        _hands.Click(-7, 0);
        Apply();
        _town.RunUntil(() => !site.IsInConstruction(), 300);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_is_hauled_to_a_stored_store_until_it_is_put_down(bool savedInTheHand)
    {
        var store = _town.Place("crate_stack", (7, 0), finished: true);
        _town.Give("rope 2");
        _town.Heart.Get<Storage>()!.Filter.RemoveAcceptedItem(Town.Kind("rope"));
        _town.RunUntil(() => _town.Drifters[0].Assignment is { ItemsToHaul.Count: > 0 });
        Open();
        _hands.Click(7, 0, Roof);
        if (savedInTheHand) _town.SaveAndLoad();
        _hands.LetTimeRun();
        _town.Run(40);
        store = _town.Buildings("crate_stack").Single();
        Assert.Equal(0, _town.Stock("rope", store));
        Assert.True(_town.Drifters[0].Transform.Position.Length() < 20);
        Open();
        TakeStored();
        _hands.Click(-7, 0);
        Apply();
        _town.RunUntil(() => _town.Stock("rope", store), reaches: 2);
    }

    [Fact]
    public void A_crop_on_a_stored_field_is_sown_when_that_is_put_down()
    {
        _town.Give("potato_seed 1");
        var beds = _town.Place("field", (8, 0), finished: true).Get<DecorationSlots>()!;
        Open();
        _hands.Click(8, 0, 0.5f);
        _hands.LetTimeRun();
        Assert.DoesNotContain(beds, _town.Community.DecorationSlots);
        var crop = beds.AddDecoration(Assets.Get<DecorationProperties>("potato_plant"), default, 0, new[] { 0 })!;
        _town.Run(40);
        Open();
        TakeStored();
        _hands.Click(-7, 0);
        Apply();
        _town.RunUntil(() => !crop.IsInConstruction());
    }

    [Theory]
    [InlineData("workshop", "saw_planks", "planks", 0.5f)]
    [InlineData("workshop", "saw_planks", "planks", 20)]
    [InlineData("salt_boiler", "boil_water", "water", 4)]
    public void A_workshop_stored_at_work_finishes_its_orders_when_it_is_put_down_after_a_save(
        string kind, string recipe, string product, float seconds)
    {
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        _town.Give("driftwood 4");
        var workshop = _town.Producer(kind);
        var batch = workshop.Order(recipe, 2).ProducedItems[0].Amount;
        _town.Run(seconds);
        Open();
        var place = workshop.Transform.Position;
        _hands.Click(place.X, place.Z, workshop.Buildable.BuoyantTransform.SceneObject.Get<BoxCollider>()!.Size.Y);
        ((MoveBuildableCursorProperties)Tool!).End(cancelled: true);
        Assert.Equal(1, ArchitectBottomBar.StoredBuildableCount);
        _town.Run(20);
        _town.SaveAndLoad();
        _town.Run(10);

        Open();
        ((MoveBuildableCursorProperties)Tool!).SetSelectedPlaceableProperties(Town.Definition(kind));
        _hands.Click(-7, 0);
        Apply();
        Assert.False(IsInMode);
        _town.RunUntil(() => _town.Stock(product), reaches: 2 * batch);
    }

    [Fact]
    public void A_jetty_takes_its_boat_along()
    {
        var boat = _town.Boat("SalvagingBoat", finished: true);
        var jetty = _town.Buildings("mooring_point")[0].Transform;
        _town.Run(2);
        Open();
        _hands.Click(jetty.Position.X, jetty.Position.Z, 1);
        _hands.Click(0, -8);
        Apply();
        _town.Run(10);
        Assert.True(jetty.Position.Z < -4);
        Assert.True(boat.Transform.Position.IsInRangeXZ(jetty.Position, 8), $"{boat.Transform.Position}");
    }

    [Theory]
    [InlineData("walking to it", false)]
    [InlineData("outward bound", false)]
    [InlineData("homeward bound", false)]
    [InlineData("homeward bound", true)]
    [InlineData("unloading", false)]
    [InlineData("unloading", true)]
    public void A_boat_whose_jetty_is_stored_waits_with_it_and_its_captain_comes_home(string moment, bool reload)
    {
        var boat = _town.Boat();
        var jetty = boat.TownMooringPoint!.Transform.Position;
        _town.Run(2);
        _town.Float("driftwood 3", (0, 120));
        _town.Mark((0, 120), "boat_marker");
        _town.RunUntil(() => moment switch
        {
            "walking to it" => boat.TownMooringPoint.IsReserved,
            "outward bound" => boat.Transform.Position.Z > 40,
            "homeward bound" => _town.Afloat("driftwood") == 0 && boat.Transform.Position.Z < 80,
            _ => _town.Afloat("driftwood") == 0 && boat.CurrentMooringPoint.Exists()
                && _town.Drifters[0].Assignment is { ItemsToHaul.Count: > 0, Boat: null },
        });
        Open();
        _hands.Click(jetty.X, jetty.Z, 1);
        ((MoveBuildableCursorProperties)Tool!).End(cancelled: true);
        Assert.Equal(1, ArchitectBottomBar.StoredBuildableCount);
        if (reload) _town.SaveAndLoad();
        _town.Run(120);
        var captain = _town.Drifters[0];
        Assert.True(captain.SceneObject.ActiveInHierarchy && captain.Transform.Position.Length() < 10,
            $"{captain.Transform.Position}");
        _town.AssertBooksAreRight();
        if (reload) _town.SaveAndLoad();

        Open();
        TakeStored();
        _hands.Click(0, -8);
        Apply();
        _town.RunUntil(() => _town.Stock("driftwood", _town.Heart), reaches: 3, 300);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    [InlineData(45)]
    public void A_boat_on_the_stocks_of_a_stored_jetty_is_finished_when_that_is_put_down(float secondsOfWork)
    {
        _town.Give("planks 8, rope 3");
        var boat = _town.Boat(finished: false);
        var jetty = boat.TownMooringPoint!.Transform.Position;
        _town.Run(secondsOfWork);
        Assert.True(boat.Buildable.IsInConstruction());
        Open();
        _hands.Click(jetty.X, jetty.Z - 2, 1);
        ((MoveBuildableCursorProperties)Tool!).End(cancelled: true);
        Assert.Equal(1, ArchitectBottomBar.StoredBuildableCount);
        _town.Run(60);
        Assert.True(_town.Drifters[0].Transform.Position.Length() < 10);

        Open();
        TakeStored();
        _hands.Click(0, -8);
        Apply();
        _town.RunUntil(() => !boat.Buildable.IsInConstruction(), 300);
    }

    [Fact]
    public void Every_kind_of_building_can_be_moved()
    {
        var kinds = BuildableSettings.Current.Buildables.Where(kind =>
            kind is { ShowToggle: true, PlacementCursorProperties: SingleConstructionCursorProperties,
                RequiresMooringPoint: false });
        foreach (var kind in kinds)
        {
            var building = _town.Place(kind.AssetName, (5 + kind.Depth, 0), finished: true);
            _town.Run(0.2f);
            Open();
            // A click on a plug would start a cable instead.
            foreach (var plug in QuickConnecting.QuickConnectors) plug.SceneObject.SetActive(false);
            _hands.Click(5 + kind.Depth, 0, building.BuoyantTransform.SceneObject.Get<BoxCollider>()!.Size.Y);
            _hands.Click(-7, 0);
            Apply();
            Assert.True(!IsInMode && building.Transform.Position.X < -5,
                $"{kind.AssetName} stands at {building.Transform.Position}");
            building.Remove();
        }
    }

    void Open()
    {
        Assert.True(GameManager.UIManager!.DisplayPanel(PanelID.ArchitectBottomBar));
        _town.Run(0.3f);
        Assert.True(IsInMode);
    }

    void Apply()
    {
        Bar.Apply();
        _town.Run(0.3f);
    }

    void Answer(bool yes)
    {
        Assert.False(PopUpDialog.CanPopup);
        PopUpDialog.Instance!.AnswerDialog(yes);
        _town.Run(0.3f);
    }

    void TakeStored()
    {
        GameManager.UIManager!.DisplayPanel(PanelID.ArchitectBuildableCreation);
        _town.Run(0.3f);
        Assert.Single(Scenes.FindAll<StoredBuildableToggle>()).Submit();
    }

    void Escape()
    {
        _hands.Hold(Key.Escape);
        _hands.Hold(Key.Escape, isDown: false);
    }
}
