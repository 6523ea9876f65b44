/*
 * Counts orders for one item on top of those found at the start. Initialize listens for
 * ProducerItemQueued only if StartCounting returns true; OnItemQueued then passes each event for
 * the right item on to CountOne, one per event.
 */
namespace WrackleGame;

/// <summary>Order so many batches of an item. Orders from before the quest count.</summary>
public sealed class InitiateProductionObjective : CountingObjective
{
    [Authored] ItemProperties _itemProperties = null!;

    public InitiateProductionObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    /// <summary>
    /// A goal of 0 or less is raised to 1, so there is at least one order to give.
    /// </summary>
    protected override int Goal => Math.Max(base.Goal, 1);

    public override bool NeedsPlayer => !IsCompleted() && AwaitsOrder(_itemProperties);

    public override void Initialize()
    {
        if (StartCounting()) Listen(GameEventType.ProducerItemQueued, OnItemQueued);
    }

    /// <summary>
    /// With no producer selected the lookup gives null, which counts as not in context.
    /// </summary>
    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        SelectedExtension<Producer>(target, dialogueTriggerType).OrNull()?.ReturnProducesItem(_itemProperties) ?? false;

    public override string GetNonLocalizedDescription() => $"Initiate Item Production: {_itemProperties.LocalizedName}";

    public override string? GetParameterValue(string name) =>
        name == "ITEM" ? _itemProperties.LocalizedName : base.GetParameterValue(name);

    /// <summary>
    /// The two statistics are summed: 2 queued and 3 produced start the count at 5.
    /// </summary>
    protected override int GetStartingCount() => GameManager.GameStatsManager.GetItemProductionsQueuedCount(_itemProperties)
        + GameManager.GameStatsManager.GetProducedItemsCount(_itemProperties);

    void OnItemQueued(GameEvent? gameEvent)
    {
        if (gameEvent is ItemEvent news && news.ItemProperties == _itemProperties) CountOne();
    }
}
