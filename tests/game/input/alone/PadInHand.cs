/*
 * Plays as someone who holds only a gamepad, by posting pad events and stepping the game so that
 * it reads them. Controls are reached by walking the selection with the direction buttons, places
 * in the world by moving the view with the left stick until they lie under the crosshair, and
 * whatever no direction leads to with the stick's pointer. GoTo, PointAt and Aim look again after
 * each step and fail the test once their limit is used up. Tap, Push and Steer do the posting for
 * the rest.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

sealed class PadInHand : OneDevice
{
    /// <summary>
    /// The number every event carries. It has to be the one the constructor connects.
    /// </summary>
    const int Pad = 1;

    public PadInHand(Headless game) : base(game)
    {
        Devices.Post(new PadConnected(Pad, "Pad", GamepadModel.XboxOne));
        Tap(PadButton.Guide);
    }

    static Selectable? Selected => EventSystem.Current!.Selected.OrNull()?.Get<Selectable>();

    /// <summary>A table is selected as a whole, and marks one of its cells itself.</summary>
    static Selectable? Cursor => Scenes.FindAll<DrifterCell>().Find(cell => cell.IsSelected);

    /// <summary>
    /// The cell goes first: while a table is selected, the event system names the table and never
    /// the cell inside it.
    /// </summary>
    static bool IsAt(Selectable control) => (Cursor.OrNull() ?? Selected) == control;

    /// <summary>
    /// Press and release each get a frame of their own, so that the game sees the button down
    /// before it sees it up. With seconds given, the button is held that long in between.
    /// </summary>
    public void Tap(PadButton button, float seconds = 0)
    {
        Devices.Post(new PadButtonEvent(Pad, button, true));
        Game.Step();
        if (seconds > 0) Wait(seconds);
        Devices.Post(new PadButtonEvent(Pad, button, false));
        Game.Step();
        Wait();
    }

    /// <summary>
    /// Ends by setting the axis back to 0, since it would otherwise stay pushed into the next
    /// action.
    /// </summary>
    public void Push(PadAxis axis, float value, float seconds)
    {
        Devices.Post(new PadAxisEvent(Pad, axis, value));
        Wait(seconds);
        Devices.Post(new PadAxisEvent(Pad, axis, 0));
        Wait();
    }

    public override void Press(Selectable control)
    {
        GoTo(control);
        Tap(PadButton.South);
    }

    public void GoTo(Selectable control)
    {
        // Takes one step at a time and plans afresh after each, because a control may move the
        // selection elsewhere than its neighbours suggest. After 40 steps, or with nothing
        // selected, the test fails.
        for (var steps = 0; !IsAt(control); steps++)
        {
            Assert.True(Selected.Exists() && steps < 40, $"No way from '{Selected.OrNull()?.Name}' to '{control.Name}'");
            Tap(FirstStep(Cursor.OrNull() ?? Selected, control));
        }
    }

    /// <summary>For what no direction leads to: with the stick's pointer.</summary>
    public void Point(UiElement target)
    {
        PointAt(target);
        Tap(PadButton.South);
        if (WrackleInputManager.IsJoystickMouse) Tap(PadButton.Back);
    }

    public void PointAt(UiElement target) => PointAt(() => target.RectTransform.ScreenRect.Center);

    public void PointAt(Vector3 place) => PointAt(() => OnScreen(place));

    /// <summary>
    /// Takes a function and not a point, since the target may move on the screen while the pointer
    /// is on its way.
    /// </summary>
    void PointAt(Func<Vector2> target)
    {
        Tap(PadButton.Back);
        Vector2 Way() => target() - WrackleInputManager.MousePosition;
        for (var frames = 0; Way().Length() > 6; frames++)
        {
            Assert.True(frames < 900, $"The pointer stays {Way()} from {target()}");
            // Slows down close to the target so as not to overshoot: full deflection from 320
            // pixels on, 0.3 at 40 pixels, and never less than 0.2.
            Steer(Way().Direction() * Math.Clamp(0.2f + Way().Length() / 400, 0, 1));
        }
        Steer(Vector2.Zero);
    }

    public override void UseTool(Vector3 place) => Select(place);

    public override void TurnTool() => Tap(PadButton.RightShoulder);

    public override void PutToolAway() => Tap(PadButton.East);

    public override void Select(Vector3 place)
    {
        Aim(place);
        Tap(PadButton.South);
    }

    /// <summary>The left stick moves the view until the place is under the crosshair.</summary>
    public void Aim(Vector3 place)
    {
        // The pattern always matches and only gives the offset a name, worked out anew for each
        // pass. The loop ends within 3 pixels of the middle of the screen.
        for (var frames = 0; OnScreen(place) - Screen.Size / 2 is var off && off.Length() > 3; frames++)
        {
            Assert.True(frames < 900, $"The crosshair stays {off} from {place}");
            // Full deflection from 210 pixels on, 0.4 at 30 pixels.
            Steer(off.Direction() * Math.Clamp(0.3f + off.Length() / 300, 0, 1));
        }
        Steer(Vector2.Zero);
    }

    public override void Open(PanelID window)
    {
        Tap(window switch
        {
            PanelID.BuildableCreation => PadButton.Down,
            PanelID.DecorationCreation => PadButton.Left,
            PanelID.GameMenu => PadButton.Start,
            _ => PadButton.Up,
        });
        // These two windows lie behind entries of the menu that Up opens, so a second choice is
        // needed.
        if (window == PanelID.AssignmentPanel) Choose("DPad_Duties");
        if (window == PanelID.TechTreePanel) Choose("DPad_Research");
    }

    public override void CloseWindow() => Tap(PadButton.East);

    public override void TakeBuoy()
    {
        Tap(PadButton.LeftShoulder);
        Choose(Assets.Get<ActionBase>("take_swimming_marker").GetLabel());
    }

    public override void Sail(float seconds)
    {
        Tap(PadButton.North);
        Wait(1);
        // Presses again only if the first press hasn't handed the stick to the town, as the stick
        // would otherwise move just the view.
        if (!WrackleInputManager.MapCameraToTownheartMovementInput) Tap(PadButton.North);
        Steer(new(0.7f, 0.7f));
        Wait(seconds);
        Steer(Vector2.Zero);
        Wait(3);
        Tap(PadButton.East);
        Wait(1);
    }

    public override void GoOn() => Tap(PadButton.South);

    protected override void ShowCategory(BuildableCreationCategoryToggle tab)
    {
        // Gives up quietly after 20 taps; it is left to the caller to notice that the tab isn't
        // on.
        for (var i = 0; i < 20 && !tab.IsOn; i++) Tap(PadButton.RightShoulder);
    }

    void Choose(string term) => Choose(new TermRef(term));

    /// <summary>
    /// Finds the entry by the text it shows. Single throws if none or several of the open entries
    /// show it.
    /// </summary>
    void Choose(TermRef entry) =>
        Press(Scenes.FindAll<ActionTrigger>().Single(trigger => trigger.GetInChildren<Label>()!.Text == entry.Text));

    /// <summary>
    /// The stick stays where it is put, so whoever steers has to finish with Vector2.Zero.
    /// </summary>
    public void Steer(Vector2 stick)
    {
        Devices.Post(new PadAxisEvent(Pad, PadAxis.LeftX, stick.X));
        Devices.Post(new PadAxisEvent(Pad, PadAxis.LeftY, stick.Y));
        Game.Step();
    }

    /// <summary>Along the shortest way; straight towards it where controls move the selection by themselves.</summary>
    static PadButton FirstStep(Selectable start, Selectable goal)
    {
        // A breadth-first search in which the list is both the queue and the record of what has
        // been seen. Each entry carries the button that began its path: for a goal reached by
        // Right and then Down, the answer is Right.
        List<(Selectable Control, PadButton? First)> reached = [(start, null)];
        for (var i = 0; i < reached.Count; i++)
        {
            var (at, first) = reached[i];
            foreach (var (next, button) in new[]
            {
                (at.FindSelectableOnUp(), PadButton.Up), (at.FindSelectableOnDown(), PadButton.Down),
                (at.FindSelectableOnLeft(), PadButton.Left), (at.FindSelectableOnRight(), PadButton.Right),
            })
            {
                if (next == goal) return first ?? button;
                // Known controls are skipped, which ends the search even where neighbours lead in
                // a circle.
                if (next.Exists() && next.IsActiveAndEnabled && !reached.Exists(known => known.Control == next))
                    reached.Add((next, first ?? button));
            }
        }
        // No path was found, so the button follows the larger distance on the screen, where Y
        // grows upwards. A goal 50 to the right and 20 below gives Right.
        var way = goal.RectTransform.ScreenRect.Center - start.RectTransform.ScreenRect.Center;
        if (MathF.Abs(way.X) > MathF.Abs(way.Y)) return way.X > 0 ? PadButton.Right : PadButton.Left;
        return way.Y > 0 ? PadButton.Up : PadButton.Down;
    }
}
