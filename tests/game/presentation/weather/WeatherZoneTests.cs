using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class WeatherZoneTests
{
    static WeatherManager Manager => WeatherManager.Instance!;

    static string Current => Manager.Weather!.AssetName;

    static WeatherManager.Terraformer Zone(Town town, string weather, float x, float range = 100) =>
        Manager.SpawnTerraformer(Assets.Get<Weather>(weather), range, town.Position.Vector2TopDown() + new Vector2(x, 0));

    static string[] Forecast() =>
    [
        .. Scenes.FindFirst<WeatherForecastPanel>()!.GetAllInChildren<WeatherTerraformerComponent>()
            .Select(row => string.Join(' ', row.GetAllInChildren<Label>().Select(label => label.Text))),
    ];

    static void LayOut(int zones)
    {
        for (var i = 0; i < zones; i++) Assert.True(Manager.TrySpawnTerraformer(out _, Manager.Terraformers[^1].WorldPosition));
    }

    [Fact]
    public void The_newest_zone_that_holds_the_town_brings_its_weather_and_only_a_change_is_told()
    {
        using var town = Town.Start(drifters: 0);
        Zone(town, "rain", 200);
        Zone(town, "heat", 350);
        var heard = town.Listen(GameEventType.WeatherDeactivated, GameEventType.WeatherActivated,
            GameEventType.WeatherSampleUpdate);

        town.Shift(100);
        Assert.Equal(("fair", 0), (Current, heard.Count));
        town.Shift(1);
        town.Shift(50);
        Assert.Equal("rain", Current);
        Assert.Equal([GameEventType.WeatherDeactivated, GameEventType.WeatherActivated, GameEventType.WeatherSampleUpdate],
            heard);
        town.Shift(120);
        Assert.Equal("heat", Current);
        Assert.Equal("35°C", Scenes.FindFirst<WeatherWidget>()!.GetInChildren<Label>()!.Text);
        town.Shift(200);
        Assert.Equal(("fair", 20), (Current, Manager.Temperature));
    }

    [Fact]
    public void Under_sail_the_day_board_shows_the_weather_round_the_town_s_piece()
    {
        using var town = Town.Start(drifters: 0);
        Zone(town, "heat", 300);
        var board = Scenes.FindFirst<WeatherWidget>()!.GetInChildren<Label>()!;
        town.OpenChart();
        town.Chart.Townheart.Teleport(town.Position + new Vector3(300, 0, 0), Quaternion.Identity);
        town.Run(0.1f);
        Assert.Equal(("35°C", "fair"), (board.Text, Current));
        town.CloseChart();
        Assert.Equal("35°C", board.Text);
    }

    [Fact]
    public void Zones_follow_each_other_at_their_gaps_and_no_weather_comes_too_often()
    {
        using var town = Town.Start(drifters: 0, weather: true);
        var first = Assert.Single(Manager.Terraformers);
        Assert.Equal("rain", first.Weather.AssetName);
        Assert.False(Manager.TrySpawnTerraformer(out _, first.WorldPosition - new Vector2(first.Range + 1, 0)));
        LayOut(150);

        var zones = Manager.Terraformers;
        for (var i = 1; i < zones.Count; i++)
        {
            Assert.InRange(zones[i].WorldPosition.X - zones[i - 1].WorldPosition.X - 2 * 1400, 599, 1601);
            Assert.InRange(zones[i].WorldPosition.Y, -1500, 1499);
            Assert.InRange(zones.Skip(i).Take(5).Count(zone => zone.Weather == zones[i].Weather), 1, 2);
        }
        var repeats = Enumerable.Range(1, 150).Where(i => zones[i].Weather == zones[i - 1].Weather).ToList();
        Assert.True(repeats.Count > 1 && repeats[0] > 5);
        Assert.All(repeats.Zip(repeats.Skip(1)), pair => Assert.True(pair.Second - pair.First > 9));
    }

    [Theory]
    [InlineData("rain", "rain")]
    [InlineData(null, "fair")]
    public void Rules_that_leave_no_choice_still_give_a_weather(string? option, string chosen)
    {
        using var town = Town.Start(drifters: 0, weather: true);
        Weather[] options = option is null ? [] : [Assets.Get<Weather>(option)];
        Town.Override(Manager.Settings, "_terraformerWeatherOptions", options);
        LayOut(1);
        Assert.Equal(chosen, Manager.Terraformers[^1].Weather.AssetName);
        Assert.Contains("too strict", Assert.Single(town.TakeLog()).ToString());
    }

    [Theory]
    [InlineData("standard", "heat", 1, 1.3f, 0, 150)]
    [InlineData("standard", "frost", 1.25f, 1, 80, 0)]
    [InlineData("standard", "gale", 1.1f, 1, 400, 0)]
    [InlineData("relaxed", "heat", 1, 1, 0, 0)]
    [InlineData("relaxed", "gale", 1, 1, 0, 0)]
    public void Needs_and_fields_follow_the_weather_if_the_run_says_so(string preset, string weather, float hunger, float thirst,
        float rainWater, float evaporated)
    {
        using var town = Town.Start(drifters: 1, needs: true);
        town.PlayAs(preset);
        GameManager.Instance!.RunSettings.SetDietVitalMode(DietVitalMode.ConsumptionRate);
        var vitals = town.Drifters[0].Vitals;
        town.SetWeather(weather);
        var (fed, watered) = (vitals.Hunger.Value, vitals.Thirst.Value);
        town.Run(6);
        var share = 6 / TimeManager.CycleDuration;
        Assert.Equal(hunger, (fed - vitals.Hunger.Value) / (vitals.Hunger.BaseRequirement * share), 0.02f);
        Assert.Equal(thirst, (watered - vitals.Thirst.Value) / (vitals.Thirst.BaseRequirement * share), 0.02f);
        Assert.Equal(rainWater, Manager.Absorbtion * TimeManager.CycleDuration, 0.1f);
        Assert.Equal(evaporated, Manager.Evaporation * TimeManager.CycleDuration, 0.1f);
        Assert.Equal(preset == "standard", Manager.TryGetWeather(Zone(town, weather, 0).WorldPosition, out _));
    }

    [Theory]
    [InlineData("standard", true)]
    [InlineData("relaxed", false)]
    public void A_weather_speaks_of_drifters_and_gardens_only_where_it_touches_them(string preset, bool speaks)
    {
        using var town = Town.Start(drifters: 0);
        town.PlayAs(preset);
        var frost = Assets.Get<Weather>("frost").Description;
        Assert.Equal((speaks, speaks), (frost.Contains("Drifters eat more"), frost.Contains("crops")));
    }

    [Fact]
    public void A_gale_drives_the_turbine_even_on_the_relaxed_preset()
    {
        using var town = Town.Start(drifters: 0);
        town.PlayAs("relaxed");
        var turbine = town.Place("wind_turbine", at: (9, 0), finished: true).Get<EnergyPassiveGenerator>()!;
        town.Run(1);
        var usual = turbine.Production;
        town.SetWeather("gale");
        Assert.Equal(2.2f, turbine.Production / usual, 0.01f);
    }

    [Fact]
    public void The_forecast_counts_down_under_sail_and_a_save_keeps_it_and_the_weather()
    {
        using var town = Town.Start(drifters: 0);
        Zone(town, "heat", -400);
        Zone(town, "gale", 0);
        Zone(town, "frost", 700, range: 400);
        town.Shift(0);
        town.SaveAndLoad();
        town.SaveAndLoad();
        Assert.Equal("gale", Current);

        town.OpenChart();
        Assert.Equal(["Frost 300 m", "Gale here", "Heat -300 m"], Forecast());
        Assert.Equal(3, town.Chart.GetAllInChildren<WorldMapWeatherZone>().Count);
        town.Chart.Townheart.Teleport(town.Position + new Vector3(310, 0, 0), Quaternion.Identity);
        town.Run(0.2f);
        // Past the edge of the last zone the next is laid out.
        Assert.Equal(["Frost here", "Gale -210 m", "Heat -610 m"], Forecast()[1..]);
        Manager.RemoveTerraformer(Manager.Terraformers[0]);
        Assert.Equal((3, 3), (Forecast().Length, town.Chart.GetAllInChildren<WorldMapWeatherZone>().Count));
    }

    [Fact]
    public void A_new_tile_gives_a_zone_its_mast_and_zones_keep_their_place_when_the_row_has_moved_on()
    {
        using var town = Town.Start(drifters: 0, world: "story_world");
        var world = GameManager.WorldManager!.World!;
        var zone = Manager.SpawnTerraformer(Assets.Get<Weather>("fog"), 1400, new(world.Tiles[0].WorldBounds.Max.X + 4000, 0));
        while (world.Tiles[0].WorldPosition.X == 0)
        {
            world.AddNextTile(world.GetNextWorldTile(null)!, synchronous: true);
            world.UpdateTiles(world.Tiles[^1].WorldBounds.Center);
            town.Shift(world.Tiles[^1].WorldBounds.Center.X - town.Position.X);
        }
        Assert.Equal("Weather Mast", zone.LandmarkSpawner!.Name);

        var distance = zone.WorldPosition.X - town.Position.X;
        town.SaveAndLoad();
        Assert.Equal(distance, Manager.Terraformers[0].WorldPosition.X - town.Position.X, 0.1f);
    }

    [Theory]
    [InlineData("standard", 60, "frost")]
    [InlineData("standard", -60, "summer")]
    [InlineData("relaxed", 60, "summer")]
    public void An_island_in_a_frost_zone_lies_under_snow(string preset, float x, string season)
    {
        using var town = Town.Start(drifters: 0);
        town.PlayAs(preset);
        Zone(town, "frost", 120);
        var island = Assets.Get<LandmarkBehaviour>("green_island").ReturnInstance();
        island.Initialize();
        island.SpawnLandmark(new(x, 0, 0), Quaternion.Identity, null);
        Assert.Equal(season, island.Landmark!.GetInChildren<ModelView>()!.VariantOf("season"));
    }

    [Theory]
    [InlineData("setDisabled: true", "")]
    [InlineData("swapPrefab: snowman", "bubble at 3")]
    [InlineData("materialSwapEntries: [{ material: bubble }]", "bubble at 3")]
    [InlineData("weatherContainer: wet, setDisabled: true", "chart_sea at 3")]
    public void Frost_takes_away_replaces_or_repaints_a_part_of_a_landmark(string change, string seen)
    {
        var entry = change.StartsWith("weather", StringComparison.Ordinal) ? change : "weatherContainer: frost, " + change;
        using var town = Town.Start(drifters: 0, content: $$"""
            Template snowman: { MeshRenderer: { material: bubble } }
            Template garden:
              base: green_island
              /Yard:
                /Scarecrow:
                  position: 3 0 0
                  MeshRenderer: { material: chart_sea }
                  LandmarkObjectWeatherOverrides: { overrideEntries: [{ {{entry}} }] }
            """);
        town.PlayAs("standard");
        Zone(town, "frost", 0);
        var parts = Assets.Get<Template>("garden").Root.Instantiate().Find("Yard")!.GetAllInChildren<MeshRenderer>();
        Assert.Equal(seen, string.Join(", ", parts.Select(part => $"{part.Material.Name} at {part.Transform.LocalPosition.X}")));
    }

    [Fact]
    public void A_modifier_scales_by_the_weather_and_a_collection_answers_with_a_crops_last_entry()
    {
        using var town = Town.Start(drifters: 0, content: """
            CropWeatherModifierCollection hardy:
              modifiers: [{ key: tomato_plant, efficiencyCurve: { straight: [0 1, 40 1] } },
                { key: tomato_plant, efficiencyCurve: { straight: [0 0, 40 2] } }]
            """);
        var hardy = Assets.Get<CropWeatherModifierCollection>("hardy");
        Assert.False(hardy.TryGetModifier(out _, Assets.Get<CropDecorationProperties>("potato_plant")));
        Assert.True(hardy.TryGetModifier(out var tomato, Assets.Get<CropDecorationProperties>("tomato_plant")));
        Assert.Equal(0.5f, tomato.GetEfficiencyAtTemperature(10), 0.001f);

        var byTemperature = new WeatherModifier();
        Town.Override(byTemperature, "_curve", Curve.Straight(new(0, 0), new(40, 2)));
        town.SetWeather("heat");
        Assert.Equal(7, byTemperature.Apply(4), 0.001f);
    }

    [Fact]
    public void The_thermometer_shows_a_crops_pace_every_ten_degrees_and_marks_todays()
    {
        using var town = Town.Start(drifters: 0);
        var thermometer = Assets.Get<Template>("thermometer").Root.Instantiate().Get<ThermometerPanel>()!;
        thermometer.SetSelectedCrop(Assets.Get<CropDecorationProperties>("tomato_plant"));
        var figures = thermometer.GetAllInChildren<Label>();
        Assert.Equal(["20 %", "20 %", "60 %", "100 %", "100 %", "60 %"], figures.Select(label => label.Text));
        Assert.Equal(3, figures.FindIndex(label => label.Color != figures[0].Color));

        town.SetWeather("rain");
        var tomato = Assets.Get<CropDecorationProperties>("tomato_plant");
        thermometer.SetSelectedCrop(tomato);
        var growth = Manager.Settings.FindCropModifier(tomato)!.GetEfficiencyAtTemperature(Manager.Temperature);
        Assert.Equal($"{Numbers.RoundToInt(100 * growth)} %", figures[2].Text);
    }

    [Fact]
    public void The_seasons_begin_clear_and_then_follow_their_waves()
    {
        using var town = Town.Start(drifters: 0, content: """
            CompositeWaveform clouds: { offset: 0.75 }
            PrecipitationSettings showers: { perlinNoiseMap: 0.8 0.8 }
            """);
        var settings = Manager.Settings;
        var band = new WeatherSettings.Setting();
        Town.Override(band, "_temperatureRange", new RangedFloat(0, 40));
        Town.Override(band, "_cloudDensityWave", Assets.Get<CompositeWaveform>("clouds"));
        Town.Override(band, "_precipitation", Assets.Get<PrecipitationSettings>("showers"));
        Town.Override(settings, "_tempratureSettings", new[] { band });
        Town.Override(settings, "_temperatureSeasonWave", new Waveform { WaveLength = 8, Amplitude = 10 });
        Town.Override(settings, "_startDays", 3);

        Assert.Equal(new(20, 0, 0, 0, 0.1f), settings.EvaluateWeather(2, 0));
        Assert.Equal(new(10, 0.5f, 0.4f, 0, 0.1f), settings.EvaluateWeather(5, 0));
        Assert.Throws<NotSupportedException>(() => settings.EvaluateWeather(9, 0));
    }
}
