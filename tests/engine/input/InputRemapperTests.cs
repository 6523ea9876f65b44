namespace Wrackle.Tests;

public sealed class InputRemapperTests : HeadlessTest
{
    static InputRemapper Remapper => InputRemapper.Current;

    readonly InputSlot _build, _sail, _walk;

    public InputRemapperTests()
    {
        Content.LoadText("""
            InputAction build: { id: 0, title: Build, bindings: [B, PadSouth] }
            InputAction sail: { id: 1, title: Sail, categories: [Map], bindings: [W] }
            InputAction walk: { id: 2, title: Walk, categories: [Town], bindings: [W] }
            """);
        InputSlot[] slots = [.. Remapper.Slots(DeviceKind.Keyboard)];
        (_build, _sail, _walk) = (slots[0], slots[1], slots[2]);
    }

    string? KeyOf(InputSlot slot) => Remapper.BindingOf(slot)?.ToString();

    [Fact]
    public void The_next_key_goes_to_the_field_that_waits_and_to_nobody_else()
    {
        InputBinding? heard = null;
        Remapper.Listen(_sail, binding => heard = binding);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, default));
        Devices.Post(new KeyEvent(Key.B, true));
        Game.Step();
        Game.Step();
        Assert.Equal("B", heard.ToString());
        Assert.False(InputPlayer.First.WentDown(0) || InputPlayer.First.IsHeld(0));
        Assert.Equal([_build], Remapper.FindConflicts(_sail, heard!.Value));

        Remapper.Assign(_sail, heard.Value);
        Assert.Equal((null, "B", "W"), (KeyOf(_build), KeyOf(_sail), KeyOf(_walk)));
        Assert.Equal("PadSouth", KeyOf(_build with { Device = DeviceKind.Gamepad }));
    }

    [Fact]
    public void Escape_leaves_the_field_as_it_was()
    {
        var answers = new List<InputBinding?>();
        Remapper.Listen(_sail, answers.Add);
        Devices.Post(new KeyEvent(Key.Escape, true));
        Game.Step();
        Assert.Equal([null], answers);
        Assert.Null(Remapper.Listening);
    }

    [Fact]
    public void Chosen_keys_are_kept_and_the_games_own_come_back()
    {
        Remapper.Assign(_walk, new(new(Key.K)));
        Remapper.Clear(_build);
        var kept = Remapper.Write();
        Remapper.RestoreDefaults();
        Assert.Equal(("B", "W", ""), (KeyOf(_build), KeyOf(_walk), Remapper.Write()));
        Remapper.Read(kept + "99=W;2x=;junk");
        Assert.Equal((null, "K", "W"), (KeyOf(_build), KeyOf(_walk), KeyOf(_sail)));
    }

    [Fact]
    public void A_field_that_fails_over_its_answer_costs_no_frame()
    {
        Remapper.Listen(_sail, _ => throw new InvalidOperationException("no such page"));
        Devices.Post(new KeyEvent(Key.B, true));
        Game.Step();
        Assert.Null(Remapper.Listening);
        Assert.Single(TakeLog());
    }
}
