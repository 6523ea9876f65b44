using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Plays the running game by a plan. It sees what a player sees, and acts only with the tools and through what the buttons call:
/// no developer switch, no item from nowhere.
/// </summary>
sealed partial class AutomaticPlayer(Headless game, Plan plan, float frameTime = 0.1f)
{
    const float SecondsBetweenTurns = 5;

    readonly ToolHands _hands = new(game);

    /// <summary>The first is 1.</summary>
    public static int Day => GameManager.TimeManager!.Days.Count;

    /// <summary>The day on which the first of each kind of building stood.</summary>
    public Dictionary<string, int> FinishedOn { get; } = [];

    /// <summary>The most days that anybody has gone without, at any time.</summary>
    public int LongestThirst { get; private set; }

    /// <inheritdoc cref="LongestThirst"/>
    public int LongestHunger { get; private set; }

    public bool IsDone => plan.IsFulfilled(Town);

    static Community Town => Community.PlayerCommunity!;

    /// <summary>False when the last day ends first.</summary>
    public bool PlayUntil(Func<bool> goal, int lastDay)
    {
        while (!goal())
        {
            if (Day > lastDay) return false;
            if (TimeManager.ReturnIsDayTime()) TakeTurn();
            var before = Clock.Now;
            game.Run(SecondsBetweenTurns, frameTime);
            if (Clock.Now == before)
                throw new InvalidOperationException($"Time stands still on day {Day}: the game waits for something.");
            TakeNotes();
        }
        return true;
    }

    void TakeTurn()
    {
        Build();
        Learn();
        GiveOrders();
        SendSwimmers();
    }

    void Learn()
    {
        var research = Town.Research;
        if (research.IsResearching() || !research.HasBuiltResearchStation()) return;
        if (plan.NextToLearn() is { } node && node.IsResearchable()) research.StartResearch(node);
    }

    void TakeNotes()
    {
        foreach (var building in Town.Buildables)
            if (!building.IsInConstruction()) FinishedOn.TryAdd(building.Properties.AssetName, Day);
        foreach (var drifter in Town.Agents)
        {
            LongestThirst = Math.Max(LongestThirst, drifter.Vitals.Thirst.Amount);
            LongestHunger = Math.Max(LongestHunger, drifter.Vitals.Hunger.Amount);
        }
    }
}
