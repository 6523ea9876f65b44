namespace WrackleGame;

// What was paid for and ticked, in the landmark's record. The heaps have a record of their own.
public sealed partial class LandmarkActionSalvage
{
    public override LandmarkActionPersistentData ReturnLandmarkActionPersistentData() =>
        new LandmarkActionSalvagePersistentData(this);

    public override void Restore(LandmarkPersistentData landmarkPersistentData)
    {
        if (!landmarkPersistentData.TryReturnLandmarkInteractablePersistentData<LandmarkSalvageablePersistentData>(out var saved))
            return;
        foreach (var (index, heap) in _landmarkBehaviour.LandmarkPrefab.GetAllInChildren<LandmarkSalvageable>().Index())
        {
            if (saved.TryReturnVariationIndexAndCompositionItems(index, out var variation, out var remaining))
                AddSalvageable(heap, variation, remaining);
            else AddSalvageable(heap);
        }
    }

    public override void Restore(LandmarkActionPersistentData record, LandmarkBehaviour landmarkBehaviour)
    {
        base.Restore(record, landmarkBehaviour);
        if (record is LandmarkActionSalvagePersistentData saved) SetAssignmentLimit(saved.AgentLimit);
    }

    public override void RestoreReferences(LandmarkActionPersistentData record)
    {
        if (!Landmark.Exists()) return;
        base.RestoreReferences(record);
        // Not only the project that it holds: one whose drifters bring the last load home runs on without it.
        foreach (var project in Community.PlayerCommunity!.Projects)
            if (IsAtLandmark(project) && (project.Properties == ReturnWork(true) || project.Properties == ReturnWork(false)))
                project.SalvageTarget = this;
        SetAssignmentLimit(AssignmentLimit);
        if (record is not LandmarkActionSalvagePersistentData saved) return;
        saved.ItemFilter?.Restore(ItemFilter);
        foreach (var category in Categories) RestoreCategory(category, saved);
    }

    void RestoreCategory(Category category, LandmarkActionSalvagePersistentData saved)
    {
        var index = category.CategoryAsset.GetPersistentIndex();
        category.Unlocked |= saved.UnlockedCategories?.Contains(index) ?? false;
        category.InitializeUnlockables(Landmark.Unlockables);
        // Older saves have ticks for work that was to go on when the town came back.
        var isToggled = State != ILandmarkActionStates.Inactive && saved.ToggledCategories?.Contains(index) is true;
        if (category.IsToggled != isToggled) category.Toggle();
        saved.CategoryItemFilters?.Find(filter => filter.CategoryIndex == index)?.Restore(category.ItemFilter);
        // Asked of the heaps alone: the town may since have given up the duty or the building with which it emptied them.
        if (!IsCompleted || category.Members.TrueForAll(member => member.Instance!.ReturnIsEmpty())) return;
        State = ILandmarkActionStates.Inactive;
        Log.Error(
            $"LandmarkActionSalavge for landmark {_landmarkBehaviour.Name} state was persisted as 'Completed', but category "
            + $"'{category.Label}' is not yet completed. Setting LandmarkAction state to 'Inactive'");
    }
}

[Serializable]
public sealed class LandmarkActionSalvagePersistentData(LandmarkActionSalvage action) : LandmarkActionPersistentData(action)
{
    public int AgentLimit = action.AssignmentLimit;
    public List<int>? UnlockedCategories = ReturnIndices(action, category => category is { RequiresItem: true, Unlocked: true });
    public List<int>? ToggledCategories = ReturnIndices(action, category => category.IsToggled);
    public List<ItemFilterPersistentData>? CategoryItemFilters = action.Categories.ConvertAll(
        category => new ItemFilterPersistentData(category.ItemFilter, category.CategoryAsset.GetPersistentIndex()));
    public ItemFilterPersistentData? ItemFilter = new(action.ItemFilter);

    static List<int>? ReturnIndices(LandmarkActionSalvage action, Predicate<LandmarkActionSalvage.Category> match) =>
        action.Categories.FindAll(match) is { Count: > 0 } found
            ? found.ConvertAll(category => category.CategoryAsset.GetPersistentIndex())
            : null;
}
