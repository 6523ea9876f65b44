/*
 * Lays children out in a grid of equal cells. Measure tells the layout pass how much room the
 * cells take, and Arrange then places the children along one axis at a time, with CellsFor
 * deciding the columns and rows. Both collect the children afresh.
 */
using System.Numerics;

namespace Keel;

public enum GridConstraint { Flexible, FixedColumnCount, FixedRowCount }

public enum GridStart { Horizontal, Vertical }

/// <summary>Children in equal cells, from the upper left on.</summary>
public class GridLayout : LayoutGroup
{
    [Authored] Vector2 _cellSize = new(100), _spacing;
    [Authored] GridStart _startAxis;
    [Authored] GridConstraint _constraint;
    [Authored] int _constraintCount = 2;

    public Vector2 CellSize { get => _cellSize; set { _cellSize = value; MarkLayout(); } }

    public Vector2 Spacing { get => _spacing; set { _spacing = value; MarkLayout(); } }

    /// <summary>Whether a row or a column is filled first.</summary>
    public GridStart StartAxis { get => _startAxis; set { _startAxis = value; MarkLayout(); } }

    public GridConstraint Constraint { get => _constraint; set { _constraint = value; MarkLayout(); } }

    /// <summary>The number of columns or rows where it is fixed.</summary>
    public int ConstraintCount { get => _constraintCount; set { _constraintCount = Math.Max(1, value); MarkLayout(); } }

    /// <summary>The columns and rows that so many children fill.</summary>
    public (int Columns, int Rows) CellsFor(int count)
    {
        // Without this, a line of 0 cells would make Divide divide by zero.
        if (count == 0) return default;
        var isRowFirst = _startAxis == GridStart.Horizontal;
        // The most cells one line may hold. If the constraint fixes the number of lines instead,
        // the length follows from it: 7 children in 2 columns, filled column by column, give lines
        // of 4.
        var most = _constraint == GridConstraint.Flexible ? Fitting(isRowFirst ? 0 : 1)
            : _constraint == GridConstraint.FixedColumnCount == isRowFirst ? _constraintCount
            : Divide(count, _constraintCount);
        var line = Math.Min(count, most);
        return isRowFirst ? (line, Divide(count, line)) : (Divide(count, line), line);
    }

    protected internal override LayoutSizes Measure(int axis)
    {
        CollectChildren();
        var count = Placed.Count;
        if (_constraint == GridConstraint.Flexible)
        {
            // It can shrink to one column but prefers a square: 7 children ask for 3 columns.
            if (axis == 0) return new(Room(0, Math.Min(1, count)), Room(0, (int)MathF.Ceiling(MathF.Sqrt(count))));
            // Relies on the width being settled already, as the pass does all widths first.
            return LayoutSizes.Fixed(Room(1, Divide(count, Fitting(0))));
        }
        var isFixed = _constraint == GridConstraint.FixedColumnCount == (axis == 0);
        return LayoutSizes.Fixed(Room(axis, isFixed ? Math.Min(count, _constraintCount) : Divide(count, _constraintCount)));
    }

    protected internal override void Arrange(int axis)
    {
        CollectChildren();
        var count = Placed.Count;
        if (count == 0) return;
        var (columns, rows) = CellsFor(count);
        var isRowFirst = _startAxis == GridStart.Horizontal;
        var line = isRowFirst ? columns : rows;
        var used = axis == 0 ? columns : rows;
        var left = RectTransform.Size[axis] - Room(axis, used);
        // AlignAlong(1) is 1 at the top, but the start is counted down from there, hence the
        // reversal.
        var start = (axis == 0 ? Padding.Left : Padding.Top) + left * (axis == 0 ? AlignAlong(0) : 1 - AlignAlong(1));
        for (var i = 0; i < count; i++)
        {
            // With rows of 3 filled first, child 5 gets column 5 % 3 = 2 and row 5 / 3 = 1.
            var cell = axis == 0 == isRowFirst ? i % line : i / line;
            GiveFromStart(Placed[i], axis, start + cell * (_cellSize[axis] + _spacing[axis]), _cellSize[axis]);
        }
    }

    int Fitting(int axis)
    {
        var step = _cellSize[axis] + _spacing[axis];
        // One spacing is added because n cells have only n - 1 gaps: 320 of room, cells of 100 and
        // gaps of 10 give 330 / 110 = 3. The small addition keeps rounding from losing a cell.
        return step <= 0 ? int.MaxValue : Math.Max(1, Numbers.FloorToInt((Inner[axis] + _spacing[axis] + 0.001f) / step));
    }

    float Room(int axis, int cells) => Padding.Sum(axis) + cells * _cellSize[axis] + Math.Max(0, cells - 1) * _spacing[axis];

    /// <summary>
    /// Rounds up: 7 by 3 gives 9 / 3 = 3.
    /// </summary>
    static int Divide(int count, int by) => (count + by - 1) / by;
}
