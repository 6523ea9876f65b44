namespace Keel;

/// <summary>
/// <c>grid: 54 54 6</c>: equal cells of that width and height; gap, and the number of columns where it is fixed.
/// </summary>
[NeedsTransform(typeof(RectTransform))]
sealed class GridElement : Element
{
    [Authored] float _width, _height, _gap;
    [Authored] int _columns;
    [Authored] Padding _room;

    public override void Build(SceneObject target)
    {
        var grid = target.Add<GridLayout>();
        (grid.CellSize, grid.Spacing, grid.Padding) = (new(_width, _height), new(_gap), _room);
        if (_columns > 0) (grid.Constraint, grid.ConstraintCount) = (GridConstraint.FixedColumnCount, _columns);
    }
}
