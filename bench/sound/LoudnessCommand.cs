using Wrackle.Tests;
using WrackleDesktop;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>
/// Plays a saved town through the mixer as a player hears it, volumes at their defaults, and measures each scene: the whole, the
/// world without its music, and the music alone.
/// </summary>
sealed class LoudnessCommand : IDisposable
{
    /// <param name="Music">Played from its beginning: the game would choose by chance.</param>
    sealed record Scene(string Name, string Music, Action Begin);

    const string Usage = "loudness [SAVE.wv]";
    const float SecondsToSettle = 10, SecondsToFadeIn = 4, SecondsToListen = 20;
    const float Noon = 0.3f, Midnight = 0.8f;
    const float Near = 0.05f, Usual = 0.3f, Far = 1;

    readonly Voyage _voyage;
    readonly SoundDevice _device = SoundDevice.Loopback(LoudnessMeter.Rate);
    readonly SoundOutput _output;
    readonly float[] _samples = new float[2 * LoudnessMeter.Rate / 60];
    float _timeOfDay;

    LoudnessCommand(string save)
    {
        _voyage = new(new(From: save));
        _output = new(_device);
    }

    Scene[] Scenes =>
    [
        new("a town by day", "music_day", () => Show(Noon, Usual)),
        new("from near", "music_fair_wind", () => Show(Noon, Near)),
        new("from high above", "music_washing_line", () => Show(Noon, Far)),
        new("builders at work", "music_tar_and_twine", Build),
        new("the same, faster", "music_day", () => GameSpeedManager.SetGameSpeed(GameSpeed.Four, sendEvent: true)),
        new("at night", "music_hammock", () => Show(Midnight, Usual)),
        new("rain", "music_slack_water", () => Show(Noon, Usual, "rain")),
        new("gale", "music_battened_down", () => Show(Noon, Usual, "gale")),
        new("gale at night", "music_battened_down", () => Show(Midnight, Usual, "gale")),
        new("frost", "music_lamplight", () => Show(Noon, Usual, "frost")),
        new("heat", "music_mending_nets", () => Show(Noon, Usual, "heat")),
        new("fog", "music_the_grey", () => Show(Noon, Usual, "fog")),
        new("under way", "music_fair_wind", Sail),
        new("main menu", "", () => _voyage.Load(() => LoadingScreen.LoadScene("_01_MainMenu"))),
    ];

    public static int Run(string[] args)
    {
        if (args.Length > 1)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        using var command = new LoudnessCommand(args.Length > 0 ? args[0] : "tests/game/play/late.wv");
        command.MeasureScenes();
        return 0;
    }

    public void Dispose()
    {
        _output.Dispose();
        _voyage.Dispose();
    }

    void MeasureScenes()
    {
        var settings = GameSettings.Instance!.AudioSettings;
        (settings.Music, settings.Moods) = ([], []);
        Console.WriteLine("LUFS: all, world, music; dBTP: peak; how alike left and right of the world are");
        // The profile is new to this town's achievements, and congratulates for minutes.
        Sounds.Bus(SoundBusKind.Ui).Volume = 0;
        foreach (var scene in Scenes)
        {
            scene.Begin();
            var music = scene.Music.Length > 0 ? Sounds.Play(Assets.Get<SoundEvent>(scene.Music)) : null;
            Listen(SecondsToSettle);
            var all = Measure(music, without: null);
            var world = Measure(music, without: SoundBusKind.Music);
            var alone = Measure(music, without: SoundBusKind.Sfx);
            music?.Stop();
            Console.WriteLine($"{scene.Name,-18} {all.Loudness,6:F1} {world.Loudness,6:F1} {alone.Loudness,6:F1}  "
                + $"{all.Peak,5:F1}  {world.Likeness,5:F2}");
        }
    }

    /// <summary>Always to the same bars.</summary>
    LoudnessMeter Measure(SoundInstance? music, SoundBusKind? without)
    {
        var muted = without is { } kind ? Sounds.Bus(kind) : null;
        var volume = muted?.Volume ?? 0;
        muted?.Volume = 0;
        music?.Start();
        Listen(SecondsToFadeIn);
        var heard = Listen(SecondsToListen);
        muted?.Volume = volume;
        return heard;
    }

    LoudnessMeter Listen(float seconds)
    {
        var meter = new LoudnessMeter();
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            // A night in which all sleep is over in seconds.
            GeneralDevTools.SetGameTime(_timeOfDay);
            _voyage.Game.Step();
            _output.Frame();
            _device.Render(_samples);
            meter.Add(_samples);
        }
        return meter;
    }

    void Show(float time, float zoom, string weather = "fair")
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.One, sendEvent: true);
        _timeOfDay = time;
        WeatherManager.Instance!.SetSample(Assets.Get<Weather>(weather));
        CameraController.Instance!.LoadPreset(overridePosition: true);
        CameraController.Instance.SetZoom(zoom, overwriteDesiredZoom: true);
    }

    /// <summary>Two who hammer, and a building that grows, in the middle of the picture.</summary>
    void Build()
    {
        Show(Noon, Near);
        Content.LoadText("""
            Template builders:
              /One: {position: -3 1 0, SoundSource: {sound: hammer, pause: 0.5 0.5}}
              /Two: {position: 3 1 0, SoundSource: {sound: hammer, pause: 0.52 0.52}}
              /Site: {SoundSource: {sound: build_stage, pause: 2 4}}
            """);
        Assets.Get<Template>("builders").Root.Instantiate(CameraController.Instance!.Transform.Position, Quaternion.Identity);
    }

    /// <summary>The chart, and what is heard while the town sails on it: no saved town has energy for a minute of that.</summary>
    void Sail()
    {
        Show(Noon, Usual);
        GameManager.WorldMapManager!.OpenMap();
        _voyage.Game.RunUntil(() => WorldMapManager.WorldMap!.IsOpen);
        Sounds.Play(GameSettings.Instance!.AudioSettings.MapLoopSound);
    }
}
