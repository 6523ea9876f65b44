using WrackleGame;

namespace Wrackle.Tests;

public sealed class ActionButtonTests : WidgetTest
{
    [Fact]
    public void A_gamepads_button_tells_its_animator_whether_it_can_be_pressed()
    {
        var animator = Author("""
            Template pad_button:
              button: Hint_Place
              Animator: { table: pad_button_table }
              CtlmapButtonDeprecated: { action: { id: Button_X, activeFlags: Joystick }, setInteractableParameter: true }
            AnimatorTable pad_button_table: { parameters: [IsInteractable Bool] }
            """).SceneObject.Get<Animator>()!;
        Game.Step();
        Assert.True(animator.GetBool("IsInteractable"));
        Tap(Key.A);
        Assert.False(animator.GetBool("IsInteractable"));
    }

    [Theory]
    [InlineData(ModifierKeyFlags.None, "D")]
    [InlineData(ModifierKeyFlags.Shift | ModifierKeyFlags.Control, "Control + Shift + D")]
    [InlineData((ModifierKeyFlags)15, "Control + Command + Alt + D")]
    public void A_key_is_named_after_at_most_three_that_are_held_with_it(ModifierKeyFlags held, string name) =>
        Assert.Equal(name, Assets.Get<LinguoLanguageData>("remapping_texts").GetElementName(Key.D, held));

    [Fact]
    public void A_text_in_view_shows_the_button_of_the_gamepad_that_was_taken_up_last()
    {
        var label = Author("Template words: { text: Items_Throw }").SceneObject.Get<Label>()!;
        var names = Assets.Get<LinguoLanguageData>("remapping_texts");
        foreach (var (model, left) in new[]
        {
            (GamepadModel.Standard, "pad_3"), (GamepadModel.Xbox360, "pad_x"), (GamepadModel.XboxOne, "pad_x"),
            (GamepadModel.DualShock4, "pad_square"), (GamepadModel.DualSense, "pad_square"),
            (GamepadModel.SwitchPro, "pad_plain_y"), (GamepadModel.Steam, "pad_x"),
        })
        {
            var pad = 10 + (int)model;
            Devices.Post(new PadConnected(pad, "Pad", model));
            Devices.Post(new PadButtonEvent(pad, PadButton.Up, true));
            Game.Step();
            Assert.StartsWith($"<sprite name=\"{left}\">", label.Text);

            Tap(Key.A);
            Assert.Contains($"\"{left}\"", NameOf(PadElement.West));
            Assert.All(Enum.GetValues<PadElement>(), element => Assert.Contains("sprite", NameOf(element)));
        }

        string NameOf(PadElement element) => names.GetElementName(new InputBinding(new(element)));
    }
}
