namespace WrackleGame;

/// <summary>Tells the player what happened.</summary>
public static class NotificationHandler
{
    public static void OnDailyReportAvailable(int day) { }
}
