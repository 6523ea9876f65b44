/*
 * Checks that stepping through a path search by hand holds up other navigators only for as long as
 * it lasts. However the search ends, the swimmer must then get its own path and reach the buoy.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DebugPathfinderTests : OpenWaterTest
{
    [Theory]
    [InlineData("stepped to its end")]
    [InlineData("stopped")]
    [InlineData("begun anew many times")]
    public void Navigators_wait_only_while_a_search_is_being_stepped(string ending)
    {
        Rock(3, -2, 4, 2);
        var (swimmer, buoy, debugger) = (Traveller("swimmer", 0, 0), Buoy(8, 0), Pathfinder.Instance!.ReturnDebugPathfinder());
        Game.Run(0.1f);
        debugger.DebugPath(swimmer, buoy);
        swimmer.StartNavigation(buoy);
        var first = debugger.SelectedNode;
        Game.Run(1);
        // A whole second passes without a step, so neither the search nor the queued swimmer may
        // move on.
        Assert.Equal((NavigatorPathState.Queued, first), (swimmer.Path!.State, debugger.SelectedNode));
        debugger.MoveNextNode();
        Game.Run(0.1f);
        Assert.Same(first, debugger.SelectedNode!.Parent);

        // More often than there is working memory for searches.
        for (var i = 0; i < 10 && ending == "begun anew many times"; i++) debugger.DebugPath(swimmer, buoy);
        if (ending != "stepped to its end") debugger.StopDebugRoutine();
        // Does nothing if the search was stopped; the bound keeps an endless search from hanging
        // the test.
        for (var i = 0; i < 2000 && debugger.IsDebugging; i++)
        {
            debugger.MoveNextNode();
            Game.Step();
        }
        Game.Run(8);
        Assert.True(swimmer.IsInRange(buoy));
    }
}
