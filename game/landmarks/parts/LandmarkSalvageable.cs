/*
 * Ties the contents of a heap to its look. Both ways in, InitializeComposition for a new heap and
 * Restore for a saved one, settle the variation first, then fill the inventory, then show the
 * model. From then on a change of the inventory reaches OnCompositionUpdated, which passes the
 * progress to the model and on to listeners. The persistent data keeps inventories and variation
 * indices in two arrays that share the order in which the heaps are found under the landmark.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A heap of goods on a landmark. It shrinks as it is carried off.</summary>
public sealed class LandmarkSalvageable : LandmarkInteractableWithComposition
{
    public const int NoVariation = -1;

    const float ShakeTime = 0.7f;

    [Authored] VisualPrefab _visualPrefab = null!;
    [Authored] bool _destroyOnEmpty = true;
    [Authored] LandmarkSalvageableCategory? _category;
    /// <summary>Other looks, categories and contents that it may have instead of its own.</summary>
    [Authored] LandmarkSalvageable[] _variations = [];

    public VisualPrefab? VisualPrefab { get; private set; }

    public int VariationIndex { get; private set; } = NoVariation;

    public LandmarkSalvageableCategory? Category => ReturnCategoryAsset(VariationIndex);

    /// <summary>
    /// The range starts at -1, so the heap's own look can be drawn as well as a variation.
    /// </summary>
    public int ReturnRandomVariationIndex() =>
        _variations.Length == 0 ? NoVariation : Dice.Shared.Range(NoVariation, _variations.Length);

    public LandmarkSalvageableCategory? ReturnCategoryAsset(int variationIndex) => ReturnVariation(variationIndex)._category;

    /// <summary>
    /// What the variation holds when full, not what is left in this heap.
    /// </summary>
    public List<CountedItemProperty> ReturnAssetComposition(int variationIndex) =>
        ReturnVariation(variationIndex).ReturnAssetComposition();

    /// <summary>One that was restored keeps its variation and its contents.</summary>
    public void InitializeComposition(int variationIndex, CountedItemProperty[]? composition)
    {
        if (Inventory.Exists()) return;
        // Must come before the inventory is made, which takes its contents from Composition, and
        // that depends on the variation.
        SetVariationIndex(variationIndex);
        InitializeInventory(composition);
        InitializeVisualPrefab();
    }

    public void Restore(InventoryPersistentData record, int variationIndex)
    {
        SetVariationIndex(variationIndex);
        RestoreInventory(record);
        InitializeVisualPrefab();
    }

    public void InitializeItemFilter(Dictionary<ItemProperties, bool> filter)
    {
        // TryAdd leaves a kind that is already in the filter as it is, so a choice of false
        // survives.
        foreach (var item in ReturnCompositionItems()) filter.TryAdd(item.Properties, true);
    }

    protected override void OnCompositionUpdated(float progress)
    {
        if (VisualPrefab.Exists())
        {
            VisualPrefab.SetProgress(progress);
            // At 0 the look goes, but the heap itself stays, and listeners still hear of it below.
            if (progress == 0 && _destroyOnEmpty) VisualPrefab.SceneObject.Destroy();
        }
        base.OnCompositionUpdated(progress);
    }

    /// <summary>
    /// An index outside the array, such as -1, means the heap itself.
    /// </summary>
    LandmarkSalvageable ReturnVariation(int index) => _variations.IsValidIndex(index) ? _variations[index] : this;

    void SetVariationIndex(int variationIndex)
    {
        // An index that no longer fits the array becomes -1, so the later lookup in _variations
        // can't fail.
        VariationIndex = _variations.IsValidIndex(variationIndex) ? variationIndex : NoVariation;
        Composition = ReturnAssetComposition(VariationIndex);
    }

    // Only once it is filled: a heap that is empty for a moment would lose its look for good.
    void InitializeVisualPrefab()
    {
        VisualPrefab = _visualPrefab;
        if (VariationIndex != NoVariation)
        {
            var place = _visualPrefab.Transform;
            // Hidden rather than destroyed, because its transform still gives the variation its
            // parent, pose and scale.
            _visualPrefab.SceneObject.SetActive(false);
            VisualPrefab = _variations[VariationIndex]._visualPrefab.Instantiate(place.Parent);
            VisualPrefab.Transform.SetLocalPose(place.LocalPosition, place.LocalRotation);
            VisualPrefab.Transform.LocalScale = place.LocalScale;
        }
        // The model missed the changes made during filling, as VisualPrefab was still unset, so it
        // catches up here. The shaker is added afterwards and thus doesn't shake for this call.
        OnCompositionUpdated(ReturnProgress());
        if (GetInParents<LandmarkLayout>()?.Model.Get<RotationShaker>() is { } wreck)
            CompositionUpdatedEvent.Add(_ => wreck.StartCoroutines(ShakeTime));
    }
}

[Serializable]
public sealed class LandmarkSalvageablePersistentData : ILandmarkInteractablePersistentData
{
    readonly InventoryPersistentData[]? _inventories;
    readonly int[]? _variationIndices;

    public LandmarkSalvageablePersistentData(Landmark landmark)
    {
        var heaps = landmark.GetAllInChildren<LandmarkSalvageable>();
        if (heaps.Count == 0) return;
        _inventories = [.. heaps.Select(heap => new InventoryPersistentData(heap.Inventory))];
        _variationIndices = [.. heaps.Select(heap => heap.VariationIndex)];
    }

    public void Restore(Landmark landmark)
    {
        // Zip stops at the shorter side: with 3 heaps and 2 records the third heap is left
        // untouched, and with no records nothing is restored.
        foreach (var (index, (heap, record)) in landmark.GetAllInChildren<LandmarkSalvageable>().Zip(_inventories ?? []).Index())
            heap.Restore(record, _variationIndices?[index] ?? LandmarkSalvageable.NoVariation);
    }

    public bool TryReturnVariationIndexAndCompositionItems(
        int index, out int variationIndex, [NotNullWhen(true)] out CountedItemProperty[]? compositionItems)
    {
        (variationIndex, compositionItems) = (LandmarkSalvageable.NoVariation, null);
        // Comparing with true also turns away a missing array, as for a landmark saved without
        // heaps.
        if (_inventories?.IsValidIndex(index) != true || _variationIndices?.IsValidIndex(index) != true) return false;
        variationIndex = _variationIndices[index];
        compositionItems = _inventories[index].ReturnCountedItems(SubInventoryType.Composition);
        return compositionItems is not null;
    }
}
