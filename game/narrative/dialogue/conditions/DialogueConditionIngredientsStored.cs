namespace WrackleGame;

/// <summary>The ingredients for something that such a workshop makes are there, whether one stands or not.</summary>
public sealed class DialogueConditionIngredientsStored : IDialogueCondition
{
    [Authored] ProductionProperties _workshop = null!;

    public bool IsMet() =>
        _workshop.Recipes.Exists(recipe => recipe.IsUnlocked() && ResourceManager.AreItemsAvailable(recipe.RequiredItems))
        || Community.PlayerCommunity is { } town && town.Producers.OfType<Producer>().Any(HasSupplies);

    bool HasSupplies(Producer producer) =>
        producer.Properties == _workshop && producer.QueuedRecipes.Any(batch => batch.IsSupplied);
}
