namespace WrackleGame;

/// <summary>The town sails after the pointer for as long as the button is held.</summary>
public sealed class MouseMovementCursorProperties : CursorProperties
{
    public enum Gear { Neutral = 0, Forward = 1, Reverse = 2, ForwardReverse = 3 }

    /// <summary>A shorter press is a click.</summary>
    const float HoldTime = 0.15f;

    /// <summary>To a pointer farther astern the town backs up.</summary>
    [Authored] float _forwardAngle = 120;

    Gear _gear;

    public override void Activate() => (_gear, Cursor) = (Gear.Neutral, CursorState.Move);

    public override void UpdateCursor(CursorManager cursor)
    {
        var map = WorldMapManager.WorldMap!;
        if (!map.WorldCameraController.TryReturnPointerPosition(out var point, out var ray)) return;
        if (Interact.GetButtonDown() && !WrackleInputManager.IsPointerOverUI)
        {
            var angle = Angles.Between(point - map.Townheart.Position, map.Townheart.Transform.Forward);
            _gear = angle <= _forwardAngle ? Gear.Forward : Gear.Reverse;
        }
        if (_gear != Gear.Neutral && Interact.GetButtonTimedPress(HoldTime))
            map.SetMouseMovementTarget(point, _gear == Gear.Forward && Cancel.GetButton() ? Gear.ForwardReverse : _gear);
        if (Interact.GetButton()) return;
        map.ClearMouseMovementTarget();
        _gear = Gear.Neutral;
        Cursor = map.TryReturnRaycastLandmark(out _, ray, point.Vector2TopDown(), GameplaySettings.ReturnConstructionRadius())
            ? CursorState.OverLandmark
            : CursorState.Move;
    }

    public override bool TryToDeactivate(CursorManager cursor) => false;

    public override void DeactivateImmediately() { }
}
