/*
 * Checks which piece, and at which turn, a road tileset hands out for one cell. Each case draws a
 * 5 by 5 plan, turns it into a grid, has the tileset work out the orientation of the road cells,
 * and only then asks for the piece of the middle cell.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class LandmarkRoadTests : GameTest
{
    /// <summary>
    /// Each length stands once in the tileset text below, so the length of the returned piece tells
    /// which set it came from.
    /// </summary>
    const int Straight = 2, Corner = 20, Fork = 30, Crossing = 40;

    /// <param name="plan">Rows from the north, for roads one cell wide; the asked cell is the middle one.</param>
    [Theory]
    [InlineData("..#.. ..#.. ##### ..#.. ..#..", Crossing, 0)]
    [InlineData("..... ..... ##### ..#.. ..#..", Fork, 180)]
    [InlineData("..#.. ..#.. ..### ..... .....", Corner, 90)]
    [InlineData("..#.. ..#.. ..#.. ..#.. ..#..", Straight, 0)]
    [InlineData("..... ..... ##### ..... .....", Straight, 90)]
    public void A_cell_gets_the_piece_that_its_roads_call_for(string plan, int length, float turn)
    {
        Content.LoadText("""
            LandmarkRoadTileset lanes:
              roadWidth: 1
              roadPrefabs: [{ prefabs: [], length: 2 }, { prefabs: [], length: 4 }]
              cornerPrefabs: { prefabs: [], length: 20 }
              tJunctionPrefabs: { prefabs: [], length: 30 }
              crossJunctionPrefabs: { prefabs: [], length: 40 }
              cornerRotations: [{ directionFlags: [North, East], rotation: 90 }]
              tJunictioRotations: [{ directionFlags: [East, South, West], rotation: 180 }]
            """);
        var (lanes, rows, types) = (Assets.Get<LandmarkRoadTileset>("lanes"), plan.Split(' '), new LandmarkCellType[5, 5]);
        // Rows run from the north while Y grows towards it, so row 0 becomes Y 4 and row 4 becomes
        // Y 0; the middle stays at (2, 2).
        var places = (from row in Enumerable.Range(0, 5) from x in Enumerable.Range(0, 5) where rows[row][x] == '#'
                      select (X: x, Y: 4 - row)).ToList();
        foreach (var (x, y) in places) types[x, y] = LandmarkCellType.Road;
        var grid = new LandmarkGrid(types);

        lanes.ComputeRoadCellOrientation(places.Select(place => grid.ReturnCell(place.X, place.Y)!));

        Assert.True(lanes.TryReturnPrefab(grid.ReturnCell(2, 2)!, out var piece, out var rotation));
        Assert.Equal((length, Angles.FromEuler(0, turn, 0)), (piece.Length, rotation));
    }
}
