namespace WrackleGame;

/// <summary>
/// A landmark's disc. Its badge tells that it is new or being worked on, a tick that nothing is left to do there.
/// It is pale while the landmark lies beyond a boat's reach.
/// </summary>
public sealed class LandmarkNotification : UiElement
{
    public enum States { Idle = 0, Notification = 1, Working = 2 }

    const float CheckDuration = 0.5f, OutOfReachAlpha = 0.6f;
    const int DistanceStep = 10;

    [Authored] Image _icon = null!;
    [Authored] Button _button = null!;
    [Authored] TextTooltip _tooltip = null!;
    [Authored] SceneObject _notification = null!, _working = null!, _selectionHighlight = null!, _check = null!;
    [Authored] CanvasGroup _group = null!;
    /// <summary>The disc's tooltips, with %DISTANCE%.</summary>
    [Authored] TermRef _withinSwim, _withinBoat, _outOfReach, _done;

    bool _isInSwimmingReach;

    public LandmarkBehaviour LandmarkBehaviour { get; private set; } = null!;

    public States State { get; private set; }

    /// <summary>How far the landmark lies from the town, in whole steps of metres.</summary>
    public int Distance { get; private set; } = -1;

    public bool IsInReach { get; private set; }

    public void Initialize(LandmarkBehaviour landmarkBehaviour)
    {
        LandmarkBehaviour = landmarkBehaviour;
        _button.Clicked.Add(FocusCameraOnLandmark);
        _check.SetActive(landmarkBehaviour.ReturnIsCompleted());
        if (IsWorkedOn()) SetState(States.Working);
        else SetState(landmarkBehaviour.WasSelected ? States.Idle : States.Notification);
        foreach (var type in (GameEventType[])
            [
                GameEventType.LandmarkNotificationIdle, GameEventType.LandmarkNotificationUpdate,
                GameEventType.LandmarkNotificationWorking, GameEventType.LandmarkActionCompleted, GameEventType.LandmarkSelected,
            ])
            GameEventDispatcher.AddListener(type, OnLandmarkChanged);
    }

    protected override void OnFrame()
    {
        _selectionHighlight.SetActive(LandmarkBehaviour.IsSelected());
        if (LandmarkBehaviour.Landmark.OrNull() is not { } landmark) return;
        var way = (landmark.Transform.Position - Construction.TownheartPosition).Leveled().Length();
        var distance = (int)MathF.Ceiling(way / DistanceStep) * DistanceStep;
        var place = (distance, LandmarkBehaviour.IsInBoatRadius(), LandmarkBehaviour.IsInSwimmingRadius());
        if (place == (Distance, IsInReach, _isInSwimmingReach)) return;
        (Distance, IsInReach, _isInSwimmingReach) = place;
        _group.Alpha = IsInReach ? 1 : OutOfReachAlpha;
        ShowNews();
    }

    /// <summary>The disc's landmark is out of sight, and the disc waits for its end.</summary>
    public void Leave() => Enabled = _group.Interactable = _group.CatchesPointer = false;

    public void SetState(States state)
    {
        State = state;
        _working.SetActive(state == States.Working);
        ShowNews();
        if (!LandmarkBehaviour.ReturnIsCompleted() || _check.ActiveSelf) return;
        _check.SetActive(true);
        AudioManager.Play(LandmarkSettings.Instance.LandmarkCompletedSound);
        if (SceneObject.ActiveInHierarchy) PopUpCheck();
    }

    /// <summary>
    /// Selects the landmark and takes the camera there, or back to the town from one that lies too far away. Nothing while the
    /// view still flies to another.
    /// </summary>
    public void FocusCameraOnLandmark()
    {
        if (CameraController.Instance is { IsCentering: true } || LandmarkBehaviour.Landmark.OrNull() is not { } landmark) return;
        if (!LandmarkBehaviour.IsSelected())
        {
            Selector.DeselectAll();
            Selector.Select(landmark.SceneObject, ObjectType.Landmark, playSelectionSound: true);
        }
        if (IsInReach) CameraController.Instance?.CenterOnTransform(landmark.Transform, landmark.CameraZoomLevel);
        else CameraController.Instance?.CenterOnTownheart(usePreset: false);
    }

    void ShowNews()
    {
        ShowSign();
        var isDone = LandmarkBehaviour.ReturnIsCompleted();
        _notification.SetActive(State == States.Notification && IsInReach && !isDone);
        var reach = isDone ? _done
            : _isInSwimmingReach ? _withinSwim
            : IsInReach ? _withinBoat
            : _outOfReach;
        _tooltip.Text = $"<b>{LandmarkBehaviour.Name}</b>\n{reach.Text.Replace("%DISTANCE%", $"{Distance}")}";
    }

    // A lifebuoy would send the town on a long way for nobody.
    void ShowSign()
    {
        var sign = LandmarkBehaviour is ActionsBehaviour { IsDeserted: true, PresentFeature: { } feature }
            ? feature.Icon
            : LandmarkBehaviour.Landmark.OrNull()?.NotificationIcon;
        if (sign is not null) _icon.Sprite = sign;
    }

    bool IsWorkedOn() =>
        LandmarkBehaviour is ActionsBehaviour behaviour
        && behaviour.Actions.Exists(action => action.State == ILandmarkActionStates.Active);

    void OnLandmarkChanged(GameEvent? gameEvent)
    {
        if (gameEvent is not LandmarkNotificationEvent change || change.LandmarkBehaviour != LandmarkBehaviour) return;
        if (IsWorkedOn()) SetState(States.Working);
        else SetState(change.EventType == GameEventType.LandmarkNotificationUpdate ? States.Notification : States.Idle);
    }

    void PopUpCheck()
    {
        _check.Transform.LocalScale = Vector3.UnitZ;
        var growth = new TransformScaleTweener(_check.Transform, 1, is2D: true);
        StartRoutine(Tweener.TweenRoutine(CheckDuration, Easing.BounceOut, useUnscaledTime: true, growth));
    }
}
