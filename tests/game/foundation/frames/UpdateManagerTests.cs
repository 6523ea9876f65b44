/*
 * Checks that an update pass survives targets that throw, leave or join while it runs. Each Buoy
 * counts its update and then does what the test gave it.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class UpdateManagerTests : HeadlessTest
{
    sealed class Buoy(Action<Buoy> atUpdate) : IUpdateManagerUpdateTarget
    {
        public int Updates;

        public void UpdateManager_Update(float deltaTime, int frame)
        {
            // The manager logs what a target throws and goes on, so a mismatch here shows up as a
            // missing count and an extra log entry.
            Assert.Equal((Clock.Delta, Frame.Number), (deltaTime, frame));
            Updates++;
            atUpdate(this);
        }
    }

    [Fact]
    public void Targets_may_come_go_and_fail_during_a_pass()
    {
        var manager = new SceneObject("game").Add<UpdateManager>();
        Buoy late = new(_ => { }), skipped = new(_ => { });
        var failing = new Buoy(_ => throw new InvalidOperationException("a leak"));
        var leaving = new Buoy(buoy =>
        {
            manager.UnregisterUpdateTarget(buoy);
            manager.RegisterUpdateTarget(late);
        });
        foreach (var buoy in new[] { failing, leaving, skipped }) manager.RegisterUpdateTarget(buoy);

        Game.Step();
        // Leaving moves skipped from place 2 to place 1, which the pass has just dealt with, so it
        // misses this frame. Late takes place 2 and is updated at once.
        Assert.Equal((1, 1, 0, 1), (failing.Updates, leaving.Updates, skipped.Updates, late.Updates));
        Game.Step();
        Assert.Equal((2, 1, 1, 2), (failing.Updates, leaving.Updates, skipped.Updates, late.Updates));
        Assert.Equal(2, TakeLog().Length);
    }
}
