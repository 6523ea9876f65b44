/*
 * Pages through the grids that have more than one part besides poles. Grid events only set
 * _areGridsChanged; OnLateFrame then rebuilds the list once through UpdateElements, which ends in
 * SetCurrentGrid to clamp the page, set the buttons and fill the slot. Panel and overlay follow
 * each other: enabling the panel turns the energy overlay on, disabling it turns that off, and
 * OnOverlayUpdate opens or closes the panel when the overlay changes elsewhere.
 */
namespace WrackleGame;

/// <summary>The grids of the town, one a page. It comes and goes with the energy overlay.</summary>
public sealed class EnergyGridOverview : Panel
{
    [Authored] EnergyGridOverviewSlot _gridSlot = null!;
    [Authored] Button _previousButton = null!, _nextButton = null!, _closeButton = null!;
    [Authored] Label _gridName = null!;
    [Authored] TermRef _gridLocalizedName;

    readonly List<EnergyGrid> _validGrids = [];
    int _currentGridIndex;
    bool _areGridsChanged;

    public override void Initialize()
    {
        _previousButton.Clicked.Add(() => SetCurrentGrid(_currentGridIndex - 1));
        _nextButton.Clicked.Add(() => SetCurrentGrid(_currentGridIndex + 1));
        _closeButton.Clicked.Add(Dismiss);
        GameEventDispatcher.AddListener(GameEventType.EnergyGridsUpdated, _ => _areGridsChanged = true);
        GameEventDispatcher.AddListener(GameEventType.EnergyGridEfficiencyUpdated, _ => _areGridsChanged = true);
        GameEventDispatcher.AddListener(GameEventType.OverlayUpdate, OnOverlayUpdate);
    }

    protected override void OnEnabled()
    {
        UpdateElements();
        Overlays.OverlayType = Overlays.Type.Energy;
    }

    // Grids change many times while they merge or split; only the outcome is shown.
    protected override void OnLateFrame()
    {
        if (_areGridsChanged) UpdateElements();
    }

    protected override void OnDisabled()
    {
        // Clears the energy overlay only: if another overlay was chosen, that choice is what
        // closed the panel, and it must stay.
        if (Overlays.OverlayType == Overlays.Type.Energy) Overlays.OverlayType = Overlays.Type.None;
    }

    void OnOverlayUpdate(GameEvent? gameEvent)
    {
        // Acts only where panel and overlay disagree, so an event that changes nothing does not
        // open or close the panel again.
        if (Overlays.OverlayType != Overlays.Type.Energy && SceneObject.ActiveInHierarchy) Dismiss();
        else if (Overlays.OverlayType == Overlays.Type.Energy && !IsOpen()) GameManager.UIManager?.DisplayPanel(ID);
    }

    void Dismiss() => GameManager.UIManager?.ClosePanel(ID);

    // A lone building, or one with nothing but poles, is no grid worth a page.
    void UpdateElements()
    {
        _areGridsChanged = false;
        _validGrids.Clear();
        _validGrids.AddRange(
            EnergyGridManager.Grids.Where(grid => grid.Components.Count(part => part is not EnergyGridPole) > 1));
        // The page is kept by number, not by grid, and the list may have become shorter, so the
        // old index is clamped anew.
        SetCurrentGrid(_currentGridIndex);
    }

    void SetCurrentGrid(int index)
    {
        // Min comes last so that an empty list gives -1, which disables both buttons and hides the
        // slot. With 3 grids, an index of 5 becomes 2.
        _currentGridIndex = Math.Min(Math.Max(index, 0), _validGrids.Count - 1);
        _previousButton.Interactable = _currentGridIndex > 0;
        _nextButton.Interactable = _currentGridIndex < _validGrids.Count - 1;
        _gridName.Text = _gridLocalizedName.Text.Replace("%GRIDNUMBER%", $"{_currentGridIndex + 1:00}",
            StringComparison.OrdinalIgnoreCase);
        _gridSlot.SceneObject.SetActive(_currentGridIndex >= 0);
        if (_currentGridIndex >= 0) _gridSlot.Initialize(_validGrids[_currentGridIndex]);
    }
}
