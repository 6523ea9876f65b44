/*
 * Carries a producer's state through a save and a load. For saving, a new record is built from the
 * producer, and PopulateReferences adds its projects, priority and batches. For loading, Restore
 * takes up the selected recipe, the recipes' own state and their turn order, then
 * RestoreReferences resolves the projects and rebuilds the batches. Restore has to come first,
 * because a farm slot without a usable saved batch is filled with the selected recipe.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Saving orders and batches, and going on with them after loading.</summary>
public sealed partial class Producer
{
    bool _wasRestored;

    /// <summary>Answers once after loading, so that the first drifter goes on with the batch that was being worked on.</summary>
    public bool TryReturnRestoredProducingRecipe([NotNullWhen(true)] out QueuedRecipe? batch)
    {
        batch = _wasRestored ? BatchAtWork : null;
        // Cleared even when no batch was at work, so a later call gives null until the next
        // Restore.
        _wasRestored = false;
        return batch is not null;
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new ProducerPersistentData(this);

    public override void PopulateReferences(IBuildableExtendablePersistentData persistentData)
    {
        if (persistentData is not ProducerPersistentData record) return;
        (record.ProductionProject, record.ImportProject) = (ProductionProject, ImportProject);
        record.PriorityIndex = PriorityIndex;
        // List order is kept, since a batch's position is its place in the queue or its farm slot.
        record.QueuedRecipes = [.. QueuedRecipes.Select(batch => new QueuedRecipePersistentData(batch))];
    }

    public override void Restore(IBuildableExtendablePersistentData persistentData)
    {
        if (persistentData is not ProducerPersistentData record) return;
        // An index beyond the recipes is logged and clamped: 5 with three recipes selects 2.
        SetSelectedRecipe(record.SelectedRecipeIndex);
        // A recipe that the building has gained since the save gets the last turn.
        foreach (var entry in record.Recipes.OrderByDescending(entry => entry.QueueIndex))
        {
            if (!PersistenceManager.TryReturnPropertiesReference<ProductionRecipeProperties>(entry.PropertiesIndex, out var known)
                || !TryReturnRecipe(known, out var recipe)) continue;
            recipe.Restore(entry);
            RecipeQueue.Remove(recipe);
            // Inserting at the front from the highest index down leaves the lowest first: 2, 1, 0
            // ends as 0, 1, 2.
            RecipeQueue.Insert(0, recipe);
        }
        _wasRestored = true;
        Energy?.Restore(record);
    }

    public override void RestoreReferences(IBuildableExtendablePersistentData persistentData)
    {
        if (persistentData is not ProducerPersistentData record) return;
        ProductionProject = Buildable.ReturnOwnProject(record.ProductionProject, _properties.ProductionProject);
        ImportProject = Buildable.ReturnOwnProject(record.ImportProject, ProjectSettings.Instance.ImportProperties);
        ProductionProject?.SetBlockingProjectProvider(this);
        ImportProject?.AddAssignmentType(Duties);
        // A site gets its projects and slots when it is finished.
        var isFinished = Buildable.BuildPhase == BuildPhase.Finished;
        // Finish skips this for a restored building, so it happens here, once the saved projects
        // are in place.
        if (isFinished) InitializeProjects();
        TrySetPriority(record.PriorityIndex);
        if (isFinished) RestoreQueuedRecipes(record);
    }

    void RestoreQueuedRecipes(ProducerPersistentData record)
    {
        var saved = record.QueuedRecipes;
        // A farm always fills all its slots: with four slots and three saved batches, the fourth
        // gets a new batch. A workshop drops entries that cannot be read.
        for (var i = 0; i < (IsFarm ? MaximumQueuedRecipes : saved.Length); i++)
        {
            if (i < saved.Length && QueuedRecipe.TryGet(saved[i], Recipes, out var batch)) AddQueuedRecipe(batch);
            else if (IsFarm)
            {
                if (!record.IsShutDown)
                    Log.Error($"Producer '{Buildable.Name}' did not persist its QueuedRecipes correctly", this);
                AddQueuedRecipe(QueuedRecipe.Get(SelectedRecipe));
            }
        }
        if (IsFarm) DisplayFarmSlots();
    }
}
