/*
 * Carries a recipe or a priority to the listeners, never both: each of the two static methods
 * fills one and leaves the other at null or 0.
 */
namespace WrackleGame;

/// <summary>Something happened to a recipe, or the player gave a producer another priority.</summary>
public sealed class ProductionRecipeEvent(GameEventType type, ProductionRecipeProperties? recipeProperties, int recipePriority)
    : GameEvent(type)
{
    /// <summary>
    /// Null in a priority change, so check before use.
    /// </summary>
    public ProductionRecipeProperties? RecipeProperties => recipeProperties;
    public int RecipePriority => recipePriority;

    public static void Dispatch(GameEventType type, ProductionRecipeProperties recipeProperties) =>
        new ProductionRecipeEvent(type, recipeProperties, 0).Dispatch();

    public static void DispatchPriorityChange(int recipePriority) =>
        new ProductionRecipeEvent(GameEventType.ProducerPriorityChange, null, recipePriority).Dispatch();
}
