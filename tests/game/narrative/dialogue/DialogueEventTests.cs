using WrackleGame;

namespace Wrackle.Tests;

public sealed class DialogueEventTests
{
    static void Play(Town town, string name, string dialogueEvent)
    {
        Content.LoadText($"DialogueTreeProperties {name}: {{ script: {{ main: [{{ do: [{{ kind: {dialogueEvent} }}] }}] }} }}");
        town.Talk(name);
        town.Hear();
    }

    [Fact]
    public void Speed_zero_stops_the_game_and_a_second_time_starts_it_again()
    {
        using var town = Town.Start(drifters: 1);
        Play(town, "stop", "DialogueEventSetGameSpeed, speed: Zero");
        Assert.Equal(GameSpeed.Zero, GameSpeedManager.GameSpeed);
        town.Talk("stop");
        town.Hear();
        Assert.Equal(GameSpeed.One, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void Bearings_go_to_fitting_landmarks_of_the_region_and_spare_one_that_has_its_own()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        Assert.True(WorldManager.TryReturnCurrentRegion(out var region));
        var caches = region.Landmarks.Where(place => (place.ScoutingId & WorldMapScoutingId.Cache) != 0).ToList();
        var others = region.Landmarks.Except(caches).Where(place => !place.IsBearingActive()).ToList();
        const string Update = "DialogueEventUpdateBearings, mode: CurrentRegion, scoutingIds: Cache, bearingFeatures: ";

        Play(town, "first", Update + "Compass, scoutingState: Confirmed");
        Play(town, "second", Update + "Marker");
        Assert.NotEmpty(caches);
        Assert.All(caches,
            place =>
                Assert.True(place is { BearingFeatures: BearingFeatures.Compass, ScoutingState: >= ScoutingState.Confirmed }));
        Assert.All(others, place => Assert.False(place.IsBearingActive()));

        Play(town, "third", Update + "Marker, overrideActiveBearing: true");
        Assert.All(caches, place => Assert.Equal(BearingFeatures.Marker, place.BearingFeatures));
    }

    [Theory]
    [InlineData(60, 0)]
    [InlineData(260, 1)]
    public void An_action_is_switched_on_only_within_swimming_reach(float distance, int errors)
    {
        using var town = Town.Start(drifters: 1);
        var church = town.Landmark("OldChurch_StartTile", (distance, 0));
        Play(town, "climb", "DialogueEventToggleLandmarkAction, actionToToggle: LandmarkActionRevealMapInteractable");
        Assert.Equal((errors == 0, errors), (church.Action<LandmarkActionRevealMap>().IsToggled, town.TakeLog().Length));
    }

    [Fact]
    public void The_trumpet_puts_Bruno_ahead_of_the_town_with_a_bearing()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var before = town.Landmarks.FindAll(place => place.Enabled);
        town.Talk("d_trumpet");
        town.Hear();
        var raft = Assert.Single(town.Landmarks.Except(before), place => place.Enabled);
        Assert.True(raft.WorldPosition.X > town.Position.X && raft.IsBearingActive());
    }

    [Fact]
    public void A_quest_starts_a_passage_when_its_conditions_are_met_and_can_repeat_it_after_loading()
    {
        using var town = Town.Start(drifters: 1, content: """
            DialogueTreeProperties errand:
              script:
                QuestAccepted: [Off we go.]
                hurry: { lines: [Steady on.], when: [{ kind: GameEventObjective, gameEventType: DialogueStarted }] }
            QuestProperties errand:
              dialogueTree: errand
              objectives: { groups: [[0]], list: [{ id: 0, kind: GameEventObjective, gameEventType: DialogueResponse }] }
            """);
        Play(town, "begin", "DialogueEventStartQuest, questProperties: errand");
        town.Hear();
        town.Run(0.2f);
        GameEventDispatcher.Dispatch(GameEventType.DialogueStarted);
        GameEventDispatcher.Dispatch(GameEventType.DialogueStarted);
        Assert.Equal(["Steady on."], town.HearWords());

        town.SaveAndLoad();
        town.Run(0.2f);
        Assert.Single(GameManager.StoryManager!.ActiveQuests).RepeatLastDialogue();
        Assert.Equal(["Steady on."], town.HearWords());
    }

    [Fact]
    public void Roles_follow_what_is_selected()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 8, rope 4");
        var (roles, drifter) = (StoryManager.DialogueContext, town.Drifters[0]);
        Selector.Select(drifter.SelectionLink);
        Assert.Equal(drifter.Descriptor, roles.GetActor(DialogueContext.ActorType.SelectedDrifter));

        var site = town.Place("crate_stack", (6, 0));
        town.RunUntil(() => site.AssignedProject is { Assignments.Count: > 0 });
        Selector.Select(site.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        Assert.Null(roles.GetActor(DialogueContext.ActorType.SelectedDrifter));
        Assert.Equal(drifter.Descriptor, roles.GetActor(DialogueContext.ActorType.BuildableDrifter));

        Selector.DeselectAll();
        town.RunUntil(() => site.BuildPhase == BuildPhase.Finished);
        Assert.Null(roles.GetActor(DialogueContext.ActorType.BuildableDrifter));
    }
}
