namespace Wrackle.Tests;

/// <summary>The first days of the game as a whole. <c>./test</c> plays a voyage to its end beside these.</summary>
public class AutomaticPlayerTests
{
    [Theory]
    [InlineData("standard", "town_heart", false)]
    [InlineData("relaxed", "barge_heart", true)]
    public void By_the_third_day_the_town_has_boiler_kitchen_workshop_and_shelter_and_nobody_has_gone_thirsty(
        string preset, string heart, bool reload)
    {
        using var voyage = new Voyage(new(Seed: 6, Days: 3, heart, preset, Reload: reload));
        while (!voyage.IsOver) voyage.PlayDay();
        Assert.Empty(voyage.Errors);
        Assert.Empty(voyage.Pace.Shortfalls);
    }
}
