using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>The duties page in a town of 100 drifters. Each run has a new town, since the first opening makes the rows.</summary>
[InvocationCount(1), WarmupCount(1), IterationCount(5)]
public class DutiesPageBench
{
    BenchGame _game = null!;

    [IterationSetup]
    public void MakeTown()
    {
        _game = new();
        _game.StartTown(drifters: 100);
        _game.Frames.Run(5);
    }

    [IterationCleanup]
    public void EndTown() => _game.Dispose();

    [Benchmark(Baseline = true)]
    public void Three_frames()
    {
        for (var i = 0; i < 3; i++) _game.Frames.Step();
    }

    /// <summary>Wanted: at most 50 ms more.</summary>
    [Benchmark]
    public void Three_frames_opening_the_page()
    {
        GameManager.UIManager!.DisplayPanel(PanelID.AssignmentPanel);
        Three_frames();
    }
}
