/*
 * Carries news of drifters and birds to listeners of the game's events. The static Dispatch
 * methods of AgentEvent fetch an object through GetInstance, fill in the detail that belongs to
 * the news, and send it. One object per scene is used again, unless it is just being dispatched,
 * in which case a fresh one is made. ActorEvent adds the second round under the common number, and
 * AgentItemPropertiesEvent keeps a reused object of its own.
 */
namespace WrackleGame;

/// <summary>News of a drifter or a bird. A rescue and a death are told a second time under a number common to both.</summary>
public class ActorEvent : GameEvent
{
    /// <summary>
    /// The common number, or the event's own if there is none; the two being equal means that one
    /// round is enough.
    /// </summary>
    GameEventType _actorEventType;

    public ActorEvent(ActorDescriptor actorDescriptor, GameEventType eventType) : base(eventType) =>
        Initialize(actorDescriptor, eventType);

    public ActorDescriptor ActorDescriptor { get; private set; } = null!;

    /// <summary>
    /// AgentDeath and BirdRemovedFromCommunity both give ActorDeath, while AgentSelected comes back
    /// unchanged.
    /// </summary>
    public static GameEventType ToActorEventType(GameEventType eventType) => eventType switch
    {
        GameEventType.AgentRescue or GameEventType.BirdRescue => GameEventType.ActorRescue,
        GameEventType.AgentDeath or GameEventType.BirdRemovedFromCommunity => GameEventType.ActorDeath,
        _ => eventType,
    };

    /// <summary>
    /// AgentDeath goes out first as itself, then as ActorDeath. EventType keeps the common number
    /// afterwards, so an object must go through Initialize before it is used for other news.
    /// </summary>
    public override void DispatchEvent()
    {
        base.DispatchEvent();
        if (_actorEventType == EventType) return;
        EventType = _actorEventType;
        base.DispatchEvent();
    }

    /// <summary>
    /// Sets both numbers together, for a new object as well as for a reused one.
    /// </summary>
    protected void Initialize(ActorDescriptor actorDescriptor, GameEventType eventType) =>
        (ActorDescriptor, EventType, _actorEventType) = (actorDescriptor, eventType, ToActorEventType(eventType));
}

/// <summary>News of a drifter. The static operations use one object again and again, so listeners must not keep it.</summary>
public class AgentEvent : ActorEvent
{
    static readonly PerScene<AgentEvent?> Reused = new(() => null);

    public AgentEvent(GameEventType eventType, Agent agent) : this(eventType, agent, agent.Descriptor) { }

    AgentEvent(GameEventType eventType, Agent? agent, AgentDescriptor descriptor) : base(descriptor, eventType) =>
        (Agent, AgentDescriptor) = (agent, descriptor);

    /// <summary>None in news of somebody without a body.</summary>
    public Agent? Agent { get; private set; }
    public AgentDescriptor AgentDescriptor { get; private set; }
    public DrifterAttributes.AttributeType Attribute { get; private set; }
    public AssignmentType AssignmentType { get; private set; }
    public ItemProperties? ItemProperties { get; protected set; }

    /// <summary>
    /// News that a listener raises gets an object of its own: the reused one has yet to reach the other listeners.
    /// </summary>
    public static AgentEvent GetInstance(GameEventType eventType, Agent? agent, AgentDescriptor? descriptor = null)
    {
        // One of the two must be given: without a descriptor the agent may not be null.
        descriptor ??= agent!.Descriptor;
        var reused = Reused.Value ??= new(eventType, agent, descriptor);
        // Preparing the reused object now would change the type and the drifter under listeners
        // that are still being told.
        if (reused.IsBeingDispatched) return new(eventType, agent, descriptor);
        reused.Prepare(eventType, agent, descriptor);
        return reused;
    }

    public static void Dispatch(GameEventType eventType, Agent agent) => GetInstance(eventType, agent).Dispatch();

    /// <summary>
    /// Works without a body too, because the descriptor is passed along and needn't be read from
    /// the agent.
    /// </summary>
    public static void Dispatch(GameEventType eventType, AgentDescriptor agentDescriptor) =>
        GetInstance(eventType, agentDescriptor.Agent, agentDescriptor).Dispatch();

    public static void Dispatch(Agent agent, DrifterAttributes.AttributeType attributeType)
    {
        var news = GetInstance(GameEventType.AgentAttributeInfo, agent);
        // Has to follow GetInstance, which sets the attribute back to its default.
        news.Attribute = attributeType;
        news.Dispatch();
    }

    public static void Dispatch(Agent agent, AssignmentType assignmentType) =>
        DispatchDuty(GameEventType.AgentAssignmentInfo, agent, assignmentType);

    public static void Dispatch(Agent agent, Assignment assignment) =>
        DispatchDuty(GameEventType.AgentAssignmentUpdated, agent, assignment.Type);

    public static void Dispatch(Agent agent, ItemProperties itemProperties)
    {
        var news = GetInstance(GameEventType.AgentDietInfo, agent);
        news.ItemProperties = itemProperties;
        news.Dispatch();
    }

    /// <summary>
    /// Attribute and AssignmentType return to their defaults, so a detail of earlier news doesn't
    /// turn up in this one. Callers fill in theirs afterwards.
    /// </summary>
    protected void Prepare(GameEventType eventType, Agent? agent, AgentDescriptor descriptor)
    {
        Initialize(descriptor, eventType);
        (Agent, AgentDescriptor, Attribute, AssignmentType) = (agent, descriptor, default, default);
    }

    /// <summary>
    /// Shared by the two duty overloads, which differ only in the event type: one tells about a
    /// kind of duty, the other that an assignment was updated.
    /// </summary>
    static void DispatchDuty(GameEventType eventType, Agent agent, AssignmentType assignmentType)
    {
        var news = GetInstance(eventType, agent);
        news.AssignmentType = assignmentType;
        news.Dispatch();
    }
}

/// <summary>A drifter ate, drank or took something.</summary>
public sealed class AgentItemPropertiesEvent : AgentEvent
{
    /// <summary>
    /// Separate from the base's object of the same name, so food news raised while an AgentEvent is
    /// under way can still use its own.
    /// </summary>
    static readonly PerScene<AgentItemPropertiesEvent?> Reused = new(() => null);

    public AgentItemPropertiesEvent(GameEventType eventType, Agent agent, ItemProperties itemProperties)
        : base(eventType, agent) =>
        ItemProperties = itemProperties;

    public static void Dispatch(GameEventType eventType, Agent agent, ItemProperties itemProperties)
    {
        var news = Reused.Value ??= new(eventType, agent, itemProperties);
        // The fresh object serves this news alone; the reused one stays in its field for the next.
        if (news.IsBeingDispatched) news = new(eventType, agent, itemProperties);
        news.Prepare(eventType, agent, agent.Descriptor);
        news.ItemProperties = itemProperties;
        news.Dispatch();
    }
}

/// <summary>
/// Made anew with fixed values and derived straight from GameEvent, so it has no second round under
/// a common number.
/// </summary>
public sealed class AgentFloatEvent(GameEventType eventType, Agent agent, float value) : GameEvent(eventType)
{
    public Agent Agent => agent;
    public float Value => value;
}
