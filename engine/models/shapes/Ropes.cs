/*
 * Draws a rope through given points, with bunting if asked. Build has Hang turn the points into
 * one finer line, which Tube then wraps in faces and Flags measures to space its cloths, so both
 * follow the same sag.
 */
using System.Numerics;

namespace Keel;

static class Ropes
{
    /// <summary>
    /// rope: [[x, y, z], ...]; r: radius; sag: how deep it hangs for each metre; flags: true for bunting in the second colours;
    /// knots: how many pieces between two points.
    /// </summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var points = item.Vectors("rope");
        if (points.Length < 2) throw item.Fault("a rope has two ends", "rope");
        var radius = item.Number("r", 0.02f);
        var sag = item.Number("sag", 0);
        // A taut rope is straight between its points, so one piece is enough and knots isn't read.
        var pieces = sag == 0 ? 1 : item.Whole("knots", sketch.Detail == Detail.Far ? 4 : 8);
        var line = Hang(points, sag, pieces);

        Tube(sketch, line, sketch.Detail == Detail.Far ? MathF.Max(radius, 0.022f) : radius, sketch.Paint.Next());
        if (item.Flag("flags")) Flags(sketch, line);
    }

    static List<Vector3> Hang(Vector3[] points, float sag, int pieces)
    {
        List<Vector3> line = [points[0]];
        for (var i = 0; i + 1 < points.Length; i++)
        {
            var depth = sag * Vector3.Distance(points[i], points[i + 1]);
            for (var k = 1; k <= pieces; k++)
            {
                var part = k / (float)pieces;
                // The drop is a parabola, zero at both points and equal to depth halfway. Points 5
                // apart with sag 0.1 hang 0.5 in the middle and 0.375 at a quarter, and the given
                // points themselves stay in place.
                line.Add(Vector3.Lerp(points[i], points[i + 1], part) - Vector3.UnitY * depth * 4 * part * (1 - part));
            }
        }
        return line;
    }

    static void Tube(Sketch sketch, List<Vector3> line, float radius, Pigment tone)
    {
        var sides = sketch.Detail == Detail.Far ? 3 : radius > 0.05f ? 6 : 4;
        for (var i = 0; i + 1 < line.Count; i++)
        {
            var (from, to) = (line[i], line[i + 1]);
            var way = to - from;
            // A steep piece is crossed with x instead of y, since a cross product with a nearly
            // parallel vector is too short to give a reliable direction.
            var side = Vector3.Cross(way, MathF.Abs(way.Y) > 0.9f * way.Length() ? Vector3.UnitX : Vector3.UnitY);
            // The lower limit keeps a piece of no length from dividing by zero; it collapses to a
            // point instead.
            side *= radius / MathF.Max(side.Length(), 1e-5f);
            var up = Vector3.Cross(side, way) / MathF.Max(way.Length(), 1e-5f);
            for (var k = 0; k < sides; k++)
            {
                var (a, b) = (Around(k), Around(k + 1));
                sketch.FaceAwayFrom((from + to) / 2, tone, from + a, to + a, to + b, from + b);
            }

            Vector3 Around(int k)
            {
                var (sin, cos) = MathF.SinCos(k * MathF.Tau / sides);
                return side * cos + up * sin;
            }
        }
    }

    static void Flags(Sketch sketch, List<Vector3> line)
    {
        var length = 0f;
        for (var i = 0; i + 1 < line.Count; i++) length += Vector3.Distance(line[i], line[i + 1]);
        var count = Math.Max(2, (int)(length / 0.42f));
        for (var i = 0; i < count; i++)
        {
            // Each flag fills the middle 0.64 of its share of the line, which leaves a space on
            // both sides.
            var left = Along(line, (i + 0.18f) / count);
            var right = Along(line, (i + 0.82f) / count);
            var tip = (left + right) / 2 - new Vector3(0, 0.27f, 0);
            var tone = sketch.Paint.Accent(i) with { Finish = Finish.Cloth };
            sketch.Face(tone, left, right, tip);
            // The same triangle in reverse order gives the cloth its second side.
            sketch.Face(tone, left, tip, right);
        }
    }

    static Vector3 Along(List<Vector3> line, float part)
    {
        // Part counts pieces, not metres, so longer pieces carry wider flags. With 9 points, 0.3
        // gives 2.4: 0.4 of the way from point 2 to point 3. The limit on index keeps a part of 1
        // inside the list.
        var at = part * (line.Count - 1);
        var index = Math.Min((int)at, line.Count - 2);
        return Vector3.Lerp(line[index], line[index + 1], at - index);
    }
}
