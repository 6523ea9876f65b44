namespace WrackleGame;

/// <summary>The notices that the game raises by itself. One that content leaves out is not raised.</summary>
public sealed partial class UISettings
{
    [Authored] public NotificationProperties? DrifterJoinedNotification;
    [Authored] public NotificationProperties? SeagullJoinedNotification;
    [Authored] public NotificationProperties? SeagullLeftNotification;
    [Authored] public NotificationProperties? ResearchFinishedNotification;
    [Authored] public NotificationProperties? BoatAbandonedNotification;
    [Authored] public NotificationProperties? BackAtTheEdgeNotification;
    [Authored] public NotificationProperties? BuildableFinishedNotification;
    [Authored] public NotificationProperties? SalvageMarkerFinishedNotification;
    [Authored] public NotificationProperties? FishingMarkerFinishedNotification;
    [Authored] public NotificationProperties? MarkerLeftBehindNotification;
    [Authored] public NotificationProperties? ResearchUnlockedNotification;
    [Authored] public NotificationProperties? SalvageRadiusIncreasedNotification;
    [Authored] public NotificationProperties? DailyReportAvailableNotification;
    [Authored] public NotificationProperties? LevelUpNotification;
    [Authored] public NotificationProperties? UnlockableRecipeNotification;
    [Authored] public NotificationProperties? QuestFallingBehindNotification;
    [Authored] public NotificationProperties? QuestFailedNotification;
}
