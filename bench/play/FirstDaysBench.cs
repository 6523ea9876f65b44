using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Wrackle.Tests;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>The whole game without a window: the automatic player's first three days, in frames of a tenth of a second.</summary>
[SimpleJob(RunStrategy.Monitoring, launchCount: 1, warmupCount: 1, iterationCount: 3)]
public class FirstDaysBench
{
    Headless _game = null!;

    [IterationSetup]
    public void StartGame()
    {
        _game = new();
        App.DataFolder = Directory.CreateTempSubdirectory("wrackle").FullName;
        Clock.WallTime = new(2026, 6, 1, 8, 0, 0, DateTimeKind.Local);
        Content.Load();
        Assets.Get<Template>("application").Root.Instantiate();
        _game.RunUntil(() => Session.IsReady);
        Dice.Shared.Seed = 1;
        Session.Profile!.StartRun(new GameSetup { Difficulty = Assets.Get<Difficulty>("standard") });
        _game.RunUntil(() => !LoadingScreen.IsLoading);
        GameManager.UIManager!.ClosePanel(PanelID.TownNamingPanel);
    }

    [IterationCleanup]
    public void EndGame()
    {
        _game.Dispose();
        Directory.Delete(App.DataFolder, recursive: true);
    }

    [Benchmark]
    public void Play_three_days() => new AutomaticPlayer(_game, Plan.Adrift).PlayUntil(() => false, lastDay: 3);
}
