namespace WrackleGame;

/// <summary>The plan of one large landmark, in cells for its roads, buildings and entrances.</summary>
public sealed class LandmarkGrid
{
    readonly LandmarkCell[,] _cells;

    /// <param name="types">By column, then by row from the south.</param>
    public LandmarkGrid(LandmarkCellType[,] types, float cellSize = 1)
    {
        _cells = new LandmarkCell[types.GetLength(0), types.GetLength(1)];
        for (var x = 0; x < types.GetLength(0); x++)
            for (var y = 0; y < types.GetLength(1); y++)
                _cells[x, y] = new(this, y, x, new Vector3(x, 0, y) * cellSize, types[x, y]);
    }

    public LandmarkCell? ReturnCell(int x, int y) =>
        x >= 0 && y >= 0 && x < _cells.GetLength(0) && y < _cells.GetLength(1) ? _cells[x, y] : null;
}
