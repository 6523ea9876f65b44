namespace WrackleGame;

/// <summary>Tells that "cancel" leads back, where it does: some windows wait for an answer.</summary>
public sealed class CtlmapBackInfo : CtlmapInfo
{
    public override bool VisibleInCtlmapActionInfoBar() =>
        base.VisibleInCtlmapActionInfoBar() && WrackleInputManager.CanCancel;
}
