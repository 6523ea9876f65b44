namespace WrackleGame;

/// <summary>What a gamepad can do in the open log of notices, and the hints that say so.</summary>
public sealed class CtlmapNotificationHandler : UiElement
{
    [Authored] NotificationLog _notificationLog = null!;
    /// <summary>Only hints: the selected line hears "submit" itself, and the log "cancel".</summary>
    [Authored] CtlmapAction _openNotificationAction = null!, _cancelAction = null!;
    [Authored] CtlmapAction _removeNotificationAction = null!;

    bool _isInLog, _isEmpty, _canShow;

    protected override void OnLateFrame()
    {
        // From the log the selection goes on to other things, which have hints of their own.
        var line = EventSystem.Current.OrNull()?.Selected.OrNull()?.Get<NotificationLogLine>();
        SetInLog(_notificationLog.IsOpen && line.Exists() && WrackleInputManager.HasCrosshair, _notificationLog.IsEmpty,
            line.OrNull()?.Data?.ObjectOfInterest is { CanBeShown: true });
        if (_isInLog && !_isEmpty && _removeNotificationAction.GetButtonDown()) line!.Dismiss();
    }

    protected override void OnDisabled() => SetInLog(false, false, false);

    void SetInLog(bool isInLog, bool isEmpty, bool canShow)
    {
        if ((_isInLog, _isEmpty, _canShow) == (isInLog, isEmpty, canShow)) return;
        (_isInLog, _isEmpty, _canShow) = (isInLog, isEmpty, canShow);
        UIManager.RemoveActionInfoFromContext(this, _openNotificationAction, _removeNotificationAction, _cancelAction);
        if (!isInLog) return;
        if (canShow) UIManager.AddCtlmapActionInfoToContext(this, _openNotificationAction);
        if (!isEmpty) UIManager.AddCtlmapActionInfoToContext(this, _removeNotificationAction);
        UIManager.AddCtlmapActionInfoToContext(this, _cancelAction);
    }
}
