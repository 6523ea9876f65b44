namespace WrackleGame;

/// <summary>A workshop has an order for food or drink.</summary>
public sealed class DialogueConditionProvisionsOrdered : IDialogueCondition
{
    [Authored] Item.Tags _tag;

    /// <summary>And nothing holds it up.</summary>
    [Authored] bool _isBeingMade;

    public bool IsMet() => Community.PlayerCommunity is { } town
        && town.Producers.OfType<Producer>().Any(workshop => !workshop.IsFarm && workshop.Recipes.Any(IsOrdered));

    bool IsOrdered(Producer.Recipe recipe) =>
        recipe.AmountToProduce != 0
        && recipe.ProducedItems.Any(product => product.ItemProperties.HasAnyTag(_tag))
        && (!_isBeingMade || IsBeingMade(recipe));

    static bool IsBeingMade(Producer.Recipe recipe) =>
        recipe.Producer.QueuedRecipes.Exists(batch => batch.Recipe == recipe && batch.IsInProduction);
}
