using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>
/// A desk at which one drifter turns the town's points into progress. The <see cref="Research"/> task drives it.
/// </summary>
public sealed class ResearchStation : BuildableExtendableBase, IPersistentReference
{
    [Authored] public AttachableSlots Slots = new();
    [Authored("workSound")] SoundEvent? _TonalEventReference_Production;

    /// <summary>Going through the whole tech tree in every frame would cost more than all else that stands idle.</summary>
    const float SecondsBetweenLooks = 1;

    CommunityResearch _communityResearch = null!;
    float _nextLook;

    public int PersistentIndex { get; set; } = -1;

    /// <summary>On the way here, or at work.</summary>
    public Agent? ReservingAgent { get; set; }
    public bool IsResearching { get; private set; }

    /// <summary>Seconds of work towards the next point; the next drifter goes on from here.</summary>
    public float Progress { get; set; }
    public override AssignmentType Duties => ProjectSettings.Instance.ResearchProject!.AssignmentType;
    public float NormalizedProgress => Progress / ResearchTimePerItem;
    public Signal OnStartResearching { get; } = new();
    public Signal OnStopResearching { get; } = new();
    public Signal OnResearch { get; } = new();

    static float ResearchTimePerItem => GameSettings.Instance!.GameplaySettings.ResearchTimePerItem;

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        Slots.PlaceAtAnchors("worker");
        _communityResearch = buildable.Community.Research;
        _communityResearch.AddResearchStation(this);
    }

    protected override void OnFrame()
    {
        if (!IsEnabled() || IsResearching || Clock.UnscaledNow < _nextLook) return;
        _nextLook = Clock.UnscaledNow + SecondsBetweenLooks;
        Buildable.SetStatus(_communityResearch.AwaitsChoice
            ? BuildableSettings.Current.StatusResearchAwaitedProperties
            : ReturnIdleStatus());
    }

    public override void Finish(bool restored = false)
    {
        if (!restored) GameEvent.Dispatch(GameEventType.ResearchStationBuilt);
    }

    public override void Shutdown() => Active = false;

    public override void Remove()
    {
        if (IsResearching) FinishResearch();
        Active = false;
        _communityResearch.RemoveResearchStation(this);
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new ResearchStationPersistentData(this);

    public bool ReturnCanRun() => IsEnabled() && TimeManager.ReturnIsDayTime();

    public void StartResearch(Agent agent)
    {
        agent.UpdateActivity(Activity.Researching);
        Slots.Attach(agent.Transform);
        ShowWork(true);
        OnStartResearching.Raise();
        GameEventDispatcher.Dispatch(GameEventType.ResearchStationStart);
    }

    /// <summary>One frame of work. True when a point was completed and nothing is left to research.</summary>
    public bool Research(Agent agent)
    {
        Progress += agent.Attributes.ReturnAttributeModifier(AttributeType.Research) * Clock.Delta;
        OnResearch.Raise();
        if (Progress < ResearchTimePerItem) return false;
        Progress = 0;
        AgentActionEvent.Dispatch(GameEventType.AgentActionResearched, agent, AttributeType.Research);
        return _communityResearch.ResearchPoint();
    }

    public void FinishResearch()
    {
        ResetReservedAgent();
        ShowWork(false);
        OnStopResearching.Raise();
        GameEventDispatcher.Dispatch(GameEventType.ResearchStationStop);
    }

    /// <summary>An interruption: the work towards the next point is lost.</summary>
    public void StopResearch()
    {
        Progress = 0;
        FinishResearch();
    }

    public void ResetReservedAgent()
    {
        if (ReservingAgent.Exists() && Slots.IsAttached(ReservingAgent.Transform))
            Slots.Detach(ReservingAgent.Transform, GameManager.AgentManager?.AgentParent);
        ReservingAgent = null;
    }

    protected override PlaceableAlertProperties ReturnIdleStatus() => _communityResearch.HasPointToResearch(this)
        ? BuildableSettings.Current.StatusWaitingForProducerProperties
        : base.ReturnIdleStatus();

    void ShowWork(bool isWorking)
    {
        IsResearching = isWorking;
        Buildable.ShowWork(isWorking, _TonalEventReference_Production);
        ShowWorkStatus(isWorking);
    }
}

/// <summary>Only the work done: restored tasks reserve their stations anew.</summary>
[Serializable]
public sealed class ResearchStationPersistentData(ResearchStation station)
    : BuildableExtendablePersistentData<ResearchStation>(station)
{
    public float Progress = station.Progress;

    public override void RestoreData(Buildable buildable)
    {
        base.RestoreData(buildable);
        Instance.OrNull()?.Progress = Progress;
    }
}
