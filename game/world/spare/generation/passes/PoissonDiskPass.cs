/*
 * Picks a random active node as parent, looks for a free spot around it and adds a node there,
 * until enough have grown, no parent is left or the cycles run out. ReturnPlaceNear draws the
 * spots and tests them against the allowed area and the list of all nodes. That list and the
 * active one belong to the run alone; generator.Nodes receives the new nodes only at the end.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Grows free nodes that keep their distance out of those that are there.</summary>
public sealed class PoissonDiskPass : TileGeneratorPass, IChecked
{
    /// <summary>Where growth starts; on an empty tile always at its middle.</summary>
    public enum SampleInitialization { ZeroNode = 0, GeneratorNodes = 1, StartPosition = 3 }

    public enum Restrictions { None = 0, Radial = 1, Rect = 2 }

    [Authored] int _sampleCount = 1;
    [Authored] int _sampleLimit = 30;
    [Authored] WeightedDistanceRange[] _weightedDistanceRanges = [];
    [Authored] SampleInitialization _sampleInitialization;

    /// <summary>Nothing grows from the new nodes, and each parent gets only so many.</summary>
    [Authored] bool _generateLeafNodes;
    [Authored] int _leafMaximum = 3;
    [Authored] Restrictions _restriction;

    /// <summary>Radial: between these distances from the tile's middle.</summary>
    [Authored] float _sampleAreaStart, _sampleAreaEnd;

    /// <summary>Rect: within the rectangle, but not within the circle.</summary>
    [Authored] Rect _sampleRect;
    [Authored] Vector2 _startAreaCenter;
    [Authored] float _startAreaRadius;

    public IEnumerable<string> FindFaults() =>
        _weightedDistanceRanges.Sum(range => range.Weight) > 0 ? [] : ["it needs a distance range with some weight"];

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        var all = ReturnInitialSamples(generator);
        var active = all.FindAll(node => !node.IsLeaf);
        GeneratedNodes.Clear();
        // Starting nodes stay active even when they find no room, so the cap on cycles is what
        // ends a run on a full area: 21 cycles for a _sampleCount of 10. Fewer nodes than asked
        // for may come out.
        for (var cycle = 0; cycle <= 2 * _sampleCount && GeneratedNodes.Count < _sampleCount && active.Count > 0; cycle++)
        {
            var parent = active.GetRandom();
            if (ReturnPlaceNear(parent, all) is { } position)
            {
                var node = new TileGeneratorNode(position, parent, _generateLeafNodes);
                GeneratedNodes.Add(node);
                all.Add(node);
                if (!_generateLeafNodes) active.Add(node);
                else if (parent.LeafCount >= _leafMaximum) active.Remove(parent);
            }
            else if (GeneratedNodes.Remove(parent))
            {
                // Remove succeeds only for a node grown in this run. Taking it back lowers the
                // count, so another can grow elsewhere; starting nodes are kept.
                parent.Dispose();
                all.Remove(parent);
                active.Remove(parent);
            }
        }
        generator.Nodes.AddRange(GeneratedNodes);
        yield break;
    }

    /// <summary>
    /// Both radial limits are exclusive: between 100 and 500, a spot at exactly 100 is refused.
    /// </summary>
    public bool ReturnIsValidPosition(Vector2 position) => _restriction switch
    {
        Restrictions.Radial => position.Length() > _sampleAreaStart && position.Length() < _sampleAreaEnd,
        Restrictions.Rect => _sampleRect.Contains(position) && !position.IsInRange(_startAreaCenter, _startAreaRadius),
        _ => true,
    };

    List<TileGeneratorNode> ReturnInitialSamples(TileGenerator generator) => _sampleInitialization switch
    {
        SampleInitialization.GeneratorNodes when generator.Nodes.Count > 0 => [.. generator.Nodes],
        SampleInitialization.StartPosition when generator.Nodes.Count > 0 => [new(generator.StartPosition)],
        _ => [new(Vector2.Zero)],
    };

    Vector2? ReturnPlaceNear(TileGeneratorNode parent, List<TileGeneratorNode> all)
    {
        var spacing = WeightedDistanceRange.Shortest(_weightedDistanceRanges);
        for (var i = 0; i < _sampleLimit; i++)
        {
            // The list holds the parent too, so a step shorter than the spacing is turned down.
            var step = WeightedDistanceRange.Draw(_weightedDistanceRanges) ?? spacing;
            var candidate = parent.Position + PoissonDiskSampler.ReturnRandomOnCircle(step);
            if (ReturnIsValidPosition(candidate) && !HasSampleInRange(all, candidate, spacing)) return candidate;
        }
        return null;
    }
}
