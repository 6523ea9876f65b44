using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The player begins one thing in the middle of another.</summary>
public class InterruptionTests
{
    static UIManager UI => GameManager.UIManager!;

    [Fact]
    public void Beside_the_game_menu_the_speed_buttons_do_nothing_and_show_the_old_speed()
    {
        using var town = Town.Start();
        var buttons = UI.GetAllInChildren<GameSpeedToggle>().ConvertAll(speed => speed.Get<Toggle>()!);
        UI.OpenGameMenu();
        foreach (var button in buttons) town.Game.Click(button);
        UI.ClosePanel(PanelID.GameMenu);
        town.Run(1);
        Assert.Equal((GameSpeed.One, "One"), (GameSpeedManager.GameSpeed, Assert.Single(buttons, button => button.IsOn).Name));
    }

    [Fact]
    public void A_menu_that_opens_while_a_frame_is_drawn_ends_the_frame()
    {
        using var town = Town.Start();
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Screen.Size / 2));
        town.RunUntil(() => UIManager.State, reaches: UIState.Selecting, 1);
        UI.DisplayPanel(PanelID.GameMenu);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Screen.Size / 2));
        town.Run(1);
        UI.ClosePanel(PanelID.GameMenu);
        town.Run(1);
        Assert.False(Selector.Selection.Exists());
    }
}
