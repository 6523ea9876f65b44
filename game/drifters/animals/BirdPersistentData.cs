using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

[Serializable]
public sealed class BirdPersistentData(Bird bird) : PersistentReference<Bird>(bird)
{
    readonly ushort _descriptorId = bird.Descriptor.UniqueID;

    public Vector3 Position = bird.Transform.Position;

    public static bool TryPersist(Bird bird, [NotNullWhen(true)] out BirdPersistentData? record)
    {
        record = bird.Exists() ? new(bird) : null;
        if (record is null) Log.Error("Unable to persist Bird.");
        return record is not null;
    }

    public void Restore(Community community)
    {
        Restore();
        if (ActorDescriptor.TryGet<BirdDescriptor>(out var descriptor, _descriptorId))
            Instance = descriptor.Restore<Bird>(community, this);
    }
}
