using System.Numerics;
using System.Text.RegularExpressions;
using WrackleGame;
using static WrackleGame.RadioMessageManagerState;

namespace Wrackle.Tests;

public class RadioTests
{
    static RadioMessagesManager Radio => GameManager.RadioMessagesManager;

    static List<string> Calls => [.. Radio.ReturnPendingRadioMessages().Select(message => message.Properties.Name)];

    static List<RadioMessagePanelOption> Cards =>
        [.. Scenes.FindAll<RadioMessagePanelOption>().OrderBy(card => card.SceneObject.Name)];

    static AgentDescriptor Gudrun => Assets.Get<AgentProfile>("gudrun").GetDescriptor();

    /// <summary>As the shack's panel lists them.</summary>
    static List<string> Trades(Town town)
    {
        Selector.Select(town.Buildings("radio_station")[0].SceneObject, ObjectType.Buildable, playSelectionSound: false);
        town.Run(0.2f);
        var list = Scenes.FindFirst<RadioPanel>()!.GetInChildren<Dropdown>()!;
        list.Open();
        List<string> trades = [.. list.Items.Where(item => item.SceneObject.ActiveSelf)
            .Select(item => Regex.Replace(item.Label!.Text, "<.*?>", ""))];
        list.Close();
        Selector.DeselectAll();
        return trades;
    }

    [Fact]
    public void The_radio_wakes_after_its_quest_and_a_picked_caller_gets_a_bearing_and_is_rescued()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var shack = town.Place("radio_station", at: (8, 0), finished: true);
        town.Run(6);
        Assert.Equal("Only static here: sail east", Alert(shack));

        Town.CompleteQuest("first_signal");
        town.Run(4.5f);
        Assert.Equal(WaitingForRadioStation, Radio.State);
        town.Run(1);
        // Whoever comes finds its panel, though nobody has clicked the words away.
        Selector.Select(shack.SceneObject, ObjectType.Buildable, playSelectionSound: false);
        town.Run(0.5f);
        Assert.Same(shack, Scenes.FindFirst<BuildablePanel>()?.Buildable);
        Assert.Equal("See to whoever is talking first",
            Scenes.FindFirst<RadioPanel>()!.GetInChildren<NonInteractableTooltip>()!.Reason);
        Assert.Equal(["We can answer a call. Come to the shack and pick one. Over."], town.HearWords());
        Assert.Equal("Voices waiting", Alert(shack));
        Assert.True(shack.GetInChildren<RadioSignalEffect>().Exists());

        town.Game.Click(Scenes.FindAll<DrifterOverviewToggle>()
            .Single(toggle => toggle.Filter == DrifterOverview.Filters.RadioMessage));
        town.Run(0.5f);
        town.Game.Click("Listen in");
        town.Run(0.5f);
        town.Game.Click(Cards.Single(card => card.RadioMessage!.Sender == Gudrun));
        town.Run(0.1f);
        Assert.Contains("Stuck.", town.HearWords());
        town.Run(0.5f);
        Assert.Equal("Busy with A Voice on the Air", Alert(shack));
        Assert.False(shack.GetInChildren<RadioSignalEffect>().Exists());

        town.SaveAndLoad();
        var read = town.Listen(GameEventType.RadioMessageRead);
        town.Run(0.5f);
        Assert.Equal(ProcessingRadioSignal, Radio.State);
        Assert.True(WorldMapCompass.HasBearingTo(Assert.Single(PlacesOf(town, Gudrun)).ScoutingId));
        Assert.Equal("Engineer", Trades(town)[0]);
        Rescue(town, Gudrun);
        Assert.Equal("Chemist", Trades(town)[0]);
        Assert.Equal((WaitingForRadioSignals, 1), (Radio.State, read.Count));

        // Not even her death brings her back on the air.
        Gudrun.Agent!.KillAgent();
        town.Run(1);
        Assert.Equal("Chemist", Trades(town)[0]);
        town.SaveAndLoad();
        Assert.DoesNotContain("call_gudrun", Calls);
    }

    [Fact]
    public void A_shack_that_is_built_early_names_the_quest_that_must_come_first_instead_of_sending_the_town_east()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var shack = town.Place("radio_station", at: (8, 0), finished: true);
        StoryManager.StartQuest(Assets.Get<QuestProperties>("ask_a_local"), null);
        town.Hear();
        town.Run(1);
        Assert.Equal("Busy with Ask a Local", Alert(shack));
    }

    [Fact]
    public void A_shack_that_waits_for_the_capsule_to_be_fetched_names_that_quest()
    {
        using var town = OnTheAir();
        StoryManager.StartQuest(Assets.Get<QuestProperties>("special_delivery"), null);
        town.HearOut();
        town.Run(1);
        Assert.Equal("Busy with Special Delivery", Alert(town.Buildings("radio_station")[0]));
    }

    [Fact]
    public void A_sea_without_a_story_promises_neither_voices_nor_specialists_nor_gulls_nor_a_rocket()
    {
        using var town = Town.Start(drifters: 1, world: "classic_world");
        var shack = town.Place("radio_station", at: (8, 0), finished: true);
        town.Run(1);
        Assert.Equal("Nobody calls in this sea", Alert(shack));
        foreach (var node in (string[])["rocketry", "doctoring", "wireless", "gull_keeping"])
            Assert.Contains("Only a game with the story brings this",
                Assets.Get<TechTreeNode>(node).Requirements.Select(need => need.GetText()));
    }

    [Fact]
    public void A_caller_who_was_sailed_past_calls_again_from_ahead_and_is_in_the_world_once()
    {
        using var town = OnTheAir();
        Pick(town, "call_gudrun");
        var (first, quest) = (PlacesOf(town, Gudrun)[0], Radio.MessageUnderWay!.Quest!);
        SailTo(town, first.WorldPosition.X + 2900);
        Assert.Equal(ProcessingRadioSignal, Radio.State);

        SailTo(town, first.WorldPosition.X + 3100);
        Assert.Equal((Quest.State.Failed, WaitingForRadioSignals), (quest.QuestState, Radio.State));

        Pick(town, "call_gudrun");
        Assert.True(Assert.Single(PlacesOf(town, Gudrun)).WorldPosition.X > town.Position.X);
        Rescue(town, Gudrun);
    }

    [Fact]
    public void Whoever_has_called_is_not_sighted_on_a_second_raft_nor_after_his_death_among_us()
    {
        using var town = OnTheAir(day: 40);
        var emeric = Assets.Get<AgentProfile>("emeric").GetDescriptor();
        Pick(town, "call_again_emeric");
        StoryManager.StartScenario(Assets.Get<ScenarioBase>("voyage"));
        ClimbLookout();
        Assert.Single(PlacesOf(town, emeric));

        Rescue(town, emeric);
        emeric.Agent!.KillAgent();
        town.RunUntil(() => !town.Community.HasActor(emeric), 300);
        ClimbLookout();
        Assert.Empty(PlacesOf(town, emeric));

        void ClimbLookout() => GameManager.WorldManager!.World!.AllRegions
            .First(region => !region.Flags.HasFlag(WorldRegionFlags.Scouted) && region.TryReturnScoutingLandmark(out _))
            .Scout(town.Drifters[0], scoutNeighbors: false);
    }

    [Theory]
    [InlineData(2, true, WaitingForRadioSignals)]
    [InlineData(3, false, WaitingForRadioSignals)]
    [InlineData(3, true, ReceivingRadioSignals)]
    public void The_next_calls_come_three_days_on_and_in_new_waters(int days, bool entersRegion, RadioMessageManagerState state)
    {
        using var town = OnTheAir();
        Pick(town, "call_roof");
        Radio.MessageUnderWay!.Quest!.SetFailed();
        SkipDays(days);
        if (entersRegion) GameEvent.Dispatch(GameEventType.RegionEntered);
        GameEvent.Dispatch(GameEventType.TransitionedFromMapView);
        Assert.Equal(state, Radio.State);
    }

    [Fact]
    public void A_shack_that_was_saved_before_its_first_voices_hears_them_in_new_waters()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        StoryManager.StartScenario(Assets.Get<ScenarioBase>("voyage_fallback"));
        town.Place("radio_station", at: (8, 0), finished: true);
        Town.CompleteQuest("first_signal");
        town.Run(3);
        town.SaveAndLoad();
        town.Run(6);
        Assert.Equal("Only static here: sail east", Alert(town.Buildings("radio_station")[0]));
        SailTo(town, town.Position.X + 400);
        Assert.True(Radio.IsReceivingRadioSignals);
    }

    [Fact]
    public void A_silent_shack_sends_the_town_east_only_when_new_waters_bring_voices()
    {
        using var town = OnTheAir();
        var shack = town.Buildings("radio_station")[0];
        Pick(town, "call_roof");
        Radio.MessageUnderWay!.Quest!.SetFailed();
        town.Run(0.5f);
        Assert.Equal("Only static here: sail east from day 4 on", Alert(shack));
        SkipDays(3);
        Assert.Equal("Only static here: sail east", Alert(shack));

        GameSettings.Instance!.GameplaySettings.RadioMessages =
            Array.ConvertAll(["call_roof", "call_gudrun"], Assets.Get<RadioMessageProperties>);
        Town.CompleteQuest("room_for_two");
        GameManager.AgentManager!.SpawnStartingAgent(Gudrun);
        town.Run(0.5f);
        Assert.Equal("Only static here: nobody calls for now", Alert(shack));
    }

    [Theory]
    [InlineData("call_stock", "anselm")]
    [InlineData("call_roof", "ida")]
    public void An_errand_keeps_the_radio_busy_though_its_caller_is_aboard_until_the_town_has_sailed_past(
        string call, string caller)
    {
        using var town = OnTheAir();
        Town.CompleteQuest("launch");
        Pick(town, call);
        var quest = Radio.MessageUnderWay!.Quest!;
        GameManager.AgentManager!.SpawnStartingAgent(Assets.Get<AgentProfile>(caller).GetDescriptor());
        town.Run(0.5f);
        Assert.Equal((Quest.State.Started, ProcessingRadioSignal), (quest.QuestState, Radio.State));

        SailTo(town, quest.GetVariableValue<ISpawner>(1)!.WorldPosition.X + 3100);
        Assert.Equal((Quest.State.Failed, WaitingForRadioSignals), (quest.QuestState, Radio.State));
    }

    [Fact]
    public void Who_calls_again_drops_another_crate_ahead_also_when_the_town_is_saved_while_he_speaks()
    {
        using var town = OnTheAir();
        Town.CompleteQuest("launch");
        Pick(town, "call_stock");
        SailTo(town, Radio.MessageUnderWay!.Quest!.GetVariableValue<ISpawner>(1)!.WorldPosition.X + 3100);
        RadioMessageEvent.DispatchReceived(
            Radio.ReturnPendingRadioMessages().Single(message => message.Properties.Name == "call_stock"));
        town.Run(0.5f);

        town.SaveAndLoad();
        town.Hear();
        SailTo(town, town.Position.X + 50);
        Assert.Equal(Quest.State.Started, Radio.MessageUnderWay?.Quest?.QuestState);
    }

    [Fact]
    public void Nobody_on_board_is_shown_as_the_caller_but_the_errand_itself()
    {
        using var town = OnTheAir();
        Pick(town, "call_roof");
        town.Game.Click(Scenes.FindAll<DrifterOverviewToggle>()
            .Single(toggle => toggle.Filter == DrifterOverview.Filters.RadioMessage));
        town.Run(0.5f);
        var ida = Assets.Get<AgentProfile>("ida").GetDescriptor();
        AssertNamed(ida.Name);
        GameManager.AgentManager!.SpawnStartingAgent(ida);
        town.Run(0.5f);
        AssertNamed("Room for Two");

        // Whole, and beside a window that is open.
        void AssertNamed(string name)
        {
            Selector.Select(town.Heart.SceneObject, ObjectType.Buildable, playSelectionSound: false);
            town.Run(0.5f);
            var tag = Scenes.FindFirst<DrifterOverview>()!.GetAllInChildren<Label>().Single(label => label.Text == name);
            Assert.Equal(tag.RectTransform.Size, Vector2.Max(tag.TextRect.Size, tag.RectTransform.Size));
            var window = Scenes.FindFirst<BuildablePanel>()!.RectTransform.ScreenRect;
            Assert.False(tag.RectTransform.ScreenRect.Overlaps(window));
        }
    }

    [Fact]
    public void Whoever_sails_away_from_an_errand_is_warned_once_each_time_and_told_when_it_is_lost_not_only_by_a_load()
    {
        using var town = OnTheAir();
        Town.CompleteQuest("launch");
        Pick(town, "call_stock");
        var place = Radio.MessageUnderWay!.Quest!.GetVariableValue<ISpawner>(1)!.WorldPosition.X;
        foreach (var (distance, notices) in new[]
        {
            (1400, ""), (1600, "behind"), (1700, "behind"), (0, ""), (2990, "behind"), (3010, "lost"),
        })
        {
            SailTo(town, place + distance, entersRegion: false);
            Assert.Equal(notices, Told());
            town.SaveAndLoad();
            town.Run(0.2f);
            Assert.Equal(notices, Told());
        }

        string Told() => string.Join(' ', town.Notices()
            .Where(notice => notice.ObjectOfInterest is QuestObjectOfInterest { Quest.Name: "damaged_stock" })
            .Select(notice => notice.Properties.Name == "notice_quest_failed" ? "lost" : "behind"));
    }

    [Fact]
    public void Anselm_stops_calling_from_above_when_he_comes_down()
    {
        using var town = OnTheAir();
        Town.CompleteQuest("launch");
        Assert.Contains("call_stock", Calls);
        Town.CompleteQuest("special_delivery");
        Assert.DoesNotContain("call_stock", Calls);
    }

    [Fact]
    public void Whoever_has_come_aboard_goes_off_the_air_at_once_and_a_card_that_still_shows_the_call_starts_nothing()
    {
        using var town = OnTheAir();
        GameManager.UIManager!.DisplayPanel(PanelID.RadioMessagePanel);
        town.Run(0.5f);
        GameManager.AgentManager!.SpawnStartingAgent(Gudrun);
        Assert.DoesNotContain("call_gudrun", Calls);
        town.Game.Click(Cards.Single(card => card.RadioMessage!.Sender == Gudrun));
        Assert.False(StoryManager.HasAnyActiveQuest());
    }

    [Fact]
    public void A_caller_without_a_distress_signal_is_placed_once_however_often_his_talk_reports_back()
    {
        using var town = OnTheAir();
        var message = Radio.ReturnPendingRadioMessages()[0];
        message.OnDialogueResponse(DialogueResponseType.Yes, null);
        message.OnDialogueResponse(DialogueResponseType.EndOfDialogue, null);
        Assert.Equal(BearingFeatures.Compass | BearingFeatures.Marker,
            Assert.Single(PlacesOf(town, message.Sender)).BearingFeatures);
    }

    [Fact]
    public void The_row_of_cards_pages_and_opens_at_its_start_and_only_cards_that_were_shown_stop_being_new_also_after_a_load()
    {
        using var town = OnTheAir(day: 48);
        var count = Calls.Count;
        GameManager.UIManager!.DisplayPanel(PanelID.RadioMessagePanel);
        town.Run(0.5f);
        var panel = Scenes.FindFirst<RadioMessagePanel>()!;
        Button? Arrow(string side) => panel.GetAllInChildren<Button>().Find(button => button.SceneObject.Name == side);
        Assert.False(Arrow("Left").Exists());
        town.Game.Click(Arrow("Right")!);
        Assert.Equal(Calls[1..4], Cards.Select(card => card.RadioMessage!.Properties.Name));
        town.Game.Tap(Key.Escape);
        town.Run(0.5f);
        GameManager.UIManager!.DisplayPanel(PanelID.RadioMessagePanel);
        town.Run(0.5f);
        Assert.Equal(Calls[..3], Cards.Select(card => card.RadioMessage!.Properties.Name));
        town.Game.Tap(Key.Escape);
        town.Run(0.5f);

        var calls = Calls;
        town.SaveAndLoad();
        Assert.Empty(town.HearWords());
        Assert.Equal(calls, Calls);
        Assert.Equal(count - 4, Radio.ReturnPendingRadioMessages().Count(message => message.IsNew));
    }

    [Fact]
    public void A_gamepad_walks_to_the_last_call_and_answers_it()
    {
        using var town = OnTheAir(day: 48);
        town.Game.TakeGamepad();
        GameManager.UIManager!.DisplayPanel(PanelID.RadioMessagePanel);
        town.Run(0.5f);
        var calls = Calls;
        foreach (var _ in calls) town.Game.Tap(PadButton.Right);
        town.Game.Tap(PadButton.South);
        Assert.Equal(calls[^1], Radio.MessageUnderWay?.Properties.Name);
    }

    [Fact]
    public void A_call_that_was_saved_in_the_middle_of_its_talk_is_not_lost()
    {
        using var town = OnTheAir();
        RadioMessageEvent.DispatchReceived(Radio.ReturnPendingRadioMessages().Single(call => call.Sender == Gudrun));
        town.Run(0.5f);

        town.SaveAndLoad();
        town.Run(0.5f);
        Assert.Contains("Stuck.", town.HearWords());

        Assert.Equal(ProcessingRadioSignal, Radio.State);
        Rescue(town, Gudrun);
    }

    [Fact]
    public void A_specialist_does_not_begin_to_call_while_a_related_quest_runs_but_a_held_call_stays_across_a_load()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        var (call, related) = (Assets.Get<RadioMessageProperties>("call_gudrun"), Assets.Get<QuestProperties>("legwork"));
        Town.Override(call, "_relatedQuests", new[] { related });
        Assert.True(call.IsAvailable());
        Assert.Contains("call_gudrun", Calls);

        StoryManager.StartQuest(related, null);
        StoryManager.StartQuest(Assets.Get<QuestProperties>("travel_light"), null);
        town.Hear();

        Assert.False(call.IsAvailable());
        town.SaveAndLoad();
        Assert.Contains("call_gudrun", Calls);
    }

    [Fact]
    public void The_sign_of_a_waiting_call_leads_a_gamepad_to_the_radio()
    {
        using var town = OnTheAir();
        var player = new PadInHand(town.Game);
        Devices.Post(new PadAxisEvent(1, PadAxis.LeftTrigger, 1));
        player.Wait();
        player.Press(Scenes.FindAll<DrifterOverviewToggle>()
            .Single(sign => sign.Filter == DrifterOverview.Filters.RadioMessage).Toggle);
        Assert.True(Selector.Selection.OrNull()?.ObjectToSelect.OrNull()?.Get<Radio>().Exists());
    }

    [Fact]
    public void The_sign_of_a_waiting_call_leads_to_the_radio_again_after_the_player_has_turned_to_another_building()
    {
        using var town = OnTheAir();
        var workshop = town.Place("workshop", (-9, 0), finished: true);
        town.Run(0.5f);
        var sign = Scenes.FindAll<DrifterOverviewToggle>()
            .Single(sign => sign.Filter == DrifterOverview.Filters.RadioMessage);
        for (var time = 0; time < 2; time++)
        {
            town.Game.Click(sign);
            town.Run(1);
            Assert.True(Scenes.FindFirst<BuildablePanel>()?.Buildable.OrNull()?.Get<Radio>().Exists());
            Selector.Select(workshop.SceneObject, ObjectType.Buildable, playSelectionSound: false);
            town.Run(0.5f);
        }
    }

    static Town OnTheAir(int day = 1)
    {
        var town = Town.Start(drifters: 1, world: "story_world");
        town.Place("radio_station", at: (8, 0), finished: true);
        SkipDays(day - 1);
        Town.CompleteQuest("first_signal");
        town.RunUntil(() => Radio.IsReceivingRadioSignals);
        town.Hear();
        return town;
    }

    static void SkipDays(int days)
    {
        for (var day = 0; day < days; day++) GameManager.TimeManager!.NextDay();
    }

    static void Pick(Town town, string call)
    {
        RadioMessageEvent.DispatchReceived(Radio.ReturnPendingRadioMessages().Single(message => message.Properties.Name == call));
        town.Hear();
        town.Run(1);
    }

    static void SailTo(Town town, float x, bool entersRegion = true)
    {
        town.Shift(x - town.Position.X);
        MovementEvent.DispatchStoppedMoving();
        town.Run(1);
        if (entersRegion) GameEvent.Dispatch(GameEventType.RegionEntered);
        GameEvent.Dispatch(GameEventType.TransitionedFromMapView);
        town.Hear();
    }

    static void Rescue(Town town, AgentDescriptor caller)
    {
        var place = PlacesOf(town, caller)[0];
        town.Shift(place.WorldPosition.X - 45 - town.Position.X, place.WorldPosition.Z - town.Position.Z);
        town.Run(1);
        Assert.True(place.Action<LandmarkActionRescue>().Rescueables[0].TriggerDialogue());
        town.Hear();
        town.RunUntil(() => town.Community.HasActor(caller), maxSeconds: 300);
        town.Run(1);
        town.Hear();
    }

    static List<LandmarkSpawner> PlacesOf(Town town, AgentDescriptor caller) => town.Landmarks.FindAll(place =>
        place.LandmarkBehaviour is ActionsBehaviour landmark
        && landmark.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: false)
        && rescue.HasDescriptor(caller));

    static string Alert(Buildable shack) => Assert.Single(shack.Alerts()).Summary.Text;
}
