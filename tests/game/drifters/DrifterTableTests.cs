/*
 * Works the three pages of the drifters' window: duties, expertise and standing orders. A test
 * opens a page through Open, finds a cell with Box or Field, clicks, taps or drags it, and then
 * checks the drifter's own priorities and points and not only the picture. Cells are looked up
 * again for each click, because the window may have rebuilt its rows in between. Gamepad and
 * finger have tests of their own where they differ from the mouse.
 */
using WrackleGame;
using static WrackleGame.DrifterAttributes;

namespace Wrackle.Tests;

/// <summary>The window with all drifters' duties and expertise, and the standing orders.</summary>
public sealed class DrifterTableTests
{
    /// <summary>
    /// Searched anew at each use. It needs an open window, since the result is taken as not null.
    /// </summary>
    static FullscreenDrifterPanel Window => Scenes.FindFirst<FullscreenDrifterPanel>()!;

    /// <summary>
    /// The short run lets the window build its rows, which the helpers below search for.
    /// </summary>
    static void Open(Town town, PanelID id, Agent? drifter = null)
    {
        GameManager.UIManager!.DisplayPanel(id, drifter);
        town.Run(0.3f);
    }

    /// <summary>
    /// Works only for a drifter whose row exists at the moment. In a long list that is not so for
    /// everyone, and Single then throws.
    /// </summary>
    static AssignmentBox Box(Agent drifter, AssignmentType duty) => Scenes.FindAll<DrifterDutiesRow>()
        .Single(row => row.AgentReference == drifter).GetAllInChildren<AssignmentBox>().Single(box => box.Type == duty);

    static DrifterExpertiseField Field(Agent drifter, AttributeType type) =>
        Scenes.FindAll<DrifterExpertiseField>().Single(field => field.Drifter == drifter && field.Type == type);

    /// <summary>
    /// The steps are None, Lowest, Default and Highest, and the duty starts at Lowest. LLL reaches
    /// Highest with the second click and stays there, so LLLR ends one below, at Default. RR stops
    /// at None in the same way, and the middle button changes nothing.
    /// </summary>
    [Theory]
    [InlineData("L", AssignmentPriority.Default)]
    [InlineData("LLL", AssignmentPriority.Highest)]
    [InlineData("LLLR", AssignmentPriority.Default)]
    [InlineData("RR", AssignmentPriority.None)]
    [InlineData("M", AssignmentPriority.Lowest)]
    public void Clicks_step_one_duty_of_one_drifter_and_stop_at_the_ends(string clicks, AssignmentPriority expected)
    {
        using var town = Town.Start(drifters: 2);
        Open(town, PanelID.AssignmentPanel);

        foreach (var click in clicks)
            town.Game.Click(Box(town.Drifters[1], AssignmentType.Medicine),
                click switch { 'L' => MouseButton.Left, 'R' => MouseButton.Right, _ => MouseButton.Middle });

        // The first drifter's duty still stands at Lowest, so the clicks touched one row only.
        Assert.Equal([AssignmentPriority.Lowest, expected], town.Drifters.Select(d => d.GetPriority(AssignmentType.Medicine)));
        Assert.Same(town.Drifters[1], Window.AgentReference);
    }

    [Fact]
    public void With_a_building_in_hand_the_window_shows_no_hints_for_placing_it()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 30");
        new BuildingHands(town).Take("crate_stack");
        Open(town, PanelID.AssignmentPanel);
        Assert.Empty(Window.GetAllInChildren<CtlmapActionInfoBarAction>());
        // The hints are gone, but the building itself is still in hand.
        Assert.NotNull(GameManager.CursorManager!.Properties);
    }

    [Fact]
    public void Neither_the_pages_nor_a_new_duty_wake_anybody()
    {
        using var town = Town.Start(drifters: 1, stock: "water 6, grilled_fish 6", needs: true);
        var drifter = town.Drifters[0];
        town.RunUntil(() => drifter.IsSleeping, maxSeconds: 600);
        // Kept to compare by reference: a drifter who woke and lay down again would have another
        // assignment.
        var sleep = drifter.Assignment;

        Open(town, PanelID.AssignmentPanel);
        town.Game.Click(Box(drifter, AssignmentType.Cooking));
        Open(town, PanelID.OrderPanel);

        Assert.Equal(AssignmentPriority.Default, drifter.GetPriority(AssignmentType.Cooking));
        Assert.Same(sleep, drifter.Assignment);
    }

    [Fact]
    public void A_builder_whose_duty_is_set_to_never_leaves_the_site()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 12");
        var drifter = town.Drifters[0];
        town.Place("workshop", at: (9, 0));
        town.RunUntil(() => drifter.CurrentActivity, reaches: Activity.Building);
        Open(town, PanelID.AssignmentPanel);

        // Right clicks lower the duty step by step, so the loop doesn't depend on where it
        // started.
        while (drifter.GetPriority(AssignmentType.Constructing) != AssignmentPriority.None)
            town.Game.Click(Box(drifter, AssignmentType.Constructing), MouseButton.Right);
        town.Run(1);

        // Holds as well for a drifter without any assignment, where the left side of the chain
        // gives null.
        Assert.NotEqual(AssignmentType.Constructing, drifter.Assignment?.Project.Properties.AssignmentType);
    }

    [Fact]
    public void The_row_of_one_who_dies_goes_and_the_first_is_chosen()
    {
        using var town = Town.Start(drifters: 3);
        var dying = town.Drifters[1];
        Open(town, PanelID.AssignmentPanel, dying);

        dying.KillAgent();
        town.Run(0.3f);

        // The dead drifter has left the town's list, so equal sequences mean that its row is gone
        // and the others kept their order.
        Assert.Equal(town.Drifters, Scenes.FindAll<DrifterDutiesRow>().Select(row => row.AgentReference!));
        Assert.Same(town.Drifters[0], Window.AgentReference);
        Assert.False(PortraitGenerator.HasStaticPortrait(dying.Descriptor));
    }

    [Fact]
    public void A_gamepad_reaches_the_end_of_a_long_list_and_keeps_its_column_from_page_to_drifter()
    {
        using var town = Town.Start(drifters: 60);
        town.Game.TakeGamepad();
        Open(town, PanelID.AssignmentPanel, town.Drifters[^3]);

        // Left and right again bring the choice into the columns at Hauling, which the checks
        // below rely on.
        town.Game.Tap(PadButton.Left);
        town.Game.Tap(PadButton.Right);
        // Only two rows lie below the third from the end, so the other presses must stop at the
        // last one.
        for (var i = 0; i < 4; i++) town.Game.Tap(PadButton.Down);
        var before = town.Drifters[^1].GetPriority(AssignmentType.Hauling);
        town.Game.Tap(PadButton.West);

        Assert.Equal(before - 1, town.Drifters[^1].GetPriority(AssignmentType.Hauling));
        // Far fewer rows exist than there are drifters, as the list holds only a part of them at a
        // time.
        Assert.InRange(Scenes.FindAll<DrifterDutiesRow>().Count, 10, 40);
        town.Game.Tap(PadButton.RightShoulder);
        Assert.Equal((PanelID.ExpertisePanel, town.Drifters[^1]), (Window.ID, Window.AgentReference));
    }

    [Fact]
    public void Short_presses_of_the_cross_all_count_however_slow_the_frames_are()
    {
        using var town = Town.Start(drifters: 6);
        town.Game.TakeGamepad();
        Open(town, PanelID.AssignmentPanel, town.Drifters[0]);

        // The last two come within one frame.
        foreach (var presses in new[] { 1, 1, 2 })
        {
            // Each press is down and up again before the next step of 0.2 s, so reading only the
            // state of the button would miss it. In all 1 + 1 + 2 = 4 presses lead from drifter 0
            // to drifter 4.
            for (var i = 0; i < presses; i++)
            {
                Devices.Post(new PadButtonEvent(0, PadButton.Down, true));
                Devices.Post(new PadButtonEvent(0, PadButton.Down, false));
            }
            for (var i = 0; i < presses; i++) town.Game.Step(0.2f);
        }

        Assert.Same(town.Drifters[4], Window.AgentReference);
    }

    [Fact]
    public void In_a_large_town_the_rows_are_higher_for_fingers()
    {
        using var town = Town.Start(drifters: 30);
        Open(town, PanelID.AssignmentPanel);
        // Finds the box again at each call, since the change of device may replace the rows.
        float Height() => Box(town.Drifters[0], AssignmentType.Hauling).RectTransform.Height;
        var height = Height();
        OneDevice.Take(DeviceKind.Touch, town.Game);
        town.Run(0.3f);
        Assert.True(Height() > 1.4f * height, $"{Height()} after {height}");
    }

    [Fact]
    public void A_point_is_spent_once_and_for_good()
    {
        using var town = Town.Start(drifters: 2);
        var (drifter, sheet) = (town.Drifters[1], town.Drifters[1].Attributes);
        sheet.AddLevel(1, addResearchPoints: false, addSpendablePoints: true, sendNotification: false);
        Open(town, PanelID.ExpertisePanel, drifter);

        // One point allows one rise. The second click finds nothing to spend, and the right click
        // must not give the point back: expertise 1, points 0.
        town.Game.Click(Field(drifter, AttributeType.Botany));
        town.Game.Click(Field(drifter, AttributeType.Botany));
        town.Game.Click(Field(drifter, AttributeType.Botany), MouseButton.Right);

        Assert.Equal((1, 0), (sheet.ReturnExpertise(AttributeType.Botany), sheet.SpendablePoints));
        Assert.DoesNotContain(Window.GetAllInChildren<Image>(), image => image.Name is "Points" or "Raise");
    }

    [Fact]
    public void A_finger_that_rests_on_an_attribute_reads_about_it_and_spends_nothing()
    {
        using var town = Town.Start(drifters: 1);
        var sheet = town.Drifters[0].Attributes;
        sheet.AddLevel(1, addResearchPoints: false, addSpendablePoints: true, sendNotification: false);
        var fingers = new Fingers(town.Game);
        Open(town, PanelID.ExpertisePanel);
        // A touch of 0.7 s counts as resting and brings up the text. The short tap further down is
        // what spends the point.
        var finger = fingers.Hold(Field(town.Drifters[0], AttributeType.Botany));
        town.Game.Run(0.7f);
        fingers.Up(finger);
        Assert.Equal(1, sheet.SpendablePoints);
        Assert.Contains(Window.GetAllInChildren<Label>(), label => label.PlainText.StartsWith("Botany: "));

        fingers.Tap(Fingers.MiddleOf(Field(town.Drifters[0], AttributeType.Botany)));
        Assert.Equal(0, sheet.SpendablePoints);
    }

    [Fact]
    public void A_gamepad_sees_from_the_start_which_cell_it_would_change()
    {
        using var town = Town.Start(drifters: 3);
        town.Game.TakeGamepad();
        Open(town, PanelID.ExpertisePanel, town.Drifters[1]);
        // Exactly one cell has to be selected before any button is pressed, and it belongs to the
        // drifter the window was opened for.
        var cell = Scenes.FindAll<DrifterExpertiseField>().Single(field => field.IsSelected);
        Assert.Equal(town.Drifters[1], cell.Drifter);
        Assert.Contains(Window.GetAllInChildren<Label>(), label => label.PlainText.StartsWith("Construction: "));
    }

    [Fact]
    public void A_gamepad_spends_a_point_only_with_the_button_that_says_so()
    {
        using var town = Town.Start(drifters: 1);
        town.Game.TakeGamepad();
        var sheet = town.Drifters[0].Attributes;
        sheet.AddLevel(1, addResearchPoints: false, addSpendablePoints: true, sendNotification: false);
        Open(town, PanelID.ExpertisePanel, town.Drifters[0]);
        bool IsOffered() => Scenes.FindAll<Label>().Exists(label => label.PlainText == "Spend a point");

        // Neither of these buttons may spend the point or take the offer away.
        foreach (var button in new[] { PadButton.North, PadButton.West }) town.Game.Tap(button, wait: 0.1f);
        Assert.Equal((1, true), (sheet.SpendablePoints, IsOffered()));
        town.Game.Tap(PadButton.South, wait: 0.1f);
        Assert.Equal((0, false), (sheet.SpendablePoints, IsOffered()));
    }

    [Fact]
    public void Standing_orders_step_whole_columns_and_tell_newcomers_what_to_do()
    {
        using var town = Town.Start(drifters: 12);
        Open(town, PanelID.OrderPanel);
        // The row for newcomers is the one that belongs to no drifter.
        var newcomers = Scenes.FindAll<AssignmentPanelEntry>().Single(entry => !entry.Drifter.Exists());

        // The icon raises the whole column by one, from Lowest to Default, the newcomers' row
        // included. The click on that row's own box then takes it alone to Highest.
        town.Game.Click(Scenes.FindAll<AssignmentIcon>().Single(icon => icon.Name == "AssignmentMedicine"));
        town.Game.Click(newcomers.GetAllInChildren<AssignmentBox>().Single(box => box.Type == AssignmentType.Medicine));
        var newcomer = GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance());
        town.Run(0.3f);

        Assert.Equal(AssignmentPriority.Highest, newcomer.GetPriority(AssignmentType.Medicine));
        // The newcomer is the last in the list and is left out here.
        Assert.All(town.Drifters[..^1],
            old => Assert.Equal(AssignmentPriority.Default, old.GetPriority(AssignmentType.Medicine)));
        Assert.Contains(Scenes.FindAll<AssignmentPanelEntry>(), entry => entry.Drifter == newcomer);
    }

    [Fact]
    public void A_row_of_the_standing_orders_can_be_dragged_to_another_place()
    {
        using var town = Town.Start(drifters: 12);
        Open(town, PanelID.OrderPanel);
        // Sorted by place among the siblings, as dragging changes just that place. The three
        // helpers read the rows anew, so they can be used before and after the drag.
        AssignmentPanelEntry[] Entries() => [.. Scenes.FindAll<AssignmentPanelEntry>().Where(entry => entry.Drifter.Exists())
            .OrderBy(entry => entry.Transform.SiblingIndex)];
        string[] Rows() => [.. Entries().Select(entry => entry.Drifter!.Name)];
        Button Name(int row) => Entries()[row].SceneObject.Find("Who")!.Get<Button>()!;
        // Holds plain names, so the drag can't change what it is compared with.
        var before = Rows();
        town.Game.Drag(Name(1), Name(4));
        Assert.Equal(before[1], Rows()[4]);
    }
}
