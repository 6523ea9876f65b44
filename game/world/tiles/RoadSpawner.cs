/*
 * Makes one road piece for each pair of neighbouring joints and shows those within the spawn
 * radius with pooled scenery. A piece keeps its place in the world apart from its place as seen
 * from the town. SetWorldTileOffset moves the first, RepositionRelativeToTownheart derives the
 * second from it, and Spawn reads only the second, so they must run in that order.
 */
namespace WrackleGame;

/// <summary>A drowned road: a chain of straight pieces, of which those near the town are in the scene.</summary>
public sealed class RoadSpawner : ISpawner
{
    public sealed class RoadElement(Vector3 position, Quaternion rotation)
    {
        public Vector3 Position = position, SpawnPosition = position;
        public Quaternion Rotation = rotation, SpawnRotation = rotation;

        /// <summary>Drawn when the piece is first shown, so that it looks the same when it comes back.</summary>
        public int PrefabPoolIndex = -1;
        public DrownedScenery? Instance;
    }

    readonly RoadElement[] _roadElements;

    public RoadSpawner(HandmadeTileGenerator.Road road) : this(road.Name, road.ReturnJoints()) { }

    public RoadSpawner(string name, Vector2[] nodes)
    {
        (Name, Nodes) = (name, nodes);
        // Four joints give three pieces; a single joint or none gives an empty road, which the
        // loops pass over.
        _roadElements = [.. nodes.Zip(nodes.Skip(1), PieceBetween)];
    }

    public string Name { get; }

    /// <summary>In the tile's frame.</summary>
    public Vector2[] Nodes { get; }
    public IReadOnlyList<RoadElement> Elements => _roadElements;
    public ISpawnerType Type => ISpawnerType.Road;
    public Sprite? Icon => null;
    public WorldTile? WorldTile => null;
    public Vector3 WorldPosition => Vector3.Zero;
    public Vector2 WorldPosition2D => Vector2.Zero;
    public Vector2 TilePosition => Vector2.Zero;
    public WorldRegionType RegionType => WorldRegionType.None;
    public ScoutingState ScoutingState => ScoutingState.Scouted;
    public ISpawnerEvent UpdatedEvent { get; } = new();

    public void SetWorldTileOffset(Vector3 offset)
    {
        // The offset is added, not set, so a second call would shift the road again.
        foreach (var piece in _roadElements) piece.Position += offset;
    }

    public void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation)
    {
        var back = Quaternion.Inverse(townheartRotation);
        foreach (var piece in _roadElements)
        {
            // Position itself stays as it is, so each move of the town is worked out afresh and no
            // rounding error builds up.
            piece.SpawnPosition = Vector3.Transform(piece.Position - townheartPosition, back);
            piece.SpawnRotation = piece.Rotation * back;
        }
    }

    public void Spawn(Transform? parent)
    {
        if (GameSettings.ReturnWorldSettings()?.Roads is not { Length: > 0 } templates) return;
        foreach (var piece in _roadElements)
        {
            if (!WorldManager.IsInSpawnRadius(piece.SpawnPosition))
            {
                Release(piece);
                continue;
            }
            if (piece.PrefabPoolIndex < 0) piece.PrefabPoolIndex = templates.GetRandomIndex();
            // A piece that stays in sight keeps its instance; only one without a live instance
            // draws on the pool.
            piece.Instance = piece.Instance.OrNull() ?? PrefabPool.GetInstance(templates[piece.PrefabPoolIndex]);
            piece.Instance.Transform.SetParent(parent);
            piece.Instance.Place(piece.SpawnPosition, piece.SpawnRotation);
        }
    }

    public bool Despawn(bool destroyInstance)
    {
        foreach (var piece in _roadElements) Release(piece);
        return true;
    }

    /// <summary>To the middle of the nearest piece.</summary>
    public float ReturnDistance(Vector3 position) =>
        MathF.Sqrt(_roadElements.Select(piece => piece.Position.DistanceToSquared(position)).Append(float.MaxValue).Min());

    public void Move(Vector3 movement) => throw new NotSupportedException("Roads don't drift");

    public void CountItems(InventoryAuditor auditor) => throw new NotSupportedException("Roads hold no items");

    static RoadElement PieceBetween(Vector2 from, Vector2 to)
    {
        // Joints (0, 0) and (0, 10) give a heading of 90 degrees, so the piece is centred on (0,
        // 5) and turned by -90. Its length isn't fitted to the gap between the joints.
        var heading = MathF.Atan2(to.Y - from.Y, to.X - from.X) * Angles.ToDegrees;
        return new(((from + to) / 2).Vector3TopDown(0), Angles.FromEuler(0, -heading, 0));
    }

    static void Release(RoadElement piece)
    {
        if (piece.Instance.Exists()) PrefabPool.Repool(piece.Instance);
        // Cleared so that a second release can't put the same instance into the pool twice.
        piece.Instance = null;
    }
}
