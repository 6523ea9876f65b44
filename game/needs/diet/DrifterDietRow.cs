namespace WrackleGame;

/// <summary>One drifter's diet, after a sign of its hunger and the food that it will eat next.</summary>
public sealed class DrifterDietRow : DrifterRow
{
    [Authored] ChildBehaviourCache<DietBox> _dietBoxCache = new();
    [Authored] Image _foodIcon = null!;
    [Authored] ItemTooltip _foodTooltip = null!;
    [Authored] Image _hungerIcon = null!;
    [Authored] Sprite _mortalDangerSprite = null!;

    public void Initialize(Agent drifter)
    {
        SetDrifter(drifter);
        var hunger = drifter.Vitals.Hunger;
        var next = hunger.Diet.ReturnNextItem();
        _foodIcon.Sprite = next?.InventorySprite;
        _foodTooltip.Initialize(next);
        _hungerIcon.Enabled = hunger.Amount > 0;
        _hungerIcon.OverrideSprite = hunger.IsInDangerOfDying() ? _mortalDangerSprite : null;
        _dietBoxCache.Reset();
        foreach (var entry in hunger.Diet.Entries) _dietBoxCache.Get(active: true).Initialize(drifter, entry);
        _dietBoxCache.Trim();
    }

    public override DrifterCell ReturnCell(int column) => _dietBoxCache[column];
}

/// <summary>How gladly one drifter takes one food; a heart marks its favourite.</summary>
public sealed class DietBox : AssignmentPriorityBoxBase
{
    Agent _agent = null!;
    ItemProperties _itemProperties = null!;

    public void Initialize(Agent agent, Diet.Entry entry)
    {
        (_agent, _itemProperties) = (agent, entry.ItemProperties);
        ShowPriority(entry.Priority);
        ShowAffinity(entry == agent.Vitals.Hunger.Diet.Favourite ? 1 : 0);
    }

    protected override void Apply() => _agent.Vitals.Hunger.Diet.SetPriority(_itemProperties, Priority);

    protected override void Describe() => AgentEvent.Dispatch(_agent, _itemProperties);
}
