/*
 * Wraps a world region while its tile is being generated and keeps the nodes placed in it, so that
 * passes can test distances against nearby nodes. Geometry, type and pollution come from the world
 * region, while the start and its area are asked of the generator. PopulateNeighbors has to run
 * once the regions exist: the links it makes feed both the lookout query and the distance test.
 */
namespace WrackleGame;

/// <summary>A region while its tile is generated: it knows the nodes that were placed in it.</summary>
public sealed class TileGeneratorRegion(TileGenerator generator, IWorldRegion worldRegion) : IRegion
{
    readonly float _surface = worldRegion.ReturnSurface();
    readonly List<TileGeneratorRegion> _neighbors = [];

    public TileGenerator Generator => generator;
    public IWorldRegion WorldRegion => worldRegion;
    public List<TileGeneratorNode> Nodes { get; } = [];

    /// <summary>Those of its nodes that were landmarks when they were added.</summary>
    public List<TileGeneratorNode> Landmarks { get; } = [];
    public WorldRegionType Type => worldRegion.Type;
    public PollutionLevels PollutionLevel => worldRegion.PollutionLevel;
    public Rect Bounds => worldRegion.Bounds;

    /// <summary>A new game's town lies here.</summary>
    public bool HoldsStart => generator.IsStartingTile && ReturnContainsPosition(generator.StartPosition);

    public IEnumerable<TileGeneratorNode> NeighborScoutingLandmarkNodes => _neighbors.SelectMany(other => other.Landmarks)
        .Where(node => node.Spawner is LandmarkSpawner landmark && landmark.IsScoutingLandmark());

    public void AddNode(TileGeneratorNode node)
    {
        Nodes.Add(node);
        // Judged once, here: a node needs its spawner before it is added, and one whose spawner
        // changes later stays in or out of Landmarks.
        if (node.Spawner is { Type: ISpawnerType.Landmark }) Landmarks.Add(node);
    }

    public void PopulateNeighbors(IEnumerable<TileGeneratorRegion> regions)
    {
        // Cleared first, so that a second call rebuilds the links instead of doubling them.
        _neighbors.Clear();
        _neighbors.AddRangeWhere(regions, other => worldRegion.Neighbors.Contains(other.WorldRegion));
    }

    public bool IsRegion(IRegion region) => region == worldRegion || worldRegion.IsGeneratedFromDataRegion(region);

    /// <summary>Where it knows its neighbours, only their nodes and its own count.</summary>
    public bool ReturnIsValidPosition(Vector2 position, float minimumNodeDistance)
    {
        // Only a VoronoiWorldRegion is tested for containment, so callers that need it for other
        // kinds must ask ReturnContainsPosition themselves.
        if (worldRegion is VoronoiWorldRegion && !ReturnContainsPosition(position)) return false;
        if (_neighbors.Count == 0) return generator.ReturnIsValidPosition(position, minimumNodeDistance);
        return !generator.ReturnPositionIsInStartingArea(position)
            && !_neighbors.Append(this)
                .Any(near => TileGeneratorPass.HasSampleInRange(near.Nodes, position, minimumNodeDistance));
    }

    public float ReturnSurface() => _surface;

    public float ReturnOverlap(Polygon2DBase polygon) => worldRegion.ReturnOverlap(polygon);

    public bool ReturnContainsPosition(Vector2 position) => worldRegion.ReturnContainsPosition(position);

    public Vector2 ReturnPositionInRegion() => Bounds.Center;
}
