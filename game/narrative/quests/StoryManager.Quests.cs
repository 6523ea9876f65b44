using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Starting quests, asking about them, and moving them from list to list.
public sealed partial class StoryManager
{
    public IReadOnlyList<Quest> ActiveQuests => _activeQuests;

    /// <summary>The one that the player has pinned in the log. Quests set it.</summary>
    public static Quest? TrackedQuest
    {
        get => Current?._trackedQuest;
        set => Current?._trackedQuest = value;
    }

    /// <returns>None when it is refused: before the story has started, or while the quest runs, or after it is done.</returns>
    public static Quest? StartQuest(QuestProperties questProperties, AgentDescriptor? questGiver, float delay = 0)
    {
        if (Current is not { _started: true } story || story.QuestToStart(questProperties) is not { } quest) return null;
        if (quest.IsWaitingForDelayedStart) return quest;
        story._pendingQuests.Remove(quest);
        story._activeQuests.AddUnique(quest);
        if (delay > 0) story.StartRoutine(quest.DelayedStart(questGiver, delay));
        else quest.Start(questGiver);
        return quest;
    }

    /// <summary>The player has accepted an offer.</summary>
    public static void StartQuest(Quest quest)
    {
        if (Current is not { } story) return;
        if (story._pendingDistressSignals.Remove(quest)) story._activeDistressSignalQuests[quest.QuestGiver!] = quest;
        else if (!story._pendingQuests.Remove(quest)) return;
        story._activeQuests.AddUnique(quest);
        quest.Start(null);
    }

    public static bool StartDistressSignal(AgentDescriptor signalSender) => StartDistressSignal(signalSender, out _);

    /// <summary>Plays the sender's call; any answer starts the quest.</summary>
    public static bool StartDistressSignal(AgentDescriptor signalSender, [NotNullWhen(true)] out Quest? quest)
    {
        quest = null;
        if (signalSender.DialogueProperties?.HasDialogueBranchType(DialogueBranchType.DistressSignal) != true) return false;
        if (Current is not { _distressSignalQuest: { } definition } story || story.HasDistressSignal(signalSender)) return false;
        // Listed first: the answer may come within the call.
        story._pendingDistressSignals.Add(quest = new(definition, signalSender));
        return quest.TryStart();
    }

    /// <summary>Offers the first quest that waits for this drifter to be selected.</summary>
    public static bool TryStartPendingQuest(Agent agent) =>
        Current?._pendingQuests.Find(quest => quest.QuestGiver == agent.Descriptor)?.TryStart() ?? false;

    public static void RestoreQuest(Quest quest) => Current?.ListFor(quest.QuestState).Add(quest);

    public bool HasDistressSignal(AgentDescriptor sender) =>
        _pendingDistressSignals.Exists(quest => quest.QuestGiver == sender) || _activeDistressSignalQuests.ContainsKey(sender);

    /// <summary>Pending, active or completed. A failed quest counts as never started.</summary>
    public static bool TryGetQuest(QuestProperties? questProperties, [NotNullWhen(true)] out Quest? quest)
    {
        quest = Find(Current?._pendingQuests, questProperties)
            ?? Find(Current?._activeQuests, questProperties)
            ?? Find(Current?._completedQuests, questProperties);
        return quest is not null;
    }

    public static bool IsQuestActive(QuestProperties quest) => Find(Current?._activeQuests, quest) is not null;

    public static bool IsQuestCompleted(QuestProperties quest) => Find(Current?._completedQuests, quest) is not null;

    public static bool IsQuestActiveOrCompleted(QuestProperties quest) => IsQuestActive(quest) || IsQuestCompleted(quest);

    public static bool HasAnyActiveQuest() => Current?._activeQuests.Count > 0;

    /// <summary>The main quest that has something left for the player to do.</summary>
    public static Quest? MainQuest => Current?._activeQuests.Find(
        quest => quest.Properties.QuestType == QuestType.Main && quest.HasActiveVisibleObjectives());

    /// <summary>What is open besides this one: the main quest, or else the newest.</summary>
    public static Quest? FindOther(Quest shown) => MainQuest is { } main && main != shown ? main
        : Current?._activeQuests.FindLast(quest => quest != shown && quest.HasActiveVisibleObjectives());

    /// <summary>Whether it is the one quest of the objectives display.</summary>
    public static bool IsActiveQuest(Quest quest) => TryGetActiveQuest(out var shown) && shown == quest;

    /// <summary>The quest of the objectives display: the tracked one, else the last that was started and is still open.</summary>
    public static bool TryGetActiveQuest([NotNullWhen(true)] out Quest? quest)
    {
        quest = TrackedQuest is { IsCompleted: false } tracked ? tracked : Current?._lastStartedQuest;
        if (quest?.QuestState is Quest.State.Completed or Quest.State.Failed or Quest.State.Abandoned)
            quest = Current!._activeQuests.FindLast(
                open => open.QuestState == Quest.State.Started && open.HasActiveVisibleObjectives());
        return quest is not null;
    }

    /// <summary>What quests wait for, with the quest: first what that of the objectives display does.</summary>
    public static IEnumerable<(TechTreeNode Idea, Quest Quest)> ReturnIdeas() =>
        from quest in (Current?._activeQuests ?? []).OrderByDescending(IsActiveQuest)
        from idea in quest.ReturnIdeas()
        select (idea, quest);

    /// <summary>The one at which the log opens.</summary>
    public static bool TryGetQuestLogQuest([NotNullWhen(true)] out Quest? quest) => TryGetActiveQuest(out quest)
        || (quest = Current?._activeQuests.LastOrDefault() ?? Current?._completedQuests.LastOrDefault()) is not null;

    /// <summary>The active ones, then the completed ones.</summary>
    public static bool TryGetLogQuests(out List<Quest> quests, IReadOnlyCollection<QuestType> types)
    {
        quests = Current is { } story ? [.. story._activeQuests, .. story._completedQuests] : [];
        quests.RemoveAll(quest => !types.Contains(quest.Properties.QuestType));
        return quests.Count > 0;
    }

    // Idle drifters ask in every frame, so no closure is made here.
    static Quest? Find(List<Quest>? quests, QuestProperties? definition)
    {
        if (quests is null) return null;
        foreach (var quest in quests)
            if (quest.Properties == definition) return quest;
        return null;
    }

    List<Quest> ListFor(Quest.State state) => state switch
    {
        Quest.State.NotStarted or Quest.State.Started => _activeQuests,
        Quest.State.Completed => _completedQuests,
        _ => _failedQuests,
    };

    Quest? QuestToStart(QuestProperties definition)
    {
        if (!TryGetQuest(definition, out var known)) return new(definition);
        if (known.QuestState == Quest.State.NotStarted) return known;
        if (known.CanBeStarted())
        {
            _activeQuests.Remove(known);
            _completedQuests.Remove(known);
            _restartedQuests.Add(known);
            return new(definition);
        }
        Log.Error(known.IsCompleted
            ? $"Unable to restart Quest '{definition}'. "
                + "Could you have forgotten to toggle the 'Is Restartable' flag on the QuestProperties?"
            : $"Unable to start Quest '{definition}' in QuestState.{known.QuestState}. Not implemented");
        return null;
    }

    void FileEndedQuests()
    {
        for (var i = _activeQuests.Count - 1; i >= 0; i = Math.Min(i, _activeQuests.Count) - 1)
        {
            var quest = _activeQuests[i];
            var list = ListFor(quest.QuestState);
            if (list == _activeQuests) continue;
            _activeQuests.RemoveAt(i);
            list.Add(quest);
            GameEvent.Dispatch(quest.IsCompleted ? GameEventType.CompletedQuestsUpdated : GameEventType.FailedQuestsUpdated);
        }
    }

    void OnQuestStarted(GameEvent? gameEvent)
    {
        if (gameEvent is not QuestEvent { Quest: { } quest }) return;
        // One that was done as soon as it began must not blank the display of the quest that its completion has started.
        if (!quest.IsCompleted || _lastStartedQuest is null) _lastStartedQuest = quest;
        NotificationHandler.WithdrawNotification(
            GameSettings.Instance?.UISettings.QuestFailedNotification, new QuestObjectOfInterest(quest.Properties));
        if (_activeQuests.Contains(quest)) return;
        _activeQuests.Add(quest);
        _failedQuests.Remove(quest);
        _completedQuests.Remove(quest);
    }

    void OnQuestFailed(GameEvent? gameEvent)
    {
        if (gameEvent is not QuestEvent { Quest: { } quest }) return;
        var giver = quest.QuestGiver;
        if (_pendingDistressSignals.Remove(quest))
            Log.Info($"Pending distriss signal quest for actor '{giver?.Name ?? "NULL"}' failed!");
        if (giver is not null && _activeDistressSignalQuests.GetValueOrDefault(giver) == quest)
        {
            _activeDistressSignalQuests.Remove(giver);
            Log.Info($"Active distriss signal quest for actor '{giver.Name}' failed!");
        }
        if (_pendingQuests.Remove(quest)) Log.Info($"Pending quest '{quest}' failed!");
        if (_activeQuests.Remove(quest))
        {
            Log.Info($"Active quest '{quest}' failed!");
            var target = new QuestObjectOfInterest(quest.Properties);
            NotificationHandler.WithdrawNotification(GameSettings.Instance?.UISettings.QuestFallingBehindNotification, target);
            NotificationHandler.AddNotification(GameSettings.Instance?.UISettings.QuestFailedNotification, target);
        }
        _failedQuests.AddUnique(quest);
        // A failed quest isn't in the log, so the player couldn't unpin it.
        quest.StopTracking();
    }
}
