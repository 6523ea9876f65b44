using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Takes up a tool and works it with the mouse, a frame for each move. Places are on the water.</summary>
class ToolHands(Headless game)
{
    public void Take(string placeable)
    {
        Assets.Get<PlaceableProperties>(placeable).ActivateCursor(null);
        game.Step();
    }

    public static void PutAway() => GameManager.CursorManager!.Deactivate(cancelled: true);

    /// <summary>Takes up the tool, clicks there once and puts it away.</summary>
    public void Put(PlaceableProperties placeable, Transform place)
    {
        Take(placeable.AssetName);
        Click(place.Position.X, place.Position.Z, place.Position.Y);
        PutAway();
    }

    public bool TryDecorate(DecorationProperties decoration, DecorationSlots grid)
    {
        var before = grid.Decorations.Count;
        Put(decoration, Array.Find(grid.Slots, slot => slot.IsAvailable(decoration))!.Transform);
        return grid.Decorations.Count > before;
    }

    /// <summary>Brings the place to the middle of the screen, where no panel lies, and points at it.</summary>
    public void Point(float x, float z, float y = 0)
    {
        var view = CameraController.Instance!;
        // A film has the picture for itself. The chart has another one, and stays open.
        while (view.IsCentering || view.Camera is { Enabled: false } && UIManager.State != UIState.Map) game.Step();
        view.Unlock();
        var rig = view.Transform;
        rig.Position = new(x, rig.Position.Y, z);
        game.Step();
        MoveMouse(CameraController.MainCamera!.WorldToScreen(new(x, y, z)));
    }

    /// <summary>The place is one of the world.</summary>
    public void ClickOnChart(Vector2 place)
    {
        var chart = WorldMapManager.WorldMap!;
        chart.WorldCameraController.SetRelativePosition(place.Vector3TopDown(0) - chart.Townheart.Position);
        game.Run(1, frame: 0.1f);
        MoveMouse(chart.WorldCameraController.Camera.WorldToScreen(place.Vector3TopDown(0)));
        Press(MouseButton.Left);
    }

    public void Click(float x, float z, float y = 0)
    {
        Point(x, z, y);
        Press(MouseButton.Left);
    }

    public void Press(MouseButton button)
    {
        foreach (var isDown in (bool[])[true, false])
        {
            Devices.Post(new MouseButtonEvent(button, isDown, Mouse.Position));
            game.Step();
        }
    }

    /// <summary>Presses a button of the interface, thinks better of it, and lets go over the middle of the screen.</summary>
    public void SlipOff(UiElement button)
    {
        MoveMouse(new(button.RectTransform.ScreenRect.Center, 0));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        game.Step();
        MoveMouse(new(Screen.Size / 2, 0));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        game.Step();
    }

    public void Hold(Key key, bool isDown = true)
    {
        Devices.Post(new KeyEvent(key, isDown));
        game.Step();
    }

    void MoveMouse(Vector3 onScreen)
    {
        var to = new Vector2(onScreen.X, onScreen.Y);
        Devices.Post(new MouseMoved(to, to - Mouse.Position));
        game.Step();
    }
}
