/*
 * Shows the selected buoy and passes the player's changes on to it. Open takes a buoy that has a
 * project and stores it in _marker; the counter, the resizer and the buttons wired up in
 * Initialize then act on that field. Each late frame redraws the report and the slots, or closes
 * the panel once the buoy is gone. Close clears the field first and then drops the selection and
 * the circles.
 */
namespace WrackleGame;

/// <summary>The selected buoy: what floats in its circle, how large that is, and how many drifters may go.</summary>
public sealed class MarkerPanel : Panel
{
    [Authored] Label _name = null!;
    [Authored] ProjectMalfunctionPanel _projectMalfunctionPanel = null!;
    [Authored] int _assignLimitMinimum, _assignLimitMaximum = 5;
    [Authored] DrifterCounter _drifterCounter = null!;
    [Authored] RadiusResizer _radiusResizer = null!;
    [Authored] ChildBehaviourCache<MarkerPanelItemSlot> _itemSlots = new();

    /// <summary>Shown instead of the slots when somebody is on the way to every item.</summary>
    [Authored] SceneObject _allTaken = null!;
    [Authored] Label _atLimit = null!;
    [Authored] TermRef _atLimitText;
    [Authored] Label _allOff = null!;
    [Authored] Button _closeButton = null!, _removeButton = null!, _previousButton = null!, _nextButton = null!;

    /// <summary>
    /// Its own, since the marker tools count into InventoryAuditor.Global for their tooltip.
    /// </summary>
    readonly InventoryAuditor _auditor = new();
    Marker? _marker;

    static List<Marker> Markers => Community.PlayerCommunity!.Markers;

    public override void Initialize()
    {
        _closeButton.Clicked.Add(() => GameManager.UIManager.OrNull()?.ClosePanel(ID));
        _removeButton.Clicked.Add(RemoveMarker);
        _previousButton.Clicked.Add(() => CycleMarker(-1));
        _nextButton.Clicked.Add(() => CycleMarker(1));
        _drifterCounter.OnValueChanged.Add(count => _marker.OrNull()?.SetAgentAmount(count));
        _radiusResizer.OnValueChanged.Add(index => _marker.OrNull()?.SetSizeIndex(index));
    }

    protected override void OnLateFrame()
    {
        if (_marker.Exists()) UpdateContent(_marker);
        else GameManager.UIManager.OrNull()?.ClosePanel(ID);
    }

    protected override void OnDisabled() => Close();

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && context is Marker;

    public override bool Open(PanelID id, IPanelContext? context)
    {
        // The base call is reached only for a buoy with a project, so a refusal for want of one
        // opens nothing.
        if (context is not Marker { Project: { } project } marker || !base.Open(id, context)) return false;
        _marker = marker;
        _name.Term = marker.MarkerCursorProperties.Title;
        _drifterCounter.Initialize(_assignLimitMinimum, _assignLimitMaximum, project.AssignmentLimit);
        _radiusResizer.Initialize(marker.CurrentRadiusIntervalIndex);
        UpdateContent(marker);
        marker.Community.ShowMarkerHighlights(true);
        marker.ShowMarkerHighlight(true, selected: true);
        return true;
    }

    public override void Close()
    {
        if (_marker is not { } shown) return;
        // Cleared before the rest, because hiding the panel can lead back here through OnDisabled;
        // that second call finds null and returns.
        _marker = null;
        if (shown.Exists()) Selector.Deselect(shown.SceneObject);
        // Taking another buoy in hand closes the panel, and shows the circles for itself.
        if (GameManager.CursorManager?.Properties is not MarkerCursorProperties)
            Community.PlayerCommunity?.ShowMarkerHighlights(false);
        base.Close();
    }

    public void RemoveMarker()
    {
        if (_marker.OrNull() is not { } marker) return;
        // Listeners are told before the buoy is removed.
        MarkerEvent.Dispatch(GameEventType.MarkerManuallyRemoved, marker);
        marker.Remove();
        GameManager.UIManager.OrNull()?.ClosePanel(ID);
    }

    public void CycleMarker(int indexAddition)
    {
        if (!_marker.Exists()) return;
        // Adding Count keeps the left side of % from going negative: with 3 buoys, one back from
        // index 0 gives (0 - 1 + 3) % 3 = 2, and one on from 2 gives 6 % 3 = 0.
        var next = Markers[(Markers.IndexOf(_marker) + indexAddition + Markers.Count) % Markers.Count];
        if (CameraController.Instance.OrNull() is { } camera) camera.Lock(next.SceneObject, camera.CurrentZoomLevel);
        Selector.Select(next.SceneObject, ObjectType.Marker, playSelectionSound: true);
    }

    void UpdateContent(Marker marker)
    {
        using var report = ListPool<Malfunction>.Get();
        marker.Project?.PopulateReport(report);
        _projectMalfunctionPanel.Show(report);
        UpdateItemSlots(marker);
    }

    void UpdateItemSlots(Marker marker)
    {
        _previousButton.Interactable = _nextButton.Interactable = Markers.Count > 1;
        _auditor.Reset();
        // Two free items and a reserved one give a slot that says 2; a kind with only reserved
        // items gets no slot.
        foreach (var item in marker.AllowedItemsInRadius)
            _auditor.AddCountedItem(item.Properties, item.IsReserved ? 0 : 1, item.IsReserved ? 1 : 0);
        _itemSlots.Reset();
        foreach (var counted in _auditor.CountedItems)
        {
            if (counted.UnreservedCount == 0) continue;
            var slot = _itemSlots.Get(active: true);
            slot.Initialize(
                counted.ItemProperties, counted.UnreservedCount, marker.ReturnIsItemFilterToggled(counted.ItemProperties));
            // Must follow Initialize, which clears the slot's listeners. That clearing also keeps
            // a reused slot from gathering one more listener each frame.
            slot.OnToggleEvent.Add(marker.ToggleItemFilter);
        }
        _itemSlots.Trim();
        _allTaken.SetActive(_itemSlots.Count == 0);

        // A kind at its limit matters only while it is switched on. When one is found, its notice
        // takes precedence over the one for a resting buoy, so the two never show together.
        var atLimit = marker.ItemTypesAtLimit.Find(marker.ReturnIsItemFilterToggled);
        _atLimit.SceneObject.SetActive(atLimit is not null);
        _allOff.SceneObject.SetActive(marker.IsResting && atLimit is null);
        if (atLimit is not null)
            _atLimit.Text = _atLimitText.Text.Replace("%ITEM%", atLimit.LocalizedName, StringComparison.Ordinal);
    }
}
