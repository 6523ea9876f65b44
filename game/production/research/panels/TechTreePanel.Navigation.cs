/*
 * Turns directional input and focus changes into a choice of node in the tech tree. A node's card
 * hands its move events to OnMove, which looks for a target among the panel's nodes or edges and
 * gives it to the event. When the selected control changes, the choice arrives at SelectNode,
 * which refreshes the info box and the lines.
 */
namespace WrackleGame;

/// <summary>Decides where the selection goes from a control, in place of its own links.</summary>
public interface ISelectableMoveHandler : IAlive
{
    void OnMove(Selectable selectable, MoveEvent e);
}

/// <summary>Keys and gamepads walk the tree: up and down within a column, left and right along its lines.</summary>
public sealed partial class TechTreePanel : IFocusTarget, ISelectableMoveHandler
{
    const float ColumnReach = 250;

    public int Priority => 1;
    public SceneObject? SelectedSceneObject => SelectedNode?.SceneObject;
    public bool SelectedSceneObjectIsActiveAndEnabled => SelectedNode is { IsActiveAndEnabled: true };

    public void OnFocusGained() { }

    public void OnFocusLost() { }

    /// <summary>
    /// A control that is no node becomes null, which SelectNode ignores, so the last chosen node
    /// stays.
    /// </summary>
    public void OnCurrentSelectedSelectableChanged(Selectable control) => SelectNode(control as TechTreePanelNode);

    public void OnMove(Selectable selectable, MoveEvent e)
    {
        if (selectable is not TechTreePanelNode node) return;
        e.Navigate(e.Direction switch
        {
            MoveDirection.Up => FindInColumn(node, 1),
            MoveDirection.Down => FindInColumn(node, -1),
            MoveDirection.Right => FindEdge(edge => edge.StartNode == node, e.Vector)?.EndNode,
            MoveDirection.Left => FindEdge(edge => edge.EndNode == node, -e.Vector)?.StartNode,
            _ => null,
        });
    }

    [OnlyAlive]
    TechTreePanelNode? FindInColumn(TechTreePanelNode from, int upwards)
    {
        Vector2 WayTo(TechTreePanelNode other) => other.RectTransform.AnchoredPosition - from.RectTransform.AnchoredPosition;
        // With upwards at -1, a node 120 lower gives -120 * -1 = 120 and stays in; one 120 higher
        // gives -120 and drops out.
        return _nodes.Where(other => other != from && MathF.Abs(WayTo(other).X) <= ColumnReach && WayTo(other).Y * upwards >= 0)
            .MinBy(other => MathF.Abs(WayTo(other).Y));
    }

    [OnlyAlive]
    TechTreePanelEdge? FindEdge(Func<TechTreePanelEdge, bool> isCandidate, Vector2 direction) =>
        _edges.Where(isCandidate).MaxBy(edge => Vector2.Dot(edge.Vector.Direction(), direction));
}
