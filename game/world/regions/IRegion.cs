namespace WrackleGame;

/// <summary>An area of one kind, seen from above: as it is authored, while it is generated, or in the world.</summary>
public interface IRegion
{
    WorldRegionType Type { get; }
    PollutionLevels PollutionLevel { get; }
    Rect Bounds { get; }

    float ReturnSurface();

    /// <summary>The area that it shares with a polygon in the tile's frame.</summary>
    float ReturnOverlap(Polygon2DBase polygon);

    bool ReturnContainsPosition(Vector2 position);

    Vector2 ReturnPositionInRegion();
}

public enum PollutionLevels { None = 0, Low = 1, Medium = 2, High = 3 }

[Flags]
public enum WorldRegionTypeFlags
{
    None = 0,
    Forest = 1,
    Rural = 2,
    City = 4,
    PollutedWoods = 8,
    Farmland = 16,
    Shallow = 32,
    Industry = 64,
    Utopia = 128,
    PollutionBelt = 256,
}

/// <summary>North is a tile's greatest z; the next tile lies to the east.</summary>
[Flags]
public enum CardinalDirectionFlags { None = 0, North = 1, East = 2, South = 4, West = 8 }

/// <summary>One line of a table by a region's pollution.</summary>
public readonly record struct PollutionLevelValue([field: Authored] PollutionLevels Level, [field: Authored] float Value);
