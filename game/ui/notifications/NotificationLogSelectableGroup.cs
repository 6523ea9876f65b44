namespace WrackleGame;

public sealed class NotificationLogSelectableGroup : ListSelectableGroup<NotificationLogLine>;
