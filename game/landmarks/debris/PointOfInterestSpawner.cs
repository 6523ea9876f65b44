using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A patch of floating debris at one place of a tile.</summary>
public sealed class PointOfInterestSpawner(PointOfInterestProperties properties, Vector3 position) : ISpawner
{
    [Serializable]
    public sealed class PersistentData(PointOfInterestSpawner spawner)
    {
        readonly int _propertiesIndex = spawner.Properties.GetPersistentIndex();
        readonly Vector3 _worldPosition = spawner.TilePosition.Vector3TopDown(0);
        readonly ScoutingState _scoutingState = spawner.ScoutingState;

        public bool TryRestore([NotNullWhen(true)] out PointOfInterestSpawner? restored)
        {
            restored = PersistenceManager.TryReturnPropertiesReference(_propertiesIndex, out PointOfInterestProperties? kind)
                ? new(kind, _worldPosition) { ScoutingState = _scoutingState }
                : null;
            return restored is not null;
        }
    }

    public PointOfInterestProperties Properties => properties;
    public ISpawnerType Type => ISpawnerType.PointOfInterest;
    public Sprite? Icon => null;
    public string Name => properties.Name;
    public WorldTile? WorldTile { get; set; }
    public Vector3 WorldPosition { get; private set; } = position;
    public Vector2 WorldPosition2D => WorldPosition.Vector2TopDown();
    public Vector2 TilePosition { get; } = position.Vector2TopDown();

    /// <summary>In the scene, which is centred on the town.</summary>
    public Vector3 SpawnPosition { get; private set; } = position;
    public WorldRegionType RegionType => WorldRegionType.None;
    public ISpawnerState State { get; private set; } = ISpawnerState.DoNotSpawn;
    public ScoutingState ScoutingState { get; private set; }
    public ISpawnerEvent UpdatedEvent { get; } = new();

    public void Initialize() { }

    public void AddSpawnerListeners() { }

    public void SetWorldTileOffset(Vector3 offset) => WorldPosition = TilePosition.Vector3TopDown(0) + offset;

    public void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation) =>
        SpawnPosition = Vector3.Transform(WorldPosition - townheartPosition, Quaternion.Inverse(townheartRotation));

    public void Move(Vector3 movement) => SpawnPosition += movement;

    public void Spawn(Transform? parent) =>
        State = WorldManager.IsInteractable(SpawnPosition) ? ISpawnerState.Interactable
            : WorldManager.IsInSpawnRadius(SpawnPosition) ? ISpawnerState.NonInteractable
            : ISpawnerState.DoNotSpawn;

    public bool Despawn(bool destroyInstance) => true;

    public void CountItems(InventoryAuditor auditor) { }

    public void SetScoutingState(ScoutingState state)
    {
        if (state <= ScoutingState) return;
        ScoutingState = state;
        UpdatedEvent.Raise(this);
    }
}
