namespace WrackleGame;

/// <summary>
/// The blank paper over what nobody has seen yet of one tile: a grid of vertices, row by row from the south-west, whose alphas
/// say how thick the fog is. Scouting only ever thins it.
/// </summary>
public sealed class WorldMapFogOfWar : Component
{
    [Serializable]
    public sealed class PersistentData(WorldMapFogOfWar fog)
    {
        readonly Rect _bounds = fog.Bounds;
        readonly byte[] _alphas = fog.ReturnAlphas();
        readonly int _tileWidth = fog.TileSizeX, _tileDepth = fog.TileSizeZ;
        readonly int _gridWidth = fog.GridSizeX, _gridDepth = fog.GridSizeZ;

        public Rect Bounds => _bounds;
        public byte[] Alphas => _alphas;
        public int TileWidth => _tileWidth;
        public int TileDepth => _tileDepth;
        public int GridWidth => _gridWidth;
        public int GridDepth => _gridDepth;

        /// <summary>It has an alpha for each vertex.</summary>
        public bool HasSoundGrid => _tileWidth > 0 && _tileDepth > 0 && _gridWidth > 0 && _gridDepth > 0
            && (_gridWidth + 1L) * (_gridDepth + 1L) == _alphas.Length;
    }

    static readonly PerScene<List<WorldMapFogOfWar>> Instances = new(() => []);

    [Authored] MeshRenderer _renderer = null!;
    /// <summary>Of one cell of the grid.</summary>
    [Authored, Limit(1)] int _tileSizeX = 80, _tileSizeZ = 80;
    /// <summary>Cells beyond each edge.</summary>
    [Authored] int _tilePadding = 1;
    /// <summary>Its alpha is the fog that is left, from the middle of a clearing to its rim.</summary>
    [Authored] ColorGradient _clearGradient = null!;
    /// <summary>How deep within a scouted region the fog is gone, and how its edge waves.</summary>
    [Authored] float _clearRange = 250, _clearDeviation, _clearDeviationFrequency = 1;
    [Authored] int _regionClearRectMargin = 1;

    Mesh _mesh = Mesh.Empty;
    Vector2 _corner;

    public WorldTile WorldTile { get; private set; } = null!;

    /// <summary>In the tile's frame.</summary>
    public Rect Bounds { get; private set; }

    public int GridSizeX { get; private set; }
    public int GridSizeZ { get; private set; }
    public int TileSizeX { get; private set; }
    public int TileSizeZ { get; private set; }

    int Columns => GridSizeX + 1;
    Vector2 CellSize => new(TileSizeX, TileSizeZ);

    public static void ScoutArea(Vector3 position, float clearRadius)
    {
        foreach (var fog in Instances.Value) fog.UpdateAlphas(position, clearRadius);
    }

    public static void ScoutRegion(IWorldRegion region)
    {
        foreach (var fog in Instances.Value) fog.UpdateAlphas(region);
    }

    /// <summary>A saved fog keeps the grid that it was saved with.</summary>
    public void Initialize(WorldTile worldTile)
    {
        (WorldTile, Bounds) = (worldTile, worldTile.FogOfWarBounds);
        var saved = worldTile.FogOfWarPersistentData;
        var grid = saved is { HasSoundGrid: true } ? saved : null;
        (TileSizeX, TileSizeZ) = (grid?.TileWidth ?? _tileSizeX, grid?.TileDepth ?? _tileSizeZ);
        GridSizeX = grid?.GridWidth ?? (int)MathF.Ceiling(Bounds.Width / TileSizeX) + 2 * _tilePadding;
        GridSizeZ = grid?.GridDepth ?? (int)MathF.Ceiling(Bounds.Height / TileSizeZ) + 2 * _tilePadding;
        GenerateMesh();
        if (saved is not null) RestoreAlphas(saved.Alphas);
        _renderer.Mesh = _mesh;
        // The padding would lie over the next tile's fog.
        var shown = worldTile.WorldBounds;
        _renderer.Values.Set("bounds", new Vector4(shown.Min, shown.Max.X, shown.Max.Y));
        Instances.Value.Add(this);
    }

    public void Unregister() => Instances.Value.Remove(this);

    /// <summary>For the tile that has become the world's west edge.</summary>
    public void RestoreLastTileAlphas()
    {
        for (var i = 0; i < _mesh.Vertices.Length; i++)
            if (i % Columns < _tilePadding + 2) _mesh.Vertices[i].Openness = byte.MaxValue;
        _mesh.ColorsChanged();
    }

    public byte[] ReturnAlphas() => Array.ConvertAll(_mesh.Vertices, static vertex => vertex.Openness);

    /// <summary>From 0 to 1, at the vertex nearest to a place of the world.</summary>
    public float ReturnAlpha(Vector2 position)
    {
        var cell = Vector2.Round((position - WorldTile.Offset - _corner) / CellSize);
        cell = Vector2.Clamp(cell, Vector2.Zero, new(GridSizeX, GridSizeZ));
        return _mesh.Vertices[(int)cell.Y * Columns + (int)cell.X].Openness / 255f;
    }

    void GenerateMesh()
    {
        _corner = Bounds.Center - new Vector2(GridSizeX, GridSizeZ) * CellSize / 2;
        var vertices = new MeshVertex[Columns * (GridSizeZ + 1)];
        var indices = new List<uint>(GridSizeX * GridSizeZ * 6);
        for (var i = 0; i < vertices.Length; i++)
        {
            var (row, column) = Math.DivRem(i, Columns);
            vertices[i] = MeshShapes.Vertex((_corner + new Vector2(column, row) * CellSize).Vector3TopDown(0), Vector3.UnitY);
            var (here, above) = ((uint)i, (uint)(i + Columns));
            if (row < GridSizeZ && column < GridSizeX) indices.AddRange([here, above, here + 1, here + 1, above, above + 1]);
        }
        _mesh = new(vertices, [.. indices]);
    }

    void RestoreAlphas(byte[] alphas)
    {
        if (alphas.Length != _mesh.Vertices.Length)
        {
            Log.Error($"alpha count ({alphas.Length}) != vertex count ({_mesh.Vertices.Length})!", this);
            return;
        }
        for (var i = 0; i < alphas.Length; i++) _mesh.Vertices[i].Openness = alphas[i];
    }

    void UpdateAlphas(Vector3 position, float clearRadius)
    {
        var center = position.Vector2TopDown() - WorldTile.Offset;
        Clear(center, clearRadius, margin: 0, vertex => Vector2.Distance(vertex, center) / clearRadius);
    }

    void UpdateAlphas(IWorldRegion region)
    {
        var margin = GameSettings.Instance!.GameplaySettings.FogOfWarRegionMargin;
        var toRegionTile = WorldTile.Offset - region.WorldTile.Offset;
        Clear(region.Bounds.Center - WorldTile.Offset, margin + region.Bounds.Size.Length() / 2, _regionClearRectMargin, vertex =>
        {
            if (!region.TryReturnDistanceToBorder(out var depth, vertex + toRegionTile, margin)) return null;
            var wave = MathF.Sin(vertex.X * _clearDeviationFrequency) + MathF.Cos(vertex.Y * _clearDeviationFrequency);
            return 1 - (depth + _clearDeviation * wave) / _clearRange;
        });
    }

    /// <summary>Thins the vertices within a circle, each to its place on the gradient; none leaves a vertex alone.</summary>
    void Clear(Vector2 center, float radius, int margin, Func<Vector2, float?> placeOnGradient)
    {
        var counts = new Vector2(Columns, GridSizeZ + 1);
        var (middle, reach) = ((center - _corner) / CellSize, new Vector2(radius) / CellSize + new Vector2(margin));
        var first = Vector2.Clamp(middle - reach, Vector2.Zero, counts);
        var end = Vector2.Clamp(middle + reach, Vector2.Zero, counts);
        var isChanged = false;
        for (var row = (int)first.Y; row < end.Y; row++)
        for (var column = (int)first.X; column < end.X; column++)
        {
            ref var vertex = ref _mesh.Vertices[row * Columns + column];
            var place = vertex.Position.Vector2TopDown();
            if (vertex.Openness == 0 || !place.IsInRange(center, radius) || placeOnGradient(place) is not { } at) continue;
            var alpha = (byte)(_clearGradient.Evaluate(at).A * 255);
            if (alpha < vertex.Openness) (vertex.Openness, isChanged) = (alpha, true);
        }
        if (isChanged) _mesh.ColorsChanged();
    }
}
