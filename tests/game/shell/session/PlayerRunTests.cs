using WrackleGame;

namespace Wrackle.Tests;

public class PlayerRunTests : SaveTest
{
    [Fact]
    public void A_town_goes_on_where_it_was_saved()
    {
        StartTown();
        var camera = CameraController.Instance!;
        camera.Transform.Position = new(1, 2, 3);
        camera.SetZoom(0.7f, atOnce: true);
        Time.Days.Add(new() { CurrentTime = 12.5f });
        Time.CurrentPlayTime = 100;
        GameManager.Instance!.RunSettings.SetWeatherMode(WeatherMode.VisualsOnly);
        Assert.Equal(SaveFault.None, Run.Save("Evening", SaveType.Manual));
        var draws = (Dice.Shared.Next(), Dice.Shared.Next());
        Pass();

        OpenProfile();
        Profile.Runs[0].Continue();
        Game.Step();

        Assert.True(PersistenceManager.ReturnIsRestoredGame());
        Assert.Equal("Reef", Community.PlayerCommunity!.Name);
        Assert.Equal([0, 12.5f], Time.Days.Select(day => day.CurrentTime));
        Assert.Equal(100, Time.ReturnTotalTimePlayed());
        Assert.Equal(new(1, 2, 3), CameraController.Instance!.Transform.Position);
        Assert.Equal(0.7f, CameraController.Instance.ZoomLevel);
        Assert.Equal(WeatherMode.VisualsOnly, GameManager.Instance!.RunSettings.WeatherMode);
        Assert.Equal(draws, (Dice.Shared.Next(), Dice.Shared.Next()));
        Assert.Equal(PersistenceState.None, PersistenceLifeCycle.State);
    }
}
