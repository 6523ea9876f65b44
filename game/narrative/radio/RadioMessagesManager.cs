using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum RadioMessageManagerState
{
    WaitingForRadioStation = 0,
    /// <summary>For some days to pass and the town to reach another region.</summary>
    WaitingForRadioSignals = 1,
    /// <summary>The player may pick a message.</summary>
    ReceivingRadioSignals = 2,
    ProcessingRadioSignal = 3,
}

/// <summary>Decides when the town's radio has voices to choose from, and follows the chosen one. It outlives scenes.</summary>
public sealed partial class RadioMessagesManager : IDialogueInteractable
{
    /// <summary>The newest first.</summary>
    readonly List<RadioMessage> _radioMessages = [];
    /// <summary>Whoever was once aboard doesn't call again, alive or dead.</summary>
    readonly HashSet<AgentProfile> _joinedSenders = [];
    readonly GameEventListeners _listeners = new();
    GameplaySettings? _settings;
    RadioMessage? _activeRadioMessage;
    int _activeRadioMessageDayReceived = -1;
    bool _regionWasEntered;

    public RadioMessageManagerState State { get; private set; }

    /// <summary>When the radio first worked; -1 until then.</summary>
    public int RadioBuiltDay { get; private set; } = -1;

    public bool IsReceivingRadioSignals => State == RadioMessageManagerState.ReceivingRadioSignals && HasPendingRadioMessages();

    public RadioMessage? MessageUnderWay => State == RadioMessageManagerState.ProcessingRadioSignal ? _activeRadioMessage : null;

    /// <summary>What brings voices while there are none.</summary>
    public string Advice => !Array.Exists(_settings?.RadioMessages ?? [], IsOnTheAir) ? Texts.Get("Radio_Advice_Nobody")
        : State == RadioMessageManagerState.WaitingForRadioSignals && TimeManager.DayCount < NextSignalsDay
            ? Texts.Get("Radio_Advice_Wait").Replace("%DAY%", $"{NextSignalsDay}", StringComparison.Ordinal)
            : Texts.Get("Radio_Advice_East");

    /// <summary>New waters bring no voices before it.</summary>
    int NextSignalsDay => _activeRadioMessageDayReceived + _settings!.RadioMessageDayInterval;

    public DialogueTreeProperties? DialogueProperties => TryGetReceivingDialogue(out var branch) ? branch.Dialogue : null;

    public void Initialize()
    {
        Clear();
        _settings = GameSettings.Installed?.GameplaySettings;
        _listeners.Add(GameEventType.RegionEntered, () => _regionWasEntered = CanReceiveRadioMessages());
        _listeners.Add(GameEventType.TransitionedFromMapView, OnTransitionedFromMapView);
        _listeners.Add(GameEventType.WorldMapStoppedMoving, OnTownStopped);
        _listeners.Add<QuestEvent>(GameEventType.QuestCompleted, OnQuestCompleted);
        _listeners.Add(GameEventType.BuildableBuilt, OnUpdateWaitingForRadioStation);
        _listeners.Add(GameEventType.BuildableKept, OnUpdateWaitingForRadioStation);
        _listeners.Add<RadioMessageEvent>(GameEventType.RadioMessageReceived, OnRadioMessageReceived);
        _listeners.Add<AgentEvent>(GameEventType.AgentAddedToPlayerCommunity, OnAgentJoined);
        _listeners.Add(GameEventType.GameStart, OnActiveRadioMessageEvent);
        _listeners.Add(GameEventType.QuestUpdated, OnActiveRadioMessageEvent);
    }

    public void Clear()
    {
        (State, RadioBuiltDay) = (RadioMessageManagerState.WaitingForRadioStation, -1);
        (_activeRadioMessage, _activeRadioMessageDayReceived, _regionWasEntered) = (null, -1, false);
        _radioMessages.Clear();
        _joinedSenders.Clear();
        _listeners.RemoveAll();
    }

    /// <summary>
    /// A caller needs a place ahead, so the radio is silent while the world can't grow or a quest holds it back.
    /// </summary>
    public bool CanReceiveRadioMessages() => HasRadioStation() && WorldManager.CanAddNextTile()
        && !WorldManager.SpawningBlockers.Exists(static blocker => blocker.BlocksRadioMessages());

    public bool HasRadioStation()
    {
        foreach (var buildable in Community.PlayerCommunity?.Buildables ?? [])
            if (buildable.BuildPhase == BuildPhase.Finished && IsRadioStation(buildable)
                && !SingleConstructionPreviewStrategy.IsParked(buildable)) return true;
        return false;
    }

    public bool IsRadioStation(Buildable buildable) => _settings?.RadioStations.Contains(buildable.Properties) ?? false;

    /// <summary>Adds those that have become available; one that is held stays until it is picked or outdated.</summary>
    public IReadOnlyList<RadioMessage> ReturnPendingRadioMessages()
    {
        _radioMessages.RemoveAll(static message => message.Properties.IsOutdated);
        foreach (var definition in _settings?.RadioMessages ?? [])
            if (!HasRadioMessage(definition) && definition.IsAvailable()) _radioMessages.Insert(0, new(definition));
        return _radioMessages;
    }

    public bool HasPendingRadioMessages() => CanReceiveRadioMessages() && ReturnPendingRadioMessages().Count > 0;

    public bool HasRadioMessage(RadioMessageProperties definition)
    {
        foreach (var message in _radioMessages)
            if (message.Properties == definition) return true;
        return false;
    }

    bool IsOnTheAir(RadioMessageProperties call) => call.IsAvailable() || (HasRadioMessage(call) && !call.IsOutdated);

    public bool HasEverJoined(AgentProfile sender) => _joinedSenders.Contains(sender);

    public void SetState(RadioMessageManagerState state, bool sendEvent = true)
    {
        if (state == State) return;
        State = state;
        if (!sendEvent) return;
        Announce();
        GameEvent.Dispatch(GameEventType.RadioMessageManagerStateUpdated);
    }

    /// <summary>The announcement of the first new message that has its own, else the usual one.</summary>
    public bool TryGetReceivingDialogue(out DialogueBranchReference branch)
    {
        foreach (var message in _radioMessages)
            if (message.TryGetReceivingDialogue(out branch)) return true;
        branch = _settings?.RadioMessageReceivingDialogue ?? default;
        return _settings is not null;
    }

    public bool TryGetActiveRadioMessageQuest([NotNullWhen(true)] out Quest? quest) =>
        (quest = _activeRadioMessage is { } active && !active.IsFailed() && !active.IsCompleted()
            ? active.Quest
            : null) is not null;

    public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint)
    {
        entryPoint = null;
        return TryGetReceivingDialogue(out var branch) && branch.TryGetReference(out entryPoint);
    }

    /// <summary>The technician while she is aboard, else the first mate.</summary>
    public bool TryGetMainSpeaker(out AgentDescriptor? speaker)
    {
        var technician = _settings?.RadioTechnician;
        var aboard = Community.PlayerCommunity?.Agents.Find(
            agent => agent.IsAlive && agent.Descriptor.AgentProfile == technician);
        speaker = technician is not null && aboard.Exists()
            ? aboard.Descriptor
            : StoryManager.DialogueContext.GetActor(DialogueContext.ActorType.FirstMate);
        return speaker is not null;
    }

    public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue) { }

    void Announce()
    {
        if (IsReceivingRadioSignals && DialogueProperties is not null) DialogueGameEvent.DispatchDialogueStartRequest(this);
    }

    void OnQuestCompleted(QuestEvent news)
    {
        if (_settings?.RadioQuest is { } radioQuest && news.Quest?.Properties == radioQuest)
            CoroutineMotor.StartRoutine(WakeAfter(_settings.RadioQuestCompletedDelay));
    }

    IEnumerator WakeAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        OnUpdateWaitingForRadioStation();
    }

    void OnUpdateWaitingForRadioStation()
    {
        // A town without a story makes no callers.
        if (_settings?.RadioQuest is not { } radioQuest || !StoryManager.IsQuestActiveOrCompleted(radioQuest)) return;
        ReturnPendingRadioMessages();
        if (State != RadioMessageManagerState.WaitingForRadioStation) return;
        if (!StoryManager.IsQuestCompleted(radioQuest) || !HasPendingRadioMessages()) return;
        if (RadioBuiltDay < 0) RadioBuiltDay = TimeManager.DayCount;
        SetState(_activeRadioMessageDayReceived < 0
            ? RadioMessageManagerState.ReceivingRadioSignals
            : RadioMessageManagerState.WaitingForRadioSignals);
    }

    void OnTransitionedFromMapView()
    {
        var hasReachedNewWaters = _regionWasEntered && CanReceiveRadioMessages();
        _regionWasEntered = false;
        // In the same waters, too: else the next load would be what loses an errand that was sailed past.
        OnActiveRadioMessageEvent();
        if (!hasReachedNewWaters) return;
        // A save may have cut its awakening short.
        OnUpdateWaitingForRadioStation();
        var isDue = TimeManager.DayCount >= NextSignalsDay;
        if (State == RadioMessageManagerState.WaitingForRadioSignals && isDue && HasPendingRadioMessages())
            SetState(RadioMessageManagerState.ReceivingRadioSignals);
    }

    void OnTownStopped()
    {
        if (WorldManager.TryReturnWorld(out var world))
            MessageUnderWay?.WarnOfDistance(world.ShownTownheartPosition, _settings!.RadioMessageFailDistance);
    }

    void OnRadioMessageReceived(RadioMessageEvent news)
    {
        var message = news.Message;
        if (!_radioMessages.Remove(message))
        {
            Log.Error($"Unable to removed received radio message '{message.Properties.Name}'");
            return;
        }
        _activeRadioMessage = message;
        message.Trigger();
        _activeRadioMessageDayReceived = message.DayReceived;
        SetState(RadioMessageManagerState.ProcessingRadioSignal);
    }

    void OnAgentJoined(AgentEvent news)
    {
        if (news.AgentDescriptor.AgentProfile is { } profile) _joinedSenders.Add(profile);
        OnActiveRadioMessageEvent();
    }

    void OnActiveRadioMessageEvent()
    {
        if (State != RadioMessageManagerState.ProcessingRadioSignal) return;
        if (_activeRadioMessage is { } open && !open.IsCompleted())
        {
            if (!open.IsFailed())
            {
                // Failing the quest raises the event that comes back here.
                if (WorldManager.TryReturnWorld(out var world))
                    open.EvaluateOutOfRange(world.TownheartWorldPosition, _settings!.RadioMessageFailDistance);
                return;
            }
            Log.Info($"Radio message '{open.Properties}' has failed, adding it back to pending radio messages.");
        }
        SetState(HasRadioStation()
            ? RadioMessageManagerState.WaitingForRadioSignals
            : RadioMessageManagerState.WaitingForRadioStation);
        if (_activeRadioMessage is { } done) RadioMessageEvent.DispatchRead(done);
    }
}
