namespace WrackleGame;

/// <summary>One drifter's diet, after a sign of its hunger and the food that it will eat next.</summary>
public sealed class DrifterDietRow : UiElement, IPointerEnterHandler
{
    [Authored] ChildBehaviourCache<DietBox> _dietBoxCache = new();
    [Authored] InventoryPanelItemSlot _foodIcon = null!;
    [Authored] Image _hungerIcon = null!;
    [Authored] Sprite _mortalDangerSprite = null!;
    [Authored] SceneObject _selectionMark = null!;

    public Agent? Drifter { get; private set; }

    public void Initialize(Agent drifter)
    {
        Drifter = drifter;
        var hunger = drifter.Vitals.Hunger;
        _foodIcon.Initialize(hunger.Diet.ReturnNextItem());
        _hungerIcon.Enabled = hunger.Amount > 0;
        _hungerIcon.OverrideSprite = hunger.IsInDangerOfDying() ? _mortalDangerSprite : null;
        _dietBoxCache.Reset();
        foreach (var entry in hunger.Diet.Entries) _dietBoxCache.Get(active: true).Initialize(drifter, entry);
        _dietBoxCache.Trim();
    }

    public void ShowSelected(bool isSelected) => _selectionMark.SetActive(isSelected);

    public void OnPointerEnter(PointerEvent e) => AgentEvent.Dispatch(GameEventType.AgentFullscreenPanelRefresh, Drifter!);
}

/// <summary>How gladly one drifter takes one food; a heart marks its favourite.</summary>
public sealed class DietBox : AssignmentPriorityBoxBase
{
    Agent _agent = null!;
    ItemProperties _itemProperties = null!;

    public void Initialize(Agent agent, Diet.Entry entry)
    {
        (_agent, _itemProperties) = (agent, entry.ItemProperties);
        Initialize(entry.Priority, entry == agent.Vitals.Hunger.Diet.Favourite ? 1 : 0);
    }

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        AgentEvent.Dispatch(_agent, _itemProperties);
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        AgentEvent.Dispatch(GameEventType.AgentFullscreenPanelRefresh, _agent);
        AgentEvent.Dispatch(_agent, _itemProperties);
    }

    protected override void Refresh()
    {
        base.Refresh();
        _agent.Vitals.Hunger.Diet.SetPriority(_itemProperties, Priority);
    }
}
