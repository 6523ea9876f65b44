namespace WrackleGame;

/// <summary>A call that the radio can receive: its card, when it is on the air, and what picking it starts.</summary>
public sealed class RadioMessageProperties : PersistentProperties, IQuestStarter
{
    public enum MessageType { Specialist = 0, Narrative = 1 }

    [Authored] MessageType _type;
    [Authored] TermRef _title, _description;
    [Authored] Sprite _illustration = null!;
    [Authored] AgentProfile _sender = null!;
    /// <summary>Both in place of those of the sender's trade.</summary>
    [Authored] TermRef _senderName;
    [Authored] Sprite? _senderIcon;
    [Authored] IScenarioTriggerableCondition[] _conditions = [];
    /// <summary>Without one the sender's distress signal is played; without that too, the branch below.</summary>
    [Authored] QuestProperties? _quest;
    /// <summary>A specialist doesn't call while one of them runs.</summary>
    [Authored] QuestProperties[] _relatedQuests = [];
    /// <summary>After it the sender is placed at a landmark.</summary>
    [Authored] DialogueBranchReference _dialogueBranch;
    [Authored] BearingFeatures _bearingFeatures = BearingFeatures.Compass | BearingFeatures.Marker;
    /// <summary>In place of the usual announcement.</summary>
    [Authored] DialogueBranchReference _receivingDialogue;

    public override Types Type => Types.RadioMessage;
    public TermRef Title => _title;
    public TermRef Description => _description;
    public Sprite Illustration => _illustration;
    public AgentProfile Sender => _sender;
    public QuestProperties? Quest => _quest;
    QuestProperties? IQuestStarter.QuestToStart => _quest;
    public DialogueTreeProperties? DialogueProperties => _dialogueBranch.Dialogue;
    public DialogueBranchReference DialogueBranch => _dialogueBranch;
    public BearingFeatures BearingFeatures => _bearingFeatures;

    /// <summary>Now or at any time before.</summary>
    public bool HasSpecialistJoined => _type == MessageType.Specialist
        && (GameManager.RadioMessagesManager.HasEverJoined(_sender) || Community.PlayerCommunity?.HasActor(_sender) == true);

    /// <summary>The caller is aboard or the story has gone on, and the call would make no sense any more.</summary>
    public bool IsOutdated => _type == MessageType.Specialist ? HasSpecialistJoined : !AreConditionsMet();

    public bool IsAvailable()
    {
        var isTaken = _type == MessageType.Specialist
            ? HasSpecialistJoined || HasActiveQuest()
            : _quest is not null && StoryManager.IsQuestActiveOrCompleted(_quest);
        return !isTaken && AreConditionsMet();
    }

    public bool AreConditionsMet() => _conditions.AreMet();

    public bool HasActiveQuest() =>
        (_quest is not null && StoryManager.IsQuestActive(_quest)) || Array.Exists(_relatedQuests, StoryManager.IsQuestActive);

    public string GetSenderName() => (_senderName.IsEmpty ? _sender.PastBackground?.Name : _senderName)?.Text ?? "";

    public Sprite? GetSenderIcon() => _senderIcon ?? _sender.PastBackground?.IconProperties?.Sprite;

    public bool TryGetReceivingDialogue(out DialogueBranchReference branch) => (branch = _receivingDialogue).Dialogue is not null;
}
