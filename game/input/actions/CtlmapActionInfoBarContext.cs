namespace WrackleGame;

/// <summary>Shows its own hints while its object is active.</summary>
public sealed class CtlmapActionInfoBarContext : Component
{
    [Authored] CtlmapActionInfoBar? _actionInfoBar;

    CtlmapActionInfoBar? Bar => _actionInfoBar.OrNull() ?? CtlmapActionInfoBar.Instance;

    public void AddActions(params ReadOnlySpan<ICtlmapAction> actions) => Bar.OrNull()?.AddActionToContext(this, actions);

    public void RemoveActions(params ReadOnlySpan<ICtlmapAction> actions) =>
        Bar.OrNull()?.RemoveActionsFromContext(this, actions);

    public void Disable() => Bar.OrNull()?.DisableContext(this);

    protected override void OnDisabled() => Disable();
}
