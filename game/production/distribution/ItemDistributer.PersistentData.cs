namespace WrackleGame;

public sealed partial class ItemDistributer
{
    [Serializable]
    public sealed class PersistentData(ItemDistributer distributer) : IBuildableExtendablePersistentData
    {
        readonly ItemToDistribute.PersistentData[] _itemsToDistribute =
            [.. distributer.ItemsToDistribute.Select(entry => new ItemToDistribute.PersistentData(entry))];
        readonly PersistentReference<Project>.Reference? _importProject = distributer._importProject;

        [NonSerialized] ItemDistributer? _instance;

        public void RestoreData(Buildable buildable) => _instance = buildable.ReturnExtendable<ItemDistributer>();

        // A consumer that attaches sets the refill rule anew, so a template lists its distributer after those who bring them.
        public void RestoreReferences()
        {
            if (!_instance.Exists()) return;
            _instance._importProject =
                _instance.Buildable.ReturnOwnProject(_importProject, _instance._importProjectProperties);
            foreach (var record in _itemsToDistribute)
                if (record.TryReturnItem(out var item)) record.Restore(_instance.GetOrAddEntry(item));
        }
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new PersistentData(this);
}
