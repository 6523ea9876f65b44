using WrackleGame;

namespace Wrackle.Tests;

public sealed class LightTests
{
    static CircadianVisuals Visuals => Scenes.FindFirst<CircadianVisuals>()!;

    [Fact]
    public void Each_weather_has_a_look_of_its_own_and_leaves_nothing_behind()
    {
        using var town = Town.Start(drifters: 0);
        var fair = LookIn("fair");
        string[] weathers = ["rain", "gale", "heat", "frost", "fog"];
        Assert.Equal(6, weathers.Select(weather => LookIn(weather).Light).Append(fair.Light).Distinct().Count());
        Assert.True(LookIn("fog").HasFog && LookIn("frost").Snow > 0 && LookIn("gale").Waves > 1.5f * fair.Waves);
        foreach (var weather in weathers)
        {
            LookIn(weather);
            Assert.Equal(fair, LookIn("fair"));
        }

        (LightPreset Light, bool HasFog, float Snow, float Waves, int Specks, int Effects) LookIn(string weather)
        {
            town.SetWeather(weather);
            town.Run(0.15f);
            return (Daylight.Now, Camera.Main!.Fog is not null, ShaderGlobals.Values.GetFloat("_GlobalWeatherSnow"),
                Waves.All[0].Amplitude, WeatherManager.Instance!.GetAllInChildren<SpeckField>().Count, ScreenEffect.All.Count);
        }
    }

    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(0.5f, true, 20)]
    [InlineData(3, true, 40)]
    public void Particles_are_born_as_fast_as_the_weather_says(float rain, bool isShown, int born)
    {
        using var town = Town.Start(drifters: 0, content: "ParticleLook drips: { rate: 7, life: 9 9 }");
        var drips = new SceneObject("Drips").Add<Particles>();
        drips.Look = Assets.Get<ParticleLook>("drips");
        var emission = new WeatherParticleEmission();
        Town.Override(emission, "_container", drips.SceneObject);
        Town.Override(emission, "_property", WeatherProperty.Precipitation);
        Town.Override(emission, "_emissionRates", new WeatherParticleEmission.EmissionRate[] { new(drips, 0, 40) });
        emission.ApplyWeather(new(0, 0, rain, 0, 0));
        town.Run(1);
        Assert.Equal(isShown, drips.SceneObject.ActiveSelf);
        Assert.InRange(drips.Living.Length, born - 2, born + 2);
    }

    [Fact]
    public void Every_region_of_the_sea_has_a_light_of_its_own()
    {
        using var town = Town.Start(drifters: 0);
        var kinds = Assets.All<VoronoiData>().SelectMany(tile => tile.Regions)
            .Select(region => (region.Type, region.PollutionLevel))
            .Distinct().ToList();
        var waters = kinds.ConvertAll(kind =>
        {
            Visuals.ActivateSettings(kind.Type, kind.PollutionLevel);
            return Daylight.Now.WaterDeep;
        });
        Assert.Equal(kinds.Count, waters.Distinct().Count());

        Visuals.ActivateSettings(WorldRegionType.City, PollutionLevels.High);
        Assert.Contains("Falling back", Assert.Single(town.TakeLog()).ToString());
        Assert.Equal(Grading.Plain, GradingVolume.ApplyAll(Grading.Plain));
    }

    [Fact]
    public void A_town_that_moves_without_the_chart_as_after_a_load_lies_in_the_colour_of_its_new_water()
    {
        using var town = Town.Start(drifters: 0, world: "story_world");
        town.Run(1);
        var before = Daylight.Now.WaterDeep;
        town.EnterRegion(region => region.Type == WorldRegionType.City);
        town.Run(1);
        var there = Daylight.Now.WaterDeep;
        town.OpenChart();
        town.CloseChart();
        Assert.Equal((false, Daylight.Now.WaterDeep), (there.Near(before), there));
    }

    [Fact]
    public void A_scene_without_a_region_takes_the_first_light()
    {
        using var town = Town.Start(drifters: 0);
        Scenes.Load("Weathers");
        town.Run(0.2f);
        Visuals.DebugBlendProgress = 0;
        town.Run(0.2f);
        Assert.Equal(LightPreset.Night.Lamps, Daylight.Now.Lamps);
    }

    /// <summary>Shadows that swing round the town look like a fault.</summary>
    [Fact]
    public void The_sun_sets_where_it_stands_and_the_moon_takes_over_in_the_dark()
    {
        using var town = Town.Start(drifters: 0);
        var sky = Assets.Get<SkyCycle>("day_and_night");
        var before = sky.LightAt(1);
        for (var step = 1; step <= 200; step++)
        {
            var light = sky.LightAt(1 - step / 200f);
            var isTurning = Vector3.Dot(before.SunDirection, light.SunDirection) < MathF.Cos(2 * Angles.ToRadians);
            if (isTurning) Assert.InRange(light.Sun.Length(), 0, 0.15f);
            before = light;
        }
        Assert.Equal(LightPreset.Night, before);
    }

    [Fact]
    public void Nightfall_is_seen_however_fast_time_runs()
    {
        using var town = Town.Start(drifters: 0);
        GeneralDevTools.SetGameTime(0.8f);
        town.Run(2);
        Assert.InRange(Daylight.Now.Lamps, 0.1f, 0.8f);
        town.Run(6);
        Assert.Equal(LightPreset.Night.Lamps, Daylight.Now.Lamps);
    }

    [Fact]
    public void The_first_night_is_dark_at_whatever_hour_the_town_was_loaded_and_whatever_lay_over_it()
    {
        using var town = Town.Start(drifters: 0);
        Action[] views = [() => { }, town.OpenChart, () => Overlays.OverlayType = Overlays.Type.Beauty];
        var morning = town.Save();
        foreach (var share in new[] { 0.02f, 0.3f, 0.58f, 0.64f, 0.8f })
            foreach (var open in views)
            {
                town.Load(morning);
                GeneralDevTools.SetGameTime(share);
                open();
                town.Run(0.5f);
                town.SaveAndLoad();
                open();
                GeneralDevTools.SetGameTime(0.8f);
                town.Run(8);
                if (town.Chart.IsOpen) town.CloseChart();
                Assert.Equal((share, LightPreset.Night.Lamps), (share, Daylight.Now.Lamps));
            }
    }

    [Fact]
    public void At_dusk_the_lamps_come_on_one_after_another_and_wait_while_time_stands_and_a_loaded_night_is_lit_at_once()
    {
        using var town = Town.Start(drifters: 0);
        for (var i = 0; i < 6; i++) town.Place("house", at: (10 + 8 * i, 0), finished: true);
        town.Run(0.5f);
        var lamps = town.Buildings("house").Select(house => house.GetInChildren<Light>()!).ToList();
        Assert.DoesNotContain(lamps, lamp => lamp.Enabled);

        town.SkipToNight();
        town.RunUntil(() => lamps[0].Enabled && lamps[0].Intensity > 0.5f);
        GameSpeedManager.ToggleGameSpeedZero();
        var (fading, seaTime) = (lamps.ConvertAll(Brightness), Waves.Time);
        town.Run(3);
        Assert.Equal(fading, lamps.ConvertAll(Brightness));
        Assert.Equal(seaTime, Waves.Time);
        Assert.True(fading[^1] < fading[0]);

        GameSpeedManager.ToggleGameSpeedZero();
        town.Run(5);
        Assert.All(lamps, lamp => Assert.Equal(2.1f, Brightness(lamp)));

        town.SaveAndLoad();
        town.Run(0.1f);
        Assert.All(town.Buildings("house"), house => Assert.Equal(2.1f, Brightness(house.GetInChildren<Light>()!)));

        static float Brightness(Light lamp) => lamp.Enabled ? lamp.Intensity : 0;
    }

    [Fact]
    public void A_house_that_the_architect_moves_while_its_lamps_come_on_isnt_dim_all_night()
    {
        using var town = Town.Start(drifters: 1).Aboard();
        var school = town.Place("school", at: (8, 0), finished: true);
        town.Run(0.5f);
        town.SkipToNight();
        town.RunUntil(() => school.GetInChildren<Light>() is { Enabled: true, Intensity: > 0.3f });
        new BuildingHands(town).Rearrange(school, to: (-8, 0));
        town.Run(2);
        Assert.Equal(2.1f, school.GetInChildren<Light>()!.Intensity);
    }

    [Fact]
    public void A_halo_switches_the_light_that_it_drives()
    {
        using var town = Town.Start(drifters: 0, content: """
            Template beacon: { NightLight: {}, Light: {}, FoggyLight: { pointLightIntensity: 6, attatchLight: true } }
            """);
        var beacon = Assets.Get<Template>("beacon").Root.Instantiate();
        town.Run(0.2f);
        Assert.False(beacon.Get<Light>()!.Enabled);
        beacon.Get<NightLight>()!.SetEnabled(true, 0);
        town.Run(0.1f);
        Assert.Equal((true, 3), (beacon.Get<Light>()!.Enabled, beacon.Get<Light>()!.Intensity));
    }

    [Fact]
    public void A_regions_lamps_and_materials_follow_the_hour()
    {
        using var town = Town.Start(drifters: 0, content: """
            Material dull: { numbers: { shine: 2 } }
            Material bright: { numbers: { shine: 6 } }
            Template harbour:
              CircadianVisuals:
                worldSettings:
                  - region: City
                    lights: [{ light: /Lamp, color: [0 000000, 1 ffffff], intensity: 8 0, range: 10 30 }]
                    materials: [{ renderer: /Lamp, blendables: [{ range: 0 1, target: dull }, { range: 0 1, target: bright }] }]
              /Lamp: { Light: {}, MeshRenderer: {} }
            """);
        var harbour = Assets.Get<Template>("harbour").Root.Instantiate().Get<CircadianVisuals>()!;
        harbour.DebugBlendProgress = 0.25f;
        harbour.ActivateSettings(WorldRegionType.City, PollutionLevels.None);
        var lamp = harbour.GetInChildren<Light>()!;
        Assert.Equal((new(0.25f, 0.25f, 0.25f), 6, 15), (lamp.Color, lamp.Intensity, lamp.Range));

        harbour.DebugBlendProgress = 0.75f;
        town.Run(0.1f);
        Assert.Equal((2, 5), (lamp.Intensity, lamp.Get<MeshRenderer>()!.Values.GetFloat("shine")));
    }

    [Fact]
    public void A_sundial_turns_with_the_day_rises_ahead_of_it_and_takes_the_colour_of_the_hour()
    {
        using var town = Town.Start(drifters: 0, content: """
            Template sundial:
              position: 4 0 5
              MeshRenderer: {}
              CircadianRotation: { yAngleRotation: { straight: [0 0, 1 180] }, elevationCurve: { straight: [0 0, 1 1] } }
              CircadianMaterial: { colorProperties: [{ property: glow, gradient: [0 000000, 1 ffffff] }] }
            """);
        var (dial, time) = (Assets.Get<Template>("sundial").Root.Instantiate(), GameManager.TimeManager!);
        time.CurrentDay!.SetPercentualTime(0.5f);
        town.Run(0.1f);
        Assert.Equal(1, dial.Transform.Forward.X, 0.01f);
        Assert.Equal(0, Vector3.Distance(new(4, 14, 5), dial.Transform.Position), 0.1f);

        town.SkipToNight();
        town.Run(0.1f);
        Assert.Equal(time.ReturnDayNightBlend(), dial.Get<MeshRenderer>()!.Values.GetVector("glow").X, 0.001f);
    }

    [Fact]
    public void Shadows_reach_as_far_as_the_zoom_says_until_that_camera_is_switched_off()
    {
        using var town = Town.Start(drifters: 0);
        var (zoom, usual) = (Scenes.FindFirst<CameraZoomController>()!, Shadows.Distance);
        Town.Override(zoom, "_shadowDistanceCurve", Curve.Straight(new(0, 50), new(1, 150)));
        zoom.DesiredZoomLevel = 0.5f;
        Assert.Equal(100, Shadows.Distance);
        zoom.Enabled = false;
        Assert.Equal(usual, Shadows.Distance);
        zoom.Enabled = true;
        Assert.Equal(100, Shadows.Distance);
    }

    [Theory]
    [InlineData(0.2f, 1, 0)]
    [InlineData(0.45f, 0.75f, 0.25f)]
    [InlineData(0.8f, 0, 1)]
    [InlineData(2, 1, 0)]
    public void Volumes_cross_fade_where_their_ranges_overlap(float blend, float first, float second)
    {
        using var town = Town.Start(drifters: 0);
        var volumes = new[] { new SceneObject("A").Add<GradingVolume>(), new SceneObject("B").Add<GradingVolume>() };
        var blender = new VolumeBlender();
        Town.Override(blender, "_blendables", new Blendable<GradingVolume>[]
        {
            new() { Range = new(0, 0.6f), Target = volumes[0] }, new() { Range = new(0.4f, 1), Target = volumes[1] },
        });
        blender.Blend(blend);
        Assert.Equal(first, volumes[0].Weight, 0.001f);
        Assert.Equal(second, volumes[1].Weight, 0.001f);
    }
}
