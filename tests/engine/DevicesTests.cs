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

    public static TheoryData<DeviceEvent> Presses => new(
        new KeyEvent(Key.W, true), new MouseButtonEvent(MouseButton.Right, true, default),
        new TouchEvent(1, TouchPhase.Began, default), new PadButtonEvent(0, PadButton.South, true));

    [Theory, MemberData(nameof(Presses))]
    public void The_computer_may_sleep_ten_minutes_after_the_last_press_or_when_another_window_is_in_front(DeviceEvent press)
    {
        _game.Step(610);
        Assert.False(Devices.AreInUse);
        Devices.Post(press);
        _game.Step();
        App.SetFocused(false);
        Assert.False(Devices.AreInUse);
        App.SetFocused(true);
        _game.Step(590);
        Assert.True(Devices.AreInUse);
        _game.Step(20);
        Assert.False(Devices.AreInUse);
    }
}
