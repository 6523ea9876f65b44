namespace WrackleGame;

/// <summary>What floats in one kind of region, and how densely.</summary>
public sealed class RegionPointOfInterestSettings
{
    public sealed class PointOfInterest
    {
        [Authored] public PointOfInterestProperties PointOfInterestProperties = null!;
        [Authored] public int Count = 1;
    }

    [Authored] public WorldRegionType Region;
    [Authored] public PollutionLevels PollutionLevel;

    /// <summary>Square metres for each patch, and the range of a factor that each region draws for itself.</summary>
    [Authored] float _density;
    [Authored] RangedFloat _densityVariance = new(1, 1);

    /// <summary>Patches around each landmark.</summary>
    [Authored] public RangedFloat LandmarkRatio = new(0.5f, 1);

    /// <summary>A landmark's weight by the number of its leaves; without a curve all weigh the same.</summary>
    [Authored] Curve? _landmarkPOIChances;

    /// <summary>From the landmark. The minimum is also kept from every other node.</summary>
    [Authored] public RangedFloat LandmarkSpawnRange = new(110, 220);

    /// <summary>A cell's chance by the number of its nodes.</summary>
    [Authored] public Curve RestWrackleChances = Curve.Straight(new(0, 1), new(1, 0.03f), new(2, 0));
    [Authored] public bool UseRegionPassesCells;
    [Authored] public RegionPassCells.Settings CellSettings = new() { CountExistingNodes = true, Padding = 25 };
    [Authored] PointOfInterest[] _pointsOfInterest = [];

    readonly List<PointOfInterestProperties> _poisToDistribute = [];

    /// <summary>The patches come in shuffled batches of these.</summary>
    public IEnumerable<PointOfInterestProperties> Batch =>
        _pointsOfInterest.SelectMany(entry => Enumerable.Repeat(entry.PointOfInterestProperties, Math.Max(entry.Count, 0)));

    public void Initialize() => _poisToDistribute.Clear();

    public PointOfInterestProperties ReturnPointOfInterestProperties() => _poisToDistribute.DrawFromBag(Batch);

    public float ReturnRandomizedDensity() => _density * _densityVariance.ReturnRandom();

    public float ReturnLeafChance(TileGeneratorNode landmark)
    {
        var chance = 1f;
        _landmarkPOIChances?.TryEvaluate(landmark.LeafCount, out chance);
        return landmark.IsLeaf || !float.IsFinite(chance) ? 0 : chance;
    }
}
