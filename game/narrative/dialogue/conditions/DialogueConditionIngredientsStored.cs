namespace WrackleGame;

/// <summary>
/// The ingredients for something that such a workshop makes are there or on their way, whether one stands or not.
/// </summary>
public sealed class DialogueConditionIngredientsStored : IDialogueCondition
{
    [Authored] ProductionProperties _workshop = null!;

    public bool IsMet() =>
        _workshop.Recipes.Exists(recipe => recipe.IsUnlocked() && recipe.RequiredItems.All(IsInTown))
        || Community.PlayerCommunity is { } town && town.Producers.OfType<Producer>().Any(HasSupplies);

    static bool IsInTown(CountedItemProperty needed) =>
        ResourceManager.CountExpectedItems(needed.ItemProperties) >= needed.Amount;

    bool HasSupplies(Producer producer) =>
        producer.Properties == _workshop && producer.QueuedRecipes.Any(batch => batch.IsInProduction);
}
