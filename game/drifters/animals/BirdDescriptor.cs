namespace WrackleGame;

/// <summary>Who a gull is.</summary>
public sealed class BirdDescriptor : AnimalDescriptor
{
    BirdDescriptor(BirdProperties properties) : base(properties) => Properties = properties;

    BirdDescriptor(BirdProperties properties, PersistentData record) : base(properties, record) => Properties = properties;

    public BirdProperties Properties { get; }

    public Bird? Bird => Actor as Bird;

    public override WorldMapScoutingId ScoutingId => WorldMapScoutingId.Seagull;

    public static new BirdDescriptor? CreateInstance(ActorType actorType) =>
        GetActorProperties<BirdProperties>(actorType) is { } properties ? new(properties) : null;

    public override PersistentDataBase GetPersistentData() => new PersistentData(this);

    protected override ActorBehaviour SpawnActor(Community community, Vector3 position) =>
        Bird.OrNull() ?? CreateBody(community, position, null);

    protected override ActorBehaviour? RestoreActor(Community community, object persistentData)
    {
        if (persistentData is BirdPersistentData record) return Bird.OrNull() ?? CreateBody(community, record.Position, record);
        Log.Error($"A gull can't be restored from a {persistentData.GetType().Name}.");
        return null;
    }

    Bird CreateBody(Community community, Vector3 position, BirdPersistentData? record)
    {
        var bird = Properties.Prefab.Instantiate(position, Quaternion.Identity, GameManager.AgentManager!.AgentParent);
        bird.Initialize(this, community, record);
        return bird;
    }

    [Serializable]
    public sealed class PersistentData(BirdDescriptor descriptor) : AnimaleDescriptorPersistentData(descriptor)
    {
        public override ActorDescriptor? Restore() =>
            GetActorProperties<BirdProperties>(ActorType) is { } properties ? new BirdDescriptor(properties, this) : null;
    }
}
