using System.Collections;

namespace WrackleGame;

/// <summary>Something that is done to one region at a time.</summary>
public interface IRegionPass
{
    /// <summary>How many nodes it wants in the region that it was last prepared for.</summary>
    int SpawnCount => 0;

    void Initialize(TileGenerator tileGenerator);

    void InitializeRegion(TileGeneratorRegion region) { }

    void Run(RegionPassGroup regionPasses, TileGeneratorRegion region);

    void Uninitialize() { }
}

/// <summary>
/// Runs its passes over the regions, one region a frame and the town's first, with a grid of cells that they share.
/// </summary>
public sealed class RegionPassGroup : TileGeneratorPass
{
    public enum CellSizeMethod { Manual = 0, LongestSideCount = 1, ShortestSideCount = 2 }

    [Authored] WorldRegionType[] _regions = [];
    [Authored] IRegionPass[] _passes = [];
    [Authored] RegionPassCells.Settings _cellSettings = new();
    [Authored] CellSizeMethod _cellSizeMethod;
    [Authored] Vector2 _cellSize;
    [Authored] int _cellCount;

    TileGeneratorRegion? _region;
    RegionPassCells? _cells;

    /// <summary>Over the region that is being worked on; laid when a pass first asks.</summary>
    public RegionPassCells Cells => _cells ??= new(_cellSettings, _region!, GetCellSize(_region!));

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        foreach (var pass in _passes) pass.Initialize(generator);
        try
        {
            foreach (var region in generator.ReturnRegions(dataRegion).OrderBy(region => !region.HoldsStart))
            {
                if (_regions.Accepts(region.Type)) Run(region);
                if (dataRegion is null && !region.HoldsStart) yield return null;
            }
        }
        finally
        {
            foreach (var pass in _passes) pass.Uninitialize();
        }
    }

    public Vector2 GetCellSize(IRegion region) => _cellSizeMethod switch
    {
        CellSizeMethod.LongestSideCount => new(Math.Max(region.Bounds.Width, region.Bounds.Height) / _cellCount),
        CellSizeMethod.ShortestSideCount => new(Math.Min(region.Bounds.Width, region.Bounds.Height) / _cellCount),
        _ => _cellSize,
    };

    void Run(TileGeneratorRegion region)
    {
        _region = region;
        foreach (var pass in _passes) pass.InitializeRegion(region);
        if (region.Generator.IsStartingTile)
            Log.Info($"Wrackle: POI region {region.Type}, bounds={region.Bounds.Min} to {region.Bounds.Max}, "
                + $"grid cell={GetCellSize(region)}, requested={_passes.Sum(pass => pass.SpawnCount)}");
        foreach (var pass in _passes) pass.Run(this, region);
        (_region, _cells) = (null, null);
    }
}
