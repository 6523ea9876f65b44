namespace WrackleGame;

/// <summary>The column of faces at the right edge. A filter chooses whose they are, and puts the worst case first.</summary>
public sealed class DrifterOverview : UiElement, ICancelable, ITooltipNeighbour
{
    public enum Filters
    {
        Morale = 0, MortalDanger = 1, Disease = 2, Thirst = 3, Hunger = 4, Message = 5, Leveled = 6, Homeless = 7,
        Pollution = 8, RadioMessage = 9, None = 256,
    }

    /// <summary>
    /// Seconds. Faces and badges follow a dozen things that change all the time: asking is cheaper than listening.
    /// </summary>
    const float RefreshInterval = 0.25f;

    static readonly GameEventType[] UrgentNews =
    [
        GameEventType.AgentAddedToPlayerCommunity, GameEventType.AgentRemovedFromPlayerCommunity,
        GameEventType.AgentAttributeLeveled, GameEventType.AgentMessageUpdated,
    ];

    [Authored] ChildBehaviourCache<DrifterOverviewPortrait> _drifterPortraits = new();
    [Authored] RadioMessageSenderPortrait _radioSenderPortrait = null!;
    [Authored] DrifterOverviewToggle[] _toggles = [];
    [Authored] SceneObject _board = null!, _nobody = null!;
    /// <summary>As high as the faces in it, for as long as there is room.</summary>
    [Authored] LayoutElement _view = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] RectTransform _nameTag = null!;
    [Authored] Label _nameText = null!;

    // Kept from one sorting to the next, so that equal drifters don't swap places.
    readonly List<Agent> _sorted = [];
    DrifterOverviewPortrait? _named;
    float _nextRefresh;

    /// <summary>Only the filters show, unless a gamepad's own pointer is out, which works them as a mouse does.</summary>
    public bool Minimized { get; private set; }

    public Filters Filter { get; private set; } = Filters.None;

    /// <summary>The faces that a filter has chosen.</summary>
    [OnlyAlive] public RectTransform? BesideTooltips => _board.ActiveSelf ? (RectTransform)_board.Transform : null;

    protected override void OnCreated()
    {
        foreach (var toggle in _toggles)
            toggle.Toggle.ValueChanged.Add(isOn =>
            {
                RequestRefresh(null);
                if (!isOn || toggle.Filter != Filters.RadioMessage || !TryShowWaitingVoices()) return;
                // There is no face to show: the next click is to lead to the radio again.
                toggle.Toggle.IsOn = false;
            });
    }

    protected override void OnEnabled()
    {
        foreach (var type in UrgentNews) GameEventDispatcher.AddListener(type, RequestRefresh);
    }

    protected override void OnLateFrame()
    {
        if (!Minimized && WrackleInputManager.IsJoystick) FollowSelection();
        if (Clock.UnscaledNow >= _nextRefresh && Community.PlayerCommunity is { } town) Refresh(town.Agents);
        if (_board.ActiveSelf) _view.PreferredHeight = ((RectTransform)_drifterPortraits.GetParent()).Height;
        ShowNameTag();
    }

    protected override void OnDisabled()
    {
        foreach (var type in UrgentNews) GameEventDispatcher.RemoveListener(type, RequestRefresh);
        WrackleInputManager.RemoveCancelable(this);
    }

    public static bool ReturnIsEnabledWithFilter(Agent drifter, Filters filter) => filter switch
    {
        Filters.Morale => true,
        Filters.MortalDanger => drifter.Vitals.IsInMortalDanger(),
        Filters.Disease => drifter.Vitals.Pollution.CurrentDisease is not null,
        Filters.Thirst => drifter.Vitals.Thirst.Amount > 0,
        Filters.Hunger => drifter.Vitals.Hunger.Amount > 0,
        Filters.Message => drifter.ReturnHasMessageQueued(),
        Filters.Leveled => drifter.Attributes.SpendablePoints > 0,
        Filters.Homeless => !drifter.HasRoof,
        Filters.Pollution => drifter.Vitals.Pollution.Level > 0,
        _ => false,
    };

    public bool TryCancel()
    {
        foreach (var toggle in _toggles) toggle.Toggle.IsOn = false;
        return true;
    }

    public void ShowOverview() => SetMinimized(false);

    public void HideOverview()
    {
        TryCancel();
        SetMinimized(true);
    }

    public void ShowName(DrifterOverviewPortrait portrait) => _named = portrait;

    public void HideName(DrifterOverviewPortrait portrait)
    {
        if (_named == portrait) _named = null;
    }

    void ShowNameTag()
    {
        var portrait = _named.OrNull();
        _nameTag.SceneObject.SetActive(portrait is { IsActiveAndEnabled: true });
        if (!portrait.Exists()) return;
        _nameText.Text = portrait.Drifter.Name;
        var face = portrait.RectTransform;
        _nameTag.Position = _nameTag.Position with { Y = face.ToWorld(new(face.Rect.Center, 0)).Y };
    }

    void SetMinimized(bool minimized)
    {
        Minimized = minimized;
        _selectableGroup.SceneObject.SetActive(!minimized);
        RequestRefresh(null);
    }

    /// <summary>Who holds a gamepad's button for the faces wants to see some: those of the filter that is selected.</summary>
    void FollowSelection()
    {
        var selected = Array.Find(_toggles, static toggle => toggle.Toggle.IsSelected);
        // Callers who wait have no face, and choosing them leads to the radio.
        var leadsAway = selected.OrNull()?.Filter == Filters.RadioMessage
            && GameManager.RadioMessagesManager.MessageUnderWay is null;
        if (!selected.Exists() || leadsAway)
        {
            if (!Array.Exists(_toggles, static toggle => toggle.Toggle.IsOn)) _toggles[0].Toggle.IsOn = true;
        }
        else if (!selected.Toggle.IsOn)
        {
            selected.Toggle.IsOn = true;
            // A tab's tooltip goes when its page shows, but faces don't say what they have in common.
            TooltipPanel.ShowTooltip(selected.Get<Tooltip>()!, delayed: true);
        }
    }

    void RequestRefresh(GameEvent? gameEvent) => _nextRefresh = 0;

    /// <summary>Callers have no face before one is answered: a click leads to the radio, where they are heard.</summary>
    static bool TryShowWaitingVoices()
    {
        if (!GameManager.RadioMessagesManager.IsReceivingRadioSignals) return false;
        var buildings = Community.PlayerCommunity?.StandingBuildables;
        if (buildings?.FirstOrDefault(building => building.Get<Radio>().Exists()) is not { } shack) return false;
        new BuildableObjectOfInterest(shack.SceneObject, shack.Properties, selectObjectOfInterest: true).NotificationLeftClick();
        return true;
    }

    void Refresh(List<Agent> drifters)
    {
        _nextRefresh = Clock.UnscaledNow + RefreshInterval;
        Filter = Filters.None;
        var radio = GameManager.RadioMessagesManager;
        var call = radio.MessageUnderWay;
        foreach (var toggle in _toggles)
        {
            var count = toggle.Filter == Filters.RadioMessage && (call is not null || radio.IsReceivingRadioSignals) ? 1 : 0;
            foreach (var drifter in drifters)
                if (ReturnIsEnabledWithFilter(drifter, toggle.Filter)) count++;
            toggle.ShowCount(count);
            if (toggle.Toggle.IsOn) Filter = toggle.Filter;
        }
        var showsFaces = !Minimized || WrackleInputManager.IsJoystickMouse;
        _drifterPortraits.Reset();
        if (showsFaces && Filter != Filters.None) ShowPortraits(drifters);
        _drifterPortraits.Trim();
        var showsCaller = showsFaces && Filter == Filters.RadioMessage && call is not null;
        _radioSenderPortrait.SceneObject.SetActive(showsCaller);
        _radioSenderPortrait.Initialize(showsCaller ? call : null);
        _nobody.SetActive(!showsCaller && _drifterPortraits.Count == 0);
        _board.SetActive(showsFaces && Filter != Filters.None);
        // A gamepad's list closes with the button that holds it open.
        if (_board.ActiveSelf && !WrackleInputManager.IsJoystick) WrackleInputManager.PushCancelable(this);
        else WrackleInputManager.RemoveCancelable(this);
    }

    public Front Front => Front.Panel;

    void ShowPortraits(List<Agent> drifters)
    {
        _sorted.RemoveAll(drifter => !drifter.Exists() || !drifter.InPlayerCommunity());
        foreach (var drifter in drifters) _sorted.AddUnique(drifter);
        // A face that the pointer rests on must still be there for the click.
        if (!_named.Exists()) Sorting.SlowSort(_sorted, Compare);
        foreach (var drifter in _sorted)
            if (ReturnIsEnabledWithFilter(drifter, Filter)) _drifterPortraits.Get(active: true).Initialize(drifter, this);
    }

    int Compare(Agent x, Agent y) => Urgency(y).CompareTo(Urgency(x));

    float Urgency(Agent drifter) => Filter switch
    {
        Filters.Morale => -drifter.Morale.CurrentMorale,
        Filters.Thirst => drifter.Vitals.Thirst.Amount,
        Filters.Hunger => drifter.Vitals.Hunger.Amount,
        Filters.Leveled => drifter.Attributes.SpendablePoints,
        Filters.Pollution => drifter.Vitals.Pollution.Level,
        _ => 0,
    };
}
