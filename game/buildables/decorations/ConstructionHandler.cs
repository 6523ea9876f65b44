namespace WrackleGame;

/// <summary>
/// Takes a decoration through the build phases. Its definition names the projects: crops share one global haul, which puts the
/// seed straight into the composition, and have no builder.
/// </summary>
public sealed partial class ConstructionHandler
{
    readonly CrewLimit _crewLimit = new();
    IConstructible _owner = null!;

    /// <summary>Told the unclamped value.</summary>
    public Signal<float> OnProgressUpdated { get; } = new();
    public bool IsInitialized { get; private set; }
    public BuildPhase BuildPhase { get; private set; }

    /// <summary>Salvage was ordered while the materials were on their way; it begins when they have come.</summary>
    public bool CancelConstructionAfterHaul { get; private set; }
    public float Progress { get; private set; }
    public Project? AssignedProject { get; private set; }

    public int AssignmentLimit { get => _crewLimit.Value; set => _crewLimit.Set(value, AssignedProject); }

    PlaceableProperties Properties => _owner.Properties;
    Inventory Inventory => _owner.Inventory;

    /// <summary>Materials are set aside for it.</summary>
    bool AwaitsDelivery =>
        Inventory.HasIncomingItems(SubInventoryType.Composition) || AssignedProject is { Properties.IsGlobal: false };

    /// <summary>Somebody is bringing them.</summary>
    bool IsBeingSupplied => AssignedProject is { Properties.IsGlobal: false, Assignments.Count: > 0 }
        || Inventory.ReturnIncomingItems(SubInventoryType.Composition)?.Exists(item => item.Project is not null) == true;

    public void Initialize(IConstructible owner)
    {
        (_owner, IsInitialized) = (owner, true);
        Inventory.CompositionUpdatedEvent.Add(OnCompositionUpdated);
    }

    /// <summary>Picks up what a save interrupted.</summary>
    public void Start()
    {
        if (BuildPhase == BuildPhase.HaulFrom) EndSalvaging();
    }

    /// <summary>Every frame: a load can get lost, and whoever was to bring it may have given up.</summary>
    public void KeepSupplied()
    {
        if (BuildPhase != BuildPhase.HaulTo) return;
        if (CancelConstructionAfterHaul) TryToSalvage();
        else if (!AwaitsDelivery) AwaitMaterials();
    }

    public void StartBuilding(bool instantFreeBuild)
    {
        if (!instantFreeBuild && !BuildingDevTools.InstantBuild)
        {
            StartConstructionProject();
            return;
        }
        ChangeBuildPhase(BuildPhase.Build);
        Inventory.FillComposition(Properties.RequiredResources);
        FinishBuilding();
    }

    public void StartBuildPhase()
    {
        if (BuildPhase != BuildPhase.Build) BuildConstructible();
    }

    public void SetProgress(float progress)
    {
        Progress = progress.Clamp01();
        _owner.OrNull()?.SetProgress(progress);
        OnProgressUpdated.Raise(progress);
    }

    /// <summary>Once the inventory is restored. The item in a builder's hands counts as moved.</summary>
    public void Restore(int assignmentLimit, BuildPhase buildPhase, float progress, bool cancelConstructionAfterHaul)
    {
        (AssignmentLimit, CancelConstructionAfterHaul) = (assignmentLimit, cancelConstructionAfterHaul);
        SetProgress(progress);
        ChangeBuildPhase(buildPhase);
        switch (buildPhase)
        {
            case BuildPhase.Build:
                Inventory.MoveReservedResources(SubInventoryType.Resources, SubInventoryType.Composition);
                if (!HasLooseMaterials) FinalUpdate.RegisterPlayResumedOneShot(ResumeRestoredSite);
                break;
            case BuildPhase.Finished:
                FinishBuilding(restored: true);
                break;
            case BuildPhase.Deconstructing:
                Inventory.MoveReservedResources(SubInventoryType.Composition, SubInventoryType.Resources);
                if (!HasBuiltInMaterials) HaulFromConstructible(restore: true);
                break;
            case BuildPhase.HaulFrom:
                HaulFromConstructible(restore: true);
                break;
        }
    }

    public void RestoreReferences(Project? project)
    {
        // Saved between the last plank coming off and the end of the project: there is nothing left for it to do.
        if (BuildPhase == BuildPhase.HaulFrom) project?.Stop(ProjectFlags.Cancelled);
        else if (project is not null) ListenTo(project);
        UpdateStatus();
    }

    /// <summary>Builds with what is there, or asks for the rest as soon as the town has it.</summary>
    void AwaitMaterials()
    {
        var missing = Inventory.ReturnMissingMaterials(Properties.RequiredResources);
        ForgetProject();
        if (missing.Count == 0) BuildConstructible();
        else if (ResourceManager.AreCommunityResourcesAvailable(missing)) StartConstructionProject();
        else ChangeBuildPhase(BuildPhase.HaulTo);
    }

    void StartConstructionProject()
    {
        var missing = Inventory.ReturnMissingMaterials(Properties.RequiredResources);
        if (Properties.HaulToConstructibleProjectProperties is not { } haul)
        {
            StartBuildPhase();
            return;
        }
        var items = missing.Count > 0 ? ResourceManager.ReserveClosestItems(_owner, missing) : null;
        if (haul.IsGlobal) ExpectInComposition(items ?? []);
        AssignProject(haul, items);
        ChangeBuildPhase(BuildPhase.HaulTo);
    }

    void ExpectInComposition(List<Item> items)
    {
        foreach (var item in items)
            if (!Inventory.ReserveIncomingItem(item, SubInventoryType.Composition))
                Log.Error($"Could not reserve item \"{item.Properties}\" for constructing decoration {_owner.Name}!", _owner);
    }

    void BuildConstructible()
    {
        if (Properties.ConstructionProjectProperties is { } build)
        {
            AssignProject(build);
            ChangeBuildPhase(BuildPhase.Build);
            return;
        }
        Inventory.MoveAllItems(SubInventoryType.Resources, SubInventoryType.Composition);
        FinishBuilding();
    }

    void FinishBuilding(bool restored = false)
    {
        // From here on the progress is the owner's to use, as a crop does for its growth.
        if (!restored) SetProgress(1);
        ChangeBuildPhase(BuildPhase.Finished);
        _owner.OrNull()?.FinishConstruction(restored);
    }

    void ResumeRestoredSite()
    {
        if (!_owner.Exists() || BuildPhase != BuildPhase.Build) return;
        DismissBuilders();
        if (Inventory.ReturnCompositionProgress() >= 1) FinishBuilding();
        else AwaitMaterials();
    }

    void ChangeBuildPhase(BuildPhase phase)
    {
        BuildPhase = phase;
        UpdateStatus();
    }

    void UpdateStatus() => _owner.StatusHolder.SetStatus(
        BuildableSettings.Current.ReturnStatus(BuildPhase, AssignedProject is { Assignments.Count: > 0 },
            CancelConstructionAfterHaul));

    void AssignProject(ProjectProperties properties, List<Item>? items = null)
    {
        if (AssignedProject is { } old)
            Log.Error($"Trying to assign a project to {_owner.Name}, but it still has a reference to '{old.Properties}'", _owner);
        var town = _owner.Community;
        if (properties.IsGlobal && town.TryReturnProjectWithProperties(properties, out var shared))
        {
            AssignedProject = shared;
            return;
        }
        var project = new Project(properties, _owner.SceneObject, items);
        ListenTo(project);
        project.AssignmentLimit = AssignmentLimit;
        town.QueueProject(project);
    }

    void ListenTo(Project project)
    {
        AssignedProject = project;
        project.ProjectAssignmentsUpdated.Add(UpdateStatus);
        project.FinishedEvent.Add(OnProjectFinished);
    }

    void ForgetProject()
    {
        AssignedProject?.ProjectAssignmentsUpdated.Remove(UpdateStatus);
        AssignedProject?.FinishedEvent.Remove(OnProjectFinished);
        AssignedProject = null;
    }

    void OnProjectFinished(Project project, bool success)
    {
        ForgetProject();
        if (!_owner.Exists()) return;
        // The inventory reports the last item only after the frame.
        if (BuildPhase is BuildPhase.Build or BuildPhase.Deconstructing) SetProgress(Inventory.ReturnCompositionProgress());
        switch (BuildPhase)
        {
            case BuildPhase.Build when Progress >= 1:
                FinishBuilding();
                break;
            case BuildPhase.Deconstructing when Progress <= 0:
                HaulFromConstructible();
                break;
            case BuildPhase.HaulTo:
                KeepSupplied();
                break;
        }
    }

    // A shared project never ends for one of its targets: the composition tells when this one is done.
    void OnCompositionUpdated(float progress)
    {
        if (BuildPhase != BuildPhase.Finished) SetProgress(progress);
        if (AssignedProject is not { Properties.IsGlobal: true } shared) return;
        var isDone = BuildPhase == BuildPhase.Deconstructing ? progress <= 0 : progress >= 1;
        if (isDone) OnProjectFinished(shared, success: true);
    }
}
