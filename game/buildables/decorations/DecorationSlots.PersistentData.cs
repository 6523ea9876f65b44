/*
 * Saves a grid's decorations and builds them again on load. Creating the data copies the state of
 * each decoration into its own entry. On load, RestoreData first lets the base restore, then has
 * every entry instantiate its decoration and add it to the grid. RestoreReferences is a separate
 * pass for links to other saved objects, such as the assigned project, and relies on the instances
 * that the first pass made.
 */
namespace WrackleGame;

public sealed partial class DecorationSlots
{
    /// <summary>A grid in a save, with one entry for each decoration.</summary>
    [Serializable]
    public sealed class PersistentData(DecorationSlots slots) : BuildableExtendablePersistentData<DecorationSlots>(slots)
    {
        /// <summary>
        /// An empty grid stores null instead of an empty array, which is why the methods below fall
        /// back to an empty one.
        /// </summary>
        readonly DecorationPersistentData[]? _decorations =
            slots.Decorations.Count > 0
                ? [.. slots.Decorations.Select(decoration => new DecorationPersistentData(decoration))]
                : null;

        public override void PopulateReferences() => Array.ForEach(_decorations ?? [], entry => entry.PopulateReferences());

        public override void RestoreData(Buildable buildable)
        {
            base.RestoreData(buildable);
            if (Instance.OrNull() is { } grid) Array.ForEach(_decorations ?? [], entry => entry.Restore(grid));
        }

        public override void RestoreReferences() => Array.ForEach(_decorations ?? [], entry => entry.RestoreReferences());
    }
}

[Serializable]
public sealed class DecorationPersistentData(Decoration decoration) : PersistentReference<Decoration>(decoration)
{
    /// <summary>
    /// The kind is saved as an index and looked up again on load, not stored with the decoration.
    /// </summary>
    public int PropertiesIndex = decoration.Properties.GetPersistentIndex();
    public DecorationProperties.Turns Turn = decoration.Turn;
    public int Visual = decoration.Visual;
    /// <summary>
    /// The indices are copied, and keep their meaning only in a grid of the same width.
    /// </summary>
    public int[] SlotIndices = [.. decoration.SlotIndices];
    readonly string? _customName = decoration.CustomName;
    readonly IDecoBehaviourPersistentData? _behaviourData = decoration.Behaviour.OrNull()?.GetPersistentData();
    readonly BuildPhase _buildPhase = decoration.ConstructionHandler.BuildPhase;
    readonly PersistentReference<Project>.Reference? _assignedProject = decoration.ConstructionHandler.AssignedProject;
    readonly bool _cancelConstructionAfterHaul = decoration.ConstructionHandler.CancelConstructionAfterHaul;
    readonly int _assignmentLimit = decoration.AssignmentLimit;
    readonly InventoryPersistentData _inventory = new(decoration.Inventory);

    public void PopulateReferences() => _behaviourData?.PopulateReferences();

    public void Restore(DecorationSlots grid)
    {
        Restore();
        // A kind that can't be found is skipped: no decoration is made, and its cells stay free.
        if (!PersistenceManager.TryReturnPropertiesReference<DecorationProperties>(PropertiesIndex, out var properties)) return;
        var restored = Instance = properties.DecorationPrefab!.Instantiate();
        // Must come before AddDecoration, which reads the decoration's properties to fill the
        // cells and to add its beauty score.
        restored.Restore(grid, properties, Turn, Visual, SlotIndices);
        grid.AddDecoration(restored, SlotIndices);
        if (!string.IsNullOrEmpty(_customName)) restored.Name = _customName;
        if (restored.Behaviour.Exists()) _behaviourData?.Restore(restored.Behaviour, properties);
        _inventory.Restore(restored.Inventory);
        // Progress is not saved but worked out from the materials, so the inventory has to be
        // restored first.
        var progress = restored.Inventory.ReturnCompositionProgress();
        restored.ConstructionHandler.Restore(_assignmentLimit, _buildPhase, progress, _cancelConstructionAfterHaul);
    }

    public void RestoreReferences()
    {
        // Entries whose decoration was not restored have nothing to link.
        if (!Instance.Exists()) return;
        _behaviourData?.RestoreReferences();
        Instance.ConstructionHandler.RestoreReferences(_assignedProject);
    }
}
