using Stage = WrackleGame.QueuedRecipe.Stage;
using static WrackleGame.PlaceableAlertProperties;

namespace WrackleGame;

/// <summary>
/// Why a workshop stands still. Nobody keeps this: sign, tip and panel ask, at once when the queue has changed, else twice a
/// second.
/// </summary>
public sealed partial class Producer
{
    const float ReviewInterval = 0.5f;

    float _nextReview;

    /// <summary>Adds what holds the workshop up. Orders that can't be begun are told once nothing else is left to make.</summary>
    public override void PopulateMalfunctions(List<Malfunction> malfunctions, AlertType minimumAlertType)
    {
        if (!IsEnabled()) return;
        if (ProductionRecipe is { RecipeStage: Stage.WaitingToProduce, Recipe: { } next } batch
            && FindStoppage(batch) is { } stoppage) Tell(stoppage, stoppage.Alert.Alert == AlertType.Major || next.IsMissed);
        var hasBatches = !IsFarm && QueuedRecipes.Count > 0;
        // Salt that finds no room hides what other orders lack, but not what the thirsty do.
        if (hasBatches && QueuedRecipes.Exists(queued => queued.Recipe is { IsMissed: true } || FindPiledUp(queued) is null))
            return;
        TellOf(FindNearest());
        // Salt at its limit doesn't hide that the water is at its own.
        TellOf(Recipes.Find(static recipe => recipe.IsMissed && recipe.Malfunction is not null));
        TellOf(SelectedRecipe);
        for (var i = 0; i < Recipes.Count; i++) TellOf(Recipes[i]);

        // What is made for ever runs out of something now and then. That is no alarm, unless the town runs low on what it makes.
        void TellOf(Recipe? recipe)
        {
            if (recipe?.Malfunction is { } trouble && (!hasBatches || recipe.IsMissed))
                Tell(trouble, trouble.Alert.Alert == AlertType.Major && !recipe.IsContinuous || recipe.IsMissed);
        }

        // One of each is enough: every recipe has its own beside its name.
        void Tell(Malfunction trouble, bool isAlarm)
        {
            var isTold = malfunctions.Exists(told => told.Alert == trouble.Alert);
            if (!isTold && (isAlarm || minimumAlertType == AlertType.Minor)) malfunctions.Add(trouble);
        }
    }

    /// <summary>Of the recipes that lack something the one that lacks least, and of equals the shown one.</summary>
    Recipe? FindNearest()
    {
        var (nearest, fewest) = ((Recipe?)null, int.MaxValue);
        for (var i = 0; i < Recipes.Count; i++)
        {
            var recipe = Recipes[i];
            if (recipe.Malfunction?.Alert != Shared.ErrorItemsMissingProperties) continue;
            FindMissing(recipe, out var count);
            if (count < fewest || count == fewest && recipe == SelectedRecipe) (nearest, fewest) = (recipe, count);
        }
        return nearest;
    }

    /// <summary>What takes a look through the town's stores has its own pace.</summary>
    void Review()
    {
        if (!_queuedUpdated && Clock.UnscaledNow < _nextReview) return;
        _nextReview = Clock.UnscaledNow + ReviewInterval;
        UpdateProductionPriority();
        UpdateMalfunctions();
    }

    /// <summary>What keeps a batch from its work, though its ingredients have come.</summary>
    Malfunction? FindStoppage(QueuedRecipe batch)
    {
        if (FindPiledUp(batch) is var (excess, amount))
            return new(Stores.GetCapacity(excess) < amount
                ? Shared.ErrorResourceProviderBlocked
                : Shared.ErrorExportStorageFullProperties, excess);
        return Energy is { } energy && !energy.HasEnergyOrIncomingEnergy()
            ? new(energy.NoEnergyMalfunction, _properties.EnergyItem)
            : null;
    }

    /// <summary>What stands in the way of one more batch.</summary>
    Malfunction? FindObstacle(Recipe recipe)
    {
        if (!IsFarm && FindOverLimit(recipe) is { } limited) return new(Shared.ErrorProductionLimitReachedProperties, limited);
        if (!IsFarm && FindWithoutRoom(recipe) is { } excess) return new(Shared.ErrorResourceProviderBlocked, excess);
        return FindMissing(recipe, out _);
    }

    // Workshops ask these in every frame, so read-only lists are walked by index: their enumerators would be garbage.

    /// <summary>
    /// Names a kind of which too little is free for a batch and its fire, and counts the missing pieces of all kinds.
    /// </summary>
    Malfunction? FindMissing(Recipe recipe, out int count)
    {
        var (ingredients, fuel, ownFuel) = (recipe.Ingredients, _properties.EnergyItem, 0);
        Malfunction? missing = null;
        count = 0;
        for (var i = 0; i < ingredients.Count; i++)
        {
            var (kind, amount) = (ingredients[i].ItemProperties, ingredients[i].Amount);
            if (amount - recipe.CountFree(kind) is > 0 and var pieces)
            {
                missing ??= new(Shared.ErrorItemsMissingProperties, kind, recipe.CountLeftToFires(kind));
                count += pieces;
            }
            if (kind == fuel) ownFuel = amount + recipe.CountLeftToFires(kind);
        }
        if (Energy?.CountFuelFor(recipe) is > 0 and var logs)
        {
            var free = ResourceManager.CountAvailableItems(fuel!);
            var spare = free - ownFuel - logs;
            // To count what others need takes a look at every workshop, so it is done only where it can decide.
            var isTight = missing is null && spare >= 0 && spare < Community.PlayerCommunity!.Producers.Count;
            var left = isTight ? Math.Min(free, CountLogsLeftToOthers(recipe)) : 0;
            if (left > spare)
            {
                missing ??= new(Shared.ErrorItemsMissingProperties, fuel, left);
                count += left - spare;
            }
        }
        return missing;
    }

    /// <summary>
    /// Food and drink that are made for ever leave a log to every stove that could make whichever of them reaches less far.
    /// </summary>
    static int CountLogsLeftToOthers(Recipe recipe)
    {
        if (!recipe.IsContinuous) return 0;
        if (recipe.Makes(Item.Tags.Food) && Provisions.IsAhead(Item.Tags.Food)) return CountStovesFor(Item.Tags.Drink);
        if (recipe.Makes(Item.Tags.Drink) && Provisions.IsAhead(Item.Tags.Drink)) return CountStovesFor(Item.Tags.Food);
        return 0;
    }

    /// <summary>The stoves that could make some food, or drink, if they had a log.</summary>
    static int CountStovesFor(Item.Tags tag)
    {
        var count = 0;
        foreach (var producer in Community.PlayerCommunity!.Producers)
            if (producer is Producer { Energy.BurnsFuel: true } stove && stove.IsEnabled() && stove.CouldMake(tag)) count++;
        return count;
    }

    bool CouldMake(Item.Tags tag)
    {
        if (FindColdBatch()?.Recipe is { } waiting && waiting.Makes(tag)) return true;
        foreach (var recipe in Recipes)
            if (recipe.IsAwaited && recipe.Makes(tag) && HasIngredients(recipe)
                && FindOverLimit(recipe) is null && FindWithoutRoom(recipe) is null) return true;
        return false;
    }

    static bool HasIngredients(Recipe recipe)
    {
        for (var i = 0; i < recipe.Ingredients.Count; i++)
            if (recipe.CountFree(recipe.Ingredients[i].ItemProperties) < recipe.Ingredients[i].Amount) return false;
        return true;
    }

    ItemProperties? FindOverLimit(Recipe recipe)
    {
        var (limits, made) = (GameManager.ResourceManager!, recipe.ProducedItems);
        for (var i = 0; i < made.Count; i++)
            if (limits.IsProductionLimitReached(made[i].ItemProperties, made[i].Amount, this)) return made[i].ItemProperties;
        return null;
    }

    /// <summary>
    /// Finds a product for which the stores and the workshop's own output have no room, beside all of the kind that is queued
    /// already.
    /// </summary>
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
