/*
 * Writes the rescue action into the landmark's record and reads it back. Capture reduces the
 * castaways to their unique IDs and the quest to an index; Restore looks them up again and fills
 * the action's lists. That has to happen before PopulateRescueables runs, because it gives each
 * spot the descriptor of the same index. RestoreReferences then takes up an action that was
 * active.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// Who waits, in the landmark's record. Their bodies aren't saved: they are made again from their descriptors.
public sealed partial class LandmarkActionRescue
{
    [Serializable]
    public sealed class PersistentData : LandmarkActionPersistentData
    {
        ActorType _actorType;
        ushort[]? _rescuableDescriptors, _unlockedRescuables, _rescuedActors;
        int _associatedQuestIndex;

        public PersistentData(LandmarkActionRescue action) : base(action) => Capture(action);

        public IReadOnlyList<ushort> UnlockedRescuables => _unlockedRescuables ?? [];

        /// <summary>
        /// IDs that no longer resolve are dropped and the rest move up. Of 7, 9 and 12 with 9
        /// unknown, 7 and 12 remain, and 12 goes to spot 1 instead of spot 2.
        /// </summary>
        IEnumerable<ActorDescriptor> Descriptors => (_rescuableDescriptors ?? [])
            .Select(id => ActorDescriptor.TryGet<ActorDescriptor>(out var descriptor, id) ? descriptor : null)
            .OfType<ActorDescriptor>();

        public ActorType ReturnActorType() => _actorType;

        public bool TryReturnFirstRescuableDescriptor([NotNullWhen(true)] out ActorDescriptor? descriptor) =>
            (descriptor = Descriptors.FirstOrDefault()) is not null;

        /// <summary>
        /// Also for a record that is kept while the landmark is far away: the story may put people there meanwhile.
        /// </summary>
        public void Capture(LandmarkActionRescue action)
        {
            // Must come before the copying below, or those fetched since the landmark appeared
            // would be missing from _rescuedActors.
            action.NoteRescued();
            _actorType = action.ActorType;
            _rescuableDescriptors = [.. action._rescuableDescriptors.Select(descriptor => descriptor.UniqueID)];
            (_unlockedRescuables, _rescuedActors) = ([.. action._unlockedRescuables], [.. action._rescuedActors]);
            _associatedQuestIndex = action._associatedQuest.GetPersistentIndex();
        }

        /// <summary>The quest comes back without its hold on their lives.</summary>
        public void Restore(LandmarkActionRescue action)
        {
            // Appends, as do the AddRange calls below, so this expects an action whose lists are
            // still empty.
            foreach (var descriptor in Descriptors) action.AddDescriptor(descriptor);
            // Set after the loop, since AddDescriptor overwrites the type with that of each
            // descriptor it adds.
            action.ActorType = _actorType;
            action._unlockedRescuables.AddRange(UnlockedRescuables);
            action._rescuedActors.AddRange(_rescuedActors ?? []);
            // A negative index stands for no quest. The field is written directly, not through
            // AssignDrifterQuest, so no quest listeners are added.
            if (_associatedQuestIndex >= 0)
                PersistenceManager.TryReturnPropertiesReference(_associatedQuestIndex, out action._associatedQuest);
        }
    }

    public override LandmarkActionPersistentData ReturnLandmarkActionPersistentData() => new PersistentData(this);

    public override void Restore(LandmarkPersistentData landmarkPersistentData)
    {
        if (landmarkPersistentData.Behaviour is { } actions && actions.TryGetActionPersistentData<PersistentData>(out var saved))
            saved.Restore(this);
    }

    public override void RestoreReferences(LandmarkActionPersistentData record)
    {
        base.RestoreReferences(record);
        // The state is already Active, so OnActivated is called directly to tick the castaways and
        // listen for AgentRescue.
        if (State == ILandmarkActionStates.Active) OnActivated();
    }
}
