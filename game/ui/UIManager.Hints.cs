/*
 * Passes hints on to the current CtlmapActionInfoBar, either directly or under a context object
 * that the caller supplies. It keeps nothing itself.
 */
namespace WrackleGame;

/// <summary>The way to the bar of hints, for those who don't care whether the scene has one.</summary>
public sealed partial class UIManager
{
    /// <summary>
    /// Read anew on every call. While it is null the calls do nothing, and hints added then are not
    /// made up for later.
    /// </summary>
    [OnlyAlive] static CtlmapActionInfoBar? Hints => CtlmapActionInfoBar.Instance;

    public static void AddCtlmapActionInfo(params ReadOnlySpan<ICtlmapAction> actions) => Hints?.AddActions(actions);

    public static void RemoveCtlmapActionInfo(params ReadOnlySpan<ICtlmapAction> actions) => Hints?.RemoveActions(actions);

    public static void AddCtlmapActionInfoToContext(object context, params ReadOnlySpan<ICtlmapAction> actions) =>
        Hints?.AddActionToContext(context, actions);

    public static void RemoveActionInfoFromContext(object context, params ReadOnlySpan<ICtlmapAction> actions) =>
        Hints?.RemoveActionsFromContext(context, actions);

    public static void DisableCtlmapActionInfoContext(object context) => Hints?.DisableContext(context);
}
