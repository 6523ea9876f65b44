/*
 * Compares two overlap tests of Polygon on the same 100 randomly turned rectangles. Both
 * benchmarks go through Count, so they differ only in the method that the delegate calls.
 */
using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>Ten thousand overlap tests within a crowded town; the goal is 5 ms.</summary>
public class PolygonBench
{
    readonly Polygon[] _town = new Polygon[100];

    [GlobalSetup]
    public void Setup()
    {
        var dice = new Dice(1);
        for (var i = 0; i < _town.Length; i++)
        {
            var (center, turn) = (dice.InDisc() * 20, dice.Range(0, MathF.Tau));
            // Two perpendicular half sides, 3 and 2 long, give a rectangle of 6 by 4. With turn 0
            // its first corner lies at (-2, -3) from the center.
            var (along, across) =
                (new Vector2(MathF.Sin(turn), MathF.Cos(turn)) * 3, new Vector2(MathF.Cos(turn), -MathF.Sin(turn)) * 2);
            _town[i] = new(center - along - across, center + along - across, center + along + across, center - along + across);
        }
    }

    [Benchmark]
    public int EachWithEach() => Count((a, b) => a.IsOverlapping(b));

    [Benchmark]
    public int EachWithEachWithoutBounds() => Count((a, b) => a.ReturnArePolygonsOverlapping(b));

    /// <summary>
    /// Pairs are counted in both orders and with themselves.
    /// </summary>
    int Count(Func<Polygon, Polygon, bool> overlap)
    {
        var count = 0;
        foreach (var a in _town)
            foreach (var b in _town)
                if (overlap(a, b)) count++;
        return count;
    }
}
