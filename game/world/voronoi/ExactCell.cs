namespace WrackleGame;

/// <summary>
/// One Voronoi cell: the rectangle, less all that is nearer to another site. Sites lie on a fine grid and vertices are exact
/// fractions, so neighbouring cells agree on every edge, also where sites lie on one line or one circle.
/// </summary>
sealed class ExactCell
{
    const int StepsPerUnit = 64;

    /// <summary>Beyond it the products would no longer fit into 128 bits.</summary>
    const float LargestCoordinate = 1 << 22;

    public readonly record struct GridPoint(long X, long Y);

    /// <summary>The point (X / W, Y / W), with W positive.</summary>
    public readonly record struct Vertex(Int128 X, Int128 Y, Int128 W)
    {
        /// <summary>The one form that all fractions for this point have in common.</summary>
        public Vertex Reduced()
        {
            var divisor = CommonDivisor(CommonDivisor(W, Int128.Abs(X)), Int128.Abs(Y));
            return new(X / divisor, Y / divisor, W / divisor);
        }

        public DiagramPoint ToPoint() => new((double)X / (double)W / StepsPerUnit, (double)Y / (double)W / StepsPerUnit);

        static Int128 CommonDivisor(Int128 a, Int128 b) => b == 0 ? a : CommonDivisor(b, a % b);
    }

    /// <summary>The cell lies where A x + B y is at most C.</summary>
    public readonly record struct Line(long A, long B, long C)
    {
        /// <summary>Positive outside, zero on the line.</summary>
        public int SideOf(Vertex vertex) => Int128.Sign(A * vertex.X + B * vertex.Y - C * vertex.W);

        public Vertex Meet(Line other)
        {
            var (x, y) = ((Int128)C * other.B - (Int128)other.C * B, (Int128)A * other.C - (Int128)other.A * C);
            var w = (Int128)A * other.B - (Int128)other.A * B;
            return w > 0 ? new(x, y, w) : new(-x, -y, -w);
        }
    }

    /// <summary>It ends where the next starts. Along the rectangle the neighbour is -1.</summary>
    public readonly record struct Side(Vertex Start, Line Line, int Neighbor);

    public ExactCell(GridPoint[] sites, int index, GridPoint min, GridPoint max)
    {
        // Of sites in one place the first gets the cell.
        var site = sites[index];
        if (Array.IndexOf(sites, site) != index || max.X <= min.X || max.Y <= min.Y) return;
        Line[] walls = [new(-1, 0, -min.X), new(0, 1, max.Y), new(1, 0, max.X), new(0, -1, -min.Y)];
        Sides = [.. walls.Select((wall, i) => new Side(walls[(i + 3) % 4].Meet(wall), wall, -1))];

        var reach = double.MaxValue;
        for (var i = 0; i < sites.Length && Sides.Count > 0; i++)
        {
            var (dx, dy) = (sites[i].X - site.X, sites[i].Y - site.Y);
            if ((dx | dy) == 0 || dx * dx + dy * dy > reach) continue;
            var halfway = new Line(2 * dx, 2 * dy, dx * (sites[i].X + site.X) + dy * (sites[i].Y + site.Y));
            if (Cut(halfway, i)) reach = SquaredReach(site);
        }
    }

    /// <summary>Clockwise. None for a site that gets nothing of the rectangle.</summary>
    public List<Side> Sides { get; private set; } = [];

    public static GridPoint Snap(Vector2 position) =>
        Math.Abs(position.X) <= LargestCoordinate && Math.Abs(position.Y) <= LargestCoordinate
            ? new((long)Math.Round(position.X * (double)StepsPerUnit), (long)Math.Round(position.Y * (double)StepsPerUnit))
            : throw new ArgumentOutOfRangeException(nameof(position), position, "No diagram can reach this point");

    bool Cut(Line line, int neighbor)
    {
        Span<int> where = stackalloc int[Sides.Count];
        for (var i = 0; i < where.Length; i++) where[i] = line.SideOf(Sides[i].Start);
        if (!where.Contains(1)) return false;

        var kept = new List<Side>();
        for (var i = 0; i < where.Length; i++)
        {
            var (side, start, end) = (Sides[i], where[i], where[(i + 1) % where.Length]);
            if (start < 0) kept.Add(side);
            else if (end < 0) kept.Add(side with { Start = side.Line.Meet(line) });
            if (start < 0 && end >= 0) kept.Add(new(side.Line.Meet(line), line, neighbor));
        }
        Sides = kept;
        return true;
    }

    /// <summary>
    /// A site more than twice as far as the farthest vertex can't cut the cell. Generous, since it isn't exact.
    /// </summary>
    double SquaredReach(GridPoint site)
    {
        var farthest = 0.0;
        foreach (var ((x, y, w), _, _) in Sides)
        {
            var (dx, dy) = ((double)x / (double)w - site.X, (double)y / (double)w - site.Y);
            farthest = Math.Max(farthest, dx * dx + dy * dy);
        }
        return 4.01 * farthest + 1;
    }
}
