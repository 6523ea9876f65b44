namespace WrackleGame;

/// <summary>
/// The radio shack's part of the building panel: the way to the calls, and a list of trades that are still out there.
/// </summary>
public sealed class RadioPanel : Txt_DropdownItemFormatter, IBuildablePanelElement
{
    [Authored] Button _button = null!;
    [Authored] TermRef _heldUp;

    /// <summary>In place of the list once nobody is missing.</summary>
    [Authored] SceneObject _allAboard = null!;
    [Authored] SceneObject _list = null!;

    readonly GameEventListeners _listeners = new();
    IReadOnlyList<AgentProfile> _specialists = [];

    public BuildablePanelElementId Id => BuildablePanelElementId.Radio;

    protected override void OnCreated()
    {
        base.OnCreated();
        _button.Clicked.Add(OnButtonClick);
        // Nothing is wrong with the radio then, but somebody talks on deck.
        _button.Get<NonInteractableTooltip>()!.ExactReason =
            () => GameManager.RadioMessagesManager.IsReceivingRadioSignals ? _heldUp.Text : "";
    }

    protected override void OnEnabled()
    {
        _listeners.Add(GameEventType.RadioMessageManagerStateUpdated, OnUpdateInteractable);
        _listeners.Add(GameEventType.PanelClosed, OnUpdateInteractable);
        _listeners.Add(GameEventType.AgentAddedToPlayerCommunity, OnCrewChanged);
        _listeners.Add(GameEventType.AgentRemovedFromPlayerCommunity, OnCrewChanged);
    }

    protected override void OnDisabled() => _listeners.RemoveAll();

    public bool Activate(Buildable buildable, bool finished)
    {
        if (!finished || !buildable.TryReturnBuildableExtendable<Radio>(out var radio)) return false;
        SceneObject.SetActive(true);
        if (_specialists.Count == 0)
        {
            _specialists = radio.Specialists;
            Initialize(_specialists.Select(specialist => specialist.PastBackground?.Name.ToString() ?? ""));
        }
        OnUpdateInteractable();
        OfferList();
        return true;
    }

    public void Deactivate() => SceneObject.SetActive(false);

    protected override void AddItem(DropdownItem item, int index)
    {
        item.Toggle.Interactable = IsInteractable(_specialists[index]);
        item.SceneObject.SetActive(IsStillOutThere(_specialists[index]));
    }

    /// <summary>Neither aboard nor on the compass.</summary>
    static bool IsInteractable(AgentProfile specialist) => specialist.PastBackground is { } trade
        && !IsAboard(specialist) && !WorldMapCompass.HasBearingTo(trade.ScoutingId);

    /// <summary>Whoever has died as one of us isn't.</summary>
    static bool IsStillOutThere(AgentProfile specialist) =>
        !IsAboard(specialist) && !GameManager.RadioMessagesManager.HasEverJoined(specialist);

    static bool IsAboard(AgentProfile specialist) =>
        Community.PlayerCommunity!.Agents.Exists(agent => agent.Descriptor.PastBackground == specialist.PastBackground);

    static void OnButtonClick()
    {
        GameManager.UIManager?.ClosePanel(PanelID.BuildablePanel);
        GameManager.UIManager?.DisplayPanel(PanelID.RadioMessagePanel);
    }

    void OnUpdateInteractable() => _button.Interactable = GameManager.RadioMessagesManager.IsReceivingRadioSignals
        && GameManager.UIManager is { } ui && !ui.IsPanelOpen(PanelID.DialoguePanel)
        && !ui.IsPanelOpen(PanelID.RadioMessagePanel);

    void OfferList()
    {
        var isAnybodyMissing = _specialists.Any(IsStillOutThere);
        _list.SetActive(isAnybodyMissing);
        _allAboard.SetActive(!isAnybodyMissing);
    }

    void OnCrewChanged()
    {
        OfferList();
        if (SelectedIndex >= 0 && !IsInteractable(_specialists[SelectedIndex])) ClearSelectedIndex();
    }
}
