/*
 * Turns the story's quests, tutorials and scenario into a serializable record and back. The
 * constructor takes the snapshot, Restore brings back the quests, and RestoreReferences then links
 * them to senders, givers and the scenario. That order matters, since RestoreDistressSignal
 * searches the quest lists and would add a second quest if they were still empty. CompleteRestore
 * supplies a scenario where the save brought none.
 */
namespace WrackleGame;

public sealed partial class StoryManager
{
    [Serializable]
    public sealed class PersistentData
    {
        readonly List<ushort> _activeDistressSignalSenderIDs;
        readonly List<Quest.PersistentData> _pendingQuests, _questsData, _restartedQuests;
        readonly List<int> _triggeredTutorialNotificationIDs = [];
        readonly IScenarioPersistentData? _scenarioPersistentData;
        readonly PersistentReference<Quest>.Reference? _lastStartedQuest;

        public PersistentData(StoryManager story)
        {
            _activeDistressSignalSenderIDs = [.. story._activeDistressSignalQuests.Keys.Select(sender => sender.UniqueID)];
            _pendingQuests = RecordsOf(story._pendingQuests);
            // The three lists become one, so a quest's list isn't recorded; RestoreQuest chooses
            // it again by the quest's state.
            _questsData = RecordsOf([.. story._activeQuests, .. story._completedQuests, .. story._failedQuests]);
            _restartedQuests = RecordsOf(story._restartedQuests);
            story._trigger.PopulateTriggeredTutorials(_triggeredTutorialNotificationIDs);
            _scenarioPersistentData = story._scenarioInstance?.GetPersistentData();
            _lastStartedQuest = story._lastStartedQuest;
        }

        public void Restore(StoryManager story)
        {
            foreach (var record in _questsData) record.Restore();
            foreach (var record in _restartedQuests)
                if (record.TryRestore(out var quest)) story._restartedQuests.Add(quest);
            story._trigger.RestoreTriggeredTutorials(_triggeredTutorialNotificationIDs);
        }

        public void RestoreReferences(StoryManager story)
        {
            foreach (var record in _questsData) record.RestoreReferences();
            foreach (var id in _activeDistressSignalSenderIDs)
                if (ActorDescriptor.TryGet<AgentDescriptor>(out var sender, id)) story.RestoreDistressSignal(sender);
            // A pending quest is made anew from the quest in its giver's profile. A record whose
            // giver or quest can't be found is dropped.
            foreach (var record in _pendingQuests)
                if (record.TryGetGiver(out var giver) && giver.AgentProfile?.Quest is { } definition)
                    story._pendingQuests.Add(new(definition, giver));
            story._scenarioInstance = _scenarioPersistentData?.Restore(story._prototypeScenario);
            story._lastStartedQuest = _lastStartedQuest;
        }

        /// <summary>
        /// Keeps the order of the list, on which FindLast relies to find the newest active quest.
        /// </summary>
        static List<Quest.PersistentData> RecordsOf(List<Quest> quests) =>
            quests.ConvertAll(quest => new Quest.PersistentData(quest));
    }

    /// <summary>The last step of every load, also of a save without a story.</summary>
    public void CompleteRestore()
    {
        var fallback = WorldManager.GameMode == GameMode.Classic ? _sandboxScenario : _prototypeScenario;
        if (_scenarioInstance is null && fallback is not null) InstantiateScenario(fallback);
        _trigger.Initialize();
    }

    void RestoreDistressSignal(AgentDescriptor sender)
    {
        if (_distressSignalQuest is null) return;
        // Distress signals share one definition, so the sender must match too. Completed ones are
        // searched as well, lest a sender whose quest is done get a new one.
        var quest = _activeQuests.Concat(_completedQuests)
            .FirstOrDefault(each => each.Properties == _distressSignalQuest && each.QuestGiver == sender);
        if (quest is null) _activeQuests.Add(quest = new(_distressSignalQuest, sender));
        _activeDistressSignalQuests[sender] = quest;
    }
}
