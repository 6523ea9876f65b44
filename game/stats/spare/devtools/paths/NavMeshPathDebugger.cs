namespace WrackleGame;

/// <summary>Shows which of the node markers below it reach each other. Holding F floods on from the chosen ones.</summary>
public sealed class NavMeshPathDebugger : Component
{
    [Authored] float _markerRadius = 0.5f;
    [Authored] DebugShapes _shapes = null!;
    /// <summary>Drawn green and last, over the others.</summary>
    [Authored] HierarchicalNodeMarker[] _debugMarkers = [];

    protected override void OnLateFrame()
    {
        _shapes.Clear();
        var markers = GetAllInChildren<HierarchicalNodeMarker>();
        foreach (var marker in markers.Except(_debugMarkers)) DrawNeighbors(marker, markers, Color.Black);
        foreach (var marker in _debugMarkers) DrawNeighbors(marker, markers, DebugShapes.Green);
        if (!Keyboard.IsHeld(Key.F)) return;
        foreach (var marker in _debugMarkers) AddMarkerNeighborsToPath(marker, markers, []);
    }

    /// <summary>One that reaches nobody is red.</summary>
    public void DrawNeighbors(HierarchicalNodeMarker marker, List<HierarchicalNodeMarker> markers, Color color)
    {
        var neighbors = markers.FindAll(other => other != marker && Reaches(marker, other));
        foreach (var other in neighbors) _shapes.Line(color, marker.Transform.Position, other.Transform.Position);
        _shapes.Sphere(neighbors.Count > 0 ? color : DebugShapes.Red, marker.Transform.Position, _markerRadius);
    }

    /// <summary>Moves every marker that can be reached from this one, step by step, from the list to the path.</summary>
    public void AddMarkerNeighborsToPath(
        HierarchicalNodeMarker marker, List<HierarchicalNodeMarker> markers, List<HierarchicalNodeMarker> path)
    {
        var neighbors = markers.FindAll(other => Reaches(marker, other));
        markers.RemoveAll(neighbors.Contains);
        path.AddRange(neighbors);
        foreach (var neighbor in neighbors)
        {
            AddMarkerNeighborsToPath(neighbor, markers, path);
            var lift = Vector3.UnitY * _markerRadius;
            _shapes.Line(DebugShapes.Yellow, marker.Transform.Position + lift, neighbor.Transform.Position + lift);
        }
    }

    static bool Reaches(HierarchicalNodeMarker marker, HierarchicalNodeMarker other) =>
        Vector3.DistanceSquared(marker.Transform.Position, other.Transform.Position) < marker.Range * marker.Range;
}
