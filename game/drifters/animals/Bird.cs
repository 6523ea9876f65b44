namespace WrackleGame;

/// <summary>A gull.</summary>
public sealed class Bird : ActorBehaviour, IPersistentReference
{
    public BirdDescriptor Descriptor { get; private set; } = null!;
    public BirdHouse? BirdHouse { get; set; }
    public int PersistentIndex { get; set; } = -1;

    public override PanelID PanelID => PanelID.AnimalPanel;
    public override string Name => Descriptor.Name;

    public void Initialize(BirdDescriptor descriptor, Community community, bool restored)
    {
        Descriptor = descriptor;
        JoinCommunity(community, showNotification: !restored, restored);
    }

    public void JoinCommunity(Community? community, bool showNotification, bool restored) =>
        community?.AddBird(this, showNotification);

    public override void Rescue(Project? rescueProject, Boat? rescueBoat)
    {
        JoinCommunity(Community.PlayerCommunity, showNotification: true, restored: false);
        BirdEvent.Dispatch(GameEventType.BirdRescue, this);
    }
}

public sealed class BirdEvent(GameEventType eventType, Bird bird) : ActorEvent(bird.Descriptor, eventType)
{
    public Bird Bird => bird;

    public static void Dispatch(GameEventType eventType, Bird bird) => new BirdEvent(eventType, bird).Dispatch();
}
