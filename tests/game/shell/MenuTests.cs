using WrackleGame;

namespace Wrackle.Tests;

public sealed class MenuTests : GameTest
{
    static Button Find(string name) => Scenes.FindAll<Button>(includeInactive: true).First(button => button.Name == name);

    static bool IsShown(string name) => Find(name).SceneObject.ActiveInHierarchy;

    void OpenMenu() => Load(() => LoadingScreen.LoadScene("_01_MainMenu"));

    [Fact]
    public void Only_who_has_a_save_can_continue()
    {
        OpenMenu();
        Assert.False(IsShown("Continue"));
        Find("New").Click();
        Game.Step();
        Find("Onward").Click();
        Game.Step();
        Load(Find("Onward").Click);
        Assert.Equal("_02_GameWorld", Scenes.Active.Name);
        Assert.True(Profile.ActiveRun!.SetCommunityName("Reef"));
        Game.Run(1);
        Load(() => Profile.EndRun());
        Assert.True(IsShown("Continue"));
        Assert.Contains(Scenes.FindAll<Label>(), label => label.Text == "Reef: day 1");
        Load(Find("Continue").Click);
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
        Assert.True(PersistenceManager.ReturnIsRestoredGame());
    }

    [Fact]
    public void The_game_menu_stops_time_and_gives_it_back_as_it_was()
    {
        StartGame();
        GameSpeedManager.SetGameSpeed(GameSpeed.Two, true);
        GameManager.UIManager!.OpenGameMenu();
        Game.Run(0.5f);
        Assert.Equal((UIState.Paused, GameSpeed.Paused), (UIManager.State, GameSpeedManager.GameSpeed));
        Find("Resume").Click();
        Game.Run(0.5f);
        Assert.Equal((UIState.Normal, GameSpeed.Two), (UIManager.State, GameSpeedManager.GameSpeed));
    }

    [Fact]
    public void Stopped_time_lights_its_own_button_and_that_of_the_speed_that_waits()
    {
        StartGame();
        Game.Step();
        string Lit() =>
            string.Join(" ", Scenes.FindAll<GameSpeedToggle>().Where(toggle => toggle.IsOn).Select(toggle => toggle.Name));
        void Press(string name)
        {
            Scenes.FindAll<GameSpeedToggle>().First(toggle => toggle.Name == name).Get<Toggle>()!.OnSubmit(new());
            Game.Step();
        }
        Assert.Equal("One", Lit());
        Press("Three");
        Assert.Equal("Three", Lit());
        Press("Stop");
        Assert.Equal(("Stop Three", 0), (Lit(), Clock.TimeScale));
        Press("Three");
        Assert.Equal(("Three", 3), (Lit(), Clock.TimeScale));
        Press("Three");
        Assert.Equal(("Three", 3), (Lit(), Clock.TimeScale));
    }

    [Theory]
    [InlineData("== 1.2 ==", "<size=26><b>1.2</b></size>")]
    [InlineData("=== Sea ===", "<b>Sea</b>")]
    [InlineData("* a\n** b\n*** c", "• a\n   • b\n      • c")]
    public void The_change_log_is_written_in_plain_signs(string text, string shown) =>
        Assert.Equal(shown, ChangeLog.ParseText(text));
}
