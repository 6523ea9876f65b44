/*
 * Plays the game with touches alone, as the finger version of OneDevice. Down, Move and Up post
 * touch events and step the game after each, and the other gestures are put together from them.
 * Hold is the gate for pressing elements: it fails the test if the element is hidden or something
 * else lies in front. Whoever calls Down or Hold gets a finger number and has to hand it to Up.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

sealed class Fingers : OneDevice
{
    /// <summary>
    /// Where each finger was last, which Move needs as its start and Up as its end. Numbers count
    /// up from 1 and aren't used again.
    /// </summary>
    readonly Dictionary<long, Vector2> _places = [];
    long _lastFinger;

    public Fingers(Headless game) : base(game) => Tap(new Vector2(Screen.Size.X / 2, 1));

    public static TouchControl Control(string id) => WrackleMobileControls.Instance!.Controls.Single(one => one.Id == id);

    public static Vector2 MiddleOf(UiElement element) => element.RectTransform.ScreenRect.Center;

    public long Down(Vector2 at)
    {
        _places[++_lastFinger] = at;
        Devices.Post(new TouchEvent(_lastFinger, TouchPhase.Began, at));
        Game.Step();
        return _lastFinger;
    }

    /// <summary>
    /// With the usual 10 steps the finger goes a tenth of the way per step, and the last event lies
    /// exactly on the goal. Without the cast to float the division would give 0 until the last
    /// step.
    /// </summary>
    public void Move(long finger, Vector2 to, int steps = 10)
    {
        var from = _places[finger];
        _places[finger] = to;
        for (var step = 1; step <= steps; step++)
        {
            Devices.Post(new TouchEvent(finger, TouchPhase.Moved, Vector2.Lerp(from, to, (float)step / steps)));
            Game.Step();
        }
    }

    public void Up(long finger)
    {
        Devices.Post(new TouchEvent(finger, TouchPhase.Ended, _places[finger]));
        Game.Step();
        Wait();
    }

    public void Tap(Vector2 at) => Up(Down(at));

    /// <summary>
    /// The first touch is ended by hand, because Up also waits, and that pause would make two
    /// single taps of it.
    /// </summary>
    public void DoubleTap(UiElement element)
    {
        Devices.Post(new TouchEvent(Hold(element), TouchPhase.Ended, MiddleOf(element)));
        Game.Step();
        Up(Hold(element));
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        var finger = Down(from);
        Move(finger, to);
        Up(finger);
    }

    public long Hold(UiElement element)
    {
        Assert.True(element.IsActiveAndEnabled, $"'{element.Name}' is hidden");
        var front = Front(MiddleOf(element));
        Assert.True(front.Exists() && front.Transform.IsChildOf(element.Transform),
            $"'{element.Name}' lies under '{front.OrNull()?.Transform.HierarchyPathToString()}'");
        return Down(MiddleOf(element));
    }

    public void Tap(string id) => Up(Hold(Control(id)));

    /// <summary>
    /// At most eight drags, each no longer than half the view. With a view 200 high around y = 300
    /// and a control at y = 700, the difference of -400 is cut to -100, so the finger goes from 300
    /// to 200.
    /// </summary>
    public override void Press(Selectable control)
    {
        // A list is dragged until the control shows.
        for (var drags = 0; drags < 8 && control.GetInParents<ScrollView>() is { } list; drags++)
        {
            var view = list.Viewport.ScreenRect;
            if (view.Contains(MiddleOf(control))) break;
            var finger = Down(view.Center);
            Move(finger, view.Center + Vector2.Clamp(view.Center - MiddleOf(control), -view.Size / 2, view.Size / 2));
            Wait();
            Up(finger);
        }
        Up(Hold(control));
    }

    public override void UseTool(Vector3 place)
    {
        Select(place);
        Tap("place");
    }

    public override void TurnTool() => Tap("rotate");

    public override void PutToolAway() => Tap("cancel");

    /// <summary>
    /// Asserts that no part of the interface lies over the place, since the tap would go there and
    /// not to the town.
    /// </summary>
    public override void Select(Vector3 place)
    {
        var front = Front(OnScreen(place));
        Assert.False(front.Exists(), $"{place} lies under '{front.OrNull()?.Transform.HierarchyPathToString()}'");
        Tap(OnScreen(place));
    }

    public override void Open(PanelID window)
    {
        var id = window switch
        {
            PanelID.BuildableCreation => "build",
            PanelID.DecorationCreation => "decor",
            PanelID.AssignmentPanel => "crew",
            PanelID.TechTreePanel => "research",
            _ => "menu",
        };
        // The control may be hidden at the moment; then "town" is tapped first to bring it out.
        if (!Control(id).IsActiveAndEnabled) Tap("town");
        Tap(id);
    }

    public override void CloseWindow()
    {
        // The two drawers are closed by the same control that opens them.
        if (GameManager.UIManager!.IsPanelOpen(PanelID.BuildableCreation)) Open(PanelID.BuildableCreation);
        else if (GameManager.UIManager.IsPanelOpen(PanelID.DecorationCreation)) Open(PanelID.DecorationCreation);
        else Press("Close");
    }

    public override void TakeBuoy() => Press("SwimmingBuoy");

    public override void Sail(float seconds)
    {
        Press("Chart");
        Wait(1);
        // Both fingers stay down together while the time passes. The rudder is touched at the last
        // of the pointers under "steer".
        var throttle = Hold(Control("throttle"));
        var rudder = Hold(Control("steer").GetAllInChildren<WrackleMobilePointer>()[^1]);
        Wait(seconds);
        Up(rudder);
        Up(throttle);
        Wait(3);
        Press("MapButton");
        Wait(1);
    }

    /// <summary>
    /// An answer goes before the prompt: the first choice is taken if there is one, and with
    /// neither to press, time just passes.
    /// </summary>
    public override void GoOn()
    {
        var box = DialoguePanel.Instance!;
        if (box.Choices.FirstOrDefault() is { } answer) Press(answer.Get<Selectable>()!);
        else if (box.AdvancePrompt.Text is not null) Press(box.AdvancePrompt.Get<Button>()!);
        else Wait();
    }

    protected override void ShowCategory(BuildableCreationCategoryToggle tab) => Press(tab);

    /// <summary>
    /// The first hit that belongs to a canvas. Null means that a touch there reaches the town.
    /// </summary>
    public static SceneObject? Front(Vector2 point)
    {
        List<PointerHit> hits = [];
        EventSystem.Current!.RaycastAll(point, hits);
        return hits.Find(hit => hit.Canvas.Exists()).Object;
    }
}
