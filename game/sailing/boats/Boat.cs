using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum BoatType { None, SalvagingBoat, FishingBoat }

/// <summary>A building that sails: it carries a crew out and brings their finds home in its hold.</summary>
public sealed partial class Boat : Component, IBuildableExtendable, IPersistentReference
{
    [Authored] public BoatType Type;
    [Authored] public Transform RopeAttachment = null!;
    /// <summary>From a mooring point's berth, along the world's axes.</summary>
    [Authored] public Vector3 MooringOffset;
    /// <summary>Chooses how drifters sit in it.</summary>
    [Authored] public int BoatAnimationID;
    [Authored] int _storageCapacity = 10;
    [Authored] InventorySlots? _inventorySlots;
    [Authored] BoatHull? _hull;

    public Buildable Buildable { get; private set; } = null!;

    public bool Active { get; private set; }

    public int PersistentIndex { get; set; } = -1;

    public Navigator Navigator => Get<Navigator>()!;

    [OnlyAlive] public BoatHull? Hull => _hull.OrNull();

    /// <summary>None while it sails or drifts.</summary>
    public MooringPointBase? CurrentMooringPoint { get; set; }

    /// <summary>The berth that it belongs to.</summary>
    public MooringPoint? TownMooringPoint { get; set; }

    public Project? ReclaimProject { get; private set; }

    /// <summary>Offers the hold to haulers while the boat lies in town.</summary>
    public ResourceProvider ResourceProvider { get; private set; } = null!;

    public Signal<Boat> BoatUpdatedEvent { get; } = new();

    public AssignmentType Duties => Type switch
    {
        BoatType.SalvagingBoat => AssignmentType.LandmarkInteraction | AssignmentType.BuoySalvaging,
        BoatType.FishingBoat => AssignmentType.Fishing,
        _ => AssignmentType.None,
    };

    bool IsMooredInTown => CurrentMooringPoint.Exists() && CurrentMooringPoint.IsInTown;

    /// <summary>It lies at a jetty that the architect has taken out of the town.</summary>
    public bool IsStored => CurrentMooringPoint is MooringPoint { IsAlive: true, IsStored: true };

    bool IsHoldEmpty => !Buildable.Inventory.HasItems(includeReserved: true);

    protected override void OnCreated() => Get<Inventory>()?.Initialize(InventoryType.Boat);

    protected override void OnFrame()
    {
        if (!Buildable.Exists()) return;
        var upright = Buildable.StaticTransform;
        upright.LocalPosition = Vector3.Zero;
        upright.Rotation = Math3d.FlattenQuaternion(upright.Rotation);
    }

    protected override void OnDestroyed()
    {
        if (!Buildable.Exists()) return;
        ResourceProvider.Unregister();
        _inventorySlots?.Remove();
    }

    public void Initialize(Buildable buildable, bool restored)
    {
        Buildable = buildable;
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Storage, _storageCapacity);
        if (!restored) buildable.Name = GameSettings.Instance!.BoatSettings.ReturnRandomName();
        buildable.Community.AddBoat(this);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
        // Its mooring point keeps the berth clear. An outline of its own would stay behind wherever the boat was made or loaded.
        Buildable.BlockingPolygons.Remove(buildable.BlockingPolygon);
        Buildable.FreeformBlockerPolygons.Remove(buildable.OutlinePolygon);
        ResourceProvider = ResourceProvider.Get(buildable, SubInventoryType.Storage, Duties);
        ResourceProvider.OverrideCapacity(1);
        _inventorySlots?.Initialize(buildable.Inventory, SubInventoryType.Storage, buildable.OutlineRenderer);
    }

    public void Finish(bool restored) => Buildable.Community.BoatFinished();

    public void Remove()
    {
        // Passengers hang under the seats and would go with them.
        DisembarkPassengers();
        if (Captain.OrNull() is { } captain)
        {
            // Overboard first: a captain who dies at the helm would abandon the boat in the middle of its removal.
            Disembark(captain);
            captain.KillAgent();
        }
        TownMooringPoint.OrNull()?.UnlinkBoat(this);
        CurrentMooringPoint.OrNull()?.UnmoorBoat(moveBoat: false);
        Buildable.Community.RemoveBoat(this);
        ResourceProvider.Unregister();
        ReclaimProject?.Stop(ProjectFlags.BuildableRemoved);
    }

    public void Activate() => Active = true;

    public void Deactivate() => Active = false;

    public void Shutdown() => Active = false;

    public bool IsEnabled() => Buildable.BuildPhase == BuildPhase.Finished;

    public bool CanBeSalvaged() => IsMooredInTown && !Buildable.Inventory.HasItems();

    public bool CanBeDeconstructed() => IsMooredInTown && !CurrentMooringPoint!.IsReserved && IsHoldEmpty;

    public bool CanBeMoved() => CurrentMooringPoint == TownMooringPoint && IsEnabled() && CanBeDeconstructed();

    public IBuildableExtendablePersistentData ReturnPersistentData() => new BoatPersistentData(this);

    public void SendUpdatedEvent() => BoatUpdatedEvent.Raise(this);

    public void DisableDriftWithCurrent(bool disabled) => Buildable.PhysicsController!.ShouldApplyCurrent = !disabled;

    public bool TryGetProjectAssignment([NotNullWhen(true)] out ProjectAssignment? assignment)
    {
        assignment = Buildable.Community.Projects.SelectMany(project => project.Assignments)
            .FirstOrDefault(one => one.Boat == this);
        return assignment is not null;
    }

    /// <summary>Puts it into its berth at once, from wherever it is.</summary>
    public void ResetToTown()
    {
        if (CurrentMooringPoint.Exists() && CurrentMooringPoint == TownMooringPoint) return;
        if (TryGetProjectAssignment(out var assignment))
            Log.Error($"Boat '{Buildable.Name}' is being reset to town, but it is still assigned to '{assignment.Agent.Name}' "
                + $"working on '{assignment.Project.Properties}' project.", this);
        CurrentMooringPoint.OrNull()?.UnmoorBoat(moveBoat: false);
        TownMooringPoint.OrNull()?.MoorBoat(this, restore: true);
        if (IsStored) DisembarkPassengers();
    }

    /// <summary>It belongs to that berth from now on, and a drifter will take it there.</summary>
    public void MoveTo(MooringPoint berth)
    {
        TownMooringPoint.OrNull()?.UnlinkBoat(this);
        berth.LinkBoat(this);
        Buildable.Community.QueueProject(new(ProjectSettings.Instance.MooringProperties, SceneObject));
        LeaveClosedBerth();
    }

    /// <summary>
    /// Nobody could sail it out of a berth that is closed in. If it belongs to another by now, it is carried there at once.
    /// </summary>
    public void LeaveClosedBerth()
    {
        if (CurrentMooringPoint.OrNull() is not { IsInTown: true, IsBlocked: true, IsReserved: false } closed
            || !TownMooringPoint.Exists() || TownMooringPoint == closed) return;
        var move = ProjectSettings.Instance.MooringProperties;
        Buildable.Community.Projects.Find(project => project.Properties == move && project.Target == SceneObject)?
            .Stop(ProjectFlags.Cancelled);
        ResetToTown();
    }

    /// <summary>Its captain gives up on it and swims home; it drifts until somebody reclaims it.</summary>
    public void Abandon(Agent? agent)
    {
        if (agent.Exists()) PutOverboard(agent);
        Navigator.StopNavigation(ProjectFlags.BoatAbandoned);
        RemoveFromCommunity();
        ClearCaptain();
        DisableDriftWithCurrent(false);
        NotificationHandler.AddNotification(GameSettings.Instance!.UISettings.BoatAbandonedNotification,
            SceneObject, ObjectType.None);
        ReclaimProject?.Stop(ProjectFlags.BoatAbandoned);
    }

    public bool NeedsReclaiming() => !Buildable.Community.IsPlayerCommunity() && ReclaimProject is null;

    public bool CanBeReclaimed() =>
        !Captain.Exists() && !CurrentMooringPoint.Exists() && ReclaimProject is null
        && Community.PlayerCommunity!.IsThereAMooringPointFree() && WorldManager.IsInteractable(Transform.Position);

    public void Reclaim()
    {
        if (!CanBeReclaimed()) return;
        var project = new Project(ProjectSettings.Instance.ReclaimBoatProperties, SceneObject);
        SetReclaimProject(project);
        Community.PlayerCommunity!.QueueProject(project);
        SendUpdatedEvent();
    }

    public void AddToCommunity(Community community)
    {
        var former = Buildable.Community;
        former.RemoveBoat(this);
        former.RemoveBuildable(Buildable);
        community.AddBuildable(Buildable);
        community.AddBoat(this);
    }

    public void RemoveFromCommunity() => AddToCommunity(Community.AbandonedCommunity!);

    internal void SetReclaimProject(Project project)
    {
        ReclaimProject = project;
        project.FinishedEvent.Add(OnReclaimProjectFinished);
    }

    // A moored boat moves with its berth, a manned one with its captain. A load puts the town back, but moves nothing.
    void OnTownheartMoved(GameEvent? gameEvent)
    {
        var isAdrift = !Captain.Exists() && !CurrentMooringPoint.Exists();
        if (gameEvent is not MovementEvent movement || !isAdrift || LoadingScreen.IsLoading) return;
        movement.ApplyMovementToTransformLocal(Transform);
        // Nobody can fetch it from there, so another boat may have its berth.
        if (NeedsReclaiming() && !WorldManager.IsInteractable(Transform.Position)) TownMooringPoint.OrNull()?.UnlinkBoat(this);
    }

    void OnReclaimProjectFinished(Project project, bool success)
    {
        project.FinishedEvent.Remove(OnReclaimProjectFinished);
        ReclaimProject = null;
    }
}
