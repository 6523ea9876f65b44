/*
 * Finds which way the road cells of a landmark's grid run, then picks a straight, corner, T or
 * cross piece and its rotation for a given cell. ComputeRoadCellOrientation has to run first: it
 * stores Vertical, Horizontal or both in the cells, and TryReturnPrefab refuses a cell that has
 * neither. One flag leads to a straight piece that fits the run ahead, both lead to a junction
 * piece chosen by the roads that leave it. All the measuring walks through Road, which stops at
 * the first cell that isn't road.
 */
namespace WrackleGame;

/// <summary>The pieces from which one kind of cell in a landmark's plan is built.</summary>
public abstract class LandmarkTilesetBase : Asset
{
    public abstract LandmarkCellType Type { get; }

    public abstract bool TryReturnPrefab(LandmarkCell cell, out LandmarkTilesetPrefab piece, out Quaternion rotation);
}

/// <param name="Length">How many cells of straight road it covers.</param>
public readonly record struct LandmarkTilesetPrefab(
    [field: Authored] SceneObject[] Prefabs, [field: Authored] int Width, [field: Authored] int Length)
{
    public SceneObject ReturnRandomPrefab() => Prefabs.GetRandom();
}

/// <summary>Works out which way the roads of a landmark's plan run, and which piece lies where.</summary>
public sealed class LandmarkRoadTileset : LandmarkTilesetBase
{
    /// <summary>
    /// DirectionFlags must name exactly the exits of the junction, since the lookup compares for
    /// equality; Rotation is in degrees about the upright axis.
    /// </summary>
    public readonly record struct JunctionRotation(
        [field: Authored] CardinalDirectionFlags DirectionFlags, [field: Authored] float Rotation);

    const CardinalDirectionFlags North = CardinalDirectionFlags.North, East = CardinalDirectionFlags.East;
    const CardinalDirectionFlags South = CardinalDirectionFlags.South, West = CardinalDirectionFlags.West;
    const HorizontalVerticalFlags Horizontal = HorizontalVerticalFlags.Horizontal, Vertical = HorizontalVerticalFlags.Vertical;

    /// <summary>In cells.</summary>
    [Authored] public int RoadWidth = 4;
    [Authored] LandmarkTilesetPrefab[] _roadPrefabs = [];
    [Authored] LandmarkTilesetPrefab _cornerPrefabs, _tJunctionPrefabs, _crossJunctionPrefabs;
    [Authored] JunctionRotation[] _cornerRotations = [], _tJunictioRotations = [];

    public override LandmarkCellType Type => LandmarkCellType.Road;

    /// <summary>The road cells that follow it, without a gap.</summary>
    public static int ReturnRoadSize(LandmarkCell cell, CardinalDirectionFlags direction, bool countQueryCell) =>
        cell.IsRoad ? Road(cell, direction).Count() - (countQueryCell ? 0 : 1) : 0;

    /// <summary>
    /// The cell itself counts as 1 whatever its orientation. A junction cell has both flags, so it
    /// equals neither Vertical nor Horizontal and ends the run.
    /// </summary>
    public static int ReturnRoadSegmentLength(
        LandmarkCell cell, CardinalDirectionFlags direction, HorizontalVerticalFlags orientation) =>
        1 + Road(cell, direction).Skip(1).TakeWhile(next => next.RoadOrientation == orientation).Count();

    /// <summary>
    /// Distance 0 is the cell itself. A gap before that distance gives None, even if there is road
    /// again behind it.
    /// </summary>
    public static HorizontalVerticalFlags ReturnNeighborOrientationAtDistance(
        LandmarkCell cell, CardinalDirectionFlags direction, int distance) =>
        Road(cell, direction).ElementAtOrDefault(distance)?.RoadOrientation ?? HorizontalVerticalFlags.None;

    public static Quaternion ReturnJunctionRotation(JunctionRotation[] rotations, CardinalDirectionFlags directions)
    {
        foreach (var entry in rotations)
            if (entry.DirectionFlags == directions) return Angles.FromEuler(0, entry.Rotation, 0);
        Log.Warning($"No rotation found for directions '{directions}'!");
        return Quaternion.Identity;
    }

    /// <summary>Cells where two roads cross get both orientations.</summary>
    public void ComputeRoadCellOrientation(IEnumerable<LandmarkCell> roadCells)
    {
        foreach (var cell in roadCells.Where(cell => cell.RoadOrientation == HorizontalVerticalFlags.None))
        {
            // With RoadWidth 4, the north-western cell of a vertical road 10 cells long counts 4
            // across and 10 down; the smaller is 4, so it starts a vertical band. Its eastern
            // neighbour counts 3 and is left to that band.
            var (across, down) = (ReturnRoadSize(cell, East, true), ReturnRoadSize(cell, South, true));
            if (Math.Min(across, down) != RoadWidth) continue;
            // Equal counts occur at a bend whose roads leave north and west. Either choice will
            // do, as the cells of the other arm add their flag with a band of their own.
            var isVertical = across == down ? Dice.Shared.Range(0, 2) == 1 : across == RoadWidth;
            // Lanes are followed one way only, so the band has to start from the road's northern
            // or western end.
            if (isVertical) MarkBand(Road(cell, North).Last(), East, South, Vertical);
            else MarkBand(Road(cell, West).Last(), South, East, Horizontal);
        }
    }

    public override bool TryReturnPrefab(LandmarkCell cell, out LandmarkTilesetPrefab piece, out Quaternion rotation)
    {
        (piece, rotation) = (default, Quaternion.Identity);
        if (!cell.IsRoad || cell.RoadOrientation == HorizontalVerticalFlags.None) return false;
        if (cell.RoadOrientation == Vertical) return ReturnRoadPrefab(ReturnRoadSegmentLength(cell, South, Vertical), out piece);
        if (cell.RoadOrientation == Horizontal)
        {
            rotation = Angles.FromEuler(0, 90, 0);
            return ReturnRoadPrefab(ReturnRoadSegmentLength(cell, East, Horizontal), out piece);
        }
        var roads = ReturnJunctionCount(cell, out var directions);
        (piece, rotation) = roads switch
        {
            2 => (_cornerPrefabs, ReturnJunctionRotation(_cornerRotations, directions)),
            3 => (_tJunctionPrefabs, ReturnJunctionRotation(_tJunictioRotations, directions)),
            4 => (_crossJunctionPrefabs, rotation),
            _ => (piece, rotation),
        };
        return roads >= 2;
    }

    /// <summary>Any straight piece that isn't longer.</summary>
    public bool ReturnRoadPrefab(int length, out LandmarkTilesetPrefab piece) =>
        Array.FindAll(_roadPrefabs, straight => straight.Length <= length).TryGetRandom(out piece);

    /// <param name="cell">The junction's north-western one.</param>
    public int ReturnJunctionCount(LandmarkCell cell, out CardinalDirectionFlags directions)
    {
        // With RoadWidth 4 and the cell in column 0, the junction fills columns 0 to 3: the
        // eastern road begins 4 cells on, the western one right beside the cell. A neighbour with
        // both flags is still junction and counts as no exit.
        directions = Exit(North, 1, Vertical) | Exit(East, RoadWidth, Horizontal)
            | Exit(South, RoadWidth, Vertical) | Exit(West, 1, Horizontal);
        return int.PopCount((int)directions);

        CardinalDirectionFlags Exit(CardinalDirectionFlags side, int distance, HorizontalVerticalFlags orientation) =>
            ReturnNeighborOrientationAtDistance(cell, side, distance) == orientation ? side : CardinalDirectionFlags.None;
    }

    /// <summary>The cell and those after it, for as long as they are road.</summary>
    static IEnumerable<LandmarkCell> Road(LandmarkCell cell, CardinalDirectionFlags direction)
    {
        for (var next = cell; next is { IsRoad: true }; next.TryReturnNeighbor(out next, direction, false)) yield return next;
    }

    /// <summary>
    /// Marks RoadWidth parallel lanes, each to its own end. Lanes run on through crossings, where
    /// the flag joins the other road's, and so a junction cell comes to have both.
    /// </summary>
    void MarkBand(LandmarkCell start, CardinalDirectionFlags across, CardinalDirectionFlags along, HorizontalVerticalFlags mark)
    {
        foreach (var cell in Road(start, across).Take(RoadWidth).SelectMany(lane => Road(lane, along)))
            cell.AddRoadOrientation(mark);
    }
}
