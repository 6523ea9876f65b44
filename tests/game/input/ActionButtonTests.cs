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
}
