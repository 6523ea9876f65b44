using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Sails east, by way of whoever waves, and stops where most of what the town lacks is known to float.</summary>
sealed class Pilot(Plan plan, ToolHands hands, Action<Func<bool>> waitUntil) : Adviser
{
    const float LongestStride = 1100, ShortestStride = 350;

    /// <summary>So far around the town the chart shows the debris.</summary>
    const float Sight = 330;

    /// <summary>Landmarks lie no farther from the middle line.</summary>
    const float Lane = 900;
    const float SpotSpacing = 40;

    readonly float _startX = World.TownheartWorldPosition.X;

    public float Sailed { get; private set; }

    static WorldMap Chart => WorldMapManager.WorldMap!;

    static Vector2 Position => World.ShownTownheartPosition.Vector2TopDown();

    static float Range => Engine.ReturnRange() - 5;

    public static bool CanSail => Range > ShortestStride;

    /// <summary>The dome is on, and the far shore on the chart.</summary>
    public static bool IsOnLastLeg => World.HasEndTile;

    public static bool IsFullyCharged => Heart.Get<EnergyGridConnector>()!.EnergyGrid is { } grid
        && grid.ReturnStorageEnergy() > 0.95f * grid.ReturnStorageCapacity();

    /// <summary>For the log: the places that it must visit, each with its way from here.</summary>
    public static string Errands => string.Join(", ", World.AllLandmarks.Where(Explorer.MustBeVisited)
        .Select(place => $"{place.Name} {place.WorldPosition2D - Position:F0}{(IsKnown(place) ? "" : " (unknown)")}"));

    static bool IsInLastWaters => WorldManager.TryReturnCurrentRegion(out var region) && region.WorldTile.IsEndTile;

    static bool IsAtHelm => !Chart.IsRevealing && !Listener.IsSpokenTo && GameSpeedManager.IsRunning;

    static float LandmarkReach => HasBoat(BoatType.SalvagingBoat) ? 280 : 145;

    public void Sail(ShoppingList list, bool onlyToBetterSpot)
    {
        GameManager.WorldMapManager!.OpenMap();
        waitUntil(() => Chart.IsOpen && IsAtHelm);
        var places = World.AllLandmarks.Where(IsKnown).ToDictionary(place => place, place => Explorer.ValueOf(place, list));
        var goal = onlyToBetterSpot ? Position + new Vector2(Sight, 0) : ChooseGoal(places);
        // The first leg is sailed to see what lies there.
        var firstLeg = Math.Min(Vector2.Distance(Position, goal), Math.Min(Range, LongestStride)) - Sight * 0.6f;
        if (firstLeg > SpotSpacing) SailTo(ClearOfLandmarks(Position + (goal - Position).Direction() * firstLeg));
        SailTo(ChooseSpot(list, goal));
        CloseChart();
    }

    /// <summary>On the last tile it can't be closed: from there the town sails on as fast as its energy comes in.</summary>
    public void CloseChart()
    {
        while (IsInLastWaters && !AutomaticPlayer.HasArrived)
        {
            waitUntil(() => CanSail && IsAtHelm);
            var haven = World.AllLandmarks.Last(place => place.Enabled).WorldPosition2D;
            SailTo(Position + (haven - Position).Direction() * Math.Min(Range, Vector2.Distance(haven, Position)));
        }
        waitUntil(() => IsAtHelm && GameManager.WorldMapManager!.TryCloseMap());
        waitUntil(() => !Chart.IsOpen && Chart.CanBeClosed());
    }

    static bool IsKnown(LandmarkSpawner place) => place.Enabled
        && (place.ScoutingState >= ScoutingState.Rumored || place.BearingFeatures.HasFlag(BearingFeatures.Compass));

    static bool IsLeftBehind(LandmarkSpawner place) => place.WorldPosition.X < Position.X - Sight && !place.IsBearingActive()
        && !Postmaster.IsInLessons;

    Vector2 ChooseGoal(Dictionary<LandmarkSpawner, float> places)
    {
        if (IsOnLastLeg) return new(Position.X + 2 * LongestStride, Position.Y * 0.7f);
        var stride = Math.Clamp((_startX + plan.Frontier - Position.X) / 2, ShortestStride, LongestStride);
        var east = new Vector2(Position.X + stride, Position.Y * 0.7f);
        var castaway = places.Keys.Where(place => Explorer.MustBeVisited(place) && !IsLeftBehind(place))
            .MinBy(place => place.WorldPosition.X);
        if (Postmaster.IsInLessons) return castaway?.WorldPosition2D ?? Position + new Vector2(SpotSpacing, 0);
        if (castaway is not null && castaway.WorldPosition.X < east.X + Sight) return castaway.WorldPosition2D;
        if (castaway is not null) east.Y = (Position.Y + castaway.WorldPosition.Z) / 2;
        var best = places.Where(place => place.Key.WorldPosition.X > Position.X && place.Key != castaway)
            .Select(place => (Where: place.Key.WorldPosition2D,
                Gain: place.Value - Vector2.Distance(place.Key.WorldPosition2D, east) / 15))
            .Where(place => Vector2.Distance(place.Where, Position) < LongestStride + Sight)
            .Append((Where: east, Gain: 0)).MaxBy(place => place.Gain);
        return best.Where;
    }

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

    static Vector2 ClearOfLandmarks(Vector2 wanted) =>
        IsClear(wanted) ? wanted : SpotsAround(wanted).Append(Position).MinBy(spot => Vector2.Distance(spot, wanted));

    static Vector2 ChooseSpot(ShoppingList list, Vector2 goal)
    {
        var patches = World.AllPointsOfInterest
            .Where(patch => patch.ScoutingState == ScoutingState.Scouted && patch.WorldPosition2D.IsInRange(Position, 2 * Sight))
            .SelectMany(
                patch => Contents(patch).Select(found => (patch.WorldPosition2D, found.ItemProperties, found.UnreservedCount)))
            .ToLookup(found => found.ItemProperties);
        var places = World.AllLandmarks.Where(place => IsKnown(place) && place.WorldPosition2D.IsInRange(Position, 3 * Sight))
            .Select(place => (Where: place.WorldPosition2D, Value: Explorer.ValueOf(place, list))).ToList();
        return SpotsAround(Position).Append(Position).MaxBy(spot =>
            patches.Sum(kind => Worth(kind.Key, list,
                kind.Sum(found => found.UnreservedCount * Handiness(kind.Key, Vector2.Distance(found.WorldPosition2D, spot)))))
            + places.Sum(place => place.Value * Nearness(Vector2.Distance(place.Where, spot), LandmarkReach))
            - Vector2.Distance(spot, goal) / 25 - Math.Max(0, MathF.Abs(spot.Y) - Lane) / 10);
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
    static float Appetite(ItemProperties kind, ShoppingList list) => list.WorthFetching(kind) + kind.Name switch
    {
        "driftwood" => 15 + 2 * People,
        "herring" or "bream" => Has("fishing_hut") ? People : 0,
        "mussels" => People,
        _ => list.Wanted(kind) / 2f,
    };

    // The emptier the larder, the more counts what goes into the pot, and what goes under it.
    static float Weight(ItemProperties kind) => kind.Name switch
    {
        "herring" or "bream" or "mussels" => Urgency(Steward.DaysOfFood),
        "driftwood" => Steward.IsWoodScarce ? 1 + Urgency(Math.Min(Steward.DaysOfFood, Steward.DaysOfDrink)) : 1,
        _ => ShoppingList.IsTreasure(kind) ? 2 : 1,
    };

    static float Urgency(float daysLeft) => Math.Max(1, 7 - 2.5f * daysLeft);

    static float Handiness(ItemProperties kind, float distance) =>
        Math.Max(Nearness(distance, 135), Beachcomber.HasBoatFor(kind) ? 0.8f * Nearness(distance, 285) : 0);

    static float Nearness(float distance, float reach) => distance > reach ? 0 : 1 - 0.5f * distance / reach;

    void SailTo(Vector2 spot)
    {
        var from = Position;
        waitUntil(() => IsAtHelm);
        if (spot.IsInRange(from, 1) || AutomaticPlayer.HasArrived) return;
        hands.ClickOnChart(spot);
        Chart.OnMovementPress.Raise();
        waitUntil(() => !Chart.Townheart.IsMoving);
        Sailed += Vector2.Distance(from, Position);
    }
}
