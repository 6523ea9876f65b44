namespace WrackleGame;

/// <summary>A notice that stands in the log.</summary>
public sealed class NotificationData : IDisposable
{
    static readonly PerScene<List<NotificationData>> Live = new(() => []);

    NotificationData(NotificationProperties properties, INotificationObjectOfInterest? objectOfInterest, float timestamp) =>
        (Properties, ObjectOfInterest, Timestamp) = (properties, objectOfInterest, timestamp);

    /// <summary>Oldest first; a save keeps them.</summary>
    public static IReadOnlyList<NotificationData> Notifications => Live.Value;

    public NotificationProperties Properties { get; }

    public INotificationObjectOfInterest? ObjectOfInterest { get; }

    /// <summary>The play time at which it was raised.</summary>
    public float Timestamp { get; }

    /// <summary>What it says has ceased to be true: it goes as soon as the log is closed.</summary>
    public bool IsOutdated { get; set; }

    public static NotificationData Get(
        NotificationProperties notificationProperties, INotificationObjectOfInterest? objectOfInterest, float timestamp)
    {
        var notice = new NotificationData(notificationProperties, objectOfInterest, timestamp);
        Live.Value.Add(notice);
        return notice;
    }

    public void Dispose() => Live.Value.Remove(this);

    /// <summary>What the player reads.</summary>
    public override string ToString() =>
        ObjectOfInterest?.NotificationReplaceVariables(Properties.LocalizedDescription) ?? Properties.LocalizedDescription;
}
