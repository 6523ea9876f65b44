namespace Wrackle.Tests;

/// <summary>A taste of what <c>bench careless</c> and <c>bench mutate</c> do at length.</summary>
public class CarelessPlayerTests
{
    [Fact]
    public void Random_orders_break_nothing()
    {
        using var rampage = new Rampage(new(Seed: 1), isRich: true);
        while (rampage.Orders < 40) rampage.TakeTurn();
        Assert.Empty(rampage.Faults.Values);
    }

    [Fact]
    public void Random_clicks_and_keys_break_nothing()
    {
        using var rampage = new Rampage(new(Seed: 1), isRich: false);
        rampage.Flail(twitches: 300);
        Assert.Empty(rampage.Faults.Values);
    }
}
