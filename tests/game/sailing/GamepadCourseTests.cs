using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Courses that are planned and sailed with a gamepad.</summary>
public sealed class GamepadCourseTests
{
    [Fact]
    public void With_a_gamepad_the_hints_say_what_a_press_on_the_chart_does_and_one_too_many_plans_no_second_course()
    {
        using var town = Town.Start(drifters: 0);
        var pad = new PadInHand(town.Game);
        pad.Tap(PadButton.North);
        town.Run(1);
        const string plan = "Plan a course", sail = "Set sail", find = "Find the town";
        string[] Hints() => [.. Scenes.FindAll<CtlmapActionInfoBarAction>()
            .SelectMany(hint => hint.SceneObject.GetAllInChildren<Label>()).Select(label => label.PlainText)
            .Where(text => text is plan or sail or find)];
        Assert.Equal([plan], Hints());

        town.Chart.LookAt(town.Position + 250 * Vector3.UnitX);
        town.Run(3);
        Assert.Equal([plan, find], Hints());
        pad.Tap(PadButton.South);
        town.Run(0.2f);
        Assert.Equal([sail, find], Hints());
        pad.Tap(PadButton.South);
        pad.Tap(PadButton.South);
        town.Run(0.5f);
        Assert.True(town.Chart.Townheart.IsMoving);
        Assert.Empty(Scenes.FindAll<MovementEventButton>());
        Assert.Empty(Hints());

        town.Arrive();
        town.Chart.LookAt(town.Position + 900 * Vector3.UnitX);
        town.Run(0.2f);
        pad.Tap(PadButton.LeftStick);
        town.Run(0.2f);
        Assert.Equal([plan], Hints());
    }

    [Fact]
    public void At_the_helm_the_hints_say_what_a_gamepads_stick_does()
    {
        using var town = Town.Start(drifters: 0);
        var pad = new PadInHand(town.Game);
        pad.Tap(PadButton.North);
        town.Run(1);
        string[] Hints() => [.. Scenes.FindAll<CtlmapActionInfoBarAction>()
            .Select(hint => string.Concat(hint.GetAllInChildren<Label>().Select(label => label.PlainText)))];
        Assert.Contains("Steer", Hints());
        Assert.DoesNotContain("Turn", Hints());
        pad.Tap(PadButton.North);
        town.Run(0.2f);
        Assert.Equal(["Forward, reverse", "Turn", "Look about"], Hints()[..3]);
    }

    [Fact]
    public void Also_from_afar_the_stick_gets_to_places_at_the_edge_of_the_world()
    {
        using var town = Town.Start();
        var pad = new PadInHand(town.Game);
        pad.Tap(PadButton.North);
        town.Run(1);
        pad.Push(PadAxis.RightY, -1, 3);
        pad.Push(PadAxis.LeftX, 1, 8);
        Assert.Equal(WorldManager.ReturnWorldBounds().Max.X, town.Chart.WorldCameraController.Transform.Position.X, 1f);
    }
}
