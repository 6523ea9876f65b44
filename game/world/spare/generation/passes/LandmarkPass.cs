using System.Collections;

namespace WrackleGame;

/// <summary>
/// Makes landmarks of the free nodes: each kind once before any comes again, and never two alike close together.
/// </summary>
public sealed class LandmarkPass : TileGeneratorPass
{
    [Authored] LandmarkBehaviour[] _landmarkBehaviours = [];
    [Authored] float _uniqueDistance = 500;

    /// <summary>The player knows of them from the start.</summary>
    [Authored] bool _generateWithBearing;

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        var bag = new List<LandmarkBehaviour>();
        var placed = new List<(Vector2 Position, LandmarkBehaviour Kind)>();
        foreach (var node in generator.Nodes.Where(node => !node.Locked))
        {
            if (bag.Count == 0) bag.AddRange(_landmarkBehaviours);
            var near = placed.Where(other => other.Position.IsInRange(node.Position, _uniqueDistance))
                .Select(other => other.Kind);
            if (!bag.FindAll(kind => !near.Contains(kind)).TryGetRandom(out var chosen))
            {
                Log.Info("No possible landmark in landmarksToDistribute, no landmark will be added to the world for this node.");
                continue;
            }
            bag.Remove(chosen);
            placed.Add((node.Position, chosen));
            node.SetSpawner(new LandmarkSpawner(chosen, node.WorldPosition, _generateWithBearing));
        }
        yield break;
    }
}
