/*
 * Lays out a row of item slots from the drifter's diet record, one for each entry in
 * ConsumedItems, starting with today. The row is rebuilt on subscribing and whenever one of the
 * events in Changes is raised; Subscribe and Unsubscribe walk the same array, so an event added
 * there is also removed.
 */
namespace WrackleGame;

/// <summary>What a drifter ate today and on the days before; the longer ago, the smaller.</summary>
public sealed class DrifterOverviewDiet : AgentReferenceUIElement
{
    /// <summary>A meal, and a new day.</summary>
    static readonly GameEventType[] Changes = [GameEventType.AgentAteFood, GameEventType.VitalsUpdated];

    [Authored] ChildBehaviourCache<InventoryPanelItemSlot> _slots = new();
    [Authored] float _previousDaySlotSize = 42, _previousDaySlotSizeDecrease = 2;

    protected override void Subscribe(Agent agent)
    {
        foreach (var type in Changes) GameEventDispatcher.AddListener(type, Refresh);
        Refresh(null);
    }

    protected override void Unsubscribe(Agent agent)
    {
        foreach (var type in Changes) GameEventDispatcher.RemoveListener(type, Refresh);
    }

    void Refresh(GameEvent? gameEvent)
    {
        if (!Agent.Exists()) return;
        var diet = Agent.Vitals.Hunger.Diet;
        _slots.Reset();
        for (var daysAgo = 0; daysAgo < diet.ConsumedItems.Count; daysAgo++)
        {
            var slot = _slots.Get(active: true);
            // Index 0 stands for today, whose item the diet works out itself; older days are read
            // straight from the list.
            slot.Initialize(daysAgo == 0 ? diet.ReturnItemConsumedToday() : diet.ConsumedItems[daysAgo]);
            var place = slot.GetOrAddComponent<LayoutElement>();
            // With 42 and 2, today's slot is 42 wide and high, yesterday's 40, and that of three
            // days ago 36.
            place.PreferredWidth = place.PreferredHeight = _previousDaySlotSize - daysAgo * _previousDaySlotSizeDecrease;
        }
        _slots.Trim();
    }
}
