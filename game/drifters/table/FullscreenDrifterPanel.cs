/*
 * Ties together a scrolling table, a list of names, the pages of which one is active, and the
 * portrait of the chosen drifter. Open finds the page for the panel ID, then UpdateDrifterList
 * gives the table its row count; the table raises ViewChanged, and FillRows hands the drifters in
 * view to the names and the page. The choice is kept in AgentReference, and ShowSelection passes
 * it on to the table's mark and the page's cursor. Initialize must run before this, as it connects
 * the table's signals.
 */
namespace WrackleGame;

/// <summary>
/// All drifters at once: their names at the left, one page of settings beside them, and the chosen one's portrait. Only the rows
/// in view exist; scrolling hands them to other drifters.
/// </summary>
public sealed class FullscreenDrifterPanel : Panel, IAgentReference
{
    static readonly GameEventType[] Comings =
        [GameEventType.AgentAddedToPlayerCommunity, GameEventType.AgentRemovedFromPlayerCommunity, GameEventType.AgentDeath];

    [Authored] DrifterPanelBase[] _drifterPanels = [];
    [Authored] TabGroup _tabs = null!;
    [Authored] DrifterTable _table = null!;
    [Authored] ChildBehaviourCache<DrifterListItem> _drifterListItemCache = new();
    [Authored] Label _name = null!;
    [Authored] PortraitDynamic _portrait = null!;
    [Authored] Button _closeButton = null!;

    readonly List<Agent> _driftersInView = [];
    DrifterPanelBase? _activePanel;

    public Agent? AgentReference { get; private set; }
    public Signal OnAgentUpdated { get; } = new();

    public override PanelID ID => Page.ID;
    public override TermRef Title => Page.Title;

    /// <summary>
    /// Until a page has been opened the first one stands in, also for ID and Title, so the array
    /// must not be empty.
    /// </summary>
    DrifterPanelBase Page => _activePanel.OrNull() ?? _drifterPanels[0];

    static List<Agent> Drifters => Community.PlayerCommunity?.Agents ?? [];

    /// <summary>
    /// -1 when nobody is chosen or the chosen drifter is no longer in the list; MarkRow then hides
    /// its mark.
    /// </summary>
    int SelectedIndex => Drifters.IndexOf(AgentReference!);

    public override void Initialize()
    {
        _closeButton.Clicked.Add(ClickClose);
        _table.ViewChanged.Add(FillRows);
        _table.Moved.Add(OnMove);
        // A function and not a cell, because the page and its selected cell change while the table
        // stays.
        _table.Cursor = () => Page.SelectedCell;
        foreach (var page in _drifterPanels) page.Initialize();
    }

    public override bool CanBeOpened(PanelID id, IPanelContext? context) =>
        Array.Exists(_drifterPanels, page => page.CanBeOpened(id, context));

    public override bool Open(PanelID id, IPanelContext? context)
    {
        // Opening is itself the test: the first page that accepts is open afterwards and later
        // ones aren't asked. If all refuse, nothing here has changed yet.
        if (Array.Find(_drifterPanels, page => page.Open(id, context)) is not { } opened) return false;
        if (_activePanel.Exists() && _activePanel != opened && _activePanel.IsOpen()) _activePanel.Close();
        // Set before the list is updated, because FillRows fills whichever page this names.
        _activePanel = opened;
        if (context is Agent { IsAlive: true } drifter) AgentReference = drifter;
        SceneObject.SetActive(true);
        _tabs.Select(opened.Tab);
        UpdateDrifterList(null);
        // Asked for only after the update, which may have moved the choice. Without a drifter as
        // context the table isn't told to scroll.
        if (context is Agent) _table.Reveal(SelectedIndex);
        return true;
    }

    // The page tells the town that it has closed.
    public override void Close() => SceneObject.SetActive(false);

    protected override void OnEnabled()
    {
        foreach (var type in Comings) GameEventDispatcher.AddListener(type, UpdateDrifterList);
        GameEventDispatcher.AddListener(GameEventType.AgentFullscreenPanelRefresh, OnRowEntered);
        // The cells are switched on only after the window, and as nobody's selection.
        FinalUpdate.RegisterOneShot(ShowSelection);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Comings) GameEventDispatcher.RemoveListener(type, UpdateDrifterList);
        GameEventDispatcher.RemoveListener(GameEventType.AgentFullscreenPanelRefresh, OnRowEntered);
        // Close only switches the window off, so the page is closed here, which also covers the
        // window being hidden in another way.
        _activePanel.OrNull()?.Close();
        Closed.Raise();
    }

    public void SelectDrifter(Agent drifter)
    {
        AgentReference = drifter;
        _name.Text = drifter.Name;
        _portrait.Enable(drifter.Descriptor);
        ShowSelection();
        OnAgentUpdated.Raise();
    }

    /// <summary>Nothing happens beyond either end of the list.</summary>
    public void TrySelectDrifter(int index)
    {
        // With 5 drifters, 0 to 4 pass. Up from the first gives -1 and stops here; with nobody
        // chosen, down leads from -1 to 0.
        if (!Drifters.IsValidIndex(index)) return;
        _table.Reveal(index);
        SelectDrifter(Drifters[index]);
    }

    void OnMove(MoveDirection direction)
    {
        if (direction == MoveDirection.Up) TrySelectDrifter(SelectedIndex - 1);
        else if (direction == MoveDirection.Down) TrySelectDrifter(SelectedIndex + 1);
        else Page.OnMove(direction);
    }

    void UpdateDrifterList(GameEvent? gameEvent)
    {
        // Refills the rows even if the count is the same, as it is when one drifter has left and
        // another has come.
        _table.SetRowCount(Drifters.Count);
        // A chosen drifter who is gone has index -1, which becomes 0, so the choice falls to the
        // first in the list.
        if (Drifters.Count > 0) SelectDrifter(Drifters[Math.Max(0, SelectedIndex)]);
        else _portrait.Disable();
    }

    void FillRows()
    {
        _driftersInView.Clear();
        // With a first row of 3 and 12 rows in view, these are the drifters at 3 to 14, or fewer
        // if the list ends sooner.
        _driftersInView.AddRange(Drifters.Skip(_table.FirstRow).Take(_table.RowsInView));
        _drifterListItemCache.Reset();
        foreach (var drifter in _driftersInView) _drifterListItemCache.Get(active: true).Initialize(drifter);
        _drifterListItemCache.Trim();
        Page.UpdateDrifters(_driftersInView);
        // The rows may now belong to other drifters, so the mark and the selected cell have to be
        // found again.
        ShowSelection();
    }

    void ShowSelection()
    {
        _table.MarkRow(SelectedIndex);
        Page.SetSelectedDrifter(AgentReference);
    }

    void OnRowEntered(GameEvent? gameEvent)
    {
        // Entering another cell of the chosen drifter's row changes nothing, so the portrait isn't
        // set up again.
        if ((gameEvent as AgentEvent)?.Agent.OrNull() is { } drifter && drifter != AgentReference) SelectDrifter(drifter);
    }
}
