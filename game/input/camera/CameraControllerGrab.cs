namespace WrackleGame;

/// <summary>Drags the water: the point that was grabbed stays under the pointer, or between two fingers.</summary>
public sealed class CameraControllerGrab(Camera camera, int activateActionId = CtlmapConsts.Action.Grab,
    params int[] cancelActionIds)
    : IUpdateManagerLateUpdateTarget
{
    Vector3? _grabbedPosition;
    bool _isGrabbing;

    /// <summary>Beyond it the view is so flat that a pixel is a mile.</summary>
    public float Reach { get; init; } = 500;

    /// <summary>How far to move the camera in this frame.</summary>
    public Vector3 GetMovement()
    {
        if (WrackleInputManager.GetButtonDown(activateActionId)) Start();
        else if (WrackleInputManager.GetButtonUp(activateActionId) || IsBrokenOff()) Stop();
        else if (!WrackleInputManager.GetButton(activateActionId)) Stop();
        else if (_isGrabbing && _grabbedPosition is { } grabbed && TryGetGrabPosition(out var now)) return grabbed - now;
        return WrackleTouchInput.PinchedFrom is { } before && TryFindWater(before, out var from)
            && TryFindWater(WrackleInputManager.ZoomPosition, out var to) ? from - to : Vector3.Zero;
    }

    /// <summary>The point of the water under the pointer; none above the horizon.</summary>
    public bool TryGetGrabPosition(out Vector3 position) => TryFindWater(WrackleInputManager.MousePosition, out position);

    /// <summary>The point that the player presses twice.</summary>
    public bool TryGetFocusPosition(out Vector3 position) =>
        TryGetGrabPosition(out position) && WrackleInputManager.GetButtonDoublePressUp(activateActionId);

    // After the camera has moved: what lies under the pointer then is what the hand holds.
    void IUpdateManagerLateUpdateTarget.UpdateManager_LateUpdate() =>
        _grabbedPosition = TryGetGrabPosition(out var position) ? position : null;

    // Not by the button that drags: the player may have chosen that one.
    bool IsBrokenOff() => WrackleInputManager.GetAnyButton(cancelActionIds)
        && !Array.Exists(cancelActionIds, id => WrackleInputManager.IsOneButton(id, activateActionId));

    bool TryFindWater(Vector2 point, out Vector3 position) =>
        camera.ScreenToRay(point).HitsHeight(0, out position)
        && Vector3.Distance(position, camera.Transform.Position) < Reach;

    void Start()
    {
        if (_isGrabbing) return;
        _isGrabbing = true;
        _grabbedPosition = null;
        GameManager.UpdateManager?.RegisterLateUpdateTarget(this);
    }

    void Stop()
    {
        if (!_isGrabbing) return;
        _isGrabbing = false;
        GameManager.UpdateManager?.UnregisterLateUpdateTarget(this);
    }
}
