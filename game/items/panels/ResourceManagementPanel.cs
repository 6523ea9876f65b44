/*
 * Keeps one limit field for each kind that the settings list and the resource manager has a limit
 * entry for, and lets a gamepad work the selected one. Opening the window rebuilds the list. A
 * finished building only sets a flag, and the next late frame adds what is new. The same late
 * frame offers the three actions as the selected field allows and passes their presses on to it.
 */
namespace WrackleGame;

/// <summary>The limits window: one field for each kind that the town can make.</summary>
public sealed class ResourceManagementPanel : Panel
{
    [Authored] ChildBehaviourCache<ResourceManagementInputField> _fields = null!;
    [Authored] SceneObject _noProducerNotice = null!;
    [Authored] Button _closeButton = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] CtlmapAction _increaseAction = new();
    [Authored] CtlmapAction _decreaseAction = new();
    [Authored] CtlmapAction _infiniteAction = new();

    bool _updatePanel;

    CtlmapAction[] Actions => [_increaseAction, _decreaseAction, _infiniteAction];

    public override void Initialize()
    {
        _closeButton.Clicked.Add(ClickClose);
        GameEventDispatcher.AddListener(GameEventType.BuildableBuilt, OnBuildableBuilt);
    }

    protected override void OnOpened(IPanelContext? context)
    {
        // Starts the list over, so that the fields follow the order of the settings again and each
        // reads its limit afresh.
        _fields.Reset();
        UpdatePanel();
        foreach (var action in Actions) action.ActivateWait(CtlmapComponent.Wait.None);
    }

    protected override void OnClose() => CtlmapAction.RemoveFromActionInfoBar(Actions);

    protected override void OnLateFrame()
    {
        if (_updatePanel) UpdatePanel();
        var field = _selectableGroup.Selected as ResourceManagementInputField;
        _increaseAction.Offer(field.Exists());
        // Without a limit there is nothing to lower or take away.
        _decreaseAction.Offer(field is { IsAlive: true, IsLimited: true });
        _infiniteAction.Offer(field is { IsAlive: true, IsLimited: true });
        if (!field.Exists()) return;
        (_increaseAction.Description, _decreaseAction.Description) = (field.IncreaseHint, field.DecreaseHint);
        // A repeat without a fresh press counts as held, so a held button stops at the step
        // between 0 and no limit, just as the field's own buttons do.
        if (_increaseAction.GetButtonRepeating()) field.Increase(isHeld: !_increaseAction.GetButtonDown());
        if (_decreaseAction.GetButtonRepeating()) field.Decrease(isHeld: !_decreaseAction.GetButtonDown());
        if (_infiniteAction.GetButtonDown()) field.SetInfinite();
    }

    void OnBuildableBuilt(GameEvent? gameEvent) => _updatePanel = true;

    void UpdatePanel()
    {
        _updatePanel = false;
        var limits = GameManager.ResourceManager!.ReturnResourceLimits();
        var kinds = ItemSettings.Current.ItemProperties;
        // What comes while the window is open stands last, and the other fields stay, for one may be typed in.
        var shown = _fields.Instances.Take(_fields.Count).Select(field => field.ItemProperties).ToList();
        // With A and C shown and B newly limited, only B gets a field, and it stands after C even
        // if the settings list it between them.
        foreach (var kind in kinds.Where(limits.ContainsKey).Except(shown)) _fields.Get(active: true).Initialize(kind);
        _fields.Trim();
        foreach (var stranger in limits.Keys.Except(kinds)) Log.Error($"No limit field found for item '{stranger}'", this);
        _noProducerNotice.SetActive(_fields.Count == 0);
        // The group has to learn of added fields, but the selection stays, since this also runs
        // while somebody is using the window.
        _selectableGroup.Initialize(clearSelected: false);
    }
}
