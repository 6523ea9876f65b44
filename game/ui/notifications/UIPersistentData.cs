namespace WrackleGame;

/// <summary>The log of notices, and what the player was shown once, in a save.</summary>
[Serializable]
public sealed class UIPersistentData(UIManager uiManager)
{
    public UINotificationPersistentData[]? Notifications = NotificationData.Notifications.Count == 0
        ? null
        : [.. NotificationData.Notifications.Select(notice => new UINotificationPersistentData(notice))];

    public UIFlags Flags = uiManager.Flags;

    /// <summary>The number of the day whose report waits to be read; 0 for none.</summary>
    public int UnreadReport = DailyReportUIInteractable.FindIn(uiManager).OrNull()?.UnreadDay + 1 ?? 0;

    /// <summary>The player hasn't seen the tech tree since a research ended.</summary>
    public bool HasNewResearch = ResearchAlert.FindIn(uiManager).OrNull()?.IsOn == true;

    /// <summary>While the architect plans: what "Revert" returns to.</summary>
    public byte[]? TownBeforePlan = UIManager.Mode == UIState.Architect ? PersistenceManager.SnapShot : null;

    /// <summary>When everything that a notice can point at is back.</summary>
    public void Restore(UIManager restored)
    {
        if (restored.NotificationHandler is { } handler)
            foreach (var notice in Notifications ?? []) notice.Restore(handler);
        restored.Flags = Flags;
        if (UnreadReport > 0) DailyReportUIInteractable.FindIn(restored).OrNull()?.UnreadDay = UnreadReport - 1;
        ResearchAlert.FindIn(restored).OrNull()?.IsOn = HasNewResearch;
        if (TownBeforePlan is { } town) FinalUpdate.RegisterPlayResumedOneShot(() => ArchitectBottomBar.GoOnPlanning(town));
    }
}
