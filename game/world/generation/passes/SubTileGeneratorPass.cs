/*
 * Runs a nested generator and acts as the tile it writes to, passing regions, roads and landmarks
 * on to the outer generator. Patches are refused with a logged error. Without a nested generator,
 * Run adds nothing and TryReturnBounds answers false.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Lets another generator lay out the regions, roads and landmarks, around which the later passes work.</summary>
public sealed class SubTileGeneratorPass : TileGeneratorPass, IWorldTile
{
    /// <summary>For tiles that don't bring their own.</summary>
    [Authored] TileGeneratorBase? _subTileGenerator;

    TileGenerator _generator = null!;

    public TileGeneratorBase? TileGenerator => _subTileGenerator;

    /// <summary>
    /// A null leaves the present generator in place, so this can't be used to remove one.
    /// </summary>
    public void OverrideSubTileGenerator(TileGeneratorBase? subTileGenerator) =>
        _subTileGenerator = subTileGenerator ?? _subTileGenerator;

    public override IEnumerator Run(TileGenerator generator, IRegion? dataRegion = null)
    {
        // Set before generation starts, since the nested generator calls the Add methods during it
        // and they write through this field.
        _generator = generator;
        if (_subTileGenerator is not null) yield return _subTileGenerator.Generate(this);
    }

    public override void Restore(IWorldTile worldTile) => _subTileGenerator?.Restore(worldTile);

    public override bool TryReturnBounds(out Rect bounds)
    {
        bounds = _subTileGenerator?.MinimumBounds ?? default;
        return _subTileGenerator is not null;
    }

    public void AddRegion(IWorldRegion worldRegion) => _generator.AddRegion(worldRegion);

    public void AddRoadSpawner(RoadSpawner roadSpawner) => _generator.Roads.Add(roadSpawner);

    public void AddLandmarkSpawner(LandmarkSpawner landmarkSpawner)
    {
        var node = new TileGeneratorNode(landmarkSpawner.TilePosition);
        // The spawner goes in first, because a region sorts a node into its landmarks at the
        // moment of adding.
        node.SetSpawner(landmarkSpawner);
        _generator.AddNode(node, addToRegion: true);
    }

    public void AddPointOfInterestSpawner(PointOfInterestSpawner pointOfInterestSpawner) =>
        Log.Error($"'{pointOfInterestSpawner.Properties}' is dropped: patches come from passes, not from '{_subTileGenerator}'");

    public void PopulateRegionNeighbors() => _generator.PopulateRegionNeighbors();
}
