namespace WrackleGame;

/// <summary>In the world: a marker on each node of a path, and whether an obstacle hides the next one.</summary>
public sealed class PathDisplay : Component
{
    const float OutlineHeight = 1;

    [Authored] ChildBehaviourCache<PathingDevToolsNode> _nodeCache = null!;
    [Authored] DebugShapes _shapes = null!;

    public void Show(PathfinderPath? path, Obstacle? obstacle)
    {
        _nodeCache.Reset();
        foreach (var node in path?.Nodes ?? []) _nodeCache.Get(active: true).Initialize(path!, node);
        _nodeCache.Trim();
        _shapes.Clear();
        if (path is { Length: > 0 } && obstacle.Exists()) DrawLineOfSight(path, obstacle.Polygon);
    }

    void DrawLineOfSight(PathfinderPath path, Polygon polygon)
    {
        var (from, bounds) = (path.Navigator.Position, polygon.Bounds);
        var isHidden = polygon.ReturnIsLineIntersecting(from, path.Nodes[0].RootPosition - from, path.Navigator.Width);
        _shapes.Outline(isHidden ? DebugShapes.Red : DebugShapes.Green, OutlineHeight, polygon.Points.ToArray());
        _shapes.Outline(DebugShapes.Yellow, OutlineHeight / 2,
            bounds.Min, new(bounds.Max.X, bounds.Min.Y), bounds.Max, new(bounds.Min.X, bounds.Max.Y));
    }
}

/// <summary>Stays on its node, which may bob with its deck, until the path has left that behind.</summary>
public sealed class PathingDevToolsNode : Component
{
    PathfinderPath _path = null!;
    PathfindingNode _node = null!;

    protected override void OnLateFrame()
    {
        Transform.Position = _node.RootPosition;
        if (!_path.Nodes.Contains(_node)) SceneObject.SetActive(false);
    }

    public void Initialize(PathfinderPath path, PathfindingNode node) =>
        (_path, _node, Transform.Position) = (path, node, node.RootPosition);
}
