/*
 * Opens the survival guide, posts a mouse move onto the middle of its one input field and expects
 * the text cursor, then closes the guide and expects that state to end although the mouse hasn't
 * moved again.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TextPointerTests
{
    [Fact]
    public void The_pointer_is_a_text_cursor_over_a_field_and_no_longer_when_its_window_has_closed()
    {
        using var town = Town.Start(drifters: 1);
        var ui = GameManager.UIManager!;
        ui.DisplayPanel(PanelID.SurvivalGuide);
        town.Run(1);
        var search = Assert.Single(ui.GetAllInChildren<InputField>());
        Devices.Post(new MouseMoved(search.RectTransform.ScreenRect.Center, new Vector2(20)));
        town.Run(0.2f);
        Assert.Equal(CursorState.TextInput, GameManager.CursorManager!.State);
        ui.ClosePanel(PanelID.SurvivalGuide);
        town.Run(1);
        Assert.NotEqual(CursorState.TextInput, GameManager.CursorManager.State);
    }
}
