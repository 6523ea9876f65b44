using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum LandmarkCellType { Empty = 0, Road = 1, Building = 2, Foliage = 3, Entrance = 4 }

[Flags]
public enum HorizontalVerticalFlags { None = 0, Horizontal = 1, Vertical = 2 }

/// <summary>One cell of a landmark's plan. Those that touch the water are its border, where an entrance could open.</summary>
public sealed class LandmarkCell(LandmarkGrid grid, int rowPos, int columnPos, Vector3 position, LandmarkCellType cellType)
{
    static readonly CardinalDirectionFlags[] Sides =
        [CardinalDirectionFlags.North, CardinalDirectionFlags.East, CardinalDirectionFlags.South, CardinalDirectionFlags.West];

    public int RowPos => rowPos;
    public int ColumnPos => columnPos;
    public Vector3 Position => position;
    public LandmarkCellType CellType { get; set; } = cellType;
    public bool IsReserved { get; set; }
    public HorizontalVerticalFlags RoadOrientation { get; private set; }
    public bool IsRoad => CellType is LandmarkCellType.Road or LandmarkCellType.Entrance;
    public bool IsBorder => Sides.Any(OpensTo);

    /// <summary>The side with the most room for an entrance, the first clockwise from the north among equals.</summary>
    public CardinalDirectionFlags EntranceDirection =>
        EntranceClearance > 0 ? Sides.MaxBy(ReturnEntranceClearance) : CardinalDirectionFlags.None;

    public int EntranceClearance => Sides.Max(ReturnEntranceClearance);

    /// <summary>Minus the cells to the nearest border cell in a straight line.</summary>
    public int SignedDistanceFieldValue => IsBorder || CellType == LandmarkCellType.Empty
        ? 0
        : -Sides.Min(side => 1 + Beyond(side).TakeWhile(cell => !cell.IsBorder).Count());

    public static bool IsNullOrEmpty(LandmarkCell? cell) => cell is null or { CellType: LandmarkCellType.Empty };

    public void AddRoadOrientation(HorizontalVerticalFlags orientation) =>
        RoadOrientation |= IsRoad ? orientation : throw new NotSupportedException($"A cell of {CellType} carries no road");

    public bool TryReturnNeighbor([NotNullWhen(true)] out LandmarkCell? neighbor, CardinalDirectionFlags side,
        bool unreserved = false) => (neighbor = Neighbor(side)) is not null && !(unreserved && neighbor.IsReserved);

    public bool ReturnIsNeighborOfType(CardinalDirectionFlags side, LandmarkCellType type) => Neighbor(side)?.CellType == type;

    /// <summary>How many of that type lie in a row, from this one on.</summary>
    public int ReturnAmountOfType(CardinalDirectionFlags side, LandmarkCellType type) =>
        Beyond(side).Prepend(this).TakeWhile(cell => cell.CellType == type).Count();

    /// <summary>How far the shore on that side runs straight, to the left and right alike.</summary>
    public int ReturnEntranceClearance(CardinalDirectionFlags direction)
    {
        if (!OpensTo(direction)) return 0;
        var index = Array.IndexOf(Sides, direction);
        return Math.Min(Run(Sides[(index + 1) % 4]), Run(Sides[(index + 3) % 4]));

        int Run(CardinalDirectionFlags along) => Beyond(along).TakeWhile(cell => cell.OpensTo(direction)).Count();
    }

    bool OpensTo(CardinalDirectionFlags side) => !IsNullOrEmpty(this) && IsNullOrEmpty(Neighbor(side));

    LandmarkCell? Neighbor(CardinalDirectionFlags side) => side switch
    {
        CardinalDirectionFlags.North => grid.ReturnCell(columnPos, rowPos + 1),
        CardinalDirectionFlags.East => grid.ReturnCell(columnPos + 1, rowPos),
        CardinalDirectionFlags.South => grid.ReturnCell(columnPos, rowPos - 1),
        CardinalDirectionFlags.West => grid.ReturnCell(columnPos - 1, rowPos),
        _ => null,
    };

    IEnumerable<LandmarkCell> Beyond(CardinalDirectionFlags side)
    {
        for (var cell = Neighbor(side); cell is not null; cell = cell.Neighbor(side)) yield return cell;
    }
}
