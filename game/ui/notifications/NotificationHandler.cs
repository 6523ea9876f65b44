namespace WrackleGame;

/// <summary>Tells the player what happened: a sound, and a line in the log.</summary>
public sealed partial class NotificationHandler : Component
{
    [Authored] NotificationLog _log = null!;

    readonly HashSet<NotificationProperties> _notifiedNotifications = [];

    /// <summary>Nothing happens without a definition, or in a scene without UI.</summary>
    public static void AddNotification(NotificationProperties? properties, INotificationObjectOfInterest? objectOfInterest)
    {
        if (properties is null || GameManager.UIManager?.NotificationHandler is not { } handler) return;
        handler._notifiedNotifications.Add(properties);
        if (!properties.AudioOnly) handler._log.AddNotification(properties, objectOfInterest, NotificationLog.Now);
        AudioManager.Play(properties.Audio);
    }

    public static void AddNotification(
        NotificationProperties? properties, SceneObject? objectOfInterest, ObjectType objectOfInterestType) =>
        AddNotification(properties, new DefaultObjectOfInterest(objectOfInterest, objectOfInterestType));

    /// <summary>For news that has ceased to be true, and would send the player on a fool's errand.</summary>
    public static void WithdrawNotification(NotificationProperties? properties, INotificationObjectOfInterest objectOfInterest)
    {
        foreach (var notice in NotificationData.Notifications)
            if (notice.Properties == properties && objectOfInterest.IsMatch(notice.ObjectOfInterest)) notice.IsOutdated = true;
    }

    public static void OnDailyReportAvailable(int day) =>
        AddNotification(GameSettings.Instance?.UISettings.DailyReportAvailableNotification, new DayObjectOfInterest(day));

    /// <summary>Silently, with its saved age.</summary>
    public void RestoreNotification(
        NotificationProperties properties, INotificationObjectOfInterest? objectOfInterest, float timeStamp) =>
        _log.AddNotification(properties, objectOfInterest, timeStamp);

    public void Clear()
    {
        _notifiedNotifications.Clear();
        _log.Clear();
    }
}
