using System.Diagnostics;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>
/// One long voyage without a window: run it with the argument "streaming". Wanted: a new game within 2 s, no frame longer than
/// 16 ms while a tile streams in, none longer than 50 ms when the chart closes,
/// and as much memory after thirty tiles as after five.
/// </summary>
static class StreamingBench
{
    public static void Run()
    {
        using var bench = new BenchGame();
        var game = bench.Frames;

        var (watch, firstFrame) = (Stopwatch.StartNew(), Frame.Number);
        bench.StartTown();
        Console.WriteLine($"A new game: {watch.ElapsedMilliseconds} ms in {Frame.Number - firstFrame} frames");

        var (world, chart) = (GameManager.WorldManager!.World!, WorldMapManager.WorldMap!);
        for (var tiles = 2; tiles <= 60; tiles++)
        {
            for (; !chart.IsOpen; chart.Open()) game.Step();
            chart.Townheart.Teleport(new(world.Tiles[^1].WorldBounds.Max.X - 700, 0, 0), Angles.FromEuler(0, tiles, 0));
            var frames = TimeFrames(game, () => world.HasPendingTile);
            game.RunUntil(() => chart.Close());
            var afterwards = 30;
            var closing = TimeFrames(game, () => chart.IsOpen || afterwards-- > 0).Max();
            if (tiles is not (2 or 5 or 15 or 30 or 60)) continue;
            var pieces = CountPieces(world.Tiles[^1]);
            Console.WriteLine($"Tile {tiles}: {pieces} pieces in {frames.Count} frames, the longest {frames.Max():F0} ms, "
                + $"{frames.Count(time => time > 16)} over 16 ms; closing {closing:F0} ms; {GC.GetTotalMemory(true) >> 20} MB "
                + $"with {world.Tiles.Sum(CountPieces)} pieces in the row");
        }
    }

    static int CountPieces(WorldTile tile) => tile.PointsOfInterest.Sum(patch => patch.ReturnSpawnerCount());

    static List<double> TimeFrames(Headless game, Func<bool> goesOn)
    {
        var frames = new List<double>();
        do
        {
            var watch = Stopwatch.StartNew();
            game.Step();
            frames.Add(watch.Elapsed.TotalMilliseconds);
        }
        while (goesOn());
        return frames;
    }
}
