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

    static string TooltipText => string.Join(' ', TooltipPanel.Instance!.GetAllInChildren<Label>().Select(label => label.Text));

    public void Dispose() => _town.Dispose();

    static T Find<T>(string name) where T : Component => Scenes.FindAll<T>().First(control => control.Name == name);

    void Press(string button)
    {
        _town.Game.Click(Find<Button>(button));
        _town.Run(0.3f);
    }

    [Fact]
    public void The_tool_counts_what_the_buoy_would_gather_and_says_why_it_drops_none()
    {
        _town.Float("driftwood 3", (60, 0));
        _town.Float("driftwood 1", (95, 0));
        Press("SwimmingBuoy");

        _hands.Click(-60, 0);
        Assert.StartsWith("No debris floats here.", TooltipText);
        _town.Float("herring 2", (-60, 0));
        _hands.Click(-60, 0);
        Assert.StartsWith("These are fish.", TooltipText);
        _hands.Click(200, 0);
        Assert.StartsWith("Too far to swim.", TooltipText);
        _town.Float("herring 2", (200, 0));
        _hands.Click(200, 0);
        Assert.StartsWith("These are fish.", TooltipText);
        var reach = GameplaySettings.ReturnSwimmingRadius();
        _town.Float("driftwood 1", (0, reach + 10));
        _hands.Click(0, reach - 10);
        Assert.StartsWith("<b>Driftwood:</b> Too far to swim.", TooltipText);
        _hands.Click(310, 0);
        Assert.StartsWith("Too far even for a boat.", TooltipText);
        Assert.Empty(_town.Community.Markers);

        _hands.Point(60, 0);
        Assert.Equal("3", TooltipText);
        _hands.Hold(Key.Period);
        Assert.Equal("4", TooltipText);
        _hands.Press(MouseButton.Left);
        Assert.Equal((45, null, ""), (_town.Community.Markers.Single().Radius, BuildingHands.Tool, TooltipText));
    }

    [Fact]
    public void The_tool_tells_what_floats_there_for_another_buoy_beside_what_is_free()
    {
        var debris = _town.Float("driftwood 6", (60, 0));
        foreach (var item in debris.Inventory.ReturnAllItems().Take(5)) item.Reserve();
        Press("SwimmingBuoy");
        _hands.Point(60, 0);
        Assert.Contains("Drifters are already fetching 5 more.", TooltipText);
        Assert.Contains("1", TooltipText.Split(' '));
    }

    [Fact]
    public void The_tool_says_that_a_gull_is_out_for_what_floats_there()
    {
        GameSpeedManager.ToggleGameSpeedZero();
        _town.Give("herring 8");
        _town.Place("bird_house", at: (7, 0), finished: true);
        _town.Float("old_net 1", (80, 0));
        var gull = BirdDescriptor.CreateInstance(ActorType.Seagull)!.Spawn<Bird>(_town.Community, new(20, 5, 0));
        _town.RunUntil(() => gull.State, reaches: Bird.BirdState.GettingItem, maxSeconds: 250);
        GameSpeedManager.ToggleGameSpeedZero();
        Press("SwimmingBuoy");
        _hands.Point(80, 0);
        Assert.Equal("Gulls are already fetching all of this.", TooltipText.Trim());
    }

    [Fact]
    public void The_tool_warns_that_no_boat_comes_to_a_buoy_beyond_its_reach_although_the_debris_lies_within()
    {
        _town.Float("driftwood 3", (295, 0));
        GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("boat_marker"));
        _hands.Click(305, 0);
        Assert.Contains("The buoy itself would lie too far out.", TooltipText);
        Assert.Empty(_town.Community.Markers);
        _hands.Click(298, 0);
        Assert.Single(_town.Community.Markers);
    }

    [Fact]
    public void The_tool_promises_nothing_that_lies_under_decks_where_no_boat_gets_to()
    {
        _town.Place("crate_stack", at: (60, 0), finished: true);
        _town.Float("driftwood 3", (60, 0));
        _town.Run(1);
        GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("boat_marker"));
        _hands.Click(64, 8);
        Assert.StartsWith("<b>Driftwood:</b> This lies under decks", TooltipText);
        Assert.Empty(_town.Community.Markers);
        _town.Float("driftwood 2", (68, 8));
        _hands.Point(64, 8);
        Assert.Equal("2", TooltipText);
    }

    [Fact]
    public void The_panel_switches_kinds_sets_size_and_crew_for_this_buoy_and_the_next_rests_and_takes_it_in()
    {
        _town.Float("driftwood 3", (60, 0));
        _town.Float("old_net 1", (80, 0));
        var buoy = _town.Mark((60, 0))!;
        _town.Run(0.1f);
        _hands.Click(60, 0, y: 1);
        _town.Run(0.3f);
        Assert.Equal(2, Scenes.FindAll<MarkerPanelItemSlot>().Count());

        _town.Game.Click(Find<Toggle>("Small"));
        _town.Game.Click(Scenes.FindFirst<DrifterCounter>()!.GetAllInChildren<Toggle>()[2]);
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
    public void The_panel_accounts_for_all_that_floats_in_the_circle_also_for_what_drifters_are_on_the_way_to()
    {
        _town.Float("driftwood 3", (60, 0));
        _town.Float("old_net 2", (70, 0));
        var buoy = _town.Mark((60, 0))!;
        _town.Run(0.1f);
        var pieces = buoy.AllowedItemsInRadius.ToArray();
        _hands.Click(60, 0, y: 1);
        _town.Run(0.3f);
        Assert.Null(Shown());
        string? before = null;
        foreach (var (reserved, line) in new[]
        {
            (2, "Drifters are already fetching 2 more."), (5, "Drifters are already fetching all of this."),
        })
        {
            foreach (var piece in pieces.Take(reserved).Where(piece => !piece.IsReserved)) piece.Reserve();
            _town.RunUntil(() => Shown() != before, maxSeconds: 1);
            Assert.Equal(line, Shown());
            before = line;
        }

        static string? Shown() =>
            Scenes.FindAll<Label>().Where(label => label.Name == "Taken").Select(label => label.Text).SingleOrDefault();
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
        _town.Give($"scrap {_town.Heart.Inventory.ReturnAvailableStorageCapacity()}");
        GameSpeedManager.ToggleGameSpeedZero();
        _town.RunUntil(() => Told().Contains("<b>Driftwood:</b> No store or tank takes this"), maxSeconds: 60);

        string Told() => row.ReplaceVariables(crew.GetTooltipText());
    }

    [Fact]
    public void The_buoy_that_is_dragged_to_the_top_is_worked_first_and_other_work_keeps_its_place()
    {
        var buoys = new List<Marker>();
        foreach (var x in (float[])[-60, 40, 90])
        {
            _town.Float("driftwood 1", (x, 0));
            buoys.Add(_town.Mark((x, 0), size: 0)!);
            _town.Queue(Work.Kind(AssignmentType.Architect));
        }
        var queue = _town.Community.Projects;
        var places = buoys.ConvertAll(buoy => queue.IndexOf(buoy.Project!));
        Press("Buoys");

        MarkerOrderPanelEntry Row(int buoy) => Scenes.FindAll<MarkerOrderPanelEntry>().Single(row => row.Marker == buoys[buoy]);
        _town.Game.Drag(Row(2), Row(0));

        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.MarkerOrderPanel));
        Assert.Equal([buoys[2].Project, buoys[0].Project, buoys[1].Project], places.Select(place => queue[place]));
        GameSpeedManager.ToggleGameSpeedZero();
        _town.RunUntil(() => _town.Stock("driftwood"), reaches: 1);
        Assert.False(buoys[2].Exists());
    }
}
