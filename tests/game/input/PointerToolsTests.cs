/*
 * Tests the pointer that a gamepad's stick moves, the check for UI under the pointer, and the
 * telling apart of clicks. Tests with a pad call TakePad first, then post sticks and buttons as
 * pad 1 and step the game. The Back button hands the pointer to the stick, so it comes before any
 * check of where that pointer is.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The small tools around the pointer, without a town.</summary>
public sealed class PointerToolsTests : GameTest
{
    public PointerToolsTests() =>
        Content.LoadText("Template pointer_target: { Canvas: {}, /Button: { size: 80 80, button: Hint_Place } }");

    /// <summary>
    /// The input template must exist before the pad connects, and the step lets both take effect.
    /// </summary>
    void TakePad()
    {
        Assets.Get<Template>("input").Root.Instantiate();
        Devices.Post(new PadConnected(1, "Pad", GamepadModel.XboxOne));
        Game.Step();
    }

    static void Stick(float x, float y)
    {
        Devices.Post(new PadAxisEvent(1, PadAxis.LeftX, x));
        Devices.Post(new PadAxisEvent(1, PadAxis.LeftY, y));
    }

    /// <summary>
    /// Press and release go into the same step, and each button gets its own.
    /// </summary>
    void Tap(params PadButton[] buttons)
    {
        foreach (var button in buttons)
        {
            Devices.Post(new PadButtonEvent(1, button, true));
            Devices.Post(new PadButtonEvent(1, button, false));
            Game.Step();
        }
    }

    /// <summary>
    /// Half a push to the right gives 640 + 0.5 * 640 = 960. A full diagonal gives only 0.7071 on
    /// each axis, which would end near x = 187, so the stick's round range has to be stretched to
    /// reach the corner at 0. Up on the stick is up in Y.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1280, 720)]
    [InlineData(0.5f, 0, 960, 360)]
    [InlineData(-0.7071f, 0.7071f, 0, 720)]
    public void A_stick_reaches_the_corners_of_the_screen(float x, float y, float left, float up)
    {
        TakePad();
        var source = new JoystickMouseInputSource(JoystickMouseInputSource.Mode.Mapped, 1920);
        Devices.Post(new PadButtonEvent(1, PadButton.Back, true));
        Devices.Post(new PadButtonEvent(1, PadButton.Back, false));
        Stick(x, y);
        Game.Step();
        Assert.True(Vector2.Distance(new(left, up), source.ScreenPosition) < 1, $"{source.ScreenPosition}");
    }

    [Fact]
    public void A_stick_pushes_the_pointer_up_to_the_edge()
    {
        TakePad();
        Tap(PadButton.Back);
        Stick(-1, 0);
        Game.Step(0.1f);
        // A full push covers 128 pixels in 0.1 seconds, the width of the screen in one second. Ten
        // more steps would go far past the left side, so the pointer must stop at 0.
        Assert.Equal(new(640 - 128, 360), WrackleInputManager.MousePosition);
        for (var i = 0; i < 10; i++) Game.Step(0.1f);
        Assert.Equal(new(0, 360), WrackleInputManager.MousePosition);
    }

    [Fact]
    public void The_sticks_pointer_clicks_until_another_device_takes_over()
    {
        TakePad();
        var clicks = 0;
        Assets.Get<Template>("pointer_target").Root.Instantiate().GetInChildren<Button>()!.Clicked.Add(() => clicks++);
        // The first South comes before the stick has the pointer and clicks nothing, which leaves
        // one click.
        Tap(PadButton.South, PadButton.Back, PadButton.South);
        Assert.Equal(1, clicks);
        Devices.Post(new KeyEvent(Key.A, true));
        Game.Step();
        Assert.False(WrackleInputManager.IsJoystickMouse);
    }

    [Fact]
    public void A_mouse_that_rested_through_a_load_is_over_what_appears_under_it()
    {
        // The mouse moves only before the input and the button exist. With no later event, the
        // button must be found from where the pointer rests.
        Devices.Post(new MouseMoved(Screen.Size / 2, Vector2.One));
        Game.Step();
        Assets.Get<Template>("input").Root.Instantiate();
        Assets.Get<Template>("pointer_target").Root.Instantiate();
        Game.Step();
        Assert.True(WrackleInputManager.IsPointerOverUI);
    }

    [Fact]
    public void Quick_clicks_and_double_clicks_are_told_from_long_presses()
    {
        var clicks = new MouseClicks(MouseButton.Left);
        // The release falls into a step of the given length, so 0.2 makes the press too long and
        // gives "none". The press after it is a plain click again, since a long press doesn't
        // count as the first half of a double click. LateUpdate is called by hand after each step.
        string Press(float seconds)
        {
            Devices.Post(new MouseButtonEvent(MouseButton.Left, true, default));
            Game.Step(0.02f);
            clicks.LateUpdate();
            Devices.Post(new MouseButtonEvent(MouseButton.Left, false, default));
            Game.Step(seconds);
            clicks.LateUpdate();
            return clicks.Click ? "click" : clicks.DoubleClick ? "double" : "none";
        }
        Assert.Equal(["click", "double", "none", "click"], [Press(0.1f), Press(0.1f), Press(0.2f), Press(0.1f)]);
    }
}
