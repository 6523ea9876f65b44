/*
 * Starts at the town's position and adds patches generation by generation, each a random step from
 * its parent in roughly the authored direction. It works only in a supported region that holds the
 * start. The number of trails comes from the scouting landmarks of neighbouring regions, so
 * neighbours must be linked and landmarks placed beforehand. The trails grow one after another
 * from one shared supply of patches, and their nodes go to region and generator, which keeps later
 * ones at a distance.
 */
namespace WrackleGame;

/// <summary>
/// Grows branching trails of patches from a new town across its region: one for each lookout in the regions around.
/// </summary>
public sealed class ShallowStartRegionPass : IRegionPass
{
    const int TriesPerStep = 5;

    [Authored] WorldRegionType[] _supportedRegions = [WorldRegionType.Any];
    [Authored] RangedFloat _spawnDistanceRange = new(250, 350);
    [Authored] Vector2 _spawnDirection = Vector2.UnitX;

    /// <summary>Degrees to either side.</summary>
    [Authored] float _spawnDirectionDeviationMaximum = 30;
    [Authored] float _minimumNodeDistance;

    /// <summary>In percent, for each generation; the last holds for all after it.</summary>
    [Authored] float[] _branchChances = [100, 33];

    /// <summary>The most patches of one generation.</summary>
    [Authored] int _maxBranchCount = 3;

    /// <summary>These in their order, then the randomized ones in shuffled batches.</summary>
    [Authored] PointOfInterestProperties[] _firstPointsOfInterest = [], _randomizedPointsOfInterest = [];

    readonly List<PointOfInterestProperties> _poisToDistribute = [];

    public void Initialize(TileGenerator tileGenerator)
    {
        _poisToDistribute.Clear();
        _poisToDistribute.AddRange(_firstPointsOfInterest);
    }

    public void Run(RegionPassGroup regionPasses, TileGeneratorRegion region)
    {
        if (!_supportedRegions.Accepts(region.Type) || !region.HoldsStart) return;
        for (var trails = region.NeighborScoutingLandmarkNodes.Count(); trails > 0; trails--) GeneratePath(region);
    }

    void GeneratePath(TileGeneratorRegion region)
    {
        List<Vector2> parents = [region.Generator.StartPosition];
        for (var generation = 0; parents.Count > 0; generation++)
        {
            var children = new List<Vector2>();
            // The number of picks is fixed before parents are removed. A parent that found no room
            // stays in the list and may be drawn again, at the cost of a pick.
            for (var picks = parents.Count; picks > 0 && children.Count < _maxBranchCount; picks--)
            {
                var index = Dice.Shared.Range(0, parents.Count - 1);
                var parent = parents[index];
                if (!TryAddNode(children, region, parent)) continue;
                parents.RemoveAt(index);
                // A parent that got one child may get a second. With the default values the town
                // tries for two, later parents do so at a chance of 33, and a generation stops at
                // three.
                if (children.Count < _maxBranchCount && Dice.Shared.Range(0, 100) <= _branchChances.GetValueClamped(generation))
                    TryAddNode(children, region, parent);
            }
            parents = children;
        }
    }

    /// <summary>A trail also ends where the pass has no patches left.</summary>
    bool TryAddNode(List<Vector2> children, TileGeneratorRegion region, Vector2 parent)
    {
        if (_poisToDistribute.Count == 0 && _randomizedPointsOfInterest.Length == 0) return false;
        for (var i = 0; i < TriesPerStep; i++)
        {
            var angle = Dice.Shared.Range(-_spawnDirectionDeviationMaximum, _spawnDirectionDeviationMaximum) * Angles.ToRadians;
            var direction = Vector2.Transform(_spawnDirection, Matrix3x2.CreateRotation(angle));
            var position = parent + direction * _spawnDistanceRange.ReturnRandom();
            // Containment is asked separately because ReturnIsValidPosition checks it only for a
            // VoronoiWorldRegion.
            if (!region.ReturnContainsPosition(position) || !region.ReturnIsValidPosition(position, _minimumNodeDistance))
                continue;
            // Drawn only once the position is accepted, so failed tries use up no patch.
            var node = TileGeneratorNode.WithPatch(position, GetNextPointOfInterestProperties());
            region.AddNode(node);
            region.Generator.AddNode(node);
            children.Add(position);
            return true;
        }
        return false;
    }

    PointOfInterestProperties GetNextPointOfInterestProperties()
    {
        if (_poisToDistribute.Count == 0)
        {
            _poisToDistribute.AddRange(_randomizedPointsOfInterest);
            _poisToDistribute.Shuffle();
        }
        // TryAddNode has made sure that one of the two sources holds something; on an empty list
        // this would throw.
        var next = _poisToDistribute[0];
        _poisToDistribute.RemoveAt(0);
        return next;
    }
}
