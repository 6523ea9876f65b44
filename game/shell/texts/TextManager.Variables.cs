/*
 * Replaces percent tokens in a text with facts about an actor, building, decoration or landmark.
 * Each overload handles the tokens of its own kind and leaves others as they stand. The one for a
 * Buildable fills in what depends on its present state, then hands the text to the one for
 * BuildableProperties. All replacing ends in Replace, which ignores case.
 */
namespace WrackleGame;

/// <summary>What a text says about one certain thing, as in "%NAME% is finished".</summary>
public sealed partial class TextManager
{
    /// <summary>
    /// Both percent signs belong to the token, so %NAME% is not found inside %FIRSTNAME% and the
    /// order is free. ReplaceNames puts the same full name in for each.
    /// </summary>
    static readonly string[] NameTokens = ["%NAME%", "%FIRSTNAME%", "%LASTNAME%", "%NICKNAME%"];

    /// <summary>A drifter or a bird.</summary>
    public static string ReplaceVariables(string text, ActorBehaviour actor)
    {
        text = ReplaceNames(text, actor.Name);
        // Without a community the token stays in the text.
        return actor.Community is { } community ? Replace(text, "%COMMUNITY%", community.Name) : text;
    }

    public static string ReplaceNames(string text, string name) =>
        NameTokens.Aggregate(text, (replaced, token) => Replace(replaced, token, Bold(name)));

    public static string ReplaceVariables(string text, Buildable buildable)
    {
        text = Replace(text, "%SALVAGERETURNS%", ReturnSalvage(buildable.Inventory));
        // P2 multiplies by 100 and keeps two decimals, so a Health of 0.5 reads as 50 percent.
        return ReplaceVariables(Replace(text, "%HEALTHVITAL%", $"{buildable.Health:P2}"), buildable.Properties);
    }

    public static string ReplaceVariables(string text, BuildableProperties properties)
    {
        text = Replace(Replace(text, "%NAME%", Bold(properties.Name)), "%RESEARCH%", $"{properties.ResearchCost}");
        // A prefab with a Storage lets that finish the text; the two amounts below are then not
        // filled in here.
        if (properties.Prefab.Get<Storage>() is { } storage) return storage.ReturnDescription(text);
        if (properties.Prefab.OrNull()?.Get<Inventory>() is not { } inventory) return text;
        text = Replace(text, "%STORAGEAMOUNT%", $"{inventory.StorageCapacity}");
        return Replace(text, "%WATERSTORAGEAMOUNT%", $"{inventory.LiquidCapacity}");
    }

    public static string ReplaceVariables(string text, Decoration decoration) =>
        Replace(Replace(text, "%SALVAGERETURNS%", ReturnSalvage(decoration.Inventory)), "%NAME%", Bold(decoration.Name));

    public static string ReplaceVariables(string text, LandmarkBehaviour landmark) =>
        Replace(text, "%LANDMARKNAME%", Bold(landmark.Name));

    /// <summary>
    /// Entries with amount 0 are dropped. If none is left the result is empty, which ReturnSalvage
    /// relies on to say that there is nothing.
    /// </summary>
    public static string ReturnStringfromCountedItemProptertyList(IEnumerable<CountedItemProperty> items) =>
        string.Join(',', items.Where(counted => counted.Amount != 0).Select(counted => counted.ReturnLocalizedString()));

    /// <summary>What it is made of now: a building site may still lack everything.</summary>
    static string ReturnSalvage(Inventory inventory)
    {
        var items = inventory.ListMaterials();
        if (inventory.HasSubInventory(SubInventoryType.Modules)) items.AddRange(inventory.ListItems(SubInventoryType.Modules));
        // Items are counted by their Properties: two of kind A and one of kind B become A with 2
        // and B with 1.
        var counted = items.CountBy(item => item.Properties).Select(kind => new CountedItemProperty(kind.Key, kind.Value));
        var returns = ReturnStringfromCountedItemProptertyList(counted);
        return returns == "" ? Texts.Get("Building_SalvageNothing") : Texts.Get("Building_SalvageReturns") + returns;
    }

    static string Bold(string text) => $"<b>{text}</b>";

    /// <summary>
    /// A null value removes the token.
    /// </summary>
    static string Replace(string text, string token, string? value) =>
        text.Replace(token, value, StringComparison.OrdinalIgnoreCase);
}
