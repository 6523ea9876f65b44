using WrackleGame;

namespace Wrackle.Tests;

public class ItemPanelTests
{
    /// <summary>An element of the building panel by itself, in the middle of the screen.</summary>
    static T Show<T>(Town town, string template, Buildable building) where T : UiElement, IBuildablePanelElement
    {
        var element = Assets.Get<Template>(template).Root.Instantiate(GameManager.UIManager!.Transform).Get<T>()!;
        element.RectTransform.Pin(new(0.5f), Vector2.Zero, new(286, 600));
        Assert.True(element.Activate(building, finished: true));
        town.Run(0.1f);
        return element;
    }

    static string Slots(Component view) => string.Join(", ", view.GetAllInChildren<InventoryPanelItemSlot>()
        .Select(slot => $"{slot.ItemProperties} {slot.GetInChildren<Label>()!.Text}"));

    static InventoryPanelItemSlot Slot(Component view, string kind) =>
        view.GetAllInChildren<InventoryPanelItemSlot>().Single(slot => slot.ItemProperties == Town.Kind(kind));

    static UiElement Part(Component parent, string path) => parent.SceneObject.Find(path)!.Get<UiElement>()!;

    [Theory]
    [InlineData("crate_stack", "rope 26", "26 / 30", false)]
    [InlineData("crate_stack", "rope 20, driftwood 8", "28 / 30", true)]
    [InlineData("water_tank", "water 59", "59 / 60", false)]
    public void A_stores_bar_says_how_full_it_is_and_warns(string building, string items, string amount, bool warns)
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place(building, at: (8, 0), finished: true);
        var view = Show<InventoryView>(town, "storage_element", store);
        town.Give(items, store);
        town.Run(0.1f);

        var bar = Assert.Single(view.GetAllInChildren<InventoryPanelCapacityBar>());
        Assert.Equal((amount, warns), (bar.GetInChildren<Label>()!.Text, bar.IsWarning));
        Assert.Equal(string.Join(", ", items.Split(", ").Reverse()), Slots(view));
    }

    [Theory]
    [InlineData("water_tank", "water", 1)]
    [InlineData("crate_stack", "rope", 1)]
    [InlineData("crate_stack", "star_core", 2)]
    public void A_right_click_throws_one_overboard_as_its_tooltip_says_unless_the_story_needs_it(
        string building, string kind, int left)
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place(building, at: (8, 0), finished: true);
        town.Give($"{kind} 2", store);
        var view = Show<InventoryView>(town, "storage_element", store);
        view.AllowEject = true;
        town.Game.Point(Slot(view, kind));
        town.Run(0.7f);
        Assert.Equal(left == 1, TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText.Contains("A right click throws one"));
        town.Game.Click(Slot(view, kind), MouseButton.Right);
        Assert.Equal(left, town.Total(kind));
    }

    [Theory]
    [InlineData("water", 2, true)]
    [InlineData("water", 0, false)]
    [InlineData("star_core", 2, false)]
    public void The_towns_board_says_it_too_of_what_a_right_click_throws_overboard(string kind, int amount, bool isThrown)
    {
        using var town = Town.Start(drifters: 0, stock: $"{kind} 2");
        town.Run(0.1f);
        for (var i = amount; i < 2; i++) town.Heart.Inventory.RemoveItem(Town.Kind(kind));
        town.Run(0.1f);
        var slot = Slot(Scenes.FindFirst<CommunityInventoryPanel>()!, kind);
        town.Game.Point(slot);
        town.Run(0.7f);
        Assert.Equal(isThrown, TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText.Contains("A right click throws one"));
        town.Game.Click(slot, MouseButton.Right);
        Assert.Equal(isThrown ? amount - 1 : amount, town.Total(kind));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_too_many_on_what_has_run_out_throws_nothing_else_overboard(bool withGamepad)
    {
        using var town = Town.Start(drifters: 0);
        var store = town.Place("crate_stack", at: (8, 0), finished: true);
        town.Give("driftwood 1, rope 2", store);
        if (withGamepad) town.Game.TakeGamepad();
        Selector.Select(store.GetInChildren<SelectionLink>()!);
        town.Run(0.4f);
        var view = Scenes.FindFirst<BuildablePanel>()!.GetInChildren<InventoryView>()!;
        var slot = Slot(view, "driftwood");
        for (var presses = 0; presses < 2; presses++)
        {
            if (withGamepad)
            {
                EventSystem.Current!.Select(slot.SceneObject);
                town.Game.Tap(PadButton.West, wait: 0.1f);
            }
            else town.Game.Click(slot, MouseButton.Right);
            town.Run(0.1f);
        }
        town.Give("planks 1", store);
        town.Run(0.1f);
        Assert.Equal("driftwood 0, rope 2, planks 1", Slots(view));
    }

    [Fact]
    public void The_filter_is_worked_by_kind_by_category_and_from_another_store()
    {
        using var town = Town.Start(drifters: 0);
        var first = town.Place("crate_stack", at: (7, 0), finished: true);
        var second = town.Place("crate_stack", at: (-7, 0), finished: true);
        var panel = Show<StorageFilterPanel>(town, "storage_filter_element", first);
        Assert.False(Part(panel, "Tools/Paste").Get<Button>()!.Interactable);

        town.Game.Click(Part(panel, "Tools/None"));
        town.Game.Click(
            panel.GetAllInChildren<FilterUIInteractable>().Single(kind => kind.ItemProperties.Name == "rope").Get<Button>()!);
        town.Game.Click(Part(panel, "Tools/Categories/Food"));
        town.Game.Click(Part(panel, "Tools/Copy"));
        panel.Activate(second, finished: true);
        town.Game.Step();
        town.Game.Click(Part(panel, "Tools/Paste"));
        town.Game.Step();

        var kinds = panel.GetAllInChildren<FilterUIInteractable>();
        Assert.Equal("rope", Assert.Single(kinds, kind => kind.IsAccepted).ItemProperties.Name);
        Assert.DoesNotContain(kinds, kind => kind.ItemProperties.HasAnyTag(Item.Tags.Food));
        Assert.False(second.Get<Storage>()!.AcceptsItem(Town.Kind("planks")));
    }

    [Fact]
    public void The_strip_shows_the_stock_by_category_and_keeps_what_ran_out_also_in_a_save()
    {
        using var town = Town.Start(drifters: 0, stock: "water 3, star_core 1, rope 2, tomato 1, driftwood 4");
        var strip = Scenes.FindFirst<CommunityInventoryPanel>()!;
        town.Run(0.1f);
        Assert.Equal("driftwood 4, rope 2, tomato 1, water 3, star_core 1", Slots(strip));

        town.Heart.Inventory.RemoveItem(Town.Kind("star_core"));
        town.Game.Click(Slot(strip, "tomato"), MouseButton.Right);
        town.Game.Click(Part(strip, "NotificationsHandler/Stores/Categories/Materials"));
        Assert.Equal("tomato 0, water 3", Slots(strip));

        town.Game.Tap(Key.I);
        Assert.Equal("", Slots(strip));

        // Known, but never in the stores.
        Community.PlayerCommunity!.FoundItems.Add(Town.Kind("salt"));
        town.SaveAndLoad();
        town.Run(0.1f);
        strip = Scenes.FindFirst<CommunityInventoryPanel>()!;
        Assert.Equal("", Slots(strip));
        town.Game.Tap(Key.I);
        Assert.Equal("driftwood 4, rope 2, tomato 0, water 3", Slots(strip));
    }

    [Theory]
    [InlineData(4)]
    [InlineData(23)]
    [InlineData(38)]
    [InlineData(100)]
    public void The_switches_of_the_categories_stay_under_the_finger(int kinds)
    {
        using var town = Town.Start(drifters: 0);
        town.Give(string.Join(',', ItemSettings.Current.ItemProperties.Except([ItemSettings.Current.EnergyItem!])
            .Where((_, i) => i * kinds / 100 != (i + 1) * kinds / 100).Select(kind => $"{kind} 1")));
        town.Run(0.5f);
        var strip = Scenes.FindFirst<CommunityInventoryPanel>()!;
        var switches = strip.GetAllInChildren<InventoryTagToggle>();
        var places = Places();
        // Through every choice of categories, each a press away from the one before.
        for (var press = 1; press <= 16; press++)
        {
            town.Game.Click(switches[Math.Min(System.Numerics.BitOperations.TrailingZeroCount(press), 3)]);
            town.Game.Step(2);
            Assert.Equal(places, Places());
        }

        List<Rect> Places() => switches.ConvertAll(choice => choice.RectTransform.ScreenRect);
    }

    [Theory]
    [InlineData(1f)]
    [InlineData(1.3f)]
    public void With_every_kind_in_stock_the_strip_keeps_to_its_part_of_the_screen(float interfaceScale)
    {
        using var town = Town.Start(drifters: 0);
        Screen.Set(new(1280, 800));
        Settings.Instance!.GraphicsPlayerData.UIScale = interfaceScale;
        var kinds = ItemSettings.Current.ItemProperties.Except([ItemSettings.Current.EnergyItem!]).ToArray();
        town.Give(string.Join(',', kinds.Select(kind => $"{kind} 1")));
        town.Run(0.5f);

        var strip = Scenes.FindFirst<CommunityInventoryPanel>()!;
        Assert.Equal(kinds.Length, strip.GetAllInChildren<InventoryPanelItemSlot>().Count);
        var sheet = Part(strip, "NotificationsHandler/Stores").RectTransform.Size;
        Assert.InRange(14 + sheet.X, 400, GameManager.UIManager!.CanvasResolution.X - 502);
        Assert.InRange(sheet.Y, 90, 110);
    }

    [Theory]
    [InlineData("murky_water",
        "Murky water|Drink|Quality: poor|Pollution: 1|Quenches thirst: 50|Made into: Fresh water|" +
        "Found in: Field of scrap, Oil slick")]
    [InlineData("rope",
        "Rope|Building material|Made into: Canvas|Made by: Workshop, Sail loft|Found in: Tangle of nets, Shipwreck")]
    [InlineData("oil",
        "Oil|Fuel|Made into: Rocket fuel, Tar|Found in: Oil slick, Lighthouse, Oil Platform")]
    [InlineData("charcoal",
        "Charcoal|Fuel|Heat: 180|Made into: Book, Plating|Made by: Tar kiln")]
    [InlineData("herring",
        "Herring|Produce|Made into: Grilled fish, Chowder, Salt fish|Made by: Angler's hut, Fish pens|" +
        "Found in: Herring shoal, Bream shoal")]
    public void A_slots_tooltip_describes_its_kind(string kind, string lines)
    {
        using var town = Town.Start(drifters: 0, stock: $"{kind} 1");
        town.PlayAs("standard");
        town.Run(0.1f);
        town.Game.Point(Slot(Scenes.FindFirst<CommunityInventoryPanel>()!, kind));
        town.Run(0.7f);
        string[] expected = [.. lines.Split('|'), "A right click throws one overboard."];
        var tip = TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText.Split('\n');
        Assert.Equal(expected.Length, tip.Length);
        // A line may list more: what else is made of the kind, or holds it.
        Assert.All(expected.Zip(tip), line => Assert.Subset(Words(line.Second), Words(line.First)));

        static HashSet<string> Words(string line) => [.. line.Split([": ", ", "], default)];
    }

    [Fact]
    public void The_tip_of_a_good_says_how_many_are_free_when_not_all_are()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 20, rope 8").Aboard();
        town.PlayAs("standard");
        var strip = Scenes.FindFirst<CommunityInventoryPanel>()!;
        town.Run(0.1f);
        Assert.Equal(("", "Keep making leaves 15 to the fires."), (Tip("rope"), Tip("driftwood")));
        Assert.True(ResourceManager.TryReserveItems(Town.Kind("rope"), 5, out var promised));
        Assert.Equal("Free in the town: 3", Tip("rope"));
        promised.ForEach(item => item.CancelReservation());

        town.Place("workshop", at: (14, 0), finished: true).Inventory.ExportItem(new(Town.Kind("rope")));
        town.RunUntil(() => town.Drifters[0].Carried() > 0);
        Assert.Equal("Free in the town: 8", Tip("rope"));

        string Tip(string kind)
        {
            town.Game.Point(Slot(strip, kind));
            town.Run(0.7f);
            return string.Join('\n', TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText.Split('\n')
                .Where(line => line.Contains("Free") || line.Contains("fires")));
        }
    }

    [Fact]
    public void The_tip_of_a_good_says_what_is_made_of_it_what_makes_it_and_where_it_lies()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        Assert.Equal("\nMade into: Bricks, Mussel pot\nMade by: Kelp lines (not researched yet)\nFound in: Kelp bed, Gull Rock",
            Tip("mussels"));
        Assert.Contains("\nMade by: Salt boiler\n", Tip("water"));
        Assets.Get<BuildableProperties>("water_press").Unlock();
        Assert.Contains("\nMade by: Salt boiler, Water press\n", Tip("water"));

        static string Tip(string kind) => ItemSources.Of(Town.Kind(kind)).Describe();
    }

    [Fact]
    public void The_limits_window_shows_the_limit_in_force_and_changes_it()
    {
        using var town = Town.Start(drifters: 0, content: StockTests.Sawmill);
        var (ui, limits, planks) = (GameManager.UIManager!, GameManager.ResourceManager!, Town.Kind("planks"));
        town.Place("sawmill", at: (7, 0), finished: true);
        ui.DisplayPanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        var field = Assert.Single(Scenes.FindAll<ResourceManagementInputField>());
        var input = field.GetInChildren<InputField>()!;
        Assert.Equal("26", input.Text);

        ui.ClosePanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        limits.UpdateResourceLimit(planks, 1);
        ui.DisplayPanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        // Whoever counts down quickly stops at 0; another press lifts the limit.
        Assert.Equal(["0", "0", "0"], new[] { "Less", "Less", "Less" }.Select(Press));
        town.Run(0.5f);
        Assert.Equal(["∞", "∞", "0", "1", "∞"], new[] { "Less", "Less", "More", "More", "Any" }.Select(Press));
        Type("3");
        town.Game.Hold(Part(field, "Less"), 3);
        Assert.Equal("0", input.Text);
        Assert.Equal([("12", 12), ("12", 12), ("∞", -5)], new[] { "12", "many", "-5" }.Select(Type));
        field.SetInfinite();
        town.Game.Hold(Part(field, "More"), 3);
        Assert.Equal("∞", input.Text);

        string Press(string button)
        {
            town.Game.Click(Part(field, button));
            return input.Text;
        }

        (string, int) Type(string text)
        {
            town.Game.Click(input);
            input.Text = text;
            town.Game.Tap(Key.Enter);
            return (input.Text, limits.ReturnResourceLimit(planks));
        }
    }

    [Fact]
    public void A_limit_that_is_being_typed_and_its_row_stay_when_a_building_is_finished()
    {
        using var town = Town.Start(drifters: 0, content: StockTests.Sawmill);
        town.Place("sawmill", at: (7, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        var field = Assert.Single(Scenes.FindAll<ResourceManagementInputField>());
        var input = field.GetInChildren<InputField>()!;
        town.Game.Click(input);
        input.Text = "4";
        town.Place("salt_boiler", at: (-7, 0), finished: true);
        town.Run(0.3f);
        Assert.Equal("4", input.Text);

        // A quick save takes along what was typed. This town has no name yet, and the player is told so.
        town.Game.Tap(Key.F5);
        Assert.Equal(4, GameManager.ResourceManager!.ReturnResourceLimit(Town.Kind("planks")));
        town.Game.Click("OK");
        town.Game.Tap(Key.Enter);
        Assert.Equal(4, GameManager.ResourceManager!.ReturnResourceLimit(Town.Kind("planks")));
        Assert.Equal(["planks", "water", "salt"], Scenes.FindAll<ResourceManagementInputField>()
            .OrderBy(row => row.Transform.SiblingIndex).Select(row => row.ItemProperties.Name));
    }

    [Fact]
    public void A_limit_takes_only_digits_and_Tab_keeps_it_and_leads_to_the_next()
    {
        using var town = Town.Start(drifters: 0);
        town.Place("salt_boiler", at: (-7, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        var fields = Scenes.FindAll<ResourceManagementInputField>().OrderBy(row => row.Transform.SiblingIndex).ToArray();
        town.Game.Click(fields[0].GetInChildren<InputField>()!);
        foreach (var sign in "x2o4") town.Game.Type($"{sign}");
        town.Game.Tap(Key.Tab);
        town.Game.Type("17");
        town.Game.Tap(Key.Enter);
        Assert.Equal([24, 17],
            fields.Select(row => GameManager.ResourceManager!.ReturnResourceLimit(row.ItemProperties)).Take(2));
    }

    [Fact]
    public void A_limits_hints_and_buttons_say_what_the_next_step_does()
    {
        using var town = Town.Start(drifters: 0, content: StockTests.Sawmill);
        town.Place("sawmill", at: (7, 0), finished: true);
        town.Game.TakeGamepad();
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("planks"), ResourceManager.NoLimit);
        GameManager.UIManager!.DisplayPanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        var field = Assert.Single(Scenes.FindAll<ResourceManagementInputField>());
        Assert.Equal("minus 0", $"{Sign("Less")} {Sign("More")}");
        foreach (var (limit, less, more, hints, signs) in new[]
        {
            (ResourceManager.NoLimit, "No limit\n<color=bad>None is set.</color>", "Set a limit (from 0)",
                "Set a limit (from 0)", "minus 0"),
            (0, "No limit", "More", "More, No limit", "infinity plus"),
            (1, "Fewer", "More", "Fewer, More, No limit", "minus plus"),
        })
        {
            field.SetLimit(limit);
            town.Run(0.3f);
            Assert.Equal((less, more), (Tip("Less"), Tip("More")));
            Assert.Equal(signs, $"{Sign("Less")} {Sign("More")}");
            Assert.Equal(hints.Split(", ").Order(), Scenes.FindAll<CtlmapActionInfoBarAction>()
                .Select(hint => hint.GetInChildren<Label>()!.Text).Except(["Select", "Back", "Pointer"]).Order());
        }
        field.SetInfinite();
        var pad = new PadInHand(town.Game);
        pad.Tap(PadButton.RightShoulder);
        Assert.Equal(0, GameManager.ResourceManager!.ReturnResourceLimit(field.ItemProperties));
        // The longer it is held, the faster it grows.
        pad.Tap(PadButton.RightShoulder, 4);
        Assert.InRange(GameManager.ResourceManager.ReturnResourceLimit(field.ItemProperties), 45, 150);

        string Tip(string button) => TooltipPanel.FormatTooltip(Part(field, button).Get<Tooltip>())!;

        string Sign(string button) =>
            Part(field, button).Get<Image>()!.ShownSprite?.Name + Part(field, button).GetInChildren<Label>()!.Text;
    }
}
