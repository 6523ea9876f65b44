namespace WrackleGame;

/// <summary>Following something, and gliding back to the town's heart.</summary>
public sealed partial class CameraController
{
    const float Grounded = 0.01f;

    [Authored] TransformPositionTweener? _centerOnTownheartTween;
    /// <summary>The nearest views over the roofs, from above and from aslant; at level 0 one often fills the picture.</summary>
    [Authored] float _nearestZoomFromAbove = 0.04f, _nearestZoomFromAslant = 0.1f;

    Transform? _lockedTransform;
    Routine? _centerOnTownheartRoutine;
    float? _tiltBeforeFollowing;
    bool _isGrounding, _isFollowAsked;

    bool IsGlidingToTownheart => _centerOnTownheartRoutine is { IsDone: false };

    public Vector3? FollowedPlace => _lockedTransform.OrNull()?.Position;

    public void Lock(SceneObject lockObject, float zoomLevel) => Lock(lockObject.Transform, zoomLevel);

    public void Lock(Transform target, float zoomLevel)
    {
        if (_isCinematicLocked) return;
        zoomLevel = MathF.Max(zoomLevel, NearestZoomTo(target.SceneObject));
        FlyOff(() => SetZoom(zoomLevel, overwriteDesiredZoom: true));
        TiltToFollow(target);
        (_lockedTransform, _isFollowAsked) = (target, false);
        _visitedPlace = null;
        _aside = WantedAside;
        _isGrounding = false;
        StopCoasting();
    }

    public void Unlock()
    {
        if (_isCinematicLocked) return;
        TiltToFollow(null);
        _lockedTransform = null;
        _visitedPlace = null;
        StayHere();
        _isGrounding = true;
    }

    /// <summary>The player has asked for it: until he moves the view himself, whatever he closes.</summary>
    public void Follow(SceneObject target)
    {
        Lock(target, 0);
        _isFollowAsked = true;
    }

    /// <summary>Whoever was only shown a drifter, a gull or a boat, and has closed the panel, isn't led on after them.</summary>
    public void StopFollowing(SceneObject actor)
    {
        if (_lockedTransform == actor.Transform && !_isFollowAsked) Unlock();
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
        LetGo();
        if (usePreset) LoadPreset(overridePosition: true);
        else if (!IsGlidingToTownheart && !IsCentering) FlyHome();
        CameraGameEvent.DispatchReset();
    }

    /// <summary>For the button on a touch screen.</summary>
    public void RecenterMobileView()
    {
        if (_isCinematicLocked || WorldMapManager.CenterOnTownheart()) return;
        LoadPreset(overridePosition: false);
        CenterOnTownheart(usePreset: false);
    }

    /// <summary>Nothing is built round a castaway or a buoy.</summary>
    float NearestZoomTo(SceneObject target)
    {
        if (target.TryGet<ActorBehaviour>(out var actor)) return actor.IsInPlayerCommunity() ? _nearestZoomFromAbove : 0;
        return target.GetInParents<Buildable>().Exists() ? _nearestZoomFromAslant : 0;
    }

    /// <summary>For a view from aslant that the player hasn't chosen: nearer by, a roof could fill it.</summary>
    public void BackOffFromRoofs() =>
        _zoomController.DesiredZoomLevel = MathF.Max(DesiredZoomLevel, _nearestZoomFromAslant);

    /// <summary>Who walks through the streets is followed from above, or walls would hide him half of the time.</summary>
    void TiltToFollow(Transform? target)
    {
        var steepest = _intervalVerticalAngleLimits.Maximum;
        if (target.Exists() && target.SceneObject.Get<ActorBehaviour>().Exists())
        {
            _tiltBeforeFollowing ??= _desiredVerticalAngle;
            SetCameraVerticalRotation(steepest, _verticalRotationIntervalSmoothness);
            return;
        }
        // The player may have tilted the view himself meanwhile.
        if (_tiltBeforeFollowing is { } tilt && _desiredVerticalAngle == steepest)
        {
            SetCameraVerticalRotation(tilt, _verticalRotationIntervalSmoothness);
            FlyOff(BackOffFromRoofs);
        }
        _tiltBeforeFollowing = null;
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
        if (_isCinematicLocked) return;
        if (Selector.Selection is { } selected && selected.ObjectToSelect.Exists()
            && WrackleInputManager.GetButtonDown(CtlmapConsts.Action.Lock_Camera))
            Follow(selected.ObjectToSelect);
        else if (!move.X.Near(0) || !move.Y.Near(0) || _visitedPlace is { } && _zoomController.IsPlayerZooming) LetGo();
    }

    /// <summary>The view stays where it is now, whoever walks on and whatever panel it has made room for.</summary>
    public void LetGo()
    {
        StayHere();
        if (_lockedTransform is { } || _visitedPlace is { }) Unlock();
    }

    void FollowLockedObject()
    {
        if (_visitedPlace is { } visited) StandAside(visited with { Y = Transform.Position.Y });
        if (_lockedTransform is not { })
        {
            if (_visitedPlace is null) UncoverSelected();
            return;
        }
        if (!_lockedTransform.Exists())
        {
            Unlock();
            return;
        }
        var place = _lockedTransform.Position - _swivel.LocalPosition;
        StandAside(place with { Y = MathF.Max(0, place.Y) });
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
