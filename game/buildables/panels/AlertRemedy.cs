namespace WrackleGame;

/// <summary>On an alert: a click opens the window where the player can help, the duties at the one that is wanted.</summary>
public sealed class AlertRemedy : Component, IPointerClickHandler
{
    public void OnPointerClick(PointerEvent e)
    {
        var malfunction = Get<PlaceableAlertIcon>()!.Malfunction;
        if (e.Button != MouseButton.Left || malfunction.Alert?.Remedy is not { IsInteractable: true } remedy) return;
        if (malfunction.Subject is AssignmentSetting duty) new DutyObjectOfInterest(duty).NotificationLeftClick();
        else remedy.Trigger();
    }
}
