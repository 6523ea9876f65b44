/*
 * Drives the buoy tool, the buoy's panel and the list of buoys by clicks, keys and drags, then
 * checks tooltips, labels and the state of the markers behind them. xUnit builds a new instance
 * for each test case, so the constructor gives each its own town with one drifter and Dispose ends
 * it. The constructor also stops game time, so nothing is fetched while the interface is tested. A
 * test that needs work done has to toggle the speed once more before it waits.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MarkerPanelTests : IDisposable
{
    readonly Town _town = Town.Start(drifters: 1);
    readonly BuildingHands _hands;

    public MarkerPanelTests()
    {
        _hands = new(_town);
        GameSpeedManager.ToggleGameSpeedZero();
    }

    /// <summary>
    /// Joins the labels with spaces, so a tooltip with a single label can be compared exactly and
    /// one with no labels gives an empty string.
    /// </summary>
    static string TooltipText => string.Join(' ', TooltipPanel.Instance!.GetAllInChildren<Label>().Select(label => label.Text));

    public void Dispose() => _town.Dispose();

    /// <summary>
    /// First throws when no control has the name, so a missing button fails the test here.
    /// </summary>
    static T Find<T>(string name) where T : Component => Scenes.FindAll<T>().First(control => control.Name == name);

    void Press(string button)
    {
        _town.Game.Click(Find<Button>(button));
        _town.Run(0.3f);
    }

    [Fact]
    public void The_tool_counts_what_the_buoy_would_gather_and_says_why_it_drops_none()
    {
        // The tool starts with a radius of 30. Pointed at 60 it reaches the three pieces there but
        // not the one at 95, which is 35 away; a radius of 45 takes in both, hence 3 and then 4.
        _town.Float("driftwood 3", (60, 0));
        _town.Float("driftwood 1", (95, 0));
        Press("SwimmingBuoy");

        // Each refusal is isolated by what floats nearby. Herring is not of this buoy's kind, so
        // the reason stays the same. The wood at 145 is only 10 from 155, which leaves distance as
        // the obstacle, and the net at 12 leaves the town itself at 0.
        AssertRefused("Marker_NothingFree", -60);
        _town.Float("herring 2", (-60, 0));
        AssertRefused("Marker_NothingFree", -60);
        _town.Float("driftwood 1", (145, 0));
        AssertRefused("Marker_TooFar", 155);
        _town.Float("old_net 1", (12, 0));
        AssertRefused("Marker_NoOpenWater", 0);

        _hands.Point(60, 0);
        Assert.Equal("3", TooltipText);
        _hands.Hold(Key.Period);
        Assert.Equal("4", TooltipText);
        _hands.Press(MouseButton.Left);
        // The dropped buoy keeps the enlarged radius, and the drop puts the tool away together
        // with its tooltip.
        Assert.Equal((45, null, ""), (_town.Community.Markers.Single().Radius, BuildingHands.Tool, TooltipText));

        // A refused click must leave the tool in hand, since the calls follow one another without
        // picking it up again.
        void AssertRefused(string reason, float x)
        {
            _hands.Click(x, 0);
            Assert.StartsWith(Texts.Get(reason), TooltipText);
            Assert.Empty(_town.Community.Markers);
        }
    }

    [Fact]
    public void The_tool_promises_nothing_that_lies_under_decks_where_no_boat_gets_to()
    {
        // The stack stands over the three pieces, which lie about 9 from the pointer and so well
        // inside the circle. After two more float free at (68, 8) the tooltip must say 2, not 5.
        _town.Place("crate_stack", at: (60, 0), finished: true);
        _town.Float("driftwood 3", (60, 0));
        _town.Run(1);
        GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("boat_marker"));
        _hands.Click(64, 8);
        Assert.Equal(Texts.Get("Marker_NothingFree"), TooltipText.Trim());
        Assert.Empty(_town.Community.Markers);
        _town.Float("driftwood 2", (68, 8));
        _hands.Point(64, 8);
        Assert.Equal("2", TooltipText);
    }

    [Fact]
    public void The_panel_switches_kinds_sets_size_and_crew_for_this_buoy_and_the_next_rests_and_takes_it_in()
    {
        _town.Float("driftwood 3", (60, 0));
        // The net is 20 from the buoy: inside the first radius of 30, so there are two slots, but
        // outside the small one of 15, so one slot remains.
        _town.Float("old_net 1", (80, 0));
        var buoy = _town.Mark((60, 0))!;
        _town.Run(0.1f);
        _hands.Click(60, 0, y: 1);
        _town.Run(0.3f);
        Assert.Equal(2, Scenes.FindAll<MarkerPanelItemSlot>().Count());
        var circle = Scenes.FindAll<CircleWaveHighlighter>().Single(ring => ring.Transform.Position.X > 50);
        Assert.Equal(30, circle.Values.GetFloat("_SelectionDistance"));

        _town.Game.Click(Find<Toggle>("Small"));
        _town.Game.Click(Scenes.FindFirst<DrifterCounter>()!.GetAllInChildren<Toggle>()[2]);
        // The third toggle sets a crew of 2, then Nobody sets this buoy's limit to 0. The next
        // buoy below gets 15 and 2, so the size and the crew are handed on but the rest is not.
        _town.Game.Click(Find<Toggle>("Nobody"));
        _town.Run(0.1f);
        var slot = Assert.Single(Scenes.FindAll<MarkerPanelItemSlot>());
        _town.Game.Click(slot);
        Assert.Equal((15, 0, false), (buoy.Radius, buoy.Project!.AssignmentLimit, buoy.ItemFilter[Town.Kind("driftwood")]));

        Press("Remove");
        Assert.False(buoy.Exists() || GameManager.UIManager!.IsPanelOpen(PanelID.MarkerPanel));
        var next = buoy.MarkerCursorProperties.TryToPlaceMarker(new(60, 0, 0))!;
        Assert.Equal((15, 2), (next.Radius, next.Project!.AssignmentLimit));
    }

    [Fact]
    public void The_panel_says_when_somebody_is_on_the_way_to_all_that_floats_in_the_circle()
    {
        _town.Float("driftwood 3", (60, 0));
        var buoy = _town.Mark((60, 0))!;
        _town.Run(0.1f);
        _hands.Click(60, 0, y: 1);
        _town.Run(0.3f);
        static bool IsTold() => Scenes.FindAll<Label>().Any(label => label.Text == Texts.Get("Marker_AllTaken"));
        Assert.False(IsTold());
        // Reserving the pieces by hand takes the place of drifters setting out, which they cannot
        // do while time stands still.
        foreach (var piece in buoy.AllowedItemsInRadius) piece.Reserve();
        _town.Run(0.1f);
        Assert.True(IsTold());
    }

    [Fact]
    public void A_buoy_whose_last_debris_is_switched_off_says_why_nobody_sets_out()
    {
        _town.Float("driftwood 3", (60, 0));
        var buoy = _town.Mark((60, 0))!;
        _town.Run(0.1f);
        _hands.Click(60, 0, y: 1);
        _town.Run(0.3f);
        static bool IsTold() => Scenes.FindAll<Label>().Any(label => label.Text.StartsWith("Nobody sets out"));
        Assert.False(IsTold());
        // Driftwood is the only kind in the circle, so switching it off leaves the buoy with
        // nothing to fetch.
        buoy.ToggleItemFilter(Town.Kind("driftwood"));
        _town.Run(0.3f);
        Assert.True(IsTold());
    }

    [Fact]
    public void The_row_of_a_buoy_that_nobody_works_for_says_why()
    {
        _town.Float("driftwood 3", (60, 0));
        _town.Mark((60, 0));
        Press("Buoys");
        var row = Scenes.FindFirst<MarkerOrderPanelEntry>()!;
        var crew = row.GetAllInChildren<Tooltip>().Single(tooltip => tooltip.Name == "Crew");
        Assert.EndsWith("how many may be", Told());
        // Fills exactly the room that is left, so the driftwood has nowhere to go. Time must then
        // run for the reason to show up in the row.
        _town.Give($"scrap {_town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        GameSpeedManager.ToggleGameSpeedZero();
        _town.RunUntil(() => Told().Contains("has room for this: Driftwood"), maxSeconds: 60);

        string Told() => row.ReplaceVariables(crew.GetTooltipText());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_buoy_that_is_dragged_or_raised_to_the_top_is_worked_first_and_other_work_keeps_its_place(bool isDragged)
    {
        var buoys = new List<Marker>();
        foreach (var x in (float[])[-60, 40, 90])
        {
            _town.Float("driftwood 1", (x, 0));
            buoys.Add(_town.Mark((x, 0), size: 0)!);
            _town.Queue(Work.Kind(AssignmentType.Architect));
        }
        var queue = _town.Community.Projects;
        // Noted before the move. If the buoys held places 0, 2 and 4, those same places must
        // afterwards hold the third, first and second buoy, with the other work still in between.
        var places = buoys.ConvertAll(buoy => queue.IndexOf(buoy.Project!));
        Press("Buoys");

        // Finds the row by its marker at each call, so it still gets the right one after the order
        // has changed.
        MarkerOrderPanelEntry Row(int buoy) => Scenes.FindAll<MarkerOrderPanelEntry>().Single(row => row.Marker == buoys[buoy]);
        if (isDragged) _town.Game.Drag(Row(2), Row(0));
        else for (var step = 0; step < 2; step++) _town.Game.Click(Row(2).SceneObject.Find("Up")!.Get<Button>()!);

        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.MarkerOrderPanel));
        Assert.Equal([buoys[2].Project, buoys[0].Project, buoys[1].Project], places.Select(place => queue[place]));
        GameSpeedManager.ToggleGameSpeedZero();
        // Each buoy has a single piece in reach, so the first wood to come home shows which was
        // worked first: that buoy is gone.
        _town.RunUntil(() => _town.Stock("driftwood"), reaches: 1);
        Assert.False(buoys[2].Exists());
    }
}
