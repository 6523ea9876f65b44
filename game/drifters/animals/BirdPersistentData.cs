/*
 * Copies a bird's state into a record when constructed and builds a bird from that record later.
 * Loading takes two steps: Restore creates the bird through its descriptor and keeps it in
 * Instance, then RestoreReferences lets that bird take up its links from the same record. Restore
 * therefore has to come first.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

[Serializable]
public sealed class BirdPersistentData(Bird bird) : PersistentReference<Bird>(bird)
{
    readonly ushort _descriptorId = bird.Descriptor.UniqueID;

    public Vector3 Position = bird.Transform.Position;
    public float Heading = bird.Transform.Rotation.Euler().Y;
    public int PerchIndex = bird.PerchIndex;
    public Bird.BirdState State = bird.State;
    public int Happiness = bird.Happiness;
    public bool Fed = bird.IsFed;
    public float EatTimer = bird.EatTimer;
    public InventoryPersistentData? Inventory = new(bird.Inventory);
    public PersistentReference<BirdHouse>.Reference? Birdhouse = bird.BirdHouse;
    public PersistentReference<Item>.Reference? ReservedItem = bird.ReservedItem;

    public static bool TryPersist(Bird bird, [NotNullWhen(true)] out BirdPersistentData? record)
    {
        record = bird.Exists() ? new(bird) : null;
        if (record is null) Log.Error("Unable to persist Bird.");
        return record is not null;
    }

    public void Restore(Community community)
    {
        Restore();
        // A saved number that matches no bird descriptor gets a new seagull descriptor, so the
        // record can still be turned into a bird.
        if (!ActorDescriptor.TryGet<BirdDescriptor>(out var descriptor, _descriptorId))
            descriptor = BirdDescriptor.CreateInstance(ActorType.Seagull);
        Instance = descriptor?.Restore<Bird>(community, this);
    }

    public void RestoreReferences() => Instance.OrNull()?.RestoreReferences(this);
}
