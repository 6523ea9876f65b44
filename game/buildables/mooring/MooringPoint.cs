/*
 * Ties one boat to one berth in town and watches whether that boat can still get out. The link is
 * held on both sides, by LinkedBoat here and TownMooringPoint on the boat, and has to stand before
 * MoorBoat accepts the boat, except on a restore. Initialize enters the berth in the community and
 * listens for changes to the town, Finish brings its state up to date, and Remove takes it out
 * again. Apart from that, EvaluateBlocked starts a pathfinder query that can last several frames;
 * its result in IsBlocked decides whether the berth can be reserved, lends out its boat or shows
 * the free sign.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>A berth in town. One boat belongs to it, and it warns when the town has closed that boat in.</summary>
public sealed class MooringPoint : MooringPointBase, IBuildableExtendable
{
    const byte ClearanceWithoutBoat = 3;

    [Authored] PlaceableAlertProperties _blockedMalfunction = null!;
    /// <summary>By itself the building's own target.</summary>
    [Authored] Target? _embarkTarget;
    /// <summary>The boat that a new town finds here.</summary>
    [Authored] BuildableProperties? _startingBoat;

    Routine? _evaluateBlockedCoroutine;
    /// <summary>
    /// The frame in which the last check was started; -1 lets the first call through.
    /// </summary>
    int _evaluateBlockedFrame = -1;

    public Buildable Buildable { get; private set; } = null!;

    public bool Active { get; private set; }

    /// <summary>The boat that belongs here, wherever it is now.</summary>
    public Boat? LinkedBoat { get; private set; }

    /// <summary>The water beside a heart that stays free for its boat.</summary>
    public Polygon? BerthOutline { get; private set; }

    public Signal OnBoatLinkUpdatedEvent { get; } = new();

    public override bool IsInTown => true;

    /// <summary>
    /// The link counts, not the boat's presence: a berth whose own boat is out stays taken.
    /// </summary>
    public override bool IsAvailableForMooring => base.IsAvailableForMooring && !LinkedBoat.Exists() && IsFinished && !IsStored;

    /// <summary>The architect has taken it out of the town: nobody can land here, and its boat waits with it.</summary>
    public bool IsStored => SingleConstructionPreviewStrategy.IsParked(Buildable);

    bool IsFinished => Buildable.BuildPhase == BuildPhase.Finished;

    protected override void OnPhysicsStep()
    {
        base.OnPhysicsStep();
        // Takes back any local turn in each physics step, so the moored boat stays in line with
        // its parent.
        if (MooredBoat.Exists()) MooredBoat.Buildable.BuoyantTransform.LocalRotation = Quaternion.Identity;
    }

    public void Initialize(Buildable buildable, bool restored)
    {
        Buildable = buildable;
        // Without an authored target the building must have a Construction, as its target is read
        // unconditionally.
        EmbarkTarget = _embarkTarget.OrNull() ?? buildable.ReturnExtendable<Construction>()!.Target;
        // The sign starts hidden; from here on UpdateFreeMooringPointIcon decides whenever
        // MooringPointUpdated is raised.
        FreeMooringPointPrefab.OrNull()?.SetActive(false);
        MooringPointUpdated.Add(UpdateFreeMooringPointIcon);
        if (_startingBoat is not null) KeepBerthClear(_startingBoat);
        buildable.Community.AddMooringPoint(this);
        GameEventDispatcher.AddListener(GameEventType.ConstructionGraphUpdated, EvaluateBlocked);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, EvaluateBlocked);
    }

    public void Finish(bool restored)
    {
        // Availability depends on the building being finished, so the community's berths, the sign
        // and the blocked state are all worked out again here.
        Buildable.Community.UpdateMooringPoints();
        MooringPointUpdated.Raise();
        EvaluateBlocked(null);
    }

    public void Remove()
    {
        // Cleared first, so that nothing below can bring the sign back through this signal.
        MooringPointUpdated.Clear();
        UnmoorBoat(moveBoat: false);
        Buildable.Community.RemoveMooringPoint(this);
        // Only a berth with a starting boat has an outline. It has to leave both lists that
        // KeepBerthClear put it in, or the water would stay blocked after the berth is gone.
        if (BerthOutline is null) return;
        Buildable.BlockingPolygons.Remove(BerthOutline);
        Buildable.FreeformBlockerPolygons.Remove(BerthOutline);
    }

    public void Activate()
    {
        Active = true;
        // A hold that already has a community is left as it is, so it isn't registered a second
        // time.
        if (MooredBoat.OrNull()?.ResourceProvider is { RegisteredCommunity: null } hold) hold.Register();
    }

    public void Deactivate()
    {
        Active = false;
        MooredBoat.OrNull()?.ResourceProvider.Unregister();
    }

    /// <summary>
    /// Unlike Deactivate, this leaves the registration of the boat's hold alone.
    /// </summary>
    public void Shutdown() => Active = false;

    public bool IsEnabled() => Active && IsFinished;

    public bool CanBeSalvaged() => IsEmpty && !LinkedBoat.Exists();

    /// <summary>
    /// A linked boat stands in the way even while it is out, because it would lose the berth it
    /// returns to.
    /// </summary>
    public bool CanBeDeconstructed() => !IsReserved && !LinkedBoat.Exists();

    public IBuildableExtendablePersistentData ReturnPersistentData() => new MooringPointPersistentData(this);

    /// <summary>Only its own boat moors here; haulers may then empty the hold.</summary>
    public override bool MoorBoat(Boat boat, bool restore = false)
    {
        // A boat that was given another berth still lies at its old one until somebody takes it over.
        var mayMoor = restore || ValidateLink(boat);
        if (!mayMoor || !base.MoorBoat(boat, restore)) return false;
        if (boat.Buildable.Community.CommunityType == Community.Type.Abandoned) boat.AddToCommunity(Buildable.Community);
        // The hold of a stored berth isn't offered, since its boat waits outside the town with it.
        if (!IsStored) boat.ResourceProvider.Register();
        return true;
    }

    /// <summary>
    /// The boat has to lie here with an empty hold and nobody's reservation on the berth; a linked
    /// boat that is out doesn't count.
    /// </summary>
    public bool ReturnHasAvailableBoat(BoatType boatType) =>
        Active && !IsBlocked && !IsReserved
        && MooredBoat.Exists() && MooredBoat.Type == boatType && MooredBoat.IsEnabled()
        && MooredBoat.Buildable.Inventory.ReturnIsEmpty();

    /// <summary>
    /// Each side must be free or already point at the other. Both conflicts are gathered into one
    /// warning, and on failure neither side is changed. Linking the same pair again succeeds and
    /// raises the event once more.
    /// </summary>
    public bool LinkBoat(Boat boat)
    {
        var (boatName, ownName) = (boat.Buildable.Name, Buildable.Name);
        LogBlock.Begin();
        if (LinkedBoat.Exists() && LinkedBoat != boat)
            LogBlock.Log($"Unable to link Boat '{boatName}' to Mooringpoint '{ownName}' because the MooringPoint is already "
                + $"linked to Boat '{LinkedBoat.Buildable.Name}'");
        if (boat.TownMooringPoint.Exists() && boat.TownMooringPoint != this)
            LogBlock.Log($"Unable to link Boat '{boatName}' to Mooringpoint '{ownName}' because the boat is already linked to "
                + $"MooringPoint '{boat.TownMooringPoint.Buildable.Name}'");
        if (LogBlock.End(out var problems))
        {
            Log.Warning(problems, this);
            return false;
        }
        (LinkedBoat, boat.TownMooringPoint) = (boat, this);
        OnBoatLinkUpdatedEvent.Raise();
        return true;
    }

    /// <summary>
    /// Expects the boat that is linked here, as both sides are cleared without a comparison.
    /// </summary>
    public void UnlinkBoat(Boat boat)
    {
        (LinkedBoat, boat.TownMooringPoint) = (null, null);
        OnBoatLinkUpdatedEvent.Raise();
    }

    /// <summary>
    /// Both ends must name each other. A link known to one side only fails, and the error describes
    /// both ends to show which is missing.
    /// </summary>
    public bool ValidateLink(Boat boat)
    {
        if (LinkedBoat == boat && boat.TownMooringPoint == this) return true;
        var (boatName, ownName) = (boat.Buildable.Name, Buildable.Name);
        var here = LinkedBoat.Exists() ? $"is linked to Boat '{LinkedBoat.Buildable.Name}'" : "has no linked Boat";
        var there = boat.TownMooringPoint.Exists()
            ? $"is linked to MooringPoint '{boat.TownMooringPoint.Buildable.Name}'"
            : "has no linked MooringPoint";
        Log.Error(
            $"Unable to validate link between MooringPoint '{ownName}' and Boat '{boatName}' because the MooringPoint {here}.\n"
            + $"Unable to validate link between Boat '{boatName}' and MooringPoint '{ownName}' because the Boat {there}.", this);
        return false;
    }

    /// <summary>Orders a new boat, which is built in its berth.</summary>
    public Boat PlaceBoat(Buildable template, int visualIndex = -1, bool instantPlacement = false)
    {
        var building = template.Instantiate(MooringTransform.Position.Leveled(), MooringTransform.Rotation);
        building.Initialize(Buildable.Community, visualIndex);
        var boat = building.ReturnExtendable<Boat>()!;
        LinkBoat(boat);
        // Moored first: the materials that are fetched are those nearest to its jetty.
        MoorBoat(boat);
        if (instantPlacement) building.FinishBuilding();
        else building.StartBuilding();
        return boat;
    }

    public void SpawnStartingBoat()
    {
        if (_startingBoat is null) return;
        var placed = Buildable.Place(_startingBoat.Prefab, MooringTransform.Position, MooringTransform.Rotation, 0, true);
        var boat = placed.ReturnExtendable<Boat>()!;
        LinkBoat(boat);
        // Mooring is put off until the game starts, or to the final update if nothing is loading.
        // The link is made before that, so the berth doesn't pass for free in the meantime.
        if (LoadingScreen.IsLoading) FinalUpdate.RegisterGameStartOneShot(() => MoorBoat(boat));
        else FinalUpdate.RegisterOneShot(() => MoorBoat(boat));
    }

    /// <summary>Starts the check anew, at most once a frame.</summary>
    public void EvaluateBlocked(GameEvent? gameEvent)
    {
        // Repeats within a frame can be dropped, because the routine itself waits for the end of
        // the frame before it looks.
        if (!SceneObject.ActiveInHierarchy || _evaluateBlockedFrame == Frame.Number) return;
        _evaluateBlockedFrame = Frame.Number;
        // A check still running from an earlier frame is given up, so an outdated result can't
        // overwrite the newer one.
        _evaluateBlockedCoroutine?.Stop();
        _evaluateBlockedCoroutine = StartRoutine(SearchTheWayOut());
    }

    // A jetty's outline takes in its berth; a heart's boat lies outside the heart's.
    void KeepBerthClear(BuildableProperties boat)
    {
        // The one polygon goes into both lists and is remembered, so that Remove can take out the
        // same object.
        BerthOutline = Buildable.CreateBlockingPolygon(boat, inset: 0, MooringTransform, MooringTransform);
        Buildable.BlockingPolygons.Add(BerthOutline);
        Buildable.FreeformBlockerPolygons.Add(BerthOutline);
    }

    /// <summary>
    /// Without a UI manager the pattern fails and the sign is hidden.
    /// </summary>
    void UpdateFreeMooringPointIcon() => FreeMooringPointPrefab.OrNull()?.SetActive(
        GameManager.UIManager is { DisplayFreeMooringPointIcons: true } && IsAvailableForMooring && !IsBlocked);

    IEnumerator SearchTheWayOut()
    {
        // New obstacles block their cells after the frame.
        yield return Wait.EndOfFrame;
        var isBlocked = false;
        // Without a pathfinder the berth counts as open.
        if (Pathfinder.HasInstance)
        {
            var query = MooringPointBlockedQuery.Get(this, ClearanceWithoutBoat);
            Pathfinder.QueueQuery(query);
            while (query.IsExecuting) yield return null;
            // Read before Return gives the query back.
            isBlocked = query.IsBlocked;
            query.Return();
        }
        IsBlocked = isBlocked;
        Buildable.SetMalfunction(_blockedMalfunction, isBlocked);
        // Runs after each completed check, whether the way is open or closed, and only once
        // IsBlocked holds the new result.
        MooredBoat.OrNull()?.LeaveClosedBerth();
    }
}
