/*
 * Turns mouse and finger input into calls on the scene objects it concerns. Each mouse or finger
 * is one Pointer, kept from its first move until it leaves, with one PointerEvent per button.
 * Input goes through Move, which makes the Pointer if needed, has Pick find what lies under it,
 * has Enter tell what was left and entered, and lets Drag carry on. Press notes what was hit and
 * who took it; Drop ends the press and decides about the click by comparing with those notes.
 * Refresh repeats the search for pointers that rest.
 */
using System.Numerics;

namespace Keel;

/// <summary>Follows the mouse and the fingers: what they are over, press, click and drag.</summary>
sealed class PointerTracker(EventSystem system)
{
    /// <summary>
    /// Seconds of unscaled time from one press to the next, not from a release to the next press.
    /// </summary>
    const float DoubleClick = 0.3f;

    /// <summary>The mouse is one thing that hovers, with several buttons that press.</summary>
    sealed class Pointer
    {
        /// <summary>
        /// An entry stays after its button is released, since the next press reads its LastClicked,
        /// PressTime and ClickCount to tell a double click.
        /// </summary>
        public readonly Dictionary<MouseButton, PointerEvent> Buttons = [];
        /// <summary>
        /// The object under the pointer first, then its parents up to the root; empty over nothing.
        /// </summary>
        public readonly List<SceneObject> Entered = [];
        public required PointerEvent Main;
        public PointerHit Hit;

        /// <summary>Where and when the UI was searched last: while both stay, so does what was found.</summary>
        public (Vector2 Point, int Changes) Searched = (default, -1);

        public bool IsHeldOnUi()
        {
            foreach (var button in Buttons.Values)
                if (button.IsHeldOnUi) return true;
            return false;
        }
    }

    const int MouseId = -1;

    readonly Dictionary<int, Pointer> _pointers = [];
    /// <summary>
    /// Scratch for Pick, cleared before each search; only the first hit is used.
    /// </summary>
    readonly List<PointerHit> _hits = [];
    /// <summary>
    /// Frame numbers, so that the answers lapse by themselves when the next frame begins.
    /// </summary>
    int _uiPressedIn = -1, _uiReleasedIn = -1;
    /// <summary>It tells a double tap.</summary>
    PointerEvent? _lastTouch;
    /// <summary>
    /// Set by the first Refresh whether or not the mouse was taken up then; afterwards only input
    /// brings the mouse in.
    /// </summary>
    bool _hasLooked;

    public bool WasUiPressed => _uiPressedIn == Frame.Number;

    /// <summary>What the mouse or the last finger is on.</summary>
    public PointerHit Under { get; private set; }

    /// <summary>Where the UI was pointed at last.</summary>
    public Vector2 UiPoint { get; private set; }

    /// <summary>
    /// False until the mouse is first moved or taken up by Refresh, and again after LeaveMouse or
    /// Release.
    /// </summary>
    public bool HasMouse => _pointers.ContainsKey(MouseId);

    public bool IsOverUi()
    {
        // A press belongs to the UI to its end: also when it closes its window, or slips off its button.
        if (WasUiPressed || _uiReleasedIn == Frame.Number) return true;
        foreach (var pointer in _pointers.Values)
            if (pointer.Hit.Canvas.Exists() || pointer.IsHeldOnUi()) return true;
        return false;
    }

    public void Take(DeviceEvent happened)
    {
        // Each case moves the pointer first: this creates the entry that _pointers[MouseId] reads,
        // and makes Hit fit the place of the event before anything is pressed or scrolled.
        switch (happened)
        {
            case MouseMoved moved:
                Move(MouseId, moved.Position);
                break;
            case MouseButtonEvent button:
                Move(MouseId, button.Position);
                if (button.IsDown) Press(_pointers[MouseId], button.Button);
                else Release(_pointers[MouseId], button.Button, mayClick: !button.IsInterrupted);
                break;
            case MouseWheel wheel:
                Move(MouseId, wheel.Position);
                var mouse = _pointers[MouseId].Main;
                mouse.Scroll = wheel.Notches;
                EventSystem.SendUp(mouse.Hit.Object, mouse, EventCalls.Scroll);
                // The same event object serves moves and presses too, which must not carry an old
                // scroll.
                mouse.Scroll = default;
                break;
            case TouchEvent touch:
                Touch(touch);
                break;
        }
    }

    public void Take(IMouseSource source)
    {
        Move(MouseId, source.ScreenPosition);
        for (var button = MouseButton.Left; button <= MouseButton.Right; button++)
        {
            // Down is asked before up, so a press and release that the source reports together
            // still make a whole click.
            if (source.GetButtonDown(button)) Press(_pointers[MouseId], button);
            if (source.GetButtonUp(button)) Release(_pointers[MouseId], button);
        }
    }

    /// <summary>What lies under a resting pointer may have changed.</summary>
    public void Refresh()
    {
        // A mouse that has rested since before this scene tells nobody where it is.
        if (!_hasLooked && Mouse.IsInside && Devices.LastUsed is DeviceKind.Mouse or DeviceKind.Keyboard)
            Move(MouseId, Mouse.Position);
        _hasLooked = true;
        foreach (var pointer in _pointers.Values) Pick(pointer);
    }

    /// <summary>Nobody listens any more: what is held is let go without a click.</summary>
    public void Release()
    {
        // Handlers run inside the loop and may change _pointers, hence the copy.
        foreach (var pointer in _pointers.Values.ToArray())
        {
            foreach (var held in pointer.Buttons.Values) Drop(held, mayClick: false);
            Enter(pointer, null);
        }
        _pointers.Clear();
    }

    /// <summary>For another device: a mouse that was left over a button would keep it lit and its tooltip up.</summary>
    public void LeaveMouse()
    {
        // A held left button keeps the mouse, so a drag isn't cut off. Otherwise the entry is
        // removed before anyone is told, and HasMouse is already false while the handlers run.
        if (Mouse.IsHeld(MouseButton.Left) || !_pointers.Remove(MouseId, out var mouse)) return;
        foreach (var held in mouse.Buttons.Values) Drop(held, mayClick: false);
        Enter(mouse, null);
    }

    /// <summary>
    /// Marks the fingers as having been told something, which makes Drop turn a long touch into a
    /// right click. The mark needs no reset, since the next touch gets a new event.
    /// </summary>
    public void TellFingers()
    {
        foreach (var (id, pointer) in _pointers)
            if (id != MouseId) pointer.Main.HasRead = true;
    }

    /// <summary>
    /// A finger lives from its first event to Ended or Cancelled. Ended may click, Cancelled only
    /// lets go; after either it hovers over nothing, so all it had entered is left before the entry
    /// goes.
    /// </summary>
    void Touch(TouchEvent touch)
    {
        var id = (int)touch.Finger;
        LeaveMouse();
        Move(id, touch.Position);
        var pointer = _pointers[id];
        if (touch.Phase == TouchPhase.Began) Press(pointer, MouseButton.Left);
        if (touch.Phase is not (TouchPhase.Ended or TouchPhase.Cancelled)) return;
        if (touch.Phase == TouchPhase.Ended) Release(pointer, MouseButton.Left);
        else foreach (var held in pointer.Buttons.Values) Drop(held, mayClick: false);
        Enter(pointer, null);
        _pointers.Remove(id);
    }

    void Move(int id, Vector2 position)
    {
        if (!_pointers.TryGetValue(id, out var pointer))
        {
            // It starts at the position given, so the first delta is zero: the new pointer enters
            // what it is on, but sends no PointerMove and no drag.
            var main = new PointerEvent(id, MouseButton.Left) { Position = position };
            _pointers[id] = pointer = new() { Main = main };
            // Main is also the left button's event, so a left press changes the very object that
            // hover calls are sent with.
            pointer.Buttons[MouseButton.Left] = main;
        }
        var delta = position - pointer.Main.Position;
        foreach (var button in pointer.Buttons.Values) (button.Position, button.Delta) = (position, delta);
        // Searched even when the pointer stood still, as the objects may have moved instead. It
        // comes before the move and drag calls so that they see the new Hit.
        Pick(pointer);
        if (delta.LengthSquared() == 0) return;
        // Copies here and below, because a handler may cause another Enter or Press that changes
        // the collections.
        foreach (var entered in pointer.Entered.ToArray())
            EventSystem.Send(entered, pointer.Main, EventCalls.PointerMove);
        foreach (var button in pointer.Buttons.Values.ToArray()) Drag(button);
    }

    void Pick(Pointer pointer)
    {
        var point = pointer.Main.Position;
        // The UI is searched again only when the point or the counter Ui.Changes differs, or when
        // a canvas stands in the world.
        if (pointer.Searched != (point, Ui.Changes) || HasWorldCanvas())
        {
            _hits.Clear();
            PointerPick.CollectUi(point, _hits);
            pointer.Hit = _hits.Count > 0 ? _hits[0] : default;
            pointer.Searched = (point, Ui.Changes);
        }
        // Without a canvas the world is searched each time, since nothing here tells when
        // colliders or the camera move. A canvas destroyed since the last search also ends up
        // here.
        if (!pointer.Hit.Canvas.Exists()) pointer.Hit = PointerPick.HitWorld(point, system.WorldLayers);
        foreach (var button in pointer.Buttons.Values) button.Hit = pointer.Hit;
        Under = pointer.Hit;
        if (pointer.Hit.Canvas.Exists()) UiPoint = point;
        Enter(pointer, pointer.Hit.Object);
    }

    // What stands in the world also moves when the camera does.
    static bool HasWorldCanvas()
    {
        for (var i = 0; i < Ui.Drawn.Count; i++)
            if (Ui.Drawn[i].Space == CanvasSpace.World) return true;
        return false;
    }

    /// <summary>Leaves and enters objects up to the one that holds both, the innermost first.</summary>
    static void Enter(Pointer pointer, SceneObject? target)
    {
        // Only the innermost object is compared; while it stays the same, nobody is told. With
        // nothing entered, a null target changes nothing either.
        if (pointer.Entered.Count > 0 ? ReferenceEquals(pointer.Entered[0], target) : target is not { }) return;
        var old = pointer.Entered.ToArray();
        // Entered is brought up to date before any handler runs. Going from a button to a label in
        // the same panel, the button gets PointerExit and the label PointerEnter, while the panel
        // is in both lists and hears nothing.
        pointer.Entered.Clear();
        for (var at = target.OrNull()?.Transform; at is { }; at = at.Parent) pointer.Entered.Add(at.SceneObject);
        var entered = pointer.Entered.ToArray();
        foreach (var left in old)
            if (!entered.Contains(left)) EventSystem.Send(left, pointer.Main, EventCalls.PointerExit);
        foreach (var come in entered)
            if (!old.Contains(come)) EventSystem.Send(come, pointer.Main, EventCalls.PointerEnter);
    }

    /// <summary>
    /// Begins a press: it notes place, hit, time and the objects concerned, then sends PointerDown
    /// and InitializePotentialDrag. Drag and Drop work from these notes.
    /// </summary>
    void Press(Pointer pointer, MouseButton which)
    {
        if (!pointer.Buttons.TryGetValue(which, out var e))
            pointer.Buttons[which] = e = new(-1 - (int)which, which) { Position = pointer.Main.Position, Hit = pointer.Hit };
        e.PressPosition = e.Position;
        e.PressHit = e.Hit;
        var under = e.Hit.Object;
        var clicked = EventSystem.FindListener<IPointerClickHandler>(under);
        e.IsHeldOnUi = e.Hit.Canvas.Exists();
        if (e.IsHeldOnUi) _uiPressedIn = Frame.Number;
        // These are set before the handlers are called, so that a handler of this press can still
        // switch MayClick or UsesDragThreshold off.
        e.MayClick = true;
        e.IsDragging = false;
        e.UsesDragThreshold = true;

        var selectable = EventSystem.FindListener<ISelectHandler>(under);
        // A left press elsewhere clears the selection, unless the edited field keeps typing. This
        // happens before PointerDown, so a handler can select its own object afterwards.
        var keepsSelection = ReferenceEquals(selectable, system.Selected) || system.EditedField is { KeepsTyping: true };
        if (which == MouseButton.Left && !keepsSelection) system.Select(null);

        var now = Clock.UnscaledNow;
        // A mouse button finds its last press in its own event; a finger gets a new event for each
        // touch, so it needs _lastTouch. The first press has a PressTime of negative infinity and
        // thus counts 1.
        var last = e.PointerId < 0 ? e : _lastTouch ?? e;
        // Presses on the same object at 1.0, 1.2 and 1.6 seconds count 1, 2 and 1, as the last gap
        // of 0.4 is too long. The old values must be read before they are overwritten below,
        // because last may be e itself.
        var isSoonAgain = ReferenceEquals(clicked, last.LastClicked) && now - last.PressTime < DoubleClick;
        e.ClickCount = isSoonAgain ? last.ClickCount + 1 : 1;
        if (e.PointerId >= 0) _lastTouch = e;
        e.PressTime = now;
        e.LastClicked = clicked;
        e.Dragged = EventSystem.FindListener<IDragHandler>(under);
        var taker = EventSystem.SendUp(under, e, EventCalls.PointerDown);
        // If nobody took PointerDown, the click handler counts as pressed. Drop clicks only the
        // object kept here, so a taker that isn't the click handler under the pointer gets no
        // click.
        e.Pressed = taker.Exists() ? taker : clicked;
        EventSystem.Send(e.Dragged, e, EventCalls.InitializePotentialDrag);
    }

    /// <summary>
    /// Runs for each button's event on every real move, and does nothing unless Press found a drag
    /// handler. The move that begins the drag also sends the first Drag.
    /// </summary>
    void Drag(PointerEvent e)
    {
        if (!e.Dragged.Exists()) return;
        if (!e.IsDragging)
        {
            var sharer = e.PointerId < 0 ? null : e.Dragged.Get<ISwipeSharer>();
            // A finger on a swipe sharer must pass the threshold even where it is switched off,
            // since ShareSwipe needs some way to tell the direction.
            var isEarly = !e.UsesDragThreshold && !sharer.Exists();
            // The threshold grows with the display's density: 10 at a density of 2 means 20
            // pixels.
            if (!isEarly && Vector2.Distance(e.Position, e.PressPosition) < system.DragThreshold * Screen.Density)
                return;
            // May put a list in place of e.Dragged, so it must come before BeginDrag and the
            // comparison with e.Pressed.
            if (sharer.Exists()) ShareSwipe(e, sharer);
            EventSystem.Send(e.Dragged, e, EventCalls.BeginDrag);
            e.IsDragging = true;
            // Dragging a list by one of its buttons is no press of that button.
            if (!ReferenceEquals(e.Pressed, e.Dragged))
            {
                // The pressed object gets its PointerUp now and is then forgotten. If it is the
                // dragged object itself, it stays pressed and may still be clicked at the end.
                EventSystem.Send(e.Pressed, e, EventCalls.PointerUp);
                e.MayClick = false;
                e.Pressed = null;
            }
        }
        EventSystem.Send(e.Dragged, e, EventCalls.Drag);
    }

    static void ShareSwipe(PointerEvent e, ISwipeSharer sharer)
    {
        var way = e.Position - e.PressPosition;
        // The longer way decides, and a tie counts as horizontal: (3, -8) gives 1, (5, 5) gives 0.
        var axis = MathF.Abs(way.Y) > MathF.Abs(way.X) ? 1 : 0;
        if (sharer.TakesSwipe(e.PressPosition, axis)) return;
        // The swipe stays with the sharer when there is no list, or when the list can't scroll
        // along this axis.
        if (e.Dragged!.GetInParents<ScrollView>() is not { } list || !list.CanScroll(axis)) return;
        e.Dragged = list.SceneObject;
        // Press sent this to the sharer only; the list must get it too before its BeginDrag.
        EventSystem.Send(e.Dragged, e, EventCalls.InitializePotentialDrag);
    }

    void Release(Pointer pointer, MouseButton which, bool mayClick = true)
    {
        // A button other than the left has no event before its first press, so its release is
        // ignored.
        if (!pointer.Buttons.TryGetValue(which, out var e)) return;
        // The frame is noted before the flag is cleared, so that IsOverUi stays true for the rest
        // of this frame.
        if (e.IsHeldOnUi) _uiReleasedIn = Frame.Number;
        e.IsHeldOnUi = false;
        Drop(e, mayClick);
    }

    /// <summary>
    /// Raises the link under the pointer and returns true, whereupon Drop sends no ordinary click.
    /// It needs the left button, the same object at press and release, and a listener for links.
    /// </summary>
    static bool ClickLink(PointerEvent e)
    {
        if (e.Button != MouseButton.Left || !e.Hit.Object.Exists() || !ReferenceEquals(e.Hit.Object, e.PressHit.Object))
            return false;
        if (e.Hit.Object.Get<Label>() is not { LinkClicked.Count: > 0 } label) return false;
        if (!label.RectTransform.ScreenToLocal(e.Position, out var local) || label.LinkAt(local) is not { } link) return false;
        label.LinkClicked.Raise(link);
        return true;
    }

    /// <summary>
    /// Ends a press in a fixed order: PointerUp, then a link or PointerClick, then EndDrag. The
    /// fields are cleared last, since the handlers still read them.
    /// </summary>
    static void Drop(PointerEvent e, bool mayClick)
    {
        var pressed = e.Pressed;
        EventSystem.Send(pressed, e, EventCalls.PointerUp);
        // The press and its end must meet the same object: what appeared in between takes no click.
        if (mayClick && e.MayClick && ClickLink(e)) pressed = null;
        // The click handler is looked up anew from the present Hit, so a press that slid off its
        // button doesn't click it.
        var isSame = pressed.Exists() && ReferenceEquals(EventSystem.FindListener<IPointerClickHandler>(e.Hit.Object), pressed);
        if (mayClick && e.MayClick && isSame)
        {
            // Who rested on a button to read about it doesn't want to press it by letting go.
            if (e.HasRead && e.IsLongTouch) e.Button = MouseButton.Right;
            // IsLongTouch is true of fingers alone, so a mouse event keeps its Button; Touch
            // discards the finger's event afterwards.
            EventSystem.Send(pressed, e, EventCalls.PointerClick);
        }
        if (e.IsDragging) EventSystem.Send(e.Dragged, e, EventCalls.EndDrag);
        (e.Pressed, e.Dragged, e.IsDragging, e.MayClick) = (null, null, false, false);
    }
}
