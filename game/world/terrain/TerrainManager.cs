namespace WrackleGame;

/// <summary>
/// Lays the drowned ground around the town, each piece by the region that it lies in, and lets it follow the camera.
/// </summary>
public sealed class TerrainManager : SceneBehaviour
{
    public readonly record struct RegionTile(WorldRegionType RegionType, DrownedScenery Tile);

    readonly Dictionary<WorldRegionType, DrownedScenery[]> _prefabs = [];
    TerrainProperties? _properties;
    RegionTile[,] _tiles = new RegionTile[0, 0];

    /// <summary>From the grid's middle to the middle of its corner piece.</summary>
    Vector2 _gridOffset;

    /// <summary>How many pieces the grid has followed the camera.</summary>
    int _cameraOffsetX, _cameraOffsetY;

    public int GridWidth => _tiles.GetLength(0);
    public int GridHeight => _tiles.GetLength(1);

    public RegionTile this[int x, int y] => _tiles[x, y];

    public void Initialize()
    {
        _properties = GameSettings.Instance!.GameplaySettings.TerrainProperties;
        if (_properties is null) return;
        var count = new Vector2(_properties.GridSize) / _properties.TileSize;
        _tiles = new RegionTile[(int)MathF.Ceiling(count.X), (int)MathF.Ceiling(count.Y)];
        _gridOffset = _properties.TileSize * new Vector2(GridWidth - 1, GridHeight - 1) / 2;
    }

    protected override void OnStarted()
    {
        Enabled = _properties is not null && WorldManager.TryReturnWorld(out _);
        if (!Enabled) return;
        LayAll(null);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, LayAll);
    }

    protected override void OnFrame()
    {
        if (CameraController.Instance.OrNull() is { } camera) Follow(camera.CameraPosition);
    }

    /// <summary>By one piece for each quarter of the grid that the camera travels.</summary>
    public void Follow(Vector3 cameraPosition)
    {
        var x = (int)cameraPosition.X / Math.Max((int)(_gridOffset.X / 2), 1);
        var y = (int)cameraPosition.Z / Math.Max((int)(_gridOffset.Y / 2), 1);
        var (stepX, stepY) = (Math.Sign(x - _cameraOffsetX), Math.Sign(y - _cameraOffsetY));
        (_cameraOffsetX, _cameraOffsetY) = (x, y);
        if (stepX != 0 || stepY != 0) Shift(stepX, stepY);
    }

    void LayAll(GameEvent? gameEvent)
    {
        for (var x = 0; x < GridWidth; x++)
            for (var y = 0; y < GridHeight; y++) Replace(x, y);
    }

    /// <summary>The row that falls off one side comes in on the other, and only it is asked for its region.</summary>
    void Shift(int stepX, int stepY)
    {
        var before = (RegionTile[,])_tiles.Clone();
        for (var x = 0; x < GridWidth; x++)
        {
            for (var y = 0; y < GridHeight; y++)
            {
                var (fromX, fromY) = ((x + stepX + GridWidth) % GridWidth, (y + stepY + GridHeight) % GridHeight);
                var (type, piece) = _tiles[x, y] = before[fromX, fromY];
                var position = GetTileSpawnPosition(x, y);
                var hasWrapped = fromX != x + stepX || fromY != y + stepY;
                if (hasWrapped && RegionAt(position) != type) Replace(x, y);
                else piece.Place(position, piece.Transform.Rotation);
            }
        }
    }

    void Replace(int x, int y)
    {
        if (_tiles[x, y].Tile.Exists()) PrefabPool.Repool(_tiles[x, y].Tile);
        var position = GetTileSpawnPosition(x, y);
        var type = RegionAt(position);

        // Its own dice: scenery must not change the course of the game, and every anchorage should look different.
        var town = WorldManager.TownheartWorldPosition;
        var dice = new Dice(y + GridHeight * x + 7919 * (int)(town.X + town.Z));
        var prefabs = GetRegionTiles(type);
        var piece = PrefabPool.GetInstance(prefabs[dice.Range(0, prefabs.Length)], GameManager.WorldManager!.WorldParent);
        piece.Place(position, Angles.FromEuler(0, dice.Range(0, 4) * 90, 0));
        _tiles[x, y] = new(type, piece);
    }

    Vector3 GetTileSpawnPosition(int x, int y) =>
        (_properties!.TileSize * new Vector2(x + _cameraOffsetX, y + _cameraOffsetY) - _gridOffset).Vector3TopDown(0);

    static WorldRegionType RegionAt(Vector3 position) =>
        WorldManager.TryReturnRegionContainingWorldPosition(out var region, WorldManager.ReturnLocalToWorldPosition(position))
            ? region.Type
            : WorldRegionType.Rural;

    DrownedScenery[] GetRegionTiles(WorldRegionType type)
    {
        if (_prefabs.TryGetValue(type, out var known)) return known;
        var entry = _properties!.Tiles.Find(candidate => candidate.RegionType == type) ?? _properties.Tiles[0];
        if (entry.RegionType != type)
            Log.Error($"No terrain tiles found for region type \"{type}\", defaulting to \"{entry.RegionType}\".", _properties);
        return _prefabs[type] = entry.Prefabs;
    }
}
