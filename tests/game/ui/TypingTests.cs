/*
 * Checks that editing a text field puts the UI into the Typing state and that leaving it restores
 * the earlier one. The field is placed under the UIManager of a started game, and each change is
 * followed by a step before the state is read, except when the field is hidden.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TypingTests : GameTest
{
    [Fact]
    public void While_a_text_is_typed_no_key_works_the_game()
    {
        StartGame();
        Content.LoadText("Template name: { size: 300 40, field: {}, Txt_InputFieldNavigationWrapper: {} }");
        var field = Assets.Get<Template>("name").Root.Instantiate(GameManager.UIManager!.Transform).Get<InputField>()!;
        UIManager.SetState(UIState.Building);
        // Selecting the field alone doesn't begin editing, so the state stays as it was.
        field.Select();
        Game.Step();
        Assert.Equal((false, UIState.Building), (field.IsEditing, UIManager.State));
        field.ActivateEditing();
        Game.Step();
        Assert.Equal(UIState.Typing, UIManager.State);
        field.DeactivateEditing();
        Game.Step();
        Assert.Equal(UIState.Building, UIManager.State);

        // What another window decided meanwhile stays, and a field that is hidden gives the keys back.
        field.ActivateEditing();
        Game.Step();
        // The state changes during editing, so leaving the field must not put back the Building it
        // had before.
        UIManager.SetState(UIState.SalvagingStart);
        field.DeactivateEditing();
        Game.Step();
        Assert.Equal(UIState.SalvagingStart, UIManager.State);
        field.ActivateEditing();
        Game.Step();
        // No step follows: hiding the field must restore the state at once.
        field.SceneObject.SetActive(false);
        Assert.Equal(UIState.SalvagingStart, UIManager.State);
    }
}
