using System.Collections;

namespace WrackleGame;

/// <summary>A spot on a landmark where a drifter or a gull waits to be fetched.</summary>
public sealed class LandmarkRescueable : LandmarkInteractable
{
    /// <summary>Seconds from being reached to joining the town.</summary>
    public const float RescueDuration = 1;

    [Authored] ActorType _actorType;
    [Authored] Activity _activity = Activity.None;
    /// <summary>What they ask for before they come.</summary>
    [Authored] ItemProperties? _requiredItem;
    [Authored] int _requiredItemCost;
    /// <summary>Those who come along.</summary>
    [Authored] LandmarkRescueable[] _buddies = [];
    [Authored] LandmarkRescueableUnlockable? _unlockable;

    bool _isLeaving;

    public ActorDescriptor? Descriptor { get; private set; }
    public ActorBehaviour? Actor { get; private set; }
    public bool IsRescued { get; private set; }

    public Agent? Agent => Actor as Agent;
    public Bird? Bird => Actor as Bird;
    public ItemProperties? RequiredItem => _requiredItem;
    public int RequiredItemCost => _requiredItemCost;
    public IReadOnlyList<LandmarkRescueable> Buddies => _buddies;
    public LandmarkRescueableUnlockable? Unlockable => _unlockable;

    /// <summary>Nobody has come for them yet.</summary>
    public bool IsWaiting => !IsRescued && !_isLeaving;

    public bool HasValidRescueables => Agent.Exists() ? Agent.IsAlive : Actor.Exists();

    // It is the town that they wave to, wherever it lies by now.
    protected override void OnLateFrame()
    {
        if (!IsWaiting || !Agent.Exists()) return;
        Agent.Transform.Rotation = Angles.LookRotation((Construction.TownheartPosition - Transform.Position).Leveled());
    }

    // Who still waits goes with the landmark, and is made again with it.
    protected override void OnDestroyed()
    {
        if (IsRescued || Actor is not { } actor || actor.IsInPlayerCommunity()) return;
        if (actor is Agent agent) actor.Community?.RemoveAgent(agent);
        else if (actor is Bird bird) actor.Community?.Birds.Remove(bird);
        if (actor.Exists()) actor.SceneObject.Destroy();
    }

    /// <summary>On any day of the voyage.</summary>
    public static bool WasRescued(ActorDescriptor actor) =>
        GameManager.TimeManager?.Days.Any(day => day.Report.WasActorRescued(actor)) ?? false;

    /// <summary>Whoever points at a castaway means the place: that is where the way home is ordered.</summary>
    public static SelectionLink? FindHost(Component castaway) => castaway.GetInParents<LandmarkRescueable>() is { }
        ? castaway.GetInParents<Landmark>().OrNull()?.SelectionLink
        : null;

    /// <summary>Somebody new, of the kind that waits here.</summary>
    public ActorDescriptor? Spawn()
    {
        if (ActorDescriptor.CreateInstance(_actorType) is { } descriptor) Spawn(descriptor);
        return Descriptor;
    }

    /// <param name="wasRescued">They left this spot earlier, and may have died since.</param>
    public void Spawn(ActorDescriptor descriptor, bool wasRescued = false)
    {
        Descriptor = descriptor;
        IsRescued = wasRescued || (descriptor.Actor.Exists() && descriptor.Actor.IsInPlayerCommunity());
        if (IsRescued) Actor = descriptor.Actor;
        else InitializeActor(descriptor.Spawn(Community.ReturnRandomCommunity()!, Transform.Position));
    }

    public void InitializeActor(ActorBehaviour actor)
    {
        Actor = actor;
        IsInteractable = true;
        if (actor is Agent agent)
        {
            agent.Descriptor.SetIsRefugee(true);
            agent.Navigator.UpdateTerrain(Navigator.TerrainType.Construction);
            agent.Navigator.Enabled = false;
            agent.UpdateActivity(_activity == Activity.None ? Activity.Idling : _activity);
        }
        actor.Transform.SetParent(Transform);
        actor.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }

    public void PrepareForRescue()
    {
        _isLeaving = true;
        if (!Actor.Exists()) return;
        Actor.Transform.SetParent(GameManager.AgentManager!.AgentParent);
        Actor.PrepareForRescue();
    }

    /// <summary>A drifter has reached them. They go home in its boat, if it has one.</summary>
    public IEnumerator IsRescuedCoroutine(Project project, Boat? boat)
    {
        if (!IsWaiting) yield break;
        PrepareForRescue();
        Agent.OrNull()?.UpdateActivity(Activity.Landmark_RescueAccepted);
        yield return Wait.Seconds(RescueDuration);
        IsRescued = true;
        Actor.OrNull()?.Rescue(project, boat);
    }

    /// <summary>They agreed to come, and make their own way with their buddies.</summary>
    public void Rescue()
    {
        if (!IsWaiting) return;
        PrepareForRescue();
        IsRescued = true;
        Actor.OrNull()?.Rescue(null, null);
        foreach (var buddy in _buddies) buddy.Rescue();
    }

    public void CallForAttention()
    {
        AudioManager.Say(Agent, static voice => voice.AttentionSounds);
    }
}
