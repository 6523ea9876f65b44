namespace WrackleGame;

/// <summary>A node's card in the tech tree: what it is called, costs and grants, and how far the town is with it.</summary>
public sealed class TechTreePanelNode : Selectable, IPointerClickHandler, ISubmitHandler, ISubmitInfo
{
    /// <summary>The names are also those of the card's <see cref="GraphicStates"/>.</summary>
    public enum NodeStates { None = 0, Locked = 1, Researchable = 2, Researched = 3 }

    public const string UnknownCharacter = "?";

    static readonly GameEventType[] Changes =
    [
        GameEventType.ResearchProgressPointsUpdated, GameEventType.ResearchStarted, GameEventType.ResearchCancelled,
        GameEventType.ResearchFinished, GameEventType.ResearchStationBuilt, GameEventType.ResearchStationStart,
        GameEventType.ResearchStationStop, GameEventType.BuildableBuilt, GameEventType.BuildableSalvaged,
        GameEventType.BuildableKept, GameEventType.AgentRescue, GameEventType.AgentDeath, GameEventType.QuestUpdated,
    ];

    [Authored] Label _title = null!;
    [Authored] Image _icon = null!;
    [Authored] Sprite _unknowIcon = null!;
    [Authored] ChildBehaviourCache<TechTreePanelRequirement> _requirementIconCache = new();
    [Authored] ChildBehaviourCache<TechTreePanelUnlockable> _unlockableIconCache = new();
    [Authored] ImageSegmentBar _progressBar = null!;
    [Authored] ResearchGear _gear = null!;
    [Authored] SceneObject _chosenMark = null!;
    [Authored] SceneObject _researchingMark = null!;
    [Authored] SceneObject _researchedMark = null!;
    [Authored] SceneObject _questMark = null!;
    [Authored] SceneObject _outOfReachMark = null!;
    [Authored] TermRef _startHint, _stopHint;

    /// <summary>How many of the panel's units lie between two columns and two rows, before the multiplier.</summary>
    [Authored] Vector2 _axisMultiplier = new(1, -1);
    [Authored] float _positionMultiplier = 1.25f;

    ISelectableMoveHandler _moveHandler = null!;
    List<GraphicStates> _graphicStates = [];

    public TechTreeNode Node { get; private set; } = null!;
    public NodeStates State { get; private set; }

    /// <summary>The quest that waits for this idea, or for one that it leads to.</summary>
    public Quest? Quest { get; private set; }
    public Signal<TechTreePanelNode> OnClick { get; } = new();
    public Signal OnUpdated { get; } = new();

    public TermRef SubmitHint => TownResearch.IsCurrentResearch(Node) ? _stopHint
        : CanStart ? _startHint
        : default;

    /// <summary>The player can choose the node for the town's research now.</summary>
    public bool CanStart => BuildingDevTools.InstantUnlock && !Node.IsUnlocked() || TownResearch.CanStartResearch(Node);

    /// <summary>Where lines leave and arrive, in the container's coordinates.</summary>
    public Vector2 EdgeStart => RectTransform.AnchoredPosition + new Vector2(RectTransform.Width / 2, 0);
    public Vector2 EdgeEnd => RectTransform.AnchoredPosition - new Vector2(RectTransform.Width / 2, 0);

    /// <summary>The room between the cards of two columns.</summary>
    public float Gap => _positionMultiplier * _axisMultiplier.X - RectTransform.Width;

    static CommunityResearch TownResearch => Community.PlayerCommunity!.Research;

    IEnumerable<GameEventType> Events =>
        Changes.Concat(Node.Requirements.Select(requirement => requirement.UpdateGUIEvent).OfType<GameEventType>());

    protected override void OnEnabled()
    {
        base.OnEnabled();
        foreach (var type in Events) GameEventDispatcher.AddListener(type, OnResearchEvent);
        OnResearchEvent(null);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var type in Events) GameEventDispatcher.RemoveListener(type, OnResearchEvent);
    }

    /// <summary>What a card for a node covers. The template is asked.</summary>
    public Rect ReturnArea(TechTreeNode node) =>
        new(_positionMultiplier * node.Position * _axisMultiplier - RectTransform.SizeDelta / 2, RectTransform.SizeDelta);

    /// <summary>Fits the copy to its node, and shows it: the template is inactive.</summary>
    public void Initialize(TechTreeNode node, Vector2 offset, ISelectableMoveHandler moveHandler)
    {
        (Node, _moveHandler) = (node, moveHandler);
        SceneObject.Name = node.AssetName;
        RectTransform.AnchoredPosition = ReturnArea(node).Center + offset;
        _graphicStates = GetAllInChildren<GraphicStates>(includeInactive: true);
        SceneObject.SetActive(true);
    }

    public void ShowChosen(bool isChosen) => _chosenMark.SetActive(isChosen);

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button != MouseButton.Left) return;
        OnClick.Raise(this);
        if (e.ClickCount == 2 && !TownResearch.IsCurrentResearch(Node)) OnInteract();
    }

    // Only a click chooses a card: a press may be the start of a drag.
    public override void OnPointerDown(PointerEvent e) { }

    public void OnSubmit(UiEvent e) => OnInteract();

    public override void OnMove(MoveEvent e) => _moveHandler.OnMove(this, e);

    /// <summary>Starts the research, or stops it when it is the current one.</summary>
    public void OnInteract()
    {
        EventSystem.SpendPress(hasTurned: true);
        if (TownResearch.IsCurrentResearch(Node)) TownResearch.CancelResearch();
        else if (!CanStart) return;
        else if (BuildingDevTools.InstantUnlock)
        {
            Node.Unlock();
            GameEventDispatcher.Dispatch(GameEventType.ResearchFinished);
        }
        else TownResearch.StartResearch(Node);
    }

    void OnResearchEvent(GameEvent? gameEvent)
    {
        State = Node.IsUnlocked() ? NodeStates.Researched
            : BuildingDevTools.InstantUnlock || Node.IsResearchable() ? NodeStates.Researchable
            : NodeStates.Locked;
        foreach (var look in _graphicStates) look.SetState($"{State}");
        var isCurrent = TownResearch.IsCurrentResearch(Node);
        _researchingMark.SetActive(isCurrent);
        _researchedMark.SetActive(State == NodeStates.Researched);
        _outOfReachMark.SetActive(Node.IsOutOfReach());
        Quest = StoryManager.ReturnIdeas().FirstOrDefault(wanted => wanted.Idea == Node).Quest;
        _questMark.SetActive(Quest is not null);
        _gear.SceneObject.SetActive(isCurrent);
        var isUnderWay = TownResearch.TryResearchGetProgress(Node, out var progress) && State != NodeStates.Researched;
        _progressBar.SceneObject.SetActive(isUnderWay);
        if (isUnderWay) _progressBar.SetValue(progress, Node.Cost);
        UpdateTitleIconAndUnlockables();
        UpdateRequirements();
        OnUpdated.Raise();
    }

    void UpdateTitleIconAndUnlockables()
    {
        _title.Text = Node.GetNameUnknownified(UnknownCharacter);
        _icon.Sprite = Node.IsUnknown() ? _unknowIcon : Node.Icon;
        _unlockableIconCache.Reset();
        foreach (var unlockable in Node.ShownUnlockables)
            _unlockableIconCache.Get(active: true).Initialize(Node, unlockable);
        _unlockableIconCache.Trim();
    }

    void UpdateRequirements()
    {
        _requirementIconCache.Reset();
        foreach (var requirement in State == NodeStates.Researched ? [] : Node.Requirements)
            if (!requirement.Flags.HasFlag(TechTreeRequirementFlags.Hidden))
                _requirementIconCache.Get(active: true).Initialize(requirement);
        _requirementIconCache.Trim();
    }
}
