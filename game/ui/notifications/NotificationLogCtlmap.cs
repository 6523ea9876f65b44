namespace WrackleGame;

/// <summary>Opens the log with a gamepad's button, and offers that button in the hints while the log is closed.</summary>
public sealed class NotificationLogCtlmap : CtlmapComponent
{
    [Authored] NotificationLog _notificationLog = null!;

    bool _showActionInfo;

    static bool IsInPanel => EventSystem.Current.OrNull()?.Selected.OrNull()?.GetInParents<Panel>().Exists() == true;

    protected override void OnCreated()
    {
        base.OnCreated();
        GameEventDispatcher.AddListener(GameEventType.MapActivated, OnViewChanged);
        GameEventDispatcher.AddListener(GameEventType.MapDeactivated, OnViewChanged);
    }

    protected override void OnLateFrame()
    {
        // A talk or a window has taken the gamepad from it, or a sign above it has opened a panel beside the town.
        if (_notificationLog.IsOpen && HasInteractableInput() && (!Interactable || IsInPanel)) _notificationLog.Close();
        ShowActionInfo(Interactable && !_notificationLog.IsOpen);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        ShowActionInfo(false);
    }

    protected override void OnButtonDown() => _notificationLog.Open();

    protected override bool IsInInteractableUIState() =>
        base.IsInInteractableUIState() && !UIManager.HasFlagsSet(PanelContainerFlags.BlockNotificationHandler);

    // The player wants to go on in the view that has opened. A log under the pointer takes nothing from it.
    void OnViewChanged(GameEvent? gameEvent)
    {
        if (WrackleInputManager.HasCrosshair) _notificationLog.Close();
    }

    void ShowActionInfo(bool shown)
    {
        if (shown == _showActionInfo) return;
        _showActionInfo = shown;
        if (shown) UIManager.AddCtlmapActionInfo(this);
        else UIManager.RemoveCtlmapActionInfo(this);
    }
}
