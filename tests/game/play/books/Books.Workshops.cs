using WrackleGame;

namespace Wrackle.Tests;

// What a workshop says that it lacks, counted by hand; and the sign that it owes the hungry.
sealed partial class Books
{
    static IEnumerable<Producer> Workshops => Community.Producers.OfType<Producer>().Where(static shop => shop.IsEnabled());

    [Look]
    public static IEnumerable<string> WorkshopsGiveTheTrueReason() =>
        from shop in Workshops
        from told in ReasonsOf(shop)
        let kind = told.Subject as ItemProperties
        where kind is not null && !OrdersOf(shop).Any(recipe => told.Alert.Name switch
        {
            "ingredients_missing" => ReturnNeed(recipe, kind) > ResourceManager.CountAvailableItems(kind),
            "limit_reached" => WouldPassLimit(recipe, kind),
            _ => true,
        })
        select $"{shop.Buildable.Name} says of {kind}: {told.Alert.Name}";

    /// <summary>In the town's view: the chart shows no roofs.</summary>
    [Look]
    public static IEnumerable<string> IdleKitchensCallWhileFoodRunsLow() =>
        from shop in Workshops
        where WorldMapManager.WorldMap is not { IsOpen: true }
            && !shop.IsFarm && shop.QueuedRecipes.Count == 0 && OrdersOf(shop).Any(static recipe => IsRunningLow(recipe))
            && !HasSign(shop.Buildable)
        select $"{shop.Buildable.Name} makes nothing to eat or drink, and has no sign";

    // From afar it isn't drawn.
    static bool HasSign(Buildable building) =>
        building.GetAllInChildren<WorldIcon>(includeInactive: true).Exists(static icon => icon.SceneObject.ActiveSelf);

    static List<Malfunction> ReasonsOf(Producer shop)
    {
        List<Malfunction> told = [];
        shop.PopulateMalfunctions(told, PlaceableAlertProperties.AlertType.Minor);
        return told;
    }

    static IEnumerable<Producer.Recipe> OrdersOf(Producer shop) =>
        shop.IsFarm ? [shop.SelectedRecipe] : shop.Recipes.Where(static recipe => recipe.AmountToProduce != 0);

    static bool IsRunningLow(Producer.Recipe recipe) => ((Item.Tags[])[Item.Tags.Food, Item.Tags.Drink]).Any(
        tag => Provisions.AreLow(tag) && recipe.Makes(tag));

    /// <summary>For one batch and its fire, with the logs that are left to the other fires.</summary>
    static int ReturnNeed(Producer.Recipe recipe, ItemProperties kind)
    {
        var (shop, need) = (recipe.Producer.Properties, 0);
        var burns = GameManager.Instance!.RunSettings.ProducerBalancing == ProducerBalancing.Calories;
        foreach (var part in recipe.Ingredients)
            if (part.ItemProperties == kind) need += part.Amount;
        var leaves = need > 0 && burns && kind.Name == "driftwood" && (recipe.IsContinuous || recipe.Producer.IsFarm);
        if (leaves) need += BuildableSettings.Current.FuelReserve.Amount;
        if (!burns || shop.EnergyItem != kind) return need;
        if (recipe.IsContinuous && recipe.Makes(Item.Tags.Food) && Provisions.IsAhead(Item.Tags.Food))
            need += CountStoves(kind, Item.Tags.Drink);
        if (recipe.IsContinuous && recipe.Makes(Item.Tags.Drink) && Provisions.IsAhead(Item.Tags.Drink))
            need += CountStoves(kind, Item.Tags.Food);
        return need + Numbers.CeilToInt(shop.EnergyCost * recipe.ProductionTime / kind.Calories);
    }

    /// <summary>Those that burn the fuel and have all else for an ordered meal, or drink.</summary>
    static int CountStoves(ItemProperties fuel, Item.Tags tag) => Workshops.Count(stove => stove.Properties.EnergyItem == fuel
        && OrdersOf(stove).Any(order => order.Makes(tag) && order.Ingredients.All(static part =>
            ResourceManager.CountAvailableItems(part.ItemProperties) >= part.Amount)));

    /// <summary>One more batch, beside what is stored, what this shop has begun, and what others that can work have.</summary>
    static bool WouldPassLimit(Producer.Recipe recipe, ItemProperties kind)
    {
        var count = Community.Inventory.ReturnStoredItemCount(kind);
        foreach (var shop in Community.Producers.OfType<Producer>())
            if (shop == recipe.Producer || !shop.IsFarm && shop.IsEnabled() && shop.Energy?.HasEnergyOrIncomingEnergy() != false)
                foreach (var batch in shop.QueuedRecipes) count += batch.IsInProduction ? batch.ReturnProducedItemCount(kind) : 0;
        var more = recipe.ProducedItems.Where(made => made.ItemProperties == kind).Sum(static made => made.Amount);
        return more > 0 && count + more > GameManager.ResourceManager!.ReturnResourceLimit(kind);
    }
}
