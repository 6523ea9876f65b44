using WrackleGame;

namespace Wrackle.Tests;

public class ProductionPanelTests
{
    [Fact]
    public void A_workshop_is_given_its_orders_with_the_mouse()
    {
        using var town = Town.Start(drifters: 0, stock: "old_net 7");
        var workshop = town.Producer("workshop");
        var rope = workshop.Order("twist_rope", 1);
        workshop.Select("saw_planks");
        town.Run(0.2f);
        var panel = Open<ProductionPanel>(town, workshop.Buildable);
        Assert.Same(Town.Kind("rope"), panel.SceneObject.Find("Queue")!.GetInChildren<RecipeItemDisplay>()!.ItemProperties);
        Assert.Empty(Scenes.FindAll<PassiveProducerPanel>());

        Click(town, panel.GetAllInChildren<ProductionPanelRecipeToggle>()[1]);
        for (var i = 0; i < 4; i++) Press("More");
        Assert.Equal((5, 3), (rope.AmountToProduce, rope.GetQueuedCount()));
        Assert.Contains(panel.GetAllInChildren<Label>(), label => label.Text == "7/2");

        Click(town, panel.SceneObject.Find("Queue")!.GetAllInChildren<Button>()[2]);
        Press("Less");
        Assert.Equal((1, 1, 5), (rope.AmountToProduce, rope.GetQueuedCount(), town.Stock("old_net")));

        Press("Always");
        Press("Higher");
        Assert.Equal((true, 3, 5), (rope.IsContinuous, rope.GetQueuedCount(), workshop.Priority.Score));
        Assert.Contains(panel.GetAllInChildren<Label>(), label => label.PlainText == "∞");

        void Press(string name) => Click(town, panel.GetAllInChildren<Selectable>().Single(control => control.Name == name));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void A_batch_takes_as_long_as_the_panel_says_once_somebody_is_at_work(int skill)
    {
        using var town = Town.Start(drifters: 1, stock: "old_net 2");
        town.Drifters[0].Attributes.SetExpertise(DrifterAttributes.AttributeType.Recycling, skill);
        var workshop = town.Producer("workshop");
        workshop.Order("twist_rope", 1);
        var panel = Open<ProductionPanel>(town, workshop.Buildable);
        town.RunUntil(() => workshop.IsProducing);
        town.Run(0.1f);
        var told = int.Parse(panel.SceneObject.Find("Card/Row/Time/Bar/Text")!.Get<Label>()!.Text[2..], null);
        var begun = Clock.Now;
        town.RunUntil(() => !workshop.IsProducing);
        Assert.InRange(Clock.Now - begun, told - 1, told + 0.1f);
    }

    [Fact]
    public void A_batch_in_the_queue_says_what_a_press_on_it_ends()
    {
        using var town = Town.Start(drifters: 0, stock: "old_net 9");
        var workshop = town.Producer("workshop");
        var rope = workshop.KeepMaking("twist_rope");
        var first = Open<ProductionPanel>(town, workshop.Buildable).SceneObject.Find("Queue")!.GetInChildren<Button>()!;
        string Hint()
        {
            town.Run(0.1f);
            return TooltipPanel.FormatTooltip(first.Get<ItemTooltip>())!.Split('\n')[^1];
        }
        Assert.Equal("A press cancels this batch and ends <b>Keep making</b>.", Hint());
        Click(town, first);
        Assert.False(rope.IsContinuous);
        Assert.Equal("A press cancels this batch.", Hint());

        rope.IncreaseAmountToProduce(9);
        Assert.Equal("A press cancels this batch, and those of its order that have no place here yet.", Hint());
        Click(town, first);
        Assert.Equal(rope.GetQueuedCount(), rope.AmountToProduce);
    }

    [Theory]
    [InlineData("More", 2)]
    [InlineData("Less", 0)]
    public void Plus_and_minus_say_that_they_end_what_is_made_for_ever(string button, int left)
    {
        using var town = Town.Start(drifters: 0, stock: "old_net 3");
        var workshop = town.Producer("workshop");
        var rope = workshop.KeepMaking("twist_rope");
        var panel = Open<ProductionPanel>(town, workshop.Buildable);
        var step = panel.SceneObject.Find($"Card/Order/{button}")!.Get<Button>()!;
        string Hint() => TooltipPanel.FormatTooltip(step.Get<Tooltip>())!;
        town.Run(0.1f);
        Assert.Contains("End <b>Keep making</b>", Hint());
        // A number on the buttons would look like two more counts beside the order's.
        Assert.Equal(["∞", "Keep making"], panel.SceneObject.Find("Card/Order")!.GetAllInChildren<Label>()
            .Select(label => label.PlainText).Where(text => text != ""));
        town.Game.Hold(step, 1);
        Assert.True(rope.IsContinuous);
        Click(town, step);
        town.Run(0.1f);
        Assert.Equal(left, rope.AmountToProduce);
        Assert.DoesNotContain("Keep making", Hint());
    }

    [Fact]
    public void The_order_on_a_recipes_button_is_told_from_a_number_of_things()
    {
        using var town = Town.Start(drifters: 0);
        var workshop = town.Producer("workshop");
        var recipe = workshop.Order("twist_rope", 2);
        var toggle = Open<ProductionPanel>(town, workshop.Buildable).GetAllInChildren<ProductionPanelRecipeToggle>()
            .Single(toggle => toggle.Recipe == recipe);
        string Told()
        {
            town.Run(0.1f);
            return string.Join(' ', toggle.GetAllInChildren<Label>().Select(label => label.PlainText))
                + TooltipPanel.FormatTooltip(toggle.Get<ItemTooltip>()!)!.Split('\n')[^1];
        }
        Assert.Equal("2The number counts the batches still to be made.", Told());
        recipe.ToggleContinuous();
        Assert.Equal("∞∞: <b>Keep making</b> is ticked.", Told());
        recipe.SetAmountToProduce(0);
        Assert.DoesNotContain("0", Told());
    }

    [Fact]
    public void Locked_recipes_are_not_offered()
    {
        using var town = Town.Start(drifters: 0);
        var panel = Open<ProductionPanel>(town, town.Beside("kitchen"));
        Assert.Equal(["steam_mussels", "grill_herring", "grill_bream"],
            panel.GetAllInChildren<ProductionPanelRecipeToggle>().Select(toggle => toggle.Recipe!.Properties.Name));
    }

    [Fact]
    public void A_farm_tells_what_it_lacks_and_how_long_it_takes_in_the_weather_of_the_moment()
    {
        using var town = Town.Start(drifters: 0);
        var rack = town.Producer("curing_rack");
        var panel = Open<PassiveProducerPanel>(town, rack.Buildable);
        Click(town, panel.GetAllInChildren<ProductionPanelRecipeToggle>()[1]);
        Assert.All(rack.QueuedRecipes, slot => Assert.Same(rack.Recipe("dry_kelp"), slot.Recipe));
        town.Game.Point(Scenes.FindAll<RecipeItemDisplay>().First(cell => cell.Name == "farm_cell"));
        town.Run(0.7f);
        var tip = TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText;
        Assert.Contains("Made by: Kelp lines", tip);
        Assert.EndsWith("Waiting for materials.", tip);

        town.SetWeather(new WeatherSample(12, 1, 1, 0, 0.9f));
        town.Run(0.2f);
        var texts = panel.GetAllInChildren<Label>().ConvertAll(label => label.Text);
        Assert.Contains("∞ days", texts);
        Assert.Contains("0/2", texts);
        Assert.Contains("0%", texts);
    }

    [Theory]
    [InlineData(0.4f, false)]
    [InlineData(0.6f, true)]
    public void Dew_nets_promise_murky_water_where_the_air_is_foul(float dirt, bool isFoul)
    {
        using var town = Town.Start(drifters: 0);
        Town.Override(Assets.Get<ProductionRecipeProperties>("catch_dew"), "_pollutionEffects",
            new PollutionLevelValue[] { new(PollutionLevels.None, dirt) });
        var panel = Open<PassiveProducerPanel>(town, town.Beside("dew_catcher"));
        Assert.Equal(isFoul, panel.GetAllInChildren<Label>().Exists(label => label.PlainText.EndsWith("becomes Murky water.")));
        Assert.Contains(ItemSources.Of(Town.Kind("murky_water")).Makers, building => building.Name == "Dew nets");
    }

    [Fact]
    public void A_chamber_that_is_at_work_shows_what_it_makes_also_when_the_kiln_is_set_to_something_else_by_now()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 14");
        var kiln = town.Producer("tar_kiln");
        kiln.Select("sweat_tar");
        town.RunUntil(() => kiln.QueuedRecipes.Exists(batch => batch.RecipeStage == QueuedRecipe.Stage.Producing));
        var atWork = kiln.QueuedRecipes.FindIndex(batch => batch.RecipeStage == QueuedRecipe.Stage.Producing);
        kiln.Select("burn_charcoal");
        var panel = Open<PassiveProducerPanel>(town, kiln.Buildable);
        var chamber = panel.GetAllInChildren<RecipeItemDisplay>().FindAll(cell => cell.Name == "farm_cell")[atWork];
        Assert.Contains(Town.Kind("tar").InventorySprite, chamber.GetAllInChildren<Image>().Select(image => image.Sprite));
        town.Game.Point(chamber);
        town.Run(0.7f);
        Assert.EndsWith("Becomes: Tar", TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText);
    }

    [Theory]
    [InlineData("tar_kiln", "burn_charcoal", "driftwood 14", "2/3")]
    [InlineData("workshop", "saw_planks", "driftwood 5", "3/2")]
    public void What_a_batch_has_taken_in_is_not_counted_for_the_next(string building, string recipe, string stock, string shown)
    {
        using var town = Town.Start(drifters: 2, stock: stock);
        var producer = town.Producer(building);
        if (producer.IsFarm) producer.Select(recipe);
        else producer.Order(recipe, 1);
        producer.Buildable.OnSelected(playSelectionSound: false);
        town.RunUntil(() => producer.QueuedRecipes.TrueForAll(batch => batch.RecipeStage == QueuedRecipe.Stage.Producing));
        town.Run(0.2f);
        var card = Assert.Single(Scenes.FindAll<RecipeDisplay>());
        Assert.Equal(shown, card.GetInChildren<RecipeItemDisplay>()!.GetInChildren<Label>()!.Text);
    }

    [Fact]
    public void The_window_names_all_that_the_sign_above_the_roof_stands_for()
    {
        using var town = Town.Start(drifters: 0, stock: "mussels 6");
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        var kitchen = town.Producer("kitchen");
        kitchen.KeepMaking("steam_mussels");
        kitchen.KeepMaking("grill_herring");
        town.Run(1);
        var panel = Open<BuildableAlertPanel>(town, kitchen.Buildable);
        Assert.True(TooltipPanel.TryGetTooltipBuilder(out var builder));
        Assert.Equal("Kitchen\nOut of fuel: Driftwood.", kitchen.Buildable.GetTooltip(builder));
        var labels = panel.GetAllInChildren<Label>();
        Assert.Equal(["Out of fuel: Driftwood.", "Grill herring: The stores lack what it needs."],
            labels.Select(label => label.PlainText));
        Assert.True(labels[0].TextRect.Height > labels[0].Style.Size, "It is written smaller than it need be.");
    }

    [Fact]
    public void A_kiln_that_is_switched_off_says_so_also_while_its_charcoal_waits_at_the_limit()
    {
        using var town = Town.Start(drifters: 0, stock: "charcoal 2");
        var kiln = town.Beside("tar_kiln");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("charcoal"), 2);
        kiln.Inventory.AddItem(new(Town.Kind("charcoal")), SubInventoryType.Export);
        town.Run(40);
        Assert.Contains("limit_reached", kiln.Get<Producer>()!.Alerts().Select(alert => alert.Name));
        kiln.Deactivate();
        town.Run(1);
        string[] both = ["Switched off.", "Limit reached: see Production limits."];
        Assert.Equal(both, Open<BuildableAlertPanel>(town, kiln).GetAllInChildren<Label>().Select(label => label.PlainText));
        List<PlaceableAlertProperties> signs = [];
        kiln.PopulateSigns(signs, PlaceableAlertProperties.AlertType.Minor);
        Assert.Equal(both, signs.Select(sign => TextManager.ReplaceVariables(sign.Summary.Text, kiln)).Reverse());
    }

    [Fact]
    public void A_boiler_whose_next_batch_would_pass_the_limit_says_so_in_the_words_of_the_limits_window()
    {
        using var town = Town.Start(drifters: 0, stock: "water 3, driftwood 5");
        var boiler = town.Producer("salt_boiler");
        var batch = ResourceManager.ReturnBatch(Town.Kind("water"));
        foreach (var (limit, reason) in ((int, string)[])[(2 + batch, "Batch won't fit"), (3, "Limit reached")])
        {
            GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("water"), limit);
            boiler.SelectedRecipe.SetAmountToProduce(1);
            town.Run(1);
            Assert.Equal($"{boiler.Buildable.Name}\n{reason}: see Production limits.", boiler.Buildable.GetTooltip(null!));
        }
    }

    [Fact]
    public void What_holds_up_another_recipe_than_the_one_on_show_is_told_with_its_name()
    {
        using var town = Town.Start(drifters: 0, stock: "planks 2");
        var workshop = town.Producer("workshop");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("planks"), 2);
        workshop.KeepMaking("saw_planks");
        var panel = Open<BuildableAlertPanel>(town, workshop.Buildable);
        string Told() => Assert.Single(panel.GetAllInChildren<Label>()).PlainText;
        Assert.Equal("Limit reached: see Production limits.", Told());

        workshop.Select("twist_rope");
        town.Run(0.4f);
        Assert.Equal("Planks: Limit reached: see Production limits.", Told());
        var tabs = Scenes.FindFirst<PanelTabContainer>()!.RectTransform;
        var place = tabs.ScreenRect;
        workshop.Order("twist_rope", 1);
        town.Run(0.4f);
        Assert.Contains("Rope: The stores lack what it needs.", panel.GetAllInChildren<Label>().Select(label => label.PlainText));
        Assert.Equal(place, tabs.ScreenRect);
    }

    [Theory]
    [InlineData("steam_mussels")]
    [InlineData("grill_herring")]
    public void A_kitchen_that_only_a_limit_keeps_from_feeding_the_hungry_says_so_before_what_the_stores_lack(
        string selected)
    {
        using var town = Town.Start(drifters: 1, stock: "mussels 10, driftwood 9", needs: true);
        var kitchen = town.Producer("kitchen");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("mussel_pot"), 0);
        kitchen.Order("grill_herring", 99);
        kitchen.Order("steam_mussels", 99);
        kitchen.Select(selected);
        town.Run(1);
        Assert.True(TooltipPanel.TryGetTooltipBuilder(out var builder));
        string[] reasons =
            ["Mussel pot: Limit reached: see Production limits.", "Grill herring: The stores lack what it needs."];
        Assert.Equal(["Kitchen", .. reasons], kitchen.Buildable.GetTooltip(builder).Split('\n'));
        var panel = Open<BuildableAlertPanel>(town, kitchen.Buildable);
        Assert.Equal(reasons, panel.GetAllInChildren<Label>().Select(label => label.PlainText));

        kitchen.TryReturnRecipe(Assets.Get<ProductionRecipeProperties>("grill_herring"), out var herring);
        herring!.SetAmountToProduce(0);
        town.Drifters[0].Vitals.Hunger.SetValue(-10);
        town.Run(1);
        List<PlaceableAlertProperties> signs = [];
        kitchen.Buildable.PopulateSigns(signs, PlaceableAlertProperties.AlertType.Major);
        Assert.Equal(["limit_in_need"], signs.Select(shown => shown.Name));
        var warning = Scenes.FindAll<VitalsLoweredWarningBubble>().Single(bubble => bubble.Name == "Hunger");
        Assert.Contains("Raise the limit", warning.ReplaceVariables("%ADVICE%"));
    }

    [Fact]
    public void What_a_swimmer_still_carries_is_on_the_way_to_the_kitchen_and_not_lacking()
    {
        using var town = Town.Start(drifters: 1, stock: "mussels 2");
        town.Float("mussels 1", (30, 0));
        town.Mark((30, 0));
        var kitchen = town.Producer("kitchen");
        kitchen.Order("steam_mussels", 1);
        town.Run(1);
        Assert.Equal("Kitchen\nThe stores lack what it needs.", kitchen.Buildable.GetTooltip(null!));
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 1);
        town.Run(0.5f);
        Assert.Equal("Kitchen\nWhat it needs is on the way to a store.", kitchen.Buildable.GetTooltip(null!));
        town.RunUntil(() => kitchen.QueuedRecipes.Count, reaches: 1);
    }

    [Fact]
    public void An_old_limit_on_fish_is_named_by_the_rack_that_lacks_it_and_by_the_count_of_meals()
    {
        using var town = Town.Start(drifters: 1, stock: "salt 4");
        town.Place("fishing_hut", at: (30, 0), finished: true);
        var rack = town.Producer("curing_rack");
        rack.Select("salt_herring");
        var meals = Scenes.FindAll<ItemCounter>().Single(counter => counter.Name == "Food");
        town.Run(1);
        Assert.Equal("The stores lack what it needs.", Told());
        Assert.DoesNotContain("limit", meals.ReplaceVariables("%LOW%"));

        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("herring"), 0);
        Assert.Equal("The stores lack what it needs. Held back by your production limits: Herring (limit 0)", Told());
        Assert.EndsWith("\nHeld back by your production limits: Herring (limit 0)", meals.ReplaceVariables("%LOW%"));

        string Told() => rack.Buildable.GetTooltip(null!).Split('\n')[1];
    }

    [Fact]
    public void A_kitchen_that_full_stores_keep_from_its_fuel_and_fish_says_that_they_take_none()
    {
        using var town = Town.Start(drifters: 0, stock: "mussels 6");
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        var kitchen = town.Producer("kitchen");
        kitchen.Order("steam_mussels", 1);
        kitchen.Order("grill_herring", 1);
        town.Give($"scrap {town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        town.Run(1);
        var panel = Open<BuildableAlertPanel>(town, kitchen.Buildable);
        Assert.Equal(
            [
                "Out of fuel: Driftwood. No store takes Driftwood: clear one or allow it",
                "Grill herring: The stores lack what it needs. No store takes Herring: clear one or allow it",
            ],
            panel.GetAllInChildren<Label>().Select(label => label.PlainText));

        town.Place("fishing_hut", at: (30, 0), finished: true);
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("herring"), 0);
        town.Run(1);
        var (fire, order) = (panel.GetAllInChildren<Label>()[0], panel.GetAllInChildren<Label>()[1]);
        Assert.EndsWith("allow it. Held back by your production limits: Herring (limit 0)", order.PlainText);
        Assert.True(order.TextRect.Height <= order.RectTransform.Height + 0.1f, "It covers what is below.");
        Assert.Equal(32, fire.GetInParents<PlaceableAlertIcon>()!.Get<LayoutElement>()!.RectTransform.Height);
    }

    [Fact]
    public void A_forge_that_burns_its_last_charcoal_names_the_order_that_got_none()
    {
        using var town = Town.Start(drifters: 0, stock: "charcoal 1, scrap 4, bottles 3");
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        var forge = town.Producer("forge");
        forge.Order("forge_fittings", 2);
        forge.Order("blow_glass", 1);
        forge.Select("forge_fittings");
        var panel = Open<BuildableAlertPanel>(town, forge.Buildable);
        Assert.Equal("Glass: Out of fuel: Charcoal. Spoken for: 1 x Charcoal",
            panel.GetAllInChildren<Label>()[0].PlainText);
    }

    [Fact]
    public void A_loft_that_can_lay_rope_waits_for_a_worker_though_its_canvas_lacks_some()
    {
        using var town = Town.Start(drifters: 0, stock: "kelp 4, rope 2");
        var loft = town.Producer("sail_loft");
        loft.Order("kelp_rope", 1);
        var canvas = loft.Order("weave_canvas", 2);
        foreach (var item in loft.QueuedRecipes[0].RecipeItems.ToArray())
        {
            item.TakeFromInventory();
            loft.Buildable.Inventory.AddItem(item, SubInventoryType.Import);
        }
        town.Run(1);
        Assert.Equal("ingredients_missing", Assert.Single(canvas.Malfunctions).Name);
        List<PlaceableAlertProperties> signs = [];
        loft.Buildable.PopulateSigns(signs, PlaceableAlertProperties.AlertType.Major);
        Assert.Empty(signs);
        Assert.Equal("Waiting for a worker: see the duty Crafting.",
            Assert.Single(Open<BuildableAlertPanel>(town, loft.Buildable).GetAllInChildren<Label>()).PlainText);

        loft.Recipe("kelp_rope").SetAmountToProduce(0);
        loft.CancelRecipe(0);
        town.Run(1);
        loft.Buildable.PopulateSigns(signs, PlaceableAlertProperties.AlertType.Major);
        Assert.Equal(["ingredients_missing"], signs.Select(sign => sign.Name).Distinct());
    }

    [Fact]
    public void A_click_on_the_limit_that_holds_a_workshop_up_opens_the_limits()
    {
        using var town = Town.Start(drifters: 0, stock: "planks 2");
        var workshop = town.Producer("workshop");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("planks"), 2);
        workshop.KeepMaking("saw_planks");
        var alerts = Open<BuildableAlertPanel>(town, workshop.Buildable);
        Click(town, Assert.Single(alerts.GetAllInChildren<Label>()));
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.ResourceManagementPanel));
    }

    [Fact]
    public void Work_that_waits_leads_to_the_duties_only_if_nobody_has_the_right_one()
    {
        using var town = Town.Start(drifters: 2, needs: true, stock: "driftwood 4");
        var workshop = town.Producer("workshop");
        town.SkipToNight();
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.IsSleeping), 30);
        workshop.Order("saw_planks", 1);
        AssertWaits("all are asleep.");
        town.Drifters[0].Assignment!.Stop(ProjectFlags.Cancelled | ProjectFlags.DoNotTryGoToTown);
        Assert.EndsWith("one will come.", workshop.Buildable.GetTooltip(null!));
        foreach (var drifter in town.Drifters) drifter.SetDuties((AssignmentType.Medicine, AssignmentPriority.Default));
        AssertWaits("see the duty Crafting.");

        void AssertWaits(string why)
        {
            town.Run(0.1f);
            Assert.EndsWith($"wait for a hauler: {why}", workshop.Buildable.GetTooltip(null!));
        }
    }

    [Fact]
    public void Whoever_is_on_the_way_to_a_workshop_isnt_said_to_be_busy()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 4");
        town.Drifters[0].SetDuties((AssignmentType.Hauling, AssignmentPriority.Default));
        var workshop = town.Producer("workshop");
        workshop.Order("saw_planks", 1);
        town.RunUntil(() => town.Drifters[0].Carried() > 0);
        Assert.Equal("Its materials wait for a hauler: one will come.", Tell());
        town.RunUntil(() => town.Drifters[0].Carried(), reaches: 0);
        town.Run(1);
        Assert.Equal("Waiting for a worker: see the duty Crafting.", Tell());
        town.Drifters[0].SetDuties((AssignmentType.Crafting, AssignmentPriority.Default));
        town.RunUntil(() => workshop.ProductionProject!.Assignments.Count > 0);
        Assert.Equal("Waiting for a worker: one will come.", Tell());

        string Tell() => TextManager.ReplaceVariables(workshop.Buildable.Status!.Summary.Text, workshop.Buildable);
    }

    [Fact]
    public void A_click_on_waiting_for_a_worker_opens_the_duties_at_the_workshops_own()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 4");
        town.Drifters[0].SetDuties((AssignmentType.Hauling, AssignmentPriority.Default));
        town.Drifters[1].SetDuties(
            (AssignmentType.Constructing, AssignmentPriority.Highest), (AssignmentType.Crafting, AssignmentPriority.Lowest));
        town.Queue(Work.Kind(AssignmentType.Constructing));
        var workshop = town.Producer("workshop");
        workshop.Order("saw_planks", 1);
        var alerts = Open<BuildableAlertPanel>(town, workshop.Buildable);
        const string busy =
            "Waiting for a worker: all are busy or resting. Raise Crafting in Duties, and one comes sooner.";
        Label? Line() => alerts.GetAllInChildren<Label>().Find(label => label.Text == busy);
        town.RunUntil(() => Line().Exists());
        Click(town, Line()!);
        town.Run(0.3f);
        var cell = Assert.IsType<AssignmentBox>(Scenes.FindFirst<DrifterDutiesPanel>()!.SelectedCell, exactMatch: false);
        Assert.Equal(workshop.Duty, cell.Type);
    }

    [Fact]
    public void Plus_and_minus_are_grey_and_say_why_where_they_would_do_nothing()
    {
        using var town = Town.Start(drifters: 0);
        var workshop = town.Producer("workshop");
        var rope = workshop.Select("twist_rope");
        var panel = Open<ProductionPanel>(town, workshop.Buildable);
        Assert.Equal(["Less"], Grey());
        rope.SetAmountToProduce(98);
        Click(town, panel.SceneObject.Find("Card/Order/More")!.Get<Button>()!);
        Assert.Equal(["More"], Grey());
        Assert.Contains("No order can be larger.",
            TooltipPanel.FormatTooltip(panel.SceneObject.Find("Card/Order/More")!.Get<Tooltip>()));
        for (var i = 0; i < 2; i++) Click(town, panel.SceneObject.Find("Priority/Higher")!.Get<Button>()!);
        Assert.Equal(["More", "Higher"], Grey());

        IEnumerable<string> Grey()
        {
            town.Run(0.1f);
            return panel.GetAllInChildren<Button>().Where(button => !button.Interactable).Select(button => button.Name);
        }
    }

    [Fact]
    public void Of_two_recipes_for_the_same_thing_the_one_that_is_held_up_is_told_by_its_own_name()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 9");
        var boiler = town.Producer("salt_boiler");
        boiler.Order("boil_murky", 1);
        boiler.Select("boil_water");
        var panel = Open<BuildableAlertPanel>(town, boiler.Buildable);
        Assert.Contains("Boil murky water: The stores lack what it needs.",
            panel.GetAllInChildren<Label>().Select(label => label.PlainText));
    }

    [Fact]
    public void Where_a_recipe_lacks_what_the_town_still_counts_the_cells_tooltip_says_that_it_is_spoken_for()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 2");
        Assert.True(town.Community.Inventory.TryReserveItems(Town.Kind("driftwood"), 2, out var promised));
        Open<PassiveProducerPanel>(town, town.Beside("tar_kiln"));
        var cell = Assert.Single(Scenes.FindAll<RecipeDisplay>()).GetInChildren<RecipeItemDisplay>()!;
        Assert.Equal("0/3", cell.GetInChildren<Label>()!.Text);
        town.Game.Point(cell);
        town.Run(0.7f);
        Assert.EndsWith("Already spoken for: 2", TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText);
        promised.ForEach(item => item.CancelReservation());
    }

    [Fact]
    public void The_cell_of_an_ingredient_names_the_limit_that_keeps_it_from_being_made()
    {
        using var town = Town.Start(drifters: 0);
        var loft = town.Producer("sail_loft");
        loft.Select("weave_canvas");
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("rope"), 0);
        Open<ProductionPanel>(town, loft.Buildable);
        var cell = Assert.Single(Scenes.FindAll<RecipeDisplay>()).GetInChildren<RecipeItemDisplay>()!;
        town.Game.Point(cell);
        town.Run(0.7f);
        Assert.EndsWith("Limit reached (production limit: 0)", TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText);
    }

    [Fact]
    public void A_click_tells_the_angler_to_leave_a_kind()
    {
        using var town = Town.Start(drifters: 0);
        var hut = town.Beside("fishing_hut");
        var panel = Open<SalvagerPanel>(town, hut);
        Click(town, panel.GetAllInChildren<SalvagerPanelToggle>()[1]);
        Assert.Equal([true, false], hut.Get<Salvager>()!.SalvageableCategories.Select(category => category.Enabled));
    }

    static T Open<T>(Town town, Buildable building) where T : Component
    {
        building.OnSelected(playSelectionSound: false);
        town.Run(0.4f);
        return Assert.Single(Scenes.FindAll<T>());
    }

    static void Click(Town town, UiElement control)
    {
        town.Game.Click(control);
        town.Run(0.2f);
    }
}
