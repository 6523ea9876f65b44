/*
 * Checks the content of talks: which lines are spoken, by whom, how questions are answered and
 * what is replayed. Talks are started by an Asker when its responses matter and by name otherwise.
 * The town then plays them out and returns the lines, with the speaker's name from Hear and
 * without it from HearWords.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What is said, by whom, and what is answered.</summary>
public sealed class DialogueTests : DialogueTest
{
    [Theory]
    [InlineData("Please.", DialogueResponseType.Yes, "Tea? Good. Milk's off.")]
    [InlineData("No thanks.", DialogueResponseType.No, "Tea?")]
    public void A_question_waits_for_its_answer(string answer, DialogueResponseType response, string said)
    {
        using var town = Start();
        var asker = new Asker("offer").Ask();
        town.Run(1);
        // Clicks "Tea?" away to reach the choices. That line is gone when the words are collected,
        // so it is put back in front below to compare the whole talk.
        town.Box.DialogueClick();
        Assert.Equal(["Please.", "No thanks."], town.Box.Choices.Select(choice => choice.Text));

        town.Game.Click(answer);
        Assert.Equal(said, string.Join(' ', town.HearWords().Prepend("Tea?")));
        // The order counts: the answer is reported first and the end of the talk after it.
        Assert.Equal([response, DialogueResponseType.EndOfDialogue], asker.Heard);
        Assert.Empty(town.Box.Choices);
    }

    [Fact]
    public void Lines_whose_conditions_fail_are_left_out()
    {
        using var town = Start();
        town.Talk("optional");
        Assert.Equal(["Unpicked.", "Nobody yet."], town.HearWords());

        // Selecting a finished store turns two conditions at once: "Picked." takes the place of
        // "Unpicked.", and "A store." is added.
        Selector.Select(town.Place("crate_stack", (6, 0), finished: true).SceneObject, ObjectType.Buildable, false);
        town.Talk("optional");
        Assert.Equal(["Picked.", "A store.", "Nobody yet."], town.HearWords());
    }

    [Fact]
    public void Each_castaway_is_announced_in_other_words_than_the_last()
    {
        using var town = Start();
        List<string> heard = [];
        // Seven rafts for six wordings: the first six announcements differ and the seventh is the
        // first again. Each raft lies 300 beyond the last, from 900 to 2700.
        for (var i = 0; i < 7; i++)
        {
            town.Landmark("castaway_raft", (900 + 300 * i, 0));
            town.Talk("d_waving");
            heard.Add(Assert.Single(town.HearWords()));
        }
        Assert.Equal(6, heard.Distinct().Count());
        Assert.Equal(heard[0], heard[6]);
    }

    [Fact]
    public void A_question_that_cannot_be_asked_is_passed_over()
    {
        using var town = Start();
        town.Talk("windows");
        GameManager.UIManager!.ClosePanel(PanelID.ResourceManagementPanel);
        town.Run(0.5f);
        // Opens the same question beforehand, so the talk's own attempt fails. It must log that
        // once and go on to "Answered." without waiting for a reply.
        PopUpDialog.Instance!.TryOpenPopUpDialog(Assets.Get<DialogProperties>("external_link"));

        Assert.Equal(["Closed.", "Answered."], town.HearWords());
        Assert.Contains("Failed to open popup", Assert.Single(town.TakeLog()).Message);
    }

    /// <summary>
    /// A passage missing from the script logs one error, and an asker without a talk logs none.
    /// Both must still be told of the end and leave neither the box busy nor the input at the
    /// buttons.
    /// </summary>
    [Theory]
    [InlineData("chat", 1)]
    [InlineData("", 0)]
    public void A_talk_with_nothing_to_play_ends(string talk, int errors)
    {
        using var town = Start();
        var asker = new Asker(talk, "Rescue").Ask();
        town.Run(0.5f);
        Assert.Equal([DialogueResponseType.EndOfDialogue], asker.Heard);
        Assert.Equal((false, false, errors), (town.Box.IsBusy, WrackleInputManager.IsAtButtons, town.TakeLog().Length));
    }

    [Fact]
    public void A_radio_message_plays_in_its_look_and_again_without_its_once_only_events()
    {
        using var town = Start();
        var (replayable, asker) = (new ReplayableDialogue(), new Asker("eventful"));
        var heard = town.Listen(GameEventType.DialogueStarted, GameEventType.DialogueResponse);
        replayable.Start(asker, isRadioMessage: true);
        town.Run(0.1f);
        Assert.True(town.Box.IsRadioLook);
        Assert.Equal([$"{town.Drifters[0].Name}: Now."], town.Hear());

        replayable.Replay();
        Assert.Equal(["Now."], town.HearWords());
        // The first play raises both events. The replay adds only the response, because the other
        // is barred from repeats.
        Assert.Equal([GameEventType.DialogueStarted, GameEventType.DialogueResponse, GameEventType.DialogueResponse], heard);
        // Still a single response after two plays: a replay is not reported to the one who first
        // asked.
        Assert.Single(asker.Heard);

        // Started as an ordinary talk and not as a radio message, after which Replay has nothing
        // to say.
        replayable.Start(new Asker("offer"), isRadioMessage: false);
        town.Hear();
        replayable.Replay();
        Assert.Empty(town.Hear());
    }

    [Fact]
    public void The_clipboard_passes_on_when_the_first_mate_dies()
    {
        using var town = Start();
        // The second name is read before the death, so it holds even if the list of drifters then
        // changes.
        var (first, second) = (town.Drifters[0], town.Drifters[1].Name);
        first.KillAgent();
        town.Talk("d_death");
        Assert.StartsWith(second, Assert.Single(town.Hear()));
    }
}
