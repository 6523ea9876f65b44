using System.Collections;
using System.Diagnostics.CodeAnalysis;
using static WrackleGame.Navigator;

namespace WrackleGame;

/// <summary>Where the drifter is, and how it gets home from there.</summary>
public sealed partial class Agent
{
    HierarchicalNodeMarker? _nodeToMoveAwayFrom;
    Routine? _moveToFreeNodeCoroutine;

    /// <summary>
    /// On a landmark that the town has left behind. There is no way home from there, and who looks for one stops at nothing.
    /// </summary>
    bool IsMarooned => _navigator.TryReturnNavMeshOwnerComponent<Landmark>(out var ground) && !ground.IsInBoatRadius();

    static ProjectSettings ProjectSettings => GameSettings.Instance!.ProjectSettings;

    /// <summary>Aboard a boat it is the boat's that moves the drifter.</summary>
    public Navigator ReturnNavigator(bool alwaysReturnDrifter = false) =>
        !alwaysReturnDrifter && _navigator.Terrain == TerrainType.Vessel && Boat.Exists() ? Boat.Navigator : _navigator;

    /// <summary>False when the drifter is busy, or at home with nothing to put away.</summary>
    public bool TryGoToTown(Project? previousProject = null)
    {
        if (!this.Exists() || !IsAlive || Assignment is not null) return false;
        var project = _navigator.Terrain == TerrainType.VessaNavMesh ? ReturnWayOffLandmark(previousProject) : ReturnWayHome();
        if (project is null) return false;
        if (project.AssignAgent(this, false)) return true;
        Log.Error($"'{Name}' could not be assigned to the go-to-town project '{project.Properties}'", this);
        return false;
    }

    /// <summary>The carried items for which a store now keeps room. The caller disposes of the list.</summary>
    public bool TryReturnStorableItems([NotNullWhen(true)] out ListPool<Item>.List? storable)
    {
        storable = null;
        if (Community is null || Inventory.ReturnIsEmpty(SubInventoryType.Storage)) return false;
        using var carried = ReturnCarriedItems();
        foreach (var item in carried)
        {
            item.CancelReservation();
            // A save keeps the room for what a drifter was putting away, but not the errand itself.
            item.UnreserveMoveToInventory();
            if (Community.ReserveIncomingItems(item, SubInventoryType.Storage)) (storable ??= ListPool<Item>.Get()).Add(item);
        }
        return storable is not null;
    }

    /// <summary>Puts a lost drifter on the nearest finished construction.</summary>
    public void ResetToTown(bool ignoreTerrain = false)
    {
        if (Boat.OrNull() is { } boat)
        {
            boat.ResetToTown();
            boat.Disembark(this, false);
        }
        if (IsCaptain || Boat.Exists()) Log.Error($"Agent {Name} is getting reset to town while still in a Boat!", this);
        var mustMove = ignoreTerrain || _navigator.Terrain != TerrainType.Construction;
        if (mustMove && ReturnClosestConstruction(true).OrNull()?.Target.PrimaryMarker.OrNull()?.Node is { } node)
            _navigator.AttachToNode(node);
        TryGoToTown();
    }

    public bool ValidateNavigator()
    {
        if (!ReturnNavigator().ReturnIsOutOfBounds() && !IsMarooned) return true;
        OnOutOfBounds();
        return false;
    }

    /// <summary>A job that is stopped for this reason resets the drifter itself.</summary>
    public void OnOutOfBounds()
    {
        if (Assignment is { } job) job.Stop(ProjectFlags.OutOfBounds);
        else ResetToTown();
    }

    public void UpdateAgentTerrain(TerrainType terrain)
    {
        if (!Initialized) return;
        switch (terrain)
        {
            case TerrainType.WaterSurface: SetPhysics(isAfloat: true, isActive: true); break;
            case TerrainType.Construction or TerrainType.VessaNavMesh: SetPhysics(isAfloat: false, isActive: false); break;
            case TerrainType.Vessel: _physicsController.PhysicsActive(false); break;
            case TerrainType.Underwater or TerrainType.Sky: SetPhysics(isAfloat: true, isActive: false); break;
            case TerrainType.OutOfBounds: OnOutOfBounds(); break;
            default: SetPhysics(isAfloat: false, isActive: true); break;
        }
        _physicsController.ShouldApplyCurrent = IsInWater = IsWater(terrain);
        if (_navigator.Terrain != TerrainType.Vessel && DrifterRig.Exists()) DrifterRig.MeshAnimator.UpdateAnimator();
        AgentEvent.Dispatch(GameEventType.AgentTerrainChanged, this);
    }

    /// <summary>Makes room for somebody, as soon as the town runs and unless a job takes the drifter away anyway.</summary>
    public void MoveToFreeNode(HierarchicalNodeMarker node)
    {
        _nodeToMoveAwayFrom = node;
        if (_moveToFreeNodeCoroutine is not { IsDone: false }) _moveToFreeNodeCoroutine = StartRoutine(MoveToFreeNodeCoroutine());
    }

    public override void PrepareForRescue()
    {
        var navigator = ReturnNavigator();
        navigator.Enabled = true;
        navigator.UpdateTerrain(TerrainType.VessaNavMesh, false);
        foreach (var kind in Descriptor.AgentProfile?.Items ?? []) Inventory.AddItem(new Item(kind), SubInventoryType.Storage);
    }

    public override void Rescue(Project? rescueProject, Boat? rescueBoat)
    {
        var town = Community.PlayerCommunity!;
        town.AddAgent(this, true);
        AgentEvent.Dispatch(GameEventType.AgentRescue, this);
        if ((rescueBoat.Exists() ? rescueBoat.SceneObject : rescueProject?.Target.OrNull()) is { } target)
        {
            var wayHome = new Project(ProjectSettings.GoToTownFromLandmarkSwimming, target);
            if (town.QueueProject(wayHome) && wayHome.AssignAgent(this, false)) return;
        }
        TryGoToTown();
    }

    internal void AttachToNearestConstruction()
    {
        if (Community is not null
            && WrackleGame.ReturnClosest(Transform.Position, Community.Constructions).OrNull() is { } nearest)
            ReturnNavigator().AttachToTarget(nearest.Target);
    }

    static bool IsWater(TerrainType terrain) => terrain is TerrainType.WaterSurface or TerrainType.Underwater;

    void SetPhysics(bool isAfloat, bool isActive)
    {
        _physicsController.EnableCollider(isAfloat, !isAfloat);
        _physicsController.PhysicsActive(isActive);
    }

    Project? ReturnWayHome()
    {
        if (!Construction.Townheart.Exists()) return null;
        var heart = Construction.Townheart.SceneObject;
        if (TryReturnStorableItems(out var storable))
        {
            using (storable) return new Project(ProjectSettings.ClearInventoryProperties, heart, storable);
        }
        return ReturnNavigator().Terrain == TerrainType.Construction
            ? null
            : new Project(ProjectSettings.GoToTownProperties, heart);
    }

    Project? ReturnWayOffLandmark(Project? previousProject)
    {
        // The ground first: an interrupted way home was aimed at a boat, which knows nothing of the landmark's landings.
        var landmark = ReturnLandmarkUnderfoot().OrNull() ?? previousProject?.NavigationTarget;
        if (!landmark.Exists())
        {
            Log.Info($"'{Name}' seems to be stuck on a Landmark with no way to get back to the town, " +
                "executing emergency ResetToTown!", this);
            OnOutOfBounds();
            return null;
        }
        _navigator.Enabled = true;
        using var carried = ReturnCarriedItems();
        if (landmark.TryReturnAvailableBoat(this, out var boat))
            return new Project(ProjectSettings.GoToTownFromLandmark, boat.SceneObject, carried);
        var target = (previousProject?.Target).OrNull() ?? landmark.SceneObject;
        if (target.Get<Boat>() is { } ferry && !ferry.CurrentMooringPoint.Exists()) target = landmark.SceneObject;
        return new Project(ProjectSettings.GoToTownFromLandmarkSwimming, target, carried);
    }

    Target? ReturnLandmarkUnderfoot() =>
        _navigator.TryReturnNavMeshOwnerComponent<Landmark>(out var landmark) ? landmark.Obstacle.ReturnTarget() as Target : null;

    // Whoever stood here before steps aside, so that drifters whose work ended at one door don't stay inside each other.
    void ClaimStandingRoom()
    {
        if (_navigator is { IdleNode: null, State: NavigatorState.Idling,
            CurrentNode: HierarchicalNode { IsRemoved: false } spot })
            _navigator.BeginIdling(spot);
    }

    // Nobody ever takes anything from a body: without this a site would lose the very materials that it waits for.
    void LeaveLoadToTheTown()
    {
        using var carried = ReturnCarriedItems();
        foreach (var item in carried) Community?.TakeIn(item);
    }

    // A body at the helm would keep the boat, and its passengers, where they are for good.
    void LeaveBoatToTheLiving()
    {
        if (Boat.OrNull() is not { } boat) return;
        if (IsCaptain && !boat.CurrentMooringPoint.Exists()) boat.Abandon(this);
        else boat.Disembark(this);
    }

    ListPool<Item>.List ReturnCarriedItems()
    {
        var carried = ListPool<Item>.Get();
        Inventory.ReturnAllItems(SubInventoryType.Storage, carried, includeReserved: true);
        return carried;
    }

    // Who stands on a deck or sits in a boat moves with that.
    void OnTownheartMoved(GameEvent? gameEvent)
    {
        if (!IsInPlayerCommunity() || gameEvent is not MovementEvent movement) return;
        var navigator = ReturnNavigator();
        if (!IsWater(navigator.Terrain) && navigator.Terrain != TerrainType.Sky) return;
        // A boat is moved once, by its captain, and not again for each passenger.
        if (!Boat.Exists() || IsCaptain) movement.ApplyMovementToTransformLocal(navigator.Transform);
        // Also in the middle of a hop or a search, which the ordinary check waits out.
        if (GameManager.GraphManager?.WaterSurfaceGraph.ReturnNode(navigator.Position) is null) OnOutOfBounds();
        else ValidateNavigator();
    }

    IEnumerator MoveToFreeNodeCoroutine()
    {
        while (LoadingScreen.IsLoading || Overlays.OverlayType == Overlays.Type.Architect) yield return null;
        if (Assignment is null && _nodeToMoveAwayFrom.Exists())
            new Project(ProjectSettings.MoveToFreeNodeProperties, _nodeToMoveAwayFrom.SceneObject).AssignAgent(this, false);
        _nodeToMoveAwayFrom = null;
    }
}
