/*
 * Follows the selection and turns buttons, fields and a slider into changes to the selected
 * drifter. OnSelectionUpdate refills the controls and sets _selectedAgent at the end; the handlers
 * made by the Bind overloads read that field when they run, so one subscription serves whoever is
 * selected later. OnEnabled subscribes to selection and diet mode, and OnDisabled takes both back.
 * BindDrifterControls should run once, as a second call would double each handler.
 */
namespace WrackleGame;

/// <summary>The controls that are shown while a drifter is selected.</summary>
public sealed partial class AgentDevTools
{
    /// <summary>The row of hunger or thirst: days gone without, and what a day takes.</summary>
    public readonly record struct DietRow(
        [field: Authored] Button Decrease, [field: Authored] Button Increase, [field: Authored] InputField Requirement);

    [Authored] SceneObject _drifterVitalParent = null!;
    [Authored] Label _nameText = null!;
    [Authored] Image _drifterPortraitImage = null!;
    [Authored] DietRow _thirst, _hunger;
    [Authored] Slider _pollutionSlider = null!;
    [Authored] Button _finishDiseaseButton = null!, _experienceButton = null!, _restoreButton = null!, _killButton = null!;
    [Authored] ChildBehaviourCache<AgentDevToolAttributeEntry> _entries = null!;
    [Authored] float _experienceGains = 100;

    /// <summary>
    /// Null while no drifter is selected and during a refill, so the handlers test it before they
    /// act.
    /// </summary>
    Agent? _selectedAgent;

    protected override void OnEnabled()
    {
        Selector.SelectedObjectsUpdatedEvent.Add(OnSelectionUpdate);
        GameEventDispatcher.AddListener(GameEventType.DietVitalModeUpdated, OnDietVitalModeUpdated);
        // Both handlers are called by hand, because selection and mode may have changed while the
        // panel was disabled and not listening.
        OnSelectionUpdate();
        OnDietVitalModeUpdated(null);
    }

    protected override void OnFrame()
    {
        if (!_selectedAgent.Exists() || !Keyboard.IsHeld(Key.LeftControl) || !Mouse.WentUp(MouseButton.Right)) return;
        // Where no node is found, the drifter gets no order.
        if (GameManager.GraphManager!.ConstructionGraph.ReturnClosestNode(CursorManager.BuildingPosition) is { } node)
            _selectedAgent.ReturnNavigator().StartNavigation(new PathfindingNodeTarget(node));
    }

    protected override void OnDisabled()
    {
        Selector.SelectedObjectsUpdatedEvent.Remove(OnSelectionUpdate);
        GameEventDispatcher.RemoveListener(GameEventType.DietVitalModeUpdated, OnDietVitalModeUpdated);
    }

    void BindDrifterControls()
    {
        Bind(_thirst, agent => agent.Vitals.Thirst);
        Bind(_hunger, agent => agent.Vitals.Hunger);
        // Without a current disease the click changes nothing.
        Bind(_finishDiseaseButton, agent => agent.Vitals.Pollution.CurrentDisease?.FinishDisease(agent));
        Bind(_experienceButton, agent => ExpertiseManager.Instance!.IncreaseExperience(agent, _experienceGains));
        Bind(_restoreButton, agent => agent.Vitals.ResetAllVitals());
        Bind(_killButton, agent => agent.KillAgent());
        // Inactive children are included, since the controls are hidden while no drifter is
        // selected and their buttons would otherwise miss their handlers.
        foreach (var decision in GetAllInChildren<GameEventTypeDecisionComponent>(includeInactive: true))
            Bind(decision.Get<Button>()!, agent => AgentEvent.Dispatch(decision.GameEventType, agent));
        // The slider's fraction is cut off: 12.9 sets 12.
        _pollutionSlider.ValueChanged.Add(amount => _selectedAgent.OrNull()?.Vitals.Pollution.Set((int)amount));
    }

    /// <summary>
    /// Acts only on a living drifter, then refills the panel, because the act may have changed the
    /// values on show or the drifter himself.
    /// </summary>
    void Bind(Button button, Action<Agent> act) => button.Clicked.Add(() =>
    {
        if (!_selectedAgent.Exists() || !_selectedAgent.IsAlive) return;
        act(_selectedAgent);
        OnSelectionUpdate();
    });

    /// <summary>
    /// Takes a function and not a vital, so each click or edit finds the vital of the drifter
    /// selected at that moment.
    /// </summary>
    void Bind(DietRow row, Func<Agent, DietVital> vitalOf)
    {
        Bind(row.Decrease, agent => ChangeDays(vitalOf(agent), vital => vital.Decrease()));
        Bind(row.Increase, agent => ChangeDays(vitalOf(agent), vital => vital.Increase(noDeath: false)));
        row.Requirement.EditEnded.Add(text =>
        {
            if (!_selectedAgent.Exists() || !TypedNumbers.TryRead(text, out int requirement)) return;
            vitalOf(_selectedAgent).SetRequirement(requirement);
            // Read back from the vital, so the field shows what was stored.
            row.Requirement.ShowNumber(vitalOf(_selectedAgent).Requirement);
        });
    }

    // Where needs grow steadily, the days follow from the value and would be back in the next frame.
    static void ChangeDays(DietVital vital, Action<DietVital> change)
    {
        var before = vital.Amount;
        change(vital);
        // Moves the value to fit the new amount, unless the step changed nothing. With a
        // requirement of 10, an amount of 0 gives 5 and an amount of 2 gives -15; the 0.5 keeps
        // the value half a requirement away from a whole multiple.
        if (DietVital.Mode == DietVitalMode.ConsumptionRate && vital.Amount != before)
            vital.SetValue((0.5f - vital.Amount) * vital.Requirement);
    }

    void OnSelectionUpdate()
    {
        // Absent while the slider is set up, whose changes would otherwise go to the new drifter.
        _selectedAgent = null;
        var isDrifter = Selector.SelectedType is ObjectType.CommunityMember or ObjectType.Agent;
        var agent = isDrifter ? Selector.ReturnSelectedObjectComponent<Agent>() : null;
        // When this hides the controls, _selectedAgent stays null, so a late edit has no effect.
        _drifterVitalParent.SetActive(agent.Exists());
        if (!agent.Exists()) return;

        _nameText.Text = agent.Descriptor.Name;
        _drifterPortraitImage.Texture = PortraitGenerator.ReturnPortraitTexture(agent.Descriptor);
        InitializeAttributeEntries(agent);
        _thirst.Requirement.ShowNumber(agent.Vitals.Thirst.Requirement);
        _hunger.Requirement.ShowNumber(agent.Vitals.Hunger.Requirement);
        // Set before the level, which the former drifter's maximum might not admit.
        _pollutionSlider.Max = agent.Vitals.Properties.PollutionMaximum;
        _pollutionSlider.SetValueWithoutNotify(agent.Vitals.Pollution.Level);
        _selectedAgent = agent;
    }

    void InitializeAttributeEntries(Agent agent)
    {
        // Rows are used again from one drifter to the next: Reset comes before the first Get, and
        // Trim after the last.
        _entries.Reset();
        foreach (var type in DrifterAttributes.ReturnAttributeTypes())
            if (type != DrifterAttributes.AttributeType.None) _entries.Get(active: true).Initialize(agent, type);
        _entries.Trim();
    }

    /// <summary>
    /// Requirements can be typed only in the ConsumptionRate mode. The event itself is not read, so
    /// OnEnabled can pass null.
    /// </summary>
    void OnDietVitalModeUpdated(GameEvent? gameEvent) =>
        _thirst.Requirement.Interactable = _hunger.Requirement.Interactable = DietVital.Mode == DietVitalMode.ConsumptionRate;
}
