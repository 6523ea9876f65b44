namespace WrackleGame;

/// <summary>The row of discs, one for each landmark in sight, the nearest first.</summary>
public sealed class LandmarkNotificationManager : UiElement
{
    [Authored] LandmarkNotification _notificationPrefab = null!;
    [Authored] CanvasGroup _group = null!;
    [Authored] LayoutElement _room = null!;

    readonly List<LandmarkNotification> _landmarkNotifications = [], _leaving = [];
    SteadyRow? _row;
    bool _wasChartOpen;

    public IReadOnlyList<LandmarkNotification> Notifications => _landmarkNotifications;

    protected override void OnCreated()
    {
        base.OnCreated();
        _row = GetInParents<SteadyRow>(includeInactive: true);
        GameEventDispatcher.AddListener(GameEventType.LandmarkNotificationInitialize, OnLandmarkAppeared);
        GameEventDispatcher.AddListener(GameEventType.LandmarkNotificationDestroy, OnLandmarkGone);
    }

    protected override void OnLateFrame()
    {
        // They tell of the place where the town lay when the chart was opened, until they have measured their distances anew.
        var isChartOpen = WorldMapManager.WorldMap is { IsActiveAndEnabled: true };
        var (wasShown, isShown) = (_group.CatchesPointer, !isChartOpen && !_wasChartOpen);
        _wasChartOpen = isChartOpen;
        if (isShown != wasShown)
            (_group.Alpha, _group.CatchesPointer, _room.IgnoresLayout) = (isShown ? 1 : 0, isShown, !isShown);
        // They stay where they are while the player points at them. While they were hidden, he didn't.
        if (wasShown && _row.OrNull()?.IsHeld is true) return;
        foreach (var disc in _leaving) disc.SceneObject.Destroy();
        _leaving.Clear();
        if (IsInOrder()) return;
        _landmarkNotifications.Sort((one, other) => one.Distance.CompareTo(other.Distance));
        foreach (var disc in _landmarkNotifications) disc.Transform.SetAsLastSibling();
    }

    bool IsInOrder()
    {
        for (var i = 1; i < _landmarkNotifications.Count; i++)
            if (_landmarkNotifications[i - 1].Distance > _landmarkNotifications[i].Distance) return false;
        return true;
    }

    void OnLandmarkAppeared(GameEvent? gameEvent)
    {
        if (gameEvent is not LandmarkNotificationEvent { LandmarkBehaviour: { } behaviour }) return;
        var disc = _notificationPrefab.Instantiate(Transform);
        disc.Initialize(behaviour);
        _landmarkNotifications.Add(disc);
    }

    void OnLandmarkGone(GameEvent? gameEvent)
    {
        var gone = (gameEvent as LandmarkNotificationEvent)?.LandmarkBehaviour;
        foreach (var disc in _landmarkNotifications.FindAll(disc => disc.LandmarkBehaviour == gone))
        {
            _landmarkNotifications.Remove(disc);
            disc.Leave();
            _leaving.Add(disc);
        }
    }
}
