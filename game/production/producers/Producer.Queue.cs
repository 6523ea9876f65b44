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
        if (QueuedRecipes.Count >= MaximumQueuedRecipes && !TryClearPlace())
        {
            if (!IsFarm && IsEnabled()) ReviewWaitingOrders();
            return false;
        }
        var hasTried = false;
        for (var i = 0; i < RecipeQueue.Count; i++)
        {
            var recipe = RecipeQueue[i];
            if (!recipe.IsWaitingToBeQueued())
            {
                recipe.SetMalfunction(null);
                continue;
            }
            if (IsStuck(recipe)) continue;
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
        if (QueuedRecipes.Count == 0) RemoveBatchMalfunctions();
        _queuedUpdated = true;
        return true;
    }

    /// <summary>None of them gets a place in a full row, but what is told about them must stay true.</summary>
    void ReviewWaitingOrders()
    {
        foreach (var recipe in RecipeQueue)
            recipe.SetMalfunction(recipe.IsWaitingToBeQueued() && recipe.GetQueuedCount() == 0 ? FindLimitOrLack(recipe) : null);
    }

    /// <summary>A full queue of goods that can't be put away leaves a place to an order that has none in it yet.</summary>
    bool TryClearPlace()
    {
        if (!RecipeQueue.Exists(static recipe => recipe.IsWaitingToBeQueued() && recipe.GetQueuedCount() == 0)) return false;
        for (var i = QueuedRecipes.Count - 1; i >= 0; i--)
        {
            if (QueuedRecipes[i] is not { IsBegun: false, Recipe: { } recipe } batch || !IsStuck(recipe)) continue;
            CallOffBatches(batch.Equals);
            return true;
        }
        return false;
    }

    /// <summary>A batch of it waits for room that no store has, so one more would only take up a place.</summary>
    bool IsStuck(Recipe recipe)
    {
        foreach (var batch in QueuedRecipes)
            if (batch.Recipe == recipe) return !HasExportRoomFor(batch) && !HaveStoresRoomFor(recipe.ProducedItems);
        return false;
    }

    bool HaveStoresRoomFor(IReadOnlyList<CountedItemProperty> products)
    {
        for (var i = 0; i < products.Count; i++)
            if (Stores.GetCapacity(products[i].ItemProperties) < products[i].Amount) return false;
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
        if (!IsFarm) recipe.SetMalfunction(obstacle);
        if (obstacle is null) ingredients = ResourceManager.ReserveClosestItems(Buildable, recipe.Ingredients);
        return obstacle is null;
    }

    /// <summary>What stands in the way of one more batch. If nothing else does, this orders its fuel.</summary>
    PlaceableAlertProperties? FindObstacle(Recipe recipe)
    {
        if (FindLimitOrLack(recipe) is { } obstacle) return obstacle;
        if (Energy is not { } energy) return null;
        if (!energy.ReserveEnergy(recipe)) return energy.NoEnergyMalfunction;
        // The fuel may have been the last of a kind that is also an ingredient.
        return ResourceManager.AreItemsAvailable(recipe.Ingredients) ? null : AlertOfMissingItems(recipe);
    }

    PlaceableAlertProperties? FindLimitOrLack(Recipe recipe)
    {
        if (IsFarm || !WouldPassLimit(recipe.ProducedItems)) return FindLack(recipe);
        // A limit is the player's wish, but nobody wishes to starve beside full stores.
        return recipe.IsMissed && FindLack(recipe) is null
            ? Shared.ErrorLimitReachedInNeedProperties
            : Shared.ErrorProductionLimitReachedProperties;
    }

    PlaceableAlertProperties? FindLack(Recipe recipe)
    {
        if (!ResourceManager.AreItemsAvailable(recipe.Ingredients)) return AlertOfMissingItems(recipe);
        if (FindKeptFuel(recipe) is null) return null;
        return IsFarm ? Shared.StatusFuelKeptFromFarmProperties : Shared.StatusFuelKeptProperties;
    }

    /// <summary>
    /// An order of a certain number is held up; what is made for ever just waits for the next load, unless the town runs low on
    /// food or drink and this would be some.
    /// </summary>
    PlaceableAlertProperties AlertOfMissingItems(Recipe recipe)
    {
        var status = StatusOfMissingItems(recipe);
        if (IsFarm || recipe.IsContinuous && !recipe.IsMissed) return status;
        return status == Shared.StatusItemsLackedProperties ? Shared.ErrorItemsMissingProperties
            : status == Shared.StatusItemsAwaitedProperties ? Shared.ErrorItemsPromisedProperties
            : status;
    }

    /// <summary>The worst that is true of any ingredient.</summary>
    PlaceableAlertProperties StatusOfMissingItems(Recipe recipe)
    {
        var status = Shared.StatusItemsComingProperties;
        foreach (var needed in recipe.Ingredients)
        {
            var (promised, onTheWay) = Stores.ReturnClaims(needed.ItemProperties);
            var count = Stores.ReturnCount(needed.ItemProperties) + onTheWay;
            if (count + promised < needed.Amount) return Shared.StatusItemsLackedProperties;
            if (count < needed.Amount) status = Shared.StatusItemsAwaitedProperties;
        }
        return status;
    }

    /// <summary>
    /// What is made for ever leaves the stoves their fuel, and takes none while one is out for want of it. This is what it
    /// could have otherwise.
    /// </summary>
    CountedItemProperty? FindKeptFuel(Recipe recipe)
    {
        if (!IsFarm && !recipe.IsContinuous || Energy is { BurnsFuel: true }) return null;
        foreach (var needed in recipe.Ingredients)
        {
            var kept = CountKeptFuel(needed.ItemProperties);
            if (!ResourceManager.AreItemsAvailable(needed.ItemProperties, needed.Amount + kept))
                return new(needed.ItemProperties, kept);
        }
        return null;
    }

    /// <summary>
    /// One for each stove; but what they burn in a day for all drifters, half a log for the meals of each and half a log for the
    /// drinks, while these run low.
    /// </summary>
    int CountKeptFuel(ItemProperties fuel)
    {
        foreach (var stove in Buildable.Community.SharedAlerts.ReturnReporters(Shared.ErrorNoFirewoodProperties))
            if (stove.Fuel == fuel) return ResourceManager.CountAvailableItems(fuel);
        var count = 0;
        var (cooks, boils) = (false, false);
        foreach (var producer in ProducerQueue.Value)
        {
            if (!producer.Exists() || !producer.IsEnabled() || producer.Energy is not { BurnsFuel: true }
                || producer.Properties.EnergyItem != fuel) continue;
            count++;
            cooks = cooks || producer.IsLowOn(Item.Tags.Food);
            boils = boils || producer.IsLowOn(Item.Tags.Drink);
        }
        var halfLogs = Buildable.Community.Agents.Count * ((cooks ? 1 : 0) + (boils ? 1 : 0));
        return Math.Max(count, (halfLogs + 1) / 2);
    }

    /// <summary>
    /// What it is making out of such items or over a fire of them, and will go on to make: a workshop until a limit is reached, a
    /// farm until it is full. What the town is short of is no waste.
    /// </summary>
    public IEnumerable<ItemProperties> FindStandingUses(ItemProperties? material)
    {
        if (!IsEnabled()) yield break;
        var isFuel = Energy is { BurnsFuel: true } fire && fire.HasEnergyOrIncomingEnergy() && Buildable.Fuel == material;
        foreach (var batch in QueuedRecipes)
            if (batch is { IsInProduction: true, Recipe: { } recipe }
                && (isFuel || recipe.Ingredients.Any(needed => needed.ItemProperties == material))
                && (IsFarm || recipe.IsContinuous && !WouldPassLimit(recipe.ProducedItems))
                && !recipe.IsMissed)
                foreach (var product in recipe.ProducedItems) yield return product.ItemProperties;
    }

    bool WouldPassLimit(IReadOnlyList<CountedItemProperty> products)
    {
        for (var i = 0; i < products.Count; i++)
            if (GameManager.ResourceManager!.IsProductionLimitReached(products[i].ItemProperties, products[i].Amount, this))
                return true;
        return false;
    }
}
