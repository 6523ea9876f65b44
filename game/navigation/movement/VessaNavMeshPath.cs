/*
 * Copies the corners a Walker still has ahead into a list; VessaNavMeshNavigator calls SetNodes on
 * each frame of navigation, so passed corners vanish by refilling the list, not by removing nodes.
 */
using static WrackleGame.NavigatorPathState;

namespace WrackleGame;

/// <summary>A way over a landmark's ground, as the corners that are still ahead.</summary>
public sealed class VessaNavMeshPath(Navigator navigator, ITarget target) : NavigatorPathBase(navigator, target)
{
    readonly List<Vector3> _nodes = [];

    public IReadOnlyList<Vector3> Nodes => _nodes;

    public override int Length => _nodes.Count;

    public void SetNodes(Walker walker)
    {
        _nodes.Clear();
        walker.PopulateCorners(_nodes);
    }

    public override void ClearNodes() => _nodes.Clear();

    public override void PopulateLineRenderer(List<Vector3> linePath, Vector3 offset)
    {
        foreach (var corner in _nodes) linePath.Add(corner + offset);
    }

    /// <summary>
    /// Nothing is queued here: a walk enters Processing from None or Recalculate, then goes
    /// straight to Navigating without passing Processed.
    /// </summary>
    protected override bool IsExpected(NavigatorPathState from, NavigatorPathState to) => (from, to) is
        (None or NavigatorPathState.Recalculate, Processing)
        or (Processing, Navigating)
        or (Navigating, Navigated or Canceled)
        or (Navigated or Canceled or Interupted, None);
}
