/*
 * Builds a Voronoi diagram over the tile's middle and the generator's nodes, and connects
 * neighbouring sites breadth first from the middle. It then cuts each connection into equal steps
 * and tries to put a node near each inner one. The connections have to be made first, as the
 * second half reads them from GeneratedConnections.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Links neighbouring nodes outwards from the tile's middle, and strews free nodes along the longer links.</summary>
public sealed class LandmarkConnectionPass : TileGeneratorPass
{
    [Authored] Rect _bounds;
    [Authored, Limit(1)] float _spawnInterval = 500;

    /// <summary>How far a node may stray along its link, and across it.</summary>
    [Authored] float _spawnDirectionRange = 250, _spawnWidthRange = 500;
    [Authored] int _spawnSampleLimit = 10;
    [Authored] int _minimumClearDistance = 300;

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        GenerateConnections(generator);
        GeneratedNodes.Clear();
        foreach (var link in GeneratedConnections)
        {
            // A link of 1700 at an interval of 500 gives 3 steps, so nodes near one and two thirds
            // of the way; below 1000 there is no inner step and no node.
            var steps = Numbers.FloorToInt(link.Distance / _spawnInterval);
            for (var step = 1; step < steps; step++)
                GenerateNode(generator, link.From.Position + link.Vector * step / steps, link.Direction);
        }
        yield break;
    }

    void GenerateConnections(TileGenerator generator)
    {
        List<TileGeneratorNode> nodes = [new(Vector2.Zero), .. generator.Nodes];
        var sites = Voronoi.Generate([.. nodes.Select(node => node.Position)], Rect.Between(_bounds.Min, _bounds.Max)).Sites;
        // Pairs by index, so the sites must come in the order of the nodes, the middle first.
        var nodeAt = sites.Zip(nodes).ToDictionary();
        HashSet<VoronoiSite> reached = [sites[0]];
        var frontier = new Queue<(VoronoiSite Site, int Tier)>([(sites[0], 0)]);
        while (frontier.TryDequeue(out var from))
        {
            foreach (var neighbor in from.Site.Neighbors)
            {
                // Comes before the reached check, so that two nodes already reached are linked as
                // well.
                AddConnection(generator, nodeAt[from.Site], nodeAt[neighbor], from.Tier);
                if (reached.Add(neighbor)) frontier.Enqueue((neighbor, from.Tier + 1));
            }
        }
    }

    void GenerateNode(TileGenerator generator, Vector2 position, Vector2 direction)
    {
        // If every try lands too close to another node, this step goes without one.
        for (var i = 0; i < _spawnSampleLimit; i++)
        {
            var along = direction * Dice.Shared.Range(-_spawnDirectionRange, _spawnDirectionRange);
            var across = new Vector2(-direction.Y, direction.X) * Dice.Shared.Range(-_spawnWidthRange, _spawnWidthRange);
            if (HasSampleInRange(generator.Nodes, position + along + across, _minimumClearDistance)) continue;
            AddGeneratedNode(new(position + along + across), generator);
            return;
        }
    }
}
