namespace WrackleGame;

public enum AgentPanelTab { None = 0, Morale = 1, Expertise = 2, Story = 3, Actions = 4, Thirst = 5, Hunger = 6 }

/// <summary>The selected drifter: what it is doing, how it fares, what it can do and where it comes from.</summary>
public sealed partial class AgentPanel : Panel, IAgentReference, ILocalizationGenderProvider, ITextVariables,
    ISelectableGroupFirstSelectedProvider
{
    [Authored] TermRef _inCommunityText;
    [Authored] IconProperties _needsRescuingIconProperties = null!;
    [Authored] Label _textName = null!;
    [Authored] PortraitDynamic _portrait = null!;
    [Authored] Label _statusText = null!;
    [Authored] Image _statusImage = null!;
    [Authored] FillField _pollutionBar = null!;
    [Authored] DiseasePanel _diseasePanel = null!;
    [Authored] DrifterStoryBlock _pastStory = null!;
    [Authored] DrifterStoryBlock _presentStory = null!;
    [Authored] InventoryView _inventoryView = null!;
    [Authored] Button _closeButton = null!;
    [Authored] Button _renameButton = null!;
    [Authored] Button _focusButton = null!;
    [Authored] Button _houseButton = null!;
    [Authored] Button _dutiesButton = null!;
    [Authored] Button _expertiseButton = null!;
    [Authored] Button _dietButton = null!;

    ProjectProperties? _reportedProject;

    public Agent? AgentReference { get; private set; }
    public Signal OnAgentUpdated { get; } = new();

    public EGender LocalizationGender => AgentReference.OrNull()?.Descriptor.Gender ?? EGender.Male;

    public override void Initialize()
    {
        _closeButton.Clicked.Add(ClickClose);
        _renameButton.Clicked.Add(PopUpNameChange);
        _dutiesButton.Clicked.Add(OpenDrifterDutiesPanel);
        _expertiseButton.Clicked.Add(OpenDrifterExpertisePanel);
        _dietButton.Clicked.Add(() => GameManager.UIManager?.DisplayPanel(PanelID.DietPanel, AgentReference));
        InitializeTabs();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The picture let go of its drifter when the chart or a talk hid the window.
        if (AgentReference.Exists()) _portrait.EnableWhenFree(AgentReference.Descriptor);
        GameEventDispatcher.AddListener(GameEventType.UIClick, OnUIClick);
    }

    protected override void OnFrame() => UpdatePanel();

    protected override void OnDisabled()
    {
        base.OnDisabled();
        GameEventDispatcher.RemoveListener(GameEventType.UIClick, OnUIClick);
    }

    protected override void OnDestroyed() => Texts.RemoveProvider(this);

    public static bool CanBeOpened() => UIManager.State is not (UIState.Map or UIState.Architect);

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && context is Agent && CanBeOpened();

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (!CanBeOpened(id, context) || !base.Open(id, context)) return false;
        Texts.RemoveProvider(this);
        Texts.AddProvider(this);
        Initialize((Agent)context!);
        return true;
    }

    public override void Close()
    {
        if (!IsOpen()) return;
        Texts.RemoveProvider(this);
        var agent = Release();
        // First, since letting go of the drifter asks the panel to close again.
        base.Close();
        if (!agent.Exists()) return;
        Selector.Deselect(agent.SceneObject);
    }

    public void Initialize(Agent agent)
    {
        Release();
        AgentReference = agent;
        OnAgentUpdated.Raise();
        SetTabActive(CurrentTab);
        _inventoryView.Initialize(agent.Inventory);
        _pastStory.Initialize(agent.Descriptor, agent.Descriptor.PastBackground);
        _presentStory.Initialize(agent.Descriptor, agent.Descriptor.PresentBackground);
        _dutiesButton.SceneObject.SetActive(agent.IsInPlayerCommunity());
        _expertiseButton.SceneObject.SetActive(agent.IsInPlayerCommunity());

        var pollution = agent.Vitals.Pollution;
        pollution.Updated.Add(UpdatePollution);
        pollution.OnCurrentDiseaseUpdatedEvent.Add(UpdateDisease);
        UpdatePollution();
        UpdateDisease(pollution.CurrentDisease);
        agent.ShowPath(true);
        _portrait.EnableWhenFree(agent.Descriptor);
        UpdatePanel();
    }

    public string ReplaceVariables(string text) =>
        text.Replace("%NAME%", AgentReference.OrNull()?.Name, StringComparison.OrdinalIgnoreCase);

    public void UpdatePanel()
    {
        if (AgentReference.OrNull() is not { } agent) return;
        _textName.Text = agent.Name;
        _focusButton.Interactable = agent.IsAlive;
        _houseButton.Interactable =
            agent.ReservedHouse.OrNull() is { } house && !SingleConstructionPreviewStrategy.IsParked(house.Buildable);
        _renameButton.Interactable = agent.IsInPlayerCommunity();
        if (agent.Community is null) return;
        if (!agent.IsInPlayerCommunity()) ShowStatus(_needsRescuingIconProperties);
        else if (agent.Assignment is { } job) ShowStatus(job.Project.Properties);
        else ShowStatus(GameSettings.Instance!.AgentSettings.IdlingIconProperties);
    }

    public void LockOnDrifter()
    {
        if (AgentReference.OrNull() is { IsAlive: true } agent) CameraController.Instance?.Lock(agent.SceneObject, 0);
    }

    public void LockOnHouse()
    {
        if (AgentReference.OrNull()?.ReservedHouse.OrNull() is not { } house) return;
        CameraController.Instance?.Lock(house.SceneObject, 0);
        Selector.Select(house.SceneObject, ObjectType.Buildable, playSelectionSound: true);
    }

    public void PopUpNameChange()
    {
        if (AgentReference.OrNull() is { } agent && agent.IsInPlayerCommunity()) AskForName(agent.Descriptor);
    }

    /// <summary>Renames a drifter or a gull, if the player confirms.</summary>
    public static void AskForName(ActorDescriptor actor)
    {
        var question = GameSettings.Instance!.UISettings.InputNameChangeAgent;
        PopUpDialog.Instance?.TryPopUpInput(question, actor.Name, (name, isConfirmed) =>
        {
            if (isConfirmed) actor.SetName(name.Trim());
        });
    }

    public void OpenDrifterDutiesPanel() => GameManager.UIManager?.DisplayPanel(PanelID.AssignmentPanel, AgentReference);

    public void OpenDrifterExpertisePanel() => GameManager.UIManager?.DisplayPanel(PanelID.ExpertisePanel, AgentReference);

    Agent? Release()
    {
        var agent = AgentReference;
        AgentReference = null;
        if (!agent.Exists()) return null;
        agent.Vitals.Pollution.Updated.Remove(UpdatePollution);
        agent.Vitals.Pollution.OnCurrentDiseaseUpdatedEvent.Remove(UpdateDisease);
        agent.ShowPath(false);
        _portrait.Disable();
        return agent;
    }

    void ShowStatus(IconProperties status) => (_statusText.Text, _statusImage.Sprite) = (status.TooltipText.Text, status.Sprite);

    void ShowStatus(ProjectProperties job)
    {
        var isDescribed = job.DescriptiveText.HasText;
        _statusText.Text = ReplaceVariables(isDescribed ? job.DescriptiveText.Text : _inCommunityText.Text);
        _statusImage.Sprite = job.Icon;
        if (!isDescribed && job != _reportedProject) Log.Error($"No description set for {job}.", this);
        _reportedProject = job;
    }

    void UpdatePollution() => _pollutionBar.Value = AgentReference!.Vitals.Pollution.LevelNormalized;

    void UpdateDisease(Disease? disease)
    {
        _diseasePanel.SceneObject.SetActive(disease is not null);
        if (disease is not null) _diseasePanel.Initialize(disease);
    }
}
