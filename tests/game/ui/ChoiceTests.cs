/*
 * Loads a scene that holds only choice controls and works them with clicks and keys, without a
 * town. Each test gets a fresh scene from the constructor and finds its controls by type or by
 * path. Results are read from what a player would see, such as captions, rows and active pages, as
 * well as from the controls' own values.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The controls that let a player choose, worked by hand in their showroom.</summary>
public sealed class ChoiceTests : IDisposable
{
    readonly Headless _game = new();

    public ChoiceTests()
    {
        Content.Load();
        Scenes.Load("Choices");
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Finds inactive parts as well, since some controls begin hidden.
    /// </summary>
    static T The<T>() where T : class => Scenes.FindFirst<T>(includeInactive: true)!;

    static SceneObject Part(string path) => The<ChoicesTour>().SceneObject.Find(path)!;

    [Fact]
    public void A_panel_shows_only_the_tabs_whose_pages_hold_something_and_never_an_empty_page()
    {
        var (houses, boats) = (Part("Left/Content/Pages/Houses"), Part("Left/Content/Pages/Boats"));
        Assert.False(Part("Left/Content/Tabs/Nothing").ActiveSelf);
        Assert.Equal((true, false), (houses.ActiveSelf, boats.ActiveSelf));
        _game.Click(Part("Left/Content/Tabs/Boats").Get<Toggle>()!);
        Assert.Equal((false, true), (houses.ActiveSelf, boats.ActiveSelf));

        // Takes away what the Boats page holds. Initialize must then count anew and fall back to
        // Houses, and with a single page left the whole row of tabs goes.
        Part("Left/Content/Pages/Boats/1").SetActive(false);
        The<PanelTabContainer>().Initialize();
        Assert.Equal((true, false, false), (houses.ActiveSelf, boats.ActiveSelf, Part("Left/Content/Tabs").ActiveSelf));
    }

    [Fact]
    public void A_dropdown_counts_and_lists_only_the_real_options()
    {
        var crew = The<CrewPicker>();
        var dropdown = crew.Get<Dropdown>()!;
        // -1 stands for no choice, shown by the "Nobody" entry, which is an item of the list but
        // not a real option.
        Assert.Equal(("Nobody", -1), (dropdown.Caption!.Text, crew.SelectedIndex));
        _game.Click(dropdown);
        Assert.Equal(["Ada", "Bo", "Cem", "Dunja"],
            dropdown.Items.Where(item => item.SceneObject.ActiveSelf).Select(item => item.Label!.Text));
        // Item 0 is the hidden "Nobody", so item 1 is Ada, and a real option's index is its item's
        // place less one.
        Assert.Same(dropdown.Items[1].Toggle.SceneObject, EventSystem.Current!.Selected);
        // Cem can't be chosen: the list stays open and the index stays -1. Item 2 then gives index
        // 1, which is Bo.
        _game.Click(dropdown.Items[3].Toggle);
        Assert.Equal((true, -1), (dropdown.IsExpanded, crew.SelectedIndex));
        _game.Click(dropdown.Items[2].Toggle);
        Assert.Equal((false, 1), (dropdown.IsExpanded, crew.SelectedIndex));
        // The four options run from 0 to 3, so 4 is out of range and the caption keeps Bo, while
        // -1 goes back to "Nobody".
        crew.SetSelectedIndexWithoutNotify(4);
        Assert.Equal("Bo", dropdown.Caption.Text);
        crew.SetSelectedIndexWithoutNotify(-1);
        Assert.Equal("Nobody", dropdown.Caption.Text);
    }

    [Fact]
    public void A_search_uses_the_rows_it_has_and_can_be_cleared()
    {
        var list = Part("Right/Content/Found");
        string Found() => string.Join(" ", list.GetAllInChildren<Label>().Select(label => label.Text));
        var search = The<SearchBar>();
        var clear = search.GetInChildren<Button>(includeInactive: true)!;
        Assert.False(clear.SceneObject.ActiveSelf);
        _game.Click(search);
        _game.Type("se");
        Assert.Equal("Seeds", Found());
        // Leaves "s", which is looked for anywhere in a name and in either case, hence Fish as
        // well as Seeds.
        _game.Tap(Key.Backspace);
        Assert.Equal("Fish Sail Salvaged engine Seeds", Found());
        _game.Click(clear);
        // Eight children after narrowing and widening the list show that rows are used again and
        // not added.
        Assert.Equal((8, "", false), (list.Transform.ChildCount, search.Text, clear.SceneObject.ActiveSelf));
        Assert.StartsWith("Barrel Fish Plank", Found());
        // Typed without clicking the bar again, so clearing must leave it ready for input.
        _game.Type("pl");
        Assert.Equal("Plank", Found());
    }

    [Fact]
    public void Steps_grow_the_longer_the_player_goes_on_and_shrink_while_he_rests()
    {
        var slider = The<LabelledValueSlider>();
        var more = Part("Left/Content/Limit/More").Get<Button>()!;
        // These clicks follow each other quickly, so the step grows. By the end it is 10: two more
        // clicks lead from 70 to 90.
        for (var i = 0; i < 10; i++) _game.Click(more);
        Assert.Equal(70, slider.Value);
        _game.Click(more);
        _game.Click(more);
        Assert.Equal(90, slider.Value);
        // After this rest the step is back to 1, so the next click gives 91 and not 100.
        _game.Run(1.1f);
        _game.Click(more);
        Assert.Equal((91, "91"), (slider.Value, Part("Left/Content/Limit/Value").Get<Label>()!.Text));
    }

    [Fact]
    public void A_choice_of_pictures_closes_with_any_click()
    {
        var fuel = The<ImageDropdown>();
        var list = Part("Left/Content/Fuel/Choice/List");
        // Starts at a value no option has, so it shows whether the event was raised at all.
        var chosen = -1;
        fuel.OnOptionSelectEvent.Add(index => chosen = index);
        _game.Click(fuel);
        Assert.True(list.ActiveSelf);
        // A click on some other text closes the list without choosing, so the event must stay
        // silent.
        _game.Click("Who goes?");
        Assert.Equal((false, -1), (list.ActiveSelf, chosen));
        _game.Click(fuel);
        _game.Click(list.GetAllInChildren<ImageDropdownOption>()[2]);
        Assert.Equal((false, 2), (list.ActiveSelf, chosen));
        // The first option below the control is the one on show, and it must have taken over the
        // picture of the third.
        Assert.Same(Assets.Get<Sprite>("item_energy"),
            fuel.GetInChildren<ImageDropdownOption>()!.GetAllInChildren<Image>()[1].Sprite);

        fuel.ClearOptions();
        fuel.AddOption(null, Color.White, "Wind", default);
        _game.Click(fuel);
        // Single proves that the cleared options are gone, and the one left is selected as soon as
        // the list opens.
        Assert.Same(Assert.Single(list.GetAllInChildren<ImageDropdownOption>()).SceneObject, EventSystem.Current!.Selected);
    }
}
