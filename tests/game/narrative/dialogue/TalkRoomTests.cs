/*
 * Checks where the dialogue box and its answers lie on the screen, for mouse, touch and gamepad
 * and for several screen sizes. Show sets up the screen and the device, then a test opens panels
 * or the chart, starts one of two small talks from the town's own content, and compares screen
 * rectangles. The town is a field, and xUnit makes a new instance of the class for each test case,
 * so a case starts with a fresh town and Dispose ends it.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever begins to talk moves nothing and covers nothing that the player works with, on any screen.</summary>
public sealed class TalkRoomTests : IDisposable
{
    const float Fingertip = 42;

    /// <summary>
    /// Two talks made for these tests: offer is a single line, and question ends in two answers.
    /// Neither depends on the wording of the story.
    /// </summary>
    readonly Town _town = Town.Start(drifters: 2, stock: "driftwood 6", content: """
        DialogueTreeProperties offer: { script: { main: [Tea?] } }
        DialogueTreeProperties question: { script: { main: [Tea?, { choose: { Please.: [Good.], No thanks.: [Good.] } }] } }
        """);

    /// <summary>
    /// Three devices times three screens give nine cases. The 1.3f makes the third item a float in
    /// each tuple, as interfaceScale needs.
    /// </summary>
    public static IEnumerable<object[]> Everywhere =>
        from kind in new[] { DeviceKind.Mouse, DeviceKind.Touch, DeviceKind.Gamepad }
        from screen in new[] { (1280, 720, 1), (1280, 778, 1.3f), (1024, 768, 1) }
        select new object[] { kind, screen.Item1, screen.Item2, screen.Item3 };

    public void Dispose() => _town.Dispose();

    void Show(DeviceKind kind, int width, int height, float interfaceScale)
    {
        Screen.Set(new(width, height));
        Settings.Instance!.GraphicsPlayerData.UIScale = interfaceScale;
        // The event goes out after the setting has changed, so that whoever listens finds the new
        // scale in both places.
        SettingsEvent.DispatchUIScaleChangedEvent(interfaceScale);
        if (kind != DeviceKind.Mouse) OneDevice.Take(kind, _town.Game);
    }

    [Theory]
    [MemberData(nameof(Everywhere))]
    public void Beside_dock_and_drawer_and_over_the_chart(DeviceKind kind, int width, int height, float interfaceScale)
    {
        Show(kind, width, height, interfaceScale);
        var workshop = _town.Place("workshop", (-9, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.BuildableCreation);
        GameManager.UIManager.DisplayPanel(workshop);
        // Faults are gathered over both places and reported together, so one run names each button
        // that is in the way.
        List<string> faults = [];
        Check("town");
        GameManager.UIManager.CloseAllPanels();
        _town.OpenChart();
        Check("chart");
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // Notes where the usable buttons are, starts a talk, and compares. Buttons in the foot bar
        // are left out, and so are those already hidden behind something, since the box couldn't
        // be blamed for them. The rectangles must be taken before the talk begins.
        void Check(string place)
        {
            _town.Run(1);
            var buttons = Selectable.All.Where(button => !button.GetInParents<FootBar>().Exists() && IsInFront(button))
                .ToDictionary(button => button, button => button.RectTransform.ScreenRect);
            // Asked for, since nobody else speaks up while a gamepad is in the drawer.
            Assets.Get<DialogueTreeProperties>("offer").StartDialogue(isRepeat: true);
            _town.Run(0.1f);
            var box = _town.Box.GetInChildren<Button>()!.RectTransform.ScreenRect;
            // The box's lower edge must lie in the first sixth of the height, which is 0 to 120 on
            // a screen of 720.
            Assert.InRange(box.Min.Y, 0, Screen.Size.Y / 6);
            foreach (var (button, area) in buttons)
            {
                if (!button.RectTransform.ScreenRect.Center.Near(area.Center)) faults.Add($"{place}: {button.Name} has moved");
                // Only something that belongs to the dialogue box counts as a cover here.
                if (Fingers.Front(area.Center) is { } front && front.Transform.IsChildOf(_town.Box.Transform))
                    faults.Add($"{place}: {button.Name} is covered");
            }
            foreach (var hint in Scenes.FindAll<CtlmapActionInfoBarAction>())
                if (hint.RectTransform.ScreenRect.Overlaps(box)) faults.Add($"{place}: the box lies on the hints");
            var words = _town.Box.GetInChildren<Typewriter>()!.RectTransform.ScreenRect;
            if (_town.Box.AdvancePrompt is { Text: not null } prompt && prompt.RectTransform.ScreenRect.Overlaps(words))
                faults.Add($"{place}: the button that goes on lies on what is said");
            // Hears the talk to its end, so that the next place is measured without a box on the
            // screen.
            _town.Hear();
        }

        static bool IsInFront(Selectable button) => Fingers.Front(button.RectTransform.ScreenRect.Center) is { } front
            && front.Transform.IsChildOf(button.Transform);
    }

    [Theory]
    [MemberData(nameof(Everywhere))]
    public void Answers_stand_beside_the_window_of_what_is_selected(DeviceKind kind, int width, int height, float interfaceScale)
    {
        Show(kind, width, height, interfaceScale);
        GameManager.UIManager!.DisplayPanel(_town.Place("workshop", (-9, 0), finished: true));
        Assets.Get<DialogueTreeProperties>("question").StartDialogue(isRepeat: true);
        // The answers appear only after the line has been written out, hence the two seconds.
        _town.Run(2);
        var dock = GameManager.UIManager.OpenPanels.Single(open => open.Name == "Dock").RectTransform.ScreenRect;
        // The count comes first because Assert.All passes on an empty collection.
        Assert.Equal(2, _town.Box.Choices.Count());
        Assert.All(_town.Box.Choices, answer =>
            Assert.False(((RectTransform)answer.Transform).ScreenRect.Overlaps(dock)));
    }

    [Fact]
    public void Answers_and_the_button_that_goes_on_are_large_enough_for_a_finger()
    {
        Screen.Set(new(1280, 720));
        OneDevice.Take(DeviceKind.Touch, _town.Game);
        _town.Run(1);
        _town.Talk("question");
        _town.Run(0.1f);
        // Measured while the line is still being written, when the button is there. The answers
        // are measured later, once they have replaced it.
        Assert.InRange(_town.Box.AdvancePrompt.RectTransform.ScreenRect.Height, Fingertip, 100);
        _town.Run(2);
        Assert.Equal(2, _town.Box.Choices.Count());
        Assert.All(_town.Box.Choices, answer =>
            Assert.InRange(((RectTransform)answer.Transform).ScreenRect.Height, Fingertip, 100));
    }
}
