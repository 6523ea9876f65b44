using System.Diagnostics.CodeAnalysis;
using Stage = WrackleGame.QueuedRecipe.Stage;

namespace WrackleGame;

/// <summary>From the player's order to a batch whose ingredients are reserved, and calling it off again.</summary>
public sealed partial class Producer
{
    static readonly PerScene<Queue<Producer>> ProducerQueue = new(() => []);

    /// <summary>The recipes in the order in which they get their turn.</summary>
    public List<Recipe> RecipeQueue { get; } = [];

    /// <summary>Reserving searches the town's stores, so the producers take turns: one that has work in each frame.</summary>
    public static void UpdateQueuedProducer()
    {
        var queue = ProducerQueue.Value;
        for (var turns = queue.Count; turns > 0; turns--)
        {
            var producer = queue.Dequeue();
            if (!producer.Exists()) continue;
            queue.Enqueue(producer);
            if (producer.IsFarm ? producer.UpdateQueuedRecipeItems() : producer.TryQueueRecipe()) return;
        }
    }

    public void IncreaseSelectedRecipeAmountToProduce()
    {
        SelectedRecipe.IncreaseAmountToProduce(1);
        RecipeQueue.Remove(SelectedRecipe);
        RecipeQueue.Insert(0, SelectedRecipe);
        TryQueueRecipe();
    }

    public void ToggleSelecteRecipeContinuous()
    {
        if (!SelectedRecipe.ToggleContinuous()) return;
        if (GameSettings.Instance!.GameplaySettings.WorkshopContinuousMode != ContinuousMode.Multiple)
            foreach (var other in Recipes)
                if (other != SelectedRecipe) other.DisableContinuous();
        QueueRecipes(SelectedRecipe, MaximumQueuedRecipes);
        _queuedUpdated = true;
    }

    /// <summary>Queues at most one batch. True when it tried, whether that worked or not.</summary>
    public bool TryQueueRecipe()
    {
        if (QueuedRecipes.Count >= MaximumQueuedRecipes)
        {
            // Nobody asks any more whether it is still true.
            foreach (var recipe in Recipes) recipe.Malfunction = null;
            return false;
        }
        var hasTried = false;
        for (var i = 0; i < RecipeQueue.Count; i++)
        {
            var recipe = RecipeQueue[i];
            if (!recipe.IsWaitingToBeQueued()) continue;
            hasTried = true;
            if (!QueueRecipe(recipe)) continue;
            if (recipe.IsPrioritized) break;
            RecipeQueue.RemoveAt(i);
            RecipeQueue.Add(recipe);
            break;
        }
        return hasTried;
    }

    public void QueueRecipes(Recipe recipe, int amount)
    {
        while (amount > 0 && QueueRecipe(recipe)) amount--;
    }

    public bool QueueRecipe(Recipe recipe)
    {
        if (QueuedRecipes.Count >= MaximumQueuedRecipes || !TryReserveRequiredItems(recipe, out var ingredients)) return false;
        var batch = QueuedRecipe.Get(recipe);
        AddQueuedRecipe(batch);
        Supply(batch, ingredients);
        UpdateImports();
        return true;
    }

    public void CancelRecipe(int index)
    {
        if (index < QueuedRecipes.Count) CancelQueuedRecipe(QueuedRecipes[index]);
    }

    public bool CancelLastQueuedRecipe(Recipe recipe)
    {
        for (var i = QueuedRecipes.Count - 1; i >= 0; i--)
            if (QueuedRecipes[i].Recipe == recipe && CancelQueuedRecipe(QueuedRecipes[i])) return true;
        return false;
    }

    /// <summary>Ingredients that have come, or are being carried, go back by way of Export. A ripe harvest stays.</summary>
    public bool CancelQueuedRecipe(QueuedRecipe batch)
    {
        if (batch.RecipeStage == Stage.WaitingToExportItems || !RemoveQueuedRecipe(batch)) return false;
        CleanImportInventory();
        Energy?.ReleaseSpareFuel();
        return true;
    }

    public bool RemoveQueuedRecipe(QueuedRecipe batch)
    {
        if (IsFarm && IsEnabled())
        {
            Log.Error("Queued recipes should never be removed from an active producer of type 'FARM'", this);
            return false;
        }
        _farmSlots.RemoveAll();
        if (!QueuedRecipes.Remove(batch)) return false;
        ReleaseIngredients(batch);
        batch.Recipe?.OnQueuedRecipeRemoved(batch);
        batch.Release();
        if (IsFarm) DisplayFarmSlots();
        if (QueuedRecipes.Count == 0) RemoveAllMalfunctions();
        _queuedUpdated = true;
        return true;
    }

    void ReleaseIngredients(QueuedRecipe batch)
    {
        foreach (var item in batch.RecipeItems)
            if (ImportProject is { } import && import.GeneralItems.Contains(item)) import.RemoveItem(item);
    }

    void AddQueuedRecipe(QueuedRecipe batch)
    {
        QueuedRecipes.Add(batch);
        foreach (var product in batch.ProducedItems) ItemEvent.Dispatch(GameEventType.ProducerItemQueued, product.ItemProperties);
        UpdateMalfunctions();
        _queuedUpdated = true;
    }

    /// <summary>A farm's turn: every empty slot tries for its ingredients.</summary>
    bool UpdateQueuedRecipeItems()
    {
        if (QueuedRecipes.Count == 0) return false;
        using var failed = ListPool<Recipe>.Get();
        foreach (var slot in QueuedRecipes)
        {
            if (slot is not { RecipeStage: Stage.WaitingToReserveItems, Recipe: { } recipe } || failed.Contains(recipe)) continue;
            if (TryReserveRequiredItems(recipe, out var ingredients)) Supply(slot, ingredients);
            else failed.Add(recipe);
        }
        UpdateImports();
        return true;
    }

    bool TryReserveRequiredItems(Recipe recipe, [NotNullWhen(true)] out List<Item>? ingredients)
    {
        ingredients = null;
        if (!IsEnabled()) return false;
        var obstacle = FindObstacle(recipe);
        recipe.Malfunction = obstacle;
        if (obstacle is null) ingredients = ResourceManager.ReserveClosestItems(Buildable, recipe.Ingredients);
        return obstacle is null;
    }

    /// <summary>What stands in the way of one more batch. If nothing else does, this orders its fuel.</summary>
    Malfunction? FindObstacle(Recipe recipe)
    {
        var missing = FindMissing(recipe);
        if (!IsFarm && FindOverLimit(recipe) is { } limited)
            // A limit is the player's wish, but nobody wishes to starve beside full stores.
            return new(missing is null && recipe.IsMissed
                ? Shared.ErrorLimitReachedInNeedProperties
                : Shared.ErrorProductionLimitReachedProperties, limited);
        if (!IsFarm && FindWithoutRoom(recipe) is { } excess) return new(Shared.ErrorResourceProviderBlocked, excess);
        if (missing is null && Energy?.ReserveEnergy(recipe) == false) missing = _properties.EnergyItem;
        // The fuel may have been the last of a kind that is also an ingredient.
        missing ??= FindMissing(recipe);
        return missing is null ? null : new(Shared.ErrorItemsMissingProperties, missing);
    }

    // Workshops ask these in every frame, so lists are walked by index: their enumerators would be garbage.

    /// <summary>Of which too little is free.</summary>
    static ItemProperties? FindMissing(Recipe recipe)
    {
        var ingredients = recipe.Ingredients;
        for (var i = 0; i < ingredients.Count; i++)
            if (recipe.CountFree(ingredients[i].ItemProperties) < ingredients[i].Amount) return ingredients[i].ItemProperties;
        return null;
    }

    static ItemProperties? FindOverLimit(Recipe recipe)
    {
        var (limits, made) = (GameManager.ResourceManager!, recipe.ProducedItems);
        for (var i = 0; i < made.Count; i++)
            if (limits.IsProductionLimitReached(made[i].ItemProperties, made[i].Amount)) return made[i].ItemProperties;
        return null;
    }

    /// <summary>For which the stores and its own output have no room, beside all of the kind that is queued already.</summary>
    ItemProperties? FindWithoutRoom(Recipe recipe)
    {
        var made = recipe.ProducedItems;
        for (var i = 0; i < made.Count; i++)
        {
            var kind = made[i].ItemProperties;
            var forStores = GetItemsInProductionCount(kind) + made[i].Amount - ReturnExportRoom(kind);
            if (forStores > Stores.GetCapacity(kind)) return kind;
        }
        return null;
    }
}
