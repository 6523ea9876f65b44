namespace WrackleGame;

/// <summary>Follows a drag with the left button.</summary>
public sealed class PannedRect : UiElement, IDragHandler
{
    public void OnDrag(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) RectTransform.AnchoredPosition += e.Delta / RectTransform.FindRootCanvas()!.ScaleFactor;
    }
}
