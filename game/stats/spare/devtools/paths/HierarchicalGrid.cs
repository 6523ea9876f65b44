/*
 * Chooses an even cell count, then fills Nodes with squares whose centres are measured from a
 * corner at zero.
 */
namespace WrackleGame;

/// <summary>An even number of equal square cells a side, together wider than the map's radius.</summary>
public sealed class HierarchicalGrid
{
    public HierarchicalGrid(int mapRadius, int nodeSize)
    {
        var fitting = nodeSize == 0 ? 0 : mapRadius / nodeSize;
        // Goes up to the next even number, even from an even one: radius 100 with cells of 32 fits
        // 3 and gives 4.
        var count = fitting + 2 - fitting % 2;
        Size = new(count * nodeSize);
        Nodes = new HierarchicalGridNode[count, count];
        for (var y = 0; y < count; y++)
            for (var x = 0; x < count; x++)
                Nodes[x, y] = new(new(nodeSize / 2 + x * nodeSize, nodeSize / 2 + y * nodeSize), nodeSize);
    }

    public HierarchicalGridNode[,] Nodes { get; }
    public Vector2 Size { get; }
}

public sealed class HierarchicalGridNode(Vector2 center, int size) : AxisAllignedRectangle(center, new(size))
{
    public int Size => size;
}
