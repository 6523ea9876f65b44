/*
 * Chooses a disabled landmark spawner in two steps: the region mode and the filters yield regions,
 * and the picking mode selects among their free places. CanSpawn and Pick each gather the places
 * anew, so the answer of one isn't kept for the other. A mode that relies on a quest variable
 * needs SetOwningQuest to be called first.
 */
namespace WrackleGame;

/// <summary>Picks a free place in the regions around the town.</summary>
public static class RegionLandmarkPicker
{
    public enum RegionMode
    {
        CurrentRegion = 0,
        CurrentRegionNeighbor = 1,
        CurrentRegionOrNeighbor = 2,
        RegionTriggers = 3,
        LandmarkVariableRegion = 4,
        TileRegion = 5,
    }

    public enum PickingMode { FirstInList = 0, ClosestToTown = 1, FurthestFromTown = 2, FurthestEast = 3, Random = 16 }

    public sealed class Region : FreePlacePickerSettings
    {
        [Authored] WorldRegionType[] _acceptedRegions = [WorldRegionType.Any];
        [Authored] WorldRegionFlags _regionExcludeFlags;
        [Authored] RegionMode _regionMode;
        /// <summary>
        /// Id of the quest variable that holds a spawner; read only in LandmarkVariableRegion mode.
        /// </summary>
        [Authored] int _landmarkVariable;
        [Authored] PickingMode _pickingMode;
        [Authored] ScoutingState _maximumScoutingState = ScoutingState.Scouted;
        /// <summary>How many free places <see cref="CanSpawn"/> asks for.</summary>
        [Authored] int _spawnCount = 1;

        Quest? _owningQuest;

        public override void SetOwningQuest(Quest? quest) => _owningQuest = quest;

        public override bool CanSpawn() => WorldManager.TryReturnWorld(out _) && ReturnFreePlaces().Count >= _spawnCount;

        protected override LandmarkSpawner? Pick(World world)
        {
            var places = ReturnFreePlaces();
            // An expected case, since CanSpawn may not have been asked or the places may have
            // changed: it is logged and nothing is picked.
            if (places.Count == 0)
            {
                Log.Error("No disabled landmark spawners were present in accepted regions");
                return null;
            }
            // The furthest modes negate their key, so that the least key belongs to the greatest
            // distance or X. Random is the default branch, which also takes any value not listed.
            return _pickingMode switch
            {
                PickingMode.FirstInList => places[0],
                PickingMode.ClosestToTown => Least(places, DistanceSquared),
                PickingMode.FurthestFromTown => Least(places, place => -DistanceSquared(place)),
                PickingMode.FurthestEast => Least(places, place => -place.WorldPosition.X),
                _ => places.GetRandom(),
            };

            // Being squared, the distance makes the tolerance of Least apply to squares: 10 and
            // 9.99 give 100 and about 99.8, so the earlier place stays, while 9.9 gives about 98
            // and wins.
            float DistanceSquared(LandmarkSpawner place) => place.WorldPosition2D.DistanceToSquared(world.TownheartMapPosition);
        }

        // Places that differ by less than 1 keep their order.
        static LandmarkSpawner Least(List<LandmarkSpawner> places, Func<LandmarkSpawner, float> key) =>
            places.Aggregate((best, next) => key(best) - key(next) >= 1 ? next : best);

        List<LandmarkSpawner> ReturnFreePlaces() => ReturnFreePlaces(ReturnRegions(), _maximumScoutingState);

        IEnumerable<IWorldRegion> ReturnRegions()
        {
            // The variable's region is taken as it is, without the accepted types, the excluded
            // flags or the check for unscouted landmarks.
            if (_regionMode == RegionMode.LandmarkVariableRegion) return ReturnRegionOfVariable() is { } named ? [named] : [];
            if (_regionMode == RegionMode.RegionTriggers) return RegionTriggers.Regions.Where(IsAccepted);
            // The modes below start from the current region, so without one there are no
            // candidates; the two above don't need it.
            if (!WorldManager.TryReturnCurrentRegion(out var current)) return [];
            IEnumerable<IWorldRegion> candidates = _regionMode switch
            {
                RegionMode.CurrentRegion => [current],
                RegionMode.CurrentRegionNeighbor => current.Neighbors,
                RegionMode.CurrentRegionOrNeighbor => [current, .. current.Neighbors],
                _ => current.WorldTile.Regions,
            };
            return candidates.Where(IsAccepted);
        }

        IWorldRegion? ReturnRegionOfVariable()
        {
            // A variable that is missing, or holds something other than a spawner, gives null
            // without an error, and so no regions.
            if (_owningQuest is not null)
                return _owningQuest.TryGetVariableValue<LandmarkSpawner>(_landmarkVariable, out var landmark)
                    ? landmark.Region
                    : null;
            Log.Error("Unable to use QuestVariables for landmark picking before SetOwningQuest");
            return null;
        }

        /// <summary>
        /// Both must hold: a region of the right type is dropped once it has no unscouted disabled
        /// landmark.
        /// </summary>
        bool IsAccepted(IWorldRegion region) =>
            region.IsOneOf(_acceptedRegions, _regionExcludeFlags) && region.HasUnscoutedDisabledLandmarks();
    }
}
