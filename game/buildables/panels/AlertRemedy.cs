namespace WrackleGame;

/// <summary>On an alert: a click opens the window where the player can help.</summary>
public sealed class AlertRemedy : Component, IPointerClickHandler
{
    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left && Get<PlaceableAlertIcon>()?.Alert?.Remedy is { IsInteractable: true } remedy)
            remedy.Trigger();
    }
}
