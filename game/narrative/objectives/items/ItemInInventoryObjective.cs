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

    void Recount()
    {
        _count = Math.Min(Community.PlayerCommunity?.Inventory.ReturnCount(_itemProperties) ?? 0, _amount);
        if (!IsOptional && IsCompleted()) SetCompleted(true, false);
    }
}
