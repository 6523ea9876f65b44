namespace WrackleGame;

/// <summary>The town's food or drink won't last much longer, and too little is done about it.</summary>
public sealed class ProvisionsCondition : IScenarioTriggerableCondition
{
    /// <summary>
    /// While more is being made. That may be a single dish, and who is told in the morning still needs a day to fetch some.
    /// </summary>
    const float FewestDays = 1.5f;

    [Authored] Item.Tags _tag;
    [Authored] float _days = 2;

    public bool IsMet() => Provisions.ReturnDays(_tag) < (IsMoreBeingMade() ? FewestDays : _days);

    bool IsMoreBeingMade() => Community.PlayerCommunity?.Producers.Exists(producer =>
        producer.ProducedItems.Any(kind => kind.HasAnyTag(_tag) && producer.GetItemsInProductionCount(kind) > 0)) is true;
}
