namespace WrackleGame;

// What the touch controls keep clear of.
public static partial class WrackleMobileNativeUI
{
    /// <summary>A window covers the town, or the story has taken it over.</summary>
    public static bool BlocksTouchHUD() =>
        GameManager.UIManager is { IsUIEnabled: false } || WrackleInputManager.Front >= Front.Window;

    /// <summary>The bars of the HUD that show now, in whole units of the safe area.</summary>
    /// <param name="onlyBars">Without what comes and goes beside them.</param>
    public static void GetTouchObstacles(RectTransform safeArea, List<Rect> bounds, bool onlyBars)
    {
        bounds.Clear();
        foreach (var obstacle in onlyBars ? Parts.Bars : Parts.Bars.Concat(Parts.PassingObstacles))
            if (BoundsOf(obstacle, safeArea) is { } shown) bounds.Add(shown);
    }

    static bool IsBar(RectTransform rect, Role? role) =>
        role is Role.StatusBar or Role.TopBar or Role.TownBoard or Role.CornerMenu
        || (rect.Parent.OrNull()?.SceneObject.Name, rect.SceneObject.Name) switch
        {
            // One by one: together the left column is mostly sea.
            ("NotificationsHandler", _) or (_, "TalkPlace") => true,
            ("Filters", _) => rect.SceneObject.Get<DrifterOverviewToggle>().Exists(),
            _ => false,
        };

    static bool ComesAndGoes(RectTransform rect) =>
        (rect.Parent.OrNull()?.SceneObject.Name, rect.SceneObject.Name) switch
        {
            ("DrifterInfo", "Board") or ("Panels_Background", "Drawer" or "Dock") => true,
            ("WorldMapCanvas", "SetSail" or "Drop" or "Stop") => true,
            _ => false,
        };

    static Rect? BoundsOf(RectTransform rect, RectTransform safeArea)
    {
        if (rect is not { IsAlive: true, SceneObject.ActiveInHierarchy: true } || rect.FindCanvas() is not { IsShown: true })
            return null;
        var shown = rect.ScreenRect;
        if (!safeArea.ScreenToLocal(shown.Min, out var min) || !safeArea.ScreenToLocal(shown.Max, out var max)) return null;
        if (max.X - min.X < 1 || max.Y - min.Y < 1) return null;
        return Rect.Between(new(MathF.Floor(min.X), MathF.Floor(min.Y)), new(MathF.Ceiling(max.X), MathF.Ceiling(max.Y)));
    }
}
