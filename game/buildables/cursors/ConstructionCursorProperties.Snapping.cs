namespace WrackleGame;

// Where the preview goes for a given place of the pointer.
public abstract partial class ConstructionCursorProperties
{
    /// <summary>How far a cosine may be from a quarter turn's for two buildings to count as aligned.</summary>
    const float AlignmentTolerance = 1e-4f;
    /// <summary>Keeps a side-snapped point on the seaward side of its edge.</summary>
    const float EdgeMargin = 0.01f;
    /// <summary>How many of its half widths a preview that finds no room may lag behind the pointer.</summary>
    const int WaitingWidths = 3;

    /// <param name="hookedPosition">Where it touches its edge, or the input's place when it floats free.</param>
    protected void UpdateTransform(ConstructionPreview preview, Vector3 inputPosition, out Vector2 hookedPosition,
        bool gridSnapping, Hookable? illegalHook = null)
    {
        var before = preview.Place;
        var chosen = FindHook(inputPosition, gridSnapping, illegalHook) ?? new Placement(inputPosition, Quaternion.Identity);
        if (chosen.Hookable is { RotateAroundHook: true } pontoon)
            chosen = ReturnFreeSide(preview, pontoon, inputPosition) ?? chosen;
        if (chosen.IsHooked && TrySnapNeighbour(preview, chosen, gridSnapping, illegalHook) is { } beside)
            chosen = ReturnFirstFree(preview, beside, chosen, IsWorthKeeping(before, chosen) ? before : chosen) ?? chosen;
        if (!chosen.IsHooked || preview.IsOverlapping(chosen, Buildable.BlockingPolygons))
            chosen = ReturnFirstFree(preview, FindCorner(inputPosition, illegalHook)) ?? chosen;
        preview.MoveTo(chosen);
        hookedPosition = ReturnDockingPoint(chosen).Vector2TopDown();
    }

    /// <summary>On the edge; without one, the middle.</summary>
    Vector3 ReturnDockingPoint(Placement place) =>
        place.Position.Leveled() + (place.Hook?.Forward ?? Vector3.Zero) * _hookDistance;

    /// <summary>
    /// Where there is no room, the preview waits in its last place, but doesn't stay behind when the pointer moves on. A finger
    /// doesn't pass by: it means the place that it taps.
    /// </summary>
    bool IsWorthKeeping(Placement before, Placement wanted) =>
        !WrackleInputManager.IsTouch && before.Hookable.Exists()
            && ReturnDockingPoint(before).IsInRange(ReturnDockingPoint(wanted), WaitingWidths * _buildable.Properties.Width);

    /// <summary>Who points at a pontoon itself means none of its sides: the nearest that is free will do.</summary>
    Placement? ReturnFreeSide(ConstructionPreview preview, Hookable pontoon, Vector3 pointer)
    {
        if (!pointer.IsInRangeXZ(pontoon.Transform.Position, pontoon.RotateRadius)) return null;
        var sides = pontoon.Edges
            .OrderBy(edge => edge.Center.DistanceToLeveledSquared(pointer))
            .Select(edge => ReturnPlacementAt(pontoon, new(edge, edge.Center, 0, 0), edge.Center));
        return ReturnFirstFree(preview, [.. sides]);
    }

    static Placement? ReturnFirstFree(ConstructionPreview preview, params ReadOnlySpan<Placement> placements)
    {
        foreach (var placement in placements)
            if (!preview.IsOverlapping(placement, Buildable.BlockingPolygons)) return placement;
        return null;
    }

    Placement? FindHook(Vector3 point, bool gridSnapping, Hookable? illegalHook)
    {
        if (!Hookable.TryHook(out var hook, out var hookable, _hookSnapDistance, point, illegalHook, construction: true))
            return null;
        return ReturnPlacementAt(hookable, hook, hook.ReturnPosition(point, gridSnapping, out _));
    }

    /// <summary>
    /// Past a corner no edge lies squarely before the pointer. These are the ends of the edges that meet there, the nearest
    /// first, and of two the one that looks towards the pointer.
    /// </summary>
    Placement[] FindCorner(Vector3 point, Hookable? illegalHook) =>
    [
        .. from deck in Hookable.Hookables
           where deck != illegalHook && deck.Exists() && deck.HasCornerNear(point, _hookSnapDistance)
           where deck.CanHookConstruction()
           from edge in deck.Edges
           let isStart = Vector3.Dot(point - edge.Center, edge.Vector) < 0
           let offset = (point - (isStart ? edge.StartPoint : edge.EndPoint)).Leveled()
           let ahead = -Vector3.Dot(offset, edge.InwardNormal)
           let past = Vector3.Dot(offset, isStart ? -edge.Vector : edge.Vector)
           where ahead >= 0 && past >= 0 && offset.Length() <= _hookSnapDistance
           orderby offset.Length(), ahead descending
           select ReturnPlacementAt(deck, new(edge, point - offset, 0, 0), point - offset)
    ];

    Placement ReturnPlacementAt(Hookable hookable, Hookable.Hook hook, Vector3 pointOnEdge)
    {
        var onEdge = ReturnHookPoint(hookable, hook, pointOnEdge);
        return new(hook.ReturnHookedPosition(onEdge, _hookDistance), Angles.LookRotation(hook.Forward), hookable, hook);
    }

    /// <summary>Where on that edge the preview docks.</summary>
    protected virtual Vector3 ReturnHookPoint(Hookable hookable, Hookable.Hook hook, Vector3 pointOnEdge) => pointOnEdge;

    /// <summary>The place beside the building that stands in this one, when that lies along the same line of edges.</summary>
    Placement? TrySnapNeighbour(ConstructionPreview preview, Placement place, bool gridSnapping, Hookable? illegalHook)
    {
        if (FindSideSnapConstruction(preview, place) is not { } neighbour || ReturnPointBeside(neighbour, place) is not { } point)
            return null;
        if (FindHook(point, gridSnapping, illegalHook) is not { } beside || !beside.Hook!.HasMatchingEdge(place.Hook))
            return null;
        return beside with { Rotation = place.Rotation };
    }

    [OnlyAlive]
    static Construction? FindSideSnapConstruction(ConstructionPreview preview, Placement place)
    {
        Construction? closest = null;
        var nearest = float.MaxValue;
        var pointer = place.Hook!.Projection.Vector2TopDown();
        foreach (var construction in Community.PlayerCommunity!.Constructions)
        {
            var outline = construction.Buildable.OutlinePolygon;
            if (!construction.AllowSideSnapping || !preview.IsOverlapping(place, outline)) continue;
            outline.GetClosestPointOnPolygon(out _, out var distance, pointer, float.MaxValue);
            if (distance < nearest) (closest, nearest) = (construction, distance);
        }
        return closest;
    }

    /// <summary>
    /// On the same edge, on the side of the neighbour that the place is on; none beside one that stands askew.
    /// </summary>
    Vector3? ReturnPointBeside(Construction neighbour, Placement place)
    {
        var (hook, size, center) = (place.Hook!, neighbour.Buildable.Properties, neighbour.Transform.Position);
        var facing = Vector3.Dot(neighbour.Transform.Forward, hook.Forward);
        var standsAcross = facing.Approximately(0, AlignmentTolerance);
        if (!standsAcross && !MathF.Abs(facing).Approximately(1, AlignmentTolerance)) return null;

        var gridSize = BuildableSettings.Current.GridSize;
        var (along, across) = standsAcross ? (size.Width, size.Depth) : (size.Depth, size.Width);
        var side = Vector3.Dot(center - place.Position, hook.Right) <= 0 ? 1 : -1;
        return center.Leveled() + (along * gridSize - EdgeMargin) * hook.Forward
            + side * (_buildable.Properties.Width + across * gridSize) * hook.Right;
    }
}
