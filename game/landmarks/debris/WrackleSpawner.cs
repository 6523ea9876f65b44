namespace WrackleGame;

/// <summary>
/// One piece of debris for as long as it exists: its look, its items, its place. Near the town it has an object.
/// </summary>
public sealed partial class WrackleSpawner : ISpawner
{
    // A tile has thousands of pieces that nobody will come near: until somebody does, their items are only counted.
    readonly CountedItemProperty[] _contents;
    CompositionInventory? _compositionInventory;

    Vector3 _worldTileOffset;
    Quaternion _worldRotation = Quaternion.Identity, _spawnRotation = Quaternion.Identity;
    int _visualPrefabIndex = -1;
    PointOfInterestSpawner? _pointOfInterestSpawner;
    Action<WrackleSpawner>? _onFirstSpawn;
    ISpawnerEvent? _updatedEvent;
    Signal<WrackleSpawner>? _onSalvaged;

    WrackleSpawner(WrackleProperties? properties, CountedItemProperty[] contents) =>
        (Properties, _contents) = (properties, contents);

    /// <summary>None for a kind of item that has no look afloat.</summary>
    public WrackleProperties? Properties { get; }
    public WrackleBehaviour? Instance { get; private set; }
    public ISpawnerState State { get; private set; } = ISpawnerState.DoNotSpawn;

    /// <summary>It has no place yet; the next spawn chooses one.</summary>
    public bool IsOutOfRange { get; private set; } = true;
    public Vector2 TilePosition { get; private set; }
    public Vector3 WorldPosition { get; private set; }

    /// <summary>In the scene, which has the town in its middle.</summary>
    public Vector3 SpawnPosition { get; private set; }

    /// <summary>Its last item was taken.</summary>
    public Signal<WrackleSpawner> OnSalvaged => _onSalvaged ??= new();

    /// <summary>The same, for its group. No signal: a late world has 80,000 pieces, and each would take 140 bytes more.</summary>
    public event Action<WrackleSpawner>? LeavesGroup;

    public ISpawnerType Type => ISpawnerType.Wrackle;
    public Sprite? Icon => null;
    public WorldTile? WorldTile => null;
    public Vector2 WorldPosition2D => WorldPosition.Vector2TopDown();
    public WorldRegionType RegionType => WorldRegionType.None;
    public ScoutingState ScoutingState => ScoutingState.None;
    public string Name => Properties?.Name ?? "";
    public ISpawnerEvent UpdatedEvent => _updatedEvent ??= new();

    CompositionInventory Composition => _compositionInventory ??= MakeComposition();

    /// <summary>What it holds when it is whole.</summary>
    CountedItemProperty[] FullContents => Properties is CompositedWrackleProperties bundle ? bundle.Composition : _contents;

    float Progress => _compositionInventory?.ReturnProgress()
        ?? (float)CountedItemProperty.ReturnTotalAmount(_contents) / CountedItemProperty.ReturnTotalAmount(FullContents);

    public static WrackleSpawner CreateFromItemProperties(ItemProperties itemProperties) =>
        new(itemProperties.WrackleProperties, [new(itemProperties, 1)]);

    /// <param name="properties">The kind of bundle.</param>
    /// <param name="composition">What is left of it; by itself it is whole.</param>
    public static WrackleSpawner CreateFromCompositeWrackleProperties(
        CompositedWrackleProperties properties, IEnumerable<CountedItemProperty>? composition = null) =>
        new(properties, composition is null ? properties.Composition : properties.ReturnShareOf(composition));

    /// <summary>For a piece that is in the scene already.</summary>
    public static WrackleSpawner CreateFromWrackle(Wrackle wrackle)
    {
        var spawner = new WrackleSpawner(wrackle.Properties, [])
        {
            _compositionInventory = wrackle.Inventory.Composition,
            _visualPrefabIndex = wrackle.VisualPrefabIndex,
            _worldRotation = wrackle.Transform.Rotation,
            _spawnRotation = wrackle.Transform.Rotation,
            WorldPosition = wrackle.Position,
            SpawnPosition = wrackle.Position,
            IsOutOfRange = false,
            State = ISpawnerState.Interactable,
            Instance = wrackle,
        };
        wrackle.OnSalvage.Add(spawner.OnSalvage);
        return spawner;
    }

    public void InitializePosition(PointOfInterestSpawner pointOfInterest)
    {
        var local = pointOfInterest.ReturnLocalSpawnPosition();
        TilePosition = pointOfInterest.TilePosition + local.Vector2TopDown();
        WorldPosition = TilePosition.Vector3TopDown(0) + _worldTileOffset;
        // Turned like the rest of the world, or the piece would lie elsewhere after loading.
        SpawnPosition = pointOfInterest.SpawnPosition + Vector3.Transform(local, pointOfInterest.SpawnRotation);
        (_worldRotation, _spawnRotation, IsOutOfRange) = (Quaternion.Identity, pointOfInterest.SpawnRotation, false);
    }

    public void SetWorldTileOffset(Vector3 offset)
    {
        var shift = offset - _worldTileOffset;
        _worldTileOffset = offset;
        if (!IsOutOfRange) (WorldPosition, SpawnPosition) = (WorldPosition + shift, SpawnPosition + shift);
    }

    public void Spawn(PointOfInterestSpawner pointOfInterest)
    {
        _pointOfInterestSpawner = pointOfInterest;
        if (IsOutOfRange) InitializePosition(pointOfInterest);
        if (State != pointOfInterest.State) Despawn(destroyInstance: false);
        Spawn(pointOfInterest.State, pointOfInterest.RootTransform);
    }

    public void Spawn(ISpawnerState state, Transform? parent)
    {
        if (Progress is not > 0) return;
        State = state;
        if (state == ISpawnerState.DoNotSpawn || Instance.Exists()) return;
        var index = WracklePool.Instance.Aquire(
            out var piece, Properties, SpawnPosition, state == ISpawnerState.Interactable, _visualPrefabIndex, parent);
        if (!piece.Exists()) return;
        Instance = piece;
        if (index != _visualPrefabIndex) ChooseRotation(_visualPrefabIndex = index);
        if (piece is NonInteractableWrackle distant) distant.ShowProgress(Progress);
        else piece.InitializeComposition(Composition);
        piece.Transform.Rotation = _spawnRotation;
        piece.OnSalvage.Add(OnSalvage);
        _onFirstSpawn?.Invoke(this);
        _onFirstSpawn = null;
    }

    /// <summary>False when it had no object.</summary>
    public bool Despawn(bool destroyInstance)
    {
        if (Instance.OrNull() is not { } piece) return false;
        ForgetInstance();
        if (destroyInstance) piece.SceneObject.Destroy();
        else WracklePool.Instance.Release(piece);
        return true;
    }

    public void Move(Vector3 movement)
    {
        if (IsOutOfRange)
        {
            Log.Error("WrackleSpawner position cannot be moved when the position has not been initialized!");
            return;
        }
        SpawnPosition += movement;
        ApplyPositionAndRotation();
    }

    public void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation)
    {
        var back = Quaternion.Inverse(townheartRotation);
        (SpawnPosition, _spawnRotation) = (Vector3.Transform(WorldPosition - townheartPosition, back), _worldRotation * back);
        ApplyPositionAndRotation();
    }

    public void CountItems(InventoryAuditor auditor)
    {
        if (_compositionInventory is null) auditor.CountItemProperties(_contents);
        else auditor.CountInventory(_compositionInventory);
    }

    public void CountItemsInRange(InventoryAuditor auditor, float range)
    {
        if (!IsOutOfRange && SpawnPosition.IsInRange(Vector3.Zero, range)) CountItems(auditor);
    }

    /// <summary>A piece whose patch has crossed a range goes now, and comes back in its new state with the next spawn.</summary>
    void ApplyPositionAndRotation()
    {
        if (_pointOfInterestSpawner is { } patch && patch.State != State) Despawn(destroyInstance: false);
        else Instance.OrNull()?.UpdatePositionAndRotation(SpawnPosition, _spawnRotation);
    }

    void ChooseRotation(int visualIndex)
    {
        _worldRotation = Properties!.ReturnVisualPrefabRotation(visualIndex);
        _spawnRotation = _worldRotation * (_pointOfInterestSpawner?.SpawnRotation ?? Quaternion.Identity);
    }

    CompositionInventory MakeComposition()
    {
        var composition = new CompositionInventory(FullContents);
        composition.Fill(null, _contents);
        return composition;
    }

    // The object is back in the pool and will soon be another piece's.
    void OnSalvage()
    {
        ForgetInstance();
        LeavesGroup?.Invoke(this);
        _onSalvaged?.Raise(this);
    }

    void ForgetInstance()
    {
        Instance!.OnSalvage.Remove(OnSalvage);
        Instance = null;
    }
}
