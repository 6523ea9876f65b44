namespace Keel;

/// <summary><c>row: 6 10 MiddleLeft</c>: children side by side; gap, room around them, where they stand.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class RowElement : Element
{
    [Authored] float _gap;
    [Authored] Padding _room;
    [Authored] Align _align = Align.MiddleLeft;

    public override void Build(SceneObject target)
    {
        var row = target.Add<HorizontalLayout>();
        (row.Spacing, row.Padding, row.Align) = (_gap, _room, _align);
    }
}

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

/// <summary><c>grid: 54 54 6</c>: equal cells of that width and height; gap, and the number of columns where it is fixed.</summary>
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

/// <summary><c>scroll: 6</c>: a list that scrolls. Its rows are children of its "/Content"; the number is the gap between them.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class ScrollElement : Element
{
    const float BarWidth = 12;

    [Authored] float _gap;
    [Authored] Padding _room;
    [Authored(Default = "track")] BoxStyle _track = null!;
    [Authored(Default = "knob")] BoxStyle _knob = null!;

    public override void Build(SceneObject target)
    {
        target.Add<Mask>();
        // The wheel turns the list between its rows too.
        target.Add<ClickCatcher>();
        var view = target.Add<ScrollView>();

        var content = Ui.AddPart(target, "Content");
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (new(0, 1), new(1, 1), new(0.5f, 1));
        content.SetOffsets(new(0, 0), new(-BarWidth - 4, 0));
        var column = content.SceneObject.Add<VerticalLayout>();
        (column.Spacing, column.Padding, column.ExpandsWidth) = (_gap, _room, true);
        content.SceneObject.Add<ContentFitter>().Height = Fit.Preferred;

        var bar = Ui.AddPart(target, "Bar");
        (bar.AnchorMin, bar.AnchorMax) = (new(1, 0), new(1, 1));
        bar.SetOffsets(new(-BarWidth, 2), new(-2, -2));
        bar.SceneObject.Add<Image>().Style = _track;
        var handle = Ui.AddPart(bar.SceneObject, "Handle");
        handle.Stretch();
        var grip = handle.SceneObject.Add<Image>();
        grip.Style = _knob;
        var scrollbar = bar.SceneObject.Add<Scrollbar>();
        (scrollbar.Handle, scrollbar.TargetGraphic, scrollbar.Navigation) = (handle, grip, new(NavigationMode.None));

        view.SetParts(content, scrollbar);
    }
}
