/*
 * Saves a spawner's piece of debris and builds a spawner from the record again. The constructor
 * copies the look, variant, place, rotation and items from the live spawner; TryRestore puts them
 * into a new one, with Compose rebuilding the composition. Register is handed over as the callback
 * for the first spawn, and ties the record to the new object.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public sealed partial class WrackleSpawner
{
    /// <summary>A piece within the town's reach, with each of its items: drifters may be on their way to them.</summary>
    [Serializable]
    public sealed class PersistentData(WrackleSpawner spawner) : PersistentReference<Wrackle>(spawner.Instance as Wrackle)
    {
        readonly int _propertiesIndex = spawner.Properties.GetPersistentIndex();
        readonly int _visualPrefabIndex = spawner._visualPrefabIndex;
        /// <summary>
        /// Only the place on the plane is kept; the height is always 0.
        /// </summary>
        readonly Vector3 _worldPosition = spawner.TilePosition.Vector3TopDown(0);
        readonly Quaternion _worldRotation = spawner._worldRotation;
        readonly ItemPersistentData[]? _items = ItemPersistentData.FromItems(spawner.Composition.ReturnAllItems());

        public bool TryRestore(PointOfInterestSpawner parent, [NotNullWhen(true)] out WrackleSpawner? restored)
        {
            restored = null;
            if (!PersistenceManager.TryReturnPropertiesReference<WrackleProperties>(_propertiesIndex, out var look)) return false;
            var items = new List<Item>();
            // An item that can't be restored is left out without giving up the piece: of 5 with 2
            // lost, 3 come back. Only when none is left does the restore fail.
            foreach (var record in _items ?? [])
                if (record.TryRestore(filterSuperItems: false, out var item)) items.Add(item);
            if (items.Count == 0 || !PersistenceManager.IsOnEarth(_worldPosition)) return false;

            // Register is passed on only for a PersistentIndex of 0 or more; a piece at -1, the
            // default, comes back without it.
            restored = new(look, [])
            {
                _compositionInventory = Compose(look, items),
                _visualPrefabIndex = _visualPrefabIndex,
                _worldRotation = _worldRotation,
                _spawnRotation = _worldRotation,
                _onFirstSpawn = PersistentIndex >= 0 ? Register : null,
                TilePosition = _worldPosition.Vector2TopDown(),
                WorldPosition = _worldPosition,
                SpawnPosition = _worldPosition,
                IsOutOfRange = !_worldPosition.IsInRangeXZ(parent.WorldPosition, parent.Properties.Radius),
            };
            return true;
        }

        // A bundle gets its empty places back, so that one that was half taken still looks it.
        static CompositionInventory Compose(WrackleProperties look, List<Item> items)
        {
            // The bundle's own composition is used only if its share of the items covers them all.
            // With 4 items and a share of 4 they are put into its places; with a share of 3 one
            // doesn't fit, and the 4 make up a composition of their own.
            var counted = items.CountBy(item => item.Properties).Select(kind => new CountedItemProperty(kind.Key, kind.Value));
            if (look is not CompositedWrackleProperties bundle
                || CountedItemProperty.ReturnTotalAmount(bundle.ReturnShareOf(counted)) != items.Count) return new(items);
            var composition = new CompositionInventory(bundle.Composition);
            foreach (var item in items) composition.AddItem(item);
            return composition;
        }

        /// <summary>
        /// Does nothing for a spawn after loading, or for a piece that is only there to be seen.
        /// Restore takes no argument, so Instance has to be set before it.
        /// </summary>
        void Register(WrackleSpawner spawned)
        {
            if (spawned.Instance is not Wrackle piece || PersistenceLifeCycle.State != PersistenceState.Loading) return;
            Instance = piece;
            Restore();
        }
    }
}
