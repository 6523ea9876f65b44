using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Courses that are planned and then sailed.</summary>
public sealed class CourseTests
{
    [Fact]
    public void While_somebody_talks_a_planned_course_says_that_it_must_wait_and_then_it_can_be_sailed()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.Talk("d_heavy");
        town.Run(0.2f);
        town.ClickOnChart(250, 0);
        var setSail = Scenes.FindFirst<MovementEventButton>()!;
        bool SaysWhy() => Scenes.FindAll<Label>().Exists(label => label.PlainText == "See to whoever is talking first");
        Assert.Equal((false, true), (setSail.Interactable, SaysWhy()));

        town.Hear();
        town.Run(1);
        Assert.Equal((true, false), (setSail.Interactable, SaysWhy()));
        town.Game.Click(setSail);
        Assert.True(town.Chart.Townheart.IsMoving);
    }

    [Fact]
    public void A_planned_course_shows_its_cost_and_is_sailed_only_within_range()
    {
        using var town = Town.Start(drifters: 0);
        var (start, engine) = (town.Position, town.Community.Engine!);
        town.OpenChart();
        town.LeaveEnergy(engine.ReturnEnergyCost(200));
        town.ClickOnChart(250, 0);
        var setSail = Scenes.FindFirst<MovementEventButton>()!;
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText == $"{engine.ReturnEnergyCost(250):F0}");
        town.Game.Click(setSail);
        Assert.False(town.Chart.Townheart.IsMoving);

        town.HeartGrid.FillStorageEnergy(engine.ReturnEnergyCost(100));
        town.Run(0.1f);
        town.Game.Click(setSail);
        Assert.False(town.Chart.Close());
        town.Arrive(maxSeconds: 10);
        town.CloseChart();
        Assert.True(town.Position.IsInRange(start + new Vector3(250, 0, 0), 1));
        Assert.Equal(50, Engine.ReturnRange(), 1f);
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void A_town_on_a_course_stops_when_the_player_says_so_but_not_at_the_second_click_that_set_sail(string device)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.ClickOnChart(400, 0);
        var place = Scenes.FindFirst<MovementEventButton>()!.RectTransform.ScreenRect.Center;
        ClickThere();
        ClickThere();
        town.Run(3);
        var sailed = town.Chart.Townheart.Position;
        Assert.True(town.Chart.Townheart.IsMoving);
        Assert.True(Vector3.Distance(town.Position, sailed) > 20);

        if (device == "mouse") town.Game.Click("Stop");
        else if (device == "keys") town.Steer(0.1f, Key.Down);
        else new PadInHand(town.Game).Tap(PadButton.East);
        town.Run(1);
        Assert.Equal((true, false), (town.Chart.IsOpen, town.Chart.Townheart.IsMoving));
        Assert.True(Vector3.Distance(sailed, town.Chart.Townheart.Position) < 40);

        if (device == "gamepad") Devices.Post(new PadButtonEvent(1, PadButton.East, true));
        else Devices.Post(new KeyEvent(Key.Escape, true));
        town.Run(1);
        Assert.False(town.Chart.IsOpen);

        void ClickThere()
        {
            Devices.Post(new MouseMoved(place, Vector2.One));
            town.Game.Step();
            foreach (var isDown in new[] { true, false })
            {
                Devices.Post(new MouseButtonEvent(MouseButton.Left, isDown, place));
                town.Game.Step();
            }
        }
    }

    [Theory]
    [InlineData("button")]
    [InlineData("right click")]
    [InlineData("gamepad")]
    public void A_town_under_way_can_be_stopped_while_a_second_course_is_planned_which_can_be_dropped(string way)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.ClickOnChart(900, 0);
        town.SetSail();
        town.Run(1);
        var stop = Button("Stop");
        var place = stop.RectTransform.ScreenRect;
        town.ClickOnChart(0, 250);
        var setSail = Scenes.FindFirst<MovementEventButton>()!.RectTransform.ScreenRect;
        Assert.Equal((true, place, false), (stop.IsActiveAndEnabled, stop.RectTransform.ScreenRect, setSail.Overlaps(place)));

        if (way == "button") town.Game.Click(Button("Drop"));
        else if (way == "gamepad") new PadInHand(town.Game).Tap(PadButton.Down);
        else
            foreach (var isDown in new[] { true, false })
            {
                Devices.Post(new MouseButtonEvent(MouseButton.Right, isDown, Mouse.Position));
                town.Run(0.1f);
            }
        town.Run(0.5f);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
        Assert.Equal((UIState.Map, true), (UIManager.State, town.Chart.Townheart.IsMoving));

        town.Game.Click(stop);
        Assert.False(town.Chart.Townheart.IsMoving);

        static Button Button(string name) => Scenes.FindAll<Button>().Single(button => button.Name == name);
    }

    [Theory]
    [InlineData("water")]
    [InlineData("ship_wreck")]
    public void Nothing_is_planned_any_more_once_the_town_has_come_to_a_place_that_was_chosen_again_on_the_way(string place)
    {
        using var town = Town.Start(drifters: 0);
        if (place != "water") town.Landmark(place, (600, 0));
        town.OpenChart();
        town.ClickOnChart(600, 0);
        town.SetSail();
        town.Run(1);
        town.ClickOnChart(600 - town.Chart.Townheart.Position.X + town.Position.X, 5);
        Assert.Single(Scenes.FindAll<MovementEventButton>());
        Assert.DoesNotContain(Scenes.FindAll<Label>(), label => label.Text.Contains("Already within reach"));

        town.Arrive();
        town.Run(4);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
        town.Steer(5, Key.Up);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
    }

    [Fact]
    public void A_planned_course_ends_with_the_chart()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        town.ClickOnChart(250, 0);
        Assert.Single(Scenes.FindAll<MovementEventButton>());
        town.CloseChart();
        town.OpenChart();
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
    }

    [Fact]
    public void A_chart_that_closes_over_a_course_gives_no_reason_why_the_town_stays()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.Talk("somebody_waving", "duties");
        town.ClickOnChart(250, 0);
        town.Game.Tap(Key.M);
        var refusal = GameManager.UIManager!.WorldMapCanvas!.SceneObject.Find("Course/Refusal")!;
        while (town.Chart.IsOpen)
        {
            Assert.False(refusal.ActiveSelf);
            town.Game.Step();
        }
    }

    [Theory]
    [InlineData(false, 330)]
    [InlineData(true, 200)]
    public void A_double_click_turns_a_town_under_way_to_a_wreck_that_it_is_passing(bool hasBoat, float distance)
    {
        using var town = Town.Start(drifters: 1);
        if (hasBoat) town.Boat();
        var wreck = town.Landmark("ship_wreck", (350, 130)).WorldPosition;
        town.OpenChart();
        town.ClickOnChart(900, 0);
        town.SetSail();
        town.RunUntil(() => town.Chart.Townheart.Position.X > town.Position.X + distance, 60);
        var place = wreck - town.Chart.Townheart.Position;
        town.PointOnChart(place.X, place.Z);
        for (var click = 0; click < 2; click++) town.Game.ClickAt(Mouse.Position);
        town.Arrive(60);
        Assert.InRange(Vector3.Distance(wreck, town.Chart.Townheart.Position), 0, 150);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_course_to_where_the_town_lies_goes_nowhere_and_one_past_an_obstacle_bends_round_it(bool isCurved)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        var here = town.Chart.Townheart.Position;
        MapPathCalculator calculator = isCurved ? new BezierPathCalculator() : new SimpleMapPathCalculator();
        var path = new MapPath(calculator, town.Chart.Obstacles, town.Chart.Townheart.Transform);
        path.CalculatePath(here);
        town.Chart.MoveTo(path);
        Assert.Equal(here.Vector2TopDown(), path.ReturnLerpedPosition(0.5f));
        Assert.False(town.Chart.Townheart.IsMoving);

        var rock = new MapObstacle(here.Vector2TopDown() + new Vector2(200, 0), 50);
        town.Chart.Obstacles.Add(rock);
        path.CalculatePath(here + new Vector3(400, 0, 0));
        Assert.Equal(50, Vector2.Distance(rock.Position, path.ReturnLerpedPosition(0.5f)), 1f);
    }

    [Fact]
    public void A_landmark_that_comes_out_of_the_fog_in_mid_course_is_sailed_round()
    {
        using var town = Town.Start(drifters: 0);
        var wreck = town.Landmark("ship_wreck", (1600, 0));
        town.OpenChart();
        var (piece, goal, nearest) = (town.Chart.Townheart, town.Position + new Vector3(2000, 0, 0), float.MaxValue);
        var path = new MapPath(new BezierPathCalculator(), town.Chart.Obstacles, piece.Transform);
        path.CalculatePath(goal);
        Assert.Equal(2000, path.Length, 1f);
        town.Chart.MoveTo(path);
        town.RunUntil(() =>
        {
            nearest = MathF.Min(nearest, Vector3.Distance(piece.Position, wreck.WorldPosition));
            return !piece.IsMoving;
        }, maxSeconds: 60);
        Assert.InRange(nearest, 60, 200);
        Assert.Equal(0, Vector3.Distance(goal, piece.Position), 1f);
    }
}
