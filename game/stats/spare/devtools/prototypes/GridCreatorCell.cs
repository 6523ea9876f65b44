/*
 * Shows a plan cell by tint and label. Initialize picks the type to show, and that type later
 * decides whether the cell can be hidden.
 */
namespace WrackleGame;

/// <summary>One cell of a landmark's plan: a road says how it runs, a possible entrance how much room it has.</summary>
public sealed class GridCreatorCell : Component
{
    [Authored] MeshRenderer _renderer = null!;
    [Authored] Dictionary<LandmarkCellType, Color> _colors = [];
    [Authored] Label _label = null!;

    public LandmarkCellType Type { get; private set; }

    protected override void OnCreated() => _renderer.Mesh = MeshShapes.Plane(1);

    public void Initialize(LandmarkCell cell)
    {
        // An entrance direction overrides the cell's own type, for the colour as well as the
        // label.
        var isEntrance = cell.EntranceDirection != CardinalDirectionFlags.None;
        SetType(isEntrance ? LandmarkCellType.Entrance : cell.CellType);
        _label.Text = isEntrance ? $"{cell.EntranceClearance}" : cell.RoadOrientation switch
        {
            HorizontalVerticalFlags.None => "",
            HorizontalVerticalFlags.Horizontal => "H",
            HorizontalVerticalFlags.Vertical => "V",
            _ => "HV",
        };
    }

    /// <summary>
    /// Needs a colour for each type in use, as a missing key throws.
    /// </summary>
    public void SetType(LandmarkCellType type) => (Type, _renderer.Tint) = (type, _colors[type]);

    public void SetEmptyCellActive(bool active)
    {
        // Tests the type shown, so a cell displayed as an entrance stays visible.
        if (Type == LandmarkCellType.Empty) SceneObject.SetActive(active);
    }

    /// <summary>
    /// The position is the centre: at (3, 5) with size 2, the corner is (2, 4).
    /// </summary>
    public Rect ReturnRect(float cellSize) => new(Transform.Position.Vector2TopDown() - new Vector2(cellSize / 2), new(cellSize));
}
