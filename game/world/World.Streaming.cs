using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Tiles join the row ahead of the town and leave it far behind.
public sealed partial class World
{
    const float SpawningRangeWithoutMap = 1500;

    /// <summary>Still being generated. There is more than one only while a forced tile overtakes a streamed one.</summary>
    readonly List<WorldTile> _pendingTiles = [];
    IWorldTileProvider? _tileProvider;
    bool _toldRowIsFull;

    public int PendingTileCount => _pendingTiles.Count;

    public bool HasPendingTile => PendingTileCount > 0;

    /// <summary>The story's choice of tiles; where it has none, the fallback of the tile properties steps in.</summary>
    public void SetWorldTileProvider(IWorldTileProvider tileProvider) => _tileProvider = tileProvider;

    public void ClearWorldTileProvider() => _tileProvider = null;

    /// <summary>The map calls it after every frame.</summary>
    public void UpdateTiles(Vector2 townheartMapPosition)
    {
        if (HasEndTile) return;
        TownheartMapPosition = townheartMapPosition;
        if (!HasPendingTile && TryGetNextWorldTile(out var tile, townheartMapPosition)) AddNextTile(tile, synchronous: false);
    }

    /// <summary>A tile that is still to be generated, when the town is near enough to the row's end to need one.</summary>
    public bool TryGetNextWorldTile([NotNullWhen(true)] out WorldTile? nextWorldTile, Vector2 townheartPosition)
    {
        var range = WorldMapManager.ReturnTileSpawningRange(SpawningRangeWithoutMap);
        var isNeeded = _tiles.Count == 0 || _tiles[^1].WorldBounds.Max.X - townheartPosition.X < range;
        nextWorldTile = isNeeded && CanAddNextTile() ? GetNextWorldTile(null) : null;
        return nextWorldTile is not null;
    }

    public bool CanAddNextTile()
    {
        if (HasEndTile) return false;
        var maximum = TileProperties.MaximumActiveTileCount;
        var isFull = _tiles.Count >= maximum;
        if (isFull && !_toldRowIsFull)
            Log.Info($"Unable to add next tile, the maximum active tile count ({maximum}) would be surpassed.");
        _toldRowIsFull = isFull;
        return !isFull && !TryReturnWorldTileSpawningBlocker(out _);
    }

    public WorldTile? GetNextWorldTile(ILandmarkPicker? landmarkPicker) =>
        _tileProvider?.GetNextWorldTile(this, landmarkPicker)
        ?? TileProperties.FallbackWorldTileProvider?.GetNextWorldTile(this, landmarkPicker);

    public void AddNextTile(WorldTile nextTile, bool synchronous)
    {
        if (!CanAddNextTile()) return;
        _pendingTiles.Add(nextTile);
        nextTile.OnInitialized.Add(OnNextTileInitialized);
        nextTile.OnGivenUp.Add(OnNextTileGivenUp);
        nextTile.Initialize(synchronous);
    }

    /// <summary>Adds a tile at once, for a landmark that has no place in the row as it is.</summary>
    public bool TryForceNextTile(ILandmarkPicker landmarkPicker)
    {
        if (!CanAddNextTile()) return false;
        if (!landmarkPicker.TryGetNextWorldTile(out var tile, this)) tile = GetNextWorldTile(landmarkPicker);
        if (tile is null)
        {
            Log.Info("Unable to force new WorldTile!");
            return false;
        }
        AddNextTile(tile, synchronous: true);
        return _tiles.Contains(tile);
    }

    /// <summary>
    /// Drops the westmost tile when the row is longer than it should be and the town is past its first two. The end tile drops
    /// none: the town may lie far from it, with time to finish what it still has to do in the west.
    /// </summary>
    public void PruneWorldTiles()
    {
        if (HasEndTile || _tiles.Count <= TileProperties.PreferredActiveTileCount) return;
        if (_tiles.Take(2).Any(tile => tile.WorldBounds.Contains(TownheartMapPosition))) return;
        var oldest = _tiles[0];
        if (!WorldManager.CanPruneWorldTile(oldest)) return;
        oldest.Dispose();
        _tiles.RemoveAt(0);
        _tiles[0].ForgetAntecede();
        MapEvent.DispatchWorldTileRemovedEvent(oldest);
    }

    public bool TryReturnWorldTileSpawningBlocker([NotNullWhen(true)] out WorldTileSpawningBlocker? blocker)
    {
        blocker = _tiles.Count == 0 ? null : WorldManager.SpawningBlockers.Find(active => active.BlocksSpawning(_tiles[^1]));
        return blocker is not null;
    }

    void OnNextTileInitialized(WorldTile tile)
    {
        // It was made for a row that is gone, or the end tile has overtaken it.
        if (!_pendingTiles.Remove(tile) || HasEndTile)
        {
            tile.Dispose();
            return;
        }
        Append(tile);
        MapEvent.DispatchWorldTiledAddedEvent(tile);
        if (IsSceneUpToDate) tile.RepositionTownheart(TownheartWorldPosition, TownheartRotation, hasSailed: true);
        FinalUpdate.RegisterOneShot(PruneWorldTiles);
    }

    void OnNextTileGivenUp(WorldTile tile) => _pendingTiles.Remove(tile);
}
