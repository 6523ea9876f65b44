namespace WrackleGame;

/// <summary>The notices that the handler raises by itself, and its memory in a save.</summary>
public sealed partial class NotificationHandler
{
    /// <summary>Which kinds of notice the player has had.</summary>
    [Serializable]
    public sealed class PersistentData(NotificationHandler handler)
    {
        readonly List<int>? _notifiedNotificationsIDs = PersistenceManager.ReturnPropertiesIndexList(
            handler._notifiedNotifications);

        public void Restore(NotificationHandler restored)
        {
            if (_notifiedNotificationsIDs.IsNullOrEmpty()) return;
            restored._notifiedNotifications.Clear();
            foreach (var index in _notifiedNotificationsIDs)
                if (PersistenceManager.TryReturnPropertiesReference<NotificationProperties>(index, out var kind))
                    restored._notifiedNotifications.Add(kind);
        }
    }

    static UISettings Settings => GameSettings.Instance!.UISettings;

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.ResearchStationBuilt, AddResearchStationNotification);
        GameEventDispatcher.AddListener(GameEventType.BuildPhaseUpdated, WithdrawResearchStationNotification);
        GameEventDispatcher.AddListener(GameEventType.BuildableBuilt, AddSalvageRadiusIncreasedNotification);
        GameEventDispatcher.AddListener(GameEventType.MarkerDestroyed, AddMarkerFinishedNotification);
        GameEventDispatcher.AddListener(GameEventType.LandmarkActionCompleted, AddLandmarkNotification);
        if (Settings.ResearchUnlockedNotification is { } oncePerSession) _notifiedNotifications.Remove(oncePerSession);
    }

    public bool WasNotified(NotificationProperties? properties) =>
        properties is not null && _notifiedNotifications.Contains(properties);

    void AddLandmarkNotification(GameEvent? gameEvent)
    {
        if (gameEvent is not LandmarkNotificationEvent { LandmarkAction: { } action, LandmarkBehaviour: { } landmark }) return;
        // Nothing is left to take, but there is still somebody to fetch.
        if (action is LandmarkActionSalvage && landmark is ActionsBehaviour { IsSomebodyWaiting: true }) return;
        AddNotification(action.CompletedNotification, new LandmarkObjectOfInterest(landmark));
    }

    void AddResearchStationNotification(GameEvent? gameEvent)
    {
        if (WasNotified(Settings.ResearchUnlockedNotification) || !Construction.Townheart.Exists()) return;
        // After a load another one is no news: the town has researched for days.
        var stations = Community.PlayerCommunity?.Research.ResearchStations ?? [];
        if (stations.Count(static station => station.Buildable.BuildPhase == BuildPhase.Finished) > 1) return;
        AddNotification(Settings.ResearchUnlockedNotification, ReturnResearchTarget());
    }

    void WithdrawResearchStationNotification(GameEvent? gameEvent)
    {
        if (!LoadingScreen.IsLoading && Community.PlayerCommunity?.Research.HasBuiltResearchStation() == false)
            WithdrawNotification(Settings.ResearchUnlockedNotification, ReturnResearchTarget());
    }

    // A click opens the tech tree wherever the notice points, and the heart outlasts every station.
    static DefaultObjectOfInterest ReturnResearchTarget() =>
        new(Construction.Townheart.OrNull()?.SceneObject, ObjectType.Research);

    void AddMarkerFinishedNotification(GameEvent? gameEvent)
    {
        if (gameEvent is not MarkerEvent { Marker: { } marker }) return;
        if (marker.IsLeftBehind)
        {
            // One tells of all that were out.
            var notice = Settings.MarkerLeftBehindNotification;
            if (!_log.Notifications.Any(known => known.Properties == notice)) AddNotification(notice, null);
            return;
        }
        if (marker.ManuallyRemoved) return;
        var hasFished = marker.MarkerCursorProperties.AllowedItemTags.HasFlag(Item.Tags.FishMarker);
        AddNotification(hasFished ? Settings.FishingMarkerFinishedNotification : Settings.SalvageMarkerFinishedNotification,
            marker.SceneObject, ObjectType.Marker);
    }

    void AddSalvageRadiusIncreasedNotification(GameEvent? gameEvent)
    {
        if (gameEvent is not BuildableEvent { BuildableProperties.RequiresMooringPoint: true } || LoadingScreen.IsLoading) return;
        if (Community.PlayerCommunity?.ReturnAllBoats(returnOnlyFinished: true) is [var firstBoat])
            AddNotification(Settings.SalvageRadiusIncreasedNotification, firstBoat.SceneObject, ObjectType.None);
    }
}
