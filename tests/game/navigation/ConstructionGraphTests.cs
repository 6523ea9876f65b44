/*
 * Checks how places join and leave the graph in which the town finds its ways. The first tests put
 * single markers into it and look at links, nodes and listeners. The last one lays whole walkways
 * and asks TownQueryCache for distances, which follow a change only after the game has run on for
 * a moment.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ConstructionGraphTests : OpenWaterTest
{
    sealed class Witness(List<PathfindingNode> gone) : IPathfindingNodeDisposedListener
    {
        public void OnPathfindingNodeDisposed(PathfindingNode node) => gone.Add(node);
    }

    static HierarchicalNodeMarker Marker(float x, HierarchicalNodeMarker? parent = null, float range = 2)
    {
        var marker = new SceneObject("Marker", parent.OrNull()?.Transform).Add<HierarchicalNodeMarker>();
        (marker.Transform.Position, marker.Range) = (At(x, 0), range);
        return marker;
    }

    /// <summary>
    /// The places are 3 apart, so a range of 4 on either side links both ways, while 3 and 3 only
    /// touch and stay apart.
    /// </summary>
    [Theory]
    [InlineData(2, 2, false)]
    [InlineData(2, 4, true)]
    [InlineData(4, 2, true)]
    [InlineData(3, 3, false)]
    public void Places_three_apart_are_linked_when_either_reaches_beyond_the_other(float first, float second, bool areLinked)
    {
        var (a, b) = (Marker(0, range: first), Marker(3, range: second));
        a.AddToConstructionGraph();
        b.AddToConstructionGraph();
        Assert.Equal((areLinked, areLinked), (a.Node!.Neighbors.Contains(b.Node!), b.Node!.Neighbors.Contains(a.Node)));
    }

    [Fact]
    public void A_parent_that_joins_after_its_child_builds_no_second_node_for_it()
    {
        var before = Decks.ReturnAllNodes().Count;
        var parent = Marker(0);
        var child = Marker(1, parent);
        child.AddToConstructionGraph();
        var first = child.Node;
        parent.AddToConstructionGraph();
        Assert.Same(first, child.Node);

        // Destroying the parent has to take the child along. A second node built for the child
        // could stay behind and raise the count.
        parent.SceneObject.Destroy();
        Game.Step();
        Assert.Equal(before, Decks.ReturnAllNodes().Count);
    }

    [Fact]
    public void A_removed_tree_tells_its_listeners_children_first_and_leaves_no_link_behind()
    {
        var parent = Marker(0);
        var (left, right, neighbour) = (Marker(-1, parent), Marker(1, parent), Marker(2));
        parent.AddToConstructionGraph();
        neighbour.AddToConstructionGraph();
        // The expected order: the child added last goes first, the parent at the end.
        PathfindingNode[] tree = [right.Node!, left.Node!, parent.Node!];
        List<PathfindingNode> gone = [];
        foreach (var node in tree) node.SubscribeDisposedListener(new Witness(gone));

        parent.RemoveFromConstructionGraph();
        Assert.Equal(tree, gone);
        Assert.All(tree, node => Assert.Empty(node.Neighbors));
        Assert.Empty(neighbour.Node!.Neighbors.Concat(Cell(0, 0).Neighbors).Intersect(tree));
        // A node that is gone still knows its position, here that of the right marker.
        Assert.Equal(At(1, 0), tree[0].RootPosition);
        Assert.Null(left.Node);
    }

    [Fact]
    public void The_town_is_measured_along_its_walkways_once_the_search_is_back()
    {
        var round = Walkway(new(0, 0), new(0, 9));
        Walkway(new(1.5f, 9), new(3, 9));
        var back = Walkway(new(3, 7.5f), new(3, 0));
        var straight = Walkway(new(-1.5f, 0), new(-6, 0));
        var (home, across, along) = (round[0], back[^1], straight[^1]);
        // In a straight line "across" is 3 away and "along" 6. On foot "across" takes 9 + 3 + 9 =
        // 21, so the answer turns round once the ways are known.
        Assert.Same(across, TownQueryCache.ReturnClosestDestination(home, [along, across]));

        Game.Run(0.1f);
        Assert.Same(along, TownQueryCache.ReturnClosestDestination(home, [along, across]));
        // Matches the five cells from 0 to -6 in steps of 1.5, both ends counted.
        Assert.Equal(5, TownQueryCache.ReturnPath(along, home)!.ReturnDistance());

        straight[1].SceneObject.Destroy();
        Game.Step();
        Assert.Equal(36, TownQueryCache.ReturnPath(home, along)!.ReturnDistance());
        Game.Run(0.1f);
        Place(-3, 0);
        // The result is not used; asking lets the search start, and the run after it brings the
        // new way back.
        TownQueryCache.ReturnPath(home, along)!.ReturnDistance();
        Game.Run(0.1f);
        Assert.Equal(5, TownQueryCache.ReturnPath(home, along)!.ReturnDistance());
    }
}
