using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Who speaks first, and who waits.</summary>
public sealed class DialogueQueueTests : DialogueTest
{
    [Fact]
    public void Talks_asked_for_at_once_play_in_turn_and_one_that_may_not_wait_is_told_so()
    {
        using var town = Start();
        List<bool> continued = [];
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded,
            end => continued.Add(((DialogueGameEvent)end!).IsToBeContinued));
        Asker[] askers = [new("chat", "other"), new("chat", "other"), new("offer") { Queue = false }, new("scene")];
        foreach (var asker in askers) asker.Ask();

        Assert.Equal(["Other.", "Other.", "Hush."], town.HearWords());
        Assert.Equal([true, false, false], continued);
        Assert.All(askers, asker => Assert.Equal([DialogueResponseType.EndOfDialogue], asker.Heard));
    }

    [Fact]
    public void A_talk_asked_for_while_the_next_one_is_delayed_waits_behind_it()
    {
        using var town = Start();
        new Asker("scene").Ask();
        new Asker("chat", "other") { Delay = 3 }.Ask();
        town.Run(1);
        town.Box.DialogueClick();
        town.Run(1);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.DialoguePanel));

        new Asker("scene").Ask();
        town.Run(3);
        Assert.Equal(["Other.", "Hush."], town.HearWords());
    }

    [Theory]
    [InlineData("scene", 1, "Hush.")]
    [InlineData("chat", 1, "One.")]
    [InlineData("chat", 30, "Other.")]
    [InlineData("lesson", 30, "One.")]
    public void The_story_doesnt_wait_until_hints_are_clicked_away(string next, float seconds, string heard)
    {
        using var town = Start();
        foreach (var _ in new[] { 1, 2 }) new Asker("lesson").Ask();
        new Asker(next, next == "chat" ? "other" : null).Ask();
        town.Run(seconds);
        Assert.Equal(heard, town.Box.Text);
    }

    [Fact]
    public void Whoever_speaks_up_waits_until_a_number_has_been_typed()
    {
        using var town = Start();
        town.Place("workshop", at: (7, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.ResourceManagementPanel);
        town.Run(0.3f);
        var field = Scenes.FindFirst<ResourceManagementInputField>()!.GetInChildren<InputField>()!;
        town.Game.Click(field);
        Devices.Post(new TextTyped("1"));
        new Asker("chat", "other").Ask();
        town.Run(1);
        Devices.Post(new TextTyped("5"));
        town.Game.Step();
        Assert.Equal(("15", true, false), (field.Text, field.IsEditing, town.Box.IsShown));

        town.Game.Tap(Key.Enter);
        town.Run(0.2f);
        Assert.True(town.Box.IsShown);
    }

    [Theory]
    [InlineData("chat", true)]
    [InlineData("lesson", false)]
    [InlineData("scene", false)]
    public void Whoever_speaks_up_waits_until_the_player_has_built_unless_it_is_about_that_or_stops_the_game(
        string talk, bool waits)
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 30", content: Scripts);
        Action[] works =
        [
            () => town.Game.Click(Selectable.All.Single(control => control.Name == "Build")),
            () => Assets.Get<PlaceableProperties>("crate_stack").ActivateCursor((_, _) => { }),
            () => GameManager.CursorManager!.Activate(Assets.Get<CursorProperties>("swimming_marker")),
        ];
        foreach (var begin in works)
        {
            begin();
            town.Run(1);
            if (GameManager.UIManager!.IsPanelOpen(PanelID.BuildableCreation))
                Devices.Post(new MouseMoved(Scenes.FindFirst<BuildableCreation>()!.Board.ScreenRect.Center, Vector2.One));
            town.Game.Step();
            new Asker(talk).Ask();
            town.Run(1);
            Assert.Equal(!waits, town.Box.IsShown);

            GameManager.CursorManager!.Deactivate(cancelled: true);
            GameManager.UIManager.ClosePanel(PanelID.BuildableCreation);
            town.Run(1);
            Assert.True(town.Box.IsShown);
            town.Hear();
        }
    }
}
