using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>The duties page in a town of 100 drifters. Each run has a new town, since the first opening makes the rows.</summary>
[InvocationCount(1), WarmupCount(1), IterationCount(5)]
public class DutiesPageBench
{
    Headless _game = null!;
    string _folder = "";

    [IterationSetup]
    public void MakeTown()
    {
        _game = new();
        App.DataFolder = _folder = Directory.CreateTempSubdirectory("wrackle").FullName;
        Content.Load();
        Assets.Get<Template>("application").Root.Instantiate();
        _game.RunUntil(() => Session.IsReady);
        Session.Profile!.StartRun(new GameSetup());
        _game.RunUntil(() => !LoadingScreen.IsLoading);
        while (Community.PlayerCommunity!.Agents.Count < 100)
            GameManager.AgentManager!.SpawnStartingAgent(AgentDescriptor.CreateInstance());
        _game.Run(5);
    }

    [IterationCleanup]
    public void EndTown()
    {
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Benchmark(Baseline = true)]
    public void Three_frames()
    {
        for (var i = 0; i < 3; i++) _game.Step();
    }

    /// <summary>Wanted: at most 50 ms more.</summary>
    [Benchmark]
    public void Three_frames_opening_the_page()
    {
        GameManager.UIManager!.DisplayPanel(PanelID.AssignmentPanel);
        Three_frames();
    }
}
