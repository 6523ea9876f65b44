using System.Numerics;

namespace Keel;

/// <summary>Walls, floors and lids of boards, each with its own width, colour and length.</summary>
static class Planks
{
    const float UsualWidth = 0.27f;

    /// <summary>
    /// planks: [width, height, depth], the thinnest being the boards' thickness. run: the axis along which they lie.
    /// n, gap, ragged (how far ends differ), peak (height of a gable on top of a wall), bevel,
    /// holes: [[from, bottom, to, top], ...] along the wall.
    /// </summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("planks", 3, 3);
        var run = "xyz".IndexOf(item.Text("run", "x"), StringComparison.Ordinal);
        var thin = Array.IndexOf(size, size.Min());
        if (run < 0 || run == thin) throw item.Fault("boards run along x, y or z, but not through their thickness", "run");

        var wall = new Wall(size, 3 - run - thin, run, thin, item.Number("peak", 0), item.Rows("holes", 4));
        Boards(sketch, wall, item.Whole("n", 0), item.Number("gap", 0.012f), item.Number("ragged", 0),
            item.Number("bevel", 0.012f));
    }

    /// <summary>The top of a deck.</summary>
    public static void Floor(Sketch sketch, Vector3 size, int run, float ragged) =>
        Boards(sketch, new([size.X, size.Y, size.Z], 2 - run, run, 1, 0, []), 0, 0.014f, ragged, 0.012f);

    static void Boards(Sketch sketch, Wall wall, int count, float gap, float ragged, float bevel)
    {
        var paint = sketch.Paint;
        var (from, to) = wall.Reach(wall.Across);
        if (wall.Across == 1) to += wall.Peak;
        var place = wall.Place;
        var (back, front) = wall.Reach(wall.Thin);
        // Without gaps the boards overlap a little, or the sea would glint through their seams.
        var space = sketch.Detail == Detail.Full ? gap / 2 : -0.006f;
        if (count == 0) count = Math.Max(1, (int)MathF.Round((to - from) / UsualWidth));
        var edges = Edges(paint, from, to, count);
        float[] marks = [.. wall.Holes.SelectMany(hole => wall.Across == 1 ? new[] { hole[1], hole[3] } : [hole[0], hole[2]])];
        SnapTo(edges, marks);
        var tones = new Pigment[count];
        var isCoarse = sketch.Detail == Detail.Far && count > 6;

        for (int i = 0, next; i < count; i = next)
        {
            // In the far form two boards are one, but not where a hole begins between them.
            next = isCoarse && i + 2 <= count && !marks.Contains(edges[i + 1]) ? i + 2 : i + 1;
            var (startOff, endOff, raise) = (0f, 0f, 0f);
            for (var board = i; board < next; board++)
            {
                tones[board] = paint.Next();
                (startOff, endOff, raise) =
                    (paint.Dice.Fraction() * ragged, paint.Dice.Fraction() * ragged, paint.Dice.Fraction() * 0.012f);
            }
            var tone = Pigment.MeanOf(tones.AsSpan(i..next));
            var (left, right) = (edges[i] + space, edges[next] - space);
            foreach (var (start, end) in wall.Pieces((left + right) / 2))
            {
                var outline = wall.Board(left, right, start, end, startOff, endOff);
                Outlines.Prism(sketch, place, outline, back, sketch.Detail == Detail.Full ? front - raise : front, bevel, tone);
            }
        }
    }

    static float[] Edges(Paint paint, float from, float to, int count)
    {
        var edges = new float[count + 1];
        for (var i = 0; i <= count; i++)
        {
            var wander = i == 0 || i == count ? 0 : paint.Sway() * 0.16f;
            edges[i] = from + (to - from) * (i + wander) / count;
        }
        return edges;
    }

    static void SnapTo(float[] edges, float[] marks)
    {
        foreach (var mark in marks)
        {
            var nearest = Enumerable.Range(0, edges.Length).MinBy(i => MathF.Abs(edges[i] - mark));
            if (nearest > 0 && nearest < edges.Length - 1) edges[nearest] = mark;
        }
    }

    sealed record Wall(float[] Size, int Across, int Run, int Thin, float Peak, float[][] Holes)
    {
        public FlatPlace Place => new(Vector3.Zero, Axis(Across), Axis(Run), Axis(Thin));

        /// <summary>The bottom stands at 0, the other axes have 0 in their middle.</summary>
        public (float From, float To) Reach(int axis) => axis == 1 ? (0, Size[1]) : (-Size[axis] / 2, Size[axis] / 2);

        /// <summary>What the holes leave of a board that lies at the given place.</summary>
        public IEnumerable<(float, float)> Pieces(float at)
        {
            var (start, end) = Reach(Run);
            var (low, high) = Across == 1 ? (1, 0) : (0, 1);
            foreach (var hole in Holes.Where(hole => at > hole[low] && at < hole[low + 2]).OrderBy(hole => hole[high]))
            {
                if (hole[high] > start + 0.02f) yield return (start, hole[high]);
                start = hole[high + 2];
            }
            if (end > start + 0.02f || (Run == 1 && Peak > 0)) yield return (start, end);
        }

        public Vector2[] Board(float left, float right, float start, float end, float startOff, float endOff)
        {
            var (from, to) = Reach(Run);
            if (start <= from) start += startOff;
            var last = end >= to;
            if (last) end -= endOff;
            if (Peak <= 0 || !last) return [new(left, start), new(right, start), new(right, end), new(left, end)];

            if (Run != 1) return Lying(left, right, start, end);
            var half = Size[Across] / 2;
            float Top(float x) => end + Peak * (1 - MathF.Abs(x) / half);
            return left < 0 && right > 0
                ? [new(left, start), new(right, start), new(right, Top(right)), new(0, Top(0)), new(left, Top(left))]
                : [new(left, start), new(right, start), new(right, Top(right)), new(left, Top(left))];
        }

        /// <summary>Boards that lie get shorter towards the top of the gable.</summary>
        Vector2[] Lying(float bottom, float top, float start, float end)
        {
            float Part(float y) => Math.Clamp(1 - (y - Size[1]) / Peak, 0, 1);
            return
            [
                new(bottom, start * Part(bottom)), new(top, start * Part(top)), new(top, end * Part(top)),
                new(bottom, end * Part(bottom)),
            ];
        }

        static Vector3 Axis(int index) => index switch { 0 => Vector3.UnitX, 1 => Vector3.UnitY, _ => Vector3.UnitZ };
    }
}
