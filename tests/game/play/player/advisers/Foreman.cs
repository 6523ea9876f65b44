using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Has every workshop make everything without end; the limits say how much. Those of food and drink stay as they are, as most
/// players never touch them.
/// </summary>
sealed class Foreman : Adviser
{
    /// <summary>They would use up what is scarcer than their product.</summary>
    static readonly string[] Wasteful = ["crack_oil", "wind_core", "dry_kelp", "kelp_rope"];

    /// <summary>Of the stores: goods made for the sake of the work must leave room for what is needed.</summary>
    const float MostSpareGoods = 0.75f;

    public static void GiveOrders(ShoppingList list, bool isAnythingToBuild = true)
    {
        var limits = GameManager.ResourceManager!;
        var harvests = new HashSet<ItemProperties>();
        foreach (var producer in All<Producer>())
        {
            var recipes = producer.Recipes.FindAll(recipe => recipe.IsUnlocked() && !Wasteful.Contains(recipe.Properties.Name));
            if (producer.IsFarm) Tend(producer, recipes, list);
            else recipes.ForEach(KeepMaking);
            if (producer.IsFarm) harvests.UnionWith(producer.ProducedItems);
        }
        // A harvest over its limit would stay in its slot, and keep the farm from making anything else.
        foreach (var kind in limits.ReturnResourceLimits().Keys.ToArray())
        {
            if (kind.HasAnyTag(Item.Tags.Food | Item.Tags.Drink)) continue;
            var limit = harvests.Contains(kind) ? ResourceManager.NoLimit : LimitOf(kind, list, isAnythingToBuild);
            if (limits.ReturnResourceLimit(kind) != limit) limits.UpdateResourceLimit(kind, limit);
        }
        foreach (var pens in All<AquaFarm>())
            if (pens.Broodstock.Count < pens.FishCountMaximum && Stock("herring") > 0) pens.AddBroodFish();
    }

    // A batch that would pass the limit isn't begun, so the limit leaves room for the last one.
    static int LimitOf(ItemProperties kind, ShoppingList list, bool isAnythingToBuild)
    {
        // The saws would leave nothing for the stoves.
        if (kind == Kind("planks") && Steward.IsWoodScarce) return 0;
        if (kind == Kind("glass") && list.IsAwaited(Kind("bottles"))) return 0;
        var ways = All<Producer>().SelectMany(producer => producer.Recipes)
            .Where(recipe => recipe.ProducedItems.Any(product => product.ItemProperties == kind)).ToList();
        var batch = ways.SelectMany(recipe => recipe.ProducedItems)
            .Where(product => product.ItemProperties == kind).Select(product => product.Amount).DefaultIfEmpty(1).Max();
        var needed = list.Wanted(kind) > 0 ? list.Wanted(kind) + batch - 1
            : list.WorthFetching(kind) > 0 ? list.WorthFetching(kind) + Stock(kind) : 0;
        var isWorthIt = !isAnythingToBuild && ways.Exists(recipe => IsWorthTheWork(recipe, list));
        return isWorthIt ? Math.Max(needed, Stock(kind) + 2 * batch) : needed;
    }

    /// <summary>
    /// While nothing is left to build, and an invention waits for what the town earns by working, nobody idles beside goods
    /// to spare.
    /// </summary>
    static bool IsWorthTheWork(Producer.Recipe recipe, ShoppingList list) =>
        Scholar.IsShortOfPoints && !Steward.IsLarderLow && !Wasteful.Contains(recipe.Properties.Name)
        && recipe.GetFirstProducedItemProperties()!.HasAnyTag(Item.Tags.Construction)
        && Town.Inventory.ReturnCount(Item.Tags.Construction, includeReserved: true)
            < MostSpareGoods * Town.Inventory.ReturnCapacity(Item.Tags.Construction)
        && recipe.Properties.RequiredItems.All(ingredient => !ShoppingList.IsTreasure(ingredient.ItemProperties)
            && Stock(ingredient.ItemProperties) >= list.Wanted(ingredient.ItemProperties) + ingredient.Amount);

    static void KeepMaking(Producer.Recipe recipe)
    {
        if (recipe.IsContinuous) return;
        recipe.Producer.SetSelectedRecipe(recipe.Index);
        recipe.Producer.ToggleSelecteRecipeContinuous();
    }

    /// <summary>A farm grows what is most lacking, and is switched off when the town has enough of all it can grow.</summary>
    static void Tend(Producer farm, List<Producer.Recipe> recipes, ShoppingList list)
    {
        if (farm.Recipes.Count == 1) return;
        var takesFirewood = farm.ReturnUsesItem(Kind("driftwood")) && Steward.IsWoodScarce && Steward.IsLarderLow;
        var isNeeded = !takesFirewood && recipes.Exists(recipe => list.Lacking(Product(recipe)) > 0);
        if (isNeeded && !farm.Buildable.IsActive) farm.Buildable.Activate();
        if (!isNeeded && farm.Buildable.IsActive) farm.Buildable.Deactivate();
        var best = recipes.Where(recipe => list.Lacking(Product(recipe)) > 0)
            .MaxBy(recipe => (Shortfall(recipe) > 0, ResourceManager.AreItemsAvailable(recipe.Ingredients), Shortfall(recipe)));
        if (isNeeded && best != farm.SelectedRecipe) farm.SetSelectedRecipe(best!.Index);

        int Shortfall(Producer.Recipe recipe) =>
            list.Lacking(Product(recipe)) - Town.Producers.Sum(other => other.GetItemsInProductionCount(Product(recipe)));
    }

    static ItemProperties Product(Producer.Recipe recipe) => recipe.GetFirstProducedItemProperties()!;
}
