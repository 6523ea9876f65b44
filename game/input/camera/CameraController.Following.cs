namespace WrackleGame;

/// <summary>Following something, and gliding back to the town's heart.</summary>
public sealed partial class CameraController
{
    const float Grounded = 0.01f;

    [Authored] TransformPositionTweener? _centerOnTownheartTween;
    /// <summary>Nobody is led nearer than this: a roof would fill the picture.</summary>
    [Authored] float _nearestZoomLevel = 0.1f;

    Transform? _lockedTransform;
    Routine? _centerOnTownheartRoutine;
    bool _isGrounding;

    bool IsGlidingToTownheart => _centerOnTownheartRoutine is { IsDone: false };

    /// <summary>In pixels, from the right.</summary>
    static float CoveredByDock =>
        GameManager.UIManager?.OpenPanels.Find(static open => open.Name == "Dock").OrNull() is { } dock
            ? MathF.Max(0, Screen.Size.X - dock.RectTransform.ScreenRect.X)
            : 0;

    public void Lock(SceneObject lockObject, float zoomLevel) => Lock(lockObject.Transform, zoomLevel);

    /// <summary>Follows it until the player moves the view or chooses something else.</summary>
    public void Lock(Transform target, float zoomLevel)
    {
        if (_isCinematicLocked) return;
        SetZoom(MathF.Max(zoomLevel, _nearestZoomLevel), overwriteDesiredZoom: true);
        StopCoasting();
        (_lockedTransform, _isGrounding) = (target, false);
        FollowLockedObject();
    }

    public void Unlock()
    {
        if (!_isCinematicLocked) (_lockedTransform, _isGrounding) = (null, true);
    }

    /// <summary>Only if the camera follows that object, as when a drifter dies.</summary>
    public void Unlock(SceneObject unlockObject)
    {
        if (_lockedTransform != unlockObject.Transform) return;
        if (_isCinematicLocked) UnlockCinematicLock(centerOnTransform: true);
        else Unlock();
    }

    public void CenterOnTownheart(bool usePreset)
    {
        if (_isCinematicLocked) return;
        Unlock();
        if (usePreset) LoadPreset(overridePosition: true);
        else if (!IsGlidingToTownheart) GlideToTownheart();
        CameraGameEvent.DispatchReset();
    }

    /// <summary>For the button on a touch screen.</summary>
    public void RecenterMobileView()
    {
        if (_isCinematicLocked || WorldMapManager.CenterOnTownheart()) return;
        LoadPreset(overridePosition: false);
        CenterOnTownheart(usePreset: false);
    }

    void GlideToTownheart()
    {
        if (_centerOnTownheartTween is not { } tween) return;
        tween.Initialize(Construction.TownheartPosition);
        _centerOnTownheartRoutine = Tweener.StartTween(tween.Duration, tween.Easing, true, tween);
    }

    /// <summary>The key follows what is selected; any move of the player's own ends it.</summary>
    void LockControls(Vector2 move)
    {
        if (Selector.Selection?.ObjectToSelect.OrNull() is { } selected
            && WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Lock_Camera))
            Lock(selected, zoomLevel: 0);
        else if (!move.Near(Vector2.Zero)) Unlock();
    }

    void OnSelectionUpdated()
    {
        if (_lockedTransform is { } followed && Selector.Selection?.Transform.IsChildOf(followed) == false) Unlock();
    }

    /// <summary>The dock covers the right of the picture: what is followed stands in the middle of the rest.</summary>
    void FollowLockedObject()
    {
        if (_lockedTransform is not { } target) return;
        if (!target.Exists())
        {
            Unlock();
            return;
        }
        var place = target.Position - _swivel.LocalPosition;
        var distance = Vector3.Distance(Seat.Position, _swivel.Position);
        var metresPerPixel = 2 * distance * MathF.Tan(_camera!.FieldOfView / 2 * Angles.ToRadians) / _camera.PixelSize.Y;
        Transform.Position = place with { Y = MathF.Max(0, place.Y) } + Transform.Right * (CoveredByDock / 2 * metresPerPixel);
    }

    /// <summary>Back down to the water after following something high up, at the pace of the game.</summary>
    void Ground()
    {
        if (!_isGrounding) return;
        var height = Transform.Position.Y;
        _isGrounding = MathF.Abs(height) > Grounded;
        Transform.Position = Transform.Position with { Y = _isGrounding ? height * (1 - Clock.Delta.Clamp01()) : 0 };
    }
}
