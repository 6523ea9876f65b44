using System.Globalization;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SurvivalGuideTests
{
    static bool IsOpen => GameManager.UIManager!.IsPanelOpen(PanelID.SurvivalGuide);
    static string? Shown => Guides.Guide.SelectedPage?.ID;

    static Button Back => Guides.Guide.GetAllInChildren<Button>().Single(button => button.Name == "Back");

    static string[] ListedPages =>
        [.. Guides.Guide.GetAllInChildren<PageIndex>().Where(entry => entry is not CategoryPageIndex)
            .Select(entry => entry.Page!.Name)];

    static Label OnPage(string text) =>
        Guides.Guide.SelectedPage!.Parent!.GetAllInChildren<Label>().First(label => label.PlainText == text);

    [Fact]
    public void A_buildings_button_opens_its_page_a_cost_opens_the_item_and_back_returns()
    {
        using var town = Town.Start(drifters: 1);
        GameManager.UIManager!.DisplayPanel(town.Place("workshop", at: (0, 7), finished: true));
        town.Run(0.3f);
        town.Game.Click(Scenes.FindFirst<BuildablePanel>()!.GetAllInChildren<Button>().Single(button => button.Name == "Guide"));
        town.Run(0.3f);
        Assert.True(IsOpen);
        Assert.Equal("buildable-workshop", Shown);
        Assert.False(Back.Interactable);

        town.Game.Click(OnPage("Driftwood"));
        town.Run(0.1f);
        Assert.Equal("item-driftwood", Shown);
        Assert.Contains("Driftwood", ListedPages);

        town.Game.Click(Back);
        Assert.Equal("buildable-workshop", Shown);
        Assert.False(Back.Interactable);
    }

    [Fact]
    public void What_a_building_site_waits_for_leads_to_its_page()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 8");
        GameManager.UIManager!.DisplayPanel(town.Place("workshop", at: (0, 7)));
        town.Run(0.3f);
        town.Game.Click(Scenes.FindFirst<BuildItemSlot>()!);
        Assert.True(IsOpen);
        Assert.Equal("item-driftwood", Shown);
    }

    [Fact]
    public void A_link_in_a_text_dims_under_the_pointer_and_opens_its_page()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenGuide("drifterattributeeffect-chef");
        var link = OnPage("Cooking");
        link.Align = Align.MiddleCenter;
        town.Game.Point(link);
        Assert.Equal("Attribute_Cooking", link.DimmedLink);
        town.Game.Click(link);
        Assert.Equal("Attribute_Cooking", Shown);
        Assert.Null(link.DimmedLink);
    }

    [Fact]
    public void A_page_opens_at_its_top_however_far_the_longer_one_before_was_scrolled()
    {
        using var town = Town.Start(drifters: 1);
        var scroll = town.OpenGuide("note-duties").SelectedPage!.Parent!.GetInParents<ScrollView>()!;
        scroll.NormalizedPosition = new(0, 0);
        town.OpenGuide("note-gulls");
        Assert.Equal(1, scroll.NormalizedPosition.Y, 0.001f);
    }

    [Fact]
    public void A_buildings_page_leads_on_to_its_lesson()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenGuide("buildable-kitchen").GetInChildren<TutorialButtonWidget>()!.Get<Button>()!.Click();
        town.Run(0.3f);
        Assert.False(IsOpen);
        Assert.Equal(Assets.Get<BuildableProperties>("kitchen").TutorialPageID,
            Scenes.FindFirst<TutorialPanel>()!.ActiveTutorial.ID);
    }

    [Fact]
    public void An_unknown_page_is_reported_and_changes_nothing()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenGuide("item-rope");
        town.OpenGuide("ITEM-TAR");
        Assert.Equal("There is no page with that ID ITEM-TAR present.",
            Assert.Single(town.TakeLog(), entry => entry.Message.Contains("ID")).Message);
        Assert.Equal("item-rope", Shown);
        Assert.False(Back.Interactable);
    }

    [Fact]
    public void A_search_takes_its_text_literally_in_all_categories_and_ends_when_it_is_cleared()
    {
        using var town = Town.Start(drifters: 1);
        var guide = town.OpenGuide();
        var field = guide.GetInChildren<InputField>()!;

        field.Text = "WOOD";
        Assert.Equal(["Driftwood"], ListedPages);
        field.Text = "salt";
        Assert.Equal(["Salt boiler", "Salt", "Salt fish"], ListedPages);
        field.Text = "POLLUTION";
        Assert.Contains("Feeling Peaky", ListedPages);
        field.Text = "rooftop";
        Assert.Contains("Things That Stick Out", ListedPages);
        field.Text = "sglink";
        Assert.Empty(guide.GetAllInChildren<PageIndex>());
        field.Text = "((";
        Assert.Empty(guide.GetAllInChildren<PageIndex>());

        field.Text = "";
        town.Run(0.3f);
        Assert.Empty(ListedPages);
        town.Game.Click("Crops");
        town.Game.Click("The mate's notes");
        town.Run(0.3f);
        Assert.Equal(guide.Categories[0].SubPages.Cast<Page>().Select(page => page.Name), ListedPages);
        Assert.Equal("Start Here", ListedPages[0]);
    }

    [Fact]
    public void Enter_opens_the_first_page_that_a_search_has_found()
    {
        using var town = Town.Start(drifters: 1);
        var field = town.OpenGuide().GetInChildren<InputField>()!;
        Search("((");
        Assert.Null(Shown);
        Search("driftw");
        Assert.Equal("item-driftwood", Shown);

        void Search(string text)
        {
            town.Game.Click(field);
            town.Game.Type(text);
            town.Game.Tap(Key.Enter);
            town.Run(0.1f);
        }
    }

    [Fact]
    public void A_category_that_has_lost_pages_no_longer_lists_them()
    {
        using var town = Town.Start(drifters: 1);
        var entry = town.OpenGuide().GetInChildren<CategoryPageIndex>()!;
        var category = (CategoryPage)entry.Page!;
        foreach (var page in category.SubPages.Skip(1).Cast<Page>().ToList()) category.RemoveEntry(page);
        entry.Initialize(category);
        Assert.Equal(["Start Here"], ListedPages);
    }

    [Fact]
    public void Page_ids_keep_their_letters_on_a_Turkish_computer()
    {
        using var town = Town.Start(drifters: 0, content: "Weather ICE: {}");
        var usual = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new("tr-TR");
        try { Assert.Equal("weather-ice", Assets.Get<Weather>("ICE").SurvivalGuideIdentifier); }
        finally { CultureInfo.CurrentCulture = usual; }
    }

    [Fact]
    public void Pages_follow_the_games_own_figures()
    {
        using var town = Town.Start(drifters: 1);
        Town.Override(Assets.Get<ProductionRecipeProperties>("saw_planks"), "_productionTime", 135f);
        Town.Override(Assets.Get<ProductionRecipeProperties>("saw_planks"), "_producedItems", Town.Items("tar 7").ToList());
        Town.Override(GameSettings.Instance!.GameplaySettings, "_swimmingRadius", 77);
        Assets.Get<VitalProperties>("drifter_vitals").GetDietVitalSettings(VitalType.Thirst).DayLimit = 6;

        Assert.Contains("7 | Tar | from | 2 | 2 min 15 s", town.OpenGuide("buildable-workshop").Words());
        Assert.Contains("Made in | Workshop", town.OpenGuide("item-tar").Words());
        Assert.Contains("up to 77 m", town.OpenGuide("note-floats").Words());
        Assert.Contains("6 days without a drink", town.OpenGuide("note-start").Words());
    }

    [Theory]
    [InlineData("buildable-house", "Kind | Homes", "Subject | Joinery", "An upgrade of | Net shelter", "Beds | 5")]
    [InlineData("buildable-clinic", "A specialist | Doctor")]
    [InlineData("buildable-generator", "Energy a second | +20", "Burns | Charcoal 1", "Which lasts | 30 s")]
    [InlineData("buildable-forge", "Burns | Charcoal 1", "Which lasts | 60 s")]
    [InlineData("buildable-town_heart", "80 assorted goods", "30 drinks", "5000 energy")]
    [InlineData("buildable-water_tank", "What it holds | Room for | 60 drinks")]
    [InlineData("item-charcoal", "Wood baked black in the kiln", "Made in | Tar kiln", "Fuel for | Forge | Steam dynamo")]
    [InlineData("item-driftwood", "Needed for | ", "Walkway", "Workshop")]
    [InlineData("item-plating", "Used in | Laboratory", "Sky dome", "Hull (Rocket raft)", "Flywheel")]
    [InlineData("item-rocket_fuel", "Needed for | Tanks (Rocket raft)")]
    [InlineData("item-potato_seed", "Needed for | Potato")]
    [InlineData("item-chowder", "Quality | fine | Calories | 60")]
    [InlineData("decoration-potato_plant", "To plant it | Seed potato | 1", "600 ml", "Days to the harvest | 3.0", "Potato | 3")]
    [InlineData("drifterattributeeffect-whittler", "Jack", "+1 | Research | -1")]
    [InlineData("Attribute_Botany", "+5%")]
    [InlineData("weather-gale", "12 °C", "100%", "90 km/h")]
    public void A_generated_page_says(string page, params string[] facts)
    {
        using var town = Town.Start(drifters: 1);
        town.PlayAs("standard");
        var words = town.OpenGuide(page).Words();
        Assert.All(facts, fact => Assert.Contains(fact, words));
    }

    [Fact]
    public void The_guide_tells_the_price_of_all_that_can_be_fitted_to_a_building()
    {
        using var town = Town.Start(drifters: 0);
        var buildings = BuildableSettings.Current.Buildables.Where(kind => kind.ShowInSurvivalGuide);
        Assert.All(buildings, kind =>
        {
            var words = town.OpenGuide(kind.SurvivalGuideIdentifier).Words();
            Assert.All(kind.Modules, module =>
            {
                var cost = module.GetCost(kind.Prefab).Select(part => $"{part.ItemProperties.LocalizedName} {part.Amount}");
                Assert.Contains($"{module.Name.Text} | {string.Join(", ", cost)}", words);
            });
        });
    }

    [Fact]
    public void The_page_of_a_building_that_has_to_be_researched_names_the_research()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        var locked = BuildableSettings.Current.Buildables.Where(kind => kind.ShowInSurvivalGuide && !kind.IsUnlocked());
        Assert.All(locked, kind =>
            Assert.Contains("Research | Subject", town.OpenGuide(kind.SurvivalGuideIdentifier).Words()));
    }

    [Theory]
    [InlineData("Note_Sailing_Why", "the parcel")]
    [InlineData("Note_Illness_Treat", "clinic")]
    [InlineData("Tutorial_Pollution_More", "clinic")]
    [InlineData("Building_Laboratory_Text", "A chemist")]
    [InlineData("Item_Herring_Description", "gull")]
    [InlineData("Item_Circuits_Description", "radios")]
    [InlineData("Item_RocketFuel_Description", "the rocket")]
    public void A_text_speaks_of_what_the_story_brings_only_where_there_is_one(string term, string promise)
    {
        using (Town.Start(drifters: 0, world: "story_world")) Assert.Contains(promise, Texts.Get(term));
        using (Town.Start(drifters: 0, world: "classic_world")) Assert.DoesNotContain(promise, Texts.Get(term));
    }

    [Theory]
    [InlineData("classic_world", true)]
    [InlineData("story_world", false)]
    public void In_a_game_without_the_story_the_pages_on_what_only_that_brings_say_so(string world, bool isSaid)
    {
        const string remark = "Only a game with the story brings this.";
        using var town = Town.Start(drifters: 0, world: world, researched: false);
        string[] pages =
        [
            "note-duties", "note-weight", "note-gulls", "note-radio", "note-parcel",
            .. "bird_house clinic drawing_office fusion_reactor ozone_shield radio_station rocket sun_mirror".Split(' ')
                .Select(building => $"buildable-{building}"),
            .. AgentDescriptor.GetProperties().SpecializedBackgrounds.Select(person => person.SurvivalGuideIdentifier),
            "Attribute_Architect",
        ];
        var saying = town.OpenGuide().Categories.SelectMany(category => category.SubPages).Cast<Page>()
            .Where(page => page.Mentions(remark)).Select(page => page.ID);
        Assert.Equal(isSaid ? pages.Order() : [], saying.Order());
        Assert.Equal(!isSaid, Assets.Get<BuildableProperties>("laboratory").GetDescription().Contains("chemist"));
    }

    [Fact]
    public void A_gamepad_starts_on_the_pages_entry_follows_a_link_and_finds_itself_again()
    {
        using var town = Town.Start(drifters: 1);
        town.Game.TakeGamepad();
        town.OpenGuide("item-rope");
        Assert.Equal("item-rope", Selected());

        town.Game.Tap(PadButton.Right);
        town.Game.Tap(PadButton.South);
        town.Run(0.3f);
        Assert.NotEqual("item-rope", Shown);
        Assert.Equal(Shown, Selected());

        town.Game.Tap(PadButton.East);
        town.Run(0.3f);
        Assert.False(IsOpen);

        static string? Selected() => EventSystem.Current!.Selected!.Get<PageIndex>()!.Page!.ID;
    }

    [Fact]
    public void A_gamepad_walks_from_a_heading_into_its_open_category_and_back()
    {
        using var town = Town.Start(drifters: 0);
        var notes = town.OpenGuide().Categories[0];
        town.Game.TakeGamepad();
        Assert.Equal(notes.ID, Selected());

        town.Game.Tap(PadButton.Down);
        Assert.Equal(notes.SubPages[0].ID, Selected());
        town.Game.Tap(PadButton.Up);
        Assert.Equal(notes.ID, Selected());

        static string? Selected() => EventSystem.Current!.Selected!.Get<PageIndex>()!.Page!.ID;
    }

    [Fact]
    public void A_gamepad_reaches_the_links_within_a_text_and_the_mouse_never_meets_their_buttons()
    {
        using var town = Town.Start(drifters: 0);
        var guide = town.OpenGuide();
        town.OpenGuide(guide.Categories[0].SubPages[0].ID);
        Assert.Empty(Buttons());
        town.Game.TakeGamepad();
        Assert.All(Buttons(), button => Assert.Equal(button.Name, LinkUnder(button)));

        town.Game.Tap(PadButton.Right);
        var link = Assert.Single(Buttons(), button => button.IsSelected).Name;
        town.Game.Tap(PadButton.South, wait: 0.3f);
        Assert.Equal(link, Shown);

        List<Button> Buttons() => [.. guide.GetAllInChildren<Linker>().SelectMany(text => text.GetAllInChildren<Button>())];

        static string? LinkUnder(Button button)
        {
            var text = button.GetInParents<Label>()!;
            text.RectTransform.ScreenToLocal(button.RectTransform.ScreenRect.Center, out var local);
            return text.LinkAt(local);
        }
    }
}
