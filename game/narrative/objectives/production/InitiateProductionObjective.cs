namespace WrackleGame;

/// <summary>
/// Order so many batches of an item. Orders from before the quest count. One that lasts asks for an order that stands and doesn't
/// lack its ingredients; it may still wait for fuel or for somebody to begin.
/// </summary>
public sealed class InitiateProductionObjective : CountingObjective
{
    [Authored] ItemProperties _itemProperties = null!;

    public InitiateProductionObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    protected override int Count => IsLasting ? Convert.ToInt32(IsOnOrder) : base.Count;

    protected override int Goal => Math.Max(base.Goal, 1);

    bool IsOnOrder => Community.PlayerCommunity?.ProducersOf(_itemProperties).OfType<Producer>()
        .SelectMany(producer => producer.Recipes)
        .Any(recipe => recipe.AmountToProduce != 0 && recipe.Properties.ReturnProducesItem(_itemProperties)
            && HasIngredients(recipe)) == true;

    public override void Initialize()
    {
        if (!StartCounting()) return;
        if (!IsLasting)
        {
            Listen(GameEventType.ProducerItemQueued, OnItemQueued);
            return;
        }
        Listen(GameEventType.ProducerOrderChanged, _ => ReportProgress());
        Listen(GameEventType.CommunityInventoryUpdated, _ => ReportProgress());
    }

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        SelectedExtension<Producer>(target, dialogueTriggerType).OrNull()?.ReturnProducesItem(_itemProperties) ?? false;

    public override string GetNonLocalizedDescription() => $"Initiate Item Production: {_itemProperties.LocalizedName}";

    public override string? GetParameterValue(string name) =>
        name == "ITEM" ? _itemProperties.LocalizedName : base.GetParameterValue(name);

    protected override int GetStartingCount() => GameManager.GameStatsManager.GetItemProductionsQueuedCount(_itemProperties);

    static bool HasIngredients(Producer.Recipe recipe) => recipe.GetQueuedCount() > 0 || recipe.FindLacking().Count == 0;

    void OnItemQueued(GameEvent? gameEvent)
    {
        if (gameEvent is ItemEvent news && news.ItemProperties == _itemProperties) CountOne();
    }
}
