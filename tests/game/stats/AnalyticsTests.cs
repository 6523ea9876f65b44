/*
 * Checks that usage events stay out of the log until the player allows logging, and what is
 * written then. Usage hooks the log and returns a list that goes on filling, so it must be called
 * before the lines under test are written.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class AnalyticsTests
{
    static List<string> Usage()
    {
        var lines = new List<string>();
        Log.Written.Value.Add(entry =>
        {
            if (entry.Message.StartsWith("Usage: ", StringComparison.Ordinal)) lines.Add(entry.Message[7..]);
        });
        return lines;
    }

    [Fact]
    public void Nothing_is_written_until_the_player_asks_and_then_only_the_newest_events()
    {
        using var town = Town.Start();
        var usage = Usage();
        Town.Override(GameManager.AnalyticsManager!, "_pooledAnalyticsMaximumTime", 1f);
        for (var i = 0; i < AnalyticsManager.MostQueuedEvents; i++) GameEvent.Dispatch(GameEventType.AgentLevelGained);
        town.Beside("workshop");
        town.Run(2);
        Assert.Empty(usage);

        Settings.Instance!.GameplayPlayerData.LogUsage = true;
        town.Game.Step(0);
        town.Run(1.2f);
        // The level events, the workshop and the performance line together exceed the limit by
        // two. A count of only one above it shows that an old event was dropped while the queue
        // waited.
        Assert.Equal(AnalyticsManager.MostQueuedEvents + 1, usage.Count);
        Assert.StartsWith("DrifterLeveled day=1 level=", usage[0], StringComparison.Ordinal);
        Assert.Equal(["BuildableAction day=1 buildableName=workshop buildableAction=Built", "Performance fps=20"], usage[^2..]);
    }

    [Fact]
    public void What_still_waits_is_written_when_the_scene_ends()
    {
        using var town = Town.Start();
        var usage = Usage();
        Settings.Instance!.GameplayPlayerData.LogUsage = true;
        town.SaveAndLoad();
        Assert.Single(usage, line => line.StartsWith("SessionInfo majorVersion=", StringComparison.Ordinal));
    }
}
