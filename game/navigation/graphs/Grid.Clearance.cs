namespace WrackleGame;

// A cell's clearance is roughly its distance in cells to the nearest blocked one: it keeps wide boats out of narrow water.
public sealed partial class Grid
{
    /// <summary>The clearance of a cell that no obstacle is known to be near.</summary>
    public const byte OpenWater = 255;

    byte[] _clearances = [];

    /// <summary>Makes open water of the square around the centre.</summary>
    public void ResetClearance(GridNode center, int distance)
    {
        var (left, bottom, right, top) = SquareAround(center, distance);
        for (var y = bottom; y <= top; y++)
        {
            for (var x = left; x <= right; x++)
            {
                _clearances[y * _size + x] = OpenWater;
                // A cell that has no node yet lies on nobody's path.
                if (_rows[y]?[x] is { } node) PathfindingEvent.AddUpdatedPathfindingNode(node);
            }
        }
    }

    /// <summary>
    /// Spreads the distances ring by ring, outwards and back, so that cells on both sides of a blocked one learn of it.
    /// </summary>
    public void SetClearance(GridNode? center, int distance)
    {
        if (center is null) return;
        for (var ring = 1; ring <= distance; ring++) SetClearanceAtDistance(center, ring);
        for (var ring = distance; ring >= 0; ring--) SetClearanceAtDistance(center, ring);
    }

    internal byte ClearanceOf(int cell) => _clearances[cell];

    void SetClearanceAtDistance(GridNode center, int distance)
    {
        var (left, bottom, right, top) = SquareAround(center, distance);
        if (left > right || bottom > top) return;
        for (var x = left; x <= right; x++)
        {
            LowerClearance(x, bottom);
            LowerClearance(x, top);
        }
        for (var y = bottom; y <= top; y++)
        {
            LowerClearance(left, y);
            LowerClearance(right, y);
        }
    }

    void LowerClearance(int x, int y)
    {
        var cell = y * _size + x;
        if (IsBlocked(cell))
        {
            _clearances[cell] = 0;
            return;
        }
        var (left, right) = (Math.Max(x - 1, 0), x + 1);
        int nearest = OpenWater;
        for (var row = Math.Max(y - 1, 0) * _size; row <= (y + 1) * _size; row += _size)
            nearest = Math.Min(Math.Min(nearest, _clearances[row + x]),
                Math.Min(_clearances[row + left], _clearances[row + right]));
        if (nearest + 1 < _clearances[cell]) _clearances[cell] = (byte)(nearest + 1);
    }

    /// <summary>Both ends included. The grid's last row and column are left alone, as in blocking.</summary>
    (int Left, int Bottom, int Right, int Top) SquareAround(GridNode center, int distance)
    {
        var (y, x) = Math.DivRem(center.Id, _size);
        var last = _maxIndex - 1;
        return (Math.Max(x - distance, 0), Math.Max(y - distance, 0), Math.Min(x + distance, last), Math.Min(y + distance, last));
    }
}
