using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class CameraSteeringTests : InputTest
{
    Vector2 HoldAhead(float seconds, float frame = 1 / 60f)
    {
        var start = Place;
        Key(Keel.Key.W);
        Game.Run(seconds, frame);
        Key(Keel.Key.W, false);
        Game.Run(1);
        return Place - start;
    }

    [Fact]
    public void Panning_is_equally_fast_whatever_time_does_and_at_every_frame_rate()
    {
        var way = HoldAhead(0.5f);
        Assert.True(Vector2.Dot(way.Direction(), Camera.Transform.Forward.Vector2TopDown()) > 0.999f);
        GameSpeedManager.SetGameSpeed(GameSpeed.Three, false);
        Assert.Equal(way.Length(), HoldAhead(0.5f).Length(), 0.1f);
        GameSpeedManager.ToggleGameSpeedZero();
        Assert.Equal(way.Length(), HoldAhead(0.5f).Length(), 0.1f);
        Assert.Equal(way.Length(), HoldAhead(0.5f, 1 / 20f).Length(), 0.6f);
    }

    [Fact]
    public void The_view_never_leaves_the_reach_of_the_town()
    {
        Camera.SetZoom(1, true);
        HoldAhead(6);
        Assert.Equal(GameplaySettings.ReturnInteractionRadius(), Place.Length(), 0.1f);
    }

    [Fact]
    public void A_story_that_ends_while_the_camera_flies_to_it_gives_the_camera_back()
    {
        var stage = new SceneObject("Stage").Transform;
        stage.Position = new(20, 0, 10);
        Assert.True(
            Camera.CinematicLock(stage, Camera.CurrentZoomLevel, CameraController.TargetFocusOrientationType.CameraRotation));
        Game.Run(0.3f);
        Camera.UnlockCinematicLock(centerOnTransform: true);
        Game.Run(1.5f);
        var before = CameraController.MainCameraPosition;
        var way = HoldAhead(0.3f);
        Assert.True(way.Length() > 1);
        Assert.Equal(way.Length(), Vector3.Distance(before, CameraController.MainCameraPosition), 0.01f);
    }

    [Fact]
    public void A_flight_and_the_way_home_move_the_view_and_never_turn_it()
    {
        var turn = Camera.Transform.Rotation = Angles.FromEuler(0, 40, 0);
        var place = new SceneObject("Place").Transform;
        place.SetLocalPose(new(60, 0, 10), Angles.FromEuler(0, 220, 0));
        Assert.True(Camera.CenterOnTransform(place, 0.5f));
        Game.Run(0.5f);
        Assert.True(CameraController.MainCamera!.Transform.Forward.Leveled().Direction()
            .IsInRange(Camera.Transform.Forward, 0.001f));
        Game.Run(1);
        Assert.True(Place.IsInRange(new(60, 10), 0.1f));

        Game.Tap(Keel.Key.Home);
        Game.Run(1.5f);
        Assert.Equal(0, Place.Length(), 0.1f);
        Assert.Equal((turn, 0.5f), (Camera.Transform.Rotation, Camera.CurrentZoomLevel));
    }

    [Fact]
    public void Grabbed_water_stays_under_the_pointer()
    {
        Move(new(500, 300));
        Game.Step();
        var held = CursorManager.BuildingPosition;
        Drag(MouseButton.Middle, new(500, 300), new(800, 300));
        Game.Step();
        Assert.True(Vector3.Distance(held, CursorManager.BuildingPosition) < 0.05f);
        Assert.True(Place.Length() > 5);
    }

    [Fact]
    public void The_chart_too_is_dragged_with_the_button_that_the_player_chose()
    {
        var drag = InputRemapper.Current.Slots(DeviceKind.Mouse).Single(slot => slot.Action.Id == CtlmapConsts.Action.Grab);
        InputRemapper.Current.Assign(drag, new(new(MouseElement.Right)));
        Game.Tap(Keel.Key.M);
        Game.Run(3);
        var chart = WorldMapManager.WorldMap!.WorldCameraController;
        var before = chart.Transform.Position;
        Drag(MouseButton.Right, new(500, 300), new(600, 300));
        Assert.True(Vector3.Distance(before, chart.Transform.Position) > 1);
    }

    [Theory]
    [InlineData(1 / 20f)]
    [InlineData(1 / 144f)]
    public void Zooming_keeps_the_point_under_the_pointer_and_takes_as_long_at_every_frame_rate(float frame)
    {
        Move(new(900, 500));
        Game.Step();
        var (held, level) = (CursorManager.BuildingPosition, Camera.CurrentZoomLevel);
        Devices.Post(new MouseWheel(new(0, -3), Mouse.Position));
        Game.Run(0.1f, frame);
        Assert.InRange((Camera.CurrentZoomLevel - level) / (Camera.DesiredZoomLevel - level), 0.6f, 0.72f);
        Game.Run(2, frame);
        Assert.Equal(Camera.DesiredZoomLevel, Camera.CurrentZoomLevel);
        Assert.True(Camera.CurrentZoomLevel > level);
        Assert.True(Vector3.Distance(held, CursorManager.BuildingPosition) < 0.05f);
    }

    [Fact]
    public void The_farthest_view_lies_within_the_pointers_reach()
    {
        Camera.SetZoom(1, true);
        Camera.SetCameraVerticalRotation(27.5f, 0.01f);
        Game.Run(0.1f);
        foreach (var corner in new Vector2[] { new(1, 1), new(1, 719), new(1279, 719) })
        {
            Assert.True(CameraController.MainCamera!.ScreenToRay(corner).HitsHeight(0, out var point));
            Assert.True(Vector3.Distance(point, CameraController.MainCameraPosition) < CursorManager.Reach);
        }
    }

    [Fact]
    public void The_camera_follows_what_is_chosen_until_the_player_moves_it()
    {
        Selector.Select(Link("East"));
        Key(Keel.Key.G);
        Game.Run(0.5f);
        var buoy = Link("East").ObjectToSelect!.Transform;
        Assert.True(Vector2.Distance(buoy.Position.Vector2TopDown(), Place) < 0.01f);
        buoy.Parent!.Position += new Vector3(5, 4, 0);
        Game.Step();
        Assert.True(Vector2.Distance(buoy.Position.Vector2TopDown(), Place) < 0.01f);
        HoldAhead(0.2f);
        Assert.True(Vector2.Distance(buoy.Position.Vector2TopDown(), Place) > 1);
        Game.Run(10);
        Assert.Equal(0, Camera.Transform.Position.Y);
    }

    [Fact]
    public void Whoever_asks_for_a_camera_that_is_taken_is_told_so()
    {
        var arrived = 0;
        var (east, west) = (Link("East").Transform, Link("West").Transform);
        Assert.True(Camera.CinematicLock(east, 0, CameraController.TargetFocusOrientationType.CameraRotation, () => arrived++));
        Assert.False(Camera.CenterOnTransform(west, 0));
        Assert.False(Camera.CinematicLock(west, 0, CameraController.TargetFocusOrientationType.LookAtTarget));
        Game.Run(1.1f);
        Assert.Equal(1, arrived);
        HoldAhead(0.5f);
        Assert.True(Vector2.Distance(east.Position.Vector2TopDown(), Place) < 0.01f);

        new DialogueGameEvent(GameEventType.DialogueEnded) { IsToBeContinued = true }.Dispatch();
        Game.Run(1.1f);
        HoldAhead(0.5f);
        Assert.True(Vector2.Distance(east.Position.Vector2TopDown(), Place) < 0.01f);
        new DialogueGameEvent(GameEventType.DialogueEnded).Dispatch();
        Game.Run(1.1f);
        Assert.True(HoldAhead(0.5f).Length() > 1);
    }
}
