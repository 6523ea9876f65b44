using WrackleGame;
using static Keel.PadButton;

namespace Wrackle.Tests;

public sealed class NavigationTests : WidgetTest
{
    const string List = """
        Template list:
          size: 300 500
          column: 4
          SelectableGroup: { navigationAxis: Vertical }
          /A: { button: Show_Save }
          /B: { button: Show_Save, active: false, SelectableGroupMember: { selectableGroup: / } }
          /C: { button: Show_Save }
          /D: { button: Show_Save }
        """;

    static SelectableGroup Group(string name) => Find<SelectableGroup>(name);

    [Fact]
    public void A_list_leads_past_what_is_hidden_and_remembers_where_the_player_was()
    {
        var list = Author(List);
        Game.Step();
        Assert.Equal("A", Selected);
        Assert.Equal("A C D D C", Go(Up, Down, Down, Down, Up));

        list.SceneObject.SetActive(false);
        Game.Step();
        Assert.Null(Selected);
        list.SceneObject.SetActive(true);
        Game.Step();
        Assert.Equal("C", Selected);

        // With a mouse nothing is selected; the gamepad goes on where it was.
        MoveMouse(new(900, 100));
        MoveMouse(new(1000, 100));
        Assert.Null(Selected);
        Tap(Down);
        Game.Step();
        Assert.Equal("C", Selected);
    }

    [Fact]
    public void Down_skips_no_line_and_a_row_leads_to_the_button_on_it()
    {
        Author("""
            Template window:
              size: 300 400
              column: 4
              SelectableGroup: { managedSelectables: Descendants }
              /Crew: { row: 4, /Nobody: { size: 60 30, button: Show_Save }, /Rest: { grow: 1 } }
              /Circle:
                row: 4
                /Rest: { grow: 1 }
                /Small: { size: 30 30, button: Show_Save }
                /Large: { size: 30 30, button: Show_Save }
              /Entry: { size: 0 40, Button: {}, /Earlier: { pin: MiddleRight 4 0, size: 30 30, button: Show_Save } }
              /Remove: { size: 0 40, button: Show_Save }
            """);
        Game.Step();
        Assert.Equal("Small Large Earlier Entry Earlier Remove", Go(Down, Right, Down, Left, Right, Down));
    }

    [Fact]
    public void What_a_list_has_scrolled_away_lies_between_what_stands_above_the_list_and_below_it()
    {
        var page = Author("""
            Template page:
              size: 300 300
              column: 4
              SelectableGroup: { managedSelectables: Descendants }
              /Salvage: { size: 0 30, button: Show_Save }
              /Tab: { size: 0 30, button: Show_Save }
              /List:
                size: 0 100
                scroll: 0
                ScrollView: { followsSelection: true }
                at /Content: { /Row: { size: 0 40, button: Show_Save }, /About: { size: 0 300 } }
              /Back: { size: 0 30, button: Show_Save }
            """);
        Game.Step();
        var list = page.SceneObject.GetInChildren<ScrollView>()!;
        list.NormalizedPosition = default;
        Assert.Equal("Tab Salvage Tab Row Back Row", Go(Down, Up, Down, Down, Down, Up));
        list.NormalizedPosition = default;
        Assert.Equal("Tab", Go(Up));
    }

    [Fact]
    public void The_way_sideways_leads_to_what_can_be_seen_and_not_to_what_a_list_has_scrolled_away()
    {
        var page = Author("""
            Template page:
              size: 300 300
              column: 4
              SelectableGroup: { managedSelectables: Descendants }
              /Head: { size: 0 30, /Switch: { pin: MiddleRight 0 0, size: 30 30, button: Show_Save } }
              /Tabs: { size: 0 30, /Tab: { pin: MiddleLeft 0 0, size: 30 30, button: Show_Save } }
              /List:
                size: 0 100
                scroll: 0
                at /Content:
                  /Row: { size: 0 40, /Step: { pin: MiddleLeft 0 0, size: 30 30, button: Show_Save } }
                  /About: { size: 0 300 }
            """);
        Game.Step();
        page.SceneObject.GetInChildren<ScrollView>()!.NormalizedPosition = new(0, 0.65f);
        Assert.Equal("Tab", Go(Left));
    }

    [Fact]
    public void The_way_down_a_table_comes_back_to_its_column_after_a_line_that_has_nothing_there()
    {
        Author("""
            Template table:
              size: 300 400
              column: 4
              SelectableGroup: { managedSelectables: Descendants }
              /1: { row: 4, /A1: { size: 60 30, button: Show_Save }, /B1: { size: 60 30, button: Show_Save } }
              /2: { row: 4, /A2: { size: 60 30, button: Show_Save } }
              /3: { row: 4, /A3: { size: 60 30, button: Show_Save }, /B3: { size: 60 30, button: Show_Save } }
            """);
        Game.Step();
        Assert.Equal("B1 A2 B3 A2 B1 A1 A2 A3", Go(Right, Down, Down, Up, Up, Left, Down, Down));
    }

    [Fact]
    public void A_player_always_sees_where_he_is()
    {
        Author(List);
        Game.Step();
        Tap(Down);
        var control = Find<Button>("C");
        Assert.True(((Image)control.TargetGraphic!).HasRing);
        control.Interactable = false;
        Game.Step();
        Game.Step();
        Assert.Equal(("C", true), (Selected, ((Image)control.TargetGraphic!).HasRing));
        control.SceneObject.SetActive(false);
        Game.Step();
        Game.Step();
        Assert.Equal("A", Selected);
        control.SceneObject.Destroy();
        Assert.Equal("D A", Go(Down, Up));
    }

    [Fact]
    public void A_window_gets_the_selection_back_though_its_control_went_behind_a_question()
    {
        Author("Template behind: { SelectableGroup: { priority: -1 }, /Quit: { button: Show_Save } }");
        Author(List);
        Game.Step();
        Tap(Down);
        var question = Author("Template question: { SelectableGroup: { priority: 5 }, /Keep: { button: Show_Save } }");
        Game.Step();
        Find<Button>("C").SceneObject.Destroy();
        question.SceneObject.SetActive(false);
        Game.Step();
        Game.Step();
        Assert.Equal("A", Selected);
    }

    [Fact]
    public void What_was_closed_with_a_gamepad_opens_without_a_ring_for_the_mouse()
    {
        var list = Author(List);
        Game.Step();
        list.SceneObject.SetActive(false);
        Game.Step();
        MoveMouse(new(900, 100));
        MoveMouse(new(1000, 100));
        list.SceneObject.SetActive(true);
        Game.Step();
        Assert.False(((Image)Find<Button>("A").TargetGraphic!).HasRing);
    }

    [Fact]
    public void An_open_section_is_part_of_the_line_in_both_directions()
    {
        Author(List);
        Author("""
            Template opened:
              size: 200 100
              SelectableGroup: { navigationAxis: Vertical, navigationMode: Parent }
              /X: { button: Show_Save }
              /Y: { button: Show_Save }
            """);
        Author("""
            Template inner:
              size: 200 100
              SelectableGroup: { navigationAxis: Vertical, navigationMode: Parent }
              /I: { button: Show_Save }
            """);
        Game.Step();
        var (list, section, inner) = (Group("list"), Group("opened"), Group("inner"));
        list.Addchild(Find<Button>("C"), section);
        section.Addchild(Find<Button>("X"), inner);
        Assert.Equal("C X I Y D Y I X C", Go(Down, Down, Down, Down, Down, Up, Up, Up, Up));

        // The parent writes its links anew: the section stays between them.
        Find<Button>("B").SceneObject.SetActive(true);
        Game.Step();
        Assert.Equal("X I Y D Y", Go(Down, Down, Down, Down, Up));
        list.RemoveChild(section);
        Game.Step();
        Assert.Equal("C", Selected);
        Assert.Equal("D C B", Go(Down, Up, Up));
    }

    [Fact]
    public void Groups_that_cannot_belong_together_say_why()
    {
        Author(List);
        Author("Template row: { SelectableGroup: { navigationAxis: Horizontal, navigationMode: Parent }, /R: { button: "
            + "Show_Save } }");
        var (list, row) = (Group("list"), Group("row"));
        list.Addchild(Find<Button>("R"), row);
        list.Addchild(Find<Button>("A"), row);
        row.Addchild(Find<Button>("R"), list);
        list.SelectNext();
        Assert.Equal(
        [
            "You are trying to child a SelectableGroup to selectable that is not part of this selectable group",
            "Currenly only selectabe groups that operate on the same NavigationAxis can have a parent - child relationship.",
            "Only SelectableGroups that use NavigationMode.Parent can be added as a child SelectableGroup.",
            "To be able to use SelectableGroup.SelectPrevious, make sure 'Navigation Mode' is set to 'Self'!",
        ], TakeLog().Select(entry => entry.Message));
    }

    [Fact]
    public void What_opened_last_has_the_focus_until_it_closes_unless_something_weightier_is_up()
    {
        Author(List);
        Game.Step();
        Tap(Down);
        var second = Author("Template second: { SelectableGroup: {}, /E: { button: Show_Save } }");
        for (var i = 0; i < 5; i++)
        {
            Game.Step();
            Assert.Equal("E", Selected);
        }
        var weighty = Author("Template weighty: { SelectableGroup: { priority: 5 }, /W: { button: Show_Save } }");
        Game.Step();
        Author("Template late: { SelectableGroup: { priority: 3 }, /L: { button: Show_Save } }");
        Game.Step();
        Game.Step();
        Assert.Equal("W", Selected);
        weighty.SceneObject.SetActive(false);
        Game.Step();
        Assert.Equal("L", Selected);
        Find<SelectableGroup>("late").SceneObject.SetActive(false);
        second.SceneObject.SetActive(false);
        Game.Step();
        Assert.Equal("C", Selected);
    }

    [Fact]
    public void A_list_that_changes_by_itself_takes_the_selection_from_nothing_that_the_player_went_to()
    {
        Author(List);
        Author("Template other: { button: Show_Save }");
        Game.Step();
        Find<Button>("other").Select();
        Fill();
        Assert.Equal("other", Selected);

        Author("Template window: { SelectableGroup: {}, /E: { button: Show_Save } }");
        Game.Step();
        Fill();
        Assert.Equal("E", Selected);

        void Fill()
        {
            Game.Step();
            Group("list").Initialize(clearSelected: false);
            Game.Step();
            Game.Step();
        }
    }

    [Theory]
    [InlineData("columns: 3", "1 2 2 5 5 4 3 6 6 3")]
    [InlineData("columns: 5", "1 2 3 3 3 2 1 6 6 1")]
    public void A_grid_goes_by_rows_and_columns(string shape, string way)
    {
        var cells = string.Concat(Enumerable.Range(0, 7).Select(i => $"\n  /{i}: {{ button: Show_Save }}"));
        Author($"Template cells:\n  size: 600 400\n  grid: {{ width: 60, height: 40, gap: 4, {shape} }}\n"
            + $"  GridLayoutSelectableGroup: {{}}{cells}");
        Game.Step();
        Assert.Equal("0", Selected);
        Assert.Equal(way, Go(Right, Right, Right, Down, Down, Left, Left, Down, Right, Up));
    }

    [Fact]
    public void Shoulder_buttons_leaf_through_tabs_beside_the_selection()
    {
        Author(List);
        Author("""
            Template tabs:
              size: 400 40
              row: 4
              SelectableGroup: { navigationAxis: Horizontal, navigationMode: Self, left: 113, right: 114 }
              /1: { button: Show_Save }
              /2: { button: Show_Save }
            """);
        Game.Step();
        Assert.Equal("A C", Go(RightShoulder, Down));
        Assert.Equal((true, "2"), (Find<Button>("2").IsSelected, Group("tabs").Selected!.Name));
        Tap(LeftShoulder);
        Assert.Equal((false, true), (Find<Button>("2").IsSelected, Find<Button>("1").IsSelected));
        MoveMouse(new(900, 100));
        MoveMouse(new(1000, 100));
        Assert.False(Find<Button>("1").IsSelected);
    }

    [Fact]
    public void Enter_presses_nothing_that_a_player_with_a_mouse_cannot_see()
    {
        MoveMouse(new(900, 100));
        MoveMouse(new(1000, 100));
        Author(List.Replace("SelectableGroup: {", "SelectableGroup: { supportedInputTypes: All,"));
        var pressed = 0;
        Find<Button>("A").Clicked.Add(() => pressed++);
        Game.Step();
        Game.Step();
        Assert.Null(Selected);
        Tap(Key.Enter);
        Assert.Equal((0, "A"), (pressed, Selected));
        Tap(Key.Enter);
        Assert.Equal(1, pressed);
    }
}
