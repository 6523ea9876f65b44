/*
 * Makes the content of a tile in two stages: the passes fill the shared lists of nodes,
 * connections, regions and roads, then Generate hands regions, spawners and roads to the tile.
 * Initialize must come first, since it empties those lists and makes the copies of the authored
 * passes that RunPasses and Restore work through. The town's start, the scale and the map mesh
 * come from the generator inside the first sub-tile pass, with fallbacks when there is none.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Runs its passes, which build a graph of places, and hands what they put there to the tile.</summary>
public sealed class TileGenerator : TileGeneratorBase
{
    /// <summary>A patch makes all its pieces when the tile takes it, which for a whole tile is too much for one frame.</summary>
    const int NodesPerFrame = 64;

    [Authored] TileGeneratorPass[] _passes = [];

    /// <summary>On the start tile nothing is placed so near to the town.</summary>
    [Authored] float _startAreaRadius;

    TileGeneratorBase? _subTileGeneratorOverride;

    public bool IsStartingTile { get; private set; }
    public List<TileGeneratorPass> Passes { get; } = [];
    public List<TileGeneratorNode> Nodes { get; } = [];
    public List<TileGeneratorConnection> Connections { get; } = [];
    public List<TileGeneratorRegion> Regions { get; } = [];
    public List<RoadSpawner> Roads { get; } = [];

    public override float Scale => SubGenerator?.Scale ?? 1;

    /// <summary>Always holds the origin.</summary>
    public override Rect MinimumBounds => ActivePasses.Aggregate(default(Rect),
        (bounds, pass) => pass.TryReturnBounds(out var more) ? bounds.Include(more) : bounds);

    /// <summary>
    /// Before Initialize the authored passes answer for bounds, scale and start position;
    /// afterwards the copies do, with any override in them.
    /// </summary>
    IReadOnlyList<TileGeneratorPass> ActivePasses => Passes.Count > 0 ? Passes : _passes;

    TileGeneratorBase? SubGenerator => ActivePasses.OfType<SubTileGeneratorPass>().FirstOrDefault()?.TileGenerator;

    /// <summary>Takes effect when it is next initialised.</summary>
    public void OverrideSubTileGenerator(TileGeneratorBase? subTileGenerator) => _subTileGeneratorOverride = subTileGenerator;

    public override void Initialize(bool isStartingTile)
    {
        IsStartingTile = isStartingTile;
        Nodes.Clear();
        Connections.Clear();
        Regions.Clear();
        Roads.Clear();
        Passes.Clear();
        Passes.AddRange(_passes.Select(pass => pass.Copy()));
        foreach (var pass in Passes.OfType<SubTileGeneratorPass>())
        {
            // The layout inside a pass is copied as well, unless an override takes its place; the
            // override is used as it is, without a copy. It must be in place before the next line
            // initialises it.
            pass.OverrideSubTileGenerator(_subTileGeneratorOverride ?? pass.TileGenerator?.Copy());
            pass.TileGenerator?.Initialize(isStartingTile);
        }
    }

    public override IEnumerator Generate(IWorldTile worldTile)
    {
        yield return RunPasses();
        foreach (var region in Regions) worldTile.AddRegion(region.WorldRegion);
        foreach (var (index, node) in Nodes.Index())
        {
            if (node.Spawner is PointOfInterestSpawner patch) worldTile.AddPointOfInterestSpawner(patch);
            else if (node.Spawner is LandmarkSpawner landmark) worldTile.AddLandmarkSpawner(landmark);
            // Counts every node, also those without a spawner: with 130 nodes it pauses after the
            // 64th and the 128th.
            if ((index + 1) % NodesPerFrame == 0) yield return null;
        }
        foreach (var road in Roads) worldTile.AddRoadSpawner(road);
    }

    /// <param name="dataRegion">Passes that work region by region then keep to the one made from it.</param>
    public IEnumerator RunPasses(IRegion? dataRegion = null)
    {
        // Set before the first pass, because ReturnPositionIsInStartingArea measures from it.
        // Without a known start it is the origin.
        StartPosition = TryReturnTownheartStartPosition(out var start) ? start.Vector2TopDown() : Vector2.Zero;
        foreach (var pass in Passes)
        {
            if (IsStartingTile) Log.Info("Wrackle: Starting tile pass " + pass.Name);
            yield return pass.Run(this, dataRegion);
            if (IsStartingTile) Log.Info("Wrackle: Finished tile pass " + pass.Name);
        }
    }

    /// <summary>
    /// Hands over no nodes, regions or roads from the lists; each pass puts back what it can by
    /// itself. With Passes still empty, before Initialize, it does nothing.
    /// </summary>
    public override void Restore(IWorldTile worldTile)
    {
        foreach (var pass in Passes) pass.Restore(worldTile);
    }

    public override bool TryReturnTownheartStartPosition(out Vector3 position)
    {
        // Gives the out value for the case without a layout, where the call below is skipped.
        position = Vector3.Zero;
        return SubGenerator is { } layout && layout.TryReturnTownheartStartPosition(out position);
    }

    public override bool TryReturnWorldMapRegionMeshAndBounds([NotNullWhen(true)] out Mesh? mesh, out Rect bounds) =>
        SubGenerator is { } layout
            ? layout.TryReturnWorldMapRegionMeshAndBounds(out mesh, out bounds)
            : base.TryReturnWorldMapRegionMeshAndBounds(out mesh, out bounds);

    public void AddRegion(IWorldRegion worldRegion) => Regions.Add(new(this, worldRegion));

    public void AddNode(TileGeneratorNode node, bool addToRegion = false)
    {
        Nodes.Add(node);
        // The first region that contains the position takes the node. If none does, the node is
        // still in Nodes but belongs to no region, so regions must be added before the nodes that
        // ask for one.
        if (addToRegion) Regions.Find(region => region.ReturnContainsPosition(node.Position))?.AddNode(node);
    }

    public bool TryPopulateDebugNodeDataProvider(List<IDebugMapDataProvider> providers)
    {
        // The caller's list is emptied first, so false means that it is left empty.
        providers.Clear();
        providers.AddRange(Nodes);
        providers.AddRange(Connections);
        return providers.Count > 0;
    }

    /// <summary>
    /// Each region is given the whole list to find its neighbours in, so a region added later is
    /// missing until this is called again.
    /// </summary>
    public void PopulateRegionNeighbors()
    {
        foreach (var region in Regions) region.PopulateNeighbors(Regions);
    }

    /// <summary>All of them, or only the one that was made from an authored region.</summary>
    public IEnumerable<TileGeneratorRegion> ReturnRegions(IRegion? dataRegion) =>
        dataRegion is null ? Regions : Regions.Where(region => region.IsRegion(dataRegion));

    /// <summary>
    /// Checked against the nodes added so far, so the order in which places are tried decides which
    /// of two close ones stays.
    /// </summary>
    public bool ReturnIsValidPosition(Vector2 position, float minimumNodeDistance) =>
        !ReturnPositionIsInStartingArea(position) && !TileGeneratorPass.HasSampleInRange(Nodes, position, minimumNodeDistance);

    /// <summary>
    /// On later tiles this is false everywhere, and the start radius plays no part.
    /// </summary>
    public bool ReturnPositionIsInStartingArea(Vector2 position) =>
        IsStartingTile && position.IsInRange(StartPosition, _startAreaRadius);
}
