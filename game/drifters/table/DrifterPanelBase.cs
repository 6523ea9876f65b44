namespace WrackleGame;

/// <summary>
/// A page of the <see cref="FullscreenDrifterPanel"/>: a row of cells beside each name, and a cursor on one of them. The cursor
/// keeps its column when it goes to another drifter.
/// </summary>
public abstract class DrifterPanelBase : Panel
{
    [Authored] TabGroupButton _tab = null!;
    /// <summary>Shown with the page, though they don't scroll with it: its header and its key.</summary>
    [Authored] SceneObject[] _fixedParts = [];
    [Authored] ChildBehaviourCache<DrifterRow> _rowCache = new();
    [Authored] RectTransform _columnMark = null!;
    [Authored] CtlmapAction _decreaseAction = new();

    IReadOnlyList<Agent> _drifters = [];
    Agent? _selectedDrifter;
    DrifterCell? _selectedCell;
    int _selectedColumn;
    bool _isOutOfDate;

    [OnlyAlive] public DrifterCell? SelectedCell => _selectedCell.OrNull();

    public TabGroupButton Tab => _tab;

    /// <summary>The news after which the rows are filled again.</summary>
    protected abstract GameEventType[] Changes { get; }

    protected abstract int ColumnCount { get; }

    public override void Initialize() => _tab.Clicked.Add(() =>
    {
        if (!IsOpen()) GameManager.UIManager?.DisplayPanel(ID);
    });

    protected override void OnOpened(IPanelContext? context)
    {
        foreach (var part in _fixedParts) part.SetActive(true);
        FillHeader();
        PrepareRows();
        // The press that opened the page must not change anything on it.
        _decreaseAction.ActivateWait(CtlmapComponent.Wait.None);
        // Its button goes on in a talk elsewhere.
        _decreaseAction.Enable();
    }

    protected override void OnEnabled()
    {
        foreach (var type in Changes) GameEventDispatcher.AddListener(type, OnChanged);
    }

    protected override void OnLateFrame()
    {
        var cell = GetInParents<DrifterTable>() is { IsSelected: true } ? SelectedCell : null;
        _decreaseAction.Offer(cell.OrNull()?.CanStep(increase: false) ?? false);
        if (_decreaseAction.GetButtonDown()) cell!.Step(increase: false);
        if (!_isOutOfDate) return;
        PrepareRows();
        UpdateDrifters(_drifters);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Changes) GameEventDispatcher.RemoveListener(type, OnChanged);
    }

    protected override void OnClose()
    {
        _decreaseAction.Disable();
        _decreaseAction.Offer(false);
        foreach (var part in _fixedParts) part.OrNull()?.SetActive(false);
    }

    public void UpdateDrifters(IReadOnlyList<Agent> drifters)
    {
        (_drifters, _isOutOfDate) = (drifters, false);
        _rowCache.Reset();
        foreach (var drifter in drifters) FillRow(_rowCache.Get(active: true), drifter);
        _rowCache.Trim();
    }

    public void SetSelectedDrifter(Agent? drifter)
    {
        _selectedDrifter = drifter;
        SelectColumn(_selectedColumn);
    }

    public void OnMove(MoveDirection direction) => SelectColumn(_selectedColumn + (direction == MoveDirection.Left ? -1 : 1));

    public void SelectColumn(int index)
    {
        _selectedColumn = Math.Clamp(index, 0, ColumnCount - 1);
        _columnMark.AnchorMin = new((float)_selectedColumn / ColumnCount, 0);
        _columnMark.AnchorMax = new((_selectedColumn + 1f) / ColumnCount, 1);
        _selectedCell.OrNull()?.OnDeselect(new());
        _rowCache.TryFind(row => row.SceneObject.ActiveSelf && row.AgentReference == _selectedDrifter, out var selectedRow);
        _selectedCell = selectedRow.OrNull()?.ReturnCell(_selectedColumn);
        _selectedCell.OrNull()?.OnSelect(new());
    }

    protected abstract void FillHeader();

    /// <summary>Works out what all rows need, whenever the town has changed.</summary>
    protected virtual void PrepareRows() { }

    protected abstract void FillRow(DrifterRow row, Agent drifter);

    protected void SetOutOfDate() => _isOutOfDate = true;

    void OnChanged(GameEvent? gameEvent) => SetOutOfDate();
}
