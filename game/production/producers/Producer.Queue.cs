using System.Diagnostics.CodeAnalysis;
using Stage = WrackleGame.QueuedRecipe.Stage;

namespace WrackleGame;

/// <summary>From the player's order to a batch whose ingredients are reserved, and calling it off again.</summary>
public sealed partial class Producer
{
    static readonly PerScene<Queue<Producer>> ProducerQueue = new(() => []);

    /// <summary>The recipes in the order in which they get their turn.</summary>
    public List<Recipe> RecipeQueue { get; } = [];

    /// <summary>Gives one producer that has work its turn in each frame, since reserving searches the town's stores.</summary>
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
        if (!HasFreePlace) return false;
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
        if (!HasFreePlace || !TryReserveRequiredItems(recipe, out var ingredients)) return false;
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

    /// <summary>
    /// Calls a batch off. Ingredients that have come, or are being carried, go back by way of Export. A ripe harvest stays.
    /// </summary>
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
        foreach (var item in batch.RecipeItems)
            if (ImportProject is { } import && import.GeneralItems.Contains(item)) import.RemoveItem(item);
        batch.Recipe?.OnQueuedRecipeRemoved(batch);
        batch.Release();
        if (IsFarm) DisplayFarmSlots();
        _queuedUpdated = true;
        return true;
    }

    void AddQueuedRecipe(QueuedRecipe batch)
    {
        QueuedRecipes.Add(batch);
        foreach (var product in batch.ProducedItems) ItemEvent.Dispatch(GameEventType.ProducerItemQueued, product.ItemProperties);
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

    /// <summary>
    /// Reserves the fuel and then the ingredients, or nothing. What is ordered first decides which haulers bring the batch.
    /// </summary>
    bool TryReserveRequiredItems(Recipe recipe, [NotNullWhen(true)] out List<Item>? ingredients)
    {
        ingredients = null;
        if (!IsEnabled() || FindObstacle(recipe) is not null) return false;
        List<Item> fuel = [];
        if (Energy?.TryReserveFuel(recipe, out fuel) == false) return false;
        if (!Stores.TryReturnReserveClosestItems(Buildable, recipe.Ingredients, out ingredients))
        {
            foreach (var log in fuel) log.CancelReservation();
            return false;
        }
        Import(fuel);
        return true;
    }
}
