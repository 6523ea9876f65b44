namespace WrackleGame;

/// <summary>The log of notices, and what the player was shown once, in a save.</summary>
[Serializable]
public sealed class UIPersistentData(UIManager uiManager)
{
    public UINotificationPersistentData[]? Notifications = NotificationData.Notifications.Count == 0
        ? null
        : [.. NotificationData.Notifications.Select(notice => new UINotificationPersistentData(notice))];

    public UIFlags Flags = uiManager.Flags;

    /// <summary>While the architect plans: what "Revert" returns to.</summary>
    public byte[]? TownBeforePlan = UIManager.Mode == UIState.Architect ? PersistenceManager.SnapShot : null;

    /// <summary>When everything that a notice can point at is back.</summary>
    public void Restore(UIManager restored)
    {
        if (restored.NotificationHandler is { } handler)
            foreach (var notice in Notifications ?? []) notice.Restore(handler);
        restored.Flags = Flags;
        if (TownBeforePlan is { } town) FinalUpdate.RegisterPlayResumedOneShot(() => ArchitectBottomBar.GoOnPlanning(town));
    }
}
