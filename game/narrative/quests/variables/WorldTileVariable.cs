namespace WrackleGame;

/// <summary>A tile of a provider. If the world has none of them, reading it adds one to the row.</summary>
public sealed class WorldTileVariable : QuestVariableBase
{
    [Authored] WorldTileProviderBase _tileProvider = null!;

    WorldTile? _worldTile;

    public override QuestVariableType Type => QuestVariableType.WorldTile;

    public override bool Validate() => _worldTile?.IsActive ?? true;

    public override T? Get<T>() where T : class => (_worldTile ??= GetWorldTile()) as T;

    WorldTile? GetWorldTile()
    {
        if (!WorldManager.TryReturnWorld(out var world)) return null;
        if (world.Tiles.FirstOrDefault(_tileProvider.Contains) is { } known) return known;
        if (_tileProvider.TryGetNextWorldTile(out var tile, world)) world.AddNextTile(tile, synchronous: true);
        // A row that is full takes none now; the next read tries again.
        return world.Tiles.Contains(tile) ? tile : null;
    }
}
