/*
 * Copies a building's state into a save record and rebuilds the building from it in two passes
 * each way. The constructor takes plain values, and PopulateReferences then adds the project, the
 * reserved items and the extensions' links. On loading, Restore creates the building and fills it,
 * and RestoreReferences afterwards reconnects it and switches it on or off. Both reference passes
 * work through Instance and do nothing without a living building.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A building in a save, with the records of its extensions.</summary>
[Serializable]
public sealed class BuildablePersistentData(Buildable buildable) : PersistentReference<Buildable>(buildable)
{
    /// <summary>In metres from the building's middle.</summary>
    const float FarthestCorner = 100;

    public int PropertiesIndex = buildable.Properties.GetPersistentIndex();
    public int VisualIndex = buildable.VisualIndex;
    public Vector3 Position = buildable.Transform.Position;
    public Quaternion Rotation = buildable.Transform.Rotation;
    public BuildPhase BuildPhase = buildable.BuildPhase;
    public bool CancelConstructionAfterHaul = buildable.CancelConstructionAfterHaul;
    public bool WasBuilt = buildable.WasBuilt;
    public InventoryPersistentData Inventory = new(buildable.Inventory);
    public bool IsActive = buildable.IsActive;
    public bool StaysOff = buildable.StaysOff;
    public string? Name = buildable.CustomName;
    /// <summary>
    /// This and the next two stay unset until PopulateReferences runs.
    /// </summary>
    public PersistentReference<Project>.Reference? AssignedProject;
    public int AssignmentLimit;
    public PersistentReference<Item>.Reference[]? ReservedUpgradeItems;
    public IBuildableExtendablePersistentData[] Extendables = buildable.ReturnExtendablesPersistentData();
    /// <summary>
    /// Restore reads this only for a boat; any other building joins the player's community.
    /// </summary>
    public int CommunityIndex = Community.ReturnCommunityIndex(buildable.Community);
    /// <summary>
    /// Flattened to height 0, and null where the building has no outline positions.
    /// </summary>
    public Vector3[]? OutlinePositions = buildable.OutlinePositions?.Select(point => point.Vector3TopDown(0)).ToArray();

    /// <summary>Saves before 0.8 don't tell, but what is salvaged or upgraded has nearly always stood.</summary>
    bool WasBuiltBeforeItWasSaved =>
        BuildPhase is not (BuildPhase.Build or BuildPhase.HaulTo) && PersistenceManager.DoesSaveInfoVersionComeBefore(0, 8, 0);

    public bool TryReturnBuildableExtendable<T>([NotNullWhen(true)] out T? record) where T : class =>
        (record = Extendables?.OfType<T>().FirstOrDefault()) is not null;

    public void PopulateReferences()
    {
        if (!Instance.Exists()) return;
        AssignmentLimit = Instance.AssignmentLimit;
        AssignedProject = Instance.AssignedProject;
        ReservedUpgradeItems = [.. Instance.ReservedUpgradeItems.Select(item => new PersistentReference<Item>.Reference(item))];
        foreach (var record in Extendables) record.PopulateReferences();
    }

    public override void Restore()
    {
        // Without a definition there is no prefab, so this leaves before a building is made or
        // Instance assigned.
        if (!PersistenceManager.TryReturnPropertiesReference<BuildableProperties>(PropertiesIndex, out var properties))
        {
            Log.Warning("Buildable was unable to be restored because the BuildableProperties could not be referenced!");
            return;
        }
        base.Restore();
        var restored = Instance = properties.Prefab.Instantiate(Position, Rotation);
        // With fewer than three corners, the definition's outline holds.
        var corners = OutlinePositions?.Select(point => point.Vector2TopDown()).Distinct().ToArray();
        // Repeated corners count once: (0,0), (0,0), (4,0) leaves two and gives null, while a
        // further (4,3) makes three and is used. The check below demands a length under the limit,
        // so a corner that is not a number fails it as well.
        var outline = corners is { Length: > 2 } ? corners : null;
        // Every cell within it becomes blocked.
        if (outline is not null && !Array.TrueForAll(outline, static corner => corner.Length() < FarthestCorner))
            throw new PersistenceException($"The save's '{properties.Name}' has no sound outline");
        // Only a boat can be left behind.
        var town = restored.Get<Boat>().Exists() ? Community.Communities[CommunityIndex] : Community.PlayerCommunity!;
        restored.Initialize(town, VisualIndex, outline, restored: true);
        Inventory.Restore(restored.Inventory);
        // In a save from 0.7, a Finished building counts as built whatever its flag says, while
        // one in HaulTo keeps the saved WasBuilt.
        restored.RestorePhase(BuildPhase, CancelConstructionAfterHaul, WasBuilt || WasBuiltBeforeItWasSaved);
        restored.StaysOff = StaysOff;
        if (Name is not null) restored.Name = Name;
        // Each record restores itself before it writes to the building; its links to other things
        // wait for RestoreReferences.
        foreach (var record in Extendables)
        {
            record.Restore();
            record.RestoreData(restored);
        }
    }

    public void RestoreReferences()
    {
        if (Instance.OrNull() is not { } restored) return;
        var properties = restored.Properties;
        // The condition itself does work: for a kind that is still locked it tries to unlock the
        // tech tree's node, and the error is logged only when that call returns true.
        if (!properties.IsUnlocked() && GameSettings.Instance!.TechTree.UnlockNodeWithUnlockable(properties, true))
            Log.Error($"Buildable with properties '{properties.Name}' was restored, but not marked as Unlocked!", restored);
        foreach (var record in Extendables) record.RestoreReferences();
        if (BuildPhase == BuildPhase.SalvageShutdown) restored.Shutdown();
        // A site was never switched on. Switching it off would cut the walkways that hang from it loose.
        if (IsActive) restored.Activate();
        else if (BuildPhase == BuildPhase.Finished) restored.Deactivate();
        // A damaged save may name another building's.
        if (AssignedProject.TryReturn(out var project) && (!project.Target.Exists() || project.Target == restored.SceneObject))
            restored.RestoreAssignedProject(project);
        restored.AssignmentLimit = AssignmentLimit;
        // Null when PopulateReferences found no building, which counts as no reservations.
        foreach (var item in ReservedUpgradeItems ?? []) item.Restore(restored.ReservedUpgradeItems.Add);
        // A building with a WalkwayPonton ends with its project stopped and itself activated,
        // overriding what was restored above, so this has to come last.
        if (!restored.ReturnExtendable<WalkwayPonton>().Exists()) return;
        restored.StopAssignedProject();
        restored.Activate();
    }
}
