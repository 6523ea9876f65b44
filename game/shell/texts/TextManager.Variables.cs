namespace WrackleGame;

/// <summary>What a text says about one certain thing, as in "%NAME% is finished".</summary>
public sealed partial class TextManager
{
    const string Wait = "%WAIT%", WaitForGoods = "%WAITFORGOODS%", StuckGoods = "%STUCKGOODS%", KeptFuel = "%KEPTFUEL%",
        FuelShortage = "%FUELSHORTAGE%", FuelUse = "%FUELUSE%", GullFoodShortage = "%GULLFOODSHORTAGE%",
        IngredientShortage = "%INGREDIENTSHORTAGE%", IngredientClaims = "%INGREDIENTCLAIMS%", Limit = "%LIMIT%";

    static readonly string[] NameTokens = ["%NAME%", "%FIRSTNAME%", "%LASTNAME%", "%NICKNAME%"];

    /// <summary>A drifter or a bird.</summary>
    public static string ReplaceVariables(string text, ActorBehaviour actor)
    {
        text = ReplaceNames(text, actor.Name);
        return actor.Community is { } community ? Replace(text, "%COMMUNITY%", community.Name) : text;
    }

    public static string ReplaceNames(string text, string name) =>
        NameTokens.Aggregate(text, (replaced, token) => Replace(replaced, token, Bold(name)));

    public static string ReplaceVariables(string text, Buildable buildable)
    {
        text = Replace(Replace(text, "%SALVAGERETURNS%", ReturnSalvage(buildable.Inventory)),
            "%FUEL%", buildable.Fuel?.LocalizedName);
        text = Replace(text, "%STARTBELOW%", $"{buildable.Get<OnDemandEnergyGenerator>()?.EnergyFillPercentage * 100:0}%");
        text = ReplaceKeptFuel(text, buildable);
        text = ReplaceShortage(text, FuelShortage, () => buildable.Fuel is { } fuel ? [new(fuel, 1)] : []);
        text = ReplaceFuelUse(text, buildable);
        text = ReplaceShortage(text, GullFoodShortage,
            () => buildable.Get<BirdHouse>() is { } cote ? [new(cote.FoodSource, 1)] : []);
        text = ReplaceShortage(text, IngredientShortage, () => FindLackingIngredients(arePromised: false));
        text = ReplaceShortage(text, IngredientClaims, () => FindLackingIngredients(arePromised: true));
        text = ReplaceLimit(text, buildable);
        text = ReplaceStuckGoods(text, buildable.Inventory);
        text = ReplaceWait(text, buildable.SceneObject);
        return ReplaceVariables(Replace(text, "%HEALTHVITAL%", $"{buildable.Health:P2}"), buildable.Properties);

        CountedItemProperty[] FindLackingIngredients(bool arePromised) =>
            buildable.Get<Producer>().OrNull()?.ReturnLackingIngredients(arePromised) ?? [];
    }

    public static string ReplaceVariables(string text, BuildableProperties properties)
    {
        text = Replace(Replace(text, "%NAME%", Bold(properties.Name)), "%RESEARCH%", $"{properties.ResearchCost}");
        if (properties.Prefab.Get<Storage>() is { } storage) return storage.ReturnDescription(text);
        if (properties.Prefab.OrNull()?.Get<Inventory>() is not { } inventory) return text;
        text = Replace(text, "%STORAGEAMOUNT%", $"{inventory.StorageCapacity}");
        return Replace(text, "%WATERSTORAGEAMOUNT%", $"{inventory.LiquidCapacity}");
    }

    public static string ReplaceVariables(string text, Decoration decoration)
    {
        text = ReplaceWait(Replace(text, "%SALVAGERETURNS%", ReturnSalvage(decoration.Inventory)), decoration.SceneObject);
        text = ReplaceStuckGoods(text, decoration.Inventory);
        return Replace(text, "%NAME%", Bold(decoration.Name));
    }

    public static string ReplaceVariables(string text, LandmarkBehaviour landmark) =>
        Replace(text, "%LANDMARKNAME%", Bold(landmark.Name));

    public static string ReturnStringfromCountedItemProptertyList(IEnumerable<CountedItemProperty> items) =>
        string.Join(',', items.Where(counted => counted.Amount != 0).Select(counted => counted.ReturnLocalizedString()));

    /// <summary>What it is made of now: a building site may still lack everything.</summary>
    static string ReturnSalvage(Inventory inventory)
    {
        var items = inventory.ListMaterials();
        if (inventory.HasSubInventory(SubInventoryType.Modules)) items.AddRange(inventory.ListItems(SubInventoryType.Modules));
        var counted = items.CountBy(item => item.Properties).Select(kind => new CountedItemProperty(kind.Key, kind.Value));
        var returns = ReturnStringfromCountedItemProptertyList(counted);
        return returns == "" ? Texts.Get("Building_SalvageNothing") : Texts.Get("Building_SalvageReturns") + returns;
    }

    // More may have come a moment ago.
    static string ReplaceKeptFuel(string text, Buildable buildable)
    {
        if (!text.Contains(KeptFuel, StringComparison.Ordinal)) return text;
        var kept = buildable.Get<Producer>()?.ReturnKeptFuel()?.ReturnLocalizedString().Trim();
        return Replace(text, KeptFuel, kept.GetOrDefault(Texts.Get("Alert_FuelKept_Fuel")));
    }

    // A stove may go out beside a heap of the charcoal that its wood has become, or full tanks that it has boiled.
    static string ReplaceFuelUse(string text, Buildable buildable)
    {
        if (!text.Contains(FuelUse, StringComparison.Ordinal)) return text;
        // Another of its kind burns it for the same purpose.
        var others = buildable.Community.Producers.OfType<Producer>()
            .Where(other => other.Buildable.Properties != buildable.Properties).ToLookup(other => other.IsFarm);
        return Replace(text, FuelUse, Describe("Alert_FuelUse", others[false]) + Describe("Alert_FuelUse_Kiln", others[true]));

        string Describe(string term, IEnumerable<Producer> users)
        {
            var products = ItemHelper.ListNames(users.SelectMany(user => user.FindStandingUses(buildable.Fuel)));
            return products == "" ? "" : Texts.Get(term).Replace("%ITEMS%", products, StringComparison.Ordinal);
        }
    }

    // There may be some in the stores, but for somebody else, or some in the sea, but no room in the stores.
    static string ReplaceShortage(string text, string token, Func<CountedItemProperty[]> findNeeds)
    {
        if (!text.Contains(token, StringComparison.Ordinal)) return text;
        var shortage = GameManager.ResourceManager!.ExplainShortage(findNeeds());
        return Replace(text, token, shortage == "" ? "" : $" {shortage.Replace("\n", ". ", StringComparison.Ordinal)}");
    }

    // In the words of the window where the player looks next.
    static string ReplaceLimit(string text, Buildable buildable)
    {
        if (!text.Contains(Limit, StringComparison.Ordinal)) return text;
        var reason = buildable.Get<Producer>()?.ReturnBatchOverLimit() is { } batch
            ? GameManager.ResourceManager!.ExplainLimit(batch.ItemProperties, batch.Amount)
            : "";
        return Replace(text, Limit, reason.GetOrDefault(Texts.Get("Limits_Reached")));
    }

    // Room may have come a moment ago.
    static string ReplaceStuckGoods(string text, Inventory place)
    {
        if (!text.Contains(StuckGoods, StringComparison.Ordinal)) return text;
        var kinds = Community.PlayerCommunity!.Inventory.ReturnKindsWithoutRoom(place);
        return Replace(text, StuckGoods, ItemHelper.ListNames(kinds).GetOrDefault(Texts.Get("Alert_NoRoomFor_Goods")));
    }

    static string ReplaceWait(string text, SceneObject workplace)
    {
        foreach (var (token, forGoods) in ((string, bool)[])[(Wait, false), (WaitForGoods, true)])
            if (text.Contains(token, StringComparison.Ordinal))
                text = Replace(text, token, Project.DescribeWait(workplace, forGoods));
        return text;
    }

    static string Bold(string text) => $"<b>{text}</b>";

    static string Replace(string text, string token, string? value) =>
        text.Replace(token, value, StringComparison.OrdinalIgnoreCase);
}
