namespace WrackleGame;

/// <summary>Picks any free place on a tile of a certain kind, which is added to the world if need be.</summary>
public static class WorldTileLandmarkPicker
{
    public sealed class WorldTilePickerSettings : FreePlacePickerSettings
    {
        [Authored] WorldTileProviderBase _tileProvider = null!;
        /// <summary>Without it a new tile is added every time.</summary>
        [Authored] bool _tryExistingTile;
        /// <summary>Empty accepts all.</summary>
        [Authored] WorldRegionType[] _acceptedRegions = [];
        [Authored] ScoutingState _maximumScoutingState;

        protected override LandmarkSpawner? Pick(World world)
        {
            if (_tryExistingTile && ReturnFreePlaces(world.Tiles).TryGetRandom(out var existing)) return existing;
            if (_tileProvider.GetNextWorldTile(world) is { } tile)
            {
                world.AddNextTile(tile, synchronous: true);
                if (ReturnFreePlaces([tile]).TryGetRandom(out var added)) return added;
            }
            else Log.Error($"WorldTileLandmarkPicker could not GetNextWorldTile from TileProvider {_tileProvider}");
            Log.Error("WorldTileLandmarkPicker was unable to spawn landmark!");
            return null;
        }

        List<LandmarkSpawner> ReturnFreePlaces(IEnumerable<WorldTile> tiles) => ReturnFreePlaces(
            tiles.Where(_tileProvider.Contains).SelectMany(tile => tile.Regions)
                .Where(region => _acceptedRegions.Length == 0 || _acceptedRegions.Contains(region.Type)),
            _maximumScoutingState);
    }
}
