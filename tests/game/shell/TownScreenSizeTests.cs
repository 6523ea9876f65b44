/*
 * Checks that the interface of a running town fits the screen, at several screen sizes and after
 * the interface is scaled up. Both tests start a town, let the game run so the layout can settle,
 * and then measure what is there.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TownScreenSizeTests : SaveTest
{
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1280, 800)]
    [InlineData(2560, 1080)]
    public void Every_control_of_the_hud_is_on_the_screen_and_every_text_can_be_read(int width, int height)
    {
        // Set before the town starts, so the HUD is built for this size and not resized to it.
        Screen.Set(new(width, height));
        StartTown();
        Game.Run(0.5f);
        var faults = ReadableScreen.Faults();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_window_at_the_edge_stays_on_the_screen_when_the_interface_grows()
    {
        StartTown();
        GameManager.UIManager!.DisplayPanel(PanelID.SurvivalGuide);
        Game.Run(0.5f);
        // The panel opened last stands at the end of the list, so this is the guide.
        var window = GameManager.UIManager.OpenPanels[^1].RectTransform;
        window.AnchoredPosition = new(9999, 0);
        Game.Run(0.1f);
        SettingsEvent.DispatchUIScaleChangedEvent(1.3f);
        Game.Run(0.5f);
        // Only the right edge is measured, the one the window was pushed against, with one unit to
        // spare for rounding.
        Assert.InRange(window.ScreenRect.Max.X, 0, Screen.Size.X + 1);
    }
}
