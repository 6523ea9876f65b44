/*
 * Hands the group's calls on to a copy of its pass, made in Initialize and let go in Uninitialize;
 * outside that span SpawnCount is 0.
 */
namespace WrackleGame;

/// <summary>Runs a <see cref="RegionPointOfInterestPass"/> within a group.</summary>
public sealed class TileGeneratorRegionPOIPass : IRegionPass
{
    [Authored] RegionPointOfInterestPass _pass = null!;
    [Authored] bool _skipStartingRegion;

    RegionPointOfInterestPass? _passInstance;

    public int SpawnCount => _passInstance?.SpawnCount ?? 0;

    public void Initialize(TileGenerator tileGenerator) => _passInstance = _pass.Copy();

    public void InitializeRegion(TileGeneratorRegion region) => _passInstance?.InitializeRegion(region);

    public void Run(RegionPassGroup regionPasses, TileGeneratorRegion region)
    {
        // A skipped town region was still prepared, so SpawnCount keeps its number.
        if (!_skipStartingRegion || !region.HoldsStart) _passInstance?.Fill(region, regionPasses);
    }

    public void Uninitialize() => _passInstance = null;
}
