/*
 * Turns a region's surface into a number of patches, places a share of them around its landmarks
 * and spreads the rest through a grid of cells. InitializeRegion picks the settings and the count,
 * and Fill then uses them; they hold for one region at a time, so the two must be called in turn.
 * Run does both for the regions itself, whereas a RegionPassGroup goes through
 * TileGeneratorRegionPOIPass and can lend its own cells.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Fills each region with patches of debris: some around its landmarks, the rest evenly.</summary>
public sealed class RegionPointOfInterestPass : TileGeneratorPass, IChecked
{
    const int TriesPerLandmark = 10;

    [Authored] RegionPointOfInterestSettings[] _regionSettings = [];

    RegionPointOfInterestSettings? _activeSettings;
    float _density;

    /// <summary>How many patches the region should get that it was last prepared for.</summary>
    public int SpawnCount { get; private set; }

    public IEnumerable<string> FindFaults() =>
        _regionSettings.Where(settings => !settings.Batch.Any()).Select(settings => $"{settings.Region} has no patches to draw");

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        foreach (var region in generator.ReturnRegions(dataRegion))
            if (InitializeRegion(region)) Fill(region);
        yield break;
    }

    /// <summary>False when the region gets nothing.</summary>
    public bool InitializeRegion(TileGeneratorRegion region)
    {
        (_activeSettings, SpawnCount) = (null, 0);
        if (ReturnRegionSettings(region) is not { } settings) return false;
        settings.Initialize();
        _density = settings.ReturnRandomizedDensity();
        // Dividing by a density of zero gives infinity or NaN, not an exception, and the check
        // below turns both away. A surface of 1,000,000 at a density of 40,000 gives 25 patches.
        var count = region.ReturnSurface() / _density;
        if (_density <= 0 || count is not (>= 0 and < int.MaxValue)) return false;
        (_activeSettings, SpawnCount) = (settings, Numbers.RoundToInt(count));
        return true;
    }

    /// <summary>
    /// Of the region's type, those for the lowest pollution that reaches its own; failing that, for the highest.
    /// </summary>
    public RegionPointOfInterestSettings? ReturnRegionSettings(IRegion region)
    {
        var fitting = _regionSettings.Where(settings => settings.Region == region.Type)
            .OrderBy(settings => settings.PollutionLevel).ToList();
        // The list ascends, so the first match is the lowest level that suffices: with settings
        // for levels 1 and 3, a region at 2 takes those for 3, and so does one at 4, through the
        // fallback.
        return fitting.Find(settings => settings.PollutionLevel >= region.PollutionLevel) ?? fitting.LastOrDefault();
    }

    public void Fill(TileGeneratorRegion region, RegionPassGroup? group = null)
    {
        if (_activeSettings is not { } settings) return;
        var share = Math.Min(Numbers.RoundToInt(settings.LandmarkRatio.ReturnRandom() * region.Landmarks.Count), SpawnCount);
        // Patches that found no room near landmarks go to the rest: of 25 with a share of 6, of
        // which 4 were placed, 21 are left for the cells.
        var rest = SpawnCount - DistributeLandmarkWrackle(settings, region, share);

        var cells = settings.UseRegionPassesCells && group is not null ? group.Cells : GetPassCells(settings, region);
        cells.SetSpawnChanceCurve(settings.RestWrackleChances);
        cells.DistributeNodes(region.Generator, rest, position => GenerateNode(settings, region, position));
    }

    RegionPassCells GetPassCells(RegionPointOfInterestSettings settings, TileGeneratorRegion region)
    {
        // A cell has the area of one patch, so a density of 40,000 gives cells 200 wide.
        var cells = new RegionPassCells(settings.CellSettings, region, new(MathF.Sqrt(_density)));
        if (settings.CellSettings.CountExistingNodes) cells.CountExistingNodes(region);
        return cells;
    }

    int DistributeLandmarkWrackle(RegionPointOfInterestSettings settings, TileGeneratorRegion region, int count)
    {
        var candidates = region.Landmarks.FindAll(landmark => settings.ReturnLeafChance(landmark) > 0);
        var placed = 0;
        while (placed < count && candidates.Count > 0)
        {
            var landmark = WeightedDraw.Pick(candidates, settings.ReturnLeafChance);
            // A landmark that had room stays a candidate and may be drawn again.
            if (TryGenerateNodeNear(settings, region, landmark)) placed++;
            else candidates.Remove(landmark);
        }
        return placed;
    }

    bool TryGenerateNodeNear(RegionPointOfInterestSettings settings, TileGeneratorRegion region, TileGeneratorNode landmark)
    {
        for (var i = 0; i < TriesPerLandmark; i++)
        {
            var position = landmark.Position
                + PoissonDiskSampler.ReturnRandomOnCircle(settings.LandmarkSpawnRange.ReturnRandom());
            if (!region.ReturnIsValidPosition(position, settings.LandmarkSpawnRange.Minimum)) continue;
            GenerateNode(settings, region, position);
            return true;
        }
        return false;
    }

    void GenerateNode(RegionPointOfInterestSettings settings, TileGeneratorRegion region, Vector2 position)
    {
        var node = TileGeneratorNode.WithPatch(position, settings.ReturnPointOfInterestProperties());
        // The region needs the node for its own distance test and the generator for the tile-wide
        // one, so it goes to both.
        region.AddNode(node);
        AddGeneratedNode(node, region.Generator);
    }
}
