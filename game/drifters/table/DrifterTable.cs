namespace WrackleGame;

/// <summary>
/// The scrolling sheet of the drifters' window. It knows which rows are in view, and makes them lower as the town grows, so that
/// all fit for as long as they can be read. A gamepad selects the table as a whole and moves a cursor in it.
/// </summary>
public sealed class DrifterTable : Selectable, ISubmitHandler, ISubmitInfo
{
    [Authored] ScrollView _scroll = null!;
    /// <summary>As high as all rows together.</summary>
    [Authored] LayoutElement _sheet = null!;
    /// <summary>On the sheet; its children share its height among the rows in view.</summary>
    [Authored] RectTransform _rows = null!;
    [Authored] RectTransform _rowMark = null!;
    [Authored] RangedFloat _rowHeights = new(21, 42);

    int _rowCount;
    int? _rowToReveal;
    float _rowHeight;

    public int FirstRow { get; private set; }
    public int RowsInView { get; private set; }

    /// <summary>Other rows are in view.</summary>
    public Signal ViewChanged { get; } = new();
    public Signal<MoveDirection> Moved { get; } = new();

    /// <summary>Finds the cell that the cursor is on.</summary>
    public Func<DrifterCell?> Cursor { get; set; } = () => null;

    public TermRef SubmitHint => Cursor().OrNull()?.SubmitHint ?? default;

    float ViewHeight => _scroll.Viewport.Height;

    float Scrolled
    {
        get => _scroll.Content!.AnchoredPosition.Y;
        set => _scroll.Content!.AnchoredPosition = _scroll.Content.AnchoredPosition with { Y = value };
    }

    protected override void OnLateFrame()
    {
        // The window's size is known only after its first layout.
        if (_rowToReveal is { } row && ViewHeight > 0)
        {
            _rowToReveal = null;
            UpdateView(force: false);
            Ui.UpdateLayout();
            Scrolled = Math.Min(Math.Max(Scrolled, (row + 1) * _rowHeight - ViewHeight), row * _rowHeight);
        }
        UpdateView(force: false);
    }

    public override void OnMove(MoveEvent e) => Moved.Raise(e.Direction);

    public void OnSubmit(UiEvent e) => Cursor().OrNull()?.Step(increase: true);

    public void SetRowCount(int count)
    {
        // The rows move, and a point that is spent on the wrong drifter can't be taken back.
        if (count != _rowCount) EventSystem.SpendPress(hasTurned: true);
        _rowCount = count;
        UpdateView(force: true);
    }

    public void Reveal(int row) => _rowToReveal = row;

    public void MarkRow(int row)
    {
        _rowMark.SceneObject.SetActive(row >= 0);
        Place(_rowMark, row, 1);
    }

    void UpdateView(bool force)
    {
        // A fingertip must not touch two drifters.
        var least = WrackleInputManager.IsTouch ? _rowHeights.Maximum : _rowHeights.Minimum;
        var height = Math.Clamp(ViewHeight / Math.Max(1, _rowCount), least, _rowHeights.Maximum);
        var count = Math.Min(_rowCount, (int)(Math.Max(0, ViewHeight) / height) + 2);
        var first = Math.Clamp((int)(Scrolled / height), 0, _rowCount - count);
        if (!force && (first, count, height) == (FirstRow, RowsInView, _rowHeight)) return;
        (FirstRow, RowsInView, _rowHeight) = (first, count, height);
        // Rounded down, or a sheet that just fits would get a scroll bar.
        _sheet.PreferredHeight = MathF.Floor(_rowCount * height);
        Place(_rows, first, count);
        ViewChanged.Raise();
    }

    void Place(RectTransform part, int row, int count)
    {
        part.AnchoredPosition = new(0, -row * _rowHeight);
        part.SizeDelta = new(0, count * _rowHeight);
    }
}
