namespace WrackleGame;

/// <summary>A planned building's markers, which tell whether drifters could walk onto it at some place.</summary>
public sealed class MarkerProxy
{
    readonly MarkerProxy[] _children;
    readonly Vector3 _localPosition;
    readonly float _range;

    /// <param name="marker">A marker of the building's template.</param>
    public MarkerProxy(HierarchicalNodeMarker marker)
    {
        _range = marker.Range;
        _localPosition = marker.Transform.Root.ToLocal(marker.Transform.Position);
        _children = [.. marker.GetAllInChildren<HierarchicalNodeMarker>()
            .Where(below => below != marker)
            .Select(below => new MarkerProxy(below))];
    }

    /// <param name="segment">A walkway that counts although its markers aren't in the graph yet.</param>
    public bool ReturnConnectsToNavMesh(Placement place, WalkwaySegment? segment)
    {
        var position = place.ToWorld(_localPosition);
        if (segment.Exists() && segment.IsMarkerInRange(position, _range)) return true;
        if (GameManager.GraphManager?.ConstructionGraph.ReturnHasNodeInRange(position, _range) is true) return true;
        foreach (var child in _children)
            if (child.ReturnConnectsToNavMesh(place, segment)) return true;
        return false;
    }
}
