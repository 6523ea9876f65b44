/*
 * Checks how the UI works out sizes, positions and drawings, on a live scene that xUnit makes anew
 * for each test and Dispose takes down. A test adds elements to _ui, changes them and reads the
 * outcome. Plain anchors answer at once, while rows, lists and grids first need a layout pass,
 * either RebuildLayout on one transform or _ui.Step() for the whole scene. Child makes the entries
 * for rows and grids and hands back the transform to measure.
 */
namespace Wrackle.Tests;

public sealed class LayoutTests : IDisposable
{
    readonly UiScene _ui = new();

    public void Dispose() => _ui.Dispose();

    [Fact]
    public void A_rectangle_follows_its_anchors_when_the_window_changes()
    {
        var corner = _ui.Add<Image>(default).RectTransform;
        corner.Pin(Vector2.One, new(-12, -12), new(200, 50));
        var inside = _ui.Add<Image>(default, corner).RectTransform;
        // Stretch(5) leaves 5 units free on every side, so 200 x 50 gives 190 x 40 here, and a
        // parent narrowed to 100 gives 90 further down.
        inside.Stretch(5);
        Assert.Equal(new(190, 40), inside.Size);

        Screen.Set(new(1920, 1080));
        Assert.Equal(1920 - 12 - 200 / 2f, corner.ToWorld(new(corner.Rect.Center, 0)).X);
        // The scale applies to the margin as well as the size, so the centre goes from 1920 - 12 -
        // 100 = 1808 to 1920 - 24 - 200 = 1696.
        _ui.Canvas.ScaleFactor = 2;
        Assert.Equal(1920 - 24 - 200, corner.ToWorld(new(corner.Rect.Center, 0)).X);

        corner.Position = new(500, 400, 0);
        corner.Width = 100;
        Assert.Equal(new Vector3(500, 400, 0), corner.Position);
        Assert.Equal(90, inside.Width);
        // A new pivot shifts the parent's rectangle, and the child has to shift with it or the two
        // centres part.
        corner.Pivot = new(0.5f, 0);
        Assert.Equal(corner.ScreenRect.Center, inside.ScreenRect.Center);
    }

    [Fact]
    public void A_row_gives_what_was_asked_then_what_is_flexible_and_leaves_out_who_is_hidden()
    {
        var row = _ui.Add<HorizontalLayout>(new(0, 0, 300, 40));
        row.Spacing = 10;
        row.Padding = Padding.All(5);
        var icon = Child(row, 30);
        var bar = Child(row, 50);
        var end = Child(row, 60);
        bar.SceneObject.Add<LayoutElement>().FlexibleWidth = 1;
        // Padding takes 10 of the 300 units and two gaps take 20. The asked widths 30 + 50 + 60
        // leave 130 over, which go to bar as the one flexible entry: 50 + 130 = 180.
        row.RectTransform.RebuildLayout();
        Assert.Equal((30, 180, 60), (icon.Width, bar.Width, end.Width));
        Assert.Equal(300 - 5 - 60 / 2f, end.ToWorld(new(end.Rect.Center, 0)).X);

        end.SceneObject.SetActive(false);
        row.RectTransform.RebuildLayout();
        // With end hidden its gap goes too: 300 - 10 - 10 - 30 = 250. The asked width below still
        // counts bar with its own 50, not with what it was stretched to.
        Assert.Equal(250, bar.Width);
        Assert.Equal(30 + 50 + 10 + 10, row.RectTransform.AskedSize(0).Preferred);
    }

    [Fact]
    public void A_text_that_changed_makes_its_box_and_the_list_around_it_grow_in_the_same_call()
    {
        var list = _ui.Add<VerticalLayout>(new(0, 0, 200, 0));
        list.ExpandsWidth = true;
        list.SceneObject.Add<ContentFitter>().Height = Fit.Preferred;
        var row = new SceneObject("Row", list.Transform).Add<VerticalLayout>();
        row.Padding = Padding.All(10);
        row.ExpandsWidth = true;
        var label = new SceneObject("Text", row.Transform).Add<Label>();
        label.Text = "Short";
        _ui.Step();
        var before = list.RectTransform.Height;
        Assert.Equal(label.RectTransform.Height + 20, before, 3);

        label.Text = "A text that needs more than one line, since the list is only two hundred units wide";
        // No step lies in between, so this one call has to settle the widths first (200 - 20 = 180
        // for the label), since only then is the number of lines known, and then carry the new
        // height up through row to list.
        list.RectTransform.RebuildLayout();
        Assert.Equal(180, label.RectTransform.Width);
        Assert.True(list.RectTransform.Height > before * 2);
        Assert.Equal(label.RectTransform.Height + 20, list.RectTransform.Height, 3);
    }

    [Theory]
    [InlineData(GridConstraint.FixedColumnCount, 3, 3, 3)]
    [InlineData(GridConstraint.FixedRowCount, 2, 4, 2)]
    [InlineData(GridConstraint.Flexible, 0, 5, 2)]
    public void A_grid_has_as_many_columns_as_it_was_told_or_has_room_for(GridConstraint constraint,
        int count, int columns, int rows)
    {
        // Five cells need 5 * 50 + 4 * 4 = 266 of the 268 units and a sixth would need 320, so the
        // flexible case gets five columns and its seven cells fill two rows.
        var grid = _ui.Add<GridLayout>(new(0, 0, 268, 200));
        (grid.CellSize, grid.Spacing, grid.Constraint) = (new(50, 40), new(4, 4), constraint);
        if (count > 0) grid.ConstraintCount = count;
        var cells = Enumerable.Range(0, 7).Select(_ => Child(grid, 1)).ToArray();
        grid.RectTransform.RebuildLayout();
        Assert.Equal(columns, cells.Select(cell => cell.Position.X).Distinct().Count());
        Assert.Equal(rows, cells.Select(cell => cell.Position.Y).Distinct().Count());
        Assert.Equal(new Vector2(50, 40), cells[6].Size);
        Assert.True(cells[0].Position.Y > cells[6].Position.Y);
    }

    [Fact]
    public void A_text_that_fits_its_box_at_one_scale_fits_at_all()
    {
        var label = _ui.Add<Label>(new(0, 0, 0, 100));
        label.Text = "Reaches us in about 3 hours";
        // The width is measured once, at the starting scale, and kept. If letter widths came out
        // slightly larger at another scale, the last word would wrap and the height below would
        // show a second line.
        label.RectTransform.Width = label.PreferredWidth;
        foreach (var scale in new[] { 0.5f, 0.85f, 1, 1.27f, 1.3f, 2.37f })
        {
            _ui.Canvas.ScaleFactor = scale;
            label.Renew();
            _ui.Step();
            Assert.Equal(label.Style.Size * 1.364f, label.PreferredHeight, 1);
        }
    }

    [Fact]
    public void What_did_not_change_is_not_drawn_anew_and_costs_no_memory()
    {
        var panel = _ui.Add<Image>(new(0, 0, 300, 300));
        panel.Style = new("paper", new());
        var window = _ui.Add<Canvas>(new(400, 0, 300, 300));
        var inside = _ui.Add<Image>(new(0, 0, 30, 30), window.Transform);
        inside.Style = panel.Style;
        void Draw() { _ui.Step(); _ = _ui.Canvas.Drawing; _ = window.Drawing; }
        Draw();
        var (outer, inner) = (_ui.Canvas.Drawing.Version, window.Drawing.Version);
        // This image belongs to the nested canvas, so the new colour raises that canvas's version
        // by one and leaves the outer version alone.
        inside.Color = Color.Black;
        Draw();
        Assert.Equal((outer, inner + 1), (_ui.Canvas.Drawing.Version, window.Drawing.Version));

        // These rounds let anything that is set up on first use settle before memory is counted;
        // the ten that follow must not add a byte.
        for (var i = 0; i < 20; i++) Draw();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++) Draw();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal((outer, inner + 1), (_ui.Canvas.Drawing.Version, window.Drawing.Version));
    }

    /// <summary>
    /// Throws in both halves of layout, so the row around it meets the failure while measuring as
    /// well as while placing.
    /// </summary>
    sealed class Sulking : UiElement
    {
        protected override LayoutSizes Measure(int axis) => throw new InvalidOperationException("won't be measured");
        protected override void Arrange(int axis) => throw new InvalidOperationException("won't be placed");
    }

    [Fact]
    public void An_element_that_fails_costs_the_others_no_layout()
    {
        var row = _ui.Add<HorizontalLayout>(new(0, 0, 300, 40));
        var sulking = Child(row, 50).SceneObject.Add<Sulking>();
        var errors = new List<LogEntry>();
        Log.Written.Value.Add(errors.Add);
        var icon = Child(row, 30);
        _ui.Step();
        Assert.Equal(30, icon.Width);
        Assert.All(errors, error => Assert.Same(sulking, error.Context));
        // Assert.All passes on an empty list, so this check is what proves that the failure was
        // logged.
        Assert.NotEmpty(errors);

        icon.Size = new(70, 20);
        _ui.Step();
        Assert.Equal(70, icon.Width);
    }

    /// <summary>
    /// The size set here is what a row takes as the asked size of the entry, as long as no
    /// LayoutElement says otherwise. A grid replaces it with its cell size.
    /// </summary>
    static RectTransform Child(UiElement parent, float width)
    {
        var child = new SceneObject("Child", parent.Transform);
        child.Add<Image>();
        var rect = (RectTransform)child.Transform;
        rect.Size = new(width, 20);
        return rect;
    }
}
