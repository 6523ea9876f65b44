using WrackleGame;

namespace Wrackle.Tests;

public class DesalinatorTests
{
    [Theory]
    [InlineData("Rural", "None", 0)]
    [InlineData("Industry", "Medium", 0.2f)]
    public void Boiling_a_batch_pollutes_whoever_stands_near_but_only_in_dirty_water(
        string region, string level, float pollution)
    {
        using var town = Town.Start(
            drifters: 1, stock: "driftwood 5", world: "test_sea", content: Town.SeaOf(region, level)).Aboard();
        var fumes = town.Drifters[0].Vitals.Pollution;
        var before = fumes.Level;
        town.Producer("salt_boiler").Order("boil_water", 1);
        town.RunUntil(() => town.Total("water") > 0);
        town.Run(10);
        Assert.Equal(pollution, fumes.Level - before, 0.05f);
    }
}
