using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The playing field: a row of tiles from west to east, and the town's pose in it. The scene stays centred on the town; the row
/// has coordinates of its own.
/// </summary>
public sealed partial class World : IPersistentReference
{
    readonly List<WorldTile> _tiles = [];
    bool _isTownheartPlaced;

    public World(TileProperties tileProperties, int salvagedItemCount = 0, float firstTileOffsetX = 0)
    {
        (TileProperties, SalvagedItemCount, FirstTileOffsetX) = (tileProperties, salvagedItemCount, firstTileOffsetX);
        GameEventDispatcher.AddListener(GameEventType.TownheartMove, OnTownheartMove);
    }

    public int PersistentIndex { get; set; } = -1;

    /// <summary>The westmost first.</summary>
    public IReadOnlyList<WorldTile> Tiles => _tiles;
    public TileProperties TileProperties { get; set; }
    public Vector3 TownheartWorldPosition { get; private set; }
    public Quaternion TownheartRotation { get; private set; } = Quaternion.Identity;

    /// <summary>While the map is open the town sails there alone; the scene follows when it closes.</summary>
    public Vector2 TownheartMapPosition { get; private set; }

    /// <summary>The farthest east that the town has been.</summary>
    public float TownheartMaxX { get; private set; }
    public int SalvagedItemCount { get; private set; }

    /// <summary>A loaded row begins at the origin again: this is how far all loads together have shifted it.</summary>
    public float FirstTileOffsetX { get; private set; }

    /// <summary>Where the voyage began, in the coordinates of the new game.</summary>
    public float StartX { get; set; }

    /// <summary>Metres east of where the voyage began, however often saves have shifted the row.</summary>
    public float DistanceEast => ReturnDistanceEast(TownheartWorldPosition);

    /// <summary>From then on the row grows no more.</summary>
    public bool HasEndTile { get; private set; }

    public float ReturnDistanceEast(Vector3 position) => position.X + FirstTileOffsetX - StartX;

    public void OnDestroy() => GameEventDispatcher.RemoveListener(GameEventType.TownheartMove, OnTownheartMove);

    /// <summary>Makes the start tile in one call, and puts the town on it.</summary>
    public WorldTile Spawn()
    {
        var tile = new WorldTile(TileProperties.TileGenerator, TileProperties.ReturnStartSubTileGenerator(), startingTile: true);
        CoroutineRunner.RunCoroutine(tile.InitializeAsync());
        foreach (var landmark in tile.Landmarks) landmark.OnWorldTileInitialized();
        _tiles.Clear();
        Append(tile);
        StartX = tile.StartPosition.X;
        RepositionTownheart(tile.StartPosition, TownheartRotation, 0);
        return tile;
    }

    /// <summary>Leaves this row for the start tile of another world; false when it is this world.</summary>
    public bool UpdateTileProperties(TileProperties tileProperties)
    {
        if (tileProperties == TileProperties) return false;
        TileProperties = tileProperties;
        BeginAnew();
        return true;
    }

    /// <summary>Leaves this row for a new start tile.</summary>
    public void BeginAnew()
    {
        foreach (var tile in _tiles.Concat(_pendingTiles)) tile.Dispose();
        _pendingTiles.Clear();
        (TownheartWorldPosition, TownheartRotation) = (Vector3.Zero, Quaternion.Identity);
        (HasEndTile, _isTownheartPlaced, FirstTileOffsetX) = (false, false, 0);
        Spawn();
    }

    /// <summary>Appends a tile from a save, without telling anybody.</summary>
    public void RestoreTile(WorldTile tile) => Append(tile);

    /// <summary>Lays everything out around the town's new place; false when that lies outside the row.</summary>
    public bool RepositionTownheart(Vector3 toPosition, Quaternion toRotation, float distance)
    {
        if (!IsPositionInWorldBounds(toPosition))
        {
            Log.Error($"Unable to move townheart to position {toPosition}. It is outside the world bounds.");
            return false;
        }
        var (fromPosition, fromRotation) = (TownheartWorldPosition, TownheartRotation);
        (TownheartWorldPosition, TownheartRotation) = (toPosition, toRotation);
        TownheartMaxX = _isTownheartPlaced ? Math.Max(TownheartMaxX, toPosition.X) : toPosition.X;
        foreach (var tile in _tiles) tile.RepositionTownheart(toPosition, toRotation, hasSailed: _isTownheartPlaced);

        // A row that is being loaded keeps all its tiles: records still refer to them.
        if (_isTownheartPlaced) PruneWorldTiles();
        else TownheartMapPosition = toPosition.Vector2TopDown();
        _isTownheartPlaced = true;
        MovementEvent.DispatchTownheartMoved(fromPosition, toPosition, fromRotation, toRotation, distance);
        return true;
    }

    public void OnItemSalvaged(Item? item) => SalvagedItemCount++;

    /// <summary>From west to east only: to the north and south the map's own border holds the town.</summary>
    public bool IsPositionInWorldBounds(Vector3 position) =>
        _tiles.Count > 0 && position.X >= _tiles[0].WorldBounds.X && position.X <= _tiles[^1].WorldBounds.Max.X;

    public bool ReturnIsProcedural() => _tiles is [{ Regions.Count: 0 }];

    public bool TryReturnTileContainingPosition([NotNullWhen(true)] out WorldTile? tile, Vector2 position) =>
        (tile = _tiles.Find(candidate => candidate.WorldBounds.Contains(position))) is not null;

    public bool TryReturnTileContainingPositionX([NotNullWhen(true)] out WorldTile? tile, float positionX) =>
        (tile = _tiles.Find(other => positionX >= other.WorldBounds.X && positionX < other.WorldBounds.Max.X)) is not null;

    public bool TryReturnRegionContainingPosition([NotNullWhen(true)] out IWorldRegion? region, Vector2 worldPosition)
    {
        foreach (var tile in _tiles)
            if (tile.TryReturnRegionContainingPosition(out region, worldPosition)) return true;
        region = null;
        return false;
    }

    /// <summary>How saves name a landmark place. False once its tile has left the row.</summary>
    public bool TryReturnLandmarkSpawner([NotNullWhen(true)] out LandmarkSpawner? spawner, int tileIndex, int spawnerIndex)
    {
        spawner = _tiles.Find(tile => tile.Index == tileIndex)?.Landmarks.GetValueOrNull(spawnerIndex);
        return spawner is not null;
    }

    void Append(WorldTile tile)
    {
        tile.SetAntecede(_tiles.LastOrDefault());
        tile.Activate();
        _tiles.Add(tile);
        HasEndTile |= tile.IsEndTile;
    }

    void OnTownheartMove(GameEvent? gameEvent)
    {
        if (gameEvent is MovementEvent move) RepositionTownheart(move.PositionTo, move.RotationTo, move.Distance);
    }
}
