using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class PathfinderTests : OpenWaterTest
{
    static PathfinderPath Ask(Navigator traveller, ITarget target)
    {
        Assert.True(Pathfinder.TryQueuePath(out var path, traveller, target));
        return path;
    }

    [Fact]
    public void One_way_starts_in_a_frame_the_oldest_first_and_none_while_time_stands()
    {
        var swimmer = Traveller("swimmer", 0, 0);
        Assert.True(Game.RunUntil(() => Pathfinder.Instance!.PathQueue.Count == 0, 1));
        var sunk = Buoy(0, 5);
        PathfinderPath[] paths = [Ask(swimmer, sunk), Ask(swimmer, Buoy(5, 0)), Ask(swimmer, Buoy(-5, 0))];
        sunk.SceneObject.Destroy();
        GameSpeedManager.ToggleGameSpeedZero();
        Game.Run(0.1f);
        Assert.DoesNotContain(paths, path => path.Processed);

        GameSpeedManager.ToggleGameSpeedZero();
        Game.Step();
        Assert.Equal([(true, true), (true, false), (false, false)], paths.Select(path => (path.Processed, path.NoPathFound)));
    }

    [Fact]
    public void A_rock_that_comes_while_the_way_is_being_searched_is_not_swum_through()
    {
        Rock(-3, 3, 3, 4);
        var (swimmer, buoy) = (Traveller("swimmer", 0, 0), Buoy(0, 20));
        swimmer.StartNavigation(buoy);
        Game.RunUntil(() => swimmer.Path!.State == NavigatorPathState.Processing, 1);
        Rock(-12, 10, 12, 11);
        Assert.Contains(Follow(swimmer), place => MathF.Abs(place.X) > 12);
    }

    [Theory]
    [InlineData(2, false, false)] // No boat fits in at all.
    [InlineData(12, false, false)]
    [InlineData(12, true, true)]
    public void A_boat_soon_gives_up_a_pool_that_is_walled_in_but_finds_its_far_opening(int half, bool isOpen, bool isFound)
    {
        Rock(-half - 1, -half - 1, half + 1, -half);
        Rock(-half - 1, -half, -half, half);
        Rock(half, -half, half + 1, half);
        if (!isOpen) Rock(-half - 1, half, half + 1, half + 1);
        var path = new PathfinderPath(Traveller("boat", 0, -40), Buoy(0, 0));
        path.SetState(NavigatorPathState.Queued);
        var query = PathfinderQuery.Get(path);
        Assert.True(query.Execute(-1, async: false));

        var steps = 0;
        while (query.ProcessNextNode()) steps++;
        Assert.Equal(isFound, query.PathFound);
        Assert.True(isFound ? steps > 1000 : steps < 2000, $"{steps} steps");
        query.Return();
    }

    [Fact]
    public void Eight_searches_on_real_threads_survive_ten_thousand_changes_to_the_graphs()
    {
        // Their strolls would need the slots that are taken here.
        foreach (var drifter in Community.PlayerCommunity!.Agents) drifter.Enabled = false;
        for (var x = -24; x <= 24; x += 12) Rock(x - 4, -1, x + 4, 1);
        var (west, east) = (Walkway(new(-20, -12), new(-6, -12)), Walkway(new(6, 12), new(20, 12)));
        var swimmers = Enumerable.Range(0, Pathfinder.QUERY_SLOTS).Select(i => Traveller("swimmer", 3 * i - 12, -20)).ToArray();
        var standing = Water.ReturnNeighborhood(At(0, 0).X, At(0, 0).Z, 30)!.Where(cell => cell!.IsBlocked).ToHashSet();
        var searches = new (PathfinderQuery Query, PathfinderPath Path)?[swimmers.Length];
        var (dice, changing, waysFound) = (new Dice(1), new Queue<SceneObject>(), 0);
        Workers.RunInline.Value = false;

        for (var changes = 0; changes < 10_000 || searches.Any(search => search is not null); Game.Step())
        {
            for (var slot = 0; slot < searches.Length; slot++)
            {
                if (searches[slot] is { Path.Processed: true } done) Check(done.Path, slot);
                if (searches[slot] is null && changes < 10_000) searches[slot] = Start(slot);
            }
            for (var i = 0; i < 5 && changes < 10_000; i++, changes += 2) Change();
        }
        Assert.True(waysFound > 50, $"Only {waysFound} ways were found");
        Assert.All(Water.ReturnNeighborhood(At(0, 0).X, At(0, 0).Z, 40)!, cell => Assert.Equal(default, cell!.Flags));

        void Change()
        {
            var (x, z) = (dice.Range(-24, 24), dice.Range(-10, 10));
            changing.Enqueue((dice.Range(0, 2) == 0 ? Place(x, z) : Rock(x, z, x + 2, z + 2)).SceneObject);
            if (changing.Count > 40) changing.Dequeue().Destroy();
        }

        (PathfinderQuery, PathfinderPath) Start(int slot)
        {
            var path = new PathfinderPath(swimmers[slot], (slot % 3 == 0 ? west : east)[slot]);
            path.SetState(NavigatorPathState.Queued);
            var query = PathfinderQuery.Get(path);
            Assert.True(query.Execute(slot, async: true));
            return (query, path);
        }

        void Check(PathfinderPath path, int slot)
        {
            Assert.DoesNotContain(path.Nodes, node => standing.Contains(node as GridNode));
            Assert.All(path.Nodes.Zip(path.Nodes.Skip(1)),
                step => Assert.True(step.First.RootPosition.IsInRange(step.Second.RootPosition, 4)));
            waysFound += path.Length > 0 ? 1 : 0;
            path.Drop();
            searches[slot] = null;
        }
    }
}
