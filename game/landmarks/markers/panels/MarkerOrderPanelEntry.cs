namespace WrackleGame;

/// <summary>One buoy in the list of all: what it gathers, and how many of its crew are at it.</summary>
public sealed class MarkerOrderPanelEntry : UiElement, ITextVariables
{
    [Authored] Image _markerIcon = null!;
    [Authored] Label _drifterCount = null!;
    [Authored] ChildBehaviourCache<MarkerIcon> _itemIcons = new();
    [Authored] Button _selectButton = null!, _promoteButton = null!;
    [Authored] Draggable _dragElement = null!;

    (int AtWork, int Limit)? _shownCrew;

    public Marker Marker { get; private set; } = null!;

    protected override void OnLateFrame()
    {
        if (!Marker.Exists() || Marker.Project is not { } project) return;
        var crew = (project.Assignments.Count, project.AssignmentLimit);
        if (crew != _shownCrew) (_shownCrew, _drifterCount.Text) = (crew, $"{crew.Count}/{crew.AssignmentLimit}");
        _promoteButton.Interactable = ReturnPanelIndex() > 0;
        UpdateIcons();
    }

    protected override void OnDisabled() => ShowCircle(false);

    public void Initialize(Marker marker, MarkerOrderPanel markerOrderPanel)
    {
        (Marker, _markerIcon.Sprite) = (marker, marker.MarkerCursorProperties.AgentIconSprite);
        _selectButton.Clicked.Add(SelectMarker);
        _promoteButton.Clicked.Add(() => markerOrderPanel.Promote(this));
        // The buoy's own panel would take this one's place in the dock, so a drag only shows which buoy it is.
        _dragElement.BeginDrag.Add(() => ShowCircle(true));
        _dragElement.MainScroll?.OnDraggableChangedPositionEvent.Add(() => ShowCircle(false));
        UpdateIcons();
    }

    public string ReplaceVariables(string text) =>
        text.Replace("%ALERTS%", Marker.Exists() ? Marker.DescribeAlerts() : "", StringComparison.Ordinal);

    public int ReturnPanelIndex() => Transform.SiblingIndex;

    /// <summary>The view goes to the buoy, and its panel opens.</summary>
    public void SelectMarker()
    {
        if (!Marker.Exists()) return;
        if (CameraController.Instance.OrNull() is { } camera) camera.Lock(Marker.SceneObject, camera.CurrentZoomLevel);
        Selector.Select(Marker.SceneObject, ObjectType.Marker, playSelectionSound: true);
    }

    void ShowCircle(bool isShown)
    {
        if (Marker.Exists() && !Selector.ReturnIsSelected(Marker.SceneObject))
            Marker.ShowMarkerHighlight(isShown, selected: true);
    }

    void UpdateIcons()
    {
        _itemIcons.Reset();
        foreach (var kind in Marker.ItemTypesInRange)
            if (Marker.ReturnIsItemFilterToggled(kind)) _itemIcons.Get(active: true).Initialize(kind);
        _itemIcons.Trim();
    }
}
