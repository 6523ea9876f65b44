namespace WrackleGame;

/// <summary>How far the town's meals or drinks reach.</summary>
public static class Provisions
{
    /// <summary>In portions for each drifter: from here on the player is told, in time to do something about it.</summary>
    public const int LowPerDrifter = 5;

    /// <param name="tag">Food or drink.</param>
    public static bool AreLow(Item.Tags tag) => Community.PlayerCommunity is { Agents.Count: > 0 } town
        && ReturnPortions(tag) < LowPerDrifter * town.Agents.Count;

    /// <summary>For the drifters: where rations are counted, a small fruit is one as well as a large pie.</summary>
    /// <param name="tag">Food or drink.</param>
    public static float ReturnPortions(Item.Tags tag) => Community.PlayerCommunity?.Inventory switch
    {
        null => 0,
        var stock when DietVital.Mode == DietVitalMode.OncePerDay => stock.ReturnItemContainingTagCount(tag),
        var stock => stock.ReturnNutritionalValue(tag),
    };

    /// <summary>Meals or drinks that aren't free, though the town has them.</summary>
    /// <param name="tag">Food or drink.</param>
    public static (int Promised, int OnTheWay) CountClaims(Item.Tags tag)
    {
        if (Community.PlayerCommunity?.Inventory is not { } stock) return default;
        var claims = stock.ReturnItemPropertiesWithTags(tag).ConvertAll(stock.ReturnClaims);
        return (claims.Sum(claim => claim.Promised), claims.Sum(claim => claim.OnTheWay));
    }

    /// <summary>For one drifter, on average: the weather and some diseases make them need more.</summary>
    /// <param name="tag">Food or drink.</param>
    public static float ReturnDailyPortions(Item.Tags tag)
    {
        if (DietVital.Mode == DietVitalMode.OncePerDay || Community.PlayerCommunity is not { Agents.Count: > 0 } town) return 1;
        var portion = ItemSettings.Current.ReturnItemPropertiesWithTag(tag).First(static kind => kind.NutritionalValue == 1);
        return town.Agents.Average(drifter => NeedOf(drifter, tag).DailyNeed) / portion.Calories;
    }

    /// <param name="tag">Food or drink.</param>
    public static float ReturnDays(Item.Tags tag) => Community.PlayerCommunity is { Agents.Count: > 0 and var eaters }
        ? ReturnPortions(tag) / (eaters * ReturnDailyPortions(tag))
        : float.PositiveInfinity;

    /// <summary>What the hungry or thirsty lack is there by now, but each has his share only when the next day begins.</summary>
    /// <param name="tag">Food or drink.</param>
    public static bool AreDueInTheMorning(Item.Tags tag) => DietVital.Mode == DietVitalMode.OncePerDay
        && Community.PlayerCommunity is { } town && ReturnPortions(tag) >= town.Agents.Count
        && !(tag == Item.Tags.Food && IsAnybodyForbiddenAllFood);

    /// <summary>The workshops that could make more at once, and what they wait for instead: fuel, hands or an order.</summary>
    /// <param name="tag">Food or drink.</param>
    public static IEnumerable<string> DescribeIdle(Item.Tags tag) => Producers
        .Where(producer => !producer.IsFarm && producer.Buildable.BuildPhase == BuildPhase.Finished && producer.CouldMake(tag))
        .SelectMany(producer => producer.Buildable.DescribeNews().Take(1).Select(news => $"{producer.Buildable.Name}: {news}"))
        .Distinct();

    /// <summary>The kinds whose limits keep a town that runs low from making what it has ordered.</summary>
    /// <param name="tag">Food or drink.</param>
    public static IEnumerable<ItemProperties> FindLimits(Item.Tags tag) =>
        Producers.SelectMany(producer => producer.Recipes).SelectMany(recipe => recipe.FindLimitsInNeedOf(tag));

    public static bool IsAnybodyForbiddenAllFood =>
        Community.PlayerCommunity?.Agents.Exists(drifter => drifter.Vitals.Hunger.Diet.ForbidsAllInStock) ?? false;

    /// <summary>The town runs low, and no store or tank has room for more.</summary>
    /// <param name="tag">Food or drink.</param>
    public static bool AreKeptOut(Item.Tags tag)
    {
        if (!AreLow(tag) || Community.PlayerCommunity is not { } town) return false;
        var wanted = tag == Item.Tags.Food ? Item.Tags.Food | Item.Tags.Ingredient : tag;
        if (town.Inventory.ReturnItemFilter(wanted).Any(town.Inventory.FitsItem)) return false;
        // What is cooked from the stores leaves room for the dish.
        return tag != Item.Tags.Food || !town.Producers.OfType<Producer>().Any(CanCook);
    }

    static IEnumerable<Producer> Producers => (Community.PlayerCommunity?.Producers ?? []).OfType<Producer>();

    static bool CanCook(Producer kitchen) => kitchen.Recipes.Exists(recipe =>
        recipe.ProducedItems.Any(product => product.ItemProperties.HasAnyTag(Item.Tags.Food))
        && (kitchen.QueuedRecipes.Exists(batch => batch.Recipe == recipe && batch.IsInProduction)
            || (recipe.FindLacking().Count == 0 && recipe.IsUnlocked())));

    static DietVital NeedOf(Agent drifter, Item.Tags tag) =>
        tag == Item.Tags.Drink ? drifter.Vitals.Thirst : drifter.Vitals.Hunger;
}
