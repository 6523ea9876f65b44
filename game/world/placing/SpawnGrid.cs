namespace WrackleGame;

/// <summary>Picks places around the origin that keep their distance from each other and from what is blocked.</summary>
public sealed class SpawnGrid
{
    public sealed class Tile(Vector2 center, Vector2 size) : AxisAllignedRectangle(center, size)
    {
        public bool IsBlocked { get; set; }

        /// <summary>Steps to the nearest blocked tile or to the outer ring, diagonal ones included.</summary>
        public int ClearanceIndex { get; set; }
    }

    readonly Tile[] _tiles;
    readonly float _stepLength;

    public SpawnGrid(int width, int height, float reachableRadius)
    {
        (Width, Height) = (width, height);
        var size = new Vector2(2 * reachableRadius) / new Vector2(width, height);
        var first = size / 2 - new Vector2(reachableRadius);
        _stepLength = Math.Max(size.X, size.Y);
        _tiles = [.. Enumerable.Range(0, width * height)
            .Select(i => new Tile(first + size * new Vector2(i % width, i / width), size))];
        UpdateClearance();
    }

    public int Width { get; }
    public int Height { get; }

    public Tile this[int x, int y] => _tiles[y * Width + x];

    public void BlockSphereInterior(Vector2 center, float radius) =>
        Block(tile => tile.ReturnIsSphereOverlapping(center, radius));

    public void BlockSphereExterior(Vector2 center, float radius) =>
        Block(tile => !tile.ReturnIsContainedBySphere(center, radius));

    /// <summary>How many tiles have more than so many free steps around them.</summary>
    public int ReturnAvailableIndexCount(int requiredClearance) => _tiles.Count(tile => tile.ClearanceIndex > requiredClearance);

    /// <summary>Blocks the clearance around the place that it answers. None when there is no room left.</summary>
    public Vector2? ReturnRandomSpawnPosition(float requiredClearance)
    {
        var steps = (int)MathF.Ceiling(requiredClearance / _stepLength);
        if (!Array.FindAll(_tiles, tile => tile.ClearanceIndex > steps).TryGetRandom(out var chosen)) return null;
        BlockSphereInterior(chosen.Position, requiredClearance);
        return chosen.Position;
    }

    void Block(Func<Tile, bool> isBlocked)
    {
        foreach (var tile in _tiles) tile.IsBlocked |= isBlocked(tile);
        UpdateClearance();
    }

    void UpdateClearance()
    {
        var steps = new int[Width, Height];
        for (var y = 1; y < Height - 1; y++)
            for (var x = 1; x < Width - 1; x++) steps[x, y] = this[x, y].IsBlocked ? 0 : ChessboardDistance.Unknown;
        ChessboardDistance.Fill(steps, outside: 0);
        for (var i = 0; i < _tiles.Length; i++) _tiles[i].ClearanceIndex = steps[i % Width, i / Width];
    }
}
