namespace Wrackle.Tests;

/// <summary>What a player does with mouse, keys and gamepad, one frame each.</summary>
static class Hands
{
    public static Vector2 MiddleOf(UiElement element)
    {
        Ui.UpdateLayout();
        var middle = element.Transform.ToWorld(new(element.RectTransform.Rect.Center, 0));
        return new(middle.X, middle.Y);
    }

    public static void Point(this Headless game, UiElement element)
    {
        Devices.Post(new MouseMoved(MiddleOf(element), Vector2.One));
        game.Step();
    }

    public static void Click(this Headless game, UiElement element, MouseButton button = MouseButton.Left)
    {
        game.Point(element);
        Devices.Post(new MouseButtonEvent(button, true, MiddleOf(element)));
        Devices.Post(new MouseButtonEvent(button, false, MiddleOf(element)));
        game.Step();
    }

    public static void ClickAt(this Headless game, Vector2 place)
    {
        Devices.Post(new MouseMoved(place, Vector2.One));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, place));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, place));
        game.Step();
    }

    public static void Hold(this Headless game, UiElement element, float seconds)
    {
        game.Point(element);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, MiddleOf(element)));
        game.Run(seconds, Town.FrameTime);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, MiddleOf(element)));
        game.Step();
    }

    public static void Drag(this Headless game, UiElement from, UiElement to)
    {
        var (start, end) = (MiddleOf(from), MiddleOf(to));
        game.Point(from);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, start));
        for (var i = 1; i <= 4; i++)
        {
            Devices.Post(new MouseMoved(Vector2.Lerp(start, end, i / 4f), (end - start) / 4));
            game.Step();
        }
        game.Step();
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, end));
        game.Step();
    }

    /// <summary>Clicks what says so.</summary>
    public static void Click(this Headless game, string text) =>
        game.Click(Scenes.FindAll<Label>().Single(label => label.PlainText == text));

    /// <summary>Plugs a gamepad in and presses a button that does nothing, so that it is the device in use.</summary>
    public static void TakeGamepad(this Headless game)
    {
        Devices.Post(new PadConnected(0, "Pad", GamepadModel.XboxOne));
        game.Tap(PadButton.Guide, wait: 0.3f);
    }

    public static void Tap(this Headless game, PadButton button, float wait)
    {
        game.Tap(button);
        game.Run(wait, Town.FrameTime);
    }

    public static void Tap(this Headless game, PadButton button)
    {
        Devices.Post(new PadButtonEvent(0, button, true));
        game.Step();
        Devices.Post(new PadButtonEvent(0, button, false));
        game.Step();
    }

    public static void Tap(this Headless game, Key key)
    {
        Devices.Post(new KeyEvent(key, true));
        Devices.Post(new KeyEvent(key, false));
        game.Step();
    }

    public static void Type(this Headless game, string text)
    {
        Devices.Post(new TextTyped(text));
        game.Step();
    }
}
