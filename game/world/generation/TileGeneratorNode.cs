namespace WrackleGame;

/// <summary>A place on a tile that is being generated, and what will be there.</summary>
public sealed class TileGeneratorNode : IDebugMapDataProvider
{
    public TileGeneratorNode(Vector2 position, TileGeneratorNode? parent = null, bool isLeaf = false)
    {
        (Position, Parent, IsLeaf) = (position, parent, isLeaf && parent is not null);
        if (IsLeaf) parent!.LeafCount++;
    }

    public Vector2 Position { get; }
    public Vector3 WorldPosition => Position.Vector3TopDown(0);

    /// <summary>The node that it was grown from. Nothing grows from a leaf.</summary>
    public TileGeneratorNode? Parent { get; }
    public bool IsLeaf { get; }
    public int LeafCount { get; private set; }
    public ISpawner? Spawner { get; private set; }

    /// <summary>No later pass gives it another spawner.</summary>
    public bool Locked { get; private set; }
    public List<TileGeneratorNode> Neighbors => field ??= [];

    public Sprite? Icon => Spawner?.Icon;
    public string Label => FormattableString.Invariant($"({Position.X:F2}, {Position.Y:F2})");

    DebugMapDataProviderType IDebugMapDataProvider.Type => DebugMapDataProviderType.Node;

    public SceneObject ReturnDebugVisual(DebugMap debugMap) => debugMap.NodePrefab.Instantiate(debugMap.Ocean).Initialize(this);

    /// <summary>A finished place with a patch of debris.</summary>
    public static TileGeneratorNode WithPatch(Vector2 position, PointOfInterestProperties patch)
    {
        var node = new TileGeneratorNode(position);
        node.SetSpawner(new PointOfInterestSpawner(patch, node.WorldPosition));
        return node;
    }

    public void SetSpawner(ISpawner spawner, bool setLocked = true) => (Spawner, Locked) = (spawner, setLocked);

    /// <summary>When a pass drops it again.</summary>
    public void Dispose()
    {
        if (IsLeaf) Parent!.LeafCount--;
    }

    /// <summary>Links it both ways with the nearest other one.</summary>
    public void AddClosestNeightbor(IEnumerable<TileGeneratorNode> nodes)
    {
        var closest = nodes.Where(node => node != this).MinBy(node => node.Position.DistanceToSquared(Position))
            ?? throw new NotSupportedException("There is no other node to link with");
        Neighbors.AddUnique(closest);
        closest.Neighbors.AddUnique(this);
    }
}

/// <summary>A way between two nodes. Its tier counts the ways between it and the tile's middle.</summary>
public sealed class TileGeneratorConnection(TileGeneratorNode from, TileGeneratorNode to, int tier) : IDebugMapDataProvider
{
    const float CorridorWidth = 500;

    public TileGeneratorNode From => from;
    public TileGeneratorNode To => to;
    public int Tier => tier;
    public Vector2 Vector => to.Position - from.Position;
    public Vector2 Direction => Vector.Direction();
    public float Distance => Vector.Length();
    public Polygon Polygon => field ??= Polygon.ReturnFromLine(from.Position, to.Position, CorridorWidth);

    /// <summary>Its middle.</summary>
    public Vector2 Position => from.Position + Vector / 2;

    DebugMapDataProviderType IDebugMapDataProvider.Type => DebugMapDataProviderType.Connection;

    public SceneObject ReturnDebugVisual(DebugMap debugMap) =>
        debugMap.ConnectionPrefab.Instantiate(debugMap.Ocean).Initialize(this);

    public bool Joins(TileGeneratorNode a, TileGeneratorNode b) => (from, to) == (a, b) || (from, to) == (b, a);
}
