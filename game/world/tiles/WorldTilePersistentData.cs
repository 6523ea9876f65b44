/*
 * Copies what can't be generated again from a tile into a save, and builds the tile anew from it.
 * The constructor takes the snapshot; Restore picks the generator by its stored index, lets the
 * tile rebuild its regions and roads, and then lays the saved spawners, region flags and fog over
 * them. The two methods for references only pass the call on to the landmark records.
 */
namespace WrackleGame;

/// <summary>A tile in a save. Its regions and roads aren't stored: the same definition always makes the same ones.</summary>
[Serializable]
public sealed class WorldTilePersistentData : PersistentReference<WorldTile>
{
    readonly int _index;
    readonly int _tileGeneratorPrefabIndex = -1, _subTileGeneratorPrefabIndex = -1;
    readonly LandmarkSpawnerPersistentData[] _landmarkSpawners;
    readonly PointOfInterestSpawner.PersistentData[] _pointOfInterestSpawners;
    readonly WorldRegionFlags[] _regionFlags;
    readonly WorldMapFogOfWar.PersistentData? _fogOfWarPersistentData;
    readonly float _scale;
    readonly int _propertiesIndex;
    readonly int _salvagedItemCount;

    public WorldTilePersistentData(WorldTile tile) : base(tile)
    {
        (_index, _scale, _salvagedItemCount) = (tile.Index, tile.Scale, tile.SalvagedItemCount);
        // A tile with properties is found again through them alone. The generator indices are
        // stored only for one without, and otherwise stay -1.
        _propertiesIndex = tile.Properties.GetPersistentIndex();
        if (tile.Properties is null)
        {
            _tileGeneratorPrefabIndex = tile.TileGeneratorPrefab.GetPersistentIndex();
            _subTileGeneratorPrefabIndex = tile.SubTileGeneratorPrefab.GetPersistentIndex();
        }

        // Until the map has built this tile, the fog that it was loaded with still holds.
        _fogOfWarPersistentData = WorldMapManager.ReturnFogOfWarPersistentData(tile) ?? tile.FogOfWarPersistentData;
        _landmarkSpawners = [.. tile.Landmarks.Select(landmark => new LandmarkSpawnerPersistentData(landmark))];
        _pointOfInterestSpawners = [.. tile.PointsOfInterest.Select(patch => new PointOfInterestSpawner.PersistentData(patch))];
        // Flags carry no region id, so they match by position in the list alone.
        _regionFlags = [.. tile.Regions.Select(region => region.Flags)];
    }

    public void PopulateReferences()
    {
        foreach (var landmark in _landmarkSpawners) landmark.PopulateReferences();
    }

    public WorldTile Restore(World world)
    {
        var tile = Instance = RestoreInstance();
        base.Restore();
        // This makes the regions, so it must come before their flags are restored. The saved scale
        // is set after it, so the save has the last word.
        tile.Restore(_index);
        (tile.SalvagedItemCount, tile.Scale) = (_salvagedItemCount, _scale);
        foreach (var landmark in _landmarkSpawners) landmark.Restore(tile);
        foreach (var record in _pointOfInterestSpawners)
            if (record.TryRestore(out var patch)) tile.AddPointOfInterestSpawner(patch, initialize: false);

        // With a different count the flags could land on the wrong regions, so none are applied;
        // the tile still loads, with its regions as they were generated.
        if (_regionFlags.Length == tile.Regions.Count)
            foreach (var (region, flags) in tile.Regions.Zip(_regionFlags)) region.Restore(flags);
        else Log.Error("Unable to restore region flags, there is a region count mismatch!", tile);
        tile.RestoreFogOfWar(_fogOfWarPersistentData);
        return tile;
    }

    public void RestoreReferences()
    {
        foreach (var landmark in _landmarkSpawners) landmark.RestoreReferences();
    }

    /// <summary>
    /// A negative sub-generator index stands for a tile that had none, while an unknown generator
    /// or properties index throws in Definition.
    /// </summary>
    WorldTile RestoreInstance() =>
        _propertiesIndex >= 0
            ? new(Definition<TileProperties>(_propertiesIndex))
            : new(Definition<TileGenerator>(_tileGeneratorPrefabIndex),
                _subTileGeneratorPrefabIndex < 0 ? null : Definition<TileGeneratorBase>(_subTileGeneratorPrefabIndex));

    /// <summary>Leaving a tile out would shift the rest of the world under the town, so the whole load fails.</summary>
    T Definition<T>(int index) where T : PersistentProperties =>
        PersistenceManager.TryReturnPropertiesReference(index, out T? definition)
            ? definition
            : throw new PersistenceException($"Tile {_index} of the saved world is of a kind that this game doesn't have");
}
