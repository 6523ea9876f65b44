using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Keeps a buoy at the nearest debris of each kind that is short, set to take those kinds only.</summary>
sealed class Beachcomber : Adviser
{
    /// <summary>Farther out, swimming takes too long for a town that has a boat.</summary>
    const float ShortSwim = 80;

    /// <summary>A boat takes a whole load of whatever it is allowed to.</summary>
    const int WorthABoat = 5;

    static bool IsWaterFoul =>
        WorldManager.TryReturnCurrentRegion(out var region) && region.Type is WorldRegionType.Industry
            or WorldRegionType.PollutedWoods or WorldRegionType.PollutionBelt;

    public static void SendOut(ShoppingList list)
    {
        var nearest = FindNearestOfEachKind();
        var lacking = nearest.Keys.Where(kind => list.WorthFetching(kind) > 0).ToList();
        var hasSkiff = HasBoat(BoatType.SalvagingBoat);
        var swim = hasSkiff ? IsWaterFoul ? 0 : ShortSwim : float.MaxValue;
        Keep("swimming_marker", lacking.FindAll(kind => nearest[kind].Length() < swim || IsUrgent(kind)), nearest);
        if (hasSkiff)
            Keep("boat_marker", lacking.FindAll(kind => nearest[kind].Length() >= swim || list.WorthFetching(kind) >= WorthABoat),
                nearest);
        if (HasBoat(BoatType.FishingBoat)) Keep("fishing_marker", lacking, nearest);
        foreach (var group in Town.BirdHouses.SelectMany(cote => cote.ItemGroups))
            group.Enabled = Stock(group.UIProperties!) < list.Wanted(group.UIProperties!) + 2 * WorthABoat;

        bool IsUrgent(ItemProperties kind) => list.Lacking(kind) >= 3 * WorthABoat && !IsWaterFoul;
    }

    /// <summary>
    /// Food, wood or what the next building waits for, if the town is short of it and next to none is left within its reach.
    /// </summary>
    public static string[] FindUsedUp(ShoppingList list)
    {
        var hasNoWood = list.Lacking(Kind("driftwood")) > 2 * WorthABoat && InReach("driftwood") < WorthABoat;
        var hasNoFood = Steward.DaysOfFood < 2 && Steward.Catch.Sum(InReach) < WorthABoat;
        // Without wood, nothing is cooked.
        if (hasNoFood && !(hasNoWood && Steward.IsWoodScarce)) return Steward.Catch;
        if (hasNoWood) return ["driftwood"];
        return list.AwaitedDebris.Sum(InReach) == 0 ? list.AwaitedDebris : [];

        static int InReach(string id)
        {
            var kind = Kind(id);
            var reach = HasBoatFor(kind) ? GameplaySettings.ReturnInteractionRadius() : GameplaySettings.ReturnSwimmingRadius();
            return GameManager.WorldManager!.WrackleInWorld.Where(piece => piece.Position.Length() < reach)
                .Sum(piece => piece.Inventory.ReturnAllItems().Count(item => item.Properties == kind));
        }
    }

    public static bool HasBoatFor(ItemProperties kind) =>
        HasBoat(kind.HasAnyTag(Item.Tags.FishMarker) ? BoatType.FishingBoat : BoatType.SalvagingBoat);

    public static void TakeIn()
    {
        foreach (var buoy in Town.Markers.ToArray()) buoy.Remove();
    }

    static Dictionary<ItemProperties, Vector3> FindNearestOfEachKind()
    {
        var nearest = new Dictionary<ItemProperties, Vector3>();
        foreach (var piece in GameManager.WorldManager!.WrackleInWorld.OrderBy(piece => piece.Position.LengthSquared()))
            foreach (var item in piece.Inventory.ReturnAllItems())
                nearest.TryAdd(item.Properties, piece.Position.Leveled());
        return nearest;
    }

    static void Keep(string toolName, List<ItemProperties> kinds, Dictionary<ItemProperties, Vector3> nearest)
    {
        var tool = Assets.Get<MarkerCursorProperties>(toolName);
        var buoys = Town.Markers.FindAll(buoy => buoy.MarkerCursorProperties == tool);
        var missing = kinds.Except(buoys.SelectMany(buoy => buoy.ItemTypesInRange))
            .Where(kind => kind.HasAllTags(tool.AllowedItemTags) && tool.ReturnIsInWorldManagerRadius(nearest[kind]));
        tool.SetRadiusIntervalIndex(tool.RadiusIntervalAmount - 1);
        // One a turn: what the new one covers shows in the next.
        if (missing.Select(kind => Drop(tool, nearest[kind])).FirstOrDefault(buoy => buoy.Exists()) is { } dropped)
            buoys.Add(dropped);
        foreach (var buoy in buoys)
            foreach (var kind in buoy.ItemFilter.Keys.ToArray())
                if (buoy.ReturnIsItemFilterToggled(kind) != kinds.Contains(kind)) buoy.ToggleItemFilter(kind);
    }

    // Debris may float under the town, where no buoy can.
    static Marker? Drop(MarkerCursorProperties tool, Vector3 place) =>
        new Vector3[] { default, new(0, 0, -30), new(30, 0, 0), new(-30, 0, 0), new(0, 0, 30) }
            .Select(offset => tool.TryToPlaceMarker(place + offset)).FirstOrDefault(buoy => buoy.Exists());
}
