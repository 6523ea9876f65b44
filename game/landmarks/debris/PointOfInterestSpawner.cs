namespace WrackleGame;

/// <summary>
/// A patch of debris on a tile. Its distance from the town decides whether its pieces are shown and can be taken.
/// </summary>
public sealed partial class PointOfInterestSpawner(PointOfInterestProperties properties) : ISpawner, ISpawnPositionProvider
{
    static readonly PerScene<Stack<Transform>> RootTransforms = new(() => []);

    WrackleSpawnerGroup? _wrackleSpawners, _compositedWrackleSpawners;

    /// <summary>
    /// What it holds, as the last save wrote it: a late world has 80,000 pieces, and counting them all takes as long as a frame.
    /// None while anything can be taken.
    /// </summary>
    (CountedItemPersistentData[] Singles, CountedItemPersistentData[] Bundles)? _counted;

    /// <param name="properties">Its kind.</param>
    /// <param name="position">Within its tile.</param>
    public PointOfInterestSpawner(PointOfInterestProperties properties, Vector3 position) : this(properties) =>
        (WorldPosition, SpawnPosition, TilePosition, HasPosition) = (position, position, position.Vector2TopDown(), true);

    public PointOfInterestProperties Properties => properties;
    public WorldTile? WorldTile { get; set; }
    public ISpawnerState State { get; private set; } = ISpawnerState.DoNotSpawn;
    public ScoutingState ScoutingState { get; private set; }
    public bool HasPosition { get; }
    public Vector2 TilePosition { get; }
    public Vector3 WorldPosition { get; private set; }

    /// <summary>In the scene, which has the town in its middle.</summary>
    public Vector3 SpawnPosition { get; private set; }

    /// <summary>How the world is turned in the scene.</summary>
    public Quaternion SpawnRotation { get; private set; } = Quaternion.Identity;

    /// <summary>Carries its pieces while they are shown.</summary>
    public Transform? RootTransform { get; private set; }

    /// <summary>With the piece whose last item was taken.</summary>
    public ISpawnerEvent OnSalvaged { get; } = new();
    public ISpawnerEvent UpdatedEvent { get; } = new();

    public ISpawnerType Type => ISpawnerType.PointOfInterest;
    public Sprite? Icon => properties.DebugIcon;
    public Sprite? BearingIcon => properties.BearingIcon;
    public Vector2 WorldPosition2D => WorldPosition.Vector2TopDown();
    public WorldRegionType RegionType => WorldRegionType.None;
    public string Name => properties.Title.ToString() is { Length: > 0 } title ? title : properties.Name;

    WrackleSpawnerGroup[] Groups { get; set; } = [];

    /// <summary>Draws its pieces, unless a save has brought them.</summary>
    public void Initialize()
    {
        if (Groups.Length > 0) return;
        using var singles = properties.ReturnItems();
        using var bundles = properties.ReturnCompositedWrackle();
        SetGroups(new(singles), new(bundles));
    }

    public void SetWorldTileOffset(Vector3 offset)
    {
        if (HasPosition) WorldPosition = TilePosition.Vector3TopDown(0) + offset;
        foreach (var group in Groups) group.SetWorldTileOffset(offset);
    }

    public void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation)
    {
        SpawnRotation = Quaternion.Inverse(townheartRotation);
        SpawnPosition = Vector3.Transform(WorldPosition - townheartPosition, SpawnRotation);
        UpdateState();
        foreach (var group in Groups) group.RepositionRelativeToTownheart(townheartPosition, townheartRotation);
    }

    public void Spawn()
    {
        UpdateState();
        foreach (var group in Groups) group.Spawn(this);
    }

    public void Move(Vector3 movement)
    {
        SpawnPosition += movement;
        UpdateState();
        foreach (var group in Groups) group.Move(movement);
    }

    /// <summary>When its tile goes away.</summary>
    public bool Despawn(bool destroyInstance)
    {
        foreach (var group in Groups) group.Despawn(destroyInstance);
        ReleaseRoot();
        return true;
    }

    public void SetScoutingState(ScoutingState state)
    {
        if (state <= ScoutingState)
        {
            Log.Info($"Trying to lower scouting state for for point of interest '{Name}'! This is not supported!");
            return;
        }
        ScoutingState = state;
        UpdatedEvent.Raise(this);
    }

    /// <summary>Before it has its pieces, those of a draw that is then thrown away.</summary>
    public void CountItems(InventoryAuditor auditor)
    {
        foreach (var group in Groups) group.CountItems(auditor);
        if (Groups.Length > 0) return;
        using var singles = properties.ReturnItems();
        using var bundles = properties.ReturnCompositedWrackle();
        auditor.CountItemProperties(singles);
        foreach (var bundle in bundles) auditor.CountItemProperties(bundle.Composition);
    }

    public void CountInteractableItemsInRange(InventoryAuditor auditor, float range)
    {
        if (State == ISpawnerState.Interactable && SpawnPosition.IsInRange(Vector3.Zero, range)) CountItems(auditor);
    }

    public WrackleSpawner? ReturnClosestWrackleSpawner(
        Vector3 position, ref float shortestDistanceSquared, WrackleSpawner? closestSpawner)
    {
        if (State != ISpawnerState.Interactable) return closestSpawner;
        closestSpawner = _wrackleSpawners!.ReturnClosestWrackleSpawner(position, ref shortestDistanceSquared, closestSpawner);
        return _compositedWrackleSpawners!.ReturnClosestWrackleSpawner(position, ref shortestDistanceSquared, closestSpawner);
    }

    public int ReturnSpawnerCount() => Groups.Sum(static group => group.Spawners.Count);

    /// <summary>Some of it floats here, alone or in a bundle.</summary>
    public bool Holds(ItemProperties item) => item.WrackleProperties is { } look && GetAllWrackleProperties().Exists(kind =>
        kind == look || (kind is CompositedWrackleProperties bundle && bundle.Contains(look)));

    /// <summary>The look of each piece that is left, the single ones first.</summary>
    public List<WrackleProperties> GetAllWrackleProperties() =>
        [.. Enumerable.Reverse(Groups).SelectMany(static group => group.GetAllWrackleProperties())];

    /// <summary>A new place for a piece, from the patch's middle.</summary>
    public Vector3 ReturnLocalSpawnPosition() =>
        WrackleGame.RandomPosition(Vector3.Zero, properties.Radius, properties.UseGaussianDistribution, properties.ClearRadius);

    public Vector3 ReturnSpawnPosition() => TilePosition.Vector3TopDown(0) + ReturnLocalSpawnPosition();

    public Vector3 ReturnInitialSpawnPosition(bool outsideConstructionRadius) => ReturnSpawnPosition();

    void SetGroups(WrackleSpawnerGroup singles, WrackleSpawnerGroup bundles)
    {
        (_wrackleSpawners, _compositedWrackleSpawners, Groups) = (singles, bundles, [bundles, singles]);
        foreach (var group in Groups) group.OnSalvaged.Add(OnSalvaged.Raise);
    }

    void UpdateState()
    {
        if (!WorldManager.IsInSpawnRadius(SpawnPosition))
        {
            ReleaseRoot();
            State = ISpawnerState.DoNotSpawn;
            return;
        }
        if (!RootTransform.Exists()) RootTransform = AcquireRoot();
        RootTransform.Position = SpawnPosition;
        State = WorldManager.IsInteractable(SpawnPosition) ? ISpawnerState.Interactable : ISpawnerState.NonInteractable;
        if (State == ISpawnerState.Interactable) _counted = null;
    }

    Transform AcquireRoot()
    {
        while (RootTransforms.Value.TryPop(out var root))
        {
            if (!root.Exists()) continue;
            root.SceneObject.Name = properties.Name;
            root.SceneObject.SetActive(true);
            return root;
        }
        return new SceneObject(properties.Name, GameManager.WorldManager?.WrackleParent).Transform;
    }

    void ReleaseRoot()
    {
        if (!RootTransform.Exists()) return;
        RootTransform.SceneObject.SetActive(false);
        RootTransforms.Value.Push(RootTransform);
        RootTransform = null;
    }
}
