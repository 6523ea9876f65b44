using System.Collections;

namespace WrackleGame;

/// <summary>A tile on which everything lies where it was authored. Its records serve the Voronoi layouts too.</summary>
public sealed class HandmadeTileGenerator : TileGeneratorBase
{
    /// <summary>Where the town starts.</summary>
    public sealed class Townheart
    {
        [Authored] public Vector3 Position;
        [Authored] public float SpawnRadius;

        public Vector3 GetPosition() => Position + (Dice.Shared.InDisc() * SpawnRadius).Vector3TopDown(0);
    }

    /// <summary>A landmark or a collection to draw one from; without either, a free place for the story.</summary>
    public sealed class Landmark
    {
        [Authored] public Vector2 Position;
        [Authored] LandmarkBehaviour? _landmark;
        [Authored] LandmarkBehaviourCollection? _collection;

        /// <summary>Degrees about the up axis.</summary>
        [Authored] public float Turn;
        [Authored] public ScoutingState ScoutingState;

        public ILandmarkBehaviourProvider? LandmarkBehaviourProvider => _landmark as ILandmarkBehaviourProvider ?? _collection;

        public bool IsInteractable() => LandmarkBehaviourProvider?.ReturnIsInteractable() ?? true;

        public LandmarkSpawner InstantiateLandmarkSpawner() =>
            new(provider: LandmarkBehaviourProvider, Position.Vector3TopDown(0), Angles.FromEuler(0, Turn, 0));
    }

    public sealed class PointOfInterest
    {
        [Authored] public PointOfInterestProperties PointOfInterestProperties = null!;
        [Authored] public Vector3 Position;
    }

    public sealed class Road
    {
        [Authored] public string Name = "";
        [Authored] public Vector2[] Nodes = [];

        /// <summary>When it is given, the stretch between two nodes is cut into pieces no longer than this.</summary>
        [Authored] public float PieceLength;

        public Vector2[] ReturnJoints() =>
            PieceLength > 0 ? [.. Nodes.Take(1), .. Nodes.Zip(Nodes.Skip(1), JointsAfter).SelectMany(joints => joints)] : Nodes;

        IEnumerable<Vector2> JointsAfter(Vector2 from, Vector2 to)
        {
            var pieces = (int)MathF.Ceiling(Vector2.Distance(from, to) / PieceLength);
            return Enumerable.Range(1, pieces).Select(piece => Vector2.Lerp(from, to, (float)piece / pieces));
        }
    }

    public sealed class Region
    {
        [Authored] public WorldRegionType Type;
        [Authored] public List<Vector2> Polygon = [];
    }

    [Authored] Townheart _townheart = new();
    [Authored] List<Landmark> _landmarks = [];
    [Authored] List<PointOfInterest> _pointsOfInterest = [];
    [Authored] List<Road> _roads = [];
    [Authored] List<Region> _regions = [];
    [Authored] Vector2 _minimumSize = new(10240);
    [Authored] float _scale = 1;

    /// <summary>Only the south-western quarter: the tile's bounds grow with what lies on it.</summary>
    public override Rect MinimumBounds => new(-_minimumSize / 2, _minimumSize / 2);
    public override float Scale => Math.Max(_scale, 1);

    public override IEnumerator Generate(IWorldTile worldTile)
    {
        GenerateRegionsAndRoads(worldTile);
        foreach (var landmark in _landmarks) worldTile.AddLandmarkSpawner(landmark.InstantiateLandmarkSpawner());
        foreach (var patch in _pointsOfInterest)
            worldTile.AddPointOfInterestSpawner(new(patch.PointOfInterestProperties, patch.Position * Scale));
        yield break;
    }

    public override void Restore(IWorldTile worldTile) => GenerateRegionsAndRoads(worldTile);

    public override bool TryReturnTownheartStartPosition(out Vector3 position)
    {
        position = _townheart.Position;
        return true;
    }

    void GenerateRegionsAndRoads(IWorldTile worldTile)
    {
        foreach (var region in _regions.Where(region => region.Polygon.Count >= 3))
            worldTile.AddRegion(new HandMadeWorldRegion(region));
        foreach (var road in _roads.Where(road => road.Nodes.Length >= 2)) worldTile.AddRoadSpawner(new(road));
    }
}
