namespace WrackleGame;

/// <summary>What one search knows of one node. The record with the lowest estimate stands at the top of the open heap.</summary>
public abstract class PathfindingNodeData : IHeapItem<PathfindingNodeData>
{
    public PathfindingNode Node { get; private set; } = null!;

    /// <summary>As it was when the search met the node.</summary>
    public Vector3 RootPosition { get; private set; }

    /// <summary>The record it was reached from; none for the start.</summary>
    public PathfindingNodeData? Parent { get; set; }

    /// <summary>The cost from the start.</summary>
    public float GCost { get; private set; }

    /// <summary>The estimated cost to the target.</summary>
    public float HCost { get; private set; }

    public float FCost { get; private set; }

    public void SetGCost(float gCost) => SetFCost(gCost, HCost);

    public void SetFCost(float gCost, float hCost) => (GCost, HCost, FCost) = (gCost, hCost, gCost + hCost);

    /// <summary>Costs that differ by less than 1 count as equal.</summary>
    public sealed override int CompareTo(PathfindingNodeData other) =>
        (int)(FCost != other.FCost ? other.FCost - FCost : other.HCost - HCost);

    /// <summary>The cost from the start when coming from the given record.</summary>
    public abstract float ReturnGCost(PathfindingNodeData antecede, INavigator navigator);

    public abstract float ReturnHCost(PathfindingNode target, INavigator navigator);

    internal void Take(PathfindingNode node) => (Node, RootPosition) = (node, node.RootPosition);

    /// <summary>Takes the search's bits off the node and forgets it.</summary>
    internal void Clear(PathfindingFlags flags)
    {
        Node.ClearFlags(flags);
        (Node, Parent, HeapIndex) = (null!, null, 0);
        SetFCost(0, 0);
    }
}

/// <summary>The costs of the water: ten a cell, fourteen across a corner.</summary>
public sealed class GridNodeData : PathfindingNodeData
{
    const int StraightCost = 10, DiagonalCost = 14;

    public override float ReturnGCost(PathfindingNodeData antecede, INavigator navigator)
    {
        var from = antecede.RootPosition;
        var isStraight = from.X == RootPosition.X || from.Z == RootPosition.Z;
        var (step, transition) = antecede is GridNodeData
            ? (isStraight ? StraightCost : DiagonalCost, 0)
            : ((int)from.DistanceToSquared(RootPosition.Leveled()), navigator.TransitionCost);
        var squeeze = ((GridNode)Node).ReturnClearancePenalty(navigator);
        return antecede.GCost + transition + (step + squeeze) * ReturnPenalty(navigator);
    }

    public override float ReturnHCost(PathfindingNode target, INavigator navigator)
    {
        var way = Vector2.Abs(target.RootPosition2D - RootPosition.Vector2TopDown());
        var steps = MathF.Min(way.X, way.Y) * DiagonalCost + MathF.Abs(way.X - way.Y) * StraightCost;
        return (int)(ReturnPenalty(navigator) * steps);
    }

    static float ReturnPenalty(INavigator navigator) => navigator.ReturnTerrainPenalty(Navigator.TerrainType.WaterSurface);
}

/// <summary>The costs of the decks: one a unit, so that walking round beats swimming across.</summary>
public sealed class HierarchicalNodeData : PathfindingNodeData
{
    public override float ReturnGCost(PathfindingNodeData antecede, INavigator navigator) =>
        antecede.GCost + ReturnCostTo(antecede.RootPosition, navigator) + Node.Penalty;

    public override float ReturnHCost(PathfindingNode target, INavigator navigator) =>
        ReturnCostTo(target.RootPosition, navigator);

    float ReturnCostTo(Vector3 position, INavigator navigator) =>
        Vector3.Distance(RootPosition, position) * navigator.ReturnTerrainPenalty(Navigator.TerrainType.Construction);
}
