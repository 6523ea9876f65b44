/*
 * Makes round shapes from flat sides. Cylinder and Profile each prepare a list of (radius, height)
 * points and hand it to Turn, which sweeps it about the y axis and closes the ends. Ring builds
 * its own faces, as its cross-section is a circle. All three let Sides reduce the number of sides
 * by detail and radius.
 */
using System.Numerics;

namespace Keel;

/// <summary>Round things: what a lathe, a rope-maker or the sea makes.</summary>
static class Turned
{
    /// <summary>cyl: [radius, height] or [bottom radius, top radius, height]; n sides.</summary>
    public static void Cylinder(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("cyl", 2, 3);
        // Counted from the end, two numbers make the first serve as both radii, and three give
        // each its own.
        var (bottom, top, height) = (size[0], size[^2], size[^1]);
        // A third of the height at most leaves the wall between the bevels upright: [0.5, 0.03]
        // cuts the usual 0.02 down to 0.01.
        var bevel = MathF.Min(item.Number("bevel", 0.02f), MathF.Min(MathF.Max(bottom, top), height) / 3);
        Vector2[] profile = bevel <= 0 || sketch.Detail != Detail.Full
            ? [new(bottom, 0), new(top, height)]
            :
            [
                new(bottom - MathF.Min(bevel, bottom), 0), new(bottom, bevel), new(top, height - bevel),
                new(top - MathF.Min(bevel, top), height),
            ];
        Turn(sketch, profile, Sides(sketch, item.Whole("n", 8), MathF.Max(bottom, top)), sketch.Paint.Next());
    }

    /// <summary>turn: [[radius, height], ...] from the bottom up, turned about the upward axis.</summary>
    public static void Profile(ModelItem item, Sketch sketch)
    {
        var profile = item.Rows("turn", 2).Select(row => new Vector2(row[0], row[1])).ToArray();
        if (profile.Length < 2) throw item.Fault("a profile has two points or more", "turn");
        Turn(sketch, profile, Sides(sketch, item.Whole("n", 10), profile.Max(point => point.X)), sketch.Paint.Next());
    }

    /// <summary>ring: [radius, thickness] lying flat.</summary>
    public static void Ring(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("ring", 2, 2);
        var around = Sides(sketch, item.Whole("n", 12), size[0]);
        var across = sketch.Detail switch { Detail.Full => 6, Detail.Low when size[1] > 0.06f => 5, _ => 3 };
        // Small rings are left out entirely unless the detail is full.
        if (sketch.Detail != Detail.Full && size[0] < 0.06f) return;
        var tone = sketch.Paint.Next();
        for (var i = 0; i < around; i++)
        {
            var segment = i % 2 == 0 ? tone : tone.Lit(0.95f);
            for (var j = 0; j < across; j++)
                sketch.Face(segment, Point(i, j), Point(i, j + 1), Point(i + 1, j + 1), Point(i + 1, j));
        }

        Vector3 Point(int i, int j)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / around);
            var (rise, reach) = MathF.SinCos(j * MathF.Tau / across);
            // Thickness is the radius of the cross-section, so [1, 0.1] reaches from 0.9 to 1.1 in
            // full detail.
            var radius = size[0] + reach * size[1];
            return new(cos * radius, rise * size[1], sin * radius);
        }
    }

    public static void Turn(Sketch sketch, Vector2[] profile, int sides, Pigment tone)
    {
        for (var i = 0; i < sides; i++)
        {
            for (var k = 0; k + 1 < profile.Length; k++)
            {
                var (low, high) = (profile[k], profile[k + 1]);
                var (a, b, c, d) = (Point(low, i), Point(high, i), Point(high, i + 1), Point(low, i + 1));
                // At a radius of nearly 0 two corners fall together, so the wall becomes a
                // triangle without the doubled one.
                if (low.X < 1e-4f) sketch.Face(tone, a, b, c);
                else if (high.X < 1e-4f) sketch.Face(tone, a, b, d);
                else sketch.Face(tone, a, b, c, d);
            }
            // A profile that returns to its start is a hoop, open in the middle.
            if (profile[0].Near(profile[^1])) continue;
            if (profile[0].X > 1e-4f) sketch.Face(tone, Point(profile[0], i), Point(profile[0], i + 1), new(0, profile[0].Y, 0));
            // The top lists its rim corners the other way round from the bottom, so that the two
            // ends face apart.
            if (profile[^1].X > 1e-4f)
                sketch.Face(tone, Point(profile[^1], i + 1), Point(profile[^1], i), new(0, profile[^1].Y, 0));
        }

        Vector3 Point(Vector2 at, int side)
        {
            // The half step puts the middle of a side, not a corner, on +x. The radius reaches to
            // the corners: 4 sides with radius 1 have corners at 0.707 and make a square 1.41
            // wide.
            var (sin, cos) = MathF.SinCos((side + 0.5f) * MathF.Tau / sides);
            return new(cos * at.X, at.Y, sin * at.X);
        }
    }

    /// <summary>
    /// For example, 12 wanted sides at radius 1 become 9 in low detail and 6 in the far form.
    /// Multiplying before dividing keeps the whole-number result from falling to 0.
    /// </summary>
    public static int Sides(Sketch sketch, int wanted, float radius) => sketch.Detail switch
    {
        Detail.Full => wanted,
        // Windows and ribs around a tower must still meet its sides.
        Detail.Low when radius > 3 => wanted,
        Detail.Low => Math.Max(radius < 0.05f ? 4 : 5, wanted * 3 / 4),
        _ => radius < 0.08f ? 3 : Math.Clamp(wanted / 2, 4, 6),
    };
}
