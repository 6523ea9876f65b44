namespace WrackleGame;

/// <summary>
/// Have so many of an item in store while this objective is shown. An optional one is done only while they last.
/// </summary>
public sealed class ItemInInventoryObjective : QuestObjectiveBase
{
    [Authored] ItemProperties _itemProperties = null!;
    [Authored] int _amount = 1;

    int _count;

    public override bool IsCompleted() => base.IsCompleted() || _count >= _amount;

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (!active) Uninitialize();
        else if (!base.IsCompleted())
        {
            Listen(GameEventType.CommunityInventoryUpdated, OnInventoryUpdated);
            Recount();
        }
    }

    public override string GetNonLocalizedDescription() => $"Items in inventory: {_itemProperties.LocalizedName}";

    public override string? GetParameterValue(string name) =>
        name == "ITEM" ? _itemProperties.LocalizedName : base.GetParameterValue(name);

    public override bool TryGetProgressValues(out int currentValue, out int goalValue)
    {
        (currentValue, goalValue) = (IsCompleted() ? _amount : _count, _amount);
        return true;
    }

    void OnInventoryUpdated(GameEvent? gameEvent)
    {
        var before = _count;
        Recount();
        if (_count != before) ReportProgress();
    }

    /// <summary>As the strip of the stores shows it: what somebody has a mind to eat still lies there.</summary>
    void Recount()
    {
        _count = Community.PlayerCommunity?.Inventory is { } stores
            ? Math.Min(stores.ReturnCount(_itemProperties) + stores.ReturnReservedCount(_itemProperties), _amount)
            : 0;
        if (!IsOptional && IsCompleted()) SetCompleted(true, false);
    }
}
