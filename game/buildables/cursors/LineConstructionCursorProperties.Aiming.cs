namespace WrackleGame;

// From the pointer to the line: its length and angle are held within limits, and its end catches on what stands in the way.
public partial class LineConstructionCursorProperties
{
    /// <summary>Keeps the length between the limits, on the grid when asked.</summary>
    public static Vector2 ReturnLengthConstrainedPosition(int minLength, int maxLength, Vector2 start, Vector2 end, int? gridSize)
    {
        var length = Vector2.Distance(start, end);
        if (gridSize is { } step) length = step * (int)(length / step);
        return start + (end - start).Direction() * Math.Clamp(length, minLength, maxLength);
    }

    /// <summary>Snaps a nearly straight line straight, and stops one that turns too far; the length stays.</summary>
    public Vector2 ReturnAngleConstrainedPosition(Vector2 start, Vector2 end, Vector2 forward, Vector2 right)
    {
        var direction = (end - start).Direction();
        var angle = Angles.Between(forward, direction);
        if (angle > _angleLimit.Maximum)
        {
            var side = Vector2.Dot(right, direction) > 0 ? right : -right;
            direction = Numbers.Lerp(forward, side, _angleLimit.Maximum / 90).Direction();
        }
        else if (angle < _angleLimit.Minimum) direction = forward;
        return start + direction * Vector2.Distance(start, end);
    }

    /// <summary>Sets both ends of the line for the pointer's place.</summary>
    void Aim(bool gridSnapping)
    {
        var pointer = CursorManager.BuildingPosition.Vector2TopDown();
        var start = _startWaypointPreview!.Hookable!;
        var origin = start.RotateAroundHook ? start.Transform.Position.Vector2TopDown() : _startPosition;
        if (start.RotateAroundHook) UpdateStartHook(start, origin, pointer);

        var end = _endWaypointPreview!;
        UpdateEndWaypoint(origin, pointer, gridSnapping);
        var endPoint = end.IsHooked ? end.Transform.Position + end.Hook!.Forward * _hookDistance : end.Transform.Position;
        var direction = (endPoint.Vector2TopDown() - origin).Direction();
        if (start.RotateAroundHook) _startPosition = origin + direction * start.RotateRadius;
        _endPosition = endPoint.Vector2TopDown() - (end.IsHooked ? Vector2.Zero : direction * _waypointSize);
    }

    /// <summary>A line can leave a pontoon all round: it is measured from the side that faces the pointer.</summary>
    void UpdateStartHook(Hookable hookable, Vector2 center, Vector2 pointer)
    {
        if (!hookable.Buildable.OutlinePolygon.ReturnIsLineIntersecting(center, pointer, out var crossing)) return;
        if (!hookable.TryToHookPoint(crossing.Vector3TopDown(0), float.MaxValue, out var hook)) return;
        _startWaypointPreview!.SetHook(hookable, hook);
        BuildingGrid.SetPlacement(hook.Edge.Center, hook);
    }

    void UpdateEndWaypoint(Vector2 origin, Vector2 pointer, bool gridSnapping)
    {
        var (start, end) = (_startWaypointPreview!, _endWaypointPreview!);
        var (forward, right) = (-start.Hook!.Forward.Vector2TopDown(), start.Hook.Right.Vector2TopDown());
        // With the pointer still on the start there is no direction yet.
        if (pointer.IsInRange(origin, _waypointSize)) pointer = origin + forward;

        var radius = start.Hookable!.RotateAroundHook ? (int)start.Hookable.RotateRadius : 0;
        var gridSize = gridSnapping ? BuildableSettings.Current.GridSize : (int?)null;
        var target = ReturnLengthConstrainedPosition(MinimumLength + radius, MaximumLength + radius, origin, pointer, gridSize);
        target = ReturnAngleConstrainedPosition(origin, target, forward, right);
        // What touches the start, as the next deck along the edge does, doesn't end the line.
        if (Hookable.TryReturnClosestIntersection(out var crossing, origin, target, start.Hookable)
            && !crossing.IsInRange(origin, ShortestSegment))
            target = crossing;

        var wasHooked = end.IsHooked;
        var position = HookEnd(target, forward, gridSnapping) ?? (target - (target - origin).Direction() * _waypointSize);
        end.Transform.Position = WorldManager.WaterAdjustedPosition(position);
        if (end.IsHooked && !wasHooked) AudioManager.PlayOneShot(_hookEvent, end.Transform);
        if (end.IsHooked) end.Disable();
        else end.Enable();
    }

    /// <summary>
    /// A pontoon's side is no wider than the walkway: off its middle, half of it would hang over the water.
    /// </summary>
    protected override Vector3 ReturnHookPoint(Hookable hookable, Hookable.Hook hook, Vector3 pointOnEdge) =>
        hookable.RotateAroundHook ? hook.Edge.Center : pointOnEdge;

    /// <summary>Hooks the end preview to an edge near the target, and gives its place there.</summary>
    Vector2? HookEnd(Vector2 target, Vector2 lineDirection, bool gridSnapping)
    {
        var point = target.Vector3TopDown(0);
        Hookable.TryHook(out var hook, out var hookable, _hookSnapDistance, point, _startWaypointPreview!.Hookable,
            construction: false, lineDirection.Vector3TopDown(0), _segments[0].Width);
        _endWaypointPreview!.SetHook(hookable, hook);
        if (hook is null) return null;
        var onEdge = ReturnHookPoint(hookable!, hook, hook.ReturnPosition(point, gridSnapping, out _));
        return hook.ReturnHookedPosition(onEdge, _hookDistance).Vector2TopDown();
    }
}
