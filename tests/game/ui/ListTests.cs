using WrackleGame;
using static Keel.PadButton;

namespace Wrackle.Tests;

public sealed class ListTests() : WidgetTest("Sections")
{
    const float Closed = 44;

    static AccordionElement Section(int number) =>
        Scenes.FindAll<AccordionElement>()
            .Single(section => section.Name == number.ToString(System.Globalization.CultureInfo.InvariantCulture));

    static float Height(int number) => Section(number).RectTransform.Height;

    static string Order() =>
        string.Join(" ", Scenes.FindAll<Draggable>().OrderBy(row => row.Transform.SiblingIndex).Take(4).Select(row => row.Name));

    [Fact]
    public void One_section_opens_as_the_other_closes_and_the_gamepad_leads_through_it()
    {
        Clock.TimeScale = 0;
        var open = Height(2);
        Assert.True(open > 3 * 32 + Closed && Height(1) == Closed);
        Assert.Equal("1 2 A B C 3 C", $"{Selected} {Go(Down, Down, Down, Down, Down, Up)}");
        CanvasPicture.Save("Sections by pad");

        Tap(Up, Up, Up, Up);
        Tap(South);
        Game.Run(0.15f);
        Assert.InRange(Height(1), Closed + 5, Height(1) + 70);
        Assert.InRange(Height(2), Closed + 5, open - 5);
        Game.Run(0.3f);
        Assert.Equal((true, Closed, false), (Height(1) > Closed + 2 * 32, Height(2), Section(2).IsOn));
        Assert.Equal("A B 2 3 2", Go(Down, Down, Down, Down, Up));

        // Turned back halfway it shrinks from where it is.
        Section(3).IsOn = true;
        Game.Run(0.1f);
        var halfway = Height(3);
        Section(3).IsOn = false;
        Game.Step();
        Assert.InRange(Height(3), Closed, halfway);
        Game.Run(0.35f);
        Assert.Equal("1 2 3", Go(Up, Down, Down));
    }

    [Fact]
    public void A_section_is_opened_for_what_lies_in_it()
    {
        var accordion = Scenes.FindFirst<Accordion>()!;
        accordion.ToggleParent(Section(1).Transform.Children[1], instantTransition: true);
        Game.Step();
        Assert.True(Height(1) > Closed + 2 * 32);
        Game.Run(0.4f);
        Assert.Equal((true, false, Closed), (Section(1).IsOn, Section(2).IsOn, Height(2)));
    }

    [Fact]
    public void A_row_can_be_dragged_to_another_place_also_beyond_the_edge()
    {
        var scroll = Scenes.FindFirst<DraggableScrollRect>()!;
        var changes = 0;
        scroll.OnDraggableChangedPositionEvent.Add(() => changes++);
        Assert.Equal("Fishing Cooking Building Salvage", Order());
        var (from, to) = (MiddleOf(Find<Draggable>("Fishing")), MiddleOf(Find<Draggable>("Building")));
        MoveMouse(from);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, from));
        Game.Step();
        MoveMouse((from + to) / 2);
        MoveMouse(to);
        Game.Step();
        Assert.Equal(("Cooking Building Fishing Salvage", 0), (Order(), changes));
        CanvasPicture.Save("Sections dragging");

        // Held at the lower edge, the list comes by until its end.
        MoveMouse(to with { Y = MiddleOf(scroll).Y - scroll.RectTransform.Height / 2 + 4 });
        Game.Run(3);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        Game.Step();
        Assert.Equal((9, 1), (Find<Draggable>("Fishing").Transform.SiblingIndex, changes));
        Assert.Equal(0, scroll.ScrollRect.NormalizedPosition.Y);
    }

    [Fact]
    public void A_table_finds_the_styles_of_its_cells_by_name()
    {
        var table = Scenes.FindFirst<Table>()!;
        var row = table.AddRow();
        Assert.Equal(("Row 5", true), (row.EntryParent.Name, table.TryAddEntry(row, "BODY", "12 %", 80, out var cell)));
        Assert.False(table.TryAddEntry(row, "footer", "?", 80, out _));
        Assert.Equal(("12 %", 80), (cell!.GetAllInChildren<Label>().Single().Text, cell.RectTransform.Width));
        Assert.Same(cell, Assert.Single(row.Entries));
    }

    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(0.02f, false)]
    [InlineData(0.7f, false)]
    public void Two_clicks_within_half_a_second_are_a_double_click_also_while_time_stands_still(float pause, bool isDouble)
    {
        Clock.TimeScale = 0;
        var detector = new DoubleClickDetector();
        Assert.False(detector.IsDoubleClick());
        Game.Run(pause, 0.01f);
        Assert.Equal(isDouble, detector.IsDoubleClick());
        Game.Run(0.3f);
        Assert.Equal(!isDouble, detector.IsDoubleClick());
    }
}
