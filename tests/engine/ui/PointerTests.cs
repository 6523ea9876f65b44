/*
 * Checks which object hears a pointer event, and in what order, across nested images, masks,
 * groups, several canvases, colliders in the world and two fingers. Tests place elements at known
 * coordinates, post input and step the scene, since the event system acts on input during a step.
 * Listen and the click handlers write into _heard in the order of arrival, and Heard() hands over
 * the log and empties it, so each expected string covers one stretch of the test.
 */
namespace Wrackle.Tests;

public sealed class PointerTests : IDisposable
{
    readonly UiScene _ui = new();
    readonly List<string> _heard = [];

    public void Dispose() => _ui.Dispose();

    string Heard()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    /// <summary>Writes down what its object hears.</summary>
    EventTrigger Listen(UiElement element, params TriggerKind[] kinds)
    {
        var trigger = element.SceneObject.Add<EventTrigger>();
        // The entries follow the order in which events arrive, not the order of kinds, so the
        // expected strings also check the sequence.
        foreach (var kind in kinds) trigger[kind].Add(_ => _heard.Add($"{element.Name}:{kind}"));
        return trigger;
    }

    /// <summary>
    /// Takes a step for each move, so that the event system sees every position on the way and not
    /// only the last.
    /// </summary>
    void Move(float x, float y)
    {
        Devices.Post(new MouseMoved(new(x, y), default));
        _ui.Step();
    }

    [Fact]
    public void Enter_and_exit_pass_from_the_innermost_outwards_and_only_where_something_changed()
    {
        var panel = _ui.Add<Image>(new(0, 0, 200, 200), name: "panel");
        var inside = _ui.Add<Image>(new(50, 50, 50, 50), panel.Transform, "inside");
        Listen(panel, TriggerKind.PointerEnter, TriggerKind.PointerExit);
        Listen(inside, TriggerKind.PointerEnter, TriggerKind.PointerExit);
        Move(10, 10);
        Move(60, 60);
        // Going on to the inner image is no exit for the panel, as the pointer is still within it
        // through its child.
        Assert.Equal("panel:PointerEnter inside:PointerEnter", Heard());
        // The pointer rests while the image beneath it vanishes. The hidden image hears no exit,
        // and the panel, which was entered long before, hears no second enter.
        inside.SceneObject.SetActive(false);
        _ui.Step();
        Assert.Equal("", Heard());
        Assert.True(_ui.Events.IsPointerOverUi);
        Move(500, 60);
        Assert.Equal("panel:PointerExit", Heard());
        Assert.False(_ui.Events.IsPointerOverUi);
    }

    [Fact]
    public void A_press_becomes_a_drag_only_beyond_the_threshold_unless_it_is_switched_off()
    {
        var box = _ui.Add<Image>(new(0, 0, 200, 200), name: "box");
        var trigger = Listen(box, TriggerKind.BeginDrag, TriggerKind.Drag, TriggerKind.EndDrag, TriggerKind.PointerClick);
        void Stroke(float length)
        {
            _ui.Press(new(50, 50));
            _ui.Step();
            Move(50 + length, 50);
            _ui.Release(new(50 + length, 50));
            _ui.Step();
        }
        // 5 units stay a click and 30 become a drag, so the threshold lies between. When the same
        // object takes both press and drag, it still hears the click, and hears it before EndDrag.
        Stroke(5);
        Assert.Equal("box:PointerClick", Heard());
        Stroke(30);
        Assert.Equal("box:BeginDrag box:Drag box:PointerClick box:EndDrag", Heard());
        // This event comes before the drag is decided, so a handler can still waive the threshold;
        // then a single unit is enough.
        trigger[TriggerKind.InitializePotentialDrag].Add(e => ((PointerEvent)e).UsesDragThreshold = false);
        Stroke(1);
        Assert.Equal("box:BeginDrag box:Drag box:PointerClick box:EndDrag", Heard());
    }

    [Fact]
    public void A_button_that_is_held_when_the_window_loses_the_focus_is_not_clicked()
    {
        var button = _ui.AddControl<Button>(new(0, 0, 100, 100));
        button.Clicked.Add(() => _heard.Add("clicked"));
        _ui.Press(new(50, 50));
        _ui.Step();
        // Lets go of everything that is held without a real release. The button must not take that
        // for a click, and must still answer the next proper one.
        Devices.ReleaseAll();
        _ui.Step();
        Assert.Equal("", Heard());
        _ui.Click(button);
        Assert.Equal("clicked", Heard());
    }

    [Fact]
    public void What_a_mask_cuts_off_a_group_lets_through_or_has_shrunk_to_nothing_is_not_hit()
    {
        var below = _ui.AddControl<Button>(new(0, 0, 400, 400));
        below.Clicked.Add(() => _heard.Add("below"));
        var view = _ui.Add<Mask>(new(100, 100, 100, 100));
        var group = view.SceneObject.Add<CanvasGroup>();
        // Covers 100 to 300 on both axes, but the mask shows only 100 to 200. The point 250, 150
        // is therefore inside the button and yet cut off, and goes to the button below.
        var inside = _ui.AddControl<Button>(new(0, 0, 200, 200), view.Transform);
        inside.Clicked.Add(() => _heard.Add("inside"));
        var shrunk = _ui.AddControl<Button>(new(300, 300, 50, 50));
        // With a scale of zero no screen point can be turned back into a local one. This button is
        // added last and has no handler, so a click it took by mistake would be missing from the
        // log.
        shrunk.Transform.LocalScale = new(0, 0, 1);
        _ui.ClickAt(new(150, 150));
        _ui.ClickAt(new(250, 150));
        group.CatchesPointer = false;
        _ui.ClickAt(new(150, 150));
        Assert.Equal("inside below below", Heard());
    }

    [Fact]
    public void A_canvas_in_the_world_is_hit_through_the_camera_and_colliders_hear_what_no_canvas_takes()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.LocalPosition = new(0, 0, -10);
        var sign = new SceneObject("Sign", transform: new RectTransform()).Add<Canvas>();
        sign.Space = CanvasSpace.World;
        sign.RectTransform.Size = new(200, 100);
        // At 0.01 the 200 x 100 canvas is 2 x 1 in the world, from x 1 to 3. The button fills its
        // left half, so 1.5 hits it while 2.5 meets only bare canvas and is heard by no one.
        sign.Transform.LocalScale = new(0.01f);
        sign.Transform.Position = new(2, 0, 0);
        var button = _ui.AddControl<Button>(new(0, 0, 100, 100), sign.Transform, "button");
        button.Clicked.Add(() => _heard.Add("button"));
        var house = new SceneObject("house").Add<BoxCollider>();
        house.Transform.Position = new(-2, 0, 0);
        house.SceneObject.Add<EventTrigger>()[TriggerKind.PointerClick].Add(e => _heard.Add($"house{((PointerEvent)e).Button}"));
        _ui.Step();

        Vector2 On(Vector3 point)
        {
            var at = camera.WorldToScreen(point);
            return new(at.X, at.Y);
        }
        _ui.ClickAt(On(new(1.5f, 0, 0)));
        _ui.ClickAt(On(new(2.5f, 0, 0)));
        _ui.ClickAt(On(new(-2, 0, 0)), MouseButton.Right);
        Assert.Equal("button houseRight", Heard());
        // The pointer is still on the house, and a collider does not count as UI.
        Assert.False(_ui.Events.IsPointerOverUi);

        var drawn = sign.Drawing.Quads;
        // An image without a style draws nothing, so the first quad appears only once a style is
        // set.
        Assert.Equal(0, drawn.Length);
        button.Get<Image>()!.Style = new("plain", new());
        var quad = sign.Drawing.Quads[0];
        Assert.Equal((new Vector2(-100, -50), new Vector2(100, 0)), (quad.Origin, quad.Across));
        // The canvas has its origin in the middle, so the corner at -100, -50 becomes 2 - 1 = 1
        // and -0.5 in the world.
        Assert.Equal(new(1, -0.5f, 0), Vector3.Transform(new(quad.Origin, 0), sign.DrawingToWorld));
    }

    [Fact]
    public void A_canvas_switched_off_hides_all_on_it_from_eye_pointer_and_keys()
    {
        var style = new BoxStyle("plain", new());
        var window = _ui.Add<Canvas>(new(0, 0, 400, 400));
        var front = _ui.Add<Canvas>(new(0, 0, 200, 200), window.Transform);
        // Front has an order of its own, yet it has to vanish together with the window around it.
        // Both buttons lie at the same place, so the name that is heard tells which canvas took
        // the click.
        front.HasOwnOrder = true;
        foreach (var ground in new[] { window, front })
        {
            var button = _ui.AddControl<Button>(new(10, 10, 50, 50), ground.Transform, ground == front ? "front" : "window");
            button.Get<Image>()!.Style = style;
            button.Clicked.Add(() => _heard.Add(button.Name));
        }
        int Boxes() => Ui.Drawn.Sum(canvas => canvas.Drawing.Count) + window.Drawing.Count * (window.IsShown ? 1 : 0);
        _ui.ClickAt(new(30, 30));
        Assert.Equal(("front", 3), (Heard(), Boxes()));
        front.Enabled = false;
        _ui.ClickAt(new(30, 30));
        Assert.Equal(("window", 2), (Heard(), Boxes()));
        // Front is switched on again first, so that its silence and its missing box can only come
        // from the window being off.
        front.Enabled = true;
        window.Enabled = false;
        _ui.ClickAt(new(30, 30));
        _ui.Tap(Key.Down);
        Assert.Equal(("", 0, null), (Heard(), Boxes(), _ui.Events.Selected));
    }

    [Fact]
    public void Two_fingers_hold_two_buttons_at_once()
    {
        var left = _ui.AddControl<Button>(new(0, 0, 100, 100));
        var right = _ui.AddControl<Button>(new(200, 0, 100, 100));
        right.Clicked.Add(() => _heard.Add("right"));
        Devices.Post(new TouchEvent(1, TouchPhase.Began, new(50, 50)));
        Devices.Post(new TouchEvent(2, TouchPhase.Began, new(250, 50)));
        // Both touches arrive in one step and are told apart by their numbers. Later one is
        // cancelled and the other ends, and neither outcome may touch the other button.
        _ui.Step();
        Assert.True(left.IsPressed && right.IsPressed);
        Devices.Post(new TouchEvent(1, TouchPhase.Cancelled, new(50, 50)));
        Devices.Post(new TouchEvent(2, TouchPhase.Ended, new(250, 50)));
        _ui.Step();
        Assert.False(left.IsPressed || right.IsPressed || left.HasPointer);
        Assert.Equal("right", Heard());
    }
}
