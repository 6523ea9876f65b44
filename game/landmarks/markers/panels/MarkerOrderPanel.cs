namespace WrackleGame;

/// <summary>All buoys, one a row. Dragging a row decides which of them drifters go to first.</summary>
public sealed class MarkerOrderPanel : Panel
{
    [Authored] MarkerOrderPanelEntry _entryPrefab = null!;
    [Authored] Transform _entryParent = null!;
    [Authored] DraggableScrollRect _markerScrollRect = null!;
    [Authored] SceneObject _emptyNotice = null!, _hint = null!;
    [Authored] Button _closeButton = null!;

    readonly List<MarkerOrderPanelEntry> _entries = [];

    static Community Town => Community.PlayerCommunity!;

    public override void Initialize()
    {
        _closeButton.Clicked.Add(() => GameManager.UIManager.OrNull()?.ClosePanel(ID));
        _markerScrollRect.OnDraggableChangedPositionEvent.Add(UpdateMarkerEntriesProjectOrder);
    }

    protected override void OnOpened(IPanelContext? context) => UpdatePanel();

    protected override void OnLateFrame() => UpdatePanel();

    /// <summary>The buoys' projects trade places in the town's queue; all other work keeps its own.</summary>
    public void UpdateMarkerEntriesProjectOrder()
    {
        UpdatePanel();
        List<Marker> order = [.. _entries.OrderBy(entry => entry.ReturnPanelIndex()).Select(entry => entry.Marker)];
        var projects = order.Select(marker => marker.Project).OfType<Project>().ToList();
        var places = projects.Select(project => Town.Projects.IndexOf(project)).Order().ToList();
        foreach (var (place, project) in places.Zip(projects)) Town.Projects[place] = project;
        // Saves and the buttons for the next buoy follow this list.
        Town.Markers.Clear();
        Town.Markers.AddRange(order);
    }

    /// <summary>For those who can't drag: one place up.</summary>
    public void Promote(MarkerOrderPanelEntry entry)
    {
        entry.Transform.SiblingIndex = Math.Max(0, entry.ReturnPanelIndex() - 1);
        UpdateMarkerEntriesProjectOrder();
    }

    void UpdatePanel()
    {
        for (var i = _entries.Count - 1; i >= 0; i--)
            if (!Town.Markers.Contains(_entries[i].Marker)) RemoveEntry(_entries[i]);
        if (_entries.Count < Town.Markers.Count) Town.Markers.ForEach(CreateEntry);
        _emptyNotice.SetActive(_entries.Count == 0);
        _hint.SetActive(_entries.Count > 1);
    }

    void CreateEntry(Marker marker)
    {
        if (_entries.Exists(entry => entry.Marker == marker)) return;
        _entries.Add(_entryPrefab.Instantiate(_entryParent));
        _entries[^1].Initialize(marker, this);
    }

    void RemoveEntry(MarkerOrderPanelEntry entry)
    {
        _entries.Remove(entry);
        entry.SceneObject.SetActive(false);
        entry.SceneObject.Destroy();
    }
}
