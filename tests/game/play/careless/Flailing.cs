/*
 * Sends raw input to whatever is on the screen: Twitch draws one kind by weight and posts its
 * events through ScreenHands. Some kinds leave keys or buttons down on purpose, and these stay
 * down across later twitches until LetGo, which is drawn now and then and which Rampage calls
 * after each fit.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Clicks, keys, a gamepad and fingers without any aim, in whatever scene is on the screen.</summary>
sealed class Flailing(Dice dice, ScreenHands screen, Action<string> tell)
{
    const int Pad = 1;

    static readonly Key[] Keys = Enum.GetValues<Key>();

    public void Twitch()
    {
        // The weights add up to 100, so each reads as a percentage.
        var twitch = dice.PickByWeight<Action>((30, WorkAControl), (20, ClickAnywhere), (6, Drag), (20, TapKey), (4, Escape),
            (3, HoldKey), (2, HoldButton), (4, LetGo), (4, Scroll), (1, screen.TypeSomething), (3, UseGamepad), (2, UseFingers),
            (1, Resize));
        tell(twitch.Method.Name);
        twitch();
    }

    public void LetGo()
    {
        // Undoes HoldKey, HoldButton and the pad buttons left pressed; without it they would reach
        // into the orders that follow.
        Devices.ReleaseAll();
        screen.Post(new PadDisconnected(Pad));
    }

    void WorkAControl() => screen.WorkOneOf(Selectable.All.Select(control => control.SceneObject));

    /// <summary>
    /// Half the clicks fall around the middle of the screen instead of anywhere on it.
    /// </summary>
    void ClickAnywhere() => screen.Click(dice.OneIn(2) ? screen.Anywhere() : Screen.Size / 2 + dice.InDisc() * 180, AnyButton());

    void Drag() => screen.Drag(screen.Anywhere(), screen.Anywhere(), AnyButton());

    void TapKey()
    {
        var key = dice.Pick(Keys);
        tell($"{key}");
        screen.Tap(key);
    }

    void Escape() => screen.Tap(Key.Escape);

    void HoldKey() => screen.Post(new KeyEvent(dice.Pick(Keys), true));

    void HoldButton() => screen.Post(new MouseButtonEvent(AnyButton(), true, Mouse.Position));

    void Scroll() => screen.Post(new MouseWheel(new(0, dice.Range(-5, 6)), Mouse.Position));

    void UseGamepad()
    {
        screen.Post(new PadConnected(Pad, "Pad", GamepadModel.XboxOne));
        for (var presses = dice.Range(1, 25); presses > 0; presses--)
        {
            // Half of these put the axis back to rest, so that a stick is not pushed for good.
            if (dice.OneIn(4))
                screen.Post(new PadAxisEvent(Pad, dice.Pick(Enum.GetValues<PadAxis>()), dice.OneIn(2) ? 0 : dice.Range(-1f, 1f)));
            var button = dice.OneIn(4) ? PadButton.South : dice.Pick(Enum.GetValues<PadButton>());
            tell($"{button}");
            screen.Post(new PadButtonEvent(Pad, button, true));
            // One press in eight gets no release of its own.
            if (!dice.OneIn(8)) screen.Post(new PadButtonEvent(Pad, button, false));
        }
    }

    void UseFingers()
    {
        for (var gestures = dice.Range(1, 6); gestures > 0; gestures--)
        {
            var fingers = Enumerable.Range(0, dice.OneIn(4) ? 2 : 1).Select(_ => screen.Anywhere()).ToArray();
            TouchPhase[] phases = dice.OneIn(2) ? [TouchPhase.Began, TouchPhase.Ended]
                : [TouchPhase.Began, TouchPhase.Moved, TouchPhase.Moved, dice.OneIn(5) ? TouchPhase.Cancelled : TouchPhase.Ended];
            // All fingers go through one phase before the next begins, so two are down together.
            // Both lists end with Ended or Cancelled, so no finger stays down.
            foreach (var phase in phases)
                for (var finger = 0; finger < fingers.Length; finger++)
                {
                    if (phase == TouchPhase.Moved) fingers[finger] += dice.InDisc() * 120;
                    screen.Post(new TouchEvent(finger, phase, fingers[finger]));
                }
        }
    }

    void Resize() => Screen.Set(dice.Pick<Vector2>([new(1280, 720), new(1920, 1080), new(1024, 768), new(2560, 1080)]));

    MouseButton AnyButton() => dice.PickByWeight((12, MouseButton.Left), (3, MouseButton.Right), (1, MouseButton.Middle));
}
