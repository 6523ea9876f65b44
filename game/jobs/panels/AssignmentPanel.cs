/*
 * Builds a grid with a column for each duty and a row for each drifter of the player's community,
 * plus a template row for newcomers. The columns are made on the first opening and then kept,
 * because the boxes of every row follow their order. Rows are matched with the community on
 * opening, and again in late frames for as long as _isOutOfDate is set. Icons and rows hand their
 * steps back to StepAll, so that one action makes one sound.
 */
namespace WrackleGame;

/// <summary>The standing orders: what newcomers start with, and whole columns and rows of duties changed at once.</summary>
public sealed class AssignmentPanel : Panel
{
    /// <summary>A large town's rows are made over several frames.</summary>
    const int NewRowsPerFrame = 8;

    [Authored] ChildBehaviourCache<AssignmentIcon> _icons = new();
    [Authored] AssignmentPanelEntry _templateEntry = null!;
    [Authored] AssignmentPanelEntry _entryPrefab = null!;
    [Authored] Transform _entryParent = null!;
    [Authored] Button _closeButton = null!, _backButton = null!;
    [Authored] CtlmapAction _decreaseAction = new();
    [Authored] SoundEvent? _raiseSound, _lowerSound, _errorSound;

    readonly Dictionary<Agent, AssignmentPanelEntry> _entries = [];
    /// <summary>
    /// Set when the community's drifters change, and kept while some of them still lack a row.
    /// </summary>
    bool _isOutOfDate;

    public List<AssignmentType> DisplayedAssignments { get; } = [];

    public override void Initialize()
    {
        _closeButton.Clicked.Add(ClickClose);
        _backButton.Clicked.Add(() => GameManager.UIManager?.DisplayPanel(PanelID.AssignmentPanel));
    }

    protected override void OnOpened(IPanelContext? context)
    {
        // Without this check a second opening would add every column again.
        if (DisplayedAssignments.Count == 0) MakeColumns();
        Community.PlayerCommunity!.AgentsUpdatedEvent.AddOnce(OnDriftersUpdated);
        // The newcomers' row is not in _entries, so UpdatePanels doesn't reach it.
        _templateEntry.UpdateEntry();
        UpdatePanels();
        _decreaseAction.ActivateWait(CtlmapComponent.Wait.None);
        // Its button goes on in a talk elsewhere.
        _decreaseAction.Enable();
    }

    protected override void OnLateFrame()
    {
        if (_isOutOfDate) UpdatePanels();
        var selected = EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<IStepped>();
        _decreaseAction.Offer(selected.OrNull()?.CanStep(increase: false) ?? false);
        if (_decreaseAction.GetButtonDown()) selected!.Step(increase: false);
    }

    protected override void OnClose()
    {
        _decreaseAction.Disable();
        _decreaseAction.Offer(false);
    }

    public void UpdatePriorityForAllEntries(bool increase, AssignmentType type) =>
        StepAll(_entries.Values.Prepend(_templateEntry).Select(entry => entry.ReturnBox(type)), increase);

    /// <summary>A whole row or column, with one sound. What is at its end already stays there.</summary>
    public void StepAll(IEnumerable<AssignmentBox> boxes, bool increase)
    {
        // The count does the work too: it runs TryStep on every box. Any or a similar early exit
        // would stop at the first box that changed.
        var changed = boxes.Count(box => box.TryStep(increase));
        AudioManager.Play(changed == 0 ? _errorSound : increase ? _raiseSound : _lowerSound);
    }

    void MakeColumns()
    {
        foreach (var setting in ProjectSettings.Instance.AssignmentSettings)
        {
            if (setting.Type == AssignmentType.None) continue;
            _icons.Get(active: true).Initialize(this, setting);
            DisplayedAssignments.Add(setting.Type);
        }
        // Only after the loop, since the row makes one box for each type in DisplayedAssignments.
        _templateEntry.Initialize(null, this);
    }

    void UpdatePanels()
    {
        var drifters = Community.PlayerCommunity!.Agents;
        foreach (var (drifter, entry) in _entries)
        {
            // Removing an entry from a Dictionary while looping over it is allowed in modern .NET,
            // whereas adding one would break the loop. That is why new rows wait for the loop
            // below.
            if (drifters.Contains(drifter)) entry.UpdateEntry();
            else if (_entries.Remove(drifter)) entry.SceneObject.Destroy();
        }
        foreach (var drifter in drifters.Where(drifter => !_entries.ContainsKey(drifter)).Take(NewRowsPerFrame).ToList())
            (_entries[drifter] = _entryPrefab.Instantiate(_entryParent)).Initialize(drifter, this);
        // With 20 drifters and no rows yet, three passes leave 8, 16 and 20 rows, and the last one
        // clears the flag. Rows of departed drifters are gone by now, so the counts can be
        // compared.
        _isOutOfDate = _entries.Count < drifters.Count;
    }

    void OnDriftersUpdated() => _isOutOfDate = true;
}
