/*
 * Turns authored rows of letters into a grid of cell types, builds a LandmarkGrid from it, and
 * shows each cell as an instance of the prefab. The instances are kept in _cells so that a key can
 * hide or show the empty ones.
 */
namespace WrackleGame;

/// <summary>
/// Lays out a landmark's plan from rows of letters, north first: R road, B building, F foliage. E hides the water.
/// </summary>
public sealed class GridCreator : Component
{
    [Authored] string[] _rows = [];
    [Authored] GridCreatorCell _cellPrefab = null!;

    readonly List<GridCreatorCell> _cells = [];
    bool _showsEmpty = true;

    protected override void OnStarted()
    {
        // As wide as the longest row. Places that a shorter row does not reach keep the value 0.
        var types = new LandmarkCellType[_rows.Max(row => row.Length), _rows.Length];
        // Reversed, so the last row gets y = 0 and the first the highest y. R, B and F become 1, 2
        // and 3, while another letter is not found and becomes -1 + 1 = 0.
        foreach (var (y, row) in Enumerable.Reverse(_rows).Index())
            foreach (var (x, letter) in row.Index())
                types[x, y] = (LandmarkCellType)("RBF".IndexOf(letter) + 1);

        var plan = new LandmarkGrid(types);
        for (var y = 0; y < types.GetLength(1); y++)
            for (var x = 0; x < types.GetLength(0); x++)
                Show(plan.ReturnCell(x, y)!);
    }

    protected override void OnFrame()
    {
        if (!Keyboard.WentDown(Key.E)) return;
        _showsEmpty = !_showsEmpty;
        _cells.ForEach(cell => cell.SetEmptyCellActive(_showsEmpty));
    }

    void Show(LandmarkCell cell)
    {
        // Both axes are tested, so a crossing or bend gets both orientations. They must be set
        // before Initialize, which writes them on the label.
        if (IsRoadTo(CardinalDirectionFlags.East) || IsRoadTo(CardinalDirectionFlags.West))
            cell.AddRoadOrientation(HorizontalVerticalFlags.Horizontal);
        if (IsRoadTo(CardinalDirectionFlags.North) || IsRoadTo(CardinalDirectionFlags.South))
            cell.AddRoadOrientation(HorizontalVerticalFlags.Vertical);
        _cells.Add(_cellPrefab.Instantiate(cell.Position, Quaternion.Identity, Transform));
        _cells[^1].Initialize(cell);

        bool IsRoadTo(CardinalDirectionFlags side) => cell.IsRoad && cell.ReturnIsNeighborOfType(side, LandmarkCellType.Road);
    }
}
