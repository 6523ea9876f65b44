/*
 * Draws a roof with one or two slopes. Build reads the size and style, sets up a Slope for each
 * side and runs the same steps on it: an underside, the chosen covering, then, unless the detail
 * is Far, the gable boards. A ridge piece follows where two slopes meet. The covering methods work
 * in the slope's own measures, and Slope.At turns these into points in space. Sketch carries both
 * the detail level, which decides how many faces are drawn, and the paint that gives tones and
 * small irregularities.
 */
using System.Numerics;

namespace Keel;

static class Roofs
{
    /// <summary>Pieces that lie side by side reach over each other, or what is below would glint through.</summary>
    const float Overlap = 0.006f;

    /// <summary>How high the flat shingles of the far form lie.</summary>
    const float Lift = 0.05f;

    /// <summary>Shingles for which one of the far form stands.</summary>
    const int Joined = 3;

    /// <summary>
    /// roof: [length along x, rise, depth along z]; style: shingle, sheet or boards;
    /// lean: true for a single slope that falls towards the front.
    /// </summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("roof", 3, 3);
        var style = item.Text("style", "shingle");
        var lean = item.Flag("lean");
        // The style is settled before anything is drawn, so an unknown one throws without leaving
        // half a roof in the sketch.
        Action<Sketch, Slope> cover = style switch
        {
            "shingle" => Shingles,
            "sheet" => Sheets,
            "boards" => Boards,
            _ => throw item.Fault("a roof's style is shingle, sheet or boards", "style"),
        };
        var (width, rise, depth) = (size[0], size[1], size[2]);
        // A gable slope spans half the depth, a lean one all of it. For [6, 3, 8] the gable gets
        // run 4 and slope length 5, the lean roof run 8 and length about 8.54.
        var run = lean ? depth : depth / 2;
        var frame = sketch.Paint.Accent(0);

        // Side 1 has its eave at +z, side -1 at -z; a lean roof stops after the first.
        for (var side = 1; side >= (lean ? 1 : -1); side -= 2)
        {
            var up = new Vector3(0, rise, -side * run);
            var length = up.Length();
            up /= length;
            // Along flips with the side so that its cross product with up points out of the roof
            // on both slopes: for [6, 3, 8] that gives (0, 0.8, 0.6) and (0, 0.8, -0.6). With a
            // fixed direction the second slope's heights would go inwards.
            var along = new Vector3(side, 0, 0);
            var slope = new Slope(new(new(0, 0, side * depth / 2), along, up, Vector3.Cross(along, up)), width, length);
            Under(sketch, slope, frame);
            cover(sketch, slope);
            if (sketch.Detail != Detail.Far) Edges(sketch, slope, frame);
        }
        if (!lean && sketch.Detail != Detail.Far) Ridge(sketch, width, rise, frame);
    }

    /// <summary>
    /// On a slope x runs from -Width / 2 to Width / 2, up from 0 at the eave to Length at the top,
    /// and height is measured outwards from the plane.
    /// </summary>
    sealed record Slope(FlatPlace Place, float Width, float Length)
    {
        public Vector3 At(float x, float up, float height) => Place.At(new(x, up), height);
    }

    static void Under(Sketch sketch, Slope slope, Pigment tone) => Outlines.Board(
        sketch, slope.Place, new(-slope.Width / 2, 0), new(slope.Width / 2, slope.Length), -0.08f, 0, 0, tone.Lit(0.8f));

    /// <summary>The boards that close the gable ends.</summary>
    static void Edges(Sketch sketch, Slope slope, Pigment tone)
    {
        foreach (var side in new[] { -1, 1 })
        {
            // The board begins 0.02 inside the end of the covering, so no slit opens between them,
            // and stands 0.05 beyond it.
            var (outer, inner) = (side * (slope.Width / 2 + 0.05f), side * (slope.Width / 2 - 0.02f));
            Outlines.Board(sketch, slope.Place, new(inner, -0.02f), new(outer, slope.Length), -0.14f, 0.09f, 0.012f, tone);
        }
    }

    /// <summary>
    /// The gable boards add 0.05 at each end, 0.10 together; the ridge is 0.12 longer than the
    /// slopes and so outreaches them.
    /// </summary>
    static void Ridge(Sketch sketch, float width, float rise, Pigment tone) => sketch.At(
        Matrix4x4.CreateTranslation(0, rise - 0.02f, 0),
        () => Boxes.Add(sketch, new(width + 0.12f, 0.11f, 0.24f), new(1, 0.5f), 0.015f, tone));

    static void Shingles(Sketch sketch, Slope slope)
    {
        // Rounding to whole rows and then dividing the length by them makes the last row end
        // exactly at the top: a length of 5 gives 15 rows of 0.333.
        var rows = Math.Max(2, (int)MathF.Round(slope.Length / 0.33f));
        var columns = Math.Max(2, (int)MathF.Round(slope.Width / 0.36f));
        var pitch = slope.Length / rows;
        // In the far form several are one.
        var joined = sketch.Detail == Detail.Far ? Joined : 1;
        var tones = new Pigment[columns];
        for (var row = 0; row < rows; row++)
        {
            var (left, first) = (-slope.Width / 2, 0);
            for (var column = 0; column < columns; column++)
            {
                // The paint is asked before the skip below, because a joined piece takes the mean
                // tone of all the shingles it stands for.
                tones[column] = sketch.Paint.Next();
                // Joints move a quarter column one way in even rows and the other way in odd ones,
                // so they don't line up. With width 3.6, 10 columns and no sway, the first joint
                // lies at -1.35, then at -1.53. The last column ignores this and ends at the
                // roof's edge.
                var stagger = (row % 2 == 0 ? 0.25f : -0.25f) + 0.14f * sketch.Paint.Sway();
                var right = column == columns - 1 ? slope.Width / 2 : slope.Width * ((column + 1 + stagger) / columns - 0.5f);
                var (low, high) = (row * pitch - 0.05f + 0.022f * sketch.Paint.Sway(), (row + 1) * pitch);
                var thick = 0.075f + 0.02f * sketch.Paint.Sway();
                // A piece is drawn once it has enough shingles or the row ends: 10 columns in the
                // far form give groups of 3, 3, 3 and 1. With joined at 1 nothing is skipped.
                if (column + 1 - first < joined && column < columns - 1) continue;
                var tone = Pigment.MeanOf(tones.AsSpan(first..(column + 1)));
                if (joined > 1) Flat(sketch, slope, left - Overlap, right + Overlap, low, high + Overlap, tone);
                else Shingle(sketch, slope, left, right, low, high, thick, tone, row == 0);
                (left, first) = (right, column + 1);
            }
        }
    }

    static void Flat(Sketch sketch, Slope slope, float left, float right, float low, float high, Pigment tone) =>
        sketch.Face(tone, slope.At(left, low, Lift), slope.At(right, low, Lift), slope.At(right, high, Lift),
            slope.At(left, high, Lift));

    static void Shingle(
        Sketch sketch, Slope slope, float left, float right, float low, float high, float thick, Pigment tone, bool isEave)
    {
        // Full detail leaves a gap of 0.012 between neighbours; otherwise the negative gap widens
        // each shingle, so that they overlap by as much.
        var gap = sketch.Detail == Detail.Full ? 0.006f : -Overlap;
        (left, right) = (left + gap, right - gap);
        var (a, b) = (slope.At(left, low, thick), slope.At(right, low, thick));
        // The upper end lies at only 0.02, which lets the thicker lower end of the next row rest
        // over it.
        var (c, d) = (slope.At(right, high, 0.02f), slope.At(left, high, 0.02f));
        sketch.Face(tone, a, b, c, d);
        // From afar the dark edge over the next row is thinner than a pixel, and would break into dashes.
        if (isEave || sketch.Detail == Detail.Full)
            sketch.Face(tone.Lit(0.86f), slope.At(left, low, 0), slope.At(right, low, 0), b, a);
        if (sketch.Detail != Detail.Full) return;
        // The two sides list their corners in opposite order so that each faces away from the
        // shingle.
        sketch.Face(tone.Lit(0.9f), slope.At(left, low, 0), a, d);
        sketch.Face(tone.Lit(0.9f), slope.At(right, low, 0), c, b);
    }

    static void Sheets(Sketch sketch, Slope slope)
    {
        var rows = Math.Max(1, (int)MathF.Round(slope.Length / 1.35f));
        var columns = Math.Max(1, (int)MathF.Round(slope.Width / 1.05f));
        for (var row = 0; row < rows; row++)
        {
            var shift = row % 2 == 0 ? 0.12f : -0.12f;
            for (var column = 0; column < columns; column++)
            {
                // Neighbours compute their common joint with the same shift, so they meet exactly,
                // while the outer edges stay unshifted at the ends of the slope.
                var left = slope.Width * ((column + (column == 0 ? 0 : shift)) / columns - 0.5f);
                var right = slope.Width * ((column + 1 + (column == columns - 1 ? 0 : shift)) / columns - 0.5f);
                var low = slope.Length * row / rows - 0.06f + 0.03f * sketch.Paint.Sway();
                var lift = 0.05f + 0.02f * sketch.Paint.Dice.Fraction();
                Sheet(sketch, slope, left, right, low, slope.Length * (row + 1) / rows, lift, sketch.Paint.Next());
            }
        }
    }

    static void Sheet(Sketch sketch, Slope slope, float left, float right, float low, float high, float lift, Pigment tone)
    {
        var far = sketch.Detail == Detail.Far;
        var waves = Math.Max(2, (int)MathF.Round((right - left) / (far ? 0.3f : 0.19f)));
        float[] heights = far ? [0, 0] : [0, 0.042f];
        // Each wave is one strip up and one down, so a sheet starts and ends in a trough. A sheet
        // 1.05 wide gets 6 waves and 12 strips up close.
        var steps = waves * 2;
        for (var i = 0; i < steps; i++)
        {
            var (from, to) = (left + (right - left) * i / steps, left + (right - left) * (i + 1) / steps + (far ? Overlap : 0));
            var (a, b) = (lift + heights[i % 2], lift + heights[(i + 1) % 2]);
            // Flat sheets of the far form keep their stripes as colour.
            var stripe = far ? tone.Lit(i % 2 == 0 ? 1.07f : 0.9f) : tone;
            // The lower end is raised by 0.02 and the upper end sunk by 0.02, so each row lies
            // over the top of the one below.
            var (start, end) = (slope.At(from, low, a + 0.02f), slope.At(to, low, b + 0.02f));
            sketch.Face(stripe, start, end, slope.At(to, high, b - 0.02f), slope.At(from, high, a - 0.02f));
            if (sketch.Detail == Detail.Full)
                sketch.Face(stripe.Lit(0.75f), slope.At(from, low, a), slope.At(to, low, b), end, start);
        }
    }

    static void Boards(Sketch sketch, Slope slope)
    {
        var columns = Math.Max(2, (int)MathF.Round(slope.Width / 0.3f));
        for (var i = 0; i < columns; i++)
        {
            // The cast matters: whole division would give 0 for every left edge, and all boards
            // but the last would have no width.
            var (left, right) = (slope.Width * (i / (float)columns - 0.5f), slope.Width * ((i + 1) / (float)columns - 0.5f));
            var low = -0.08f * sketch.Paint.Dice.Fraction();
            var thick = sketch.Detail == Detail.Full ? 0.05f + 0.03f * sketch.Paint.Dice.Fraction() : 0.06f;
            Outlines.Board(sketch, slope.Place, new(left, low), new(right, slope.Length), 0, thick, 0.012f, sketch.Paint.Next());
        }
    }
}
