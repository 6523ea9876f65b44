namespace WrackleGame;

/// <summary>The drowned ground around the town: a grid of pieces, and which pieces lie under each kind of region.</summary>
public sealed class TerrainProperties : Asset, IChecked
{
    public sealed class RegionTiles
    {
        [Authored] public WorldRegionType RegionType;

        /// <summary>One that is listed twice comes twice as often.</summary>
        [Authored] public DrownedScenery[] Prefabs = [];
    }

    [Authored, Limit(4)] float _tileWidth = 50, _tileLength = 50;

    /// <summary>The side of the square that is covered.</summary>
    [Authored] float _gridSize = 800;
    [Authored] List<RegionTiles> _regionTiles = [];

    public Vector2 TileSize => new(_tileWidth, _tileLength);
    public float GridSize => _gridSize;
    public IReadOnlyList<RegionTiles> Tiles => _regionTiles;

    public IEnumerable<string> FindFaults() =>
        _regionTiles.Count == 0 || _regionTiles.Exists(entry => entry.Prefabs.Length == 0)
            ? ["Tiles are improperly setup in TerrainProperties."]
            : [];
}
