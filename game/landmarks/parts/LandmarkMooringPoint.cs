namespace WrackleGame;

/// <summary>Where boats land at a landmark: only those that the water there is wide enough for.</summary>
public sealed class LandmarkMooringPoint : MooringPointBase
{
    [Authored] Target _embarkTarget = null!;

    public override bool IsInTown => false;

    public override bool IsAvailableForMooring =>
        Community.PlayerCommunity is { } town && ReturnIsAvailableForMooring(town.ReturnAllBoats(returnOnlyFinished: true));

    /// <summary>Where drifters step ashore, in a template too.</summary>
    public Transform Landing => _embarkTarget.Transform;

    protected override void OnCreated() => EmbarkTarget = _embarkTarget;

    protected override void OnStarted()
    {
        FinalUpdate.RegisterOneShot(ValidateClearence);
        // The town may come to lie right beside it, or be built up to it.
        GameEventDispatcher.AddListener(GameEventType.PathfindingNodeUpdated, _ => ValidateClearence());
        _embarkTarget.PrimaryMarker.OrNull()?.AddToConstructionGraph(logWarning: false);
    }

    protected override void OnPhysicsStep()
    {
        base.OnPhysicsStep();
        if (MooredBoat.Exists() && !IsReserved && !LoadingScreen.IsLoading && !HasCrewFor(MooredBoat)) SetAdrift(MooredBoat);
    }

    public bool ReturnIsAvailableForMooring(Boat boat) =>
        base.IsAvailableForMooring
        && MooringTarget.ReturnNode(Graph.Type.WaterSurface) is { } berth
        && berth.CanFitNavigator(boat.Navigator);

    public bool ReturnIsAvailableForMooring(List<Boat> boats) => boats.Exists(ReturnIsAvailableForMooring);

    /// <summary>Moves what boats steer for to where the widest of them fits.</summary>
    public void ValidateClearence()
    {
        if (!this.Exists()) return;
        // The decks that covered it may have gone.
        MooringTarget.Transform.LocalPosition = EntranceTransform.LocalPosition;
        if (MooringTarget.ReturnNode(Graph.Type.WaterSurface) is not GridNode node) return;
        var settings = GameSettings.Instance!.BoatSettings;
        var required = settings.Boats
            .Where(boat => boat.Type == BoatType.SalvagingBoat)
            .Select(boat => boat.Navigator.ComputeRequiredClearance())
            .DefaultIfEmpty().Max();
        if (node.Clearance >= required) return;
        var point = $"LandmarkMooringPoint '{this.HierarchyPathToString()}'";
        if (node.TryReturnClosedNodeWithClearance(out var wider, required, (int)settings.MooringTargetClearanceSearchRange))
        {
            MooringTarget.Transform.Position = wider.RootPosition2D.Vector3TopDown(MooringTarget.Position.Y);
            Log.Info($"{point} MooringTarget position was updated to accomodate a clearance of {required}", this);
        }
        else Log.Info($"{point} does not fit the requiredClearance of {required}", this);
    }

    /// <summary>Somebody sits in it, or is ashore and may yet sail it home.</summary>
    bool HasCrewFor(Boat boat) => boat.Captain.Exists() || boat.GetWorkers([]).Count > 0
        || boat.Buildable.Community.Agents.Exists(drifter =>
            drifter.Navigator.TryReturnNavMeshOwnerComponent<Landmark>(out var ground) && Transform.IsChildOf(ground.Transform));

    // Its captain has died ashore. Tied up here, it would be lost to the town; adrift, it can be fetched back.
    void SetAdrift(Boat boat)
    {
        UnmoorBoat(moveBoat: true);
        MooringPointUpdated.Raise();
        boat.Abandon(null);
    }
}

[Serializable]
public sealed class LandmarkMooringPointPersistentData(LandmarkMooringPoint mooringPoint, int index)
    : PersistentReference<LandmarkMooringPoint>(mooringPoint)
{
    public int MooringPointIndex = index;
    public PersistentReference<Boat>.Reference? MooredBoat;

    /// <summary>When all boats are there again, and before their crews take up their work.</summary>
    public static void RestoreMooredBoats()
    {
        foreach (var record in Records.OfType<LandmarkMooringPointPersistentData>()) record.RestoreReferences();
    }

    public void PopulateReferences() => MooredBoat = Instance.OrNull()?.MooredBoat;

    public void Restore(LandmarkMooringPoint[] mooringPoints)
    {
        Restore();
        if (MooringPointIndex < mooringPoints.Length) Instance = mooringPoints[MooringPointIndex];
        else Log.Error("Landmark mooring point index out of bounds! Unable to moor boat!");
    }

    public void RestoreReferences()
    {
        if (Instance.Exists() && MooredBoat.TryReturn(out var boat) && !boat.CurrentMooringPoint.Exists())
            Instance.MoorBoat(boat, restore: true);
    }
}
