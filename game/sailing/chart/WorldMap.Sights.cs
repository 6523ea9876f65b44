namespace WrackleGame;

// Who zooms in on something near the town wants to see that. Anywhere else he zooms in on the town itself.
public sealed partial class WorldMap
{
    /// <summary>On the screen, from a patch's edge: a gamepad's stick doesn't aim as finely as a mouse.</summary>
    const float Leeway = 20;

    /// <summary>Answers who has zoomed in on what the town's view doesn't reach.</summary>
    [Authored] TermRef _tooFar;

    Vector2 _startPointer;

    /// <summary>Who only zooms out of the town and in again means nothing that happens to lie under the pointer.</summary>
    bool HasPointed => !WrackleInputManager.ZoomPosition.Near(_startPointer)
        || !_worldCameraController.RelativePosition.IsInRange(_startOffset, 1);

    /// <summary>
    /// The place of the landmark, boat or patch under the pointer; or of the town, when it was out of the player's sight before
    /// he opened the chart.
    /// </summary>
    Vector3? ReturnPointedSight()
    {
        var ray = _worldCameraController.Camera.ScreenToRay(WrackleInputManager.ZoomPosition);
        if (!HasPointed || !ray.HitsHeight(0, out var point)) return null;
        if (IsOnTown(point)) return IsTownInSight(CameraController.Instance!.Transform.Position) ? null : _townheart.Position;
        var sight = TryReturnRaycastLandmark(out var landmark, ray, point.Vector2TopDown(), HoverRadius)
            ? landmark.Spawner.WorldPosition
            : ReturnSmallSightNear(point);
        return sight?.Leveled();
    }

    /// <summary>What stays where it is on the screen while the player zooms; none before he has pointed anywhere.</summary>
    public Vector3? ReturnPointedPlace()
    {
        var ray = _worldCameraController.Camera.ScreenToRay(WrackleInputManager.ZoomPosition);
        if (!HasPointed || !ray.HitsHeight(0, out var point)) return null;
        return IsOnTown(point) ? _townheart.Position : ReturnPointedSight() ?? point;
    }

    bool IsOnTown(Vector3 point) => point.IsInRangeXZ(_townheart.Position, _townheart.PieceRadius);

    /// <summary>The boat's before that of the patch at which it works.</summary>
    Vector3? ReturnSmallSightNear(Vector3 point)
    {
        // Who is as near to the town's piece means that.
        var toTown = (point - _townheart.Position).Leveled().Length() - _townheart.PieceRadius;
        var leeway = MathF.Min(Leeway * _worldCameraController.UnitsPerPixelAt(point), toTown);
        var boat = _drifters.Values.MinBy(drifter => drifter.DistanceTo(point));
        if (boat.Exists() && boat.DistanceTo(point) <= leeway) return boat.Transform.Position;
        var patch = GetAllWrackle().MinBy(patch => patch.DistanceTo(point));
        return patch.Exists() && patch.DistanceTo(point) <= leeway ? patch.Spawner.WorldPosition : null;
    }

    public void CloseByZoom()
    {
        if (!IsOpen) return;
        var (sight, pointer) = (ReturnPointedSight(), WrackleInputManager.ZoomPosition);
        Close(closed: () =>
        {
            if (sight is not { } place) return;
            if (!place.IsInRangeXZ(World.TownheartWorldPosition, WorldManager.InteractableRadius))
            {
                TooltipPanel.DisplayErrorTooltip(this, pointer, _tooFar.Text, isPointedAt: false);
                return;
            }
            var view = CameraController.Instance!;
            view.Unlock();
            view.Get<CameraZoomController>()!.BringUnderPointer(Vector3.Transform(
                place - World.TownheartWorldPosition, Quaternion.Inverse(World.TownheartRotation)));
        });
    }
}
