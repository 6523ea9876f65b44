using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// One landmark place of a tile. It brings its landmark into the scene when the town comes near, and keeps what became of it
/// when the town leaves. Without a behaviour it is free for the story to fill.
/// </summary>
public sealed partial class LandmarkSpawner : ISpawner
{
    /// <summary>How quests and dialogues keep a place in a save.</summary>
    [Serializable]
    public readonly struct PersistentReference(LandmarkSpawner spawner)
    {
        readonly int _tileIndex = spawner.WorldTile?.Index ?? -1;
        readonly int _spawnerIndex = spawner.WorldTile?.Landmarks.ToList().IndexOf(spawner) ?? -1;
        readonly Vector2 _tilePosition = spawner.TilePosition;

        public Vector2 TilePosition => _tilePosition;

        /// <summary>False when its tile has been left behind.</summary>
        public bool TryGet([NotNullWhen(true)] out LandmarkSpawner? found) =>
            WorldManager.TryReturnLandmarkSpawner(out found, _tileIndex, _spawnerIndex);
    }

    readonly ILandmarkBehaviourProvider? _landmarkbehaviourProvider;

    // In the scene, where the town is the centre.
    Vector3 _spawnPosition;
    Quaternion _spawnRotation;

    public LandmarkSpawner(Vector3 tilePosition, Quaternion rotation)
    {
        (_spawnPosition, WorldPosition, TilePosition) = (tilePosition, tilePosition, tilePosition.Vector2TopDown());
        _spawnRotation = Rotation = rotation;
    }

    /// <summary>Turned by chance.</summary>
    public LandmarkSpawner(LandmarkBehaviour? behaviour, Vector3 tilePosition, bool hasBearing)
        : this(tilePosition, Angles.FromEuler(0, Dice.Shared.Range(0, 360), 0))
    {
        if (behaviour is { SpawnsEnabled: true }) SetLandmarkBehaviour(behaviour, null);
        if (hasBearing) SetScoutingState(ScoutingState.Scouted);
    }

    /// <summary>The provider is asked when the tile lies in the world.</summary>
    public LandmarkSpawner(ILandmarkBehaviourProvider? provider, Vector3 tilePosition, Quaternion rotation)
        : this(tilePosition, rotation) => _landmarkbehaviourProvider = provider;

    public LandmarkSpawner(
        LandmarkBehaviour? behaviour, Vector3 tilePosition, Quaternion rotation, LandmarkPersistentData? persistentData)
        : this(tilePosition, rotation)
    {
        if (behaviour is not null) SetLandmarkBehaviour(behaviour, persistentData);
    }

    /// <summary>Its own copy of the definition.</summary>
    public LandmarkBehaviour? LandmarkBehaviour { get; private set; }

    /// <summary>The landmark as it was when it last left the scene, or as it was loaded.</summary>
    public LandmarkPersistentData? PersistentData { get; private set; }

    public Vector3 WorldPosition { get; private set; }
    public Vector2 TilePosition { get; }
    public Quaternion Rotation { get; }
    public IWorldRegion? Region { get; private set; }
    public ScoutingState ScoutingState { get; private set; }
    public Polygon? TileSpacePolygon { get; private set; }
    public ISpawnerEvent UpdatedEvent { get; } = new();

    public ISpawnerType Type => ISpawnerType.Landmark;
    public bool Enabled => LandmarkBehaviour is not null;
    public Sprite? Icon => LandmarkBehaviour?.UIIcon;
    public string Name => LandmarkBehaviour?.Name ?? "";
    public WorldMapScoutingId ScoutingId => LandmarkBehaviour?.ScoutingId ?? WorldMapScoutingId.None;
    public Vector2 WorldPosition2D => WorldPosition.Vector2TopDown();
    public WorldRegionType RegionType => Region?.Type ?? WorldRegionType.None;
    public WorldTile? WorldTile => Region?.WorldTile;

    public void SetLandmarkBehaviour(LandmarkBehaviour definition, LandmarkPersistentData? persistentData)
    {
        LandmarkBehaviour?.DestroyLandmark();
        LandmarkBehaviour = definition.ReturnInstance();
        LandmarkBehaviour.Initialize();
        if (persistentData is not null) LandmarkBehaviour.Restore(persistentData);
        TileSpacePolygon = new(definition.ReturnLandmarkPrefabPolygon(), TilePosition.Vector3TopDown(0), Rotation);
        PersistentData = persistentData;
    }

    /// <summary>Lets somebody wait here. False when the landmark has no place for that.</summary>
    /// <param name="provider">Gives the place a new landmark first.</param>
    public bool SetActorDescriptor(ActorDescriptor descriptor, QuestProperties? quest, ILandmarkBehaviourProvider? provider)
    {
        if (provider?.ReturnLandmarkBehaviour(RegionType) is { } definition) SetLandmarkBehaviour(definition, null);
        if (LandmarkBehaviour is not ActionsBehaviour behaviour
            || !behaviour.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: true)) return false;
        rescue.AddDescriptor(descriptor);
        if (quest is not null) rescue.AssignDrifterQuest(quest);
        return true;
    }

    public void SetRegion(IWorldRegion region) => Region = region;

    public void SetWorldTileOffset(Vector3 offset)
    {
        _spawnPosition = WorldPosition += offset;
        OnWorldTileInitialized();
    }

    public void OnWorldTileInitialized()
    {
        if (Enabled || _landmarkbehaviourProvider is not { SpawnsEnabled: true } provider) return;
        if (provider.ReturnLandmarkBehaviour(WorldPosition) is { } definition) SetLandmarkBehaviour(definition, null);
    }

    public void RepositionRelativeToTownheart(Vector3 townheartPosition, Quaternion townheartRotation)
    {
        var inverse = Quaternion.Inverse(townheartRotation);
        (_spawnPosition, _spawnRotation) = (Vector3.Transform(WorldPosition - townheartPosition, inverse), Rotation * inverse);
        ApplyPositionAndRotation();
    }

    public void Move(Vector3 movement)
    {
        _spawnPosition += movement;
        ApplyPositionAndRotation();
    }

    public bool IsInSpawnRadius() => WorldManager.IsInSpawnRadius(_spawnPosition);

    /// <summary>
    /// Whether those who go so far from a town at that place of the world get to a landing or a corner of it, whether it is in
    /// the scene or not.
    /// </summary>
    public bool IsInReachFrom(Vector3 town, float reach)
    {
        if (LandmarkBehaviour?.LandmarkPrefab is not { } landmark) return false;
        var landings = landmark.GetAllInChildren<LandmarkMooringPoint>().Select(point => point.EntranceTransform);
        return landings.Concat(landmark.Footprint.Vertices).Any(point =>
            (WorldPosition + Vector3.Transform(landmark.Transform.ToLocal(point.Position), Rotation)).IsInRangeXZ(town, reach));
    }

    public void Spawn(Transform? parent)
    {
        if (LandmarkBehaviour is not { } behaviour || behaviour.Landmark.Exists() || !IsInSpawnRadius()) return;
        if (PersistentData is null) behaviour.SpawnLandmark(_spawnPosition, _spawnRotation, parent);
        else
        {
            PersistentData.RestoreLandmark(behaviour, _spawnPosition, _spawnRotation, parent);
            // A load does this in its own time, when the projects are there again.
            if (PersistenceLifeCycle.State != PersistenceState.Loading) PersistentData.RestoreReferences();
        }
        behaviour.OnLandmarkSpawnedOrRestored();
        GameEventDispatcher.AddListener(GameEventType.LandmarkSelected, OnLandmarkSelected);
        if (!behaviour.Landmark!.IsInteractable) return;
        behaviour.WasInSight = true;
        LandmarkNotificationEvent.Initialize(behaviour);
    }

    public bool Despawn(bool destroyInstance)
    {
        if (LandmarkBehaviour is not { } behaviour || !behaviour.Landmark.Exists()) return true;
        behaviour.Evacuate();
        PersistentData = new(behaviour);
        behaviour.DestroyLandmark();
        GameEventDispatcher.RemoveListener(GameEventType.LandmarkSelected, OnLandmarkSelected);
        return true;
    }

    public void Dispose()
    {
        if (BearingFeatures != BearingFeatures.Disabled) SetBearingActive(false);
        Despawn(destroyInstance: false);
        Region?.RemoveLandmarkSpawner(this);
        LandmarkNotificationEvent.Disposed(this);
    }

    public void SetScoutingState(ScoutingState state) => SetScoutingState(state, setBearingActive: false);

    public void SetScoutingState(ScoutingState state, bool setBearingActive)
    {
        if (state > ScoutingState)
        {
            ScoutingState = state;
            UpdatedEvent.Raise(this);
        }
        else if (state < ScoutingState)
            Log.Info($"Trying to lower scouting state for for landmark '{LandmarkBehaviour?.EditorName ?? "NULL"}'! "
                + "This is not supported!");
        if (setBearingActive) SetBearingActive(true);
    }

    /// <summary>Tells the listeners again how much is known of it.</summary>
    public void ApplyScoutingState()
    {
        if (ScoutingState != ScoutingState.None) UpdatedEvent.Raise(this);
    }

    public void ClearFogOfWar() => WorldManager.ClearFogOfWar(this);

    /// <summary>It has a lookout from which the chart can be drawn.</summary>
    public bool IsScoutingLandmark() =>
        (LandmarkBehaviour ?? _landmarkbehaviourProvider)?.ReturnHasLandmarkActionReference<LandmarkActionRevealMap>() ?? false;

    public bool MatchesScoutingFilter(WorldMapScoutingId filter) =>
        LandmarkBehaviour?.ReturnMatchesScoutingFilter(filter) ?? false;

    public PersistentReference GetPersistentReference() => new(this);

    public void PopulateWorldSpaceOutlineVertices(List<Vector2> vertices)
    {
        if (LandmarkBehaviour is null) Log.Error("Unable to populate world space outline vertices");
        else LandmarkBehaviour.ReturnLandmarkPrefabPolygon().PopulateTransformedVertices(vertices, WorldPosition, Rotation);
    }

    public void CountItems(InventoryAuditor auditor) => LandmarkBehaviour?.CountItems(auditor);

    void ApplyPositionAndRotation()
    {
        if (IsInSpawnRadius()) LandmarkBehaviour?.SetPositionAndRotation(_spawnPosition, _spawnRotation);
        else Despawn(destroyInstance: false);
    }
}
