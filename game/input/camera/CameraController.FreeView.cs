namespace WrackleGame;

/// <summary>
/// The dock covers the right of the picture. What the camera flies to or follows stands in the middle of the rest, and what is
/// selected under its own panel is brought out from there.
/// </summary>
public sealed partial class CameraController
{
    const float AsideEase = 7, PixelsBesideDock = 60;

    /// <summary>Where the last flight went, until the player moves the view.</summary>
    Vector3? _visitedPlace;
    /// <summary>In pixels, how far to the left of the picture's middle its target stands.</summary>
    float _aside;
    /// <summary>How far the rig still has to go over the water.</summary>
    Vector2 _sidestep;
    /// <summary>Where it stood before the dock made it step aside, and goes back to when that closes.</summary>
    Vector3? _placeBefore;
    SelectionLink? _lastSelected;

    static RectTransform? OpenDock => GameManager.UIManager?.OpenPanels
        .Find(open => open is { State: PanelContainerState.Open, IsActiveAndEnabled: true } && open.Get<DockFoot>().Exists())
        .OrNull()?.OpenPanel!.RectTransform;

    static float WantedAside => OpenDock is { } dock ? MathF.Max(0, Screen.Size.X - dock.ScreenRect.X) / 2 : 0;

    /// <summary>From the target to where the rig stands for it.</summary>
    Vector3 WayAside => Transform.Right * (_aside * MetresOfPixel(Vector3.Distance(Seat.Position, _swivel.Position)));

    float MetresOfPixel(float distance) =>
        2 * distance * MathF.Tan(_camera!.FieldOfView / 2 * Angles.ToRadians) / _camera.PixelSize.Y;

    void StandAside(Vector3 target)
    {
        _aside = Ease(new(_aside, 0), new(WantedAside, 0), AsideEase).X;
        Transform.Position = target + WayAside;
    }

    void UncoverSelected()
    {
        // Then this is the view that the player wants.
        if (_zoomController.IsPlayerZooming) _placeBefore = null;
        var selected = Selector.Selection;
        if (!selected.Exists())
        {
            _lastSelected = null;
            if (!OpenDock.Exists()) StepBack();
        }
        else if (selected != _lastSelected && OpenDock is { } dock)
        {
            _lastSelected = selected;
            var place = _camera!.WorldToScreen(selected.Transform.Position);
            var covered = dock.ScreenRect.Grow(PixelsBesideDock);
            if (place.Z > 0 && covered.Contains(new(place.X, place.Y)))
            {
                _placeBefore ??= Transform.Position + _sidestep.Vector3TopDown(0);
                _sidestep = Transform.Right.Vector2TopDown() * ((place.X - covered.X) * MetresOfPixel(place.Z));
            }
        }
        if (_sidestep.Near(default)) return;
        var left = Ease(_sidestep, default, AsideEase);
        Transform.Position += (_sidestep - left).Vector3TopDown(0);
        _sidestep = left;
    }

    void StepBack()
    {
        if (_placeBefore is not { } before) return;
        (_sidestep, _placeBefore) = ((before - Transform.Position).Vector2TopDown(), null);
    }

    void StayHere() => (_sidestep, _placeBefore) = (default, null);
}
