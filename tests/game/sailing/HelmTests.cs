using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The town is steered by hand.</summary>
public sealed class HelmTests
{
    [Fact]
    public void Without_energy_the_helm_is_dead_until_a_drifter_has_turned_the_capstan()
    {
        using var town = Town.Start(drifters: 1);
        var capstan = town.Heart.Get<EnergyManualProducer>()!;
        capstan.Deactivate();
        town.LeaveEnergy(100);
        var range = Engine.ReturnRange();
        town.OpenChart();

        town.Steer(8, Key.Up);
        var stranded = town.Chart.Townheart.Position;
        Assert.InRange(Vector3.Distance(town.Position, stranded), range, range + 30);
        town.Steer(2, Key.Up, Key.Left);
        Assert.Equal(stranded, town.Chart.Townheart.Position);

        capstan.Activate();
        town.RunUntil(() => !Engine.IsCoolingDown);
        town.Steer(1, Key.Up);
        Assert.True(town.Chart.Townheart.Position.Z > stranded.Z + 3);
    }

    [Theory]
    [InlineData(5000, "Chart_NoWay", Key.Down)]
    [InlineData(5000, "Chart_OnlyTurns", Key.Left)]
    [InlineData(0, "Chart_OutOfRange", Key.Up)]
    [InlineData(5000, null, Key.Up, Key.Left)]
    public void A_town_that_doesnt_answer_the_helm_says_why(float energy, string? answer, params Key[] keys)
    {
        using var town = Town.Start(drifters: 0);
        town.LeaveEnergy(energy);
        town.Landmark("castaway_raft", (0, -18));
        town.OpenChart();
        var bubble = TooltipPanel.Instance!.SceneObject.Find("Error")!;
        foreach (var key in keys) Devices.Post(new KeyEvent(key, true));
        for (var moments = 0; moments < 30 && !bubble.ActiveSelf; moments++) town.Run(0.1f);
        Assert.Equal(answer is null ? null : new TermRef(answer).Text,
            bubble.ActiveSelf ? bubble.GetInChildren<Label>()!.PlainText : null);
    }

    [Fact]
    public void A_town_that_stays_while_somebody_talks_says_so_to_whoever_steers()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.Talk("d_heavy");
        town.Steer(1, Key.Up);
        var bubble = TooltipPanel.Instance!.SceneObject.Find("Error")!;
        Assert.Equal((true, new TermRef("Chart_HeldUp").Text), (bubble.ActiveSelf, bubble.GetInChildren<Label>()!.PlainText));
    }

    [Fact]
    public void While_a_place_is_shown_on_the_chart_neither_helm_nor_card_blames_a_talk_for_it()
    {
        using var town = Town.Start(drifters: 1);
        town.OpenChart();
        town.ClickOnChart(120, 60);
        RevealSpawnerEvent.Dispatch(town.Landmark("ship_wreck", (900, 0)), 4);
        town.Steer(1, Key.Up);
        var bubble = TooltipPanel.Instance!.SceneObject.Find("Error")!;
        Assert.Equal((true, new TermRef("Chart_BeingShown").Text), (bubble.ActiveSelf, bubble.GetInChildren<Label>()!.PlainText));
        town.RunUntil(() => !town.Chart.IsRevealing, 10);
    }

    [Fact]
    public void A_steered_town_stops_at_a_landmark_on_a_later_tile_and_at_the_edge_of_the_world()
    {
        using var town = Town.Start(drifters: 0);
        town.Shift(3500 - town.Position.X);
        town.OpenChart();
        town.RunUntil(() => town.Chart.Tiles.Count, reaches: 2);
        town.CloseChart();
        town.Shift(1500, 3400 - town.Position.Z);
        var factory = town.Landmark("factory", (0, 200));

        town.OpenChart();
        town.Steer(6, Key.Up);
        Assert.InRange(town.Chart.Townheart.Position.Z, 3450, factory.WorldPosition.Z - 10);
        town.CloseChart();

        town.Shift(400);
        town.OpenChart();
        town.Steer(15, Key.Up);
        Assert.InRange(town.Chart.Townheart.Position.Z, 3950, 4000);
    }

    [Fact]
    public void The_other_cursor_mode_draws_the_town_after_the_held_pointer()
    {
        using var town = Town.Start(drifters: 0);
        town.Chart.MovementCursorProperties = Assets.Get<MouseMovementCursorProperties>("follow_pointer");
        town.OpenChart();
        town.PointOnChart(300, 0);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        town.Run(4);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        town.Run(1);

        Assert.True(town.Chart.Townheart.Transform.Forward.X > 0.9f);
        Assert.InRange(town.Chart.Townheart.Position.X - town.Position.X, 100, 200);
        Assert.False(town.Chart.Townheart.IsMoving);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gamepad_steers_with_the_helm_taken_or_after_the_right_stick(bool followsStick)
    {
        using var town = Town.Start(drifters: 0);
        town.OpenChart();
        Devices.Post(new PadConnected(0, "Pad", GamepadModel.XboxOne));
        town.Chart.Townheart.Get<WorldMapTownheartPhycis2D>()!.FollowsStick = followsStick;
        var (stick, view) = (followsStick ? PadAxis.RightY : PadAxis.LeftY, town.Chart.WorldCameraController.Transform.Forward);
        if (!followsStick) town.Game.Tap(PadButton.North);

        Devices.Post(new PadAxisEvent(0, stick, 1));
        town.Run(8);

        Assert.True(town.Chart.Townheart.IsMoving);
        Assert.Equal(followsStick, town.Chart.Townheart.DirectionIndicator.SceneObject.ActiveSelf);
        var way = town.Chart.Townheart.Position - town.Position;
        Assert.InRange(Vector3.Dot(way, followsStick ? view : Vector3.UnitZ), 150, 400);
    }
}
