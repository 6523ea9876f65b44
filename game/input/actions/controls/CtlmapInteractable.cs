namespace WrackleGame;

/// <summary>
/// Tells its listeners. It belongs to the edge of the screen, and sleeps while a window has the gamepad's buttons.
/// </summary>
public class CtlmapInteractable : CtlmapComponent
{
    public Signal ButtonDownEvent { get; } = new();
    public Signal ButtonUpEvent { get; } = new();

    protected virtual bool IsBlocked => UIManager.HasFlagsSet(PanelContainerFlags.BlockDPadInput);

    // A talk may have its button meanwhile.
    public override bool VisibleInCtlmapActionInfoBar() => base.VisibleInCtlmapActionInfoBar() && HasPriority(this);

    protected override bool IsInInteractableUIState() => !IsBlocked && base.IsInInteractableUIState();

    protected override void OnButtonDown() => ButtonDownEvent.Raise();

    protected override void OnButtonUp() => ButtonUpEvent.Raise();
}
