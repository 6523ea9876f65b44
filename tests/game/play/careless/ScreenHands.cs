/*
 * Turns chosen gestures into device events, each posted to Devices and followed by one step of the
 * game, so the game has reacted before the next event goes out. Controls gathered by ControlsIn go
 * to WorkOneOf, which favours the seldom tried, asks TryReach for a point where the control lies
 * on top, and then clicks, drags or types there. The counts it keeps in the caller's dictionary
 * steer later picks; TryPress and the plain gestures leave them alone.
 */
namespace Wrackle.Tests;

/// <summary>Works the interface with the mouse and the keys: what lies covered or out of sight, it can't press.</summary>
/// <remarks>It counts in <c>worked</c> how often it has tried each control, by its name and its parent's.</remarks>
sealed class ScreenHands(Headless game, Dice dice, Dictionary<string, int> worked, Action<string> tell)
{
    const float FrameTime = 0.05f;

    static readonly string[] Words =
        ["", " ", "0", "3", "25", "-1", "99999999999", "1e9", "Haven", "../up", "<b>{0}%NAME%", "Ærø 島 🐟", new('W', 300)];

    readonly List<PointerHit> _hits = [];

    /// <summary>All that listens to a click, the grey ones too.</summary>
    public static IEnumerable<SceneObject> ControlsIn(Component root) => root.GetAllInChildren<Component>()
        .Where(part => part is Selectable or IPointerClickHandler).Select(part => part.SceneObject)
        .Where(control => control is { ActiveInHierarchy: true, Transform: RectTransform }).Distinct();

    /// <summary>Works one of the controls that the pointer can get at, sooner one that it has seldom tried.</summary>
    public bool WorkOneOf(IEnumerable<SceneObject> controls)
    {
        // The lowest draws come first, and tries stretch a draw: after 99 tries it is multiplied
        // by 10, untried by 1. Controls with the same name share one count and one draw, so a long
        // list doesn't crowd out a single button.
        var kinds = controls.GroupBy(NameOf)
            .OrderBy(kind => dice.Fraction() * MathF.Sqrt(1 + worked.GetValueOrDefault(kind.Key)));
        // One control of each kind is tried, until one can be reached; false means that none of
        // these could.
        return kinds.Take(12).ToList().Exists(kind => TryWork(dice.Pick(kind)!));
    }

    public bool TryPress(SceneObject? control)
    {
        if (!control.Exists() || !TryReach(control, new(0.5f), out var point)) return false;
        tell(NameOf(control));
        Click(point);
        return true;
    }

    public void Click(Vector2 point, MouseButton button = MouseButton.Left)
    {
        MoveTo(point);
        Post(new MouseButtonEvent(button, true, point));
        Post(new MouseButtonEvent(button, false, point));
    }

    public void Drag(Vector2 from, Vector2 to, MouseButton button = MouseButton.Left)
    {
        // The button is held through two moves, each with its own frame, so the game sees a drag
        // under way before the release.
        MoveTo(from);
        Post(new MouseButtonEvent(button, true, from));
        MoveTo((from + to) / 2);
        MoveTo(to);
        Post(new MouseButtonEvent(button, false, to));
    }

    public void MoveTo(Vector2 point) => Post(new MouseMoved(point, point - Mouse.Position));

    public void Tap(Key key)
    {
        Post(new KeyEvent(key, true));
        Post(new KeyEvent(key, false));
    }

    public void TypeSomething() => Post(new TextTyped(dice.Pick(Words)!));

    public Vector2 Anywhere() => Screen.Size * new Vector2(dice.Fraction(), dice.Fraction());

    public void Post(DeviceEvent happened)
    {
        Devices.Post(happened);
        game.Step(FrameTime);
    }

    static string NameOf(SceneObject control) => $"{control.Transform.Parent.OrNull()?.SceneObject.Name}/{control.Name}";

    bool TryWork(SceneObject control)
    {
        // A slider is worked anywhere along its width, other controls in the middle.
        var within = control.Get<Slider>().Exists() ? new Vector2(dice.Fraction(), 0.5f) : new(0.5f);
        if (!TryReach(control, within, out var point)) return false;
        var name = NameOf(control);
        worked[name] = worked.GetValueOrDefault(name) + 1;
        tell(name);
        // Asked before the click, which may take the control away.
        var takesText = control.Get<InputField>().Exists();
        if (dice.OneIn(15)) Drag(point, point + dice.InDisc() * 150);
        else Click(point, dice.OneIn(10) ? MouseButton.Right : MouseButton.Left);
        if (dice.OneIn(10)) Click(point);
        if (!takesText) return true;
        TypeSomething();
        if (!dice.OneIn(4)) Tap(Key.Enter);
        return true;
    }

    bool TryReach(SceneObject control, Vector2 within, out Vector2 point)
    {
        var area = (RectTransform)control.Transform;
        // Scrolling moves the control, so its point is worked out only afterwards.
        control.GetInParents<ScrollView>().OrNull()?.Reveal(area);
        var place = area.ToWorld(new(area.Rect.Min + area.Rect.Size * within, 0));
        point = new(place.X, place.Y);
        if (EventSystem.Current is not { } events || !new Rect(default, Screen.Size).Contains(point)) return false;
        events.RaycastAll(point, _hits);
        // The first hit must belong to the control: a label inside a button counts, a panel over
        // it doesn't.
        return _hits is [{ Object: { } hit }, ..] && hit.Transform.IsChildOf(area);
    }
}
