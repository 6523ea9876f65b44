namespace WrackleGame;

/// <summary>Who eats what first: a column for each food.</summary>
public sealed class DrifterDietsPanel : DrifterPanelBase
{
    [Authored] ChildBehaviourCache<CommunityInventoryItemSlot> _foodSlotCache = new();

    int[] _servings = [];

    protected override GameEventType[] Changes { get; } = [GameEventType.AgentDietUpdated, GameEventType.VitalsUpdated];

    protected override int ColumnCount => _foodSlotCache.Count;

    // The stock is watched rather than listened to: a trial rationing reserves and releases, and its news would bring the next.
    protected override void OnLateFrame()
    {
        int[] servings = [.. Enumerable.Range(0, ColumnCount).Select(column => _foodSlotCache[column].GetCount())];
        if (!servings.SequenceEqual(_servings)) SetOutOfDate();
        _servings = servings;
        base.OnLateFrame();
    }

    protected override void FillHeader()
    {
        _foodSlotCache.Reset();
        foreach (var kind in ItemSettings.Current.ReturnFoodItemProperties()) _foodSlotCache.Get(active: true).Initialize(kind);
        _foodSlotCache.Trim();
    }

    // A trial rationing tells what each would eat next.
    protected override void PrepareRows() => GameManager.AgentManager?.DistributeConsumables(isSimulation: true);

    protected override void FillRow(DrifterRow row, Agent drifter) => ((DrifterDietRow)row).Initialize(drifter);
}
