/*
 * Lays a grid over a region's bounds, keeps the cells that overlap the region enough, and draws
 * among them by weight to place nodes. A curve turns each cell's node count into its chance, and
 * cells with no chance left leave the draw. Nodes that were there before count only after a call
 * to CountExistingNodes. The counts stay with the cells, so passes that share a grid see what
 * earlier ones placed through it.
 */
namespace WrackleGame;

/// <summary>
/// A grid over one region, through which nodes are spread evenly: the emptier a cell, the likelier it gets one.
/// </summary>
public sealed class RegionPassCells
{
    const int TriesPerCell = 10;

    public sealed class Settings
    {
        /// <summary>A cell counts when at least this share of it lies in the region.</summary>
        [Authored] public float MinimumCellOverlap = 0.5f;
        [Authored] public bool CountExistingNodes;

        /// <summary>A cell's chance by the number of its nodes.</summary>
        [Authored] public Curve? SpawnChangeCurve;
        [Authored] public float Padding;
        [Authored] public float MininumNodeDistance = 100;
    }

    public sealed class Cell(Rect rect, int row, int column, float overlap)
    {
        public Rect Rect => rect;
        public int Row => row;
        public int Column => column;
        public float Overlap => overlap;
        public int NodeCount { get; set; }
        public float Chance { get; set; }
    }

    readonly Settings _settings;
    readonly IRegion _region;
    readonly List<Cell> _cells = [];

    /// <summary>Those that may still get a node.</summary>
    readonly List<Cell> _spawnChanceCells = [];
    Curve? _spawnChanceCurve;

    public RegionPassCells(Settings settings, IRegion region, Vector2 cellSize)
    {
        (_settings, _region) = (settings, region);
        var bounds = region.Bounds;
        // The numbers of cells are rounded and the cells then stretched to fit: bounds of 1000 by
        // 260 with cells of 100 give 10 by 3 cells of 100 by about 87. Under half a cell either
        // way, the grid stays empty and nothing is placed.
        var (columns, rows) = (bounds.Width / (double)cellSize.X, bounds.Height / (double)cellSize.Y);
        if (columns >= 0.5 && rows >= 0.5 && Math.Max(columns * rows, Math.Max(columns, rows)) < int.MaxValue)
            LayCells(bounds, Math.Max((int)Math.Round(columns), 1), Math.Max((int)Math.Round(rows), 1));
        else Log.Warning($"Wrackle: Skipping invalid POI cell grid for {region.Type}, bounds={bounds}, cell size={cellSize}");
        SetSpawnChanceCurve(settings.SpawnChangeCurve);
    }

    public IReadOnlyList<Cell> Cells => _cells;

    public void SetSpawnChanceCurve(Curve? curve)
    {
        _spawnChanceCurve = curve;
        _spawnChanceCells.Clear();
        // Rebuilt from all cells, so one that was dropped for lack of room gets another try under
        // the new curve.
        _spawnChanceCells.AddRangeWhere(_cells, UpdateChance);
    }

    public void CountExistingNodes(TileGeneratorRegion region)
    {
        // Adds to the counts, so a second call would count the same nodes twice.
        foreach (var cell in _cells) cell.NodeCount += region.Nodes.FindCount(node => cell.Rect.Contains(node.Position));
        SetSpawnChanceCurve(_spawnChanceCurve);
    }

    /// <summary>Answers how many it placed: fewer when the cells are full.</summary>
    public int DistributeNodes(TileGenerator tileGenerator, int count, Action<Vector2> generateNode)
    {
        var placed = 0;
        while (placed < count && _spawnChanceCells.Count > 0)
        {
            var cell = WeightedDraw.Pick(_spawnChanceCells, static cell => cell.Chance);
            var hadRoom = TryGenerateNode(tileGenerator, cell, generateNode);
            if (hadRoom) (cell.NodeCount, placed) = (cell.NodeCount + 1, placed + 1);
            // Each round places a node or drops a cell, so the loop ends. With chances of 1, 0.03
            // and 0 for 0, 1 and 2 nodes, an empty cell leaves after its second node.
            if (!hadRoom || !UpdateChance(cell)) _spawnChanceCells.Remove(cell);
        }
        return placed;
    }

    void LayCells(Rect bounds, int columns, int rows)
    {
        var size = bounds.Size / new Vector2(columns, rows);
        var shape = new Rectangle();
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var rect = new Rect(bounds.Min + size * new Vector2(column, row), size);
                shape.Set(rect);
                var overlap = _region.ReturnOverlap(shape) / (size.X * size.Y);
                if (overlap > 0 && overlap >= _settings.MinimumCellOverlap) _cells.Add(new(rect, row, column, overlap));
            }
        }
    }

    /// <summary>Whether it has any chance left.</summary>
    bool UpdateChance(Cell cell)
    {
        // No curve means no chance, so the grid places nothing until it is given one.
        cell.Chance = _spawnChanceCurve?.Evaluate(cell.NodeCount) ?? 0;
        return cell.Chance > 0 && float.IsFinite(cell.Chance);
    }

    bool TryGenerateNode(TileGenerator tileGenerator, Cell cell, Action<Vector2> generateNode)
    {
        for (var i = 0; i < TriesPerCell; i++)
        {
            var position = cell.Rect.RandomPosition(_settings.Padding);
            if (!_region.ReturnContainsPosition(position)) continue;
            // The callback has to add its node to the generator, or this test can't keep the next
            // one away from it.
            if (!tileGenerator.ReturnIsValidPosition(position, _settings.MininumNodeDistance)) continue;
            generateNode(position);
            return true;
        }
        return false;
    }
}
