using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What a planned course costs, and why it can't be sailed.</summary>
public sealed class CourseCostTests
{
    static WorldMapCanvas Canvas => GameManager.UIManager!.WorldMapCanvas!;

    static SceneObject Card => Canvas.SceneObject.Find("Course")!;

    static string Read(string part) => Canvas.SceneObject.Find(part)!.GetInChildren<Label>()!.PlainText;

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1280, 720)]
    [InlineData(640, 360)]
    public void The_card_of_a_course_stands_above_the_button_that_sails_it_wherever_it_ends(int width, int height)
    {
        Screen.Set(new(width, height));
        using var town = Town.Start(drifters: 0);
        town.Landmark("ship_wreck", (450, 0));
        town.LeaveEnergy(1);
        town.OpenChart();
        town.ClickOnChart(450, 0);
        foreach (var aside in new[] { 0, -4000, 4000 })
        {
            town.Chart.WorldCameraController.SetRelativePosition(new(aside, 0, 0));
            town.Run(1);
            var card = ((RectTransform)Card.Transform).ScreenRect;
            var button = Scenes.FindFirst<MovementEventButton>()!.RectTransform.ScreenRect;
            Assert.True(Card.Find("Refusal")!.ActiveInHierarchy);
            Assert.Equal(Read("Cost/Tip/Amount"), Read("Course/Energy/Amount"));
            Assert.True(card.Min.Y >= button.Max.Y, $"{card} covers the button at {button}");
            // A gamepad points with the middle.
            var screen = Canvas.RectTransform.ScreenRect;
            Assert.True(card.Max.Y < screen.Center.Y && card.Min.X > screen.Min.X && card.Max.X < screen.Max.X, $"{card}");
        }
    }

    [Theory]
    [InlineData(0, false, "Chart_TooDear")]
    [InlineData(0, true, "Chart_Blocked")]
    [InlineData(5000, false, null)]
    public void A_course_that_cant_be_sailed_says_why(float stored, bool isBlocked, string? refusal)
    {
        using var town = Town.Start(drifters: 0);
        if (isBlocked) town.Landmark("ship_wreck", (450, 0)).SetScoutingState(ScoutingState.Rumored);
        town.LeaveEnergy(stored);
        town.OpenChart();

        town.PointOnChart(450, 0);
        Devices.Post(new MouseButtonEvent(MouseButton.Right, true, Mouse.Position));
        town.Run(0.5f);
        var told = Card.Find("Refusal")!;
        Assert.Equal(refusal is null ? null : new TermRef(refusal).Text, told.ActiveInHierarchy ? Read("Course/Refusal") : null);
    }

    [Fact]
    public void A_course_beyond_what_the_town_can_store_doesnt_ask_to_wait()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        var end = town.Chart.Townheart.Position + new Vector3(9000, 0, 0);
        town.Chart.Plan(new(end, end));
        town.Run(0.5f);
        Assert.Equal(new TermRef("Chart_BeyondStorage").Text, Read("Course/Refusal"));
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
}
