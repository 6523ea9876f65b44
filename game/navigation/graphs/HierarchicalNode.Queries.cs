using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Finding a node among this one and those below it.
public sealed partial class HierarchicalNode
{
    /// <summary>A new place must lie a little inside the range, so that waves can't part it from its neighbour.</summary>
    public const float SafeRangeShare = 0.95f;

    List<HierarchicalNode>? _allChildren, _leafChildren;

    /// <summary>This node and all below it, depth first, or only the leaves among them.</summary>
    public IReadOnlyList<HierarchicalNode> ReturnAllChildren(bool onlyLeaves) => Descendants(onlyLeaves);

    /// <summary>The node nearest to the target among those that the navigator could use.</summary>
    public HierarchicalNode? ReturnNode(
        Target target, Navigator? navigator, bool onlyUnblocked, bool leaf, int maximumDepth, bool onlyInRange)
    {
        if (!_navMesh.TypesMatch(target.TargetGraphType)) return null;
        var position = target.Position;
        HierarchicalNode? best = null;
        var nearest = float.MaxValue;
        foreach (var candidate in Descendants(leaf)) Consider(candidate);
        Consider(this);
        return best;

        void Consider(HierarchicalNode node)
        {
            var distance = node._rootPosition.DistanceToSquared(position);
            if (distance >= nearest || node.Level > maximumDepth) return;
            if (onlyUnblocked && node.IsBlocked) return;
            if (onlyInRange && !node._rootPosition.IsInRange(position, node.Range + target.Radius)) return;
            if (navigator.Exists() && !node.HasLineOfSightAt(position, navigator.Width)) return;
            (best, nearest) = (node, distance);
        }
    }

    /// <summary>This node, unless one below it is closer.</summary>
    public HierarchicalNode ReturnClosestNode(Vector3 position) =>
        ReturnClosestDescendant(position, out var descendant, out var distance)
        && distance < _rootPosition.DistanceToSquared(position) ? descendant : this;

    /// <summary>The distance is squared. False for a leaf.</summary>
    public bool ReturnClosestDescendant(
        Vector3 position, [NotNullWhen(true)] out HierarchicalNode? closestDescendant, out float distanceToDescendant)
    {
        (closestDescendant, distanceToDescendant) = (null, float.MaxValue);
        foreach (var node in Descendants(onlyLeaves: false))
        {
            var distance = node._rootPosition.DistanceToSquared(position);
            if (node != this && distance < distanceToDescendant) (closestDescendant, distanceToDescendant) = (node, distance);
        }
        return closestDescendant is not null;
    }

    public bool ReturnHasNodeInRange(Vector3 position, float range)
    {
        foreach (var node in Descendants(onlyLeaves: false))
            if (node._rootPosition.IsInRange(position, SafeRangeShare * MathF.Min(node.Range, range))) return true;
        return false;
    }

    List<HierarchicalNode> Descendants(bool onlyLeaves) =>
        onlyLeaves ? _leafChildren ??= Collect([], onlyLeaves) : _allChildren ??= Collect([], onlyLeaves);

    List<HierarchicalNode> Collect(List<HierarchicalNode> nodes, bool onlyLeaves)
    {
        if (Leaf || !onlyLeaves) nodes.Add(this);
        foreach (var child in _children) child.Collect(nodes, onlyLeaves);
        return nodes;
    }

    /// <summary>The tree changed here: the cached lists of this node and of all above it are out of date.</summary>
    void ForgetDescendants()
    {
        for (var node = this; node is not null; node = node.ParentNode) node._allChildren = node._leafChildren = null;
    }
}
