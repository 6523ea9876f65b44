using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What the sea promises a town that has lost everything, and what it threatens a careless one with.</summary>
public sealed class HardTimesTests
{
    static Town StartIn(WorldRegionType type, int drifters, string stock = "", int seed = 1)
    {
        var town = Town.Start(drifters, stock, seed: seed, world: "story_world", researched: false, needs: true);
        town.EnterRegion(region => region.Type == type);
        return town;
    }

    [Theory]
    [InlineData(WorldRegionType.Shallow)]
    [InlineData(WorldRegionType.Forest)]
    [InlineData(WorldRegionType.Farmland)]
    [InlineData(WorldRegionType.City)]
    // In the first such places the automatic player finds no mussels in time.
    [InlineData(WorldRegionType.Rural, 2)]
    [InlineData(WorldRegionType.PollutedWoods, 2)]
    [InlineData(WorldRegionType.Industry)]
    [InlineData(WorldRegionType.PollutionBelt)]
    public void Three_drifters_with_a_bare_heart_have_boiler_and_kitchen_in_three_days_and_live_to_use_them(
        WorldRegionType type, int seed = 1)
    {
        using var town = StartIn(type, drifters: 3, seed: seed);
        town.Heart.Get<EnergyStorage>()!.SetEnergyAmount(0);
        var (player, pace) = (new AutomaticPlayer(town.Game), new Pace());
        // Longer than anybody lasts on nothing.
        while (town.DayNumber <= 6)
        {
            player.TakeTurn();
            pace.Watch(town.DayNumber);
        }
        Assert.InRange(Math.Max(pace.FinishedOn["salt_boiler"], pace.FinishedOn["kitchen"]), 1, 3);
        Assert.Equal(3, town.Drifters.Count);
    }

    [Theory]
    [InlineData(WorldRegionType.Industry, true)]
    [InlineData(WorldRegionType.City, false)]
    public void Swimming_half_the_day_brings_illness_within_three_days_only_in_foul_water(WorldRegionType type, bool fallsIll)
    {
        using var town = StartIn(type, drifters: 1, stock: "water 8, tinned_food 8");
        var dirt = town.Drifters[0].Vitals.Pollution;
        for (var day = 1; day <= 3; day++)
        {
            for (var x = -20; x <= 20; x += 10) town.Float("bottles 5", at: (x, -100));
            var (buoy, swum) = (town.Mark((0, -100))!, 0f);
            town.RunUntil(() => (swum += dirt.IsSwimming() ? Town.FrameTime : 0) > town.Today.DaytimeLength / 2, 400);
            buoy.Remove();
            town.RunUntil(() => town.DayNumber > day, 600);
        }
        Assert.Equal(fallsIll, dirt.CurrentDisease is not null);
    }
}
