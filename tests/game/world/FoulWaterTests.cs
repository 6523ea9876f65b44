using WrackleGame;

namespace Wrackle.Tests;

public sealed class FoulWaterTests
{
    [Theory]
    [InlineData("Rural", "None", false)]
    [InlineData("Forest", "Low", true)]
    public void Whoever_may_send_swimmers_into_foul_water_is_warned(string region, string pollution, bool isFoul)
    {
        using var town = Town.Start(drifters: 1, world: "test_sea", content: Town.SeaOf(region, pollution));
        town.Open(town.Landmark("ship_wreck", (0, -70)));
        foreach (var button in new[] { "Swim", "SwimmingBuoy" })
            Assert.Equal(isFoul, Scenes.FindAll<Tooltip>().First(tooltip => tooltip.Name == button)
                .GetTooltip(null!).Contains(FoulWater.Warning));
    }
}
