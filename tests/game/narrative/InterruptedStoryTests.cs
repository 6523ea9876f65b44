using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whatever the story tells: a run that is saved and loaded in the middle of it ends like one that isn't.</summary>
public sealed class InterruptedStoryTests
{
    /// <summary>What a castaway without a name waits on is drawn by lot.</summary>
    const string Stranger = nameof(TriggerableDrifterSpawn);

    static World World => GameManager.WorldManager!.World!;

    static IEnumerable<QuestProperties> Quests => Assets.All<QuestProperties>()
        .Where(quest => quest.QuestType is QuestType.Quest or QuestType.Main && StoryHands.Find(quest.Name) is null)
        .OrderBy(quest => quest.Name == StoryWalk.MainQuests[^1]);

    /// <summary>Of everything that the content can tell in that way.</summary>
    static List<Action> Begin(string happening, AgentDescriptor giver) => happening switch
    {
        "quests begin" => [.. Quests.Select(quest => (Action)(() => StoryManager.StartQuest(quest, giver)))],
        // The last one ends the game.
        "quests end" => [.. Quests.SkipLast(1).Select(quest => (Action)(() => End(new(quest, giver))))],
        "remarks" => [.. Remarks.Select(remark => (Action)(() => Trigger(remark)))],
        _ => [() => RadioMessageEvent.DispatchReceived(
            GameManager.RadioMessagesManager.ReturnPendingRadioMessages().Single(call => call.Properties.Name == happening))],
    };

    /// <summary>Of the scenario, with the castaways and quests that they bring about.</summary>
    static IEnumerable<ScenarioTriggerableBase> Remarks => StoryManager.TryGetScenarioInstance(out var scenario)
        ? scenario.Triggerables.Where(triggerable => triggerable is not TriggerableQuest
            && triggerable.ToString() != Stranger)
        : [];

    static void Trigger(ScenarioTriggerableBase triggerable)
    {
        AllowAlways(triggerable);
        triggerable.TryTrigger(null);
    }

    static void AllowAlways(ScenarioTriggerableBase triggerable) =>
        Town.Override(triggerable, "_conditions", Array.Empty<IScenarioTriggerableCondition>());

    static void End(Quest quest)
    {
        StoryManager.RestoreQuest(quest);
        quest.SetCompleted();
    }

    /// <summary>Quests, places with who waits there, and notices.</summary>
    static string Describe()
    {
        StoryManager.TryGetLogQuests(out var quests, Enum.GetValues<QuestType>());
        var places = World.AllLandmarks.Where(place => place.Enabled);
        return string.Join('\n', new[]
        {
            quests.Select(quest => $"{quest} {quest.QuestState} {quest.Objectives?.IsStarted}"),
            places.Select(place => $"{place.LandmarkBehaviour} {place.BearingFeatures} {WhoWaitsAt(place)}"),
            [$"{GameManager.RadioMessagesManager.State}"],
            Scenes.FindFirst<NotificationLog>()!.Notifications.Select(notice => $"{notice.Properties}"),
        }.SelectMany(part => part.Order(StringComparer.Ordinal)));
    }

    static string WhoWaitsAt(LandmarkSpawner place) =>
        place.LandmarkBehaviour is ActionsBehaviour landmark
        && landmark.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: false)
            ? string.Join(", ", Assets.All<AgentProfile>().Where(known => rescue.HasDescriptor(known.GetDescriptor())))
            : "";

    /// <param name="loadAfter">So many clicks; never when it is negative.</param>
    static (string End, int Clicks) Play(Town town, byte[] start, string happening, int loadAfter)
    {
        town.Load(start);
        town.HearOut();
        Dice.Shared.Seed = 1;
        foreach (var begin in Begin(happening, town.Drifters[0].Descriptor)) begin();
        var clicks = 0;
        for (var frames = 0; Talks.AreGoingOn || town.Chart.IsRevealing; frames++)
        {
            Assert.True(frames < 9000, "The talk doesn't end");
            if (clicks == loadAfter)
            {
                loadAfter = -1;
                town.SaveAndLoad();
            }
            if (DialoguePanel.Instance is { IsShown: true }) clicks++;
            Listener.Answer();
            town.Game.Step();
        }
        town.HearOut();
        return (Describe(), clicks);
    }

    [Theory]
    [InlineData("quests begin")]
    [InlineData("quests end")]
    [InlineData("call_gudrun")]
    [InlineData("call_roof")]
    public void A_load_in_the_middle_changes_nothing_about_the_end(string happening)
    {
        using var town = StoryHands.StartVoyage();
        // One of the quests is about the region's lighthouse.
        town.EnterRegion(region => region.Type == WorldRegionType.City && region.TryReturnScoutingLandmark(out _));
        town.HearOut();
        var start = town.Save();
        var (end, clicks) = Play(town, start, happening, loadAfter: -1);
        foreach (var loadAfter in new[] { 0, clicks / 3, clicks * 2 / 3, clicks - 1 })
            Assert.Equal(end, Play(town, start, happening, loadAfter).End);
    }

    [Theory]
    [InlineData("quests begin")]
    [InlineData("quests end")]
    [InlineData("remarks")]
    [InlineData("call_gudrun")]
    public void What_waits_to_be_said_is_said_after_a_load_too(string happening)
    {
        using var town = StoryHands.StartVoyage();
        town.EnterRegion(region => region.Type == WorldRegionType.City && region.TryReturnScoutingLandmark(out _));
        town.HearOut();
        foreach (var begin in Begin(happening, town.Drifters[0].Descriptor)) begin();
        var save = town.Save();
        var said = town.HearOut();
        town.Load(save);
        // Else a warning whose reason is gone would be left unsaid.
        if (happening == "remarks")
            foreach (var remark in Remarks) AllowAlways(remark);
        Assert.Equal(Lines(said), Lines(town.HearOut()));

        static IEnumerable<string> Lines(string heard) => heard.Split('\n').Order(StringComparer.Ordinal);
    }

    /// <param name="shown">What has been seen of it when the town is saved.</param>
    [Theory]
    [InlineData("nothing, for a window is open")]
    [InlineData("the way there")]
    [InlineData("all")]
    public void The_town_hears_of_its_regions_lookout_once_whenever_it_is_saved(string shown)
    {
        using var town = StoryHands.StartVoyage();
        var isBusy = shown.StartsWith("nothing");
        if (isBusy) GameManager.UIManager!.DisplayPanel(PanelID.QuestLogPanel);
        town.Run(0.1f);
        town.EnterRegion(region => region.TryReturnScoutingLandmark(out _));
        town.Run(2);
        Assert.Equal(isBusy, !town.Chart.IsOpen);
        if (shown == "all") town.HearOut();
        else if (!isBusy)
        {
            town.RunUntil(() => town.Box.Text == "Something tall.", 5);
            while (Talks.AreGoingOn)
            {
                Talks.Click();
                town.Game.Step();
            }
            Assert.True(town.Chart.IsRevealing);
        }
        town.SaveAndLoad();
        Assert.Equal(shown != "all", town.HearOut().Contains("Climb it and we'll see for miles."));
    }

    [Fact]
    public void A_lookout_that_was_shown_when_the_town_was_saved_on_the_chart_is_shown_once_it_has_arrived_there()
    {
        using var town = StoryHands.StartVoyage();
        var lookout = World.AllRegions.Where(region => !region.Flags.HasFlag(WorldRegionFlags.Visited))
            .SelectMany(region => region.GetScoutingLandmarks()).First();
        town.OpenChart();
        town.Chart.Townheart.Teleport(lookout.WorldPosition - new Vector3(90, 0, 0), Angles.FromEuler(0, 20, 0));
        town.RunUntil(() => town.Box.Text, reaches: "Something tall.", 5);
        town.SaveAndLoad();
        Assert.Contains("Climb it and we'll see for miles.", town.HearOut());
    }
}
