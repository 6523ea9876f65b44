using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One voice on the air, from the day on which it can first be heard.</summary>
public sealed class RadioMessage(RadioMessageProperties properties, AgentDescriptor sender) : IDialogueInteractable
{
    [Serializable]
    public sealed class PersistentData(RadioMessage message)
    {
        readonly int _propertiesIndex = message.Properties.GetPersistentIndex();
        readonly ushort _senderID = message.Sender.UniqueID;
        readonly int _dayReceived = message.DayReceived;
        readonly bool _isNew = message.IsNew;
        readonly bool _isFallingBehind = message._isFallingBehind;
        readonly PersistentReference<Quest>.Reference? _quest = message.Quest;

        public bool TryRestore([NotNullWhen(true)] out RadioMessage? restored)
        {
            restored = null;
            if (!PersistenceManager.TryReturnPropertiesReference<RadioMessageProperties>(_propertiesIndex, out var definition))
            {
                Log.Error("Unable to restore RadioMessage!");
                return false;
            }
            if (!ActorDescriptor.TryGet<AgentDescriptor>(out var sender, _senderID))
                Log.Error($"Unable to restore RadioMessage sender for RadioMessage '{definition}'!");
            restored = new(definition, sender ?? definition.Sender.GetDescriptor())
            {
                DayReceived = _dayReceived, IsNew = _isNew, Quest = _quest, _isFallingBehind = _isFallingBehind,
            };
            return true;
        }
    }

    /// <summary>How far ahead a sender without a quest is placed.</summary>
    const float SenderDistance = 500;

    bool _wasOption;
    bool _isFallingBehind;

    public RadioMessage(RadioMessageProperties properties) : this(properties, properties.Sender.GetDescriptor()) { }

    public RadioMessageProperties Properties => properties;
    public AgentDescriptor Sender => sender;
    public int DayReceived { get; private init; } = TimeManager.DayCount;

    /// <summary>The player hasn't yet seen the call's card and closed the window.</summary>
    public bool IsNew { get; private set; } = true;

    /// <summary>The call's own announcement was played for the present signals.</summary>
    public bool IsDialogueOption { get; private set; }

    /// <summary>The quest that picking the call has started.</summary>
    public Quest? Quest { get; private set; }

    /// <summary>The caller isn't one of us, who may pass a call on or have come aboard since.</summary>
    public bool IsSenderAway => Community.PlayerCommunity?.HasActor(sender) != true;

    public DialogueTreeProperties? DialogueProperties => properties.DialogueProperties;

    /// <summary>The places that the quest's open objectives lead to. None stands for one that has left the world.</summary>
    IEnumerable<ISpawner?> Places => Quest?.Variables.Where(variable => variable.IsReferencedByActiveObjective())
        .Select(variable => variable.Get<ISpawner>()) ?? [];

    public static PersistentData? GetPersistentData(RadioMessage? message) => message is null ? null : new(message);

    public void Trigger()
    {
        if (properties.HasSpecialistJoined) return;
        LeavePlaceThatWasSailedPast();
        if (properties.Quest is { } definition) Quest = StoryManager.StartQuest(definition, null);
        else if (StoryManager.StartDistressSignal(sender, out var distress)) Quest = distress;
        else if (properties.DialogueBranch.ValidateReference())
            DialogueGameEvent.DispatchDialogueStartRequest(this, isAskedFor: true);
        else PlaceSender();
    }

    /// <summary>
    /// The call's quest is done, or its specialist has come aboard. Whoever calls with an errand may sit beside the radio
    /// meanwhile.
    /// </summary>
    public bool IsCompleted() => Quest is { IsCompleted: true } || properties.HasSpecialistJoined;

    public bool IsFailed() =>
        Quest is null or { QuestState: Quest.State.Failed or Quest.State.Abandoned } && !properties.HasSpecialistJoined;

    /// <summary>Fails the quest once the town has left one of its places too far to the west.</summary>
    public void EvaluateOutOfRange(Vector3 townheartWorldPosition, float failDistanceX)
    {
        if (Places.Any(place => IsOutOfRange(place, townheartWorldPosition, failDistanceX))) Quest?.SetFailed();
    }

    /// <summary>Tells the player, each time that the town leaves a place behind, while there is time to turn back.</summary>
    public void WarnOfDistance(Vector3 townheartWorldPosition, float failDistanceX)
    {
        var wasFallingBehind = _isFallingBehind;
        _isFallingBehind =
            Places.Any(place => place is not null && IsOutOfRange(place, townheartWorldPosition, failDistanceX / 2));
        if (_isFallingBehind == wasFallingBehind) return;
        var warning = GameSettings.Instance?.UISettings.QuestFallingBehindNotification;
        var quest = new QuestObjectOfInterest(Quest!.Properties);
        if (_isFallingBehind) NotificationHandler.AddNotification(warning, quest);
        else NotificationHandler.WithdrawNotification(warning, quest);
    }

    public void OnOption() => _wasOption = true;

    public void OnPanelClosed()
    {
        if (_wasOption) IsNew = false;
        (_wasOption, IsDialogueOption) = (false, false);
    }

    public bool TryGetReceivingDialogue(out DialogueBranchReference branch)
    {
        branch = default;
        if (!IsNew || !properties.TryGetReceivingDialogue(out branch)) return false;
        return IsDialogueOption = true;
    }

    public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) =>
        properties.DialogueBranch.TryGetReference(out entryPoint);

    public bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = sender) is not null;

    public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue) => PlaceSender();

    /// <summary>Who calls again has drifted after the town, or the call would fail as soon as it is answered.</summary>
    void LeavePlaceThatWasSailedPast()
    {
        if (!WorldManager.TryReturnWorld(out var world) || !world.TryFindWaiting(sender, out var place, out var rescue)) return;
        var failDistance = GameSettings.Installed!.GameplaySettings.RadioMessageFailDistance;
        if (!IsOutOfRange(place, world.TownheartWorldPosition, failDistance)) return;
        rescue.RemoveDescriptor(sender);
        place.SetBearingActive(false);
    }

    static bool IsOutOfRange(ISpawner? place, Vector3 town, float failDistanceX) =>
        place is null || town.X - place.WorldPosition.X > failDistanceX;

    void PlaceSender()
    {
        if (!WorldManager.TryReturnWorld(out var world) || world.TryFindWaiting(sender, out _, out _)) return;
        var picker = LandmarkPicker.Settings.Get(SenderDistance, 0, [.. properties.Sender.Regions]);
        if (!picker.SpawnDrifter(out var place, sender, null, null)) return;
        ((ISpawner)place).ClearFogOfWar();
        place.SetBearingFeatures(properties.BearingFeatures);
    }
}
