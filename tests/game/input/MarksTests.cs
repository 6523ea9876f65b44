/*
 * Tests the signs that hang over things in the world and the arrow that points back to town. The
 * sign tests build a WorldIconHandler, move the camera with SetZoom or by its transform, and let
 * the game run so that size and visibility catch up before they are read. The arrow tests push the
 * camera away from the town and look at the tracker's first child.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MarksTests : InputTest
{
    /// <summary>
    /// The handler sits on an instance below the "Icons" object. The parent holds the place in the
    /// world, so the scale the tests read is the handler's own.
    /// </summary>
    WorldIconHandler MakeHandler(Vector3 at)
    {
        var handler = new SceneObject("Icons") { Transform = { Position = at } };
        Content.LoadText("Template icons: { WorldIconHandler: {} }", "icons");
        return Assets.Get<Template>("icons").Root.Instantiate(handler.Transform).Get<WorldIconHandler>()!;
    }

    /// <summary>
    /// Loads both signs but returns one. "homeless" can be fetched only after this has run.
    /// </summary>
    static IconProperties Asleep()
    {
        Content.LoadText("IconProperties asleep: { sprite: moon }\nIconProperties homeless: { sprite: house }", "signs");
        return Assets.Get<IconProperties>("asleep");
    }

    [Fact]
    public void Signs_are_used_again_and_equally_large_from_near_and_far()
    {
        var (handler, asleep) = (MakeHandler(new(0, 3, 0)), Asleep());
        handler.AddIcon(asleep);
        handler.RemoveIcon(asleep);
        // Removing a sign that is already gone must do no harm.
        handler.RemoveIcon(asleep);
        Assert.False(handler.HasActiveIcons());
        handler.AddIcon(Assets.Get<IconProperties>("homeless"));
        // One child after two different signs means that the first one's object was used again.
        Assert.Equal(1, handler.Transform.ChildCount);
        foreach (var zoom in new[] { 0, 0.15f })
        {
            Camera.SetZoom(zoom, true);
            Game.Run(0.5f);
            var camera = CameraController.MainCamera!;
            // A point one sign's height above the handler, along the camera's own up. Its distance
            // on the screen is the sign's height in pixels, which must be 38 at both zooms, give
            // or take half a pixel.
            var top = handler.Transform.Position + camera.Transform.Up * handler.Transform.LocalScale.Y;
            Assert.Equal(38, camera.WorldToScreen(top).Y - camera.WorldToScreen(handler.Transform.Position).Y, 0.5f);
        }
    }

    [Fact]
    public void A_sign_behind_the_camera_doesnt_grow_round_it()
    {
        var handler = MakeHandler(Vector3.Zero);
        handler.AddIcon(Asleep());
        Game.Run(0.5f);
        var (camera, size) = (CameraController.MainCamera!, handler.Transform.LocalScale.Y);
        // Carries the camera past the sign. The negative Z checked below proves that it really
        // lies behind, and its size from the front is the most it may have there.
        Camera.Transform.Position += 50 * Camera.Transform.Forward;
        Game.Run(0.5f);
        Assert.True(camera.WorldToScreen(Vector3.Zero).Z < 0);
        Assert.InRange(handler.Transform.LocalScale.Y, 0, size);
    }

    [Fact]
    public void A_sign_far_away_leaves_and_one_that_an_overlay_hides_stays_hidden()
    {
        var handler = MakeHandler(Vector3.Zero);
        handler.AddIcon(Asleep());
        Camera.SetZoom(1, true);
        Game.Run(0.5f);
        Assert.False(handler.SceneObject.ActiveSelf);
        // The overlay comes on while the sign is already hidden by distance. Zooming back in
        // removes only one of the two reasons, so the sign must wait until the overlay goes too.
        Overlays.OverlayType = Overlays.Type.Energy;
        Camera.SetZoom(0, true);
        Game.Run(0.5f);
        Assert.False(handler.SceneObject.ActiveSelf);
        Overlays.OverlayType = Overlays.Type.None;
        Game.Run(0.5f);
        Assert.True(handler.SceneObject.ActiveSelf);
    }

    [Fact]
    public void An_arrow_shows_the_way_home_once_the_town_is_out_of_view()
    {
        var arrow = Scenes.FindFirst<TownheartTracker>()!.Transform.GetChild(0);
        Game.Step();
        Assert.False(arrow.SceneObject.ActiveSelf);
        // Far to the right of the town: it lies to the left, where the arrow keeps clear of the HUD's column.
        Camera.Transform.Position = Camera.Transform.Right * 100;
        Game.Step();
        Assert.True(arrow.SceneObject.ActiveSelf);
        Assert.True(arrow.Position.X is > 280 and < 320 && MathF.Abs(arrow.Position.Y - 360) < 60, $"{arrow.Position}");
        // A dot product above 0.99 lets the arrow point at most about 8 degrees off straight left.
        Assert.True(Vector3.Dot(arrow.Up, -Vector3.UnitX) > 0.99f);
    }

    [Fact]
    public void A_click_on_that_arrow_leads_home()
    {
        Camera.Transform.Position = Camera.Transform.Right * 60;
        Game.Step();
        Game.Step();
        // The arrow's place is read after the steps, once it has answered to the moved camera.
        Click(Scenes.FindFirst<TownheartTracker>()!.Transform.GetChild(0).Position.AsVector2());
        Game.Run(1.5f);
        Assert.Equal(0, Place.Length(), 0.1f);
    }

    [Fact]
    public void The_pointer_goes_through_all_that_hangs_over_things_in_the_world()
    {
        // Searches the loaded templates, inactive canvases included. A world canvas that catches
        // the pointer would take clicks meant for the things behind it; the names show which one
        // to change.
        var inTheWay = from template in Assets.All<Template>()
                       from canvas in template.Root.GetAllInChildren<Canvas>(includeInactive: true)
                       where canvas.Space == CanvasSpace.World && canvas.CatchesPointer
                       select $"{template.Name}: {canvas.Name}";
        Assert.Empty(inTheWay.Distinct());
    }
}
