/*
 * Keeps the contents of a part through saving and loading, and can stop its shaking and count what
 * is gone. The persistent data pairs inventories with parts by their order under the landmark, so
 * that order must be the same when saving and restoring.
 */
namespace WrackleGame;

/// <summary>A part of a landmark that can be rummaged through. No work does that yet: it only keeps its contents.</summary>
public sealed class LandmarkScavengeable : LandmarkInteractableWithComposition
{
    [Authored] Target? _scavengeTarget;
    [Authored] RotationShaker? _main;
    [Authored] RotationShaker[] _secondaries = [];

    /// <summary>Where the drifter stands.</summary>
    public Target? ScavengeTarget => _scavengeTarget;

    public bool IsBeingScavenged { get; set; }

    public void InterruptScavenging()
    {
        IsBeingScavenged = false;
        // Routines end before the shakers are stopped, so that none of this part's own goes on
        // meanwhile.
        StopAllRoutines();
        _main.OrNull()?.InterruptShaking();
        foreach (var shaker in _secondaries) shaker.InterruptShaking();
    }

    /// <summary>Counts what has been taken.</summary>
    public void CountScavengedItems(InventoryAuditor auditor)
    {
        // Taken is full less what is left: of 5 listed with 3 still there, 2 are counted.
        foreach (var (kind, full) in Composition.Select(entry => (entry.ItemProperties, entry.Amount)))
            auditor.CountItemProperties(kind, full - ReturnCompositionItems().Count(item => item.Properties == kind));
    }
}

[Serializable]
public sealed class LandmarkScavengeablePersistentData : ILandmarkInteractablePersistentData
{
    readonly InventoryPersistentData[]? _inventories;

    public LandmarkScavengeablePersistentData(Landmark landmark)
    {
        var parts = landmark.GetAllInChildren<LandmarkScavengeable>();
        // Without parts the array stays null, which makes Restore do nothing.
        if (parts.Count > 0) _inventories = [.. parts.Select(part => new InventoryPersistentData(part.Inventory))];
    }

    public void Restore(Landmark landmark)
    {
        if (_inventories is null) return;
        foreach (var (index, part) in landmark.GetAllInChildren<LandmarkScavengeable>().Index())
        {
            // A part beyond the saved ones has no contents to get back and is removed.
            if (index < _inventories.Length) part.RestoreInventory(_inventories[index]);
            else part.SceneObject.Destroy();
        }
    }
}
