using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class BuildingPanelsTests
{
    const string Shed = """
        BuildableProperties test_shed:
          { fallbackName: Shed, category: stores, width: 2, depth: 2, requiredResources: [driftwood 2], prefab: test_shed,
            upgrade: crate_stack, showActivationElement: true }
        Template test_shed: { base: building, Buildable: { properties: test_shed } }
        """;

    static T Shown<T>(string name) where T : Component => Scenes.FindAll<T>().Single(found => found.Name == name);

    static void Press(Town town, string name)
    {
        town.Game.Click(Shown<Selectable>(name));
        town.Run(0.5f);
    }

    static void Select(Town town, Component thing)
    {
        Selector.Select(thing.GetInChildren<SelectionLink>()!);
        town.Run(0.4f);
    }

    static bool Reads(string text) => Scenes.FindAll<Label>().Exists(label => label.Text == text);

    /// <summary>Labels and tooltips on the screen in which a variable, as %NAME%, still stands.</summary>
    static IEnumerable<string> UnfilledTexts()
    {
        Assert.True(TooltipPanel.TryGetTooltipBuilder(out var builder));
        return Scenes.FindAll<Label>().Select(label => label.Text)
            .Concat(Scenes.FindAll<Tooltip>().Select(tooltip => tooltip.GetTooltip(builder)))
            .Where(text => Regex.IsMatch(text, "%[A-Z_]+%"));
    }

    [Fact]
    public void A_building_shows_what_it_uses_and_how_long_it_takes_and_the_heart_what_a_metre_costs_with_their_modules()
    {
        using var town = Town.Start(drifters: 0);
        var shop = town.Place("machine_shop", at: (9, 0), finished: true);
        Select(town, shop);
        Assert.Equal("5", EnergyUse());
        shop.Get<ModuleManager>()!.ActivateModule(Assets.Get<ModuleProperties>("flywheel"));
        town.Run(0.2f);
        Assert.Equal("4", EnergyUse());
        Assert.True(Reads("0:08"));
        shop.Get<ModuleManager>()!.ActivateModule(Assets.Get<ModuleProperties>("sharp_tools"));
        town.Run(0.2f);
        Assert.True(Reads("0:07"));

        Select(town, town.Heart);
        Assert.Equal("1", MetreCost());
        town.Heart.Get<ModuleManager>()!.ActivateModule(Assets.Get<ModuleProperties>("slick_hull"));
        town.Run(0.2f);
        Assert.Equal("0.8", MetreCost());

        static string EnergyUse() => Scenes.FindFirst<BuildablePanel>()!.GetInChildren<BuildablePropertiesBar>()!
            .SceneObject.Find("Energy")!.GetInChildren<Label>()!.Text;
        static string MetreCost() => Scenes.FindFirst<WeightInformationPanel>()!
            .SceneObject.Find("Cost")!.Find("Value")!.Get<Label>()!.Text;
    }

    [Fact]
    public void A_square_shows_the_beauty_and_the_weight_that_it_has_with_its_ornaments()
    {
        using var town = Town.Start(drifters: 0);
        var square = town.Place("square", at: (9, 0), finished: true);
        Select(town, square);
        Assert.Equal(("0", "25"), (Figure("Beauty"), Figure("Weight")));
        square.Get<DecorationSlots>()!.AddDecoration(
            Assets.Get<DecorationProperties>("figurehead"), default, 0, new[] { 0, 1, 3, 4 }, instantFreeBuild: true);
        town.Run(0.2f);
        Assert.Equal(("20", "45"), (Figure("Beauty"), Figure("Weight")));

        static string Figure(string name) => Scenes.FindFirst<BuildablePanel>()!.GetInChildren<BuildablePropertiesBar>()!
            .SceneObject.Find(name)!.GetInChildren<Label>()!.Text;
    }

    [Fact]
    public void A_tabs_name_leaves_its_page_in_sight_when_a_gamepad_leafs_to_it()
    {
        using var town = Town.Start(drifters: 0);
        town.Game.TakeGamepad();
        Select(town, town.Place("treadwheel", at: (9, 0), finished: true));
        town.Game.Tap(PadButton.RightShoulder, wait: 1);
        Assert.Equal("Power", TooltipPanel.FormatTooltip(TooltipPanel.Provider));
        var tip = (RectTransform)TooltipPanel.Instance!.SceneObject.Find("Box")!.Transform;
        Assert.True(tip.SceneObject.ActiveSelf);
        Assert.False(tip.ScreenRect.Overlaps(Shown<ScrollView>("Pages").RectTransform.ScreenRect));
    }

    [Fact]
    public void Every_buildings_figures_have_room_in_the_head_of_its_window()
    {
        using var town = Town.Start(drifters: 0);
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        Select(town, town.Heart);
        var bar = Scenes.FindFirst<BuildablePanel>()!.GetInChildren<BuildablePropertiesBar>()!;
        var head = ((RectTransform)bar.Transform.Parent!).ScreenRect;
        Assert.All(Assets.All<BuildableProperties>(), building =>
        {
            bar.Initialize(building);
            town.Run(0.1f);
            Assert.InRange(bar.RectTransform.ScreenRect.Max.X, 0, head.Max.X);
        });
    }

    [Fact]
    public void All_cards_of_an_open_drawer_light_up_when_what_they_cost_arrives()
    {
        using var town = Town.Start(drifters: 0);
        Press(town, "Build");
        Press(town, "stores");
        var cards = Scenes.FindFirst<BuildableCreation>()!.GetAllInChildren<BuildableToggle>();
        Assert.DoesNotContain(cards, card => card.Interactable);
        foreach (var cost in cards.SelectMany(card => ((BuildableProperties)card.Placeable).RequiredResources))
            town.Give($"{cost.ItemProperties.Name} {cost.Amount}");
        town.Run(0.2f);
        Assert.DoesNotContain(cards, card => !card.Interactable);
    }

    [Fact]
    public void A_card_that_lacks_one_item_is_grey_says_so_and_becomes_usable_with_the_drawer_still_open()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 5");
        GameManager.ResourceManager!.AddResourceLimit(Assets.Get<ItemProperties>("driftwood"));
        GameManager.ResourceManager.UpdateResourceLimit(Assets.Get<ItemProperties>("driftwood"), 5);
        Press(town, "Build");
        Press(town, "stores");
        Press(town, "crate_stack");
        Assert.Equal((false, UIState.Normal), (Shown<BuildableToggle>("crate_stack").Interactable, UIManager.State));
        Assert.True(Reads("Too little of its materials is free"));
        town.Run(1);
        Assert.True(Reads("5/6"));
        Assert.NotEqual("", Reason());

        town.Give("driftwood 1");
        town.Run(0.2f);
        Assert.True(Reads("6/6"));
        Assert.False(Reads("Too little of its materials is free"));
        Assert.Equal("", Reason());
        Press(town, "crate_stack");
        Assert.Equal((true, UIState.Building), (Shown<Toggle>("crate_stack").IsOn, UIManager.State));

        static string Reason() => Scenes.FindFirst<BuildableTooltip>()!.SceneObject.Find("Reason")!.Get<Label>()!.Text;
    }

    [Fact]
    public void Whoever_fits_a_module_hears_of_no_lack()
    {
        using var town = Town.Start(drifters: 0, stock: "rocket_fuel 16, plating 4");
        Select(town, town.Place("rocket", at: (0, 8), finished: true));
        Press(town, "Upgrades");
        Assert.True(Reads("+60") && Reads("+10"));
        var tanks = Scenes.FindAll<ModuleOption>().Single(option => option.GetInChildren<Button>()!.Interactable);
        town.Game.Click(tanks.GetInChildren<Button>()!);
        Assert.True(Reads("Installed"));
        Assert.False(Reads(Texts.Get("Panel_CannotOrder")));
    }

    [Fact]
    public void Upgrades_and_modules_say_when_their_weight_makes_sailing_dearer()
    {
        const string Warning = "Each metre will cost 2 energy, not 1";
        using var town = Town.Start(drifters: 0, stock: "rocket_fuel 16, plating 4, planks 12, tar 3, canvas 2, glass 2");
        var rocket = town.Place("rocket", at: (0, 8), finished: true);
        var house = town.Place("shelter", at: (8, 0), finished: true);
        Weigh(500);
        Assert.False(IsWarned(rocket) || IsWarned(house));
        Weigh(545);
        Assert.True(IsWarned(rocket) && IsWarned(house));
        town.Give("rope 4");
        town.Place("bird_house", at: (-7, 0));
        Assert.False(IsWarned(house));
        Assert.True(Reads($"Too little is free: Planks\n{Warning}"));

        void Weigh(float weight)
        {
            Town.Override(town.Heart.Properties, "_weight", town.Heart.Properties.Weight + weight - Engine.TownWeight);
            town.Run(0.1f);
        }

        bool IsWarned(Buildable building)
        {
            Select(town, building);
            Press(town, "Upgrades");
            return Reads(Warning);
        }
    }

    [Fact]
    public void The_buttons_that_fit_modules_stay_where_they_are_when_materials_come_in()
    {
        using var town = Town.Start(drifters: 0);
        Select(town, town.Place("rocket", at: (0, 8), finished: true));
        Press(town, "Upgrades");
        town.Run(0.5f);
        var places = Places();
        town.Give("rocket_fuel 16, plating 4");
        town.Run(0.5f);
        Assert.Equal(places, Places());

        static Rect[] Places() =>
            [.. Scenes.FindAll<ModuleOption>().Select(option => option.GetInChildren<Button>()!.RectTransform.ScreenRect)];
    }

    [Fact]
    public void A_panel_is_as_tall_as_its_page_and_ends_above_the_bottom_bar()
    {
        using var town = Town.Start(drifters: 0);
        Assert.InRange(HeightOf(town.Place("square", at: (0, 7), finished: true)), 200, 320);
        Assert.InRange(HeightOf(town.Place("workshop", at: (0, -7), finished: true)), 400, 636);

        float HeightOf(Buildable building)
        {
            Select(town, building);
            return Scenes.FindAll<BuildablePanel>().Single().RectTransform.Size.Y;
        }
    }

    [Fact]
    public void Each_page_begins_at_its_top_however_far_the_last_one_was_scrolled()
    {
        using var town = Town.Start(drifters: 0);
        for (var row = 0; row < 8; row++) town.Place("kitchen", at: (9, row * 14), finished: true);
        Screen.Set(new(1280, 778));
        SettingsEvent.DispatchUIScaleChangedEvent(1.3f);
        Select(town, town.Buildings("kitchen")[0]);
        Press(town, "Others");
        var pages = Shown<ScrollView>("Pages");
        pages.NormalizedPosition = default;
        Press(town, "Work");
        Assert.Equal((true, 1), (pages.CanScroll(1), pages.NormalizedPosition.Y));
    }

    [Theory]
    [InlineData("kitchen")]
    [InlineData("workshop")]
    public void However_long_a_buildings_name_is_it_ends_before_the_buttons_beside_it(string building)
    {
        using var town = Town.Start(drifters: 0);
        var place = town.Place(building, at: (9, 0), finished: true);
        place.Name = new('W', 24);
        Select(town, place);
        var title = Scenes.FindAll<Label>().Single(label => label.Text == place.Name).RectTransform.ScreenRect;
        var buttons = Scenes.FindFirst<BuildablePanel>()!.SceneObject.Find("Title")!.GetAllInChildren<Button>();
        Assert.True(title.Width > 100);
        Assert.All(buttons, button => Assert.True(title.Max.X <= button.RectTransform.ScreenRect.Min.X, button.Name));
    }

    [Fact]
    public void A_building_that_is_finished_under_its_open_panel_gets_its_upgrades_tab()
    {
        using var town = Town.Start(drifters: 0);
        var site = Assets.Get<BuildableProperties>("ozone_shield").Prefab.Instantiate(new Vector3(12, 0, 0), Quaternion.Identity);
        site.Initialize(Community.PlayerCommunity!);
        site.ChangeBuildPhase(BuildPhase.Build);
        Select(town, site);
        bool HasTab() => Scenes.FindAll<Toggle>().Exists(tab => tab.Name == "Upgrades");
        Assert.False(HasTab());

        site.FinishBuilding();
        town.Run(0.2f);
        Assert.True(HasTab());
    }

    [Fact]
    public void Shoulder_buttons_leaf_through_tabs_and_take_the_selection_along_but_belong_to_what_is_in_hand()
    {
        using var town = Town.Start(drifters: 1);
        var pad = new PadInHand(town.Game);
        IEnumerable<string> Leaf(params PadButton[] buttons) => buttons.Select(button =>
        {
            pad.Tap(button);
            Assert.True(EventSystem.Current!.Selected!.Get<Toggle>()!.IsOn);
            return EventSystem.Current.Selected!.Name;
        });
        Select(town, town.Drifters[0]);
        Assert.Equal(["Story", "Actions", "Morale", "Actions"],
            Leaf(PadButton.RightShoulder, PadButton.RightShoulder, PadButton.RightShoulder, PadButton.LeftShoulder));
        Select(town, town.Place("square", at: (8, 0), finished: true));
        Assert.Equal(["Others", "Work"], Leaf(PadButton.RightShoulder, PadButton.LeftShoulder));

        UIManager.SetState(UIState.Building);
        pad.Tap(PadButton.RightShoulder);
        Assert.True(Shown<Toggle>("Work").IsOn);
    }

    [Fact]
    public void A_panel_weighs_the_building_with_its_modules()
    {
        using var town = Town.Start(drifters: 0, stock: "glass 3");
        Select(town, town.Place("general_store", at: (8, 0), finished: true));
        Assert.True(Reads("50"));
        town.Game.Click(Shown<AnimatedToggle>("Upgrades"));
        town.Run(0.2f);
        Assert.True(Reads("-20"));
        Press(town, "Order");
        Assert.True(Reads("30") && !Reads("-20"));
    }

    [Theory]
    [InlineData(BuildPhase.Deconstructing)]
    [InlineData(BuildPhase.HaulFrom)]
    public void A_house_that_is_taken_down_still_shows_the_glass_and_the_weight_of_its_floats(BuildPhase when)
    {
        using var town = Town.Start(drifters: 0, stock: "glass 4");
        var house = town.Place("house", at: (8, 0), finished: true);
        Assert.True(house.Get<ModuleManager>()!.PlaceModule(Assets.Get<ModuleProperties>("glass_floats")));
        town.Run(0.2f);
        house.Salvage();
        town.Run(0.2f);
        if (when == BuildPhase.HaulFrom)
        {
            house.Inventory.MoveAllItems(SubInventoryType.Composition, SubInventoryType.Resources);
            house.HaulFromBuildable();
        }
        Select(town, house);
        Assert.Equal(when, house.BuildPhase);
        Assert.True(Reads("6/6") && Reads("36"));
    }

    [Fact]
    public void Only_the_card_whose_tool_is_in_hand_is_on()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 20");
        IEnumerable<string> On() => Scenes.FindAll<BuildableToggle>(includeInactive: true)
            .Where(card => card.Get<Toggle>()!.IsOn).Select(card => card.Name);
        Press(town, "Build");
        Press(town, "walkway");
        Press(town, "stores");
        Press(town, "crate_stack");
        Assert.Equal(["crate_stack"], On());
        Assert.Equal(UIState.Building, UIManager.State);

        GameManager.CursorManager!.Deactivate(cancelled: true);
        Assert.Empty(On());
        Assert.Equal(UIState.Normal, UIManager.State);
    }

    [Theory]
    [InlineData("walkway")]
    [InlineData("buoy")]
    public void A_click_on_a_grey_card_puts_the_last_tool_away(string tool)
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 5");
        Press(town, "Build");
        if (tool == "walkway") Press(town, tool);
        else GameManager.CursorManager!.Activate(Assets.All<MarkerCursorProperties>().First());
        Assert.NotNull(GameManager.CursorManager!.Properties);
        if (!GameManager.UIManager!.IsPanelOpen(PanelID.BuildableCreation)) Press(town, "Build");
        Press(town, "stores");
        Press(town, "crate_stack");
        Assert.Equal((null, UIState.Normal), (GameManager.CursorManager.Properties, UIManager.State));
        Assert.True(GameManager.UIManager.IsPanelOpen(PanelID.BuildableCreation));
    }

    [Fact]
    public void The_last_piece_of_wood_is_enough_for_a_short_walkway()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 1");
        var hands = new BuildingHands(town);
        Press(town, "Build");
        Press(town, "walkway");
        hands.Click(0, 5);
        hands.Click(0, 20);
        Assert.Equal("Too little of its materials is free", BuildablePreviewTooltip.Instance!.Reason);
        Assert.Empty(town.Community.WalkwaySegments);
        hands.Click(0, 9);
        Assert.Equal("walkway_4", Assert.Single(town.Community.WalkwaySegments).Buildable.Properties.AssetName);
    }

    [Fact]
    public void Escape_puts_back_what_was_taken_from_the_drawer_before_it_closes_the_drawer()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 20");
        Press(town, "Build");
        Press(town, "walkway");
        Escape();
        Assert.Equal((null, true), (GameManager.CursorManager!.Properties, WrackleInputManager.IsAtButtons));
        Escape();
        Assert.False(WrackleInputManager.IsAtButtons);

        void Escape()
        {
            town.Game.Tap(Key.Escape);
            town.Run(0.5f);
        }
    }

    [Fact]
    public void The_decorate_button_and_a_card_come_with_the_first_unlocked_decoration()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        // The cable mast goes onto decks as decorations do, but its card lies among the buildings.
        Assets.Get<TechTreeNode>("leg_power").Unlock();
        town.Run(0.2f);
        Assert.False(Shown<Button>("Decorate").IsInteractable());
        Assert.False(GameManager.UIManager!.CanDisplayPanel(PanelID.DecorationCreation));
        var decoration = BuildableSettings.Current.Decorations[0];
        decoration.Unlock();
        town.Run(0.2f);
        Press(town, "Decorate");
        Assert.Equal([decoration],
            Scenes.FindAll<BuildableToggle>().Select(card => card.Placeable).OfType<DecorationProperties>());
    }

    [Theory]
    [InlineData("Decorate", "square", "field")]
    [InlineData("Architect", "drawing_office")]
    public void A_grey_button_names_the_research_that_brings_what_it_waits_for(string button, params string[] buildings)
    {
        using var town = Town.Start(drifters: 0, researched: false);
        town.Run(0.2f);
        var reason = Shown<UIInteractableNonInteractableTooltip>(button).Reason;
        Assert.All(buildings, building =>
        {
            Assert.True(GameSettings.Instance!.TechTree.TryGetUnlockableNode(Town.Definition(building), out var node));
            Assert.Contains(node.Name, reason);
        });
    }

    [Fact]
    public void Whoever_can_plant_a_crop_has_the_tool_that_pulls_it_up()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        Assets.Get<DecorationProperties>("potato_plant").Unlock();
        town.Run(0.2f);
        Press(town, "Decorate");
        Press(town, "remove_crop");
        Assert.IsType<RemoveDecorationCursorProperties>(GameManager.CursorManager!.Properties);
    }

    [Fact]
    public void The_panel_follows_a_building_from_its_site_until_it_is_salvaged()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 6");
        var store = town.Place("crate_stack", at: (7, 0));
        Select(town, store);
        Assert.True(Reads("0/6"));
        Assert.Equal("Take it down. Nothing has been brought to it yet.", SalvageTip());
        Assert.Empty(Scenes.FindAll<BuildableOverview>());
        town.Game.Click(Scenes.FindFirst<DrifterCounter>()!.GetAllInChildren<Toggle>()[1]);
        Assert.Equal(2, store.AssignmentLimit);

        town.RunUntil(() => !store.IsInConstruction());
        town.Run(0.2f);
        Assert.Empty(Scenes.FindAll<BuildPanel>());
        Press(town, "Rename");
        PopUpDialog.Instance!.AnswerInput("Pantry", true);
        town.Run(0.5f);
        Assert.True(Reads("Pantry"));
        Press(town, "Rename");
        Press(town, "Ok");
        Assert.Equal("Pantry", store.Name);
        Press(town, "Rename");
        PopUpDialog.Instance!.AnswerInput("", true);
        town.Run(0.5f);
        Assert.Equal(store.Properties.Name, store.Name);

        Assert.Equal("Take it down and get back: 6 x Driftwood", SalvageTip());
        Press(town, "Salvage");
        Assert.True(store.BuildPhase.IsBeingSalvaged());
        Press(town, "Salvage");
        town.RunUntil(() => !store.IsInConstruction());
        Press(town, "Salvage");
        town.RunUntil(() => !store.Exists());
        town.Run(0.4f);
        Assert.False(WrackleInputManager.IsAtButtons);

        static string? SalvageTip() => TooltipPanel.FormatTooltip(Shown<Button>("Salvage").Get<Tooltip>());
    }

    [Fact]
    public void A_site_and_a_workshop_name_the_duty_that_nobody_has()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 12, planks 4");
        var shop = town.Place("workshop", at: (9, 0), finished: true).Get<Producer>()!;
        var duties = town.Drifters[0].Assignments;
        SetPriority(AssignmentPriority.None);
        shop.IncreaseSelectedRecipeAmountToProduce();
        Select(town, shop);
        town.RunUntil(() => Reads("Nobody has this duty: Hauling"));
        Select(town, town.Place("crate_stack", at: (-7, 0)));
        town.RunUntil(() => Reads("Nobody has this duty: Hauling"));
        SetPriority(AssignmentPriority.Default);
        town.RunUntil(() => !Reads("Nobody has this duty: Hauling"), 10);

        void SetPriority(AssignmentPriority priority)
        {
            foreach (var duty in duties) town.Drifters[0].SetAssignmentPriority(duty, priority);
        }
    }

    [Fact]
    public void A_building_is_switched_off_upgraded_and_left_for_another_from_its_panel()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 4", content: Shed);
        var shed = town.Place("test_shed", at: (7, 0), finished: true);
        var store = town.Place("crate_stack", at: (-7, 0), finished: true);
        Select(town, shed);
        Press(town, "Switch");
        Assert.False(shed.IsActive);
        Press(town, "Switch");

        Press(town, "Order");
        Assert.True(shed.BuildPhase.IsBeingUpgraded());
        Press(town, "Upgrade");
        Assert.Equal(BuildPhase.Finished, shed.BuildPhase);

        town.Game.Click(Shown<AnimatedToggle>("Others"));
        town.Run(0.2f);
        var row = Scenes.FindAll<BuildableOverviewListItem>().Single(row => !row.IsCurrent);
        Assert.Empty(row.GetAllInChildren<PlaceableAlertIcon>());
        store.SetMalfunction(BuildableSettings.Current.ErrorNoEnergyProperties, holds: true);
        town.Run(0.2f);
        Assert.Single(row.GetAllInChildren<PlaceableAlertIcon>());
        town.Game.Click(store.Name);
        town.Run(0.4f);
        Assert.Same(store, Scenes.FindFirst<BuildablePanel>()!.Buildable);
        Assert.Empty(Scenes.FindAll<BuildableOverview>());
    }

    [Fact]
    public void While_the_goods_of_a_cancelled_upgrade_go_home_nobody_reads_that_the_stores_lack_them()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 20", content: Shed);
        var shed = town.Place("test_shed", at: (7, 0), finished: true);
        Select(town, shed);
        Press(town, "Order");
        shed.Inventory.AddItem(new(Town.Kind("driftwood")), SubInventoryType.Resources);
        Press(town, "Order");
        Assert.Equal(BuildPhase.UpgradeHaulFrom, shed.BuildPhase);
        foreach (var button in new[] { "Order", "Upgrade" })
            Assert.Equal(Texts.Get("Building_BeingCleared"), Shown<Button>(button).Get<NonInteractableTooltip>()!.Reason);
    }

    [Fact]
    public void A_click_on_an_ornament_opens_its_panel_from_which_even_its_site_is_salvaged()
    {
        using var town = Town.Start(drifters: 1, stock: "fittings 1, glass 2");
        var square = town.Place("square", at: (8, 0), finished: true).Get<DecorationSlots>()!;
        var lamp = square.AddDecoration(Assets.Get<DecorationProperties>("lamp_post"), default, 0, new[] { 4 })!;
        Select(town, lamp);
        Assert.True(Reads("0/2"));
        Select(town, town.Heart);
        Assert.Empty(Scenes.FindAll<DecorationPanel>());
        Select(town, lamp);
        Press(town, "Rename");
        PopUpDialog.Instance!.AnswerInput("Beacon", true);
        town.Run(0.5f);
        Assert.True(Reads("Beacon"));
        Assert.Empty(UnfilledTexts());
        CanvasPicture.Save("Panel of an ornament");

        Press(town, "Salvage");
        Assert.True(lamp.ConstructionHandler.CancelConstructionAfterHaul);
        Press(town, "Salvage");
        town.RunUntil(() => lamp.ConstructionHandler.Progress > 0);
        Press(town, "Salvage");
        town.RunUntil(() => !lamp.Exists() && town.Stock("glass") == 2 && town.Stock("fittings") == 1);
        town.Run(0.4f);
        Assert.False(WrackleInputManager.IsAtButtons);
    }

    [Fact]
    public void Every_building_shows_all_pages_of_its_panel_and_can_be_salvaged_and_spared_from_it()
    {
        using var town = Town.Start(drifters: 0);
        var kinds = BuildableSettings.Current.Buildables.Where(kind =>
            kind.ShowToggle && !kind.RequiresMooringPoint && kind.RequiredResources.Length > 0
            && kind != BuildableSettings.Current.EnergyPoleBuildableProperties);
        foreach (var kind in kinds)
        {
            var building = town.Place(kind.AssetName, at: (5 + kind.Depth, 0), finished: true);
            Select(town, building);
            Assert.Same(building, Scenes.FindFirst<BuildablePanel>()?.Buildable);
            var ring = Assets.Get<SelectionLinkCursorContext>("chosen_things")
                .ReturnObjectTypeSettings(building.GetInChildren<SelectionLink>()!)!;
            Assert.InRange(ring.Actions.Count(action => action.IsEnabled), 1, Scenes.FindAll<RadialMenuOption>(true).Count);
            var tabs = Scenes.FindFirst<BuildablePanel>()!.GetInChildren<PanelTabContainer>(includeInactive: true)!;
            foreach (var tab in tabs.GetAllInChildren<Toggle>())
            {
                tab.IsOn = true;
                town.Run(0.1f);
                Assert.Empty(UnfilledTexts());
            }
            Assert.Empty(UnfilledTexts());
            Press(town, "Salvage");
            Assert.True(building.BuildPhase == BuildPhase.Deconstructing, $"{kind} stays in {building.BuildPhase}");
            Press(town, "Salvage");
            Assert.True(building.BuildPhase == BuildPhase.Finished, $"{kind} stays in {building.BuildPhase}");
            building.Remove();
            town.Run(0.1f);
        }
    }

    [Fact]
    public void A_salvage_that_is_held_up_can_be_taken_back()
    {
        using var town = Town.Start(drifters: 0);
        var square = town.Place("square", at: (8, 0), finished: true);
        town.Walkway(square, (11, 0), (17, 0), finished: true);
        square.Salvage();
        Select(town, square);
        Assert.Equal(BuildPhase.SalvageShutdown, square.BuildPhase);
        Press(town, "Salvage");
        Assert.Equal(BuildPhase.Finished, square.BuildPhase);
    }

    [Theory]
    [InlineData("crate_stack", PadAxis.LeftX, "6", BuildPhase.Deconstructing)]
    [InlineData("test_shed", PadAxis.LeftY, "5/4", BuildPhase.UpgradeHaulTo)]
    public void A_gamepad_held_on_a_building_shows_what_its_salvage_brings_or_its_upgrade_costs_and_orders_it(
        string kind, PadAxis direction, string driftwood, BuildPhase ordered)
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 5", content: Shed);
        var store = town.Place(kind, at: (7, 0), finished: true);
        CameraController.Instance!.Transform.Position = store.Transform.Position.Leveled();
        Devices.Post(new PadConnected(1, "Pad", GamepadModel.XboxOne));
        Devices.Post(new PadAxisEvent(1, PadAxis.LeftY, 1));
        town.Game.Step();
        Devices.Post(new PadAxisEvent(1, PadAxis.LeftY, 0));
        town.Run(0.3f);
        Devices.Post(new PadButtonEvent(1, PadButton.South, true));
        town.RunUntil(() => RadialMenu.IsEnabled, 2);
        Devices.Post(new PadAxisEvent(1, direction, 1));
        town.Run(0.3f);
        Assert.Empty(UnfilledTexts());
        CanvasPicture.Save($"Ring of {kind}");
        Assert.Equal(driftwood, Scenes.FindAll<BuildableTooltipItemSlot>().Single().Counter.Text);

        Devices.Post(new PadButtonEvent(1, PadButton.South, false));
        town.Run(0.2f);
        Assert.Equal(ordered, store.BuildPhase);
    }

    [Fact]
    public void The_ring_orders_for_the_building_that_it_was_opened_on_whatever_comes_under_the_crosshair_meanwhile()
    {
        using var town = Town.Start(drifters: 0);
        var chosen = town.Place("crate_stack", at: (7, 0), finished: true);
        var other = town.Place("workshop", at: (-7, 0), finished: true);
        town.Game.TakeGamepad();
        var view = CameraController.Instance!.Transform;
        view.Position = chosen.Transform.Position.Leveled();
        town.Run(0.3f);
        Devices.Post(new PadButtonEvent(0, PadButton.South, true));
        town.RunUntil(() => RadialMenu.IsEnabled, 2);
        view.Position = other.Transform.Position.Leveled();
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, 1));
        town.Run(0.3f);
        Devices.Post(new PadButtonEvent(0, PadButton.South, false));
        town.Run(0.2f);
        Assert.Equal((true, false), (chosen.IsSalvageOrdered, other.IsSalvageOrdered));
    }

    [Fact]
    public void An_action_lies_in_the_same_direction_of_the_ring_whatever_building_it_is_for()
    {
        using var town = Town.Start(drifters: 0, content: Shed);
        town.Game.TakeGamepad();
        var places = new HashSet<(string Action, string Place)>();
        foreach (var kind in new[] { "test_shed", "crate_stack", "workshop", "salt_boiler", "battery_bank", "square" })
        {
            var building = town.Place(kind, at: (9, 0), finished: true);
            CameraController.Instance!.Transform.Position = building.Transform.Position.Leveled();
            town.Run(0.3f);
            Note();
            building.Remove();
            town.Run(0.3f);
        }
        CameraController.Instance!.Transform.Position = town.Heart.Transform.Position.Leveled();
        foreach (var x in new[] { -12, 12, -18, 18 })
        {
            town.Run(0.3f);
            Note();
            Town.Cable(town.Heart, town.Place("energy_pole", at: (x, 0), finished: true));
        }
        Assert.All(places.GroupBy(found => found.Action), action => Assert.Single(action));

        void Note()
        {
            Devices.Post(new PadButtonEvent(0, PadButton.South, true));
            town.RunUntil(() => RadialMenu.IsEnabled, 2);
            foreach (var option in Scenes.FindAll<RadialMenuOption>())
                if (option.Action is { } action) places.Add((action.Name, option.Name));
            Devices.Post(new PadButtonEvent(0, PadButton.East, true));
            town.Run(0.1f);
            Devices.Post(new PadButtonEvent(0, PadButton.South, false));
            Devices.Post(new PadButtonEvent(0, PadButton.East, false));
            town.RunUntil(() => !RadialMenu.IsEnabled, 2);
        }
    }

    [Fact]
    public void A_building_that_is_finished_while_selected_shows_its_first_page()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 8");
        var workshop = town.Place("workshop", at: (8, 0));
        Select(town, workshop);
        town.RunUntil(() => !workshop.IsInConstruction());
        town.Run(0.2f);
        Assert.True(Shown<AnimatedToggle>("Work").IsOn);
    }

    [Fact]
    public void The_ring_round_a_building_site_says_why_its_cables_and_its_switch_are_grey()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 8, planks 10, rope 10, fittings 10");
        var (cable, toggle) = (Assets.Get<BuildableActionConnect>("building_cable_1"),
            Assets.Get<BuildableActionOnOff>("switch_building"));
        Assert.Equal(["Only a finished building takes a cable.", "Only a finished building can be switched on or off."],
            Describe(town.Place("treadwheel", at: (8, 0))));
        Assert.Equal([Texts.Get("Energy_Connect_Tip"), Texts.Get("Panel_Switch")],
            Describe(town.Place("treadwheel", at: (-8, 0), finished: true)));

        string[] Describe(Buildable building)
        {
            cable.SetSelectable(building);
            toggle.SetSelectable(building);
            return [cable.GetDescription().Text, toggle.GetDescription().Text];
        }
    }

    [Fact]
    public void The_ring_offers_the_switch_only_for_a_building_that_has_one()
    {
        using var town = Town.Start(drifters: 0, content: Shed);
        var action = Assets.Get<BuildableActionOnOff>("switch_building");
        action.SetSelectable(town.Heart);
        Assert.False(action.IsEnabled);
        action.SetSelectable(town.Place("test_shed", at: (7, 0), finished: true));
        Assert.True(action.IsEnabled);
    }
}
