namespace WrackleGame;

// What the touch controls keep clear of, and what they give way to.
public static partial class WrackleMobileNativeUI
{
    /// <summary>The touch controls are hidden: a window covers the town, or the story has taken it over.</summary>
    public static bool BlocksTouchHUD() =>
        GameManager.UIManager is { IsUIEnabled: false } || WrackleInputManager.Front >= Front.Window;

    static RectTransform? UnfoldedLog => Parts.Log is { IsAlive: true, IsFolded: false } log ? log.RectTransform : null;

    /// <summary>Lists the bars of the HUD and the places kept free for others, in whole units of the safe area.</summary>
    public static void GetTouchObstacles(RectTransform safeArea, List<Rect> bounds)
    {
        bounds.Clear();
        foreach (var bar in Parts.Bars)
            if (BoundsOf(bar, safeArea) is { } shown) bounds.Add(shown);
    }

    /// <summary>The panel at the right or the unfolded notices lie over a place of the screen now.</summary>
    public static bool IsCovered(Rect place)
    {
        if (AreaOf(UnfoldedLog)?.Overlaps(place) == true) return true;
        // What would be left of a row beside the panel goes too.
        return AreaOf(Parts.Dock) is { } panel
            && Rect.Between(panel.Min, panel.Max with { X = Screen.Size.X }).Overlaps(place);
    }

    /// <summary>What grows and shrinks is none. The place that it may take is authored beside it, as a "DrawerPlace".</summary>
    static bool IsBar(RectTransform rect, Role? role) =>
        role is Role.StatusBar or Role.TopBar or Role.TownBoard or Role.CornerMenu or Role.Crew
        || rect.SceneObject.Name.EndsWith("Place", StringComparison.Ordinal);

    static Rect? AreaOf(RectTransform? rect) =>
        rect is { IsAlive: true, SceneObject.ActiveInHierarchy: true } && rect.FindCanvas() is { IsShown: true }
            ? rect.ScreenRect
            : null;

    static Rect? BoundsOf(RectTransform rect, RectTransform safeArea)
    {
        if (AreaOf(rect) is not { } shown) return null;
        if (!safeArea.ScreenToLocal(shown.Min, out var min) || !safeArea.ScreenToLocal(shown.Max, out var max)) return null;
        if (max.X - min.X < 1 || max.Y - min.Y < 1) return null;
        return Rect.Between(new(MathF.Floor(min.X), MathF.Floor(min.Y)), new(MathF.Ceiling(max.X), MathF.Ceiling(max.Y)));
    }
}
