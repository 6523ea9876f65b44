/*
 * Links the active controls of a grid to their neighbours explicitly. UpdateNavigation gathers
 * them into a list, and At turns a list index into a cell, moves it by one step and turns it back
 * into an index.
 */
namespace WrackleGame;

/// <summary>For controls in a grid: up and down go by rows, left and right by columns, and the edges are ends.</summary>
public sealed class GridLayoutSelectableGroup : SelectableGroup
{
    [Authored] GridLayout? _grid;

    readonly List<Selectable> _activeSelectables = [];

    protected override void OnCreated()
    {
        if (!_grid.Exists()) _grid = Get<GridLayout>();
        base.OnCreated();
    }

    public override void UpdateNavigation()
    {
        _activeSelectables.Clear();
        // Hidden controls are left out before any index is computed, so the list positions match
        // the cells counted in At.
        foreach (var control in Selectables)
            if (control.Exists() && control.SceneObject.ActiveInHierarchy) _activeSelectables.Add(control);
        for (var i = 0; i < _activeSelectables.Count; i++)
        {
            var control = _activeSelectables[i];
            control.Navigation = new(Keel.NavigationMode.Explicit, control.Navigation.Wraps, At(i, 0, -1),
                At(i, 0, 1), At(i, -1, 0), At(i, 1, 0));
        }
    }

    // Another width has other columns.
    protected override void OnSizeChanged()
    {
        if (Initialized && IsActiveAndEnabled) Activate();
    }

    Selectable? At(int index, int right, int down)
    {
        var (columns, rows) = _grid!.CellsFor(_activeSelectables.Count);
        var isRowFirst = _grid.StartAxis == GridStart.Horizontal;
        // With 5 controls in 3 columns and 2 rows, row first, index 4 is column 1, row 1. A step
        // up gives index 1; a step right gives index 5, past the list, so null.
        var (column, row) = isRowFirst ? (index % columns, index / columns) : (index / rows, index % rows);
        (column, row) = (column + right, row + down);
        if (column < 0 || column >= columns || row < 0 || row >= rows) return null;
        index = isRowFirst ? column + row * columns : row + column * rows;
        return index < _activeSelectables.Count ? _activeSelectables[index] : null;
    }
}
