/*
 * Fixes the numbers that Dice draws and the ranges they fall into. Dice holds one state that moves
 * on with the draws, so the order of calls is part of each expected result. Setting State or Seed
 * puts it at a known place, and Before works out a state whose next draw is a chosen number.
 */
namespace Wrackle.Tests;

public class DiceTests
{
    /// <summary>Worlds and their saves are grown from this sequence: if this fails, mend the dice, not the numbers.</summary>
    [Fact]
    public void The_sequence_is_frozen()
    {
        var dice = new Dice(0) { State = new(1, 2, 3, 4) };
        uint[] published = [11520, 0, 5927040, 70819200, 2031721883, 1637235492, 1287239034, 3734860849, 3729100597, 4258142804];
        Assert.Equal(published, published.Select(_ => dice.Next()));

        dice.Seed = 1234;
        // The order of these rolls matters, as they share one sequence. The last one also shows
        // that those before it used up the same number of draws as ever.
        var rolls = string.Create(System.Globalization.CultureInfo.InvariantCulture,
            $"{dice.Range(0, 1000)} {dice.Range(0, 1000)} {dice.Range(-2f, 3f)} {dice.InDisc()} "
                + $"{dice.InSphere()} {dice.OnSphere()} {dice.Range(0, 1000)}");
        Assert.Equal(
            "639 588 -1.8476919 <-0.27253208, -0.5215708> "
            + "<0.2529213, 0.47838852, -0.3008084> <-0.35569194, 0.42746678, 0.8311169> 913", rolls);
    }

    [Fact]
    public void A_saved_state_goes_on_where_it_stood()
    {
        var dice = new Dice(7);
        dice.Next();
        var saved = dice.State;
        var expected = dice.Next();
        Assert.Equal(expected, new Dice(0) { State = saved }.Next());

        // A save from before there were dice.
        dice.State = default;
        // By the arithmetic in Before, a second word of 0 draws 0. Two different draws show that
        // the dice do not remain in a state of zeros.
        Assert.NotEqual(dice.Next(), dice.Next());
    }

    [Fact]
    public void Draws_reach_their_ends_and_stay_inside()
    {
        var dice = new Dice(99);
        var whole = Enumerable.Range(0, 1000).Select(_ => dice.Range(-2, 3)).ToList();
        // Whole numbers stop short of the upper end, so 3 is missing, whereas the fractions below
        // can reach theirs.
        Assert.Equal([-2, -1, 0, 1, 2], whole.Distinct().Order());
        Assert.Equal(4, dice.Range(4, 4));
        // The width of this range does not fit into an int.
        Assert.All(Enumerable.Range(0, 1000),
            _ => Assert.InRange(dice.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1));

        // The states whose next draw is all zeros and all ones.
        Assert.Equal(0.1f, new Dice(0) { State = new(1, 0, 0, 0) }.Range(0.1f, 0.7f));
        // Before runs a draw backwards: its two factors are the inverses of 9 and 5 in 32-bit
        // arithmetic. Forwards, a second word of 2 gives 2 * 5 = 10, turned left by 7 bits 1280,
        // times 9 11520, the first published number.
        Assert.Equal(0.7f, new Dice(0) { State = new(1, Before(uint.MaxValue), 0, 0) }.Range(0.1f, 0.7f));
        Assert.Equal(0.3f, dice.Range(0.3f, 0.3f));

        var crowd = Enumerable.Range(0, 3000).Select(_ => dice.Bell(2, 6)).ToList();
        Assert.All(crowd, value => Assert.InRange(value, 2, 6));
        Assert.InRange(crowd.Count(value => value is > 3.2236f and < 4.7764f), 1950, 2200); // One deviation: 69 % of them.

        var points = Enumerable.Range(0, 3000).Select(_ => dice.InSphere()).ToList();
        Assert.All(points, p => Assert.InRange(p.Length(), 0, 1));
        // Half the radius holds an eighth of the volume, about 375 of 3000 points if they are
        // spread evenly.
        Assert.InRange(points.Count(p => p.Length() < 0.5f), 300, 450);
        Assert.All(points, _ => Assert.Equal(1, dice.OnSphere().Length(), 1e-5));
    }

    /// <summary>The part of the state from which this draw comes.</summary>
    internal static uint Before(uint draw) => BitOperations.RotateRight(draw * 954437177, 7) * 3435973837;
}
