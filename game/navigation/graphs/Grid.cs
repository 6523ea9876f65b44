namespace WrackleGame;

/// <summary>
/// The water around the town as a square of one-unit cells. Half a million cells are two flat arrays; a cell gets its
/// <see cref="GridNode"/> only when somebody asks for it, on any thread.
/// </summary>
public sealed partial class Grid() : GraphBase(Graph.Type.WaterSurface)
{
    /// <summary>Lies around the origin with <see cref="_debugRadius"/> instead of covering the world.</summary>
    [Authored] bool _isDebug;
    [Authored] int _debugRadius;

    ushort[] _obstacleCounts = [];
    GridNode?[]?[] _rows = [];
    int _size, _maxIndex;
    Vector2 _offset;

    /// <summary>Cells per side.</summary>
    public int Size => _size;

    public bool WasDisposed { get; private set; }

    public override void Initialize()
    {
        if (_isDebug) Initialize(Vector2.Zero, _debugRadius);
        else Initialize(WorldManager.WorldCenter.Vector2TopDown(), WorldManager.InteractableRadius);
    }

    public void Initialize(Vector2 center, float radius)
    {
        _size = (int)MathF.Ceiling(2 * radius) / 4 * 4 + 20;
        _maxIndex = _size - 1;
        _offset = new Vector2(_size / 2) - center;
        _rows = new GridNode?[_size][];
        _obstacleCounts = new ushort[_size * _size];
        _clearances = GC.AllocateUninitializedArray<byte>(_size * _size);
        Array.Fill(_clearances, OpenWater);
        MaximumSize = 1 << 2 * MaximumDepth;
    }

    /// <summary>The cells stay readable: a search may still be running over them.</summary>
    public void Dispose() => WasDisposed = true;

    /// <summary>None outside the grid.</summary>
    public GridNode? ReturnNode(int indexX, int indexY) => Contains(indexX, indexY) ? NodeAt(indexX, indexY) : null;

    /// <summary>
    /// The cell at the point; with <paramref name="onlyUnblocked"/> a free one nearby in place of a blocked one.
    /// </summary>
    public GridNode? ReturnNode(float x, float z, bool onlyUnblocked)
    {
        var (indexX, indexY) = IndexOf(new(x, z));
        if (!Contains(indexX, indexY)) return null;
        return onlyUnblocked && IsBlocked(indexY * _size + indexX)
            ? ReturnClosestUnblockedNode(indexX, indexY)
            : NodeAt(indexX, indexY);
    }

    public GridNode? ReturnNode(Vector2 point) => ReturnNode(point.X, point.Y, onlyUnblocked: false);

    public override GridNode? ReturnNode(Vector3 position) => ReturnNode(position.X, position.Z, onlyUnblocked: false);

    public override GridNode? ReturnNode(
        Target target, Navigator? navigator, int deepestLevel, bool onlyUnblocked, bool hasLineOfSight) =>
        TypesMatch(target.TargetGraphType) ? ReturnNode(target.Position.X, target.Position.Z, onlyUnblocked) : null;

    public int ReturnSafeIndex(int index) => Math.Clamp(index, 0, _maxIndex);

    /// <summary>Appends the cells around the node's; for a node of another graph also the cell under it.</summary>
    public void PopulateNeighbors(PathfindingNode node, List<PathfindingNode> list)
    {
        var (centerX, centerY) = IndexOf(node.RootPosition2D);
        for (var x = centerX - 1; x <= centerX + 1; x++)
        {
            for (var y = centerY - 1; y <= centerY + 1; y++)
            {
                if (!Contains(x, y)) continue;
                var cell = NodeAt(x, y);
                if (cell != node) list.Add(cell);
            }
        }
    }

    /// <summary>Appends the cells within so many steps of the point's, row by row.</summary>
    public void PopulateNeighborhood(float x, float z, int range, List<GridNode> list)
    {
        var (centerX, centerY) = IndexOf(new(x, z));
        for (var indexY = centerY - range; indexY <= centerY + range; indexY++)
            for (var indexX = centerX - range; indexX <= centerX + range; indexX++)
                if (Contains(indexX, indexY)) list.Add(NodeAt(indexX, indexY));
    }

    /// <summary>The whole square row by row, with gaps where it leaves the grid; none for a point outside.</summary>
    public GridNode?[]? ReturnNeighborhood(float x, float z, int range)
    {
        var (centerX, centerY) = IndexOf(new(x, z));
        if (!Contains(centerX, centerY)) return null;
        var side = 2 * range + 1;
        var cells = new GridNode?[side * side];
        for (var i = 0; i < cells.Length; i++) cells[i] = ReturnNode(centerX - range + i % side, centerY - range + i / side);
        return cells;
    }

    /// <summary>Blocks the cells that the polygon touches and lists them, so that the caller can release exactly those.</summary>
    public void UpdateBlockedNodes(Polygon polygon, Rect bounds, List<GridNode> blockedNodes)
    {
        blockedNodes.Clear();
        if (_size == 0 || polygon.VertexCount == 0) return;
        var (min, max) = (bounds.Min + _offset, bounds.Max + _offset);
        var (fromX, toX) = (ReturnSafeIndex(Numbers.FloorToInt(min.X)), ReturnSafeIndex((int)MathF.Ceiling(max.X)));
        var (fromY, toY) = (ReturnSafeIndex(Numbers.FloorToInt(min.Y)), ReturnSafeIndex((int)MathF.Ceiling(max.Y)));
        for (var y = fromY; y < toY; y++)
        {
            for (var x = fromX; x < toX; x++)
            {
                var cell = NodeAt(x, y);
                if (!cell.ReturnIsPolygonOverlapping(polygon)) continue;
                cell.IncreaseObstacleCount();
                blockedNodes.Add(cell);
            }
        }
    }

    internal bool IsBlocked(int cell) => _obstacleCounts[cell] != 0;

    internal ref ushort ObstacleCountOf(int cell) => ref _obstacleCounts[cell];

    bool Contains(int x, int y) => (uint)x < (uint)_size && (uint)y < (uint)_size;

    (int X, int Y) IndexOf(Vector2 point) => (Numbers.RoundToInt(point.X + _offset.X), Numbers.RoundToInt(point.Y + _offset.Y));

    GridNode NodeAt(int x, int y) => _rows[y]?[x] ?? MakeNode(x, y);

    // Two threads may ask for the same new cell at once; both must get the same node.
    GridNode MakeNode(int x, int y)
    {
        if (_rows[y] is null) Interlocked.CompareExchange(ref _rows[y], new GridNode?[_size], null);
        var node = new GridNode(this, y * _size + x, new Vector2(x, y) - _offset);
        return Interlocked.CompareExchange(ref _rows[y]![x], node, null) ?? node;
    }

    /// <summary>Walks square rings outwards, clockwise from the lower left; it gives up where a ring leaves the grid.</summary>
    GridNode? ReturnClosestUnblockedNode(int indexX, int indexY)
    {
        var (left, right) = (indexX, Math.Min(indexX + 1, _maxIndex));
        var (bottom, top) = (indexY - 1, Math.Min(indexY + 1, _maxIndex));
        for (; Contains(left, bottom) && Contains(right, top); left--, bottom--, right++, top++)
        {
            for (var y = bottom + 1; y <= top; y++)
                if (IsFree(left, y)) return NodeAt(left, y);
            for (var x = left + 1; x <= right; x++)
                if (IsFree(x, top)) return NodeAt(x, top);
            for (var y = top - 1; y >= bottom; y--)
                if (IsFree(right, y)) return NodeAt(right, y);
            for (var x = right - 1; x >= left; x--)
                if (IsFree(x, bottom)) return NodeAt(x, bottom);
        }
        return null;

        bool IsFree(int x, int y) => !IsBlocked(y * _size + x);
    }
}
