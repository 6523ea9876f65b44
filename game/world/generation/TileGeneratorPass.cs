using System.Collections;

namespace WrackleGame;

/// <summary>One step in filling a tile. Every tile works on copies of its own.</summary>
public abstract class TileGeneratorPass : Asset
{
    public List<TileGeneratorNode> GeneratedNodes { get; } = [];
    public List<TileGeneratorConnection> GeneratedConnections { get; } = [];

    public static bool HasSampleInRange(List<TileGeneratorNode> samples, Vector2 position, float range)
    {
        foreach (var sample in samples)
            if (sample.Position.IsInRange(position, range)) return true;
        return false;
    }

    /// <param name="generator">Whose graph it adds to.</param>
    /// <param name="dataRegion">A pass that works region by region then keeps to the one made from it.</param>
    public abstract IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null);

    public virtual void Restore(IWorldTile worldTile) { }

    public virtual bool TryReturnBounds(out Rect bounds)
    {
        bounds = default;
        return false;
    }

    protected void AddGeneratedNode(TileGeneratorNode node, TileGenerator generator)
    {
        generator.AddNode(node);
        GeneratedNodes.Add(node);
    }

    /// <summary>Once for each pair of nodes, whichever way round.</summary>
    protected void AddConnection(TileGenerator generator, TileGeneratorNode from, TileGeneratorNode to, int tier)
    {
        if (GeneratedConnections.Exists(known => known.Joins(from, to))) return;
        var connection = new TileGeneratorConnection(from, to, tier);
        GeneratedConnections.Add(connection);
        generator.Connections.Add(connection);
    }
}
