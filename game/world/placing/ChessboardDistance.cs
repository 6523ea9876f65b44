namespace WrackleGame;

/// <summary>Measures on a grid in steps, where a diagonal one counts as one.</summary>
static class ChessboardDistance
{
    public const int Unknown = int.MaxValue - 1;

    /// <summary>
    /// Each unknown cell becomes one more than its lowest neighbour. Beyond the grid all has the outside's value.
    /// </summary>
    public static void Fill(int[,] steps, int outside)
    {
        var (width, height) = (steps.GetLength(0), steps.GetLength(1));
        var open = Enumerable.Range(0, width * height).Select(i => (X: i % width, Y: i / width))
            .Where(cell => steps[cell.X, cell.Y] == Unknown).ToList();
        foreach (var (x, y) in open.Concat(Enumerable.Reverse(open)))
            for (var i = 0; i < 9; i++) steps[x, y] = Math.Min(steps[x, y], At(x + i % 3 - 1, y + i / 3 - 1) + 1);

        int At(int x, int y) => x >= 0 && y >= 0 && x < width && y < height ? steps[x, y] : outside;
    }
}
