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

    /// <summary>Brings the place to the middle of the screen, where no panel lies, and points at it.</summary>
    public void Point(float x, float z, float y = 0)
    {
        var rig = CameraController.Instance!.Transform;
        rig.Position = new(x, rig.Position.Y, z);
        game.Step();
        var onScreen = CameraController.MainCamera!.WorldToScreen(new(x, y, z));
        var to = new Vector2(onScreen.X, onScreen.Y);
        Devices.Post(new MouseMoved(to, to - Mouse.Position));
        game.Step();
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

    public void Hold(Key key, bool isDown = true)
    {
        Devices.Post(new KeyEvent(key, isDown));
        game.Step();
    }
}
