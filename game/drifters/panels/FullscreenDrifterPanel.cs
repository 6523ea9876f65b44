namespace WrackleGame;

/// <summary>A page of the <see cref="FullscreenDrifterPanel"/>: a table with one row beside each name of its list.</summary>
public abstract class DrifterPanelBase : Panel
{
    public abstract void UpdateDrifters(IReadOnlyList<Agent> drifters);

    public abstract void SetSelectedDrifter(Agent drifter);
}

/// <summary>
/// All drifters at once: their names at the left, one page of settings beside them, and the chosen one's portrait.
/// </summary>
public sealed class FullscreenDrifterPanel : Panel, IAgentReference
{
    static readonly GameEventType[] Comings =
        [GameEventType.AgentAddedToPlayerCommunity, GameEventType.AgentRemovedFromPlayerCommunity, GameEventType.AgentDeath];

    [Authored] DrifterPanelBase[] _drifterPanels = [];
    [Authored] ChildBehaviourCache<Label> _drifterListItemCache = new();
    [Authored] Label _name = null!;
    [Authored] Image _portrait = null!;
    [Authored] Button _closeButton = null!;
    [Authored] SelectableGroup _selectableGroup = null!;

    DrifterPanelBase? _activePanel;

    public Agent? AgentReference { get; private set; }
    public Signal OnAgentUpdated { get; } = new();

    public override PanelID ID => Page.ID;
    public override TermRef Title => Page.Title;

    DrifterPanelBase Page => _activePanel.OrNull() ?? _drifterPanels[0];

    public override void Initialize() => _closeButton.Clicked.Add(ClickClose);

    public override bool CanBeOpened(PanelID id, IPanelContext? context) =>
        Array.Exists(_drifterPanels, page => page.CanBeOpened(id, context));

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (Array.Find(_drifterPanels, page => page.Open(id, context)) is not { } opened) return false;
        if (_activePanel != opened) _activePanel.OrNull()?.Close();
        _activePanel = opened;
        if (context is Agent { IsAlive: true } drifter) AgentReference = drifter;
        SceneObject.SetActive(true);
        UpdateDrifterList(null);
        return true;
    }

    // The page tells the town that it has closed.
    public override void Close() => SceneObject.SetActive(false);

    protected override void OnEnabled()
    {
        foreach (var type in Comings) GameEventDispatcher.AddListener(type, UpdateDrifterList);
        GameEventDispatcher.AddListener(GameEventType.AgentFullscreenPanelRefresh, OnRowEntered);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Comings) GameEventDispatcher.RemoveListener(type, UpdateDrifterList);
        GameEventDispatcher.RemoveListener(GameEventType.AgentFullscreenPanelRefresh, OnRowEntered);
        if (AgentReference.Exists()) PortraitGenerator.DisableDynamicPortraitDrifter(AgentReference.Descriptor);
        _activePanel.OrNull()?.Close();
        Closed.Raise();
    }

    public void SelectDrifter(Agent drifter)
    {
        AgentReference = drifter;
        _name.Text = drifter.Name;
        PortraitGenerator.EnableDynamicPortraitDrifter(drifter.Descriptor);
        _portrait.Texture = PortraitGenerator.DynamicPortrait;
        Page.SetSelectedDrifter(drifter);
        OnAgentUpdated.Raise();
    }

    void UpdateDrifterList(GameEvent? gameEvent)
    {
        var drifters = Community.PlayerCommunity?.Agents ?? [];
        _drifterListItemCache.Reset();
        foreach (var drifter in drifters) _drifterListItemCache.Get(active: true).Text = drifter.Name;
        _drifterListItemCache.Trim();
        Page.UpdateDrifters(drifters);
        if (drifters.Count > 0) SelectDrifter(drifters.Contains(AgentReference!) ? AgentReference! : drifters[0]);
        _selectableGroup.Initialize(clearSelected: false);
    }

    void OnRowEntered(GameEvent? gameEvent)
    {
        if ((gameEvent as AgentEvent)?.Agent.OrNull() is { } drifter) SelectDrifter(drifter);
    }
}
