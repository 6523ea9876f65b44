using WrackleGame;

namespace Wrackle.Tests;

/// <summary>On the smallest canvas every screen fits, explains its numbers, signs and grey buttons, and has its texts.</summary>
public sealed class FinishedScreenTests
{
    static void Inspect(Headless game, Action<ScreenTour> walk)
    {
        Screen.Set(new(1280, 778));
        Settings.Instance!.GraphicsPlayerData.UIScale = 1.3f;
        SettingsEvent.DispatchUIScaleChangedEvent(1.3f);
        var inspector = new Inspector(game);
        walk(new(game, inspector.Inspect));
        inspector.AssertNoFaults();
    }

    [Fact]
    public void In_a_new_town_and_in_the_main_menu()
    {
        using var town = Town.Start(needs: true, weather: true, researched: false, world: "story_world");
        Inspect(town.Game, tour =>
        {
            tour.ThroughTheTown();
            town.LeaveToMainMenu();
            tour.ThroughTheMainMenu();
        });
    }

    [Fact]
    public void In_a_late_town()
    {
        using var voyage = new Voyage(new(From: LateSaveTests.Save));
        Inspect(voyage.Game, tour => tour.ThroughTheTown());
        Assert.Empty(voyage.Errors);
    }

    [Fact]
    public void With_one_of_everything()
    {
        using var town = Town.Start(needs: true);
        town.BuildOneOfEverything();
        Inspect(town.Game, tour => tour.ThroughTheTown());
    }
}
