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

    /// <summary>A pose of the preview together with what holds it there.</summary>
    /// <param name="Point">On the edge; without one, the pointer's place.</param>
    readonly record struct Placement(Vector3 Position, Quaternion Rotation, Hookable? Hookable,
        Hookable.Hook? Hook, Vector3 Point)
    {
        public void ApplyTo(ConstructionPreview preview)
        {
            preview.SetHook(Hookable, Hook);
            preview.Transform.SetLocalPose(WorldManager.WaterAdjustedPosition(Position), Rotation);
        }
    }

    /// <param name="hookedPosition">Where it touches its edge, or the input's place when it floats free.</param>
    protected void UpdateTransform(ConstructionPreview preview, Vector3 inputPosition, out Vector2 hookedPosition,
        bool gridSnapping, Hookable? illegalHook = null)
    {
        var before = ReturnPlacementOf(preview);
        var chosen = FindHook(inputPosition, gridSnapping, illegalHook)
            ?? new Placement(inputPosition, Quaternion.Identity, null, null, inputPosition);
        chosen.ApplyTo(preview);
        if (chosen.Hookable is { RotateAroundHook: true } pontoon)
        {
            chosen = ReturnFreeSide(preview, pontoon, inputPosition) ?? chosen;
            chosen.ApplyTo(preview);
        }
        if (preview.IsHooked && TrySnapNeighbour(preview, gridSnapping, illegalHook) is { } beside)
        {
            chosen = ReturnFirstFree(preview, beside, chosen, IsWorthKeeping(before, chosen) ? before : chosen) ?? chosen;
            chosen.ApplyTo(preview);
        }
        if (!preview.IsHooked || preview.IsOverlapping(Buildable.BlockingPolygons))
        {
            chosen = ReturnFirstFree(preview, FindCorner(inputPosition, illegalHook)) ?? chosen;
            chosen.ApplyTo(preview);
        }
        hookedPosition = chosen.Point.Vector2TopDown();
    }

    Placement ReturnPlacementOf(ConstructionPreview preview)
    {
        var (position, hook) = (preview.Transform.Position, preview.Hook);
        var point = position.Leveled() + (hook?.Forward ?? Vector3.Zero) * _hookDistance;
        return new(position, preview.Transform.Rotation, preview.Hookable, hook, point);
    }

    /// <summary>
    /// Where there is no room, the preview waits in its last place, but doesn't stay behind when the pointer moves on. A finger
    /// doesn't pass by: it means the place that it taps.
    /// </summary>
    bool IsWorthKeeping(Placement before, Placement wanted) =>
        !WrackleInputManager.IsTouch && before.Hookable.Exists()
            && before.Point.IsInRange(wanted.Point, WaitingWidths * _buildable.Properties.Width);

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
        {
            placement.ApplyTo(preview);
            if (!preview.IsOverlapping(Buildable.BlockingPolygons)) return placement;
        }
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
        return new(hook.ReturnHookedPosition(onEdge, _hookDistance), Angles.LookRotation(hook.Forward), hookable, hook, onEdge);
    }

    /// <summary>Where on that edge the preview docks.</summary>
    protected virtual Vector3 ReturnHookPoint(Hookable hookable, Hookable.Hook hook, Vector3 pointOnEdge) => pointOnEdge;

    /// <summary>The place beside the building that the preview overlaps, when that lies along the same line of edges.</summary>
    Placement? TrySnapNeighbour(ConstructionPreview preview, bool gridSnapping, Hookable? illegalHook)
    {
        if (FindSideSnapConstruction(preview) is not { } neighbour || ReturnPointBeside(neighbour, preview) is not { } point)
            return null;
        if (FindHook(point, gridSnapping, illegalHook) is not { } beside || !beside.Hook!.HasMatchingEdge(preview.Hook))
            return null;
        return beside with { Rotation = preview.Transform.Rotation };
    }

    [OnlyAlive]
    static Construction? FindSideSnapConstruction(ConstructionPreview preview)
    {
        Construction? closest = null;
        var nearest = float.MaxValue;
        var pointer = preview.Hook!.Projection.Vector2TopDown();
        foreach (var construction in Community.PlayerCommunity!.Constructions)
        {
            var outline = construction.Buildable.OutlinePolygon;
            if (!construction.AllowSideSnapping || !preview.IsOverlapping(outline)) continue;
            outline.GetClosestPointOnPolygon(out _, out var distance, pointer, float.MaxValue);
            if (distance < nearest) (closest, nearest) = (construction, distance);
        }
        return closest;
    }

    /// <summary>
    /// On the preview's edge, on the side of the neighbour that the preview is on; none beside one that stands askew.
    /// </summary>
    static Vector3? ReturnPointBeside(Construction neighbour, ConstructionPreview preview)
    {
        var (hook, size, center) = (preview.Hook!, neighbour.Buildable.Properties, neighbour.Transform.Position);
        var facing = Vector3.Dot(neighbour.Transform.Forward, hook.Forward);
        var standsAcross = facing.Approximately(0, AlignmentTolerance);
        if (!standsAcross && !MathF.Abs(facing).Approximately(1, AlignmentTolerance)) return null;

        var gridSize = BuildableSettings.Current.GridSize;
        var (along, across) = standsAcross ? (size.Width, size.Depth) : (size.Depth, size.Width);
        var side = Vector3.Dot(center - preview.Transform.Position, hook.Right) <= 0 ? 1 : -1;
        return center.Leveled() + (along * gridSize - EdgeMargin) * hook.Forward
            + side * (preview.Properties.Width + across * gridSize) * hook.Right;
    }
}
