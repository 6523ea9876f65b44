namespace WrackleGame;

/// <summary>The row of tiles and the town's pose in a save. A loaded row begins at the origin again.</summary>
[Serializable]
public sealed class GameWorldPersistentData : PersistentReference<World>
{
    const float ResetSearchInterval = 50;

    readonly WorldTilePersistentData[] _tiles;
    readonly Vector3 _townheartPosition;
    readonly Quaternion _townheartRotation;
    readonly int _tilePropertiesIndex;
    readonly int _salvagedItemCount;
    readonly float _firstTileOffsetX, _startX;
    readonly WorldMap.VoyagePersistentData? _voyage;

    public GameWorldPersistentData(World world) : base(world)
    {
        if (world.Tiles.Count == 0)
            throw new PersistenceException("Unable to serialized world because there are no WorldTiles to serialize");
        var origin = world.Tiles[0].WorldPosition;
        _tilePropertiesIndex = world.TileProperties.GetPersistentIndex();
        _salvagedItemCount = world.SalvagedItemCount;
        _firstTileOffsetX = world.FirstTileOffsetX + origin.X;
        _startX = world.StartX;
        _tiles = [.. world.Tiles.Select(tile => new WorldTilePersistentData(tile))];
        _townheartPosition = world.TownheartWorldPosition - origin;
        _townheartRotation = world.TownheartRotation;
        _voyage = WorldMapManager.WorldMap?.ReturnVoyagePersistentData();
    }

    public void PopulateReferences()
    {
        foreach (var tile in _tiles) tile.PopulateReferences();
    }

    public override void Restore()
    {
        if (_tiles.Length == 0) throw new PersistenceException("The save's world has no tiles");
        if (!PersistenceManager.TryReturnPropertiesReference(_tilePropertiesIndex, out TileProperties? properties))
            properties = GameSettings.Instance!.WorldSettings.DefaultTileProperties;
        Instance = new(properties, _salvagedItemCount, _firstTileOffsetX) { StartX = _startX };
        base.Restore();
        GameManager.WorldManager!.SetWorld(Instance);
        foreach (var tile in _tiles) Instance.RestoreTile(tile.Restore(Instance));
    }

    /// <summary>Puts the town back, which brings what lies around it into the scene.</summary>
    public void RepositionLandmarks()
    {
        var world = Instance!;
        if (world.RepositionTownheart(_townheartPosition, _townheartRotation, 0)) return;
        var wasReset = world.Tiles.Reverse().Any(tile =>
            tile.TryReturnTownheartResetPosition(out var position, ResetSearchInterval)
            && world.RepositionTownheart(position, Quaternion.Identity, 0));
        Log.Error("An out of bounds position was persisted for the town, the town position "
            + (wasReset ? "was reset." : "could not be reset!"));
    }

    public void RestoreReferences()
    {
        foreach (var tile in _tiles) tile.RestoreReferences();
        if (_voyage is not null) GameManager.WorldManager!.Arrive(_voyage);
    }
}
