/*
 * Starts a town with two selectable buoys in the water and steers it through posted device events.
 * The single-event helpers leave the stepping to the caller, while Click and Drag step the game
 * themselves. Link finds a buoy by name, ScreenPlace turns it into a point to click, and Selected
 * and Place read back what came of it.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A test in a running town, played with keys, mouse, fingers and a gamepad.</summary>
public abstract class InputTest : GameTest
{
    protected static readonly Vector2 Middle = new(640, 360);

    /// <summary>
    /// The collider sits 0.7 above each buoy's origin, and ScreenPlace aims at that same height.
    /// Change the two together, or clicks miss the sphere's centre.
    /// </summary>
    const string Buoys = """
        Template test_buoy:
          OutlineRendererComponent: {}
          ModelView: { model: buoy }
          /Selection:
            base: selectable
            SphereCollider: { center: 0 0.7 0, radius: 0.9 }
            SelectionLink: { type: Marker, objectToSelect: / }
        Template test_buoys:
          /West: { base: test_buoy, position: -13 0 6 }
          /East: { base: test_buoy, position: 14 0 -2 }
        """;

    /// <summary>
    /// The text must be loaded before its template can be fetched. The last step lets the game take
    /// in the new buoys and the pointer's starting place before a test begins.
    /// </summary>
    protected InputTest()
    {
        Content.LoadText(Buoys);
        SetCrew(0);
        StartGame();
        Assets.Get<Template>("test_buoys").Root.Instantiate();
        Move(new(200, 200));
        Game.Step();
    }

    protected static CameraController Camera => CameraController.Instance!;

    /// <summary>The rig's place on the water.</summary>
    protected static Vector2 Place => Camera.Transform.Position.Vector2TopDown();

    protected static void Key(Key key, bool down = true) => Devices.Post(new KeyEvent(key, down));

    protected static void Move(Vector2 to) => Devices.Post(new MouseMoved(to, to - Mouse.Position));

    protected static void Button(MouseButton button, bool down) =>
        Devices.Post(new MouseButtonEvent(button, down, Mouse.Position));

    /// <summary>
    /// Move, press and release get a step each, so the game meets them one after the other and not
    /// all in one frame.
    /// </summary>
    protected void Click(Vector2 at, MouseButton button = MouseButton.Left)
    {
        Move(at);
        Game.Step();
        Button(button, true);
        Game.Step();
        Button(button, false);
        Game.Step();
    }

    /// <summary>Drags in steps, and stays in the last one with the button down.</summary>
    protected void Drag(MouseButton button, Vector2 from, Vector2 to)
    {
        // From (5, 5) to (1275, 690) the first of the ten stops is (132, 73.5). The caller has to
        // release the button.
        Move(from);
        Game.Step();
        Button(button, true);
        Game.Step();
        for (var i = 1; i <= 10; i++)
        {
            Move(Vector2.Lerp(from, to, i / 10f));
            Game.Step();
        }
    }

    protected static void Pad(PadButton button, bool down = true)
    {
        // The pad is connected once, with the id 1 that the button events carry.
        if (!Devices.Gamepads.Any()) Devices.Post(new PadConnected(1, "Pad", GamepadModel.XboxOne));
        Devices.Post(new PadButtonEvent(1, button, down));
    }

    /// <summary>Where the thing of that name stands on the screen.</summary>
    protected static Vector2 ScreenPlace(string name)
    {
        var point = CameraController.MainCamera!.WorldToScreen(Link(name).Transform.Position + new Vector3(0, 0.7f, 0));
        return new(point.X, point.Y);
    }

    /// <summary>
    /// Single throws unless exactly one link has that name, so a misspelt or doubled name fails at
    /// once.
    /// </summary>
    protected static SelectionLink Link(string name) =>
        SelectionLink.SelectionLinks.Single(link => link.ObjectToSelect!.Name == name);

    protected static string? Selected => Selector.Selection?.ObjectToSelect.OrNull()?.Name;
}
