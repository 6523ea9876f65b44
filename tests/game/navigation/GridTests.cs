using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class GridTests : OpenWaterTest
{
    [Theory]
    [InlineData(0.5f, 0)]
    [InlineData(1.5f, 2)]
    [InlineData(-20.4f, -20)]
    [InlineData(19.4f, 19)]
    [InlineData(19.6f, null)]
    public void A_point_belongs_to_the_nearest_cell_and_a_half_to_the_even_one(float x, int? cell)
    {
        var grid = new Grid();
        grid.Initialize(Vector2.Zero, radius: 10);
        Assert.Equal(cell, grid.ReturnNode(new Vector2(x, 0))?.Center.X);
    }

    [Theory]
    [InlineData(0, 0, 3)]
    [InlineData(0, 5, 5)]
    [InlineData(719, 719, 3)]
    [InlineData(5, 5, 8)]
    public void The_sea_ends_at_the_edge_of_the_grid(int x, int y, int neighbours)
    {
        List<PathfindingNode> around = [];
        Water.ReturnNode(x, y)!.PopulateNeighbors(around);
        Assert.Equal(neighbours, around.Distinct().Count());
    }

    [Fact]
    public void Clearance_counts_the_cells_to_the_rock()
    {
        Rock(-1, -1, 1, 1);
        Game.Step();
        Assert.Equal([0, 0, 1, 2, 3, 9, 255], new[] { 0, 1, 2, 3, 4, 10, 11 }.Select(x => (int)Cell(x, 0).Clearance));
        Assert.Equal(3, Cell(-4, 4).Clearance);
        Assert.True(Cell(2, 0).TryReturnClosedNodeWithClearance(out var roomy, 5, range: 10));
        Assert.Same(Cell(6, 0), roomy);
    }

    [Fact]
    public void A_rock_that_goes_leaves_its_neighbours_cells_and_clearance_as_if_it_had_never_been()
    {
        Rock(0, 0, 4, 2);
        Game.Step();
        var before = Survey();
        var second = Rock(3, -2, 8, 1);
        Game.Step();
        Assert.True(Cell(8, -2).IsBlocked);

        second.SceneObject.Destroy();
        Game.Step();
        Assert.Equal(before, Survey());

        static List<(bool, byte)> Survey() =>
            [.. Water.ReturnNeighborhood(At(2, 1).X, At(2, 1).Z, 20)!.Select(cell => (cell!.IsBlocked, cell.Clearance))];
    }

    [Fact]
    public void When_the_world_shifts_a_rock_blocks_its_new_place_and_all_changes_are_one_event()
    {
        var rock = Rock(0, 0, 2, 2);
        Game.Step();
        var heard = Listen(GameEventType.PathfindingNodeUpdated);
        rock.Transform.Position += new Vector3(30, 0, 0);
        Game.Step();
        Assert.True(Cell(1, 1).IsBlocked);
        Assert.Empty(heard);

        GameEvent.Dispatch(GameEventType.UpdateAllObstacles);
        Game.Run(0.1f);
        Assert.Equal((false, true, Grid.OpenWater), (Cell(1, 1).IsBlocked, Cell(31, 1).IsBlocked, Cell(3, 1).Clearance));
        Assert.Single(heard);
    }
}
