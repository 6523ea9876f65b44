using System.Diagnostics.CodeAnalysis;
using Stage = WrackleGame.QueuedRecipe.Stage;

namespace WrackleGame;

/// <summary>The two projects through which drifters supply and work the building, and the goods that come and go.</summary>
public sealed partial class Producer : IBlockingProjectProvider
{
    // Outweighs building, the first of the duties, but no step of the priorities that the player can give.
    const int PriorityOfMissed = 3;

    /// <summary>None for a farm, and for a workshop that runs by itself.</summary>
    public Project? ProductionProject { get; private set; }
    public Project? ImportProject { get; private set; }
    public ProjectSettings.Priority Priority { get; private set; }

    /// <summary>It waits for the drifter that brings its ingredients, and starts no recipe meanwhile.</summary>
    public bool IsBlockedByImport { get; set; }

    public bool HasLowestPriority => PriorityIndex == 0;
    public bool HasHighestPriority => PriorityIndex == ProjectSettings.Instance.ProducerProjectPriorities.Count - 1;

    int PriorityIndex => ProjectSettings.Instance.ProducerProjectPriorities.ToList().IndexOf(Priority);

    public void IncreasePriority() => ChangePriority(1);

    public void DecreasePriority() => ChangePriority(-1);

    /// <summary>A drifter that could work here fetches the ingredients itself, unless other work of its rank is ready.</summary>
    public bool TryReturnBlockingProject([NotNullWhen(true)] out Project? project, Agent agent)
    {
        project = null;
        if (!Buildable.Exists() || Buildable.Community is null)
        {
            Log.Error("Unable to return blocking project. The producer has been Destroyed! Uninitialzing its projects.", this);
            UninitializeProjects();
            return false;
        }
        if (QueuedRecipes is not [{ RecipeStage: Stage.WaitingToImport }, ..] || ImportProject is not { Assignments.Count: 0 })
            return false;
        foreach (var other in Buildable.Community.Producers)
        {
            if (other is not Producer { ProductionProject: { Assignments.Count: 0 } work } producer) continue;
            var isReady = producer.QueuedRecipes is [{ RecipeStage: Stage.WaitingToProduce }, ..]
                && work.ReturnProjectBlockers() == ProjectBlocker.None;
            if (isReady && work.AgentPriorityScore >= ProductionProject?.AgentPriorityScore) return false;
        }
        project = ImportProject;
        return true;
    }

    /// <summary>Whether the item is an ingredient or a product of one of its batches.</summary>
    public bool IsRecipeItem(Item item)
    {
        foreach (var batch in QueuedRecipes)
            if (batch.RecipeItems.Contains(item)) return true;
        return false;
    }

    /// <summary>Has reserved items brought to Import; true when a hauler is needed for that.</summary>
    internal bool Import(List<Item> items)
    {
        var needsHauler = false;
        for (var i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            if (item.Inventory != Inventory)
            {
                ImportProject!.AddItem(item);
                needsHauler = true;
                continue;
            }
            item.CancelReservation();
            if (item.SubInventory != SubInventoryType.Import) Inventory.MoveToSubInventory(item, SubInventoryType.Import);
        }
        return needsHauler;
    }

    void Supply(QueuedRecipe batch, List<Item> ingredients)
    {
        batch.RecipeItems.AddRange(ingredients);
        batch.RecipeStage = Import(ingredients) || HasEnergyCost ? Stage.WaitingToImport : Stage.WaitingToProduce;
        _queuedUpdated = true;
    }

    /// <summary>A hauler who dies or is called off with a load never delivers it, and the batch would wait for ever.</summary>
    void ReplaceLostIngredients()
    {
        foreach (var batch in QueuedRecipes)
            for (var i = 0; batch.RecipeStage == Stage.WaitingToImport && i < batch.RecipeItems.Count; i++)
            {
                var item = batch.RecipeItems[i];
                if (item.Inventory == Inventory || item.Project == ImportProject) continue;
                if (!ResourceManager.TryReserveClosestItems(Buildable, item.Properties, 1, out var spare)) continue;
                // The spare may be another piece of the lost load. Whoever still lists it must not take it for his own.
                foreach (var other in QueuedRecipes.Where(each => each.RecipeStage == Stage.WaitingToImport))
                    if (other.RecipeItems.IndexOf(spare[0]) is >= 0 and var place) other.RecipeItems[place] = item;
                batch.RecipeItems[i] = spare[0];
                Import(spare);
            }
    }

    void UpdateImports()
    {
        CleanImportInventory();
        foreach (var batch in QueuedRecipes)
            if (batch.RecipeStage == Stage.WaitingToImport && batch.AreItemsInInventory(Inventory, SubInventoryType.Import))
                batch.RecipeStage = Stage.WaitingToProduce;
        _queuedUpdated = true;
    }

    /// <summary>Puts out what no batch wants any more. Fuel stays until the inventory's update burns it.</summary>
    void CleanImportInventory()
    {
        using var delivered = ListPool<Item>.Get();
        foreach (var item in Inventory.ReturnAllItems(SubInventoryType.Import, delivered))
            if (!IsRecipeItem(item) && Energy?.IsOrderedFuel(item) != true) Inventory.ExportItem(item);
    }

    void UpdateExports()
    {
        for (var i = 0; IsFarm && i < QueuedRecipes.Count; i++)
            if (QueuedRecipes[i] is { RecipeStage: Stage.WaitingToExportItems } harvest
                && !harvest.AreItemsInInventory(Inventory, SubInventoryType.Export))
                ClearFarmSlot(i);
        _queuedUpdated = true;
    }

    void ClearFarmSlot(int index)
    {
        _farmSlots.Remove(index);
        QueuedRecipes[index].Reset(SelectedRecipe, resetRecipeState: true);
    }

    // Each kind has the whole room for itself: salt that no store takes doesn't keep a boiler from its water.
    int ReturnExportRoom(ItemProperties kind) =>
        Inventory.ReturnCapacity(SubInventoryType.Export) - Inventory.ReturnCount(kind, SubInventoryType.Export);

    /// <summary>The first product of which its output holds no more.</summary>
    (ItemProperties Kind, int Amount)? FindPiledUp(QueuedRecipe batch)
    {
        foreach (var made in batch.ProducedItems)
            if (made.Amount - ReturnExportRoom(made.ItemProperties) is > 0 and var amount) return (made.ItemProperties, amount);
        return null;
    }

    void InitializeProjects()
    {
        if (!IsFarm && ProductionProject is null && _properties.ProductionProject is { } work)
        {
            ProductionProject = new(work, SceneObject);
            ProductionProject.SetBlockingProjectProvider(this);
            Buildable.Community.QueueProject(ProductionProject);
        }
        if (ImportProject is null)
        {
            ImportProject = new(ProjectSettings.Instance.ImportProperties, SceneObject);
            ImportProject.AddAssignmentType(Duties);
            Buildable.Community.QueueProject(ImportProject);
        }
        // The player's, if the building it follows had one.
        TrySetPriority(PriorityIndex);
    }

    void UninitializeProjects()
    {
        ProductionProject?.Stop(ProjectFlags.BuildableRemoved);
        ImportProject?.Stop(ProjectFlags.BuildableRemoved);
        ProductionProject = ImportProject = null;
    }

    void ChangePriority(int step)
    {
        if (TrySetPriority(PriorityIndex + step)) ProductionRecipeEvent.DispatchPriorityChange(Priority.Score);
    }

    bool TrySetPriority(int index)
    {
        var priorities = ProjectSettings.Instance.ProducerProjectPriorities;
        if (index < 0 || index >= priorities.Count) return false;
        Priority = priorities[index];
        ImportProject?.SetPriority(Priority.Score);
        _queuedUpdated = true;
        return true;
    }

    /// <summary>
    /// Among equal duties, food and drink come first while the town runs low on them, also those that wait behind other batches.
    /// </summary>
    void UpdateProductionPriority()
    {
        if (ProductionProject is not { } work) return;
        var isMissed = Recipes.Exists(recipe => recipe.IsMissed
            && (recipe.GetQueuedCount() > 0 || (recipe.IsWaitingToBeQueued() && FindObstacle(recipe) is null)));
        work.SetPriority(Priority.Score + (isMissed ? PriorityOfMissed : 0));
    }
}
