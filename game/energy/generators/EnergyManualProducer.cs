namespace WrackleGame;

/// <summary>A capstan or a treadwheel: one drifter works it by day, with a power that follows their athletics.</summary>
public sealed class EnergyManualProducer : OnDemandEnergyGenerator
{
    public const DrifterAttributes.AttributeType GenerationAttribute = DrifterAttributes.AttributeType.Athletics;

    [Authored] public float RechargeSpeed = 1;
    /// <summary>Where the drifter stands: without places, right on the parent.</summary>
    [Authored] public AttachableSlots Slots = new();
    [Authored] Activity _activity = Activity.ManualGenerating;

    /// <summary>The drifter's job. It stands in the town's queue for as long as the machine is switched on.</summary>
    public Project? RechargeProject { get; private set; }
    public Agent? GeneratingAgent { get; private set; }

    public override AssignmentType Duties => ProjectSettings.Instance.ManualEnergyProducingProject!.AssignmentType;
    public override float BaseEnergyRate => RechargeSpeed;
    public override float Production =>
        GeneratingAgent.Exists() ? RechargeSpeed * GeneratingAgent.Attributes.ReturnAttributeModifier(GenerationAttribute) : 0;

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        if (Slots.Count == 0) Slots.TransformData = [new(Vector3.Zero, Vector3.Zero, Vector3.One)];
    }

    public override void Activate()
    {
        base.Activate();
        if (RechargeProject is { IsFinished: false }) return;
        RechargeProject = new(ProjectSettings.Instance.ManualEnergyProducingProject, SceneObject);
        Buildable.Community.QueueProject(RechargeProject);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        StopProject(ProjectFlags.Cancelled);
    }

    public override void Shutdown() => Deactivate();

    public override void Remove()
    {
        StopProject(ProjectFlags.BuildableRemoved);
        base.Remove();
    }

    protected override PlaceableAlertProperties ReturnIdleStatus() =>
        EnergyGrid is { } grid && grid.ReturnRequiresEnergyFromProducer(this) && grid.IsHighestPriority(this)
            ? BuildableSettings.Current.StatusWaitingForProducerProperties
            : base.ReturnIdleStatus();

    public override bool ReturnCanRun() => Active && TimeManager.ReturnIsDayTime();

    public bool IsHighestPriority() => IsEnabled() && EnergyGrid is { } grid && grid.IsHighestPriority(this);

    /// <summary>What the drifter at work adds to the base rate, or takes from it.</summary>
    public float ReturnAgentEnergyModifier() => GeneratingAgent.Exists() ? Production - RechargeSpeed : 0;

    public void StartGenerating(Agent agent)
    {
        GeneratingAgent = agent;
        Slots.Attach(agent.Transform);
        agent.UpdateActivity(_activity);
        SetGenerating(true);
        AchievementEvent.Dispatch(GameEventType.ManualPowerGenerationStarted, this);
    }

    /// <summary>Ends the drifter's work, and leaves them where they stand; their task takes them back to the deck.</summary>
    public void EndGenerating(Agent agent)
    {
        if (GeneratingAgent != agent) return;
        Slots.Detach(agent.Transform, GameManager.AgentManager?.AgentParent);
        GeneratingAgent = null;
        SetGenerating(false);
        AchievementEvent.Dispatch(GameEventType.ManualPowerGenerationStopped, this);
    }

    public override List<Agent> GetWorkers(List<Agent> workers)
    {
        if (GeneratingAgent.Exists()) workers.Add(GeneratingAgent);
        return workers;
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new EnergyManualProducerPersistentData(this);

    public override void RestoreReferences(IBuildableExtendablePersistentData persistentData)
    {
        var record = (EnergyManualProducerPersistentData)persistentData;
        SetEnergyFillPercentage(record.EnergyFillPercentage);
        // The restored building has begun one anew.
        StopProject(ProjectFlags.Cancelled);
        var kind = ProjectSettings.Instance.ManualEnergyProducingProject;
        RechargeProject = Buildable.ReturnOwnProject(record.RechargeProject, kind);
        Buildable.StopDuplicatesOf(RechargeProject);
    }

    void StopProject(ProjectFlags reason)
    {
        RechargeProject?.Stop(reason);
        RechargeProject = null;
    }
}

/// <summary>The machine in a save. Who works it isn't kept: the drifter's task takes the place again.</summary>
[Serializable]
public sealed class EnergyManualProducerPersistentData(EnergyManualProducer producer)
    : BuildableExtendablePersistentData<EnergyManualProducer>(producer)
{
    public PersistentReference<Project>.Reference? RechargeProject = producer.RechargeProject;
    public float EnergyFillPercentage = producer.EnergyFillPercentage;

    public override void RestoreReferences() => Instance.OrNull()?.RestoreReferences(this);
}
