namespace WrackleGame;

/// <summary>Works on the sea chart, and in the town unless a window forbids it.</summary>
public sealed class CtlmapGameSpeed : CtlmapInteractable
{
    protected override bool IsBlocked => !UIManager.HasFlagsSet(PanelContainerFlags.ExemptGameSpeed)
        && (UIManager.HasFlagsSet(PanelContainerFlags.BlockGameSpeed)
            || UIManager.HasFlagsSet(PanelContainerFlags.BlockDPadInput));

    // Whatever is open may leaf through its pages with the same button.
    public override bool VisibleInCtlmapActionInfoBar() =>
        base.VisibleInCtlmapActionInfoBar() && UIManager.HasFlagsNotSet(PanelContainerFlags.BlockDPadInput);

    protected override bool IsInInteractableUIState() => UIManager.State == UIState.Map || base.IsInInteractableUIState();
}
