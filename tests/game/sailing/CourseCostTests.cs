using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What stands at the end of a planned course: its cost, and why it can't be sailed.</summary>
public sealed class CourseCostTests
{
    [Theory]
    [InlineData("SetSail", 0.5f)]
    [InlineData("Forecast", -0.05f)]
    [InlineData("HUD_InfoBar", -0.1f)]
    [InlineData("Hints", -0.1f)]
    public void The_cost_of_a_course_stays_in_sight_wherever_it_ends(string board, float height)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        var canvas = Scenes.FindFirst<WorldMapCanvas>()!.SceneObject;
        var inTheWay = (RectTransform)canvas.Find(board)!.Transform;
        var cost = (RectTransform)canvas.Find("Cost/Tip")!.Transform;
        var area = inTheWay.ScreenRect;
        var place = area.Min + area.Size * new Vector2(0.5f, height);
        Assert.True(town.Chart.WorldCameraController.Camera.ScreenToRay(place).HitsHeight(0, out var end));
        end -= town.Chart.Townheart.Position;
        town.ClickOnChart(end.X, end.Z);

        Assert.True(inTheWay.SceneObject.ActiveInHierarchy && cost.SceneObject.ActiveInHierarchy);
        Assert.False(cost.ScreenRect.Overlaps(inTheWay.ScreenRect));
        Assert.True(((RectTransform)canvas.Transform).ScreenRect.Contains(cost.ScreenRect.Center));
    }

    [Theory]
    [InlineData(0.01f)]
    [InlineData(0.99f)]
    public void At_the_edge_of_the_screen_the_cost_of_a_course_is_shown_whole(float width)
    {
        using var town = Town.Start(drifters: 0);
        town.LeaveEnergy(1);
        town.OpenChart();
        var canvas = Scenes.FindFirst<WorldMapCanvas>()!;
        var screen = canvas.RectTransform.ScreenRect;
        var edge = screen.Min + screen.Size * new Vector2(width, 0.6f);
        Assert.True(town.Chart.WorldCameraController.Camera.ScreenToRay(edge).HitsHeight(0, out var end));
        end -= town.Chart.Townheart.Position;
        town.ClickOnChart(end.X, end.Z);

        var cost = ((RectTransform)canvas.SceneObject.Find("Cost/Tip")!.Transform).ScreenRect;
        Assert.True(cost.Min.X >= screen.Min.X && cost.Max.X <= screen.Max.X, $"{cost} in {screen}");
    }

    static Town StartLookingAwayFromCourse()
    {
        var town = Town.Start(drifters: 0);
        town.LeaveEnergy(1);
        town.OpenChart();
        town.ClickOnChart(0, 60);
        town.Chart.WorldCameraController.SetRelativePosition(new(0, 0, -2000));
        town.Run(1);
        return town;
    }

    [Fact]
    public void A_course_that_ends_outside_the_screen_says_over_its_button_what_it_costs_and_why_it_cant_be_sailed()
    {
        using var town = StartLookingAwayFromCourse();

        var canvas = Scenes.FindFirst<WorldMapCanvas>()!;
        canvas.SetDestination("A landmark", isThere: false, isInReach: false, hasLanding: true, isAboveCourse: true);
        var cost = (RectTransform)canvas.SceneObject.Find("Cost/Tip")!.Transform;
        var button = ((RectTransform)canvas.SceneObject.Find("SetSail")!.Transform).ScreenRect;
        Assert.True(cost.SceneObject.Find("Refusal")!.ActiveInHierarchy);
        Assert.InRange(cost.ScreenRect.Min.Y, button.Max.Y, button.Max.Y + 20);
        Assert.Equal(button.Center.X, cost.ScreenRect.Center.X, 1f);
    }

    [Fact]
    public void The_tooltip_of_a_button_beside_it_leaves_the_cost_of_a_course_in_sight()
    {
        using var town = StartLookingAwayFromCourse();
        var canvas = Scenes.FindFirst<WorldMapCanvas>()!;
        town.Game.Point(canvas.SceneObject.Find("Drop")!.Get<Button>()!);
        town.Run(1);
        var tip = (RectTransform)TooltipPanel.Instance!.SceneObject.Find("Box")!.Transform;
        Assert.True(tip.SceneObject.ActiveSelf && canvas.CostArea is { });
        Assert.False(canvas.HasCostIn(tip.ScreenRect));
    }

    [Theory]
    [InlineData(5000, 0, false, "0 of {0} energy stored.\nLet the stores fill")]
    [InlineData(600, 310, false, "310 of {0} energy stored.\nSail there in stages, or have the capstan start sooner")]
    [InlineData(50, 0, false, "We need {0} energy and can store 50.\nSail there in stages")]
    [InlineData(5000, 0, true, "No room for the town here")]
    public void A_course_that_cant_be_sailed_says_what_it_takes(
        float capacity, float stored, bool isBlocked, string refusal)
    {
        using var town = Town.Start(drifters: 0);
        if (isBlocked) town.Landmark("ship_wreck", (450, 0)).SetScoutingState(ScoutingState.Rumored);
        Town.Override(town.Heart.Get<EnergyStorage>()!, "_energyCapacity", capacity);
        town.HeartGrid.RequestStorageEnergy(town.Energy - stored);
        town.OpenChart();

        town.PointOnChart(450, 0);
        Devices.Post(new MouseButtonEvent(MouseButton.Right, true, Mouse.Position));
        town.Run(0.5f);
        string Read(string part) => Scenes.FindFirst<WorldMapCanvas>()!.SceneObject.Find(part)!.GetInChildren<Label>()!.Text;
        var cost = Read("Cost/Tip/Energy/Amount");
        Assert.StartsWith(refusal.Replace("{0}", cost), Read("Cost/Tip/Refusal"), StringComparison.Ordinal);
    }

    [Fact]
    public void While_time_stands_still_a_course_says_that_it_can_be_sailed_all_the_same()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.ClickOnChart(0, 60);
        var told = Scenes.FindFirst<WorldMapCanvas>()!.SceneObject.Find("Cost/Tip/Paused")!;
        Assert.False(told.ActiveInHierarchy);
        town.Game.Tap(Key.Space);
        town.Run(0.1f);
        Assert.True(told.ActiveInHierarchy);
    }

    [Fact]
    public void A_course_tells_what_work_stops_when_the_town_sails_it()
    {
        using var town = Town.Start(drifters: 1);
        town.WorkOnBothSides();
        town.OpenChart();
        string? Told(float x, float z)
        {
            town.ClickOnChart(x, z);
            var told = Scenes.FindFirst<WorldMapCanvas>()!.SceneObject.Find("Cost/Tip/Left")!;
            return told.ActiveInHierarchy ? told.Get<Label>()!.PlainText : null;
        }

        Assert.Null(Told(60, 60));
        Assert.Equal("Work stops: Swimming buoy", Told(-100, 180));
        Assert.Equal("Work stops: Shipwreck", Told(160, 60));
        Assert.Equal("Work stops: Shipwreck, Swimming buoy", Told(0, 600));
        town.SetSail();
        town.Arrive();
        Assert.Null(Told(0, 300));
        town.CloseChart();
        town.Run(1);
        Assert.Empty(WorldMapManager.MarkerTargets);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_planned_course_shows_how_far_boats_would_reach_from_its_end(bool hasBoat)
    {
        using var town = Town.Start(drifters: 0);
        if (hasBoat) town.Boat();
        town.OpenChart();
        town.ClickOnChart(200, 0);
        var shown = Scenes.FindAll<WorldMapRange>().Where(circle => circle.Transform.LocalScale.X == 300)
            .Select(circle => MathF.Round((circle.Transform.Position - town.Chart.Townheart.Position).X)).Order();
        Assert.Equal(hasBoat ? [0f, 200f] : [], shown);
    }

    [Fact]
    public void The_pointer_on_a_landmark_carries_no_sign_over_what_a_course_costs()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (0, 500)).WorldPosition.Leveled();
        town.OpenChart();
        town.Chart.WorldCameraController.ZoomController.SetZoom(0.8f, overwriteDesiredZoom: true);
        town.Run(0.5f);
        town.PointOnChart(0, 500);
        town.Run(0.2f);
        Assert.Equal(CursorState.OverLandmark, town.Chart.MovementCursorProperties.Cursor);

        town.ClickOnChart(0, 500);
        var (view, canvas) = (town.Chart.WorldCameraController, GameManager.UIManager!.WorldMapCanvas!);
        var onLandmark = view.Camera.WorldToScreen(wreck).AsVector2();
        var covers = 0;
        for (var aside = -60; aside <= 60; aside += 10)
            for (var above = -60; above <= 60; above += 10)
            {
                Devices.Post(new MouseMoved(onLandmark + new Vector2(aside, above), Vector2.One));
                town.Game.Step();
                town.Game.Step();
                if (!canvas.HasCostIn(new(Mouse.Position - new Vector2(0, 42), new(42)))) continue;
                covers++;
                Assert.Equal(CursorState.Normal, town.Chart.MovementCursorProperties.Cursor);
            }
        Assert.True(covers > 0);
    }

    [Theory]
    [InlineData(-160, "Already within reach: zoom in or close the chart")]
    [InlineData(-900, "By its landing")]
    public void A_course_to_a_place_tells_whether_the_way_is_worth_it(float z, string remark)
    {
        using var town = Town.Start(drifters: 0);
        town.Landmark("ship_wreck", (0, z));
        town.OpenChart();
        town.ClickOnChart(0, z);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText.EndsWith($"\n{remark}", StringComparison.Ordinal));
    }

    [Fact]
    public void Among_distances_the_remark_that_a_place_is_within_reach_still_stands_by_the_town()
    {
        using var town = Town.Start(drifters: 0);
        foreach (var place in new[] { (900, 100), (-900, 250), (100, -1200), (200, 1000) })
            town.Landmark("castaway_raft", place).SetBearingActive(true);
        town.Landmark("ship_wreck", (-120, -110));
        town.OpenChart();
        var faults = new List<string>();
        var canvas = Scenes.FindFirst<WorldMapCanvas>()!;
        for (var zoom = 0.1f; zoom < 0.8f; zoom += 0.05f)
        {
            town.Chart.WorldCameraController.ZoomController.SetZoom(zoom, overwriteDesiredZoom: true);
            town.Run(0.5f);
            town.ClickOnChart(-120, -110);
            var heart = town.Chart.WorldCameraController.Camera.WorldToScreen(town.Chart.Townheart.Position).AsVector2();
            if (canvas.CostArea is not { } area) faults.Add($"{zoom}: none");
            else if (!area.Grow(60).Contains(heart)) faults.Add($"{zoom}: {area} at {heart}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
