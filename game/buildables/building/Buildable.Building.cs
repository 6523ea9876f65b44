namespace WrackleGame;

/// <summary>
/// From placing to finished. The building never moves items itself: it asks for projects and hears of their end.
/// </summary>
public sealed partial class Buildable
{
    public BuildPhase BuildPhase { get; private set; }

    /// <summary>The share of its materials that is built in, 0 to 1.</summary>
    public float Health { get; private set; }

    /// <summary>Salvage was ordered while the materials were on their way; it begins when they have come.</summary>
    public bool CancelConstructionAfterHaul { get; private set; }

    /// <summary>It has been whole once: calling off its salvage or its upgrade isn't building another.</summary>
    public bool WasBuilt { get; private set; }

    /// <summary>Switched on.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Switched off, stored or winding down: what it was still to be brought is free for others.</summary>
    public bool IsShut => BuildPhase.IsWindingDown() || (BuildPhase == BuildPhase.Finished && !IsActive);

    /// <summary>The architect, who stops whatever he lifts, found it switched off.</summary>
    public bool StaysOff { get; set; }

    public Signal<Buildable> OnBuildableFinishedEvent { get; } = new();

    protected override void OnFrame()
    {
        if (BuildPhase == BuildPhase.Finished) return;
        if (BuildPhase == BuildPhase.SalvageShutdown) TryToSalvage();
        if (BuildPhase == BuildPhase.UpgradeShutdown) TryToStartUpgrade();
        if (BuildPhase == BuildPhase.UpgradeHaulTo && !IsHaulingTo) RetryUpgradeHaul();
        if (BuildPhase == BuildPhase.UpgradeHaulFrom) UpdateUpgradeHaulFrom();
        // Whoever was to bring the last of its materials may have given up.
        if (CancelConstructionAfterHaul) Salvage();
        if (BuildPhase == BuildPhase.HaulTo && !IsHaulingTo) RetryHaul();
    }

    /// <summary>Makes a building of the player's from its template and starts building it, or has it stand at once.</summary>
    public static Buildable Place(
        Buildable template, Vector3 position, Quaternion rotation, int visualIndex = -1, bool instantPlacement = false)
    {
        var buildable = template.Instantiate(position.Leveled(), rotation);
        buildable.Initialize(Community.PlayerCommunity!, visualIndex);
        if (instantPlacement) buildable.FinishBuilding();
        else buildable.StartBuilding();
        BuildableEvent.Dispatch(GameEventType.BuildablePlaced, buildable);
        return buildable;
    }

    public bool IsInConstruction() => BuildPhase != BuildPhase.Finished;

    public void StartBuilding()
    {
        BuildableEvent.Dispatch(GameEventType.BuildablePlaced, this);
        if (BuildingDevTools.InstantBuild)
        {
            FinishBuilding();
            return;
        }
        var missing = Inventory.ReturnMissingMaterials(_properties.RequiredResources);
        SupplyQuestItems(missing);
        if (missing.Count == 0) BuildBuildable();
        else if (Community.Inventory.ReturnContainsItems(missing)) StartHaul(missing);
        else GiveUpBuilding();
    }

    public void StartBuildPhase()
    {
        if (BuildPhase != BuildPhase.Build && HasAllMaterials) BuildBuildable();
    }

    public void BuildBuildable()
    {
        // Decks need no builder: they stand as soon as their wood is there.
        if (IsWalkway)
        {
            Inventory.MoveAllItems(SubInventoryType.Resources, SubInventoryType.Composition, includeReserved: false);
            FinishBuilding();
            return;
        }
        ChangeBuildPhase(BuildPhase.Build);
        AssignProject(ProjectSettings.Instance.BuildBuildableProperties!);
    }

    public void FinishBuilding(bool restored = false)
    {
        var isNew = !WasBuilt;
        var wasSwitchedOff = !isNew && !IsActive;
        // Nothing is heard when a salvage or an upgrade is called off before anything was taken apart.
        var wasWorkedOn = isNew || BuildPhase == BuildPhase.Build;
        WasBuilt = true;
        ChangeBuildPhase(BuildPhase.Finished);
        Inventory.FillComposition(_properties.RequiredResources);
        if (!restored)
        {
            RemoveBuildingSet();
            if (wasWorkedOn) AudioManager.PlayOneShot(_properties.TonalEventReference_FinishBuilding, Transform);
            Activate();
            if (_properties.NotificationOnFinished && isNew) CelebrateFinished();
            OnBuildableFinishedEvent.Raise(this);
            BuildableEvent.Dispatch(isNew ? GameEventType.BuildableBuilt : GameEventType.BuildableKept, this);
        }
        foreach (var extension in _buildableExtendables) extension.Finish(restored);
        // Whoever changes his mind finds it as he left it.
        if (wasSwitchedOff && !restored) Deactivate();
        Community.UpdateBuildables();
    }

    public void ChangeBuildPhase(BuildPhase phase)
    {
        BuildPhase = phase;
        UpdateBuildPhaseStatus();
    }

    public void SetHealth(float health)
    {
        Health = health;
        SpawnedVisual.SetProgress(IsWalkwaySegment ? 1 : health);
        BuildSlots.SetProgress(health);
    }

    public void Activate()
    {
        UpdateBuildPhaseStatus();
        foreach (var extension in _buildableExtendables) extension.Activate();
        IsActive = true;
    }

    public void Deactivate()
    {
        foreach (var extension in _buildableExtendables) extension.Deactivate();
        if (BuildPhase == BuildPhase.Finished) SetStatus(Shared.StatusInactiveProperties);
        IsActive = false;
    }

    /// <summary>Stops all work, before a salvage or an upgrade.</summary>
    public void Shutdown()
    {
        foreach (var extension in _buildableExtendables) extension.Shutdown();
        RemoveAllMalfunctions();
    }

    void IConstructible.FinishConstruction(bool restored) => FinishBuilding(restored);

    void IConstructible.SetProgress(float progress) => SetHealth(progress);

    /// <summary>A piece of a walkway, or a pontoon at its end.</summary>
    public bool IsWalkway => IsWalkwaySegment || ReturnExtendable<WalkwayPonton>().Exists();

    bool IsWalkwaySegment => ReturnExtendable<WalkwaySegment>().Exists();
    bool IsHaulingTo =>
        AssignedProject is { } project && project.Properties == ProjectSettings.Instance.HaulToBuildableProperties;
    bool HasAllMaterials => Inventory.ReturnMissingMaterials(_properties.RequiredResources).Count == 0;

    // A quest item that the town has lost must not end the story.
    void SupplyQuestItems(List<CountedItemProperty> missing)
    {
        for (var i = missing.Count - 1; i >= 0; i--)
        {
            var (kind, amount) = (missing[i].ItemProperties, missing[i].Amount);
            if (!kind.Tags.HasFlag(Item.Tags.Quest) || Community.Inventory.ReturnCount(kind) >= amount) continue;
            for (var made = 0; made < amount; made++) Inventory.AddItem(new Item(kind), SubInventoryType.Resources);
            missing.RemoveAt(i);
        }
    }

    void StartHaul(List<CountedItemProperty> missing)
    {
        ChangeBuildPhase(BuildPhase.HaulTo);
        if (_properties.PlopProperties is { } plop)
        {
            if (CameraController.Instance.OrNull() is { } camera) plop.Initiate(camera.Transform);
            EffectsManager.ActivateEffect(EffectTrigger.Splash, Transform, Vector3.Zero);
        }
        SpawnedVisual.SetProgress(Health);
        PlaceBuildingLines();
        AudioManager.PlayOneShot(_properties.TonalEventReference_StartBuild, Transform);
        AssignProject(ProjectSettings.Instance.HaulToBuildableProperties!, ResourceManager.ReserveClosestItems(this, missing));
    }

    void RetryHaul()
    {
        AssignedProject?.Stop(ProjectFlags.BugFix);
        if (BuildPhase == BuildPhase.HaulTo) StartBuilding();
    }

    void GiveUpBuilding()
    {
        var message = $"Start building was called on {Name} while the required resources were not available. " +
            "The building will be salvaged...";
        // Materials can vanish while a haul is interrupted; only a first placement without them is a mistake of ours.
        if (BuildPhase == BuildPhase.HaulTo) Log.Info(message, this);
        else Log.Error(message, this);
        Salvage();
    }

    void CelebrateFinished()
    {
        EffectsManager.ActivateEffect(EffectTrigger.BuildingFinished, Transform, Vector3.Zero);
        if (!GameManager.UIManager.Exists() || GameSettings.Instance is not { } settings) return;
        var subject = new BuildableObjectOfInterest(SceneObject, _properties, false);
        NotificationHandler.AddNotification(settings.UISettings.BuildableFinishedNotification, subject);
    }
}
