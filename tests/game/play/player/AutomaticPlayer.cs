using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Plays the running game by a plan. It sees what a player sees, and acts only with the tools and through what the buttons call:
/// no developer switch, no item from nowhere. The town works by day and sails by night.
/// </summary>
sealed class AutomaticPlayer
{
    /// <summary>In real seconds, at the fastest speed that has a button.</summary>
    const float FrameTime = 0.1f;
    const int FramesBetweenTurns = 20;
    const float LongestWait = 600;

    /// <summary>It doesn't lie in one place for longer, whatever is left to fetch there.</summary>
    const int MostNightsInOnePlace = 2;

    static readonly PerProcess<Habit> Habits = new(() => Habit.None);

    readonly Headless _game;
    readonly Builder _builder;
    readonly Scholar _scholar;
    readonly Electrician _electrician;
    readonly Explorer _explorer;
    readonly Postmaster _postmaster;
    readonly Pilot _pilot;
    int _sailedOnDay;
    float _shiftedAt;

    public AutomaticPlayer(Headless game, Habit habit = Habit.None)
    {
        Habits.Value = habit;
        var (plan, hands) = (new Plan(Construction.Townheart!.Buildable.Properties), new ToolHands(game));
        (_game, _builder, _scholar, _electrician) = (game, new(plan, hands), new(plan), new(hands));
        (_explorer, _postmaster, _pilot) = (new(game), new(game), new(plan, hands, WaitUntil));
    }

    /// <summary>The first is 1.</summary>
    public static int Day => GameManager.TimeManager!.Days.Count;

    /// <summary>From 0 at dawn to 1 at the next.</summary>
    public static float TimeOfDay => GameManager.TimeManager!.CurrentDay!.NormalizedDayProgress;

    public float Sailed => _pilot.Sailed;

    public static bool HasArrived => Listener.IsStoryOver;

    /// <summary>What it is after, for the log.</summary>
    public string Intentions =>
        $"learns {Scholar.Describe()}; next {string.Join(", ", _builder.Next)}; lacks {WriteShoppingList()}; "
        + $"must visit {Pilot.Errands}";

    public static bool Has(Habit habit) => Habits.Value.HasFlag(habit);

    static List<Agent> Crew => Community.PlayerCommunity!.Agents;

    /// <summary>Gives its orders, and lets a few seconds pass.</summary>
    public void TakeTurn()
    {
        WaitUntil(() => !Listener.IsSpokenTo && GameSpeedManager.GameSpeed != GameSpeed.Paused);
        if (HasArrived) return;
        var list = WriteShoppingList();
        // The story may have opened the chart, to show a place.
        if (WorldMapManager.WorldMap!.IsOpen) _pilot.CloseChart();
        else if (IsTimeToSail(list)) Sail(list, onlyToBetterSpot: false);
        else if (IsWorthShifting(list)) Sail(list, onlyToBetterSpot: true);
        else if (TimeManager.ReturnIsDayTime()) GiveOrders(list);
        SetSpeed(GameSpeed.Three);
        var frames = 0;
        WaitUntil(() => frames++ == FramesBetweenTurns);
    }

    ShoppingList WriteShoppingList()
    {
        var list = new ShoppingList();
        Steward.WriteDown(list);
        _builder.WriteDown(list);
        if (_builder.Next.Count == 0) Scholar.WriteDown(list);
        return list;
    }

    void GiveOrders(ShoppingList list)
    {
        _builder.Build();
        _scholar.Learn();
        _electrician.Connect();
        Bosun.AssignDuties();
        Foreman.GiveOrders(list, isAnythingToBuild: _builder.Next.Count > 0);
        Steward.MakeRoom(list);
        Beachcomber.SendOut(list);
        _postmaster.FollowStory();
        _explorer.SendOut(list);
    }

    bool IsTimeToSail(ShoppingList list)
    {
        if (Pilot.IsOnLastLeg && Pilot.IsFullyCharged) return true;
        if (TimeManager.ReturnIsDayTime() || _sailedOnDay == Day || Day == 1 || !Pilot.CanSail) return false;
        var isEverybodyHome = Crew.TrueForAll(drifter => drifter.IsSleeping);
        var isLate = TimeOfDay > 0.9f;
        var mustMoveOn = Day - _sailedOnDay > MostNightsInOnePlace || Steward.IsLarderLow;
        return (isEverybodyHome || isLate) && (mustMoveOn || !Explorer.IsBusy(list));
    }

    /// <summary>Once a day, or twice in need, and early enough to fetch something at the new place.</summary>
    bool IsWorthShifting(ShoppingList list) =>
        TimeOfDay is > 0.1f and < 0.4f && Day + TimeOfDay - _shiftedAt > (Steward.IsLarderLow ? 0.15f : 0.5f) && Pilot.CanSail
        && (Steward.IsLarderLow || !Explorer.IsBusy(list))
        && Crew.TrueForAll(drifter => drifter.Navigator.Terrain == Navigator.TerrainType.Construction)
        && Beachcomber.FindUsedUp(list).Length > 0;

    void Sail(ShoppingList list, bool onlyToBetterSpot)
    {
        if (onlyToBetterSpot) _shiftedAt = Day + TimeOfDay;
        else _sailedOnDay = Day;
        SetSpeed(GameSpeed.One);
        Beachcomber.TakeIn();
        _explorer.CallBack();
        _pilot.Sail(list, onlyToBetterSpot);
        CameraController.Instance!.LoadPreset(overridePosition: true);
    }

    static void SetSpeed(GameSpeed speed)
    {
        if (GameSpeedManager.GameSpeed != speed && GameSpeedManager.GameSpeed != GameSpeed.Paused)
            GameSpeedManager.SetGameSpeed(speed, sendEvent: true);
    }

    static IEnumerable<PanelID> OpenPanels => GameManager.UIManager!.OpenPanels.Select(open => open.ID);

    void WaitUntil(Func<bool> condition)
    {
        for (var waited = 0f; !HasArrived && !condition(); waited += FrameTime)
        {
            if (waited > LongestWait)
                throw new InvalidOperationException($"On day {Day} the game waits, with {string.Join(", ", OpenPanels)} open.");
            Listener.Answer();
            // Little happens behind the chart, so there the frames are as long as the game takes them.
            _game.Step(WorldMapManager.WorldMap!.IsOpen ? Clock.LongestFrame : FrameTime);
        }
    }
}
