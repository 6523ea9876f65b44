/*
 * Copies a producer's state into plain fields when constructed, with item kinds and recipes
 * reduced to indices, and is passed back to the producer to restore it. The three overrides only
 * forward to Instance, and skip that where it is gone. A batch is recorded as
 * QueuedRecipePersistentData, from which QueuedRecipe.TryGet builds a batch again with the items
 * of ReturnItems.
 */
namespace WrackleGame;

/// <summary>A producer in a save: its orders, its batches and the fuel that it has left.</summary>
[Serializable]
public sealed class ProducerPersistentData(Producer producer) : BuildableExtendablePersistentData<Producer>(producer)
{
    [Serializable]
    public sealed class Recipe(Producer.Recipe recipe)
    {
        public int PropertiesIndex = recipe.Properties.GetPersistentIndex();
        public int QueueIndex = recipe.Producer.RecipeQueue.IndexOf(recipe);
        public int AmountToProduce = recipe.AmountToProduce;
        public bool IsPrioritized = recipe.IsPrioritized;
    }

    /// <summary>The energy that is left of the fuel of one kind.</summary>
    [Serializable]
    public sealed class Consumable(ItemProperties itemProperties, float stored)
    {
        public int ItemPropertiesIndex = itemProperties.GetPersistentIndex();
        public float Stored = stored;

        /// <summary>
        /// False as well when the saved index no longer leads to any properties; the stove's
        /// Restore then finds no match and keeps the energy it has.
        /// </summary>
        public bool Is(ItemProperties kind) =>
            PersistenceManager.TryReturnPropertiesReference<ItemProperties>(ItemPropertiesIndex, out var saved) && saved == kind;
    }

    public PersistentReference<Project>.Reference? ProductionProject;
    public PersistentReference<Project>.Reference? ImportProject;
    public int SelectedRecipeIndex = producer.SelectedRecipeIndex;
    public Recipe[] Recipes = [.. producer.Recipes.Select(recipe => new Recipe(recipe))];
    public int PriorityIndex;
    public QueuedRecipePersistentData[] QueuedRecipes = [];
    /// <summary>
    /// Holds one entry at most, and none for a producer without Energy or with nothing to save.
    /// </summary>
    public Consumable[] Consumables = producer.Energy is { } energy && energy.TryGetPersistentData(out var fuel) ? [fuel] : [];

    /// <summary>A farm that is being given up has fewer batches than slots.</summary>
    public bool IsShutDown = producer.Buildable.IsInConstruction();

    public override void PopulateReferences() => Instance.OrNull()?.PopulateReferences(this);

    public override void RestoreData(Buildable buildable)
    {
        base.RestoreData(buildable);
        Instance.OrNull()?.Restore(this);
    }

    public override void RestoreReferences() => Instance.OrNull()?.RestoreReferences(this);
}

[Serializable]
public sealed class QueuedRecipePersistentData(QueuedRecipe batch)
{
    /// <summary>
    /// A slot without a recipe saves -1, which QueuedRecipe.TryGet refuses.
    /// </summary>
    public int RecipeIndex = batch.Recipe?.Index ?? -1;
    public QueuedRecipe.Stage RecipeStage = batch.RecipeStage;
    public float Progress = batch.Progress;
    public float ProgressPollution = batch.ProgressPollution;
    /// <summary>
    /// Items need their PersistentIndex before this runs, since a negative one counts as lost. Of
    /// three logs with the indices 4, -1 and -1, one is saved here and LostItems notes two.
    /// </summary>
    public int[] ItemIndices =
        PersistenceHelper.ReturnPersistentReferenceIndices(batch.RecipeItems.FindAll(item => item.PersistentIndex >= 0));

    /// <summary>Ingredients that never came and are gone by now: the batch still waits for others of their kinds.</summary>
    public CountedItemPersistentData[]? LostItems = CountedItemPersistentData.FromDictionary(
        batch.RecipeItems.Where(item => item.PersistentIndex < 0).CountBy(item => item.Properties).ToDictionary());

    /// <summary>
    /// Makes new items for the lost ones on each call, so call it once per restored batch.
    /// </summary>
    public List<Item> ReturnItems() =>
    [
        .. PersistenceHelper.ReturnRestored<Item>(ItemIndices),
        .. CountedItemPersistentData.ToDictionary(LostItems)
        .SelectMany(lost => Enumerable.Range(0, lost.Value).Select(_ => new Item(lost.Key))),
    ];
}
