/*
 * Carries the statistics of a run into a save and back. The constructor takes a snapshot of the
 * live GameStatsManager; Restore clears that manager and fills it from the snapshot. Split turns a
 * tally into a list of keys and a list of counts, and Join puts the two together again by
 * position. AssessDataFromCurrentWorldState needs no snapshot and estimates some of the figures
 * from the world as it stands.
 */
namespace WrackleGame;

public sealed partial class GameStatsManager
{
    /// <summary>The run's tallies in a save, each as a list of keys and a list of counts.</summary>
    [Serializable]
    public sealed class PersistentData
    {
        readonly Dictionary<ActorType, ActorStats> _actorStats;
        readonly int _regionsScoutedCount;
        readonly float _totalCameraMovedDistance, _totalCameraRotationChanges, _totalCameraZoomChanges;
        readonly bool _hasEverResetCamera;
        /// <summary>
        /// These are keyed by the action's name, which can be saved as it is, so they go without
        /// Split and Join.
        /// </summary>
        readonly List<string> _landmarkActionsInProgressActionNames;
        readonly List<int> _landmarkActionsInProgressCounts;
        /// <summary>
        /// In each such pair entry i of one list belongs to entry i of the other: ids 7 and 12 with
        /// counts 3 and 1 mean three of kind 7 and one of kind 12. Neither list may be sorted or
        /// filtered alone.
        /// </summary>
        readonly List<int> _salvagedMarkerItemPropertiesIDs, _salvagedMarkerItemCounts;
        readonly List<int> _salvagedLandmarkItemPropertiesIDs, _salvagedLandmarkItems;
        readonly List<int> _salvagedSalvagerItemPropertiesIDs, _salvagedSalvagerItems;
        readonly List<int> _itemProductionsQueuedPropertiesIDs, _itemProductionsQueuedCounts;
        readonly List<int> _producedItemPropertiesIDs, _producedItemCounts;
        readonly List<int> _farmedItemPropertiesIDs, _farmedItemCounts;
        readonly List<int> _builtBuildablePropertiesIDs, _builtBuildableCounts;
        readonly List<int> _placedMarkerPropertiesIDs, _placedMarkerCounts;

        public PersistentData()
        {
            var stats = GameManager.GameStatsManager;
            // Each ActorStats is copied, or later changes to the live figures would show up in the
            // snapshot.
            _actorStats = stats._actorStats.ToDictionary(entry => entry.Key, entry => entry.Value.Copy());
            _regionsScoutedCount = stats.RegionsScoutedCount;
            _totalCameraMovedDistance = stats.TotalCameraMovedDistance;
            _totalCameraRotationChanges = stats.TotalCameraRotationChanges;
            _totalCameraZoomChanges = stats.TotalCameraZoomChanges;
            _hasEverResetCamera = stats.HasEverResetCamera;
            _landmarkActionsInProgressActionNames = [.. stats._landmarkActionsInProgress.Keys];
            _landmarkActionsInProgressCounts = [.. stats._landmarkActionsInProgress.Values];
            (_salvagedMarkerItemPropertiesIDs, _salvagedMarkerItemCounts) = Split(stats._salvagedMarkerItems);
            (_salvagedLandmarkItemPropertiesIDs, _salvagedLandmarkItems) = Split(stats._salvagedLandmarkItems);
            (_salvagedSalvagerItemPropertiesIDs, _salvagedSalvagerItems) = Split(stats._salvagedSalvagerItems);
            (_itemProductionsQueuedPropertiesIDs, _itemProductionsQueuedCounts) = Split(stats._itemProductionsQueued);
            (_producedItemPropertiesIDs, _producedItemCounts) = Split(stats._itemsProduced);
            (_farmedItemPropertiesIDs, _farmedItemCounts) = Split(stats._itemsFarmed);
            (_builtBuildablePropertiesIDs, _builtBuildableCounts) = Split(stats._buildablesBuilt);
            (_placedMarkerPropertiesIDs, _placedMarkerCounts) = Split(stats._markersPlaced);
        }

        public void Restore()
        {
            var stats = GameManager.GameStatsManager;
            // This must come first: Add throws on an actor type that is already there, and Join
            // adds to the counts it finds.
            stats.Clear();
            // The figures are handed over without a copy, so from here on the manager and this
            // object share them.
            foreach (var (type, figures) in _actorStats) stats._actorStats.Add(type, figures);
            stats.RegionsScoutedCount = _regionsScoutedCount;
            stats.TotalCameraMovedDistance = _totalCameraMovedDistance;
            stats.TotalCameraRotationChanges = _totalCameraRotationChanges;
            stats.TotalCameraZoomChanges = _totalCameraZoomChanges;
            stats.HasEverResetCamera = _hasEverResetCamera;
            // Names are taken over without a lookup, so none is dropped here, unlike the ids that
            // Join can't resolve.
            foreach (var (i, name) in _landmarkActionsInProgressActionNames.Index())
                stats._landmarkActionsInProgress[name] = _landmarkActionsInProgressCounts[i];
            Join(_salvagedMarkerItemPropertiesIDs, _salvagedMarkerItemCounts, stats._salvagedMarkerItems);
            Join(_salvagedLandmarkItemPropertiesIDs, _salvagedLandmarkItems, stats._salvagedLandmarkItems);
            Join(_salvagedSalvagerItemPropertiesIDs, _salvagedSalvagerItems, stats._salvagedSalvagerItems);
            Join(_itemProductionsQueuedPropertiesIDs, _itemProductionsQueuedCounts, stats._itemProductionsQueued);
            Join(_producedItemPropertiesIDs, _producedItemCounts, stats._itemsProduced);
            Join(_farmedItemPropertiesIDs, _farmedItemCounts, stats._itemsFarmed);
            Join(_builtBuildablePropertiesIDs, _builtBuildableCounts, stats._buildablesBuilt);
            Join(_placedMarkerPropertiesIDs, _placedMarkerCounts, stats._markersPlaced);
        }

        /// <summary>For a save from before statistics were kept: what the town has, it must have fished, made or built.</summary>
        public static void AssessDataFromCurrentWorldState()
        {
            var stats = GameManager.GameStatsManager;
            stats.Clear();
            // Without a world the count stays as Clear left it, and the stock and buildings are
            // still assessed.
            if (WorldManager.TryReturnWorld(out var world)) stats.RegionsScoutedCount = world.GetScoutedRegionsCount();
            if (Community.PlayerCommunity is not { } town) return;
            foreach (var item in town.Inventory.GetAllItems(SubInventoryType.Storage))
            {
                // Stock doesn't tell where it came from, so a resource counts as salvaged by
                // marker and anything else as produced. A store of 5 resources and 2 other items
                // gives 5 and 2. The tallies for landmarks, salvagers and farming get nothing.
                var tally = item.Properties.HasAnyTag(Item.Tags.Resource) ? stats._salvagedMarkerItems : stats._itemsProduced;
                tally.IncrementCount(item.Properties);
            }
            // The scenario's own townheart is left out, so it doesn't count as something that the
            // run has built.
            foreach (var building in town.Buildables)
                if (building.Properties != Townheart.Scenario.Townheart)
                    stats._buildablesBuilt.IncrementCount(building.Properties);
        }

        /// <summary>
        /// Both lists come from the same unchanged dictionary, whose keys and values run in the
        /// same order; that keeps each id level with its count.
        /// </summary>
        static (List<int> Ids, List<int> Counts) Split<T>(Dictionary<T, int> tally) where T : PersistentProperties =>
            ([.. tally.Keys.Select(definition => definition.GetPersistentIndex())], [.. tally.Values]);

        static void Join<T>(List<int> ids, List<int> counts, Dictionary<T, int> tally) where T : PersistentProperties
        {
            // An id that can't be resolved is dropped with its count, while i moves on, so the
            // others keep theirs: with ids 7, 12 and 9 and 12 unknown, 9 still gets the third
            // count. Two ids that lead to the same definition are added up.
            foreach (var (i, id) in ids.Index())
                if (PersistenceManager.TryReturnPropertiesReference(id, out T? definition))
                    tally.IncrementCount(definition, counts[i]);
        }
    }
}
