/*
 * Starts one quest and, through game events, follows it until it has really started. Trigger
 * either starts it at once or waits for StoryManagerStart; StartQuest then listens for
 * QuestStarted and QuestFailed. A start ends all listening, while a failure switches to
 * MapDeactivated, where the start is repeated whenever the town has reached a higher tile index.
 * The giver's actor is kept in a field throughout, because a retry needs it again.
 */
namespace WrackleGame;

/// <summary>Starts a quest. One that fails at its start, for want of a place, is tried again on every further tile.</summary>
public class TriggerableQuest : ScenarioTriggerableBase, IQuestStarter
{
    public enum QuestGiver { FirstMate = 0, TriggerActor = 1, ActorProfile = 16 }

    [Authored("quest")] QuestProperties _questProperties = null!;
    [Authored] QuestGiver _questGiver;
    [Authored] AgentProfile? _actorProfile;

    /// <summary>In seconds of game time.</summary>
    [Authored] float _delay;

    [Authored] bool _validateQuestVariableConditions;

    AgentDescriptor? _actor;
    int _worldTileIndex;

    public QuestProperties QuestToStart => _questProperties;

    protected override object Subject => _questProperties;

    /// <summary>A quest that has failed is not known to the story any more, and may be triggered anew.</summary>
    public override void RestoreWasTriggered()
    {
        // No quest in the story means that neither the base state nor the listeners are restored.
        if (!StoryManager.TryGetQuest(_questProperties, out var quest)) return;
        base.RestoreWasTriggered();
        // It may still fail at its start, when its acceptance talk has been heard out.
        if (quest.QuestState != Quest.State.NotStarted) return;
        // The quest's giver takes the place of the actor once passed to Trigger, so that a retry
        // in TriggerActor mode still has one.
        _actor = quest.QuestGiver;
        ListenForStart();
    }

    /// <summary>
    /// Read from the story instead of a flag: a quest known there in whatever state counts as
    /// triggered.
    /// </summary>
    protected override bool GetWasTriggered() => StoryManager.TryGetQuest(_questProperties, out _);

    protected override bool Trigger(AgentDescriptor? actor)
    {
        if (!CanTrigger()) return false;
        // Clears what an earlier trigger left behind, such as a pending retry, before new
        // listeners are added.
        StopListening();
        _actor = actor;
        if (StoryManager.HasStarted) return StartQuest();
        GameEventDispatcher.AddListener(GameEventType.StoryManagerStart, OnStoryManagerStart);
        // Reports success although the quest starts only later, when the story manager does.
        return true;
    }

    bool CanTrigger()
    {
        // Variable conditions are tested only if authored so, and they bind a retriggerable quest
        // too; being retriggerable only lifts the check for a quest already known.
        if (_validateQuestVariableConditions && !_questProperties.AreVariableConditionsMet()) return false;
        return IsRetriggerable || !GetWasTriggered();
    }

    bool StartQuest()
    {
        // Listening begins before the call, so that an event sent during StartQuest is not missed;
        // a null result takes the listeners away again.
        ListenForStart();
        if (StoryManager.StartQuest(_questProperties, GetQuestGiver(), _delay) is not null) return true;
        StopListening();
        return false;
    }

    AgentDescriptor? GetQuestGiver()
    {
        if (_questGiver == QuestGiver.TriggerActor && _actor is null)
            Log.Error("TriggerableQuest has QuestGiver.TriggerActor selected, but the trigge actor is NULL");
        // A missing trigger actor is logged but does not stop the start: the quest is then given a
        // null giver, as it is when ActorProfile is chosen without a profile.
        return _questGiver switch
        {
            QuestGiver.FirstMate => StoryManager.DialogueContext.GetActor(DialogueContext.ActorType.FirstMate),
            QuestGiver.TriggerActor => _actor,
            _ => _actorProfile?.GetDescriptor(),
        };
    }

    void OnStoryManagerStart(GameEvent? gameEvent)
    {
        StopListening();
        // Several triggers may wait to start the same quest.
        if (!StoryManager.IsQuestActive(_questProperties)) StartQuest();
    }

    void OnQuestStarted(GameEvent? gameEvent)
    {
        if (!IsOwn(gameEvent)) return;
        StopListening();
        _actor = null;
    }

    void OnQuestFailed(GameEvent? gameEvent)
    {
        if (!IsOwn(gameEvent)) return;
        // Only this listener goes, so a failed retry cannot add OnMapDeactivated a second time.
        // QuestStarted stays, since its handler is what ends the retries.
        GameEventDispatcher.RemoveListener(GameEventType.QuestFailed, OnQuestFailed);
        Log.Info($"Triggerable Quest Failed: {_questProperties}");
        if (WorldManager.TryReturnCurrentRegion(out var region)) _worldTileIndex = region.WorldTile.Index;
        GameEventDispatcher.AddListener(GameEventType.MapDeactivated, OnMapDeactivated);
    }

    void OnMapDeactivated(GameEvent? gameEvent)
    {
        // After a failure on tile 3, leaving further maps of tile 3 does nothing; the first with
        // index 4 retries and stores 4, so the next try needs 5.
        if (!WorldManager.TryReturnCurrentRegion(out var region) || region.WorldTile.Index <= _worldTileIndex) return;
        _worldTileIndex = region.WorldTile.Index;
        // The player has already waited, so a retry passes 0 instead of the authored delay.
        if (!StoryManager.IsQuestActive(_questProperties)) StoryManager.StartQuest(_questProperties, GetQuestGiver(), 0);
    }

    /// <summary>
    /// The events are sent for every quest, so each handler first compares the properties with its
    /// own.
    /// </summary>
    bool IsOwn(GameEvent? gameEvent) => gameEvent is QuestEvent { Quest: { } quest } && quest.Properties == _questProperties;

    void ListenForStart()
    {
        GameEventDispatcher.AddListener(GameEventType.QuestStarted, OnQuestStarted);
        GameEventDispatcher.AddListener(GameEventType.QuestFailed, OnQuestFailed);
    }

    void StopListening()
    {
        GameEventDispatcher.RemoveListener(GameEventType.StoryManagerStart, OnStoryManagerStart);
        GameEventDispatcher.RemoveListener(GameEventType.QuestStarted, OnQuestStarted);
        GameEventDispatcher.RemoveListener(GameEventType.QuestFailed, OnQuestFailed);
        GameEventDispatcher.RemoveListener(GameEventType.MapDeactivated, OnMapDeactivated);
    }
}
