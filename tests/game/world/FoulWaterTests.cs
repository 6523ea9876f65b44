using WrackleGame;

namespace Wrackle.Tests;

public sealed class FoulWaterTests
{
    [Theory]
    [InlineData("Rural", "None", false, "swim out for it", false)]
    [InlineData("Forest", "Low", false, "swim out for it", true)]
    [InlineData("PollutionBelt", "High", true, "a skiff sails out for it", false)]
    public void Whoever_may_send_swimmers_into_foul_water_is_warned_and_pointed_to_his_boat(
        string region, string pollution, bool hasSkiff, string advice, bool isDebrisWarned)
    {
        using var town = Town.Start(drifters: 1, world: "test_sea", content: Town.SeaOf(region, pollution));
        if (hasSkiff) town.Boat();
        town.Patch("wood_drift", (40, 0));
        town.Run(0.2f);
        var hands = new BuildingHands(town);
        var debris = town.Debris[0].Position;
        hands.Point(debris.X, debris.Z);
        town.Run(1);
        var tip = TooltipPanel.FormatTooltip(TooltipPanel.Provider)!;
        Assert.Contains(advice, tip);
        Assert.Equal(isDebrisWarned, tip.Contains(FoulWater.Warning));

        var isFoul = pollution != "None";
        GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("swimming_marker"));
        hands.Point(debris.X, debris.Z);
        Assert.Equal(isFoul, TooltipPanel.Instance!.GetAllInChildren<Label>().Exists(label => label.Text == FoulWater.Warning));

        town.Open(town.Landmark("ship_wreck", (0, -70)));
        foreach (var button in new[] { "Swim", "SwimmingBuoy" })
            Assert.Equal(isFoul, Scenes.FindAll<Tooltip>().First(tooltip => tooltip.Name == button)
                .GetTooltip(null!).Contains(FoulWater.Warning));
    }
}
