/*
 * Connects a decoration with the selection, the removal tool and the walking graph. SelectionLinks
 * call OnSelected, which opens the decoration's own panel or hands over to its building. For
 * walking, Parent.SlotsAreOutOfBounds decides whether drifters head for the decoration's own
 * marker or for the building's target; adding, removing and looking up a node all branch on it, so
 * it must hold the same value in each.
 */
namespace WrackleGame;

/// <summary>Pointing at the decoration, and walking to it.</summary>
public sealed partial class Decoration
{
    public ObjectType ObjectType => ObjectType.Decoration;
    public PanelID PanelID => PanelID.DecorationPanel;
    public OutlineRendererComponent? OutlineRenderer => _outlineRenderer;
    public OutlineRenderController? OutlineController => SpawnedVisual.OrNull()?.GetInChildren<OutlineRenderController>();

    /// <summary>
    /// Leads through Parent, so it can be used only after Restore.
    /// </summary>
    Target BuildingTarget => Parent.Buildable.Inventory.Target!;

    public void SetColliderActive(bool isActive)
    {
        if (_collider.Exists()) _collider.Enabled = isActive;
    }

    /// <summary>One without a panel of its own, as a crop, shows that of its building.</summary>
    public void OnSelected(bool playSelectionSound)
    {
        if (playSelectionSound) AudioManager.PlayOneShot(Properties.TonalEventReference_Select, Transform);
        if (Properties.IsSelectable) Select();
        else Parent.SetSelectedDecoration(this);
    }

    public void Select()
    {
        DecorationEvent.DispatchSelected(this);
        GameManager.UIManager.OrNull()?.DisplayPanel(this);
    }

    public void Deselect()
    {
        GameManager.UIManager.OrNull()?.ClosePanel(PanelID);
        _outlineRenderer.OrNull()?.ResetHighlightOutline();
        Selector.Deselect(GetAllInChildren<SelectionLink>());
    }

    /// <summary>The tool that removes decorations points at it.</summary>
    public void OnRemoveCursorEnter()
    {
        // One whose salvage is already ordered but waits for its delivery isn't marked again.
        if (!ConstructionHandler.CanBeDeconstructed(out _) || ConstructionHandler.CancelConstructionAfterHaul) return;
        ShowCells(true);
        // Two may share their cells.
        if (!IsInConstruction()) HighlightManager.HighlightObject(_outlineRenderer);
    }

    public void OnRemoveCursorExit()
    {
        ShowCells(false);
        HighlightManager.ResetHighlight(_outlineRenderer);
    }

    /// <summary>Where drifters can't walk among the cells, they go to the building instead.</summary>
    public void AddToConstructionGraph()
    {
        if (Parent.SlotsAreOutOfBounds) _inventory.Target.OrNull()?.SetOverride(BuildingTarget);
        else if (_inventory.Target.OrNull()?.PrimaryMarker.OrNull() is { } marker)
        {
            // RemoveFromConstructionGraph undoes this in reverse: the marker leaves the graph
            // first and then loses its parent.
            marker.SetParent(BuildingTarget.PrimaryMarker);
            marker.IsOutOfBounds = false;
            marker.AddToConstructionGraph(logWarning: false);
        }
    }

    /// <summary>
    /// Has to run while Parent is still set, since Parent tells which of the two set-ups is to be
    /// undone.
    /// </summary>
    public void RemoveFromConstructionGraph()
    {
        if (_inventory.Target.OrNull() is not { } target) return;
        if (Parent.SlotsAreOutOfBounds) target.SetOverride(null);
        else if (target.PrimaryMarker.OrNull() is { } marker)
        {
            marker.RemoveFromConstructionGraph();
            marker.SetParent(null);
        }
    }

    /// <summary>
    /// Picks the building's target directly, so the answer doesn't depend on the override having
    /// been set.
    /// </summary>
    public PathfindingNode? ReturnPathfindingNode(Navigator? navigator) =>
        ReturnPathfindingNode(Parent.SlotsAreOutOfBounds ? BuildingTarget : _inventory.Target);

    /// <summary>
    /// The marker's node comes first, then the target's own node in the constructions graph;
    /// without a target the result is null.
    /// </summary>
    public static PathfindingNode? ReturnPathfindingNode(Target? target) =>
        target.Exists() ? target.PrimaryMarker.OrNull()?.Node ?? target.ReturnNode(Graph.Type.Constructions) : null;

    /// <summary>
    /// Before Restore SlotIndices is empty, so the loop never touches Parent, which is still null
    /// then.
    /// </summary>
    void ShowCells(bool isShown)
    {
        foreach (var index in SlotIndices) Parent.Slots[index].SetOutlineActive(isShown);
    }
}
