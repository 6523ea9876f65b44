namespace WrackleGame;

/// <summary>Who eats what first: a row for each drifter, a column for each food.</summary>
public sealed class DrifterDietsPanel : DrifterPanelBase
{
    static readonly GameEventType[] Changes =
        [GameEventType.CommunityInventoryUpdated, GameEventType.AgentDietUpdated, GameEventType.VitalsUpdated];

    [Authored] ChildBehaviourCache<CommunityInventoryItemSlot> _foodSlotCache = new();
    [Authored] ChildBehaviourCache<DrifterDietRow> _drifterDietRowCache = new();
    [Authored] CtlmapAction _increaseAction = new(), _decreaseAction = new();

    IReadOnlyList<Agent> _drifters = [];
    bool _updateState;

    protected override void OnOpened(IPanelContext? context)
    {
        _foodSlotCache.Reset(activateParent: true);
        foreach (var kind in ItemSettings.Current.ReturnFoodItemProperties()) _foodSlotCache.Get(active: true).Initialize(kind);
        _foodSlotCache.Trim();
        _increaseAction.ActivateWait(CtlmapComponent.Wait.None);
        _decreaseAction.ActivateWait(CtlmapComponent.Wait.None);
        CtlmapAction.AddToActionInfoBar(_increaseAction, _decreaseAction);
    }

    protected override void OnEnabled()
    {
        foreach (var type in Changes) GameEventDispatcher.AddListener(type, OnChanged);
    }

    protected override void OnLateFrame()
    {
        if (_updateState) UpdateDrifters(_drifters);
        if (EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<DietBox>() is not { } box) return;
        if (_increaseAction.GetButtonDown()) box.UpdatePriority(increase: true);
        if (_decreaseAction.GetButtonDown()) box.UpdatePriority(increase: false);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Changes) GameEventDispatcher.RemoveListener(type, OnChanged);
    }

    protected override void OnClose()
    {
        CtlmapAction.RemoveFromActionInfoBar(_increaseAction, _decreaseAction);
        _foodSlotCache.DeactivateParent();
    }

    /// <summary>A trial rationing tells what each would eat next.</summary>
    public override void UpdateDrifters(IReadOnlyList<Agent> drifters)
    {
        (_drifters, _updateState) = (drifters, false);
        GameManager.AgentManager?.DistributeConsumables(isSimulation: true);
        _drifterDietRowCache.Reset();
        foreach (var drifter in drifters) _drifterDietRowCache.Get(active: true).Initialize(drifter);
        _drifterDietRowCache.Trim();
    }

    public override void SetSelectedDrifter(Agent drifter)
    {
        foreach (var row in _drifterDietRowCache.Instances) row.ShowSelected(row.Drifter == drifter);
    }

    void OnChanged(GameEvent? gameEvent) => _updateState = true;
}
