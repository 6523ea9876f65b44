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

    /// <summary>Meals or drinks that a hauler brings or is about to fetch. Nobody can have them until they are stored.</summary>
    /// <param name="tag">Food or drink.</param>
    public static int CountOnTheWay(Item.Tags tag) => Community.PlayerCommunity?.Inventory is { } stock
        ? stock.ReturnItemPropertiesWithTags(tag).Sum(kind => stock.ReturnClaims(kind).OnTheWay)
        : 0;

    /// <param name="tag">Food or drink.</param>
    public static float ReturnDays(Item.Tags tag)
    {
        if (Community.PlayerCommunity is not { Agents.Count: > 0 } town) return float.PositiveInfinity;
        if (DietVital.Mode == DietVitalMode.OncePerDay)
            return ReturnPortions(tag) / town.Agents.Count;
        return town.Inventory.ReturnCalories(tag) / town.Agents.Sum(drifter => NeedOf(drifter, tag).Requirement);
    }

    /// <summary>The kinds whose limits keep a town that runs low from making more.</summary>
    /// <param name="tag">Food or drink.</param>
    public static IEnumerable<ItemProperties> FindLimits(Item.Tags tag) =>
        (Community.PlayerCommunity?.Producers ?? []).OfType<Producer>()
            .SelectMany(producer => producer.Recipes).SelectMany(recipe => recipe.FindLimitsInNeedOf(tag));

    public static bool IsAnybodyForbiddenAllFood =>
        Community.PlayerCommunity?.Agents.Exists(drifter => drifter.Vitals.Hunger.Diet.ForbidsAllInStock) ?? false;

    static DietVital NeedOf(Agent drifter, Item.Tags tag) =>
        tag == Item.Tags.Drink ? drifter.Vitals.Thirst : drifter.Vitals.Hunger;
}
