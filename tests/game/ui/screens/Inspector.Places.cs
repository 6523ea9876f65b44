using WrackleGame;

namespace Wrackle.Tests;

// Everything has room: on the screen, on its board, in its label and beside its neighbours.
sealed partial class Inspector
{
    /// <summary>In units. A line of text is higher than its letters, and a badge hangs over its button's edge.</summary>
    const float Hair = 1.5f, Leading = 4.5f, Overhang = 15;

    readonly Dictionary<(TouchControl, bool InArchitectMode), Vector2> _touchPlaces = [];

    /// <summary>Whatever opens, a touch button stands where the player saw it first. The architect has bars of his own.</summary>
    void CheckTouchControls()
    {
        foreach (var control in WrackleMobileControls.Instance!.Controls.Where(control => control.IsActiveAndEnabled))
        {
            var (key, place) = ((control, UIManager.State == UIState.Architect), control.RectTransform.ScreenRect.Center);
            _touchPlaces.TryAdd(key, place);
            if (!place.Near(_touchPlaces[key])) Note(control, "has moved", $"from {_touchPlaces[key]:F0} to {place:F0}");
        }
    }

    void CheckPlace(Sight sight)
    {
        var (graphic, scale) = (sight.Graphic, sight.Scale);
        if (FollowsTheWorld(graphic)) return;
        if (sight.IsInView && Beyond(sight.Shown, new(default, Screen.Size)).Length() > 3 * scale)
            Note(graphic, "is off the screen");
        if (graphic is Label && Beyond(sight.Whole, graphic.RectTransform.ScreenRect) / scale is var excess
            && (excess.X > Hair || excess.Y > Leading)) Note(graphic, "doesn't fit its label by", $"{excess:F0}");

        if (graphic is Label label && IsCramped(label)) Note(graphic, "is cramped into several lines:", label.PlainText);

        var list = graphic.Transform.Parent!.SceneObject.GetInParents<ScrollView>().OrNull();
        var lost = (sight.Whole.Size - sight.Shown.Size) / scale;
        if (sight.IsInView && (lost.X > Hair && list is not { Horizontal: true } || lost.Y > Leading && list is not { }))
            Note(graphic, "is cut off by", $"{lost:F0}");
        if (sight.IsInView && GroundOf(graphic) is { } ground
            && Beyond(sight.Shown, ground.RectTransform.ScreenRect).Length() / scale is > Overhang and var over)
            Note(graphic, "sticks out of its ground by", $"{over:F0}");
    }

    /// <summary>A word is broken, or a button's text takes more lines than the button is high.</summary>
    static bool IsCramped(Label label)
    {
        if (!IsWords(label) || label.TextRect.Height <= 2 * label.Style.Size) return false;
        var button = label.GetInParents<Button>();
        return !label.PlainText.Any(char.IsWhiteSpace) || button.Exists() && label.TextRect.Height > button.RectTransform.Height;
    }

    void CheckOverlaps(List<Sight> sights)
    {
        var things = sights.FindAll(sight => sight.IsInView && !FollowsTheWorld(sight.Graphic) && NeedsRoom(sight.Graphic));
        foreach (var sheet in things.GroupBy(sight => SheetOf(sight.Transform)).Select(sheet => sheet.ToList()))
            for (var i = 0; i < sheet.Count; i++)
                foreach (var other in sheet.Skip(i + 1))
                {
                    var one = sheet[i];
                    var isBadge = other.Transform.Parent!.SceneObject.Name == "Badge";
                    if (!one.Shown.Overlaps(other.Shown) || other.Transform.IsChildOf(one.Transform) || isBadge) continue;
                    var shared = one.Shown.Cut(other.Shown).Size / one.Scale;
                    if (shared.X > 3 && shared.Y > Leading + 1) Note(one.Graphic, $"overlaps {other.Path} by", $"{shared:F0}");
                }
    }

    /// <summary>Texts, controls and the boards of the HUD.</summary>
    static bool NeedsRoom(Graphic graphic) => graphic is Label || graphic.Get<Selectable>().Exists()
        || graphic is Image { Style.Name: "sign" or "plank" or "board" or "card" };

    /// <summary>A window in front may cover what it likes; the dock and the drawer share the screen with the HUD.</summary>
    static Transform? SheetOf(Transform part)
    {
        for (var at = part; at.Parent is { } parent; at = parent)
            if (at.SceneObject.Get<PauseMenuWindow>().Exists() || at.SceneObject.Get<DPadMenu>().Exists()
                || parent.SceneObject.Name is "Panels_Foreground" or "Dialogue" or "Panels_Sticky" or "Overlays") return at;
        return null;
    }

    static bool FollowsTheWorld(Graphic graphic) =>
        graphic.GetInParents<WorldMapMarker>().Exists() || graphic.GetInParents<Tracker>().Exists();

    static Image? GroundOf(Graphic graphic)
    {
        for (var at = graphic.Transform; at.Parent is { } parent && !at.SceneObject.Get<PauseMenuWindow>().Exists(); at = parent)
            if (parent.SceneObject.Get<Image>() is { Style: not null } box) return box;
        return null;
    }

    static Vector2 Beyond(Rect inner, Rect outer) =>
        Vector2.Max(Vector2.Max(outer.Min - inner.Min, inner.Max - outer.Max), Vector2.Zero);
}
