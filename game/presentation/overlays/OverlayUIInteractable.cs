namespace WrackleGame;

/// <summary>A button that shows its overlay, and takes it away again.</summary>
public sealed class OverlayUIInteractable : UIInteractable
{
    [Authored] Overlays.Type _overlay;

    public override void Interact()
    {
        base.Interact();
        Overlays.OverlayType = Overlays.OverlayType == _overlay ? Overlays.Type.None : _overlay;
    }
}
