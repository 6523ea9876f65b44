namespace WrackleGame;

/// <summary>The row of hints that says which button does what just now.</summary>
public sealed class CtlmapActionInfoBar : UiElement
{
    public static void Add(CtlmapActionInfoBarContext? context, ICtlmapAction action) { }
    public static void Remove(CtlmapActionInfoBarContext? context, ICtlmapAction action) { }
    public static void AddActionToContext(object context, params ReadOnlySpan<ICtlmapAction> actions) { }
    public static void DisableContext(object context) { }
}

public sealed class CtlmapActionInfoBarContext : Component;
