/*
 * Base for widget tests: sets up a screen of 1400 by 850, loads the content, connects a gamepad
 * and offers helpers for input and lookup. A test either names a showroom scene or gets an empty
 * canvas that Author fills from template text. The input helpers post device events and then step
 * the game, since posted events take effect only when it steps. MiddleOf turns an element into the
 * screen point that Click aims at.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Parts of the game's UI on a canvas of their own, in the hands of a player with a gamepad, keys or a mouse.</summary>
public abstract class WidgetTest : HeadlessTest
{
    const int Pad = 1;

    /// <summary>
    /// Null when a showroom was loaded, so Author can be used only by tests that name none.
    /// </summary>
    readonly Canvas? _canvas;

    /// <summary>Opens the showroom, or an empty screen.</summary>
    protected WidgetTest(string? showroom = null)
    {
        Screen.Set(new(1400, 850));
        Content.Load();
        CanvasPicture.Prepare();
        if (showroom is not null) Scenes.Load(showroom);
        else
        {
            Assets.Get<Template>("input").Root.Instantiate();
            _canvas = new SceneObject("Canvas", transform: new RectTransform()).Add<Canvas>();
        }
        Devices.Post(new PadConnected(Pad, "Pad", GamepadModel.XboxOne));
        Game.Step();
        Game.Step();
    }

    /// <summary>The name of what the UI's selection is on.</summary>
    protected static string? Selected => EventSystem.Current?.Selected.OrNull()?.Name;

    protected RectTransform Author(string template)
    {
        Content.LoadText(template);
        // The text must begin with a word and the template's name: "Template rows:" splits at
        // blanks and colons, and the second piece is "rows".
        var name = template.TrimStart().Split(' ', ':')[1];
        return (RectTransform)Assets.Get<Template>(name).Root.Instantiate(_canvas!.Transform).Transform;
    }

    /// <summary>
    /// Hidden objects are searched too. Exactly one match is required: none or several throw, and
    /// passing a parent narrows the search where names repeat.
    /// </summary>
    protected static T Find<T>(string name, Component? below = null) where T : Component =>
        Scenes.FindAll<T>(includeInactive: true)
            .Single(found => found.Name == name && (below is not { } || found.Transform.IsChildOf(below.Transform)));

    protected void Tap(params PadButton[] buttons)
    {
        foreach (var button in buttons)
        {
            // Press and release arrive in the same step, and a second step follows before the next
            // button.
            Devices.Post(new PadButtonEvent(Pad, button, true));
            Devices.Post(new PadButtonEvent(Pad, button, false));
            Game.Step();
            Game.Step();
        }
    }

    /// <summary>Taps the buttons and tells where the selection went.</summary>
    protected string Go(params PadButton[] buttons) => string.Join(" ", buttons.Select(button =>
    {
        // Join draws the items one by one, so each name is read right after its own tap and before
        // the next.
        Tap(button);
        return Selected;
    }));

    /// <summary>
    /// The stick stays where it is put until the next call; (0, 0) lets it go.
    /// </summary>
    protected void MoveStick(float x, float y)
    {
        Devices.Post(new PadAxisEvent(Pad, PadAxis.LeftX, x));
        Devices.Post(new PadAxisEvent(Pad, PadAxis.LeftY, y));
        Game.Step();
    }

    /// <summary>
    /// A button pressed with true stays down over later steps until the same call is made with
    /// false.
    /// </summary>
    protected void Hold(PadButton button, bool isDown)
    {
        Devices.Post(new PadButtonEvent(Pad, button, isDown));
        Game.Step();
    }

    protected void Tap(Key key)
    {
        Devices.Post(new KeyEvent(key, true));
        Devices.Post(new KeyEvent(key, false));
        Game.Step();
        Game.Step();
    }

    protected static Vector2 MiddleOf(Component element)
    {
        var rect = (RectTransform)element.Transform;
        // Taken from the centre of the rectangle and not from its position, which depends on the
        // pivot.
        var middle = rect.ToWorld(new(rect.Rect.Center, 0));
        return new(middle.X, middle.Y);
    }

    protected void MoveMouse(Vector2 point)
    {
        Devices.Post(new MouseMoved(point, point - Mouse.Position));
        Game.Step();
    }

    /// <summary>
    /// No movement is posted; the point travels with the button events themselves.
    /// </summary>
    protected void Click(Component element)
    {
        var point = MiddleOf(element);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, point));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, point));
        Game.Step();
    }
}
