using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A scenario's choice of the next tile: a hand-picked one when its turn has come, else one from its providers.
/// </summary>
public sealed class ScenarioWorldTileProvider : IWorldTileProvider
{
    /// <param name="Index">The place in the row for which it is meant.</param>
    public sealed record QueuedWorldTile(TileGeneratorBase Worldtile, int Index);

    [Serializable]
    public readonly struct QueuedWorldTilePersistentData(QueuedWorldTile queued)
    {
        public readonly int WorldTileIndex = queued.Worldtile.GetPersistentIndex();
        public readonly int Index = queued.Index;
    }

    [Authored] TileGeneratorBase[] _startTiles = [];

    /// <summary>The first that gives a tile wins.</summary>
    [Authored] ScenarioTileProvider[] _tileProviders = [];

    /// <summary>Ascending, and no place twice.</summary>
    readonly List<QueuedWorldTile> _queuedWorldTiles = [];

    /// <summary>A tile takes some frames to join the row; a save in between must still hold it.</summary>
    readonly List<QueuedWorldTile> _handedOut = [];

    public IReadOnlyList<QueuedWorldTile> QueuedWorldTiles => _queuedWorldTiles;

    /// <summary>Tiles that are still being generated have their places already.</summary>
    static int LastTileIndex => WorldManager.ReturnLastTileIndex() + (GameManager.WorldManager?.World?.PendingTileCount ?? 0);

    public void QueueStartTiles()
    {
        foreach (var tile in _startTiles) QueueWorldTile(tile, 1, 0);
    }

    /// <summary>Where the wanted place is taken, it gets the next free one.</summary>
    public void QueueWorldTile(TileGeneratorBase worldTile, int indexOffset, int minimumIndex)
    {
        var index = Math.Max(minimumIndex, LastTileIndex + indexOffset);
        var position = 0;
        for (; position < _queuedWorldTiles.Count && _queuedWorldTiles[position].Index <= index; position++)
            if (_queuedWorldTiles[position].Index == index) index++;
        _queuedWorldTiles.Insert(position, new(worldTile, index));
    }

    public WorldTile? GetNextWorldTile(World world, ILandmarkPicker? landmarkPicker = null)
    {
        if (TryDequeueWorldTile(LastTileIndex + 1, out var queued)) return new(world.TileProperties.TileGenerator, queued);
        foreach (var provider in _tileProviders)
            if (provider.TryGetWorldTile(out var tile, world, landmarkPicker)) return tile;
        // Without providers the scenario leaves the choice to the world on purpose.
        if (_tileProviders.Length > 0) Log.Error("Active scenario was unable to generate next WorldTile.");
        return null;
    }

    public QueuedWorldTilePersistentData[]? GetPersistentData()
    {
        var waiting = _handedOut.Where(tile => tile.Index > WorldManager.ReturnLastTileIndex())
            .Concat(_queuedWorldTiles).ToList();
        return waiting.Count == 0 ? null : [.. waiting.Select(tile => new QueuedWorldTilePersistentData(tile))];
    }

    public void Restore(QueuedWorldTilePersistentData[]? queuedWorldTiles)
    {
        foreach (var saved in queuedWorldTiles ?? [])
        {
            if (PersistenceManager.TryReturnPropertiesReference<TileGeneratorBase>(saved.WorldTileIndex, out var tile))
                _queuedWorldTiles.Add(new(tile, saved.Index));
            else Log.Error("Unable to restore QueuedWorldTile!");
        }
    }

    bool TryDequeueWorldTile(int next, [NotNullWhen(true)] out TileGeneratorBase? tile)
    {
        tile = null;
        if (_queuedWorldTiles is not [var first, ..] || first.Index > next) return false;
        // It happens when a quest has put a tile of its own into the row.
        if (first.Index < next)
            Log.Info("Encountered queued world tile with index that is lower than the index of the last active world tile... "
                + "whoops?!");
        _queuedWorldTiles.RemoveAt(0);
        _handedOut.Add(first);
        tile = first.Worldtile;
        return true;
    }
}
