namespace WrackleGame;

/// <summary>A planned building's markers, carried by its preview: they tell whether drifters could walk onto it there.</summary>
public sealed class MarkerProxy
{
    readonly MarkerProxy[] _children;
    readonly Vector3 _localPosition;
    readonly Transform _parent;

    /// <param name="marker">A marker of the building's template.</param>
    /// <param name="parent">The preview, which stands for the template's root.</param>
    public MarkerProxy(HierarchicalNodeMarker marker, Transform parent)
    {
        (Range, _parent) = (marker.Range, parent);
        _localPosition = marker.Transform.Root.ToLocal(marker.Transform.Position);
        _children = [.. marker.GetAllInChildren<HierarchicalNodeMarker>()
            .Where(below => below != marker)
            .Select(below => new MarkerProxy(below, parent))];
    }

    public float Range { get; }

    public Vector3 Position => _parent.ToWorld(_localPosition);

    /// <param name="segment">A walkway that counts although its markers aren't in the graph yet.</param>
    public bool ReturnConnectsToNavMesh(WalkwaySegment? segment)
    {
        if (segment.Exists() && segment.IsMarkerInRange(Position, Range)) return true;
        if (GameManager.GraphManager is { } graphs && graphs.ConstructionGraph.ReturnHasNodeInRange(this)) return true;
        foreach (var child in _children)
            if (child.ReturnConnectsToNavMesh(segment)) return true;
        return false;
    }
}
