/*
 * Finds the notification handler among the children, inactive ones included, and keeps it for
 * later calls.
 */
namespace WrackleGame;

public sealed partial class UIManager
{
    NotificationHandler? _notificationHandler;

    [OnlyAlive]
    public NotificationHandler? NotificationHandler =>
        _notificationHandler = _notificationHandler.OrNull() ?? GetInChildren<NotificationHandler>(includeInactive: true);
}
