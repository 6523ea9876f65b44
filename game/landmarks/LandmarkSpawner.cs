namespace WrackleGame;

/// <summary>One landmark place of a tile. Without a behaviour it is free for the story to fill.</summary>
public sealed class LandmarkSpawner : ISpawner
{
    readonly ILandmarkBehaviourProvider? _landmarkbehaviourProvider;
    Vector3 _spawnPosition;

    public LandmarkSpawner(Vector3 tilePosition, Quaternion rotation) =>
        (_spawnPosition, WorldPosition, TilePosition, Rotation) =
            (tilePosition, tilePosition, tilePosition.Vector2TopDown(), rotation);

    public LandmarkSpawner(LandmarkBehaviour? behaviour, Vector3 tilePosition, bool hasBearing)
        : this(behaviour, tilePosition, Angles.FromEuler(0, Dice.Shared.Range(0, 360), 0), null)
    {
        if (hasBearing) SetScoutingState(ScoutingState.Scouted);
    }

    public LandmarkSpawner(ILandmarkBehaviourProvider? provider, Vector3 tilePosition, Quaternion rotation)
        : this(tilePosition, rotation) => _landmarkbehaviourProvider = provider;

    public LandmarkSpawner(LandmarkBehaviour? behaviour, Vector3 tilePosition, Quaternion rotation, object? persistentData)
        : this(tilePosition, rotation) => LandmarkBehaviour = behaviour;

    public ISpawnerType Type => ISpawnerType.Landmark;
    public Sprite? Icon => null;
    public string Name => LandmarkBehaviour?.Name ?? "";
    public LandmarkBehaviour? LandmarkBehaviour { get; private set; }
    public bool Enabled => LandmarkBehaviour is not null;
    public Vector3 WorldPosition { get; private set; }
    public Vector2 WorldPosition2D => WorldPosition.Vector2TopDown();
    public Vector2 TilePosition { get; }
    public Quaternion Rotation { get; }
    public IWorldRegion? Region { get; private set; }
    public WorldRegionType RegionType => Region?.Type ?? WorldRegionType.None;
    public WorldTile? WorldTile => Region?.WorldTile;
    public ScoutingState ScoutingState { get; private set; }
    public Polygon? TileSpacePolygon { get; private set; }
    public ISpawnerEvent UpdatedEvent { get; } = new();

    public bool IsScoutingLandmark() => false;

    public bool MatchesScoutingFilter(WorldMapScoutingId filter) => Enabled && filter == WorldMapScoutingId.None;

    public void SetRegion(IWorldRegion region) => Region = region;

    public void SetWorldTileOffset(Vector3 offset)
    {
        _spawnPosition = WorldPosition += offset;
        OnWorldTileInitialized();
    }

    public void OnWorldTileInitialized()
    {
        if (_landmarkbehaviourProvider is { SpawnsEnabled: true } provider)
            LandmarkBehaviour = provider.ReturnLandmarkBehaviour(WorldPosition);
    }

    public void SetScoutingState(ScoutingState state)
    {
        if (state <= ScoutingState) return;
        ScoutingState = state;
        UpdatedEvent.Raise(this);
    }

    public void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation) =>
        _spawnPosition = Vector3.Transform(WorldPosition - townheartPosition, Quaternion.Inverse(townheartRotation));

    public void Move(Vector3 movement) => _spawnPosition += movement;

    public void Spawn(Transform? parent) { }

    public bool Despawn(bool destroyInstance) => true;

    public void CountItems(InventoryAuditor auditor) { }
}
