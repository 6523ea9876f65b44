/*
 * Saves a quest as a record and rebuilds it in two steps. The record copies the quest's state when
 * it is constructed. TryRestore then makes a new quest from its definition and sets Instance, and
 * RestoreReferences, which must come later, reconnects the giver, speakers and variables through
 * that Instance. Objective records are only laid ready here; they are applied when the quest's
 * objectives start.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public sealed partial class Quest
{
    [Serializable]
    public sealed class PersistentData(Quest quest) : PersistentReference<Quest>(quest)
    {
        readonly int _persistentID = quest.Properties.GetPersistentIndex();
        /// <summary>
        /// 0 is stored when the quest has no giver.
        /// </summary>
        readonly ushort _questGiverID = quest.QuestGiver?.UniqueID ?? 0;
        readonly State _questState = quest.QuestState;
        readonly List<QuestVariableBase.IPersistentData>? _variables = VariablesOf(quest);
        /// <summary>
        /// Records from an earlier load that haven't been applied yet are passed on as they are, so
        /// saving again before the quest resumes loses no progress.
        /// </summary>
        readonly List<IQuestObjective.IPersistentData> _objectivesData = ObjectivesOf(quest);
        readonly bool _isTracked = quest.Tracked;
        readonly bool _awaitsClosingTalk = quest._awaitsClosingTalk;
        readonly InterruptedTalk? _talk = InterruptedTalk.Of(quest);
        readonly List<ObjectiveTalk>? _objectiveTalks = [.. ObjectiveTalk.Of(quest._spokenOfObjectives)];
        readonly ReplayableDialogue.PersistentData? _replayableDialogue =
            ReplayableDialogue.PersistentData.Get(quest.Replayable);

        public override void Restore()
        {
            base.Restore();
            if (TryRestore(out var restored)) StoryManager.RestoreQuest(restored);
        }

        /// <summary>A running quest comes back as not started: it resumes, without a delay, when the story starts.</summary>
        public bool TryRestore([NotNullWhen(true)] out Quest? restored)
        {
            restored = null;
            // Without a definition for the stored index there is nothing to build from, and
            // Instance isn't set.
            if (!PersistenceManager.TryReturnPropertiesReference(_persistentID, out QuestProperties? definition)) return false;
            // Start accepts a quest that is NotStarted but logs an error for one that is Started,
            // hence the change. A saved Completed or Failed stays as it was.
            Instance = restored = new(definition) { QuestState = _questState == State.Started ? State.NotStarted : _questState };
            (restored._awaitsClosingTalk, restored._interruptedTalk) = (_awaitsClosingTalk, _talk);
            // ResumeObjectiveTalks loops over this list without a null check.
            restored._objectiveTalks = _objectiveTalks ?? [];
            // Each record goes to the first variable that accepts it.
            foreach (var record in _variables ?? [])
                foreach (var variable in restored.Variables)
                    if (variable.TryRestorePersistentData(record)) break;
            // Having records also tells Start to skip the acceptance talk, unless that talk was
            // itself interrupted. With none, the quest begins from its talk.
            if (_objectivesData.Count > 0)
            {
                restored.PopulateObjectives();
                // OfType also drops null entries from the list.
                restored._objectivesDataToRestore = [.. _objectivesData.OfType<IQuestObjective.IPersistentData>()];
            }
            return true;
        }

        public void RestoreReferences()
        {
            // Nothing to do if TryRestore failed or hasn't run.
            if (Instance is not { } restored) return;
            if (TryGetGiver(out var giver)) restored.QuestGiver = giver;
            // Only now are there drifters who can be its speaker.
            _replayableDialogue?.Restore(restored.Replayable);
            foreach (var variable in restored.Variables) variable.RestoreReferences();
            // Comes last because it raises QuestTracked, whose listeners may read the giver and
            // the variables.
            if (_isTracked) restored.StartTracking();
        }

        public bool TryGetGiver([NotNullWhen(true)] out AgentDescriptor? giver) =>
            ActorDescriptor.TryGet(out giver, _questGiverID);

        static List<QuestVariableBase.IPersistentData>? VariablesOf(Quest quest)
        {
            if (quest.Variables.Count == 0) return null;
            List<QuestVariableBase.IPersistentData> records = [];
            // Variables that have nothing to save leave no record, so the list may be shorter than
            // Variables.
            foreach (var variable in quest.Variables)
                if (variable.TryGetPersistentData(out var record)) records.Add(record);
            return records;
        }

        /// <summary>None before they start: then the quest begins anew, with its acceptance talk.</summary>
        static List<IQuestObjective.IPersistentData> ObjectivesOf(Quest quest) =>
            quest._objectivesDataToRestore is { } untouched ? [.. untouched]
            : quest.Objectives is { IsStarted: true } open ? [.. open.Objectives.Select(each => each.GetPersistentData())]
            : [];
    }
}
