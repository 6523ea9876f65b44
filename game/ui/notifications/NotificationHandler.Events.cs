/*
 * Raises notices in answer to game events and carries the kinds already notified through a save.
 * OnStarted registers one listener for each event; a listener checks what the event carries, picks
 * a kind from the settings or the event itself, and hands it to AddNotification. WasNotified reads
 * the same set of kinds that PersistentData copies out and Restore fills again.
 */
namespace WrackleGame;

/// <summary>The notices that the handler raises by itself, and its memory in a save.</summary>
public sealed partial class NotificationHandler
{
    /// <summary>Which kinds of notice the player has had.</summary>
    [Serializable]
    public sealed class PersistentData(NotificationHandler handler)
    {
        /// <summary>
        /// Taken once, on construction: a kind notified after that is not in this copy.
        /// </summary>
        readonly List<int>? _notifiedNotificationsIDs = PersistenceManager.ReturnPropertiesIndexList(
            handler._notifiedNotifications);

        public void Restore(NotificationHandler restored)
        {
            // With no indexes the handler keeps the set it has; it is not emptied.
            if (_notifiedNotificationsIDs.IsNullOrEmpty()) return;
            restored._notifiedNotifications.Clear();
            // An index that finds no properties is skipped, so that kind counts as not yet
            // notified.
            foreach (var index in _notifiedNotificationsIDs)
                if (PersistenceManager.TryReturnPropertiesReference<NotificationProperties>(index, out var kind))
                    restored._notifiedNotifications.Add(kind);
        }
    }

    static UISettings Settings => GameSettings.Instance!.UISettings;

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.ResearchStationBuilt, AddResearchStationNotification);
        GameEventDispatcher.AddListener(GameEventType.BuildableBuilt, AddSalvageRadiusIncreasedNotification);
        GameEventDispatcher.AddListener(GameEventType.MarkerDestroyed, AddMarkerFinishedNotification);
        GameEventDispatcher.AddListener(GameEventType.LandmarkActionCompleted, AddLandmarkNotification);
    }

    public bool WasNotified(NotificationProperties? properties) =>
        properties is not null && _notifiedNotifications.Contains(properties);

    void AddLandmarkNotification(GameEvent? gameEvent)
    {
        if (gameEvent is LandmarkNotificationEvent { LandmarkAction: { } action, LandmarkBehaviour: { } landmark })
            AddNotification(action.CompletedNotification, new LandmarkObjectOfInterest(landmark));
    }

    // Only the first is news. A click opens the tech tree, and the heart outlasts every station.
    void AddResearchStationNotification(GameEvent? gameEvent)
    {
        if (!WasNotified(Settings.ResearchUnlockedNotification) && Construction.Townheart.OrNull() is { } heart)
            AddNotification(Settings.ResearchUnlockedNotification, heart.SceneObject, ObjectType.Research);
    }

    void AddMarkerFinishedNotification(GameEvent? gameEvent)
    {
        if (gameEvent is not MarkerEvent { Marker: { } marker }) return;
        if (marker.IsLeftBehind)
        {
            // One tells of all that were out.
            var notice = Settings.MarkerLeftBehindNotification;
            // Looks in the log, not in WasNotified: once the notice has left the log, the next
            // marker left behind raises it again.
            if (!_log.Notifications.Any(known => known.Properties == notice)) AddNotification(notice, null);
            return;
        }
        // Tested after IsLeftBehind, so a marker with both flags still gives the notice above.
        if (marker.ManuallyRemoved) return;
        var hasFished = marker.MarkerCursorProperties.AllowedItemTags.HasFlag(Item.Tags.FishMarker);
        AddNotification(hasFished ? Settings.FishingMarkerFinishedNotification : Settings.SalvageMarkerFinishedNotification,
            marker.SceneObject, ObjectType.Marker);
    }

    void AddSalvageRadiusIncreasedNotification(GameEvent? gameEvent)
    {
        if (gameEvent is not BuildableEvent { BuildableProperties.RequiresMooringPoint: true } || LoadingScreen.IsLoading) return;
        // The pattern fits a list of exactly one: the first finished boat gives a notice, while
        // none, two or a missing community give nothing.
        if (Community.PlayerCommunity?.ReturnAllBoats(returnOnlyFinished: true) is [var firstBoat])
            AddNotification(Settings.SalvageRadiusIncreasedNotification, firstBoat.SceneObject, ObjectType.None);
    }
}
