/*
 * Checks how a coroutine reports its end: completed, stopped, or completed although a nested
 * routine failed. Start attaches a listener that writes the outcome to a list, Sail writes
 * "arrived" when it gets to its end, and Run plays frames and returns all that was written.
 */
using System.Collections;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MBCoroutineTests : HeadlessTest
{
    readonly List<string> _heard = [];

    sealed class Host : Component;

    IEnumerator Sail(int frames)
    {
        for (; frames > 0; frames--) yield return null;
        _heard.Add("arrived");
    }

    MBCoroutine Start(IEnumerator routine, Component? motor = null)
    {
        var started = MBCoroutine.Start(routine, motor);
        // The listener is attached after the start, yet a routine without a single yield, Sail(0),
        // must still report to it.
        started.Completed.Add((_, stopped) => _heard.Add(stopped ? "stopped" : "completed"));
        return started;
    }

    string Run(int frames = 1)
    {
        for (; frames > 0; frames--)
        {
            Game.Step();
            // Called by hand after each frame, so that the checks on running coroutines are part
            // of the frame here.
            MBCoroutine.ValidateCoroutines();
        }
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    [Fact]
    public void It_tells_once_how_it_ended()
    {
        var host = new SceneObject("host").Add<Host>();
        Start(Sail(1), host);
        Assert.True(MBCoroutine.HasActiveCoroutines(host));
        Assert.Equal("arrived completed", Run());
        Assert.False(MBCoroutine.HasActiveCoroutines(host));

        Start(Sail(0));
        Assert.Equal("arrived completed", Run(2));

        var stopped = Start(Sail(9));
        stopped.Stop();
        stopped.Stop();
        // The second Stop adds nothing, and "arrived" is missing because the routine was cut
        // short.
        Assert.Equal("stopped", Run(2));

        Start(Sail(9), host);
        // Switching off the host's scene object ends its coroutine as a stop, not as a completion.
        host.SceneObject.SetActive(false);
        Assert.Equal("stopped", Run(2));
    }

    [Fact]
    public void A_failing_nested_routine_is_logged_and_its_parent_goes_on()
    {
        IEnumerator Sink()
        {
            yield return null;
            throw new InvalidOperationException("a leak");
        }
        IEnumerator Voyage()
        {
            yield return Sink();
            yield return Sail(0);
        }
        Start(Voyage());
        // Sail(0) comes after the failing Sink, so "arrived" proves that the parent went past it.
        Assert.Equal("arrived completed", Run(2));
        Assert.Equal("a leak", Assert.Single(TakeLog()).Exception!.InnerException!.Message);
    }
}
