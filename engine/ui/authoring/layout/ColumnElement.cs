namespace Keel;

/// <summary><c>column: 6 10</c>: children below each other, as wide as the column.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ColumnElement : Element
{
    [Authored] float _gap;
    [Authored] Padding _room;
    [Authored] Align _align;
    [Authored] bool _expands = true;

    public override void Build(SceneObject target)
    {
        var column = target.Add<VerticalLayout>();
        (column.Spacing, column.Padding, column.Align, column.ExpandsWidth) = (_gap, _room, _align, _expands);
    }
}
