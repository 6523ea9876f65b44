using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Puts on the shopping list what the town lives on: drink, food, fuel and medicine.</summary>
sealed class Steward : Adviser
{
    const int PortionsADay = 2;
    const float DaysInStore = 3;

    static readonly string[] Dishes = ["grilled_fish", "chowder", "harbour_pie", "salt_fish", "mussel_pot"];

    public static float DaysOfFood => (float)Meals / (People * PortionsADay);

    public static float DaysOfDrink => (float)Stock("water") / (People * PortionsADay);

    /// <summary>There is no more than the stoves need.</summary>
    public static bool IsWoodScarce => Stock("driftwood") < People / 2;

    public static bool IsLarderLow => DaysOfFood < 1.5f || DaysOfDrink < 1;

    /// <summary>Finding food comes before every errand.</summary>
    public static bool IsLarderBare => DaysOfFood < 1;

    /// <summary>What the town can get out of the sea and cook.</summary>
    public static string[] Catch => Has("fishing_hut") ? ["herring", "bream", "mussels"] : ["mussels"];

    static int Meals => Town.Inventory.ReturnItemContainingTagCount(Item.Tags.Food);

    static int Portions => (int)(People * PortionsADay * DaysInStore);

    public static void WriteDown(ShoppingList list)
    {
        list.Add("water",
            Math.Min(Portions + 4 * All<ItemDistributer>().Count(), Town.Inventory.ReturnCapacity(Item.Tags.Liquid)));
        // The saws leave the stoves' logs alone.
        list.Add("driftwood", BuildableSettings.Current.FuelReserve.Amount + People);
        WriteDownFood(list);
        if (Has("forge")) list.Add("charcoal", Has("generator") ? 16 : 8);
        if (Has("forge")) list.Add("tools", 2);
        if (Has("tar_kiln")) list.Add("tar", 4);
        if (Has("curing_rack")) list.Add("salt", 4);
        if (Has("fish_farm")) list.Add("fish_feed", 8);
        foreach (var medicine in (string[])["salve", "tonic"])
            if (Has("sick_bay")) list.Add(medicine, 3);
        list.Welcome("tinned_food", Portions / 2);
        if (Has("sail_loft")) list.Welcome("scrap", Has("forge") ? 24 : 12);
        if (Has("sail_loft")) list.Welcome("old_net", 12);
        if (Has("tar_kiln")) list.Welcome("bottles", 20);
        if (Has("school")) list.Welcome("book", 16);
        if (Has("field")) list.Welcome("potato", 12);
        if (Has("herb_shed")) list.Welcome("herb", 8);
        if (Scholar.IsShortOfPoints) list.Welcome("driftwood", 40 + 2 * People);
    }

    /// <summary>In full stores no catch finds room: what the town has most to spare of goes overboard.</summary>
    public static void MakeRoom(ShoppingList list)
    {
        if (!IsLarderLow || Array.TrueForAll(Catch, fish => Town.Inventory.FitsItem(Kind(fish)))) return;
        var spare = ItemSettings.Current.ItemProperties
            .Where(kind => !kind.HasAnyTag(Item.Tags.Food | Item.Tags.Drink) && !ShoppingList.IsTreasure(kind))
            .MaxBy(kind => Stock(kind) - list.Wanted(kind))!;
        if (Stock(spare) > list.Wanted(spare)) IInventoryView.ThrowAway(Town.Inventory.ReturnItem(spare));
    }

    // Whichever dish the catch allows is cooked until there are enough meals of all kinds together.
    static void WriteDownFood(ShoppingList list)
    {
        var toCook = Math.Max(0, Portions - Meals);
        foreach (var dish in Dishes) list.Add(dish, toCook == 0 ? 0 : Stock(dish) + toCook);
        var toCatch = toCook + People * PortionsADay - 2 * Stock("herring") - 3 * Stock("bream");
        if (Has("fishing_hut") && toCatch > 0)
        {
            list.Add("herring", Stock("herring") + toCatch / 2 + 1);
            list.Add("bream", Stock("bream") + toCatch / 3 + 1);
        }
        if (!Has("fishing_hut") || DaysOfFood < 2) list.Add("mussels", Math.Clamp(toCatch, 0, toCook));
    }
}
