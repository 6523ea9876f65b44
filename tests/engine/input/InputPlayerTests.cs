using System.Numerics;

namespace Wrackle.Tests;

public sealed class InputPlayerTests : HeadlessTest
{
    const int Go = 0, Turn = 1, Zoom = 2;

    static InputPlayer Player => InputPlayer.First;

    public InputPlayerTests() => Content.LoadText("""
        InputAction go: { id: 0, bindings: [W, Up, PadSouth] }
        InputAction turn: { id: 1, bindings: [-A, D, PadLeftX] }
        InputAction zoom: { id: 2, bindings: [-MouseWheel, PadRightY+] }
        """);

    static void Press(Key key, bool down = true) => Devices.Post(new KeyEvent(key, down));

    [Fact]
    public void A_tap_within_one_slow_frame_is_pressed_and_let_go()
    {
        for (var i = 0; i < 3; i++)
        {
            Press(Key.W);
            Press(Key.W, false);
        }
        var presses = 0;
        for (var i = 0; i < 5; i++)
        {
            Game.Step(0.2f);
            Assert.Equal(Player.WentDown(Go), Player.WentUp(Go));
            if (Player.WentDown(Go)) presses++;
        }
        Assert.Equal(3, presses);
    }

    [Fact]
    public void A_second_key_of_an_action_neither_presses_it_again_nor_lets_it_go()
    {
        Press(Key.W);
        Game.Step();
        Press(Key.Up);
        Game.Step();
        Assert.True(Player is var player && player.IsHeld(Go) && !player.WentDown(Go));
        Press(Key.W, false);
        Game.Step();
        Assert.True(Player.IsHeld(Go) && !Player.WentUp(Go));
        Press(Key.Up, false);
        Game.Step();
        Assert.True(Player.WentUp(Go) && !Player.IsHeld(Go));
    }

    [Fact]
    public void Long_presses_repeats_and_double_presses_tell_themselves_apart()
    {
        var (shorts, longs, repeats, doubles) = (0, 0, 0, 0);
        void Run(float seconds)
        {
            for (var i = 0; i < seconds * 60; i++)
            {
                Game.Step();
                if (Player.IsShortPress(Go)) shorts++;
                if (Player.IsLongPress(Go)) longs++;
                if (Player.IsRepeating(Go)) repeats++;
                if (Player.IsDoublePressUp(Go)) doubles++;
            }
        }
        Press(Key.W);
        Run(1);
        Assert.Equal((1, 1, 6, 0), (shorts, longs, repeats, doubles));
        Assert.True(Player.IsTimedPress(Go, 0.9f) && !Player.IsTimedPress(Go, 1.1f));
        Press(Key.W, false);
        Run(0.5f);
        for (var i = 0; i < 3; i++)
        {
            Press(Key.W);
            Run(0.1f);
            Press(Key.W, false);
            Run(0.1f);
        }
        Assert.Equal((1, 1, 9, 1), (shorts, longs, repeats, doubles));
    }

    [Fact]
    public void Axes_add_keys_and_sticks_and_take_halves_of_a_way()
    {
        Devices.Post(new PadConnected(7, "Pad", GamepadModel.XboxOne));
        Press(Key.A);
        Game.Step();
        Assert.Equal(-1, Player.Axis(Turn));
        Press(Key.A, false);
        Devices.Post(new PadAxisEvent(7, PadAxis.LeftX, 0.5f));
        Devices.Post(new PadAxisEvent(7, PadAxis.RightY, -0.8f));
        Game.Step();
        Assert.Equal((0.5f, 0), (Player.Axis(Turn), Player.Axis(Zoom)));
        Devices.Post(new PadDisconnected(7));
        Game.Step();
        Assert.Equal(0, Player.Axis(Turn));
    }

    [Theory]
    [InlineData(1 / 30f)]
    [InlineData(1 / 144f)]
    public void A_notch_of_the_wheel_counts_the_same_at_every_frame_rate(float frame)
    {
        Devices.Post(new MouseWheel(Vector2.UnitY, default));
        Game.Step(frame);
        Assert.Equal(-1 / 15f, Player.AxisRaw(Zoom) * frame, 0.0001f);
        Game.Step(frame);
        Assert.Equal(0, Player.AxisRaw(Zoom));
    }

    [Fact]
    public void What_is_typed_into_a_field_does_nothing_else()
    {
        TextEntry.Start(default);
        Press(Key.W);
        Game.Step();
        TextEntry.Stop();
        Game.Step();
        Assert.False(Player.IsHeld(Go) || Player.WentDown(Go));
    }
}
