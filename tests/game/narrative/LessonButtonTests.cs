using System.Globalization;
using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whatever a lesson tells the player to press does something when that line has been heard.</summary>
public sealed partial class LessonButtonTests
{
    /// <summary>What a finger is told, and what it then does.</summary>
    static readonly (string Words, Action<Fingers> Do)[] Taps =
    [
        ("tap the ringed flippers", player => player.TakeBuoy()),
        ("Tap Build", player => player.Open(PanelID.BuildableCreation)),
        ("Tap the arrows by the clock", player => player.Press("Two")),
        ("Open the chart", player => player.Press("Chart")),
        ("hold Forward", player =>
        {
            var finger = player.Hold(Fingers.Control("throttle"));
            player.Wait(1);
            player.Up(finger);
        }),
        ("tap the little house", player => player.Press("MapButton")),
        ("tap Town, then Crew", player => player.Open(PanelID.AssignmentPanel)),
        ("Tap Town, Research", player => player.Open(PanelID.TechTreePanel)),
    ];

    [GeneratedRegex(@"\{CTLM:([\d,]+)\}")]
    static partial Regex Buttons { get; }

    /// <summary>All that a press may change, but for the talk itself.</summary>
    static string Situation(Town town)
    {
        var windows = GameManager.UIManager!.OpenPanels.Select(open => open.ID)
            .Except([PanelID.DialoguePanel, PanelID.Achievement]);
        var duties = town.Drifters.SelectMany(drifter => drifter.Assignments).Sum(duty => (int)duty.Priority);
        var (ship, view) = (town.Chart.Townheart.Transform, CameraController.MainCamera!.Transform);
        return $"{UIManager.State} [{string.Join('+', windows)}] {DPad.Instance!.IsMenuOpen} {GameSpeedManager.GameSpeed} "
            + $"{GameManager.CursorManager!.Properties} {Selector.Selection.OrNull()?.ObjectToSelect} {duties} "
            + $"{WrackleInputManager.MapCameraToTownheartMovementInput} {ship.Position:0.0} {ship.Forward:0.00} "
            + $"{view.Position:0.0} {view.Forward:0.00}";
    }

    static void Press(Town town, int action, DeviceKind kind)
    {
        var element = InputPlayer.First.FirstBinding(action, kind)!.Value.Element;
        void Post(bool isDown) => Devices.Post(kind == DeviceKind.Keyboard
            ? new KeyEvent(element.Key, isDown)
            : new PadButtonEvent(1, Enum.Parse<PadButton>($"{(PadElement)element.Id}"), isDown));
        Post(true);
        town.Run(0.2f);
        Post(false);
    }

    [Theory]
    [InlineData(DeviceKind.Keyboard)]
    [InlineData(DeviceKind.Gamepad)]
    [InlineData(DeviceKind.Touch)]
    public void What_a_line_says_to_press_works_when_it_has_been_heard(DeviceKind kind)
    {
        List<string> idle = [];
        var tried = 0;
        foreach (var lesson in StoryWalk.Lessons)
            for (var i = 0; ; i++)
            {
                using var town = Town.Start(drifters: 2, researched: true);
                var talk = Assets.Get<DialogueTreeProperties>(lesson);
                var lines = talk.Nodes.OfType<DialogueNodeSentenceProperties>().Where(line => Orders(line).Length > 0).ToList();
                if (i >= lines.Count) break;
                Screen.Set(new(1280, 800));
                town.Run(1);
                var player = kind == DeviceKind.Keyboard ? null : OneDevice.Take(kind, town.Game);
                var words = Words(lines[i]);
                if (Regex.IsMatch(words, "On the chart|back aboard. We're")) town.OpenChart();
                if (words.Contains("on a box in his row"))
                {
                    GameManager.UIManager!.DisplayPanel(PanelID.AssignmentPanel);
                    town.Run(1);
                    (player as PadInHand)?.GoTo(Scenes.FindAll<DrifterDutiesRow>().Find(row => row.AgentReference.Exists())!
                        .GetInChildren<AssignmentBox>()!);
                }
                talk.StartDialogue(lines[i], isRepeat: true);
                // A window doesn't hold up what the player has asked for.
                town.Run(0.1f);
                town.Hear();
                town.Run(1);
                foreach (var (name, press) in Orders(lines[i]))
                {
                    var before = Situation(town);
                    press(town, player);
                    town.Run(1);
                    tried++;
                    if (Situation(town) == before) idle.Add($"{name} in '{words}': {before}");
                }
            }
        Assert.True(idle.Count == 0, string.Join('\n', idle));
        Assert.InRange(tried, Taps.Length, 100);

        string Words(DialogueNodeSentenceProperties line)
        {
            var variant = kind == DeviceKind.Touch ? "_Touch" : kind == DeviceKind.Gamepad ? "_Gamepad" : "-";
            return (line.Wordings.FirstOrDefault(one => one.Term.EndsWith(variant)) ?? line.Wordings.First()).FallbackText;
        }

        (string Name, Action<Town, OneDevice?> Press)[] Orders(DialogueNodeSentenceProperties line) => kind == DeviceKind.Touch
            ?
            [
                .. from tap in Taps
                where Words(line).Contains(tap.Words)
                select (tap.Words, (Action<Town, OneDevice?>)((_, player) => tap.Do((Fingers)player!))),
            ]
            :
            [
                .. from button in Buttons.Matches(Words(line))
                from id in button.Groups[1].Value.Split(',')
                let action = int.Parse(id, CultureInfo.InvariantCulture)
                select (id, (Action<Town, OneDevice?>)((town, _) => Press(town, action, kind))),
            ];
    }
}
