/*
 * Feeds MachinePace equal frame times under a frame cap until Count returns true, at most 1000
 * times, then compares its three verdicts. At a cap of 60, frames of 1/40 second are the middle
 * case: not too much, yet no time to spare.
 */
using WrackleDesktop;

namespace Wrackle.Tests;

public sealed class MachinePaceTests : HeadlessTest
{
    [Theory]
    [InlineData(60, 1 / 25f, true, false, false)]
    [InlineData(60, 1 / 40f, false, false, false)]
    [InlineData(60, 1 / 55f, false, true, false)]
    [InlineData(60, 1 / 60f, false, true, true)]
    // Asked for thirty frames a second, a machine that shows them isn't slow.
    [InlineData(30, 1 / 30f, false, true, true)]
    [InlineData(30, 1 / 20f, true, false, false)]
    public void A_machine_is_judged_by_what_the_player_asked_for(
        int cap, float seconds, bool isTooMuch, bool hasTime, bool isSmooth)
    {
        Display.FrameCap = cap;
        var pace = new MachinePace();
        for (var i = 0; i < 1000; i++)
            if (pace.Count(seconds)) break;
        Assert.Equal((isTooMuch, hasTime, isSmooth), (pace.Share < 1, pace.HasTimeToSpare, pace.IsSmooth));
    }
}
