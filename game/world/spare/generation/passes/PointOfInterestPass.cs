using System.Collections;

namespace WrackleGame;

/// <summary>Gives every node that is still free a patch of debris, each kind once before any comes again.</summary>
public sealed class PointOfInterestPass : TileGeneratorPass, IChecked
{
    [Authored] public PointOfInterestProperties[] PointsOfInterest = [];

    public IEnumerable<string> FindFaults() => PointsOfInterest.Length == 0 ? ["it has no patches to draw"] : [];

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        var bag = new List<PointOfInterestProperties>();
        foreach (var node in generator.Nodes.Where(node => !node.Locked))
            node.SetSpawner(new PointOfInterestSpawner(bag.DrawFromBag(PointsOfInterest), node.WorldPosition));
        yield break;
    }
}
