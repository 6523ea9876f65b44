/*
 * Posts raw touch events, frame by frame, and checks how they become choosing, dragging and
 * zooming. A finger is known by its number from Began to Ended, and events take effect when the
 * game steps, so each movement is posted in small parts with a step after each.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TouchTests : InputTest
{
    static void Touch(long finger, TouchPhase phase, Vector2 at) => Devices.Post(new TouchEvent(finger, phase, at));

    [Fact]
    public void A_tap_chooses_and_a_drag_moves_the_sea()
    {
        var buoy = ScreenPlace("East");
        Touch(1, TouchPhase.Began, buoy);
        Touch(1, TouchPhase.Ended, buoy);
        Game.Step();
        Game.Step();
        Assert.Equal(("East", null), (Selected, GameManager.CursorManager!.Context));

        Touch(2, TouchPhase.Began, new(300, 200));
        Game.Step();
        // The point of the sea under the finger when the drag begins. While the view travels by
        // more than 2, this point may change by less than 2, so the water sticks to the finger.
        var held = CursorManager.BuildingPosition;
        for (var x = 320; x <= 500; x += 20)
        {
            Touch(2, TouchPhase.Moved, new(x, 200));
            Game.Step();
        }
        Assert.True(Place.Length() > 2);
        Assert.True(Vector3.Distance(held, CursorManager.BuildingPosition) < 2);
        Touch(2, TouchPhase.Ended, new(500, 200));
        Game.Step();
        Assert.Equal("East", Selected);
        Assert.False(WrackleTouchInput.Held(CtlmapConsts.Action.Grab));
    }

    [Fact]
    public void Two_fingers_zoom_and_the_one_that_stays_does_nothing()
    {
        var level = Camera.CurrentZoomLevel;
        Touch(1, TouchPhase.Began, new(400, 300));
        Touch(2, TouchPhase.Began, new(600, 300));
        Game.Step();
        // Two fingers that have just come down have no earlier distance to compare with, so the
        // zoom begins at 0.
        Assert.Equal(0, WrackleTouchInput.Zoom);
        for (var i = 1; i <= 10; i++)
        {
            Touch(2, TouchPhase.Moved, new(600 + i * 20, 300));
            Game.Step();
        }
        // The fingers have gone from 200 to 400 pixels apart. The one that stays down must then
        // neither drag the sea nor choose anything when it is lifted.
        Touch(2, TouchPhase.Ended, new(800, 300));
        Game.Run(0.5f);
        Assert.True(Camera.CurrentZoomLevel < level * 0.8f);
        var place = Place;
        Touch(1, TouchPhase.Moved, new(100, 300));
        Game.Step();
        Touch(1, TouchPhase.Ended, new(100, 300));
        Game.Step();
        Assert.Equal((place, null), (Place, Selected));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-250, 80)]
    public void The_water_between_two_fingers_goes_with_them_while_they_zoom_whatever_they_came_down_on(int right, int up)
    {
        var start = ScreenPlace("West");
        var apart = new Vector2(-100, 0);
        Touch(1, TouchPhase.Began, new(900, 100));
        Touch(1, TouchPhase.Ended, new(900, 100));
        Game.Step();
        Touch(2, TouchPhase.Began, start);
        Touch(3, TouchPhase.Began, start + 2 * apart);
        Game.Step();
        var held = WaterAt(start + apart);
        var way = new Vector2(right, up);
        for (var i = 1; i <= 10; i++)
        {
            // The fingers start at 0 and -200 from "start" and end at +100 and -300, each shifted
            // by "way". Their middle goes from start + apart to start + apart + way while their
            // distance doubles from 200 to 400.
            Touch(2, TouchPhase.Moved, start + (way - apart) * i / 10);
            Touch(3, TouchPhase.Moved, start + 2 * apart + (way + apart) * i / 10);
            Game.Step();
        }
        Game.Run(1);
        Assert.InRange(Vector3.Distance(held, WaterAt(start + apart + way)), 0, 0.5f);

        static Vector3 WaterAt(Vector2 point)
        {
            Assert.True(CameraController.MainCamera!.ScreenToRay(point).HitsHeight(0, out var water));
            return water;
        }
    }
}
