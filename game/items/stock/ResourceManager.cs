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

    /// <inheritdoc cref="CommunityInventory.ReturnClaims"/>
    public static (int Promised, int OnTheWay) CountClaims(ItemProperties kind) => Stock.ReturnClaims(kind);

    /// <summary>Available now, or once they are stored.</summary>
    public static int CountExpectedItems(ItemProperties kind) => CountAvailableItems(kind) + CountClaims(kind).OnTheWay;

    public static bool TryReserveItems(ItemProperties kind, int amount, [NotNullWhen(true)] out List<Item>? items) =>
        Stock.TryReserveItems(kind, amount, out items);

    public static bool TryReserveClosestItems(
        IPathfindingNodeProvider destination, ItemProperties kind, int amount, [NotNullWhen(true)] out List<Item>? items)
    {
        items = null;
        return AreItemsAvailable(kind, amount) && Stock.TryReserveClosestItems(destination, kind, amount, out items);
    }

    /// <summary>For callers who have made sure that the town has the items: it throws when it hasn't.</summary>
    public static List<Item> ReserveClosestItems(IPathfindingNodeProvider destination,
        IReadOnlyList<CountedItemProperty>? required)
    {
        if (required.IsNullOrEmpty()) return [];
        return Stock.TryReturnReserveClosestItems(destination, required, out var items)
            ? items
            : throw new NotSupportedException("Items could not be reserved!");
    }

    /// <summary>
    /// Of what a cost lacks: how many the town has for something else or has yet to store, though the bar above counts them,
    /// what nobody fetches because no store has room, and which production limits keep it from ever having enough. Empty when
    /// none of it is to blame.
    /// </summary>
    public string ExplainShortage(CountedItemProperty[] cost)
    {
        var lacking = Array.FindAll(cost, static part => !AreItemsAvailable(part));
        if (lacking.Length == 0) return "";
        var claims = Array.ConvertAll(lacking, static part => (part.ItemProperties, Claims: CountClaims(part.ItemProperties)));
        var spokenFor = claims.Select(claim => (claim.ItemProperties, claim.Claims.Promised));
        var onTheWay = claims.Select(claim => (claim.ItemProperties, claim.Claims.OnTheWay));
        // What is on the way has its place already.
        var withoutRoom = onTheWay.Where(items => !IsSome(items) && !Stock.FitsItem(items.ItemProperties));
        string[] lines =
        [
            List("Building_SpokenFor", spokenFor.Where(IsSome).Select(Count)),
            List("Building_OnTheWay", onTheWay.Where(IsSome).Select(Count)),
            List("Building_NoRoomFor", withoutRoom.Select(items => items.ItemProperties.LocalizedName)),
            ExplainLimits(lacking.Where(IsHeldByLimit).Select(part => part.ItemProperties)),
        ];
        return string.Join('\n', lines.Where(line => line != ""));

        static bool IsSome((ItemProperties Kind, int Amount) items) => items.Amount > 0;

        static string Count((ItemProperties Kind, int Amount) items) => $"{items.Amount} x {items.Kind.LocalizedName}";
    }

    /// <summary>Names the limits of kinds that they hold back. Empty for none.</summary>
    public string ExplainLimits(IEnumerable<ItemProperties> kinds) => List("Building_LimitTooLow", kinds.Distinct().Select(kind =>
        Texts.Get("Building_LimitOfItem")
            .Replace("%ITEM%", kind.LocalizedName, StringComparison.Ordinal)
            .Replace("%AMOUNT%", $"{ReturnResourceLimit(kind)}", StringComparison.Ordinal)));

    public static void SpawnItemToInventory(Inventory? inventory, Item item)
    {
        if (inventory.Exists()) inventory.AddItem(item);
        else Debugger.Warning($"Could not spawn item {item} because no valid inventory was passed.");
    }

    static string List(string term, IEnumerable<string> items)
    {
        var list = string.Join(", ", items);
        return list == "" ? "" : Texts.Get(term).Replace("%ITEMS%", list, StringComparison.Ordinal);
    }
}
