using WrackleGame;

namespace Wrackle.Tests;

public sealed class WeatherDevToolsTests
{
    static WeatherDevTools Open(Town town)
    {
        var panel = Assets.Get<Template>("weather_dev_tools").Root.Instantiate().Get<WeatherDevTools>()!;
        panel.SceneObject.Find("Content")!.SetActive(true);
        town.Run(0.1f);
        return panel;
    }

    [Fact]
    public void Only_forcing_a_weather_changes_the_runs_mode_and_one_forced_zone_replaces_the_other()
    {
        using var town = Town.Start(drifters: 0);
        town.PlayAs("relaxed");
        var (panel, run, manager) = (Open(town), GameManager.Instance!.RunSettings, WeatherManager.Instance!);
        Assert.Equal(WeatherMode.VisualsOnly, run.WeatherMode);

        Force("gale");
        Assert.Contains("Overriding", Assert.Single(town.TakeLog()).ToString());
        Force("heat");
        Assert.Equal(("heat", 1, WeatherMode.VisualsAndGameplay),
            (manager.Weather!.AssetName, manager.Terraformers.Count, run.WeatherMode));
        Assert.Equal(35, panel.GetInChildren<Slider>(includeInactive: true)!.Value);
        Force(WeatherDevTools.IdWeatherNone);
        Assert.Equal(("fair", 0), (manager.Weather!.AssetName, manager.Terraformers.Count));

        void Force(string id) => panel.SceneObject.Find($"Content/Weathers/{id}")!.Get<Toggle>()!.IsOn = true;
    }

    [Fact]
    public void A_collection_is_laid_out_in_two_columns_and_taken_away_again()
    {
        using var town = Town.Start(drifters: 0);
        var panel = Open(town);
        panel.LandmarkCollectionMoveIndex(-1);
        Assert.Equal([(-60, -60), (60, -60), (-60, 60)],
            Scenes.FindAll<Landmark>()
                .Select(landmark => ((int)landmark.Transform.Position.X, (int)landmark.Transform.Position.Z)));
        panel.LandmarkCollectionMoveIndex(1);
        Assert.Empty(Scenes.FindAll<Landmark>());
    }
}
