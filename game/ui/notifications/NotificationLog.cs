namespace WrackleGame;

/// <summary>The notices of the last minutes. Their age is measured in play time.</summary>
public sealed partial class NotificationLog : UiElement
{
    [Authored] float _maximumNotificationExpirationTime = 300;
    /// <summary>
    /// Stands in a log that is opened without notices, for a gamepad gets from here to the signs above. It goes with the first
    /// notice, or when the log closes.
    /// </summary>
    [Authored] NotificationProperties _noNotices = null!;

    readonly List<NotificationData> _notifications = [];

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<NotificationData> Notifications => _notifications;

    /// <summary>The open log says that there are none.</summary>
    public bool IsEmpty => _notifications is [{ Properties: var only }] && only == _noNotices;

    public float MaximumNotificationExpirationTime => _maximumNotificationExpirationTime;

    internal static float Now => GameManager.TimeManager?.ReturnTotalTimePlayed() ?? 0;

    public bool AddNotification(NotificationProperties? properties, INotificationObjectOfInterest? objectOfInterest,
        float timestamp)
    {
        if (objectOfInterest is DayObjectOfInterest report && !IsNewReport(report.DayIndex)) return false;
        if (timestamp > Now)
        {
            Log.Error($"A notification with timestamp {timestamp}, which is larger than the current play time ({Now}), " +
                "is being added tot the notfication log.Clamping it to the current play time", this);
            timestamp = Now;
        }
        if (properties is null || IsNotificationExpired(timestamp, properties.Expiration, Now)) return false;
        if (IsEmpty) Clear();
        _notifications.Add(NotificationData.Get(properties, objectOfInterest, timestamp));
        _updateLines = true;
        SceneObject.SetActive(true);
        return true;
    }

    public void RemoveNotification(NotificationData notification)
    {
        if (!_notifications.Remove(notification)) return;
        notification.Dispose();
        _updateLines = true;
    }

    public void Clear()
    {
        while (_notifications.Count > 0) RemoveNotification(_notifications[^1]);
    }

    public bool IsNotificationExpired(float timeStamp, float expirationTime, float now)
    {
        var longest = _maximumNotificationExpirationTime;
        return (expirationTime > 0 ? Math.Min(expirationTime, longest) : longest) < now - timeStamp;
    }

    void RemoveExpired()
    {
        for (var i = _notifications.Count - 1; i >= 0; i--)
        {
            var notice = _notifications[i];
            if (notice.IsOutdated || IsNotificationExpired(notice.Timestamp, notice.Properties.Expiration, Now))
                RemoveNotification(notice);
        }
    }

    bool IsNewReport(int dayIndex)
    {
        if (dayIndex >= GameManager.TimeManager?.Days.Count)
        {
            Log.Error($"Trying to restore a daily report for a day that did not happen ({dayIndex + 1})!", this);
            return false;
        }
        if (!_notifications.Exists(notice => notice.ObjectOfInterest is DayObjectOfInterest day && day.DayIndex == dayIndex))
            return true;
        if (!LoadingScreen.IsLoading)
            Log.Error($"A duplicate notification is being added for daily report {dayIndex + 1}, this is a bug!", this);
        return false;
    }
}
