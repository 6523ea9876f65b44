/*
 * Passes actions to UIManager with itself as their context and gives that context up when
 * disabled; enabling it again doesn't add them anew from here.
 */
namespace WrackleGame;

/// <summary>Shows its own hints while its object is active.</summary>
public sealed class CtlmapActionInfoBarContext : Component
{
    public void AddActions(params ReadOnlySpan<ICtlmapAction> actions) =>
        UIManager.AddCtlmapActionInfoToContext(this, actions);

    public void RemoveActions(params ReadOnlySpan<ICtlmapAction> actions) =>
        UIManager.RemoveActionInfoFromContext(this, actions);

    public void Disable() => UIManager.DisableCtlmapActionInfoContext(this);

    protected override void OnDisabled() => Disable();
}
