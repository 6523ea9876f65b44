/*
 * Drives the panels of producers and of the fishing hut as a player would, and compares what they
 * show with the state of the orders behind them. Most tests start a town, give an order in code,
 * open a panel by selecting the building, then click or point and read labels, tooltips or queue
 * counts. The town's time moves only when a test runs it, so a change has to be followed by a
 * short run before the interface is read. Several towns have no drifters, which keeps batches
 * waiting in the queue while they are examined.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class ProductionPanelTests
{
    [Fact]
    public void A_workshop_is_given_its_orders_with_the_mouse()
    {
        using var town = Town.Start(drifters: 0, stock: "old_net 7");
        var workshop = town.Producer("workshop");
        // The order is for rope but planks are selected afterwards, so the queue has to show rope
        // by its batches and not by the recipe that is selected.
        var rope = workshop.Order("twist_rope", 1);
        workshop.Select("saw_planks");
        town.Run(0.2f);
        var panel = Open<ProductionPanel>(town, workshop.Buildable);
        Assert.Same(Town.Kind("rope"), panel.SceneObject.Find("Queue")!.GetInChildren<RecipeItemDisplay>()!.ItemProperties);
        Assert.Empty(Scenes.FindAll<PassiveProducerPanel>());

        // The second toggle is the rope recipe, and the buttons work on the recipe selected. Four
        // presses on More turn the order of 1 into 5, of which only 3 find a place in the queue.
        Click(town, panel.GetAllInChildren<ProductionPanelRecipeToggle>()[1]);
        for (var i = 0; i < 4; i++) Press("More");
        Assert.Equal((5, 3), (rope.AmountToProduce, rope.GetQueuedCount()));
        Assert.Contains(panel.GetAllInChildren<Label>(), label => label.Text == "7/2");

        // Pressing the third batch cancels it together with the two of the order that had no
        // place, so 5 becomes 2, and Less makes that 1. The batch that is left accounts for two of
        // the seven nets, hence a stock of 5.
        Click(town, panel.SceneObject.Find("Queue")!.GetAllInChildren<Button>()[2]);
        Press("Less");
        Assert.Equal((1, 1, 5), (rope.AmountToProduce, rope.GetQueuedCount(), town.Stock("old_net")));

        // An endless order fills the three places of the queue again, though a moment ago only one
        // batch was left.
        Press("Always");
        Press("Higher");
        Assert.Equal((true, 3, 5), (rope.IsContinuous, rope.GetQueuedCount(), workshop.Priority.Score));
        Assert.Contains(panel.GetAllInChildren<Label>(), label => label.PlainText == "∞");

        // Single throws if two controls in the panel share the name or none has it, so the names
        // used here must stay unique within the panel.
        void Press(string name) => Click(town, panel.GetAllInChildren<Selectable>().Single(control => control.Name == name));
    }

    [Fact]
    public void A_card_counts_what_is_free_to_its_order()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 13");
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        var workshop = town.Producer("workshop");
        workshop.KeepMaking("saw_planks");
        var panel = Open<ProductionPanel>(town, workshop.Buildable);
        // The stock is 13 throughout and only the order changes. Under the balancing set above, an
        // endless order finds nothing free to it and reads 0/2, while the order for one batch
        // given next may count all 13.
        Assert.Contains(panel.GetAllInChildren<Label>(), label => label.Text == "0/2");
        workshop.Order("saw_planks", 1);
        town.Run(0.1f);
        Assert.Contains(panel.GetAllInChildren<Label>(), label => label.Text == "13/2");
    }

    /// <summary>
    /// The two rows let the same batch be made without skill and with skill 10, so the time on the
    /// panel has to follow the worker and cannot be a fixed number of the recipe.
    /// </summary>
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
        // The time is read only once the batch is being made, because before that no worker is
        // there whose skill could count.
        town.RunUntil(() => workshop.IsProducing);
        town.Run(0.1f);
        var told = int.Parse(panel.SceneObject.Find("Card/Row/Time/Bar/Text")!.Get<Label>()!.Text[2..], null);
        var begun = Clock.Now;
        town.RunUntil(() => !workshop.IsProducing);
        // The label holds a whole number after its first two characters, so the true time may lie
        // up to 1 below it: a label of 20 allows 19 to 20.1. The tenth at the top leaves room for
        // the steps in which the town runs.
        Assert.InRange(Clock.Now - begun, told - 1, told + 0.1f);
    }

    [Fact]
    public void A_batch_in_the_queue_says_what_a_press_on_it_ends()
    {
        using var town = Town.Start(drifters: 0, stock: "old_net 9");
        var workshop = town.Producer("workshop");
        var rope = workshop.KeepMaking("twist_rope");
        var first = Open<ProductionPanel>(town, workshop.Buildable).SceneObject.Find("Queue")!.GetInChildren<Button>()!;
        // Lets the tooltip catch up with the last click or order, then returns only its last line,
        // where the effect of a press is told.
        string Hint()
        {
            town.Run(0.1f);
            return TooltipPanel.FormatTooltip(first.Get<ItemTooltip>())!.Split('\n')[^1];
        }
        Assert.Equal("A press cancels this batch and ends <b>Keep making</b>.", Hint());
        Click(town, first);
        Assert.False(rope.IsContinuous);
        Assert.Equal("A press cancels this batch.", Hint());

        // Nine more batches are more than the queue has room for, so the order now has a part
        // without a place. The press has to drop that part too, which leaves the amount equal to
        // the number queued.
        rope.IncreaseAmountToProduce(9);
        Assert.Equal("A press cancels this batch, and those of its order that have no place here yet.", Hint());
        Click(town, first);
        Assert.Equal(rope.GetQueuedCount(), rope.AmountToProduce);
    }

    /// <summary>
    /// Both buttons end the endless order and step from a count of one: More leaves 2 and Less
    /// leaves 0.
    /// </summary>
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
        // The hint is read before and after the press, since the warning must go once there is
        // nothing endless left to end.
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
        // Joins the texts on the button and the last line of its tooltip with nothing between
        // them. That is why the 2 runs straight into the sentence, and why an endless order gives
        // two signs, one from the label and one from the tooltip.
        string Told()
        {
            town.Run(0.1f);
            return string.Join(' ', toggle.GetAllInChildren<Label>().Select(label => label.PlainText))
                + TooltipPanel.FormatTooltip(toggle.Get<ItemTooltip>()!)!.Split('\n')[^1];
        }
        Assert.Equal("2The number counts the batches still to be made.", Told());
        recipe.ToggleContinuous();
        Assert.Equal("∞∞: <b>Keep making</b> is ticked.", Told());
        // With nothing ordered the button must carry no count at all, not a zero.
        recipe.SetAmountToProduce(0);
        Assert.DoesNotContain("0", Told());
    }

    [Fact]
    public void Locked_recipes_are_not_offered()
    {
        using var town = Town.Start(drifters: 0);
        var panel = Open<ProductionPanel>(town, town.Beside("kitchen"));
        // The names are compared as a whole list, so a recipe too many, one missing or a changed
        // order fails the test.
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
        // On a farm the choice of a recipe is enough: every slot takes it over, without an amount
        // being ordered.
        Assert.All(rack.QueuedRecipes, slot => Assert.Same(rack.Recipe("dry_kelp"), slot.Recipe));
        town.Game.Point(Scenes.FindAll<RecipeItemDisplay>().First(cell => cell.Name == "farm_cell"));
        // The pointer has to rest on the cell for a while before the tooltip is there to be read.
        town.Run(0.7f);
        var tip = TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText;
        Assert.Contains("Made by: Kelp lines", tip);
        Assert.EndsWith("Waiting for materials.", tip);

        // The tooltip was checked before this change of weather. In the new weather the curing
        // makes no headway, so the time left has no end and the label says so in place of a
        // number.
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
        // The field is named by a string, so renaming it breaks this test only when it runs, not
        // when it is compiled. The rows put the dirt on both sides of the bound: 0.4 gives no
        // warning and 0.6 does.
        Town.Override(Assets.Get<ProductionRecipeProperties>("catch_dew"), "_pollutionEffects",
            new PollutionLevelValue[] { new(PollutionLevels.None, dirt) });
        var panel = Open<PassiveProducerPanel>(town, town.Beside("dew_catcher"));
        Assert.Equal(isFoul, panel.GetAllInChildren<Label>().Exists(label => label.PlainText.EndsWith("becomes Murky water.")));
    }

    [Fact]
    public void A_chamber_that_is_at_work_shows_what_it_makes_also_when_the_kiln_is_set_to_something_else_by_now()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 29");
        var kiln = town.Producer("tar_kiln");
        kiln.Select("sweat_tar");
        town.RunUntil(() => kiln.QueuedRecipes.Exists(batch => batch.RecipeStage == QueuedRecipe.Stage.Producing));
        // The place of the working chamber is noted before the kiln is set to charcoal. The
        // panel's cells stand in the order of the queued recipes, so the same index finds the
        // chamber's cell below.
        var atWork = kiln.QueuedRecipes.FindIndex(batch => batch.RecipeStage == QueuedRecipe.Stage.Producing);
        kiln.Select("burn_charcoal");
        var panel = Open<PassiveProducerPanel>(town, kiln.Buildable);
        var chamber = panel.GetAllInChildren<RecipeItemDisplay>().FindAll(cell => cell.Name == "farm_cell")[atWork];
        Assert.Contains(Town.Kind("tar").InventorySprite, chamber.GetAllInChildren<Image>().Select(image => image.Sprite));
        town.Game.Point(chamber);
        town.Run(0.7f);
        Assert.EndsWith("Becomes: Tar", TooltipPanel.Instance!.GetInChildren<Label>()!.PlainText);
    }

    /// <summary>
    /// The kiln's batches need 3 driftwood, and four of them at work have taken 12 of the 14, which
    /// leaves 2/3. The workshop's one batch has taken 2 of 5, which leaves 3/2.
    /// </summary>
    [Theory]
    [InlineData("tar_kiln", "burn_charcoal", "driftwood 14", "2/3")]
    [InlineData("workshop", "saw_planks", "driftwood 5", "3/2")]
    public void What_a_batch_has_taken_in_is_not_counted_for_the_next(string building, string recipe, string stock, string shown)
    {
        using var town = Town.Start(drifters: 2, stock: stock);
        var producer = town.Producer(building);
        if (producer.IsFarm) producer.Select(recipe);
        else producer.Order(recipe, 1);
        // Selected directly and not through Open, because a farm and a workshop open panels of
        // different types; the recipe card looked up below is common to both.
        producer.Buildable.OnSelected(playSelectionSound: false);
        town.RunUntil(() => producer.QueuedRecipes.TrueForAll(batch => batch.RecipeStage == QueuedRecipe.Stage.Producing));
        town.Run(0.2f);
        var card = Assert.Single(Scenes.FindAll<RecipeDisplay>());
        Assert.Equal(shown, card.GetInChildren<RecipeItemDisplay>()!.GetInChildren<Label>()!.Text);
    }

    [Fact]
    public void A_loft_that_can_lay_rope_waits_for_a_worker_though_its_canvas_lacks_some()
    {
        using var town = Town.Start(drifters: 0, stock: "kelp 4, rope 2");
        var loft = town.Producer("sail_loft");
        loft.Order("kelp_rope", 1);
        var canvas = loft.Order("weave_canvas", 2);
        // Nobody is there to carry, so the test itself moves the goods of the first batch from the
        // store into the loft. ToArray fixes the list beforehand, so the loop does not depend on
        // what moving an item does to it.
        foreach (var item in loft.QueuedRecipes[0].RecipeItems.ToArray())
        {
            item.TakeFromInventory();
            loft.Buildable.Inventory.AddItem(item, SubInventoryType.Import);
        }
        town.Run(1);
        // The lack is noted on the canvas order but not raised for the loft as a whole, since the
        // rope batch has all it needs and only wants a worker.
        Assert.Equal("ingredients_missing", canvas.Malfunction?.Alert.Name);
        Assert.Empty(loft.Alerts());
        Assert.Equal("Waiting for a worker.",
            Assert.Single(Open<BuildableAlertPanel>(town, loft.Buildable).GetAllInChildren<Label>()).PlainText);

        // Both the order and its supplied batch are withdrawn. Only canvas is left then, and its
        // lack becomes the alert of the loft.
        loft.Recipe("kelp_rope").SetAmountToProduce(0);
        loft.CancelRecipe(0);
        town.Run(1);
        Assert.Equal(["ingredients_missing"], loft.Alerts().Select(alert => alert.Name));
    }

    [Fact]
    public void A_click_on_the_limit_that_holds_a_workshop_up_opens_the_limits()
    {
        using var town = Town.Start(drifters: 0, stock: "planks 2");
        var workshop = town.Producer("workshop");
        // The limit equals the two planks in stock, so it is reached from the start and the
        // endless order is held up at once.
        GameManager.ResourceManager!.UpdateResourceLimit(Town.Kind("planks"), 2);
        workshop.KeepMaking("saw_planks");
        var alerts = Open<BuildableAlertPanel>(town, workshop.Buildable);
        Click(town, Assert.Single(alerts.GetAllInChildren<Label>()));
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.ResourceManagementPanel));
    }

    [Fact]
    public void Plus_and_minus_are_grey_and_say_why_where_they_would_do_nothing()
    {
        using var town = Town.Start(drifters: 0);
        var workshop = town.Producer("workshop");
        var rope = workshop.Select("twist_rope");
        var panel = Open<ProductionPanel>(town, workshop.Buildable);
        Assert.Equal(["Less"], Grey());
        // One click from 98 reaches 99, the largest order there can be. Less is no longer grey by
        // then, because there is something to take away.
        rope.SetAmountToProduce(98);
        Click(town, panel.SceneObject.Find("Card/Order/More")!.Get<Button>()!);
        Assert.Equal(["More"], Grey());
        Assert.Contains("No order can be larger.",
            TooltipPanel.FormatTooltip(panel.SceneObject.Find("Card/Order/More")!.Get<Tooltip>()));
        // Two presses take the priority from where it starts to its top, where Higher has nothing
        // left to do.
        for (var i = 0; i < 2; i++) Click(town, panel.SceneObject.Find("Priority/Higher")!.Get<Button>()!);
        Assert.Equal(["More", "Higher"], Grey());

        IEnumerable<string> Grey()
        {
            town.Run(0.1f);
            return panel.GetAllInChildren<Button>().Where(button => !button.Interactable).Select(button => button.Name);
        }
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

    /// <summary>
    /// Selects the building, gives its panel time to appear and returns the one panel of that type.
    /// It fails if none is open or if a second one is still in the scene.
    /// </summary>
    static T Open<T>(Town town, Buildable building) where T : Component
    {
        building.OnSelected(playSelectionSound: false);
        town.Run(0.4f);
        return Assert.Single(Scenes.FindAll<T>());
    }

    /// <summary>
    /// The run after the click lets the panel and the orders follow before the caller looks at
    /// them.
    /// </summary>
    static void Click(Town town, UiElement control)
    {
        town.Game.Click(control);
        town.Run(0.2f);
    }
}
