/*
 * Holds a drifter's state and leads it from entering the scene to its death. Spawn and
 * RestoreSpawn both go through Enter, which initializes the parts, applies backgrounds and looks,
 * and only then adds the drifter to its community. From then on OnLateFrame decides frame by
 * frame: it starts a waiting quest, looks for a job, and rests or strolls if none is found.
 * Assignment and CurrentActivity are the state that these steps share. KillAgent undoes the ties
 * to job, selection, boat and community in a fixed order, and the body stays behind.
 */
namespace WrackleGame;

/// <summary>
/// One drifter in the scene: the body that walks, swims, works and dies. Who it is, is its <see cref="AgentDescriptor"/>.
/// </summary>
public sealed partial class Agent : ActorBehaviour, IPersistentReference, IAgentReference, IOutlineRenderControllerProvider
{
    [Authored] Vitals _vitals = null!;
    [Authored] Inventory _inventory = null!;
    [Authored] WorldIconHandler _worldIconHandler = null!;
    [Authored] SelectionLink _selectionLink = null!;
    [Authored] SelectionCollider _selectionCollider = null!;
    [Authored] Navigator _navigator = null!;
    [Authored] PhysicsController _physicsController = null!;
    [Authored] OutlineRendererComponent _outlineRenderer = null!;

    ProjectAssignment? _assignment;
    AgentFeedback? _feedback;

    public Vitals Vitals => _vitals;
    public Inventory Inventory => _inventory;
    public WorldIconHandler WorldIconHandler => _worldIconHandler;
    public SelectionLink SelectionLink => _selectionLink;

    /// <summary>The drifter's own, also aboard a boat.</summary>
    public Navigator Navigator => _navigator;

    public bool Initialized { get; private set; }
    public AgentDescriptor Descriptor { get; private set; } = null!;
    public DrifterAttributes Attributes { get; private set; } = null!;
    public Morale Morale { get; private set; } = null!;
    public Quirks Quirks { get; private set; } = null!;
    public DrifterRig DrifterRig { get; private set; } = null!;

    /// <summary>False for a dead drifter, whose body still exists.</summary>
    public new bool IsAlive { get; private set; } = true;

    /// <summary>
    /// Whoever asks through the interface gets the base's answer, which KillAgent doesn't set; only
    /// the property above tells the dead from the living.
    /// </summary>
    bool IAlive.IsAlive => base.IsAlive;

    public Activity CurrentActivity { get; private set; }
    public bool IsInWater { get; private set; }

    /// <summary>The boat that the drifter is aboard.</summary>
    public Boat? Boat { get; set; }
    public bool IsCaptain { get; set; }

    /// <summary>The boat at the mooring point that the drifter has reserved.</summary>
    public Boat? ReservedBoat { get; set; }

    public House? ReservedHouse { get; private set; }
    /// <summary>
    /// A house that is switched off gives no roof, though it stays reserved.
    /// </summary>
    public bool HasRoof => ReservedHouse.OrNull() is { IsSwitchedOff: false };
    public bool SalvageLock { get; set; }
    public int PersistentIndex { get; set; } = -1;

    /// <summary>The current job; none while idle.</summary>
    public ProjectAssignment? Assignment
    {
        get => _assignment;
        set
        {
            _assignment = value;
            OnAssignmentUpdatedEvent.Raise(this);
        }
    }

    public Signal OnAgentUpdated { get; } = new();
    public Signal OnDeath { get; } = new();
    public Signal OnBoatBoard { get; } = new();
    public Signal OnBoatLeave { get; } = new();
    public Signal<Agent> OnAssignmentUpdatedEvent { get; } = new();

    public AgentProperties Properties => Descriptor.Properties;
    public override string Name => Descriptor.Name;
    public override PanelID PanelID => PanelID.AgentPanel;
    public Agent AgentReference => this;
    public Vector3 LocalPosition => Transform.Position;
    public bool IsSleeping => CurrentActivity == Activity.Sleeping;

    public OutlineRenderController? OutlineController =>
        IsAlive && DrifterRig.Exists() ? DrifterRig.OutlineRenderController : null;

    /// <summary>
    /// A drifter whose navigator can't confirm its place is put on the nearest construction, but
    /// only in the player's community.
    /// </summary>
    protected override void OnStarted()
    {
        if (!Initialized) return;
        var navigator = ReturnNavigator();
        if (IsInPlayerCommunity() && !navigator.Validate()) AttachToNearestConstruction();
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
    }

    /// <summary>The decision of one frame.</summary>
    protected override void OnLateFrame()
    {
        // Asks for the listed members only, so one that has left the community loses its feedback
        // here.
        if (!InPlayerCommunity())
        {
            DisposeFeedback();
            return;
        }
        if (!IsAlive || !ValidateNavigator()) return;
        // Comes before the search for work, as a quest starts only while the drifter has no job.
        if (Assignment is null && Descriptor.TryGetQuestToStart(out var quest)) StoryManager.StartQuest(quest, Descriptor);
        AssignProject();
        // Assignment is read anew after AssignProject, which may just have given a job.
        // RestOrStroll may give one too, which is why it is checked once more below.
        if (Assignment is null && CurrentActivity == Activity.Idling)
        {
            ClaimStandingRoom();
            RestOrStroll();
        }
        else
        {
            // The wait runs only while idling. Being busy lifts a short remainder to the minimum,
            // so 3 becomes 15 while 30 stays, and nobody strolls off straight after work.
            _rest = MathF.Max(_rest, ShortestRest);
        }
        // A bout of attention seeking ends by its own timer.
        if (Assignment is null && CurrentActivity != Activity.AttentionSeeking) UpdateActivity(Activity.Idling);
        (_feedback ??= new(this)).Update(Clock.Delta, Frame.Number);
    }

    protected override void OnDestroyed() => _feedback?.Dispose();

    /// <summary>
    /// The news waits for the end of the frame, so what the caller still does with the drifter in
    /// this frame is done before listeners hear of it.
    /// </summary>
    public void Spawn(AgentDescriptor descriptor, Community community)
    {
        Enter(descriptor, community, null);
        FinalUpdate.RegisterEndOfFrameOneShot(() => AgentEvent.Dispatch(GameEventType.AgentSpawn, this));
    }

    /// <summary>
    /// Passes on the saved rig, so the looks are restored rather than applied afresh, and sends no
    /// AgentSpawn.
    /// </summary>
    public void RestoreSpawn(AgentDescriptor descriptor, Community community, AgentPersistentData persistentData) =>
        Enter(descriptor, community, persistentData.DrifterRig);

    /// <summary>
    /// Must run before backgrounds and looks are applied, since it creates Attributes and finds
    /// Quirks. The descriptor is set first because Properties and Name read from it.
    /// </summary>
    public void Initialize(AgentDescriptor descriptor)
    {
        Descriptor = descriptor;
        SceneObject.Name = descriptor.Name;
        ApplyAssignmentTemplate();

        // Each drifter works on its own copy, as Properties comes from the descriptor and
        // background effects are added to the attributes later.
        Attributes = Properties.AttributeProperties.Copy();
        Attributes.Initialize(this);
        Attributes.AttributesUpdatedEvent.Add(OnModifierUpdated);
        Quirks = Get<Quirks>()!;

        Inventory.Initialize(InventoryType.Agent);
        Inventory.GetOrAddSubInventory(SubInventoryType.Storage, Properties.StorageCapacity);
        Vitals.Initialize(this);
        InitializeSelection();

        IsInWater = IsWater(_navigator.Terrain);
        Morale = Get<Morale>()!;
        Morale.Initialize(this);
        Morale.CategoryUpdatedEvent.Add(OnModifierUpdated);
        _physicsController.Initialize(null, 0);
        Initialized = true;
        _physicsController.ShouldApplyCurrent = IsInWater;
    }

    /// <summary>For <see cref="Community.AddAgent"/>, which has listed the drifter already.</summary>
    public void JoinCommunity(Community community)
    {
        // Must come before Community is overwritten, or the former community could no longer be
        // reached.
        Community?.RemoveAgent(this);
        Community = community;
        if (!IsInPlayerCommunity()) return;
        community.Research?.AddResearchPoints(Attributes.Level);
        SelectionLink.SetObjectToSelect(SceneObject, ObjectType.CommunityMember, changeInitialObject: true);
        ApplyAssignmentTemplate();
    }

    /// <summary>
    /// Stricter than IsInPlayerCommunity: the drifter must also stand in the community's list.
    /// </summary>
    public bool InPlayerCommunity() => IsInPlayerCommunity() && Community.Agents.Contains(this);

    /// <summary>Going home comes before the needs, and the needs before the town's work.</summary>
    public void AssignProject()
    {
        if (Assignment is { AllowsDeprioritization: false }) return;
        if (TryGoToTown() || Vitals.AssignProject()) return;
        Community?.AssignProject(this);
    }

    /// <summary>
    /// An unchanged activity never reaches the rig. Without a rig the value is still kept, and
    /// UpdateRig hands it over later.
    /// </summary>
    public void UpdateActivity(Activity activity)
    {
        if (activity == CurrentActivity) return;
        CurrentActivity = activity;
        if (DrifterRig.Exists()) DrifterRig.UpdateActivity(activity);
    }

    /// <summary>
    /// A second call does nothing. The order matters: the job is stopped while the drifter still
    /// counts as alive, and load and boat are given up before the community lets go of it.
    /// </summary>
    public void KillAgent()
    {
        if (!IsAlive) return;
        // Before all else, or the job would keep its items and its boat.
        Assignment?.Stop(ProjectFlags.Cancelled | ProjectFlags.DoNotTryGoToTown);
        Vitals.OnKillAgent();
        IsAlive = false;
        // The stop above should have cleared the job; a remaining one is only logged, and the
        // death goes on.
        if (Assignment is not null) Log.Error($"{Name} died while they still had a project.", this);
        StopAllRoutines();
        DisposeFeedback();
        Selector.Deselect(SceneObject);
        CameraController.Instance?.Unlock(SceneObject);
        LeaveLoadToTheTown();
        LeaveBoatToTheLiving();
        Community?.RemoveAgent(this);
        UpdateActivity(Activity.Dead);
        // Only a body that is on neither a construction nor a vessel sinks. The terrain is read
        // before navigation is stopped below.
        if (_navigator.Terrain is not (Navigator.TerrainType.Construction or Navigator.TerrainType.Vessel))
            _physicsController.Sink(null);
        PortraitGenerator.RemovePortrait(Descriptor);
        _navigator.StopIdling();
        // Listeners find the drifter already dead and taken from its community, but with its
        // descriptor still in place.
        OnDeath.Raise();
        AgentEvent.Dispatch(GameEventType.AgentDeath, this);
        _navigator.StopNavigation(ProjectFlags.Cancelled);
        Descriptor.OnAgentKilled();
    }

    /// <summary>
    /// Before Initialize there may be no descriptor, and Name would fail on it.
    /// </summary>
    public override string ToString() => Initialized ? Name : base.ToString();

    /// <summary>
    /// The drifter is listed only after backgrounds and looks are on, so JoinCommunity counts
    /// research points from a level that includes the backgrounds.
    /// </summary>
    void Enter(AgentDescriptor descriptor, Community community, DrifterRigPersistentData? savedLook)
    {
        Initialize(descriptor);
        ApplyPastBackground();
        ApplyPresentBackground();
        ApplyLooks(savedLook);
        community.AddAgent(this, false);
        OnAgentUpdated.Raise();
    }

    /// <summary>
    /// Can be called each frame, as nothing happens once the field is null. OnLateFrame makes a new
    /// feedback when one is needed again.
    /// </summary>
    void DisposeFeedback()
    {
        _feedback?.SetState(AgentFeedback.State.Idle);
        _feedback?.Dispose();
        _feedback = null;
    }
}
