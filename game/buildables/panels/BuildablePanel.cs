/*
 * Follows one selected building from Open to Close. Open releases the previous building, stores
 * the new one and calls Refresh, which activates the elements and sets up all that depends on the
 * phase. After that OnLateFrame decides each frame: close if the building is gone, Refresh if its
 * phase, decorations or stale mark changed, else only the cheaper UpdatePanel. The buttons act on
 * the building alone, and the display follows in a later frame.
 */
namespace WrackleGame;

/// <summary>The selected building: its state and commands, and the elements that other subjects add for what it does.</summary>
public sealed class BuildablePanel : PlaceablePanel, ITextVariables
{
    /// <summary>
    /// OnEnabled and OnDisabled both run through this list, so listeners are added and removed in
    /// pairs.
    /// </summary>
    static readonly GameEventType[] Changes =
    [
        GameEventType.BuildableBuilt, GameEventType.BuildableSalvaged, GameEventType.BuildableUpgraded,
        GameEventType.BuildableKept, GameEventType.ModuleActivated,
    ];

    [Authored] UIInteractableToggle _activationToggle = null!;
    [Authored] SceneObject _health = null!;
    [Authored] Image _healthBar = null!;
    [Authored] BuildPanel _buildPanel = null!;
    [Authored] Button _upgradeButton = null!;
    [Authored] SceneObject _upgradeIcon = null!;
    [Authored] SceneObject _upgradeCancelIcon = null!;
    [Authored] SceneObject _upgradeRequiresResearchIndicator = null!;

    List<IBuildablePanelElement> _elements = [];
    /// <summary>
    /// Phase and decoration count as of the last Refresh; OnLateFrame compares them with the
    /// building's present ones.
    /// </summary>
    BuildPhase _buildPhase;
    int _decorationCount;
    bool _isStale;

    public Buildable? Buildable { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        _activationToggle.ToggleUpdatedEvent.Add(SwitchActivation);
        _upgradeButton.Clicked.Add(OnClickUpgradeButton);
        var hover = _upgradeButton.GetOrAddComponent<EventTrigger>();
        hover[TriggerKind.PointerEnter].Add(_ => ShowUpgradeTooltip());
        hover[TriggerKind.PointerExit].Add(_ => Buildable.OrNull()?.Properties.HideTooltip());
        // Includes inactive children, because an element hides its own object when it does not
        // apply and would be missed otherwise.
        _elements = GetAllInChildren<IBuildablePanelElement>(includeInactive: true)
            .FindAll(element => element.Id != BuildablePanelElementId.None);
    }

    protected override void OnEnabled()
    {
        foreach (var type in Changes) GameEventDispatcher.AddListener(type, OnBuildableUpdated);
    }

    protected override void OnLateFrame()
    {
        if (!Buildable.Exists()) GameManager.UIManager.OrNull()?.ClosePanel(ID);
        else if (_isStale || Buildable.BuildPhase != _buildPhase || CountDecorations(Buildable) != _decorationCount)
            Refresh(Buildable);
        else UpdatePanel(Buildable);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Changes) GameEventDispatcher.RemoveListener(type, OnBuildableUpdated);
        Tabs.ForgetChoice();
        // Lets go of the building even when the panel is disabled by other means. After an
        // ordinary Close there is none left, and the call returns at once.
        Close();
    }

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && context is Buildable;

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (context is not Buildable buildable || !base.Open(id, context)) return false;
        // Opening the same building again keeps its elements as they are.
        if (buildable == Buildable) return true;
        // Elements let go of the last building before they take the next.
        Release();
        Buildable = buildable;
        var definition = buildable.Properties;
        ShowDefinition(definition, definition.HeaderSprite, buildable.ReturnDescription(), definition.TutorialPageID);
        Refresh(buildable);
        return true;
    }

    public override void Close()
    {
        // Tests for null and not for existence, so a building that was destroyed while shown is
        // still released.
        if (Buildable is not { } shown) return;
        // Clears Buildable before the deselection and base.Close, so that a Close set off by
        // either of them finds nothing to do.
        Release();
        if (shown.Exists()) Selector.Deselect(shown.GetAllInChildren<SelectionLink>());
        base.Close();
    }

    public override void PopUpNameChange()
    {
        if (Buildable is { IsAlive: true } shown && shown.Community.IsPlayerCommunity())
            AskForName(shown.Name, name => shown.Name = name);
    }

    public override void OnClickSalvageButton()
    {
        if (!Buildable.Exists()) return;
        // The same button orders the salvage and calls it off, depending on the order that stands
        // now.
        if (Buildable.IsSalvageOrdered) Buildable.CancelDeconstruction();
        else Buildable.Salvage();
    }

    public void OnClickUpgradeButton()
    {
        if (!Buildable.Exists()) return;
        Buildable.Properties.HideTooltip();
        // During an upgrade the button means cancel, which is why UpdatePanel keeps it usable
        // then.
        if (Buildable.BuildPhase.IsBeingUpgraded()) Buildable.CancelUpgrade();
        else Buildable.Upgrade();
        EventSystem.SpendPress(hasTurned: true);
    }

    public void SwitchActivation()
    {
        if (!Buildable.Exists()) return;
        if (Buildable.IsActive) Buildable.Deactivate();
        else Buildable.Activate();
    }

    public string ReplaceVariables(string text) => Buildable.Exists() ? TextManager.ReplaceVariables(text, Buildable) : text;

    // A field has more to tell once something is planted on it.
    static int CountDecorations(Buildable buildable) => buildable.ReturnExtendable<DecorationSlots>()?.Decorations.Count ?? 0;

    // Once the upgrade is ordered its goods are reserved, and the costs would read as lacking.
    void ShowUpgradeTooltip()
    {
        if (Buildable.Exists() && !Buildable.BuildPhase.IsBeingUpgraded())
            Buildable.Properties.ShowUpgradeTooltip(_upgradeButton.SceneObject);
    }

    void Release()
    {
        // Runs while Buildable is still set. Elements may be deactivated more than once, so their
        // Deactivate has to bear repetition.
        foreach (var element in _elements) element.Deactivate();
        _buildPanel.Deactivate();
        if (Buildable is { } shown) shown.Properties.HideTooltip();
        Buildable = null;
    }

    void Refresh(Buildable buildable)
    {
        (_buildPhase, _decorationCount, _isStale) = (buildable.BuildPhase, CountDecorations(buildable), false);
        foreach (var element in _elements)
            if (!element.Activate(buildable, _buildPhase.IsStanding())) element.Deactivate();

        var definition = buildable.Properties;
        // An upgrade's hauling lists the goods of the upgrade. A standing building, or one
        // shutting down for its upgrade, has no materials to show, and every other phase lists the
        // building's own.
        if (_buildPhase is BuildPhase.UpgradeHaulTo or BuildPhase.UpgradeHaulFrom)
            _buildPanel.Initialize(buildable, definition.UpgradeResources);
        else if (_buildPhase.IsStanding() || _buildPhase == BuildPhase.UpgradeShutdown) _buildPanel.Deactivate();
        else _buildPanel.Initialize(buildable, buildable.ReturnMaterials());

        ShowFigures(buildable);
        _health.SetActive(definition.ShowDurabilityElements);
        _upgradeButton.SceneObject.SetActive(definition.Upgrade is not null);
        // Hands over the method and not its result, so the reason can be asked for when it is
        // needed.
        _upgradeButton.Get<NonInteractableTooltip>()!.ExactReason = buildable.ExplainNoUpgrade;
        // A pontoon goes with its last walkway.
        SalvageButton.SetActive(
            definition.ShowDurabilityElements && !buildable.TryReturnBuildableExtendable<WalkwayPonton>(out _));
        ShowPages();
        UpdatePanel(buildable);
    }

    /// <summary>
    /// Holds what can change without a new phase, such as name, health and whether an upgrade is
    /// possible; OnLateFrame calls it in frames without a Refresh.
    /// </summary>
    void UpdatePanel(Buildable buildable)
    {
        var (definition, phase) = (buildable.Properties, buildable.BuildPhase);
        ShowName(buildable.Name);
        _activationToggle.SceneObject.SetActive(definition.ShowActivationElement && phase == BuildPhase.Finished);
        // Without an event, since ToggleUpdatedEvent leads to SwitchActivation, which would switch
        // the building back.
        if (_activationToggle.IsOn != buildable.IsActive) _activationToggle.Toggle(buildable.IsActive, sendEvent: false);
        if (definition.Upgrade is { } upgrade)
        {
            // CanUpgrade alone is not enough, because the button must also stay usable to cancel a
            // running upgrade.
            _upgradeButton.Interactable = buildable.CanUpgrade() || phase.IsBeingUpgraded();
            _upgradeIcon.SetActive(!phase.IsBeingUpgraded());
            _upgradeCancelIcon.SetActive(phase.IsBeingUpgraded());
            _upgradeRequiresResearchIndicator.SetActive(!upgrade.IsUnlocked());
        }
        if (!definition.ShowDurabilityElements) return;
        ShowSalvage(buildable.CanBeDeconstructed(out var reason), reason, phase, buildable.CancelConstructionAfterHaul);
        _healthBar.FillAmount = buildable.Health;
    }

    // Not refreshed at once: a building is announced as built before its extensions have finished.
    void OnBuildableUpdated(GameEvent? gameEvent)
    {
        // Other buildings send the same events, so only the one shown marks the panel. The next
        // OnLateFrame does the Refresh and clears the mark.
        if (gameEvent is BuildableEvent { Buildable: { IsAlive: true } changed } && changed == Buildable) _isStale = true;
    }
}
