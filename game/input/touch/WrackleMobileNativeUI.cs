namespace WrackleGame;

/// <summary>
/// Fits the game's own UI to fingers while touch mode lasts: the bars move into the safe area, and small buttons grow. It finds
/// them by their objects' names, and only when a scene is first touched.
/// </summary>
public static partial class WrackleMobileNativeUI
{
    enum Role { StatusBar, TopBar, TownBoard, CornerMenu, TopLeft, Crew, Windows, GlossaryClose, TutorialClose }

    /// <summary>A rectangle as it was authored; every adaptation starts from that, so none adds to another.</summary>
    sealed record Original(RectTransform Rect, Role Role, Vector3 Scale, Vector2 Position, Vector2 Size);

    sealed class Found
    {
        public readonly List<Original> Tracked = [];
        public readonly List<(Graphic Graphic, Padding Padding)> SmallButtons = [];
        public readonly List<RectTransform> Bars = [];
        /// <summary>Where panels open at the right.</summary>
        public RectTransform? Dock;
        public NotificationLog? Log;
    }

    const float StatusBarStretch = 1.16f, CornerMenuScale = 1.48f, GlossaryCloseScale = 1.55f, TutorialCloseScale = 1.3f;
    const float TopShift = 14, CrewShift = 10, BottomShift = 5, HitMargin = 10;

    /// <summary>What the neighbours of the larger corner menu and the taller bottom bar yield.</summary>
    const float CornerMenuRoom = 28, BottomBarRoom = 10;

    /// <summary>What the faces leave to the touch buttons above them, in the units of those.</summary>
    const float ButtonRow = 62;

    static readonly Vector2 TopLeftShift = new(20, -16);

    static readonly PerScene<Found?> Current = new(() => null);
    static readonly PerScene<(Padding Insets, float Scale)?> Applied = new(() => null);

    static Found Parts => Current.Value ??= Configure(Scenes.Active);

    /// <summary>
    /// Fits the UI to touch mode or back. Called in every frame; it works only when the mode, the safe area or the interface's
    /// scale has changed.
    /// </summary>
    public static void Adapt(bool isTouch)
    {
        (Padding, float)? wanted = isTouch ? (Screen.Insets, CanvasScale) : null;
        if (Applied.Value != wanted)
        {
            Applied.Value = wanted;
            UpdateSafeArea(isTouch);
        }
        if (isTouch) AlignGlossaryClose();
    }

    static float CanvasScale => MathF.Max(GameManager.UIManager?.Get<Canvas>()?.ScaleFactor ?? 1, 0.01f);

    static Found Configure(Scene scene)
    {
        var found = new Found();
        foreach (var rect in scene.Roots.SelectMany(root => Tree(root.Transform)).OfType<RectTransform>())
        {
            var name = rect.SceneObject.Name;
            var role = RoleOf(rect);
            if (role is { } known) found.Tracked.Add(new(rect, known, rect.LocalScale, rect.AnchoredPosition, rect.SizeDelta));
            if (IsBar(rect, role)) found.Bars.Add(rect);
            if (rect.SceneObject.TryGet<NotificationLog>(out var log)) found.Log = log;
            if ((rect.Parent.OrNull()?.SceneObject.Name, name) == ("Panels_Background", "Dock")) found.Dock = rect;

            var isWayOut = role == Role.TutorialClose || scene.Name == "_01_MainMenu" && name is "Close" or "Back";
            if (isWayOut && rect.SceneObject.Get<Graphic>() is { } graphic)
                found.SmallButtons.Add((graphic, graphic.PointerPadding));
        }
        return found;
    }

    static IEnumerable<Transform> Tree(Transform root) =>
        Enumerable.Range(0, root.ChildCount).SelectMany(i => Tree(root.GetChild(i))).Prepend(root);

    static Role? RoleOf(RectTransform rect) => (rect.Parent.OrNull()?.SceneObject.Name, rect.SceneObject.Name) switch
    {
        (_, "HUD_BottomBar_Full") => Role.StatusBar,
        ("WorldMapCanvas", "Buttons" or "HUD_InfoBar" or "Back") => Role.StatusBar,
        (_, "Board") when rect.Parent!.SceneObject.Get<ArchitectBottomBar>().Exists() => Role.StatusBar,
        (_, "HUD_TopMiddle_Inventory") => Role.TownBoard,
        (_, "Architect") when rect.Parent!.SceneObject.Get<ArchitectBottomBar>().Exists() => Role.TopBar,
        ("HUD_Sticky", "Day") or ("WorldMapCanvas", "Forecast") => Role.TopBar,
        (_, "CornerMenu" or "Corner") when rect.SceneObject.Get<CornerMenuButton>().Exists() => Role.CornerMenu,
        (_, "NotificationsHandler" or "StoresPlace" or "ColumnPlace") => Role.TopLeft,
        ("HUD", "DrifterOverview") => Role.Crew,
        (_, "Panels_Background") => Role.Windows,
        ("Title", "Close") => rect.SceneObject.GetInParents<Panel>(includeInactive: true)?.ID switch
        {
            PanelID.SurvivalGuide => Role.GlossaryClose,
            PanelID.TutorialPanel => Role.TutorialClose,
            _ => null,
        },
        _ => null,
    };

    static void UpdateSafeArea(bool isTouch)
    {
        foreach (var original in Parts.Tracked.Where(original => original.Rect.Exists()))
        {
            var rect = original.Rect;
            (rect.LocalScale, rect.AnchoredPosition, rect.SizeDelta) = (original.Scale, original.Position, original.Size);
            if (isTouch) Fit(rect, original.Role);
        }
        foreach (var (graphic, padding) in Parts.SmallButtons.Where(small => small.Graphic.Exists()))
            graphic.PointerPadding = isTouch ? Padding.All(-HitMargin) : padding;
    }

    static void Fit(RectTransform rect, Role role)
    {
        var (insets, scale) = (Screen.Insets, CanvasScale);
        var (left, bottom) = (insets.Left / scale, insets.Bottom / scale);
        var (right, top) = (insets.Right / scale, insets.Top / scale);
        switch (role)
        {
            case Role.StatusBar:
                rect.LocalScale *= new Vector3(1, StatusBarStretch, 1);
                // Each end of a bar keeps off the edge that it is anchored to.
                rect.SetOffsets(rect.OffsetMin + Inwards(rect.AnchorMin.X), rect.OffsetMax + Inwards(rect.AnchorMax.X));
                break;
            case Role.TopBar:
                rect.AnchoredPosition -= new Vector2(right, top + TopShift);
                break;
            case Role.TownBoard:
                // Its other end stays: on a small screen the day's board begins there.
                rect.AnchoredPosition += new Vector2(left + CornerMenuRoom, -top - TopShift);
                rect.SizeDelta -= new Vector2(CornerMenuRoom, 0);
                break;
            case Role.CornerMenu:
                // About its middle, though it is pinned by a corner.
                rect.LocalScale *= CornerMenuScale;
                rect.AnchoredPosition += new Vector2(left, -top) + TopLeftShift + rect.Rect.Center * (1 - CornerMenuScale);
                break;
            case Role.TopLeft:
                rect.AnchoredPosition += new Vector2(left, -top) + TopLeftShift;
                break;
            case Role.Crew:
                var row = ButtonRow * Screen.Size.Y / 720 / scale;
                rect.AnchoredPosition -= new Vector2(right + CrewShift, top + TopShift + row);
                rect.SizeDelta -= new Vector2(0, row);
                break;
            case Role.Windows:
                rect.SetOffsets(new(left, bottom + BottomShift + BottomBarRoom), new(-right - CrewShift, -top - TopShift));
                break;
            case Role.GlossaryClose:
                rect.LocalScale *= GlossaryCloseScale;
                break;
            case Role.TutorialClose:
                rect.LocalScale *= TutorialCloseScale;
                rect.AnchoredPosition -= new Vector2(7, 0);
                break;
        }

        Vector2 Inwards(float anchor) => new(float.Lerp(left, -right, anchor), bottom + BottomShift);
    }

    /// <summary>The guide nearly fills a small screen: its way out must not lie under a notch.</summary>
    static void AlignGlossaryClose()
    {
        foreach (var original in Parts.Tracked)
        {
            if (original is not { Role: Role.GlossaryClose, Rect: { IsAlive: true, SceneObject.ActiveInHierarchy: true } close })
                continue;
            var (room, shown) = (Screen.SafeArea.Grow(-MathF.Max(CanvasScale * 16, 12)), close.ScreenRect);
            var shift = Vector2.Min(Vector2.Zero, room.Max - shown.Max) + Vector2.Max(Vector2.Zero, room.Min - shown.Min);
            if (shift.LengthSquared() >= 0.25f) close.AnchoredPosition += shift / CanvasScale;
        }
    }
}
