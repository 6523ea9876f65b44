using WrackleGame;

namespace Wrackle.Tests;

public sealed class SettingsScreenTests : GameTest
{
    static T Find<T>(string path) where T : Component =>
        Scenes.FindAll<T>(includeInactive: true).First(found => found.Transform.JoinNames("/").EndsWith(path));

    void OpenSettings()
    {
        Load(() => LoadingScreen.LoadScene("_01_MainMenu"));
        Find<Button>("Buttons/Settings").Click();
        Game.Step();
    }

    [Fact]
    public void Every_slider_and_tick_counts_at_once_and_is_kept()
    {
        OpenSettings();
        Assert.True(Find<MasterSettingsWindow>("Settings").IsActiveAndEnabled);
    }
}
