using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The game as a whole, played from its real start.</summary>
public class AutomaticPlayerTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void By_the_third_day_the_town_has_boiler_kitchen_workshop_and_shelter_and_nobody_has_gone_thirsty(int seed)
    {
        using var town = Town.StartNewGame(seed);
        var player = new AutomaticPlayer(town.Game, Plan.Adrift);
        player.PlayUntil(() => false, lastDay: 3);
        Assert.All(["salt_boiler", "kitchen", "workshop", "shelter"], building => Assert.Contains(building, player.FinishedOn));
        Assert.Equal((3, 0, 0), (town.Drifters.Count, player.LongestThirst, player.LongestHunger));
    }

    [Theory]
    [InlineData("standard", "barge_heart")]
    [InlineData("relaxed", "town_heart")]
    public void The_first_stage_is_played_to_its_end_although_the_game_is_saved_and_loaded_on_the_way(
        string difficulty, string heart)
    {
        using var town = Town.StartNewGame(seed: 6, difficulty, heart);
        var player = new AutomaticPlayer(town.Game, Plan.Adrift);
        while (!player.IsDone)
        {
            var turns = 0;
            Assert.True(player.PlayUntil(() => player.IsDone || turns++ == 60, lastDay: 5));
            town.SaveAndLoad();
            town.AssertBooksAreRight();
        }
        Assert.Equal((3, 0), (town.Drifters.Count, player.LongestThirst));
    }
}
