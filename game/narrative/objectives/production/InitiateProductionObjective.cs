namespace WrackleGame;

/// <summary>
/// Order so many batches of an item. Orders from before the quest count. One that lasts asks for an order that stands, whether or
/// not it can be begun.
/// </summary>
public sealed class InitiateProductionObjective : CountingObjective
{
    [Authored] ItemProperties _itemProperties = null!;

    public InitiateProductionObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    protected override int Count => IsLasting ? Convert.ToInt32(IsOnOrder) : base.Count;

    protected override int Goal => Math.Max(base.Goal, 1);

    bool IsOnOrder => Community.PlayerCommunity?.ProducersOf(_itemProperties).OfType<Producer>()
        .SelectMany(producer => producer.Recipes)
        .Any(recipe => recipe.AmountToProduce != 0 && recipe.Properties.ReturnProducesItem(_itemProperties)) == true;

    public override void Initialize()
    {
        if (!StartCounting()) return;
        if (IsLasting) Listen(GameEventType.ProducerOrderChanged, _ => ReportProgress());
        else Listen(GameEventType.ProducerItemQueued, OnItemQueued);
    }

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        SelectedExtension<Producer>(target, dialogueTriggerType).OrNull()?.ReturnProducesItem(_itemProperties) ?? false;

    public override string GetNonLocalizedDescription() => $"Initiate Item Production: {_itemProperties.LocalizedName}";

    public override string? GetParameterValue(string name) =>
        name == "ITEM" ? _itemProperties.LocalizedName : base.GetParameterValue(name);

    protected override int GetStartingCount() => GameManager.GameStatsManager.GetItemProductionsQueuedCount(_itemProperties);

    void OnItemQueued(GameEvent? gameEvent)
    {
        if (gameEvent is ItemEvent news && news.ItemProperties == _itemProperties) CountOne();
    }
}
