using System.Collections;

namespace WrackleGame;

/// <summary>
/// One rectangle of the world's row, with its regions, roads, landmark places and patches of debris. It is generated in a frame
/// of its own, and gets its offset when it joins the row.
/// </summary>
public sealed partial class WorldTile : IPersistentReference, IWorldTile
{
    const int DistantPatchesPerFrame = 4;

    readonly Queue<PointOfInterestSpawner> _distantPatches = new();
    readonly List<PointOfInterestSpawner> _pointsOfInterest = [];
    readonly List<LandmarkSpawner> _landmarks = [];
    readonly List<RoadSpawner> _roads = [];
    readonly List<IWorldRegion> _regions = [];
    readonly WrackleSpawnerGroup _wrackleSpawnerGroup = new();
    readonly TileGenerator _tileGenerator;
    Transform? _landmarkParent;

    /// <summary>In its own frame: the generator's, grown to hold every spawner.</summary>
    Rect _bounds;

    public WorldTile(TileGenerator tileGeneratorPrefab, TileGeneratorBase? subTileGeneratorPrefab, bool startingTile = false)
    {
        (TileGeneratorPrefab, SubTileGeneratorPrefab) = (tileGeneratorPrefab, subTileGeneratorPrefab);
        _tileGenerator = tileGeneratorPrefab.Copy();
        _tileGenerator.OverrideSubTileGenerator(subTileGeneratorPrefab?.Copy());
        _tileGenerator.Initialize(startingTile);
        WorldBounds = FogOfWarBounds = _bounds = _tileGenerator.MinimumBounds;
    }

    /// <summary>The one tile of a world that has no others.</summary>
    public WorldTile(TileProperties properties) : this(properties.TileGenerator, null) => Properties = properties;

    public int PersistentIndex { get; set; } = -1;
    public TileProperties? Properties { get; }
    public TileGenerator TileGeneratorPrefab { get; }
    public TileGeneratorBase? SubTileGeneratorPrefab { get; }

    /// <summary>The tile's own copy, which keeps its graph for the developer's map.</summary>
    public TileGenerator Generator => _tileGenerator;

    public IReadOnlyList<PointOfInterestSpawner> PointsOfInterest => _pointsOfInterest;
    public IReadOnlyList<LandmarkSpawner> Landmarks => _landmarks;
    public IReadOnlyList<RoadSpawner> Roads => _roads;
    public IReadOnlyList<IWorldRegion> Regions => _regions;

    /// <summary>All that can be scouted: the landmarks, then the patches.</summary>
    public IEnumerable<ISpawner> Places => _landmarks.Concat<ISpawner>(_pointsOfInterest);

    /// <summary>Counts on from the start tile, also when earlier ones have left the row.</summary>
    public int Index { get; private set; }
    public WorldTile? Antecede { get; private set; }
    public Vector2 Offset { get; private set; }
    public Vector3 WorldPosition => Offset.Vector3TopDown(0);
    public Rect WorldBounds { get; private set; }
    public Vector3 StartPosition { get; private set; }
    public float Scale { get; set; } = 1;
    public int SalvagedItemCount { get; set; }
    public bool IsActive { get; private set; } = true;
    public bool IsEndTile => SubTileGeneratorPrefab?.IsEndTile ?? false;

    /// <summary>In the tile's own frame.</summary>
    public Rect FogOfWarBounds { get; private set; }
    public WorldMapFogOfWar.PersistentData? FogOfWarPersistentData { get; private set; }

    /// <summary>One of these two is raised when generation ends.</summary>
    public Signal<WorldTile> OnInitialized { get; } = new();
    public Signal<WorldTile> OnGivenUp { get; } = new();

    /// <summary>Generates its content, within this call or over the next frames.</summary>
    public void Initialize(bool synchronous)
    {
        if (!synchronous)
        {
            Routines.Start(InitializeAsync(), GameManager.WorldManager);
            return;
        }
        try { CoroutineRunner.RunCoroutine(InitializeAsync()); }
        catch (Exception error) { Log.Exception(error, this); }
    }

    public IEnumerator InitializeAsync()
    {
        var isGenerated = false;
        try
        {
            yield return _tileGenerator.Generate(this, WorldManager.ReturnTileGenerationSeed());
            isGenerated = true;
        }
        finally
        {
            if (!isGenerated) OnGivenUp.Raise(this);
        }
        StartPosition = _tileGenerator.StartPosition.Vector3TopDown(0);
        Scale = _tileGenerator.Scale;
        WorldBounds = FogOfWarBounds = _bounds;
        OnInitialized.Raise(this);
    }

    /// <summary>Rebuilds what a save doesn't hold: the regions and roads.</summary>
    public void Restore(int index)
    {
        Index = index;
        _tileGenerator.Restore(this);
    }

    /// <summary>
    /// Last of a restore, when the saved spawners have grown the bounds as they once did: they stand in for saved ones that
    /// can't be this tile's.
    /// </summary>
    public void RestoreFogOfWar(WorldMapFogOfWar.PersistentData? persistentData)
    {
        FogOfWarPersistentData = persistentData;
        WorldBounds = FogOfWarBounds = persistentData is { Bounds: var saved } && IsPossible(saved) ? saved : _bounds;
    }

    /// <summary>Lays it against the east edge of that tile. The first of a row has none and stays at the origin.</summary>
    public void SetAntecede(WorldTile? antecede)
    {
        if (antecede is null) return;
        (Antecede, Index) = (antecede, antecede.Index + 1);
        Offset = new(antecede.WorldBounds.Max.X - WorldBounds.X, 0);
        WorldBounds = WorldBounds.Move(Offset);
        foreach (var patch in _pointsOfInterest) patch.SetWorldTileOffset(WorldPosition);
        foreach (var landmark in _landmarks) landmark.SetWorldTileOffset(WorldPosition);
        foreach (var road in _roads) road.SetWorldTileOffset(WorldPosition);
        foreach (var region in _regions) region.SetWorldTile(this);
    }

    /// <summary>Or else the chain of tiles would keep all that the town ever sailed through in memory.</summary>
    public void ForgetAntecede()
    {
        foreach (var region in _regions.OfType<VoronoiWorldRegion>()) region.RemoveNeighborsIn(Antecede);
        // Both ways: whoever still holds the tile that has gone would hold every later one through it.
        foreach (var region in Antecede?._regions.OfType<VoronoiWorldRegion>() ?? []) region.RemoveNeighborsIn(this);
        Antecede = null;
    }

    public void Activate() => _landmarkParent = GameManager.WorldManager?.WorldParent;

    public void RepositionTownheart(Vector3 townheartPosition, Quaternion townheartRotation, bool hasSailed)
    {
        _wrackleSpawnerGroup.ClearSpawners();
        foreach (var landmark in _landmarks) landmark.RepositionRelativeToTownheart(townheartPosition, townheartRotation);
        GameEvent.Dispatch(GameEventType.UpdateAllObstacles);
        foreach (var landmark in _landmarks) landmark.Spawn(_landmarkParent);
        foreach (var patch in _pointsOfInterest)
        {
            var wasOutOfSight = patch.State == ISpawnerState.DoNotSpawn;
            patch.RepositionRelativeToTownheart(townheartPosition, townheartRotation);
            if (hasSailed && wasOutOfSight && patch.State == ISpawnerState.NonInteractable) _distantPatches.Enqueue(patch);
            else patch.Spawn();
        }
        foreach (var road in _roads)
        {
            road.RepositionRelativeToTownheart(townheartPosition, townheartRotation);
            road.Spawn(null);
        }
    }

    /// <summary>A long way brings over a thousand pieces into sight. Those out of reach come over the next frames.</summary>
    public void SpawnSomeDistantPatches()
    {
        for (var i = 0; i < DistantPatchesPerFrame && _distantPatches.TryDequeue(out var patch); i++) patch.Spawn();
    }

    public bool Despawn(bool destroyInstance)
    {
        _distantPatches.Clear();
        _wrackleSpawnerGroup.Despawn(destroyInstance);
        foreach (var patch in _pointsOfInterest) patch.Despawn(destroyInstance);
        foreach (var landmark in _landmarks) landmark.Despawn(destroyInstance);
        foreach (var road in _roads) road.Despawn(destroyInstance);
        return true;
    }

    /// <summary>Its regions stay, for whoever still asks about one.</summary>
    public void Dispose()
    {
        Despawn(destroyInstance: false);
        _pointsOfInterest.Clear();
        _landmarks.Clear();
        _roads.Clear();
        IsActive = false;
    }

    public void AddRegion(IWorldRegion worldRegion)
    {
        worldRegion.SetWorldTile(this);
        _regions.Add(worldRegion);
    }

    /// <summary>A loose piece, which belongs to no patch and is gone when the town moves.</summary>
    public void AddWrackle(Wrackle wrackle) => _wrackleSpawnerGroup.AddWrackle(wrackle);

    public void AddRoadSpawner(RoadSpawner roadSpawner) => _roads.Add(roadSpawner);

    public void AddLandmarkSpawner(LandmarkSpawner landmarkSpawner)
    {
        _landmarks.Add(landmarkSpawner);
        foreach (var region in _regions)
            if (region.TryAddLandmarkSpawner(landmarkSpawner)) break;
        UpdateSize(landmarkSpawner);
    }

    public void RemoveLandmarkSpawner(LandmarkSpawner landmarkSpawner) => _landmarks.Remove(landmarkSpawner);

    public void AddPointOfInterestSpawner(PointOfInterestSpawner pointOfInterestSpawner) =>
        AddPointOfInterestSpawner(pointOfInterestSpawner, initialize: true);

    public void AddPointOfInterestSpawner(PointOfInterestSpawner pointOfInterestSpawner, bool initialize)
    {
        if (initialize) pointOfInterestSpawner.Initialize();
        pointOfInterestSpawner.WorldTile = this;
        _pointsOfInterest.Add(pointOfInterestSpawner);
        UpdateSize(pointOfInterestSpawner);

        // One that the story adds later must lie at its place before the map hears of it.
        if (Offset.X != 0) pointOfInterestSpawner.SetWorldTileOffset(WorldPosition);
        MapEvent.DispatchPointOfInterestSpawned(this, pointOfInterestSpawner);
    }

    public override string ToString() => $"{SubTileGeneratorPrefab ?? TileGeneratorPrefab} ({Index})";

    /// <summary>Never far from what the generator makes.</summary>
    bool IsPossible(Rect bounds)
    {
        var made = _tileGenerator.MinimumBounds;
        return Vector2.Distance(bounds.Min, made.Min) + Vector2.Distance(bounds.Max, made.Max) < made.Size.Length() / 2;
    }

    void UpdateSize(ISpawner spawner) => _bounds = _bounds.Include(new(spawner.TilePosition, Vector2.Zero));
}
