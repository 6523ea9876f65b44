using System.Numerics;

namespace Keel;

/// <summary>Sails, awnings and flags. Both sides are made, and both are lit.</summary>
static class Cloths
{
    /// <summary>
    /// cloth: [width, height] hanging in the x-y plane above its bottom edge. sag: how far the wind fills it towards +z;
    /// stripes: how many upright stripes in the two colours; patches: [[left, bottom, right, top], ...] as parts of the
    /// whole, sewn on in patch colours (pc); flutter: unevenness; narrow: how much narrower the top is.
    /// </summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("cloth", 2, 2);
        var sag = item.Number("sag", 0);
        var flutter = item.Number("flutter", 0);
        var narrow = item.Number("narrow", 0);
        var stripes = item.Whole("stripes", 1);
        var patches = item.Rows("patches", 4);
        var patchTones = item.Words("pc").Select(name => sketch.Pigment(name, item)).ToArray();

        var cell = sketch.Detail switch { Detail.Full => 0.55f, Detail.Low => 0.8f, _ => 1.2f };
        var columns = sketch.Detail == Detail.Full ? Math.Max(stripes, (int)(size[0] / cell) + 1) : Math.Max(stripes, 2);
        if (stripes > 1) columns = (columns + stripes - 1) / stripes * stripes;
        var rows = Math.Max(1, (int)(size[1] / cell));

        var stripe = Enumerable.Range(0, stripes).Select(i => i % 2 == 0 ? sketch.Paint.Next() : sketch.Paint.Accent()).ToArray();
        for (var i = 0; i < columns; i++)
            for (var j = 0; j < rows; j++)
            {
                var (x, y) = ((i + 0.5f) / columns, (j + 0.5f) / rows);
                var tone = stripe[i * stripes / columns];
                var patch = Array.FindIndex(patches, p => x > p[0] && y > p[1] && x < p[2] && y < p[3]);
                if (patch >= 0 && patchTones.Length > 0) tone = patchTones[patch % patchTones.Length];
                tone = sketch.Paint.Vary(tone) with { Finish = Finish.Cloth };
                var (a, b, c, d) = (Point(i, j), Point(i, j + 1), Point(i + 1, j + 1), Point(i + 1, j));
                sketch.Face(tone, a, b, c, d);
                sketch.Face(tone, a, d, c, b);
            }

        Vector3 Point(int i, int j)
        {
            var (u, v) = (i / (float)columns, j / (float)rows);
            var belly = sag * MathF.Sin(v * MathF.PI * 0.92f + 0.12f) * (0.55f + 0.45f * MathF.Sin(u * MathF.PI));
            var wave = flutter * MathF.Sin(u * 7 + v * 2.1f) * u;
            return new((u - 0.5f) * size[0] * (1 - narrow * v), v * size[1] + wave * 0.4f, belly + wave);
        }
    }
}
