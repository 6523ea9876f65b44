using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever begins to talk takes nothing from under the player's pointer, at any size of the interface.</summary>
public sealed class TalkRoomTests : IDisposable
{
    /// <summary>These have the screen to themselves, or are no windows.</summary>
    static readonly PanelID[] WithoutTalks =
    [
        PanelID.DialoguePanel, PanelID.GameStart, PanelID.TownNamingPanel, PanelID.GameOver, PanelID.GameEnd, PanelID.GameMenu,
        PanelID.Achievement, PanelID.ArchitectBottomBar, PanelID.ArchitectBuildableCreation,
    ];

    readonly Town _town = Town.Start(drifters: 2, stock: "driftwood 6", content: """
        DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }
        DialogueTreeProperties lesson: { staging: Lesson, script: { main: [Tea?, Good.] } }
        DialogueTreeProperties question: { script: { main: [Tea?, { choose: { Please.: [Good.], No thanks.: [Good.] } }] } }
        """);

    readonly List<string> _faults = [];

    public static IEnumerable<object[]> Everywhere =>
        from kind in new[] { DeviceKind.Mouse, DeviceKind.Touch, DeviceKind.Gamepad }
        from scale in new[] { 1, 1.17f, 1.25f, 1.5f }
        select new object[] { kind, scale };

    static UIManager Ui => GameManager.UIManager!;

    Rect Box => _town.Box.GetInChildren<Button>()!.RectTransform.ScreenRect;

    public void Dispose() => _town.Dispose();

    [Theory]
    [MemberData(nameof(Everywhere))]
    public void Whoever_talks_moves_no_button_of_a_window_and_covers_none(DeviceKind kind, float scale)
    {
        Take(kind, scale);
        var workshop = _town.Place("workshop", (-9, 0), finished: true);
        _town.Run(1);
        foreach (var id in Enum.GetValues<PanelID>().Except(WithoutTalks).Where(id => Ui.CanDisplayPanel(id)))
            Check($"{id}", () => Ui.DisplayPanel(id));
        Check("workshop", () => Ui.DisplayPanel(workshop));
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Theory]
    [MemberData(nameof(Everywhere))]
    public void Whoever_talks_covers_no_button_of_the_chart(DeviceKind kind, float scale)
    {
        Take(kind, scale);
        _town.OpenChart();
        _town.ClickOnChart(60, 20);
        Take(kind, scale);
        _town.Run(1);
        var buttons = InFront();
        Assert.Contains(buttons, button => button.Name == "SetSail");
        foreach (var talk in new[] { "offer", "lesson" })
        {
            _town.Talk(talk);
            _town.Run(2);
            foreach (var button in buttons.Where(button => button.IsActiveAndEnabled))
                if (button.RectTransform.ScreenRect.Overlaps(Box)) _faults.Add($"{talk}: {button.Name}");
            _town.Hear();
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.17f)]
    [InlineData(1.22f)]
    [InlineData(1.25f)]
    [InlineData(1.5f)]
    public void The_button_that_goes_on_lies_beside_what_is_said(float scale)
    {
        Take(DeviceKind.Touch, scale);
        var workshop = _town.Place("workshop", (-9, 0), finished: true);
        _town.Run(1);
        Action[] ways =
        [
            () => { },
            () => Ui.DisplayPanel(PanelID.BuildableCreation),
            () => Ui.DisplayPanel(workshop),
            () =>
            {
                Ui.DisplayPanel(PanelID.BuildableCreation);
                Ui.DisplayPanel(workshop);
            },
        ];
        foreach (var (number, open) in ways.Index())
            foreach (var talk in new[] { "offer", "lesson" })
            {
                open();
                _town.Talk(talk);
                _town.Run(1);
                var button = DialoguePanel.Instance!.AdvancePrompt;
                Assert.True(button.SceneObject.ActiveInHierarchy);
                if (button.RectTransform.ScreenRect.Overlaps(Box))
                    _faults.Add($"{number} {talk}: {button.RectTransform.ScreenRect} on {Box}");
                _town.Hear();
                Ui.CloseAllPanels();
                _town.Run(1);
            }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Theory]
    [InlineData(PanelID.None)]
    [InlineData(PanelID.TechTreePanel)]
    [InlineData(PanelID.SurvivalGuide)]
    public void Answers_and_the_button_that_goes_on_are_large_enough_for_a_finger(PanelID window)
    {
        const float Fingertip = 42;
        Screen.Set(new(1280, 720));
        Take(DeviceKind.Touch, 1);
        if (window != PanelID.None) Ui.DisplayPanel(window);
        _town.Run(1);
        _town.Talk("question");
        _town.Run(0.1f);
        Assert.InRange(_town.Box.AdvancePrompt.RectTransform.ScreenRect.Height, Fingertip, 100);
        _town.Run(2);
        Assert.Equal(2, _town.Box.Choices.Count());
        Assert.All(_town.Box.Choices, answer =>
            Assert.InRange(((RectTransform)answer.Transform).ScreenRect.Height, Fingertip, 100));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.3f)]
    public void No_window_can_be_dragged_to_where_its_title_is_out_of_reach_not_even_while_somebody_talks(float scale)
    {
        Take(DeviceKind.Mouse, scale);
        var player = (Fingers)OneDevice.Take(DeviceKind.Touch, _town.Game);
        foreach (var id in Enum.GetValues<PanelID>().Except(WithoutTalks).Where(id => Ui.CanDisplayPanel(id)))
        {
            Ui.DisplayPanel(id);
            _town.Run(1);
            var title = Ui.OpenPanels[^1].OpenPanel!.SceneObject.Find("Title")?.Transform as RectTransform;
            foreach (var talk in new[] { null, "lesson", "question" })
            {
                _town.Hear();
                if (talk is not null) _town.Talk(talk);
                _town.Run(1);
                foreach (var way in new[] { Vector2.UnitY, -Vector2.One, Vector2.UnitY, Vector2.One })
                {
                    if (!title.Exists()) continue;
                    var finger = player.Down(title.ScreenRect.Center);
                    player.Move(finger, title.ScreenRect.Center + way * Screen.Size, steps: 100);
                    player.Up(finger);
                    _town.Run(0.2f);
                    var screen = new Rect(Vector2.Zero, Screen.Size).Grow(1);
                    var area = ((RectTransform)title.SceneObject.Find("Close")!.Transform).ScreenRect;
                    if (!screen.Contains(area.Min) || !screen.Contains(area.Max)) _faults.Add($"{id} {talk} {way}: {area}");
                }
            }
            Ui.CloseAllPanels();
            _town.Run(1);
            _town.Hear();
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    void Check(string name, Action open)
    {
        open();
        _town.Run(1);
        var places = InFront().ToDictionary(button => button, button => button.RectTransform.ScreenRect.Center);
        _town.Talk("lesson");
        _town.Run(1);
        foreach (var (button, place) in places)
        {
            // What stood where the box is now has had to give way.
            if (!button.Exists() || !button.IsActiveAndEnabled || place.Y < Box.Max.Y) continue;
            if (!button.RectTransform.ScreenRect.Contains(place)) _faults.Add($"{name}: {button.Name} has moved from {place}");
            if (Box.Contains(button.RectTransform.ScreenRect.Center)) _faults.Add($"{name}: {button.Name} is covered");
        }
        Ui.CloseAllPanels();
        _town.Run(1);
        _town.Hear();
    }

    void Take(DeviceKind kind, float scale)
    {
        Settings.Instance!.GraphicsPlayerData.UIScale = scale;
        SettingsEvent.DispatchUIScaleChangedEvent(scale);
        if (kind != DeviceKind.Mouse) OneDevice.Take(kind, _town.Game);
    }

    static List<Selectable> InFront() => [.. Selectable.All.Where(button =>
        Fingers.Front(button.RectTransform.ScreenRect.Center) is { } front && front.Transform.IsChildOf(button.Transform))];
}
