namespace Wrackle.Tests;

public sealed class DevicesTests : IDisposable
{
    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Ten_clicks_within_one_slow_frame_are_ten_clicks()
    {
        for (var i = 0; i < 10; i++)
        {
            Devices.Post(new MouseButtonEvent(MouseButton.Left, true, new(i, 0)));
            Devices.Post(new MouseButtonEvent(MouseButton.Left, false, new(i, 0)));
        }
        var clicks = 0;
        for (var frame = 0; frame < 12; frame++)
        {
            _game.Step(0.1f);
            if (!Mouse.WentDown(MouseButton.Left)) continue;
            Assert.True(Mouse.WentUp(MouseButton.Left));
            Assert.False(Mouse.IsHeld(MouseButton.Left));
            Assert.Equal(clicks++, Mouse.Position.X);
        }
        Assert.Equal(10, clicks);
    }

    [Fact]
    public void A_key_behind_a_click_waits_until_the_click_has_chosen_the_field_that_it_is_typed_into()
    {
        Devices.Post(new KeyEvent(Key.LeftShift, true));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, default));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, default));
        Devices.Post(new KeyEvent(Key.Digit2, true));
        _game.Step();
        Assert.Equal((true, true, false),
            (Keyboard.WentDown(Key.LeftShift), Mouse.WentUp(MouseButton.Left), Keyboard.WentDown(Key.Digit2)));
        _game.Step();
        Assert.True(Keyboard.WentDown(Key.Digit2));
    }

    [Fact]
    public void What_is_held_is_let_go_when_the_window_loses_the_focus_or_the_pad_its_cable()
    {
        Devices.Post(new PadConnected(3, "Pad", GamepadModel.XboxOne));
        Devices.Post(new PadButtonEvent(3, PadButton.South, true));
        Devices.Post(new KeyEvent(Key.W, true));
        _game.Step();
        var pad = Assert.Single(Devices.Gamepads);
        Assert.True(Keyboard.IsHeld(Key.W) && pad.IsHeld(PadButton.South));
        Devices.ReleaseAll();
        _game.Step();
        Assert.True(Keyboard.WentUp(Key.W) && pad.WentUp(PadButton.South));

        Devices.Post(new KeyEvent(Key.LeftAlt, true));
        Devices.ReleaseAll();
        _game.Step();
        Assert.True(Keyboard.WentDown(Key.LeftAlt) && !Keyboard.IsHeld(Key.LeftAlt));

        Devices.Post(new PadButtonEvent(3, PadButton.South, true));
        Devices.Post(new PadDisconnected(3));
        _game.Step();
        Assert.False(pad.IsHeld(PadButton.South));
        Assert.Empty(Devices.Gamepads);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_resting_mouse_stays_as_far_below_the_upper_edge_when_the_window_changes_its_height(bool hasRestedLong)
    {
        Screen.Set(new(1280, 720));
        Devices.Post(new MouseMoved(new(640, 535), default));
        if (hasRestedLong) _game.Step();
        Screen.Set(new(900, 500));
        _game.Step();
        Assert.Equal(new(640, 315), Mouse.Position);
    }

    [Fact]
    public void A_mouse_that_a_smaller_window_leaves_outside_stays_there()
    {
        Screen.Set(new(1280, 720));
        Devices.Post(new MouseMoved(new(1200, 20), default));
        Devices.Post(new MouseLeft());
        Screen.Set(new(900, 500));
        _game.Step();
        Assert.False(Mouse.IsInside);
    }
}
