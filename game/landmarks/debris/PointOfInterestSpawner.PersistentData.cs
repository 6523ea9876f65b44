using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public sealed partial class PointOfInterestSpawner
{
    /// <summary>A patch within reach is saved piece by piece; of any other only how much it holds.</summary>
    [Serializable]
    public sealed class PersistentData
    {
        const int MostOfAKind = 10_000;

        readonly int _propertiesIndex;
        readonly Vector3 _worldPosition;
        readonly WrackleSpawner.PersistentData[]? _wrackleSpawners, _compositedWrackleSpawner;
        readonly CountedItemPersistentData[]? _wrackleItems, _compositedItems;
        readonly ScoutingState _scoutingState;

        public PersistentData(PointOfInterestSpawner patch)
        {
            (_propertiesIndex, _scoutingState) = (patch.Properties.GetPersistentIndex(), patch.ScoutingState);
            _worldPosition = patch.TilePosition.Vector3TopDown(0);
            var (singles, bundles) = (patch._wrackleSpawners!, patch._compositedWrackleSpawners!);
            if (patch.State == ISpawnerState.Interactable)
                (_wrackleSpawners, _compositedWrackleSpawner) = (Capture(singles), Capture(bundles));
            else (_wrackleItems, _compositedItems) = patch._counted ??= (Count(singles), Count(bundles));
        }

        public bool TryRestore([NotNullWhen(true)] out PointOfInterestSpawner? patch)
        {
            patch = null;
            if (!PersistenceManager.TryReturnPropertiesReference<PointOfInterestProperties>(_propertiesIndex, out var kind))
                return false;
            if ((_wrackleItems ?? []).Concat(_compositedItems ?? []).Any(items => items.Count is < 0 or > MostOfAKind))
                throw new PersistenceException($"A patch of '{kind}' holds an impossible number of items");
            patch = new(kind, _worldPosition) { ScoutingState = _scoutingState };
            if (_wrackleItems is null)
                patch.SetGroups(Restore(_wrackleSpawners, patch), Restore(_compositedWrackleSpawner, patch));
            else
                patch.SetGroups(
                    Restore(_wrackleItems), CompositeWrackleSpawnerFactory.RestoreCompositeWrackleSpawnerGroup(_compositedItems,
                        patch));
            return true;
        }

        static WrackleSpawner.PersistentData[] Capture(WrackleSpawnerGroup group) =>
            [.. group.Spawners.Select(spawner => new WrackleSpawner.PersistentData(spawner))];

        static CountedItemPersistentData[] Count(WrackleSpawnerGroup group)
        {
            InventoryAuditor.Global.Reset();
            group.CountItems(InventoryAuditor.Global);
            return CountedItemPersistentData.GenerateFromInventoryAuditor(InventoryAuditor.Global);
        }

        static WrackleSpawnerGroup Restore(WrackleSpawner.PersistentData[]? records, PointOfInterestSpawner patch)
        {
            var group = new WrackleSpawnerGroup();
            foreach (var record in records ?? [])
                if (record.TryRestore(patch, out var spawner)) group.AddSpawner(spawner);
            return group;
        }

        static WrackleSpawnerGroup Restore(CountedItemPersistentData[] counts)
        {
            using var kinds = ListPool<ItemProperties>.Get();
            foreach (var record in counts)
                if (record.TryRestoreItemProperties(out var kind)) kinds.AddRange(Enumerable.Repeat(kind, record.Count));
            return new(kinds);
        }
    }
}
