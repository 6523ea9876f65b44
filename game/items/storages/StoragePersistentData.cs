namespace WrackleGame;

/// <summary>A store's filter in a save; its items are in the building's inventory.</summary>
[Serializable]
public sealed class StoragePersistentData : BuildableExtendablePersistentData<Storage>
{
    readonly Item.Tags _acceptedTags;
    readonly int[]? _acceptedIndices;

    public StoragePersistentData(Storage storage) : base(storage)
    {
        var filter = storage.Filter;
        _acceptedTags = filter.AcceptedTags;
        if (filter.AcceptedItems.Count != filter.AllItems.Count)
            _acceptedIndices = [.. filter.AcceptedItems.Select(kind => kind.GetPersistentIndex())];
    }

    /// <summary>None when every kind is accepted.</summary>
    public int[]? AcceptedIndices => _acceptedIndices;

    public override void RestoreReferences()
    {
        if (Instance.Exists()) Instance.Filter.Restore(_acceptedTags, _acceptedIndices);
    }
}
