namespace WrackleGame;

/// <summary>"Cancel" takes away an overlay that came without a window.</summary>
public sealed class OverlayCancel : OverlayBehaviour, ICancelable
{
    public Front Front => Front.Panel;

    protected override void OnEnabled() => WrackleInputManager.PushCancelable(this);

    protected override void OnDisabled() => WrackleInputManager.RemoveCancelable(this);

    public bool TryCancel()
    {
        Overlays.OverlayType = Overlays.Type.None;
        return true;
    }
}
