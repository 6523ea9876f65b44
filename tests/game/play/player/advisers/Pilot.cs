using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Sails east, by way of whoever waves and of the landmarks that are worth it.</summary>
sealed class Pilot(Plan plan, ToolHands hands, Action<Func<bool>> waitUntil) : ChartReader
{
    const float LongestStride = 1500, ShortestStride = 350, ShortestLeg = 40, NearEnough = 150;
    const int LegsOfAShortSearch = 2, LegsOfALongSearch = 5;

    public float Sailed { get; private set; }

    public static bool CanSail => Range > ShortestStride && !AutomaticPlayer.Has(Habit.NeverSails);

    /// <summary>The dome is on, and the far shore on the chart.</summary>
    public static bool IsOnLastLeg => World.HasEndTile;

    public static bool IsFullyCharged => Heart.Get<EnergyGridConnector>()!.EnergyGrid is { } grid
        && grid.ReturnStorageEnergy() > 0.95f * grid.ReturnStorageCapacity();

    /// <summary>For the log: the places that it must visit, each with its way from here.</summary>
    public static string Errands => string.Join(", ", World.AllLandmarks.Where(Explorer.MustBeVisited)
        .Select(place => $"{place.Name} {place.WorldPosition2D - Position:F0}{(IsKnown(place) ? "" : " (unknown)")}"));

    static LandmarkSpawner? NextErrand => World.AllLandmarks
        .Where(place => IsKnown(place) && Explorer.MustBeVisited(place) && !IsLeftBehind(place))
        .MinBy(place => place.WorldPosition.X);

    static bool IsInLastWaters => WorldManager.TryReturnCurrentRegion(out var region) && region.WorldTile.IsEndTile;

    static bool IsAtHelm => !Chart.IsRevealing && !Listener.IsSpokenTo && GameSpeedManager.IsRunning;

    public void Sail(ShoppingList list, bool onlyToBetterSpot)
    {
        var sought = onlyToBetterSpot ? Beachcomber.FindUsedUp(list) : Steward.Catch;
        var isForaging = onlyToBetterSpot || (Steward.IsLarderBare && Has("kitchen") && !IsOnLastLeg);
        GameManager.WorldMapManager!.OpenMap();
        waitUntil(() => Chart.IsOpen && IsAtHelm);
        if (isForaging) LookFor(sought);
        var places = World.AllLandmarks.Where(IsKnown).ToDictionary(place => place, place => Explorer.ValueOf(place, list));
        var goal = isForaging ? Position : ChooseGoal(places);
        // The first leg is sailed to see what lies there.
        var firstLeg = Math.Min(Vector2.Distance(Position, goal), Math.Min(Range, LongestStride)) - Sight * 0.6f;
        if (firstLeg > ShortestLeg) SailTo(Prospector.ClearOfLandmarks(Position + (goal - Position).Direction() * firstLeg));
        SailTo(Prospector.ChooseSpot(list, goal));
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

    // It turns back for everybody whom the story has sent.
    static bool IsLeftBehind(LandmarkSpawner place) =>
        WorldManager.GameMode == GameMode.Classic && place.WorldPosition.X < Position.X - Sight;

    /// <summary>Sails on until a patch of one of these kinds is in sight, and keeps enough energy to go there.</summary>
    void LookFor(string[] kinds)
    {
        var legs = Steward.IsLarderBare ? LegsOfALongSearch : LegsOfAShortSearch;
        for (; legs > 0 && Range > 2 * Sight && !Prospector.SeesPlentyOf(kinds); legs--)
        {
            var way = NextErrand?.WorldPosition2D - Position ?? new(Sight, -0.1f * Position.Y);
            if (way.Length() < Sight && !Steward.IsLarderBare) return;
            SailTo(Prospector.ClearOfLandmarks(Position + (way.Length() < Sight ? Vector2.UnitX : way.Direction()) * Sight));
        }
    }

    Vector2 ChooseGoal(Dictionary<LandmarkSpawner, float> places)
    {
        if (IsOnLastLeg) return new(Position.X + 2 * LongestStride, Position.Y * 0.7f);
        var stride = Math.Clamp((plan.Frontier - World.DistanceEast) / 2, ShortestStride, LongestStride);
        var east = new Vector2(Position.X + stride, Position.Y * 0.7f);
        var errand = NextErrand;
        if (Postmaster.IsInLessons) return errand?.WorldPosition2D ?? Position + new Vector2(ShortestLeg, 0);
        if (errand is not null && errand.WorldPosition.X < east.X + Sight) return errand.WorldPosition2D;
        if (errand is not null) east.Y = (Position.Y + errand.WorldPosition.Z) / 2;
        var eastmost = errand?.WorldPosition.X ?? float.MaxValue;
        var best = places.Where(place => place.Key.WorldPosition.X > Position.X && place.Key.WorldPosition.X < eastmost)
            .Select(place => (Where: place.Key.WorldPosition2D,
                Gain: place.Value - Vector2.Distance(place.Key.WorldPosition2D, east) / 15))
            .Where(place => Vector2.Distance(place.Where, Position) < LongestStride + Sight)
            .Append((Where: east, Gain: 0)).MaxBy(place => place.Gain);
        return best.Where;
    }

    void SailTo(Vector2 spot)
    {
        var from = Position;
        waitUntil(() => IsAtHelm);
        if (spot.IsInRange(from, 1) || AutomaticPlayer.HasArrived) return;
        PlanCourse(spot);
        Chart.SetSail();
        waitUntil(() => !Chart.Townheart.IsMoving);
        Sailed += Vector2.Distance(from, Position);
    }

    /// <summary>It presses beside a sign that covers the spot: that would plan a course to whatever the sign tells of.</summary>
    void PlanCourse(Vector2 spot)
    {
        foreach (var aside in (Vector2[])[default, new(0, 60), new(0, -60), new(-60, 0), new(60, 0)])
        {
            hands.ClickOnChart(spot + aside);
            if (Chart.PlannedCourse?.Destination.Vector2TopDown().IsInRange(spot, NearEnough) == true) return;
        }
    }
}
