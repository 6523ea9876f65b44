using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Finds the spot within sight from which most of what the town lacks can be fetched.</summary>
sealed class Prospector : ChartReader
{
    /// <summary>Landmarks lie no farther from the middle line.</summary>
    const float Lane = 900;
    const float SpotSpacing = 40;
    const int Plenty = 12, WoodForTheStoves = 15;

    static float LandmarkReach => HasBoat(BoatType.SalvagingBoat) ? 280 : 145;

    public static Vector2 ClearOfLandmarks(Vector2 wanted) =>
        IsClear(wanted) ? wanted : SpotsAround(wanted).Append(Position).MinBy(spot => Vector2.Distance(spot, wanted));

    public static bool SeesPlentyOf(string[] kinds) => PatchesWithin(Sight).SelectMany(Contents)
        .Any(found => kinds.Contains(found.ItemProperties.Name) && found.UnreservedCount >= Plenty);

    public static Vector2 ChooseSpot(ShoppingList list, Vector2 goal)
    {
        var patches = PatchesWithin(2 * Sight)
            .SelectMany(Contents, (patch, found) => (patch.WorldPosition2D, found.ItemProperties, found.UnreservedCount))
            .ToLookup(found => found.ItemProperties);
        var places = World.AllLandmarks.Where(place => IsKnown(place) && place.WorldPosition2D.IsInRange(Position, 3 * Sight))
            .Select(place => (Where: place.WorldPosition2D, Value: Explorer.ValueOf(place, list))).ToList();
        return SpotsAround(Position).Append(Position).MaxBy(spot =>
            patches.Sum(kind => Worth(kind.Key, list,
                kind.Sum(found => found.UnreservedCount * Handiness(kind.Key, Vector2.Distance(found.WorldPosition2D, spot)))))
            + places.Sum(place => place.Value * Nearness(Vector2.Distance(place.Where, spot), LandmarkReach))
            - Vector2.Distance(spot, goal) / 25 - Math.Max(0, MathF.Abs(spot.Y) - Lane) / 10);
    }

    static IEnumerable<PointOfInterestSpawner> PatchesWithin(float distance) => World.AllPointsOfInterest
        .Where(patch => patch.ScoutingState == ScoutingState.Scouted && patch.WorldPosition2D.IsInRange(Position, distance));

    static bool IsClear(Vector2 spot) =>
        !Chart.HasLandmarkInSquareRadius(spot, MathF.Pow(GameplaySettings.ReturnConstructionRadius() + 3, 2));

    static IEnumerable<Vector2> SpotsAround(Vector2 center)
    {
        var sea = WorldManager.ReturnWorldBounds().Grow(-Sight);
        for (var x = -Sight; x <= Sight; x += SpotSpacing)
            for (var z = -Sight; z <= Sight; z += SpotSpacing)
                if (center + new Vector2(x, z) is var spot && spot.IsInRange(center, Sight) && spot.IsInRange(Position, Range)
                    && sea.Contains(spot) && IsClear(spot))
                    yield return spot;
    }

    static List<InventoryAuditor.CountedItem> Contents(PointOfInterestSpawner patch)
    {
        var goods = new InventoryAuditor();
        patch.CountItems(goods);
        return goods.CountedItems.FindAll(found => found.UnreservedCount > 0);
    }

    static float Worth(ItemProperties kind, ShoppingList list, float amount) =>
        Weight(kind) * Math.Min(Appetite(kind, list), amount) + list.Relief(kind, amount);

    /// <summary>What it lacks, and what it will have used by tomorrow night.</summary>
    static float Appetite(ItemProperties kind, ShoppingList list) =>
        kind.Name == "driftwood" && Steward.IsLarderBare ? WoodForTheStoves : list.WorthFetching(kind) + DailyUse(kind, list);

    static float DailyUse(ItemProperties kind, ShoppingList list) => kind.Name switch
    {
        "driftwood" => 15 + 2 * People,
        "herring" or "bream" => Has("fishing_hut") ? People : 0,
        "mussels" => People,
        _ => list.Wanted(kind) / 2f,
    };

    // The emptier the larder, the more counts what goes into the pot, and what goes under it.
    static float Weight(ItemProperties kind) => kind.Name switch
    {
        "herring" or "bream" or "mussels" => Has("kitchen") ? Urgency(Steward.DaysOfFood) : 0.1f,
        "driftwood" => Steward.IsWoodScarce ? 1 + Urgency(Math.Min(Steward.DaysOfFood, Steward.DaysOfDrink)) : 1,
        _ => ShoppingList.IsTreasure(kind) ? 2 : 1,
    };

    static float Urgency(float daysLeft) => Math.Max(1, 7 - 2.5f * daysLeft);

    static float Handiness(ItemProperties kind, float distance) =>
        Math.Max(Nearness(distance, 135), Beachcomber.HasBoatFor(kind) ? 0.8f * Nearness(distance, 285) : 0);

    static float Nearness(float distance, float reach) => distance > reach ? 0 : 1 - 0.5f * distance / reach;
}
