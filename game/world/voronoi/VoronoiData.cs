/*
 * Turns authored anchors, roads and places into a tile. GenerateSites draws points from the tile's
 * own seed, a worker thread makes their Voronoi diagram, and each cell goes to the region with the
 * nearest anchor; then the regions and roads are handed to the world tile. Generate adds landmarks
 * and points of interest after that, while Restore stops at regions and roads. The world map mesh
 * is built on demand from the cells the regions hold, so one of these two has to give them their
 * cells first.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The layout of a tile: regions over a Voronoi diagram, with roads and landmark places. It has a seed of its own and comes out
/// the same every time; saves rest on that.
/// </summary>
public sealed class VoronoiData : TileGeneratorBase, IChecked
{
    public enum GenerationMethod { Random = 0, PoissonDisk = 1 }

    /// <summary>
    /// Seed, method, bounds and sampler settings together decide the sites, so changing any of them
    /// gives a saved tile other cells.
    /// </summary>
    [Authored] int _seed;
    [Authored] GenerationMethod _generationMethod;
    [Authored] int _randomSiteCount;
    [Authored] int _randomSiteEdgePadding = 250;
    [Authored] PoissonDiskSamplerWithBounds _poissonDiskSiteGenerator = new();
    [Authored] Rect _voronoiBounds = new(-4000, -4000, 8000, 8000);
    [Authored] List<VoronoiRegion> _regions = [];
    [Authored] HandmadeTileGenerator.Townheart? _townheart;
    [Authored] List<HandmadeTileGenerator.Landmark> _landmarks = [];
    [Authored] List<HandmadeTileGenerator.PointOfInterest> _pointsOfInterest = [];
    [Authored] List<HandmadeTileGenerator.Road> _roads = [];
    [Authored] bool _isEndTile;

    /// <summary>
    /// Built on the first request that finds cells, then kept.
    /// </summary>
    Mesh? _cachedMesh;

    public override Rect MinimumBounds => _voronoiBounds;
    public override bool IsEndTile => _isEndTile;
    public IReadOnlyList<VoronoiRegion> Regions => _regions;

    public IEnumerable<string> FindFaults()
    {
        // NearestRegion takes the minimum over a region's anchors, and Min throws when there are
        // none.
        if (_regions.Exists(region => region.Anchors.Count == 0)) yield return "a region needs at least one anchor";
        if (_roads.Exists(road => road.Nodes.Length == 0)) yield return "a road needs nodes";
    }

    public override IEnumerator Generate(IWorldTile worldTile)
    {
        yield return GenerateRegionsAndRoads(worldTile);
        foreach (var landmark in _landmarks)
        {
            var spawner = landmark.InstantiateLandmarkSpawner();
            spawner.RaiseScoutingState(landmark.ScoutingState);
            worldTile.AddLandmarkSpawner(spawner);
        }
        yield return null;
        foreach (var patch in _pointsOfInterest)
            worldTile.AddPointOfInterestSpawner(new(patch.PointOfInterestProperties, patch.Position));
    }

    public override void Restore(IWorldTile worldTile) => CoroutineRunner.RunCoroutine(GenerateRegionsAndRoads(worldTile));

    public override bool TryReturnTownheartStartPosition(out Vector3 position)
    {
        position = _townheart?.GetPosition() ?? Vector3.Zero;
        return _townheart is not null;
    }

    /// <summary>
    /// A missing mesh is not cached: a call that comes before the cells returns false, and the next
    /// one tries again.
    /// </summary>
    public override bool TryReturnWorldMapRegionMeshAndBounds([NotNullWhen(true)] out Mesh? mesh, out Rect bounds)
    {
        (mesh, bounds) = (_cachedMesh ??= GenerateMesh(), _voronoiBounds);
        return mesh is not null;
    }

    public override bool HasRegionOfType(params WorldRegionType[] regionTypes) =>
        _regions.Exists(region => regionTypes.Contains(region.Type));

    /// <summary>From its own seed; the game's dice are left as they were.</summary>
    public List<Vector2> GenerateSites()
    {
        // The sampler draws from the shared dice, so seed and state are put back in the finally
        // block, even when sampling throws. State is assigned last, so whatever setting the seed
        // does to it is overwritten.
        var (seed, state) = (Dice.Shared.Seed, Dice.Shared.State);
        Dice.Shared.Seed = _seed;
        try
        {
            // The sampler hands out its own list, which its next run clears, so the result is a
            // copy.
            if (_generationMethod == GenerationMethod.PoissonDisk)
                return [.. _poissonDiskSiteGenerator.GenerateSamples(_voronoiBounds)];
            var area = _voronoiBounds.Grow(-_randomSiteEdgePadding);
            // Enumerable.Range throws on a negative count, so that is taken as zero.
            return [.. Enumerable.Range(0, Math.Max(_randomSiteCount, 0)).Select(_ => area.RandomPosition())];
        }
        finally { (Dice.Shared.Seed, Dice.Shared.State) = (seed, state); }
    }

    public bool IntersectsWithRoad(Polygon2DBase polygon, float width)
    {
        var stretch = new Rectangle();
        // Pairs each node with the next: nodes a, b and c give the stretches a to b and b to c,
        // and a single node gives none.
        foreach (var (from, to) in _roads.SelectMany(road => road.Nodes.Zip(road.Nodes.Skip(1))))
        {
            stretch.Set(from, to - from, width);
            if (polygon.IsOverlapping(stretch)) return true;
        }
        return false;
    }

    IEnumerator GenerateRegionsAndRoads(IWorldTile tile)
    {
        // The dice are used up here, before the task is queued; the worker only gets the finished
        // list.
        var sites = GenerateSites();
        Log.Info($"Wrackle: Voronoi {Name}, seed {_seed}, sites {sites.Count}");
        var task = new VoronoiTask(sites, _voronoiBounds);
        ThreadPoolManager.QueueTask(task);
        yield return new WaitForThreadpoolManagerTask(task);
        // A failure on the worker surfaces here, as ReturnDiagram throws with it as the inner
        // exception.
        var cellsByRegion = task.ReturnDiagram().Sites.ToLookup(NearestRegion);
        Log.Info("Wrackle: Voronoi geometry ready for " + Name);

        var regions = new List<VoronoiWorldRegion>();
        foreach (var region in _regions)
        {
            // The lookup gives an empty sequence for a region that won no cell, so such a region
            // ends up without sites.
            region.SetSites(cellsByRegion[region]);
            regions.Add(new(region, _voronoiBounds));
            yield return null;
        }
        // Neighbours wait until all regions are made, because each one is given the whole list.
        foreach (var region in regions) region.PopulateNeighbors(regions);
        foreach (var region in regions) tile.AddRegion(region);
        tile.PopulateRegionNeighbors();
        foreach (var road in _roads) tile.AddRoadSpawner(new(road));
    }

    /// <summary>
    /// Squared distances keep the order: anchors 3 and 5 away compare as 9 and 25. On a tie MinBy
    /// keeps the region that comes first in the list; with no regions it returns null.
    /// </summary>
    VoronoiRegion? NearestRegion(VoronoiSite site) =>
        _regions.MinBy(region => region.Anchors.Min(anchor => anchor.DistanceToSquared(site.Position)));

    /// <summary>
    /// Flat, in the tile's frame, each region in the colour of its kind. None before the regions have their cells.
    /// </summary>
    Mesh? GenerateMesh()
    {
        List<MeshVertex> vertices = [];
        List<uint> triangles = [];
        foreach (var region in _regions)
        {
            var kind = WorldManager.ReturnRegionProperties(region.Type);
            // The lowest byte of the packed colour is read as red: 0xFFCC8844 gives red 0x44,
            // green 0x88 and blue 0xCC.
            var color = (kind?.MapColor ?? Color.White).Pack();
            var look = new MeshVertex { Normal = Vector3.UnitY, Openness = kind is { IsMurky: true } ? default : byte.MaxValue };
            (look.Red, look.Green, look.Blue) = ((byte)color, (byte)(color >> 8), (byte)(color >> 16));
            // Each cell adds its centre, its corners and a triangle per corner to the shared
            // lists: six corners make seven vertices and six triangles.
            foreach (var site in region.Sites) site.GenerateMeshTriangles(vertices, triangles, look);
        }
        return vertices.Count == 0 ? null : new([.. vertices], [.. triangles]);
    }
}
