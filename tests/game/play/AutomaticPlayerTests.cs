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
}
