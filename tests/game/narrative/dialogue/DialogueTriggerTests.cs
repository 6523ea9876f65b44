/*
 * Checks the triggers that start talks on game events: when they fire, when they rest, what they
 * do with the answers and how they hold up the chart. Triggers loads a TriggerOwner from text and
 * initializes its set, which must happen before any event is raised. The tests then set the
 * triggers off by an agent event, by a direct call or by handing two of them to a reveal, and read
 * the result from the talks heard.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DialogueTriggerTests
{
    /// <summary>Owns triggers as an objective does, and is interested in everything.</summary>
    public sealed class TriggerOwner : Asset, IDialogueContextProvider
    {
        [Authored] public DialogueTriggers Triggers = new();

        public DialogueTreeProperties? DialogueProperties => null;
        public IReadOnlyList<DialogueTriggerType> SupportedTriggers => Enum.GetValues<DialogueTriggerType>();

        /// <summary>
        /// Declines one type only, which is why the theory row for OnOutsiderAgentSelected expects
        /// no talk at all although the type is supported.
        /// </summary>
        public bool IsObjectInContext(object? target, DialogueTriggerType triggerType) =>
            triggerType != DialogueTriggerType.OnOutsiderAgentSelected;
    }

    /// <summary>
    /// Takes the triggers as the inside of a list, so several can be given with commas between
    /// them. Initialize ties them to the owner, which is then asked whether an object concerns it.
    /// </summary>
    static DialogueTriggers Triggers(string triggers)
    {
        Content.LoadText($"TriggerOwner owner: {{ triggers: [{triggers}] }}");
        var owner = Assets.Get<TriggerOwner>("owner");
        owner.Triggers.Initialize(owner);
        return owner.Triggers;
    }

    [Theory]
    [InlineData("OnAgentSelected", true, 1, 0)]
    [InlineData("OnAgentSelected", false, 1, 1)]
    [InlineData("OnAgentFromPlayerCommunitySelected", false, 1, 1)]
    [InlineData("OnOutsiderAgentSelected", false, 0, 0)]
    public void A_trigger_rests_while_its_talk_runs_and_a_once_only_one_for_good(string type, bool once, int first, int second)
    {
        using var town = Town.Start(drifters: 1);
        var set = Triggers($"{{ trigger: {type}, dialogue: d_ropes, triggerOnlyOnce: {(once ? "true" : "false")} }}");
        // Selects twice before anything is heard. Only one talk may come of it, since the trigger
        // rests while its own talk is running.
        Select();
        Select();
        Assert.Equal(first > 0, set.HasActiveDialogue());
        Assert.Equal(first, town.Hear().Count);
        Select();
        Assert.Equal(second, town.Hear().Count);
        // From here on the set must no longer react to the event.
        set.Uninitialize();
        Select();
        Assert.Empty(town.Hear());

        void Select() => AgentEvent.Dispatch(GameEventType.AgentSelected, town.Drifters[0]);
    }

    [Theory]
    [InlineData("Let's.", GameEventType.DialogueStarted)]
    [InlineData("Not today.", GameEventType.DialogueResponse)]
    public void Handlers_go_by_one_answer_or_by_all_of_them(string answer, GameEventType raised)
    {
        using var town = Town.Start(drifters: 1);
        // The first handler needs Yes and then EndOfDialogue, in that order; the second is content
        // with a single No.
        var set = Triggers("""
            { trigger: OnObjectiveShown, dialogue: d_heavy, triggerOnlyOnce: false, responseHandlers: [
              { responsePath: [Yes, EndOfDialogue], event: { kind: DialogueEventGameEvent, gameEventType: DialogueStarted } },
              { response: No, event: { kind: DialogueEventGameEvent, gameEventType: DialogueResponse } } ] }
            """);
        var heard = town.Listen(GameEventType.DialogueStarted, GameEventType.DialogueResponse);
        // The second round shows that a handler starts afresh with each talk: one event per round,
        // two in all.
        for (var i = 0; i < 2; i++)
        {
            set.TriggerDialogue(DialogueTriggerType.OnObjectiveShown);
            town.Hear(answer);
        }
        Assert.Equal([raised, raised], heard);
    }

    [Fact]
    public void The_chart_waits_for_its_talks_before_and_after_the_pan_each_time()
    {
        using var town = Town.Start(drifters: 1);
        var tower = town.Landmark("lighthouse", (600, 0));
        var talks = Triggers("{ dialogue: d_tower before }, { dialogue: d_tower after }").Triggers;
        for (var i = 0; i < 2; i++)
        {
            RevealSpawnerEvent.Dispatch(tower, talks[0], talks[1]);
            // Eight seconds pass without the camera arriving, because the first talk has not been
            // heard yet. The same time is enough for the pan once it has.
            town.Run(8);
            Assert.False(IsLookingAtTower());
            Assert.Equal(["Chart_HeldUp"], Scenes.FindAll<MapUIInteractable>()
                .Where(button => !button.IsInteractable).Select(button => button.NonInteractableTooltipMessage.Term).Distinct());
            Assert.Equal(["Something tall."], town.HearWords());
            town.Run(8);
            Assert.True(IsLookingAtTower());
            Assert.Single(town.Hear());
            // The second round may begin only when the chart has released the town's movement.
            town.RunUntil(() => !town.Chart.IsTownMovementBlocked, 10);
        }

        bool IsLookingAtTower() => town.Chart.WorldCameraController.Transform.Position.IsInRange(tower.WorldPosition, 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_else_speaks_between_the_lines_of_a_scene_on_the_chart(bool isPanning)
    {
        using var town = Town.Start(drifters: 1);
        var talks = Triggers("{ dialogue: d_tower before }, { dialogue: d_tower after }").Triggers;
        RevealSpawnerEvent.Dispatch(town.Landmark("lighthouse", (600, 0)), talks[0], talks[1]);
        town.RunUntil(() => town.Box.Text, reaches: "Something tall.", 10);
        // Clicks the first talk away, one step at a time, so that the other talk is asked for
        // during the pan. In the other case it is asked for while the first line still stands.
        while (isPanning && Talks.AreGoingOn)
        {
            Talks.Click();
            town.Game.Step();
        }
        town.Talk("d_grey");
        // A dot does not match a line break, so the pattern demands the scene's closing line and
        // the stranger's on the line right after it.
        Assert.Matches("Climb it.*\\n.*The Grey", town.HearOut());
    }
}
