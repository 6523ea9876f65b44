using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One batch on its way through a producer: a place in a workshop's queue, or a slot of a farm.</summary>
public sealed class QueuedRecipe
{
    public enum Stage
    {
        WaitingToReserveItems = 0,
        WaitingToImport = 1,
        WaitingToProduce = 2,
        Producing = 3,
        WaitingToExportItems = 4,
    }

    static readonly PerScene<Stack<QueuedRecipe>> Pool = new(() => new(64));

    /// <summary>None while a farm's slot has not been given one.</summary>
    public Producer.Recipe? Recipe { get; private set; }

    /// <summary>The ingredients until it is finished, the products afterwards.</summary>
    public List<Item> RecipeItems { get; } = [];

    public Stage RecipeStage { get; set; }

    /// <summary>Seconds of work done.</summary>
    public float Progress { get; private set; }

    /// <summary>How many of those seconds count as polluted.</summary>
    public float ProgressPollution { get; private set; }

    /// <summary>Copied when it is queued, so that another difficulty changes later batches only.</summary>
    public float ProductionTime { get; private set; }

    /// <inheritdoc cref="ProductionTime"/>
    public float ProductionPollution { get; private set; }

    public IReadOnlyList<CountedItemProperty> ProducedItems => Recipe?.ProducedItems ?? [];
    public bool RequiresPerson => Recipe is { RequiresPerson: true };
    public float Efficiency => Recipe?.Properties.Efficiency ?? 1;
    public float RemainingTime => Math.Max(0, ProductionTime - Progress);
    public float NormalizedProgress => ProductionTime == 0 ? 0 : (Progress / ProductionTime).Clamp01();

    /// <summary>Its ingredients have come, and it is not done yet.</summary>
    public bool IsSupplied => RecipeStage is Stage.WaitingToProduce or Stage.Producing;

    /// <summary>Also while its work rests, and when it is done.</summary>
    public bool IsBegun => RecipeStage >= Stage.Producing || Progress > 0;

    /// <summary>Its products count against the production limits.</summary>
    public bool IsInProduction => IsSupplied || RecipeStage == Stage.WaitingToImport;

    public bool IsSalvagable => RecipeStage is Stage.WaitingToReserveItems or Stage.WaitingToProduce;

    public static QueuedRecipe Get() => Pool.Value.TryPop(out var idle) ? idle : new();

    public static QueuedRecipe Get(Producer.Recipe recipe)
    {
        var batch = Get();
        batch.Initialize(recipe);
        return batch;
    }

    /// <summary>Fails for a recipe that the producer no longer offers.</summary>
    public static bool TryGet(
        QueuedRecipePersistentData data, List<Producer.Recipe> recipes, [NotNullWhen(true)] out QueuedRecipe? batch)
    {
        batch = null;
        if (data.RecipeIndex < 0 || data.RecipeIndex >= recipes.Count) return false;
        batch = Get(recipes[data.RecipeIndex]);
        batch.RecipeItems.AddRange(data.ReturnItems());
        (batch.RecipeStage, batch.Progress, batch.ProgressPollution) = (data.RecipeStage, data.Progress, data.ProgressPollution);
        return true;
    }

    public void Initialize(Producer.Recipe recipe) =>
        (Recipe, ProductionTime, ProductionPollution) = (recipe, recipe.ProductionTime, recipe.Pollution);

    /// <summary>Releases no reservation.</summary>
    public void Reset()
    {
        (Recipe, RecipeStage) = (null, Stage.WaitingToReserveItems);
        Progress = ProgressPollution = ProductionTime = ProductionPollution = 0;
        RecipeItems.Clear();
    }

    public void Reset(Producer.Recipe recipe, bool resetRecipeState)
    {
        Reset();
        Initialize(recipe);
        if (resetRecipeState) RecipeStage = recipe.ResetToStage;
    }

    public void Release()
    {
        Reset();
        if (!Pool.Value.Contains(this)) Pool.Value.Push(this);
        else Log.Error("You are trying to release a QueuedRecipe that is already in the QueuedRecipe Pool!");
    }

    public void Produce(float addedProgress)
    {
        var step = Efficiency * addedProgress;
        Progress += step;
        if (Recipe!.Properties.TryGetPollutionToAdd(out var pollution))
            ProgressPollution = Math.Min(ProgressPollution + step * pollution, ProductionTime);
    }

    /// <summary>Uses up the ingredients and makes the products, which lie in no inventory yet.</summary>
    public void Finish()
    {
        foreach (var ingredient in RecipeItems)
            if (ingredient.TakeFromInventory()) ItemEvent.Dispatch(GameEventType.ProducerItemConsumed, ingredient);
        RecipeItems.Clear();
        foreach (var product in Recipe!.Properties.GetProducedItems(ProgressPollution / ProductionTime))
            for (var i = 0; i < product.Amount; i++)
            {
                RecipeItems.Add(new(product.ItemProperties));
                ItemEvent.Dispatch(ReturnItemProducedEvent(), RecipeItems[^1]);
            }
        RecipeStage = Stage.WaitingToExportItems;
    }

    public GameEventType ReturnItemProducedEvent() => Recipe?.Attribute == DrifterAttributes.AttributeType.Farming
        ? GameEventType.ItemFarmed
        : GameEventType.ProducerItemProduced;

    public bool AreItemsInInventory(Inventory inventory, SubInventoryType subInventoryType)
    {
        if (RecipeStage == Stage.WaitingToReserveItems) return false;
        // The partition is asked, since an item that was used up on the spot still names the place where it lay.
        using var present = ListPool<Item>.Get();
        inventory.ReturnAllItems(subInventoryType, present);
        foreach (var item in RecipeItems)
            if (!present.Contains(item)) return false;
        return true;
    }

    /// <summary>Of one kind, or of all.</summary>
    public int ReturnProducedItemCount(ItemProperties? kind = null)
    {
        var (products, count) = (ProducedItems, 0);
        for (var i = 0; i < products.Count; i++)
            if (kind is null || products[i].ItemProperties == kind) count += products[i].Amount;
        return count;
    }

    public ItemProperties? ReturnFirstRequiredItemProperties() => Recipe?.GetFirstIngredientItemProperties();

    public ItemProperties? ReturnFirstProducedItemProperties() => Recipe?.GetFirstProducedItemProperties();

    public string GetRemaingProductionDaysString()
    {
        if (Recipe is null || Efficiency <= 0) return "∞";
        return $"{MathF.Max(RemainingTime / Efficiency / TimeManager.CycleDuration, 0.1f):0.#}D";
    }
}
