/*
 * Builds walkways between two hookable things without a player's mouse. Walkway places or takes
 * over the far end, sets up the segment between both points, links it to its neighbours and only
 * then starts or finishes the building.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Walkways for tests.</summary>
public sealed partial class Town
{
    public static BuildableProperties Definition(string building) => Assets.Get<BuildableProperties>(building);

    /// <summary>
    /// Orders a walkway from a point on an edge. Unless it ends on something, a new pontoon lies just beyond its end.
    /// </summary>
    public WalkwaySegment Walkway(
        Buildable from, (float X, float Z) start, (float X, float Z) end, Buildable? to = null, bool finished = false,
        string kind = "walkway_6")
    {
        var (first, last) = (new Vector3(start.X, 0, start.Z), new Vector3(end.X, 0, end.Z));
        // Half the length serves for the outline below, which is drawn around the middle. From (5,
        // 0) to (11, 0) the middle is (8, 0) and half is 3, so the corners lie 3 ahead and behind
        // and 1 to each side.
        var (rotation, half) = (Angles.LookRotation(last - first), Vector3.Distance(first, last) / 2);
        var far = to.OrNull()
            ?? Buildable.Place(Definition("pontoon").Prefab, last + (last - first).Direction(), rotation, 0, true);
        var building = Definition(kind).Prefab.Instantiate((first + last) / 2, rotation);
        building.Initialize(Community, 0, [new(1, half), new(1, -half), new(-1, -half), new(-1, half)]);
        var segment = building.Get<WalkwaySegment>()!;
        // Both ends must have a Hookable, and a Construction for the links that follow.
        segment.InitializeSegment(first, last, from.Get<Hookable>()!, far.Get<Hookable>()!, 2 * half);
        segment.UpdateScale();
        segment.Construction.LinkNeighbour(from.Get<Construction>()!);
        segment.Construction.LinkNeighbour(far.Get<Construction>()!);
        if (finished) building.FinishBuilding();
        else building.StartBuilding();
        return segment;
    }
}
