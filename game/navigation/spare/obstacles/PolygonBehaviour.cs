using System.Collections;

namespace WrackleGame;

/// <summary>Blocks the cells of a <see cref="GridBehaviour"/> under its shape: once at the start, later when asked.</summary>
public sealed class PolygonBehaviour : Component
{
    [Authored] Polygon _polygon = new();
    [Authored] GridBehaviour _grid = null!;

    readonly List<GridNode> _blockedNodes = [];

    protected override void OnStarted() => StartRoutine(BlockOnceTheGridStands());

    protected override void OnFrame() => _polygon.Update(checkPosition: false);

    public void UpdateBlockedNodes()
    {
        foreach (var cell in _blockedNodes) cell.DecreaseObstacleCount();
        _grid.Grid.UpdateBlockedNodes(_polygon, _polygon.Bounds, _blockedNodes);
    }

    IEnumerator BlockOnceTheGridStands()
    {
        _polygon.Initialize(Transform);
        yield return null;
        UpdateBlockedNodes();
    }
}
