/*
 * Turns descriptors into records for a save and back. The records are copied into a list at once,
 * so they hold the state at the time of saving. On loading, a record's parameterless Restore
 * builds the subclass, whose base constructor calls the other Restore to fill in the shared values
 * and then registers the descriptor.
 */
namespace WrackleGame;

/// <summary>Everybody whom the game has known, living or dead. Restored before any body.</summary>
[Serializable]
public sealed class ActorDescriptorPersistentData(IEnumerable<ActorDescriptor.PersistentDataBase> records)
{
    readonly List<ActorDescriptor.PersistentDataBase> _actorDescriptors = [.. records];

    public void Restore()
    {
        // The results can be dropped because the constructors have registered them.
        foreach (var record in _actorDescriptors) record.Restore();
    }
}

public abstract partial class ActorDescriptor
{
    [Serializable]
    public abstract class PersistentDataBase(ActorDescriptor descriptor)
    {
        readonly ushort _uniqueID = descriptor.UniqueID;
        readonly ActorType _actorType = descriptor.ActorType;
        readonly string _name = descriptor.Name;
        readonly int _actorProfileIndex = descriptor.ActorProfile.GetPersistentIndex();

        public ActorType ActorType => _actorType;
        public string Name => _name;

        /// <summary>A new descriptor, known under the saved id.</summary>
        public abstract ActorDescriptor? Restore();

        /// <summary>
        /// Sets Name directly, so UpdatedEvent stays silent and a blank saved name isn't redrawn.
        /// </summary>
        internal void Restore(ActorDescriptor instance)
        {
            (instance.Name, instance.UniqueID, instance.ActorType, instance.Restored) = (_name, _uniqueID, _actorType, true);
            // A negative index is not looked up, and a profile that can't be found leaves
            // ActorProfile null without an error.
            if (_actorProfileIndex >= 0
                && PersistenceManager.TryReturnPropertiesReference<ActorProfile>(_actorProfileIndex, out var profile))
                instance.ActorProfile = profile;
        }
    }
}
