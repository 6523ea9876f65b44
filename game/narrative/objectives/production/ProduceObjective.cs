/*
 * Counts items made in workshops or farmed, either of one item or of a type. StartCounting decides
 * whether there is anything left to listen for; after that OnItemProduced adds one for each event
 * whose item passes Fits. GetStartingCount supplies what counts from before, taken from the
 * statistics or the community's stock.
 */
namespace WrackleGame;

/// <summary>Make or grow so many of an item, or of a type of item.</summary>
public sealed class ProduceObjective : CountingObjective
{
    public enum Mode { ItemProperties = 0, ItemType = 1 }

    /// <summary>
    /// Chooses which of the next two fields Fits and GetStartingCount go by. ItemName and
    /// NeedsPlayer read _itemProperties in either mode.
    /// </summary>
    [Authored] Mode _mode;
    [Authored] ItemProperties? _itemProperties;
    [Authored] ItemType? _itemType;
    [Authored] ObjectiveAmountInitialization _initialProducedAmount = ObjectiveAmountInitialization.StatsManager;

    public ProduceObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    public override bool NeedsPlayer => !IsCompleted() && AwaitsOrder(_itemProperties);

    string ItemName => _itemProperties?.LocalizedName ?? "Any";

    public override void Initialize()
    {
        if (!StartCounting()) return;
        Listen(GameEventType.ProducerItemProduced, OnItemProduced);
        // Shares the handler with workshop goods, so 2 made and 3 harvested add 5 to the same
        // count.
        Listen(GameEventType.ItemFarmed, OnItemProduced);
    }

    /// <summary>
    /// One fitting product in any recipe of the building is enough; without a selected producer the
    /// answer is false.
    /// </summary>
    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        SelectedExtension<Producer>(target, dialogueTriggerType).OrNull()?.Properties.Recipes
            .SelectMany(recipe => recipe.ProducedItems).Any(product => Fits(product.ItemProperties)) ?? false;

    public override string GetNonLocalizedDescription() => $"Produce: {ItemName}";

    public override string? GetParameterValue(string name) => name switch
    {
        "ITEM" => ItemName,
        "ITEMTYPE" => _itemType?.Name.Text ?? "NULL",
        _ => base.GetParameterValue(name),
    };

    protected override int GetStartingCount()
    {
        // The stock is fetched whatever the source, so the player's community has to exist when
        // this runs.
        var (stats, stock) = (GameManager.GameStatsManager, Community.PlayerCommunity!.Inventory);
        // The asset's runtime type picks the overload. A null asset matches neither type, so an
        // objective for any item starts at 0 even if 12 were produced before.
        return (_initialProducedAmount, _mode == Mode.ItemType ? _itemType : (Asset?)_itemProperties) switch
        {
            (ObjectiveAmountInitialization.StatsManager, ItemProperties kind) => stats.GetProducedItemsCount(kind),
            (ObjectiveAmountInitialization.StatsManager, ItemType type) => stats.GetProducedItemsCount(type),
            (ObjectiveAmountInitialization.Community, ItemProperties kind) => stock.ReturnCount(kind),
            (ObjectiveAmountInitialization.Community, ItemType type) => stock.ReturnCount(type),
            _ => 0,
        };
    }

    bool Fits(ItemProperties kind) =>
        _mode == Mode.ItemType ? kind.ItemType == _itemType : _itemProperties is null || kind == _itemProperties;

    void OnItemProduced(GameEvent? gameEvent)
    {
        if (gameEvent is ItemEvent { ItemProperties: { } kind } && Fits(kind)) CountOne();
    }
}
