using System.Collections;

namespace Wrackle.Tests;

public sealed class RoutineTests : IDisposable
{
    readonly Headless _game = new();
    readonly List<string> _heard = [];

    public void Dispose() => _game.Dispose();

    sealed class Host : Component;

    string Take()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    IEnumerator Count(string name, int steps)
    {
        for (var i = 1; i <= steps; i++)
        {
            _heard.Add(name + i);
            yield return null;
        }
        _heard.Add(name + "!");
    }

    [Fact]
    public void The_first_step_runs_inside_the_start_and_the_outer_goes_on_in_the_frame_in_which_the_inner_ends()
    {
        var host = new SceneObject("host").Add<Host>();
        IEnumerator Outer()
        {
            _heard.Add("begin");
            yield return host.StartRoutine(Count("a", 1));
            _heard.Add("between");
            yield return Count("b", 1);
            _heard.Add("end");
        }
        host.StartRoutine(Outer());
        Assert.Equal("begin a1", Take());
        _game.Step();
        Assert.Equal("a! between b1", Take());
        _game.Step();
        Assert.Equal("b! end", Take());
    }

    [Fact]
    public void It_ends_when_its_object_is_hidden_not_when_its_component_is_disabled()
    {
        var host = new SceneObject("host").Add<Host>();
        var routine = host.StartRoutine(Count("a", 9));
        host.Enabled = false;
        _game.Step();
        Assert.Equal("a1 a2", Take());
        host.SceneObject.SetActive(false);
        host.SceneObject.SetActive(true);
        _game.Step();
        Assert.Equal("", Take());
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void A_step_that_stops_its_own_owner_runs_on_to_its_next_yield()
    {
        var host = new SceneObject("host").Add<Host>();
        IEnumerator HideSelf()
        {
            yield return null;
            host.SceneObject.SetActive(false);
            _heard.Add("still here");
            yield return null;
            _heard.Add("never");
        }
        host.StartRoutine(HideSelf());
        _game.Step();
        _game.Step();
        Assert.Equal("still here", Take());
    }

    [Fact]
    public void Waits_follow_their_own_clocks()
    {
        IEnumerator Wait_(object wait, string name) { yield return wait; _heard.Add(name); }
        Clock.TimeScale = 0;
        Routines.Start(Wait_(Wait.Seconds(0.1f), "scaled"));
        Routines.Start(Wait_(Wait.RealSeconds(0.1f), "real"));
        Routines.Start(Wait_(Wait.EndOfFrame, "end"));
        Frame.AtEnd(() => Frame.AtEnd(() => _heard.Add("one-shot of the next frame")));
        _game.Step(0.02f);
        Assert.Equal("end", Take());
        _game.Step(0.02f);
        Assert.Equal("one-shot of the next frame", Take());
        _game.Run(0.2f, 0.02f);
        Assert.Equal("real", Take());
        Clock.TimeScale = 2;
        _game.Run(0.08f, 0.02f);
        Assert.Equal("scaled", Take());
    }

    [Fact]
    public void All_who_wait_for_a_routine_go_on_in_the_frame_in_which_it_ends()
    {
        // They are older than what they wait for, so in every frame it is asked after them.
        Routine? gate = null;
        var isOpen = false;
        IEnumerator Pass(string name)
        {
            yield return null;
            yield return gate;
            _heard.Add(name);
        }
        Routines.Start(Pass("a"));
        Routines.Start(Pass("b"));
        gate = Routines.Start(Guard());
        IEnumerator Guard() { while (!isOpen) yield return null; }

        _game.Step();
        isOpen = true;
        _game.Step();
        Assert.Equal("a b", Take());
    }

    [Fact]
    public void A_routine_that_fails_while_it_cleans_up_stops_nobody_else()
    {
        var errors = new List<LogEntry>();
        Log.Written.Value.Add(errors.Add);
        var host = new SceneObject("host").Add<Host>();
        IEnumerator Careless()
        {
            try { yield return null; }
            finally { throw new InvalidOperationException("rope still tied"); }
        }
        host.StartRoutine(Careless());
        var other = host.StartRoutine(Count("a", 3));
        host.SceneObject.SetActive(false);
        Assert.True(other.IsDone);
        Assert.Same(host, Assert.Single(errors).Context);
    }
}
