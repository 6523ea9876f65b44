using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The front door to the player's stock; its other half keeps the production limits.</summary>
public sealed partial class ResourceManager : SceneBehaviour
{
    static CommunityInventory Stock => Community.PlayerCommunity!.Inventory;

    public static bool AreItemsAvailable(ItemProperties kind, int amount) => Stock.ReturnContainsItem(kind, amount);

    public static bool AreItemsAvailable(CountedItemProperty counted) =>
        AreItemsAvailable(counted.ItemProperties, counted.Amount);

    public static bool AreItemsAvailable(IEnumerable<CountedItemProperty> countedItems) =>
        Stock.ReturnContainsItems(countedItems);

    /// <summary>Whether a cost can be paid; with a developer's switch on, always.</summary>
    public static bool AreCommunityResourcesAvailable(IEnumerable<CountedItemProperty> resources) =>
        BuildingDevTools.InstantBuild || BuildingDevTools.AutoSpawnResources || AreItemsAvailable(resources);

    public static int CountAvailableItems(ItemProperties kind) => Stock.ReturnCount(kind);

    /// <summary>
    /// How many of the free ones are left to the fires by whatever is made for ever: logs, where stoves burn some.
    /// </summary>
    public static int CountLeftToFires(ItemProperties kind)
    {
        var reserve = BuildableSettings.Current.FuelReserve;
        var isLeft = kind == reserve.ItemProperties && ProducerEnergy.DoStovesBurnFuel;
        return isLeft ? Math.Min(reserve.Amount, CountAvailableItems(kind)) : 0;
    }

    /// <summary>How many are free, as the player reads it: "13", or "0, and 13 left to the fires".</summary>
    public static string DescribeFree(ItemProperties kind, int leftToFires = 0) =>
        Count("Stock_LeftToFires", CountAvailableItems(kind) - leftToFires, leftToFires);

    /// <summary>How many are free now, or will be once they are stored.</summary>
    public static int CountExpectedItems(ItemProperties kind) => CountAvailableItems(kind) + Stock.CountOnTheWay(kind);

    public static bool TryReserveItems(ItemProperties kind, int amount, [NotNullWhen(true)] out List<Item>? items) =>
        Stock.TryReserveItems(kind, amount, out items);

    public static bool TryReserveClosestItems(
        IPathfindingNodeProvider destination, ItemProperties kind, int amount, [NotNullWhen(true)] out List<Item>? items)
    {
        items = null;
        return AreItemsAvailable(kind, amount) && Stock.TryReserveClosestItems(destination, kind, amount, out items);
    }

    /// <summary>Reserves items for callers who have made sure that the town has them: it throws when it hasn't.</summary>
    public static List<Item> ReserveClosestItems(IPathfindingNodeProvider destination,
        IReadOnlyList<CountedItemProperty>? required)
    {
        if (required.IsNullOrEmpty()) return [];
        return Stock.TryReturnReserveClosestItems(destination, required, out var items)
            ? items
            : throw new NotSupportedException("Items could not be reserved!");
    }

    /// <summary>Names what a cost lacks, also what lies in the stores for somebody else. Empty when nothing is lacking.</summary>
    public static string ExplainShortage(IEnumerable<CountedItemProperty> cost) => List("Building_TooLittleFree",
        cost.Where(static part => !AreItemsAvailable(part)).Select(static part => part.ItemProperties.LocalizedName));

    public static void SpawnItemToInventory(Inventory? inventory, Item item)
    {
        if (inventory.Exists()) inventory.AddItem(item);
        else Debugger.Warning($"Could not spawn item {item} because no valid inventory was passed.");
    }

    static string Count(string term, int count, int rest) => rest == 0 ? $"{count}" : Texts.Get(term)
        .Replace("%COUNT%", $"{count}", StringComparison.Ordinal).Replace("%REST%", $"{rest}", StringComparison.Ordinal);

    static string List(string term, IEnumerable<string> items)
    {
        var list = string.Join(", ", items);
        return list == "" ? "" : Texts.Get(term).Replace("%ITEMS%", list, StringComparison.Ordinal);
    }
}
