using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

// One map tile for each tile of the world, and what can be asked of them all.
public sealed partial class WorldMap
{
    /// <summary>How far from the pointer's place the middle of a tall piece can be.</summary>
    const float HoverRadius = 400;

    [Authored] WorldMapTile _worldMapTilePrefab = null!;
    /// <summary>The width of a cluster of landmarks.</summary>
    [Authored] int _physicsUpdateInterval = 500;

    readonly List<WorldMapTile> _tiles = [];
    WorldMapLandmark? _hoveredLandmark;

    public IReadOnlyList<WorldMapTile> Tiles => _tiles;

    public float ReturnTileSpawningRange() => _watchFOWRange;

    public WorldMapFogOfWar.PersistentData? ReturnFogOfWarPersistentData(WorldTile worldTile) =>
        FindTile(worldTile)?.ReturnFogOfWarPersistentData();

    public List<WorldMapWrackle> GetAllWrackle() => [.. _tiles.SelectMany(tile => tile.GetAllWrackle())];

    public bool HasLandmarkInSquareRadius(Vector2 center, float squareRadius) =>
        LandmarksAround(center).Any(landmark => landmark.IsInSquareRadius(center, squareRadius));

    public bool TryReturnPointOfInterest([NotNullWhen(true)] out WorldMapPointOfInterest? poi, ISpawner spawner)
    {
        foreach (var tile in _tiles)
            if (tile.TryReturnPointOfInterest(out poi, spawner)) return true;
        poi = null;
        return false;
    }

    public bool TryReturnRaycastLandmark([NotNullWhen(true)] out WorldMapLandmark? landmark, Ray ray, Vector2 center,
        float radius) => (landmark = KnownLandmarksWithin(center, radius).FirstOrDefault(known => known.RayCast(ray))).Exists();

    /// <summary>The patch whose piece lies at a point of the chart.</summary>
    [OnlyAlive] public WorldMapWrackle? ReturnPatchAt(Vector3 point) => GetAllWrackle().Find(patch => patch.Covers(point));

    [OnlyAlive] public WorldMapWrackle? FindPatch(Vector3 place) =>
        GetAllWrackle().Find(patch => patch.Spawner.WorldPosition.IsInRangeXZ(place, 1));

    /// <summary>
    /// The point of the world as near to a place as the town has room, on the town's side if it can be. The place itself when
    /// the town lies nearer already.
    /// </summary>
    /// <param name="place">On the chart.</param>
    /// <param name="berth">The town keeps so far off it, also if it lies nearer now.</param>
    public Vector3 ReturnNearestRoom(Vector3 place, float berth = 0)
    {
        const int Directions = 24;
        const float Step = 10, Farthest = 500;
        var room = GameplaySettings.ReturnConstructionRadius();
        var wayToTown = (Townheart.Position - place).Leveled();
        var towardsTown = wayToTown.Length() > 0 ? wayToTown.Direction() : Vector3.UnitX;
        var farthest = Math.Clamp(wayToTown.Length(), berth + Step, Farthest);
        for (var distance = berth; distance < farthest; distance += Step)
            for (var i = 0; i < Directions; i++)
            {
                // To the left and to the right in turns.
                var turn = (i % 2 == 0 ? i : -i - 1) / 2 * 360f / Directions;
                var near = WithinWorld(place + Vector3.Transform(towardsTown * distance, Angles.FromEuler(0, turn, 0)));
                if (!HasLandmarkInSquareRadius(near.Vector2TopDown(), room * room)) return near;
            }
        return WithinWorld(place);
    }

    /// <summary>
    /// Keeps a goal within the world: nothing stops a town on a course, and the world would refuse it on the table.
    /// </summary>
    public static Vector3 WithinWorld(Vector3 point)
    {
        var room = WorldManager.ReturnWorldBounds().Grow(-GameplaySettings.ReturnConstructionRadius());
        return Vector2.Clamp(point.Vector2TopDown(), room.Min, room.Max).Vector3TopDown(0);
    }

    /// <summary>The place that the sign under the pointer points to, or hangs over.</summary>
    public Vector3? ReturnPlaceBySign() => Compass.PointedTarget?.WorldPosition ?? ReturnLandmarkBySign()?.Spawner.WorldPosition;

    /// <summary>
    /// Finds the landmark whose sign or piece is under the pointer. Seen from far away, pieces are drawn larger than their
    /// places, and signs hang over the water behind them.
    /// </summary>
    public bool TryReturnPointedLandmark([NotNullWhen(true)] out WorldMapLandmark? landmark)
    {
        landmark = ReturnLandmarkBySign();
        return landmark.Exists() || WrackleInputManager.IsPointingAtWorld
            && _worldCameraController.TryReturnPointerPosition(out var point, out var ray)
            && TryReturnRaycastLandmark(out landmark, ray, point.Vector2TopDown(), HoverRadius);
    }

    [OnlyAlive] WorldMapLandmark? ReturnLandmarkBySign()
    {
        if (!WrackleInputManager.IsPointingAtWorld) return null;
        var pointer = WrackleInputManager.MousePosition;
        return _tiles.Select(tile => tile.ReturnLandmarkBySign(pointer)).FirstOrDefault(landmark => landmark.Exists());
    }

    /// <summary>Finds the nearest landmark that the player knows within a radius.</summary>
    public bool TryReturnLandmarkInRadius([NotNullWhen(true)] out WorldMapLandmark? landmark, Vector2 center, float radius) =>
        (landmark = Nearest(KnownLandmarksWithin(center, radius), center)).Exists();

    public WorldMapLandmark? ReturnClosestWorldmapLandmark(Vector3 position) =>
        Nearest(LandmarksAround(position.Vector2TopDown()), position.Vector2TopDown());

    static WorldMapLandmark? Nearest(IEnumerable<WorldMapLandmark> landmarks, Vector2 position) =>
        landmarks.MinBy(landmark => landmark.Spawner.WorldPosition2D.DistanceToSquared(position));

    IEnumerable<WorldMapLandmark> LandmarksAround(Vector2 position) => _tiles.SelectMany(tile => tile.ReturnLandmarks(position));

    IEnumerable<WorldMapLandmark> KnownLandmarksWithin(Vector2 center, float radius) =>
        LandmarksAround(center).Where(known => known.IsActive && known.Spawner.WorldPosition2D.IsInRange(center, radius));

    [OnlyAlive] WorldMapTile? FindTile(WorldTile worldTile) => _tiles.Find(tile => tile.WorldTile == worldTile);

    /// <summary>
    /// The murky region under the pointer, unless the player hasn't seen it yet or something lies on it that has a name.
    /// </summary>
    public WorldRegionProperties? ReturnPointedSmog(Vector3 pointer)
    {
        if (!WrackleInputManager.IsPointingAtWorld || IsRevealing || Goal is not null
            || _hoveredLandmark.Exists() || WorldMapHoverNote.IsAnyShown
            || !WorldManager.TryReturnRegionContainingWorldPosition(out var region, pointer)
            || FindTile(region.WorldTile)?.FogOfWar.ReturnAlpha(pointer.Vector2TopDown()) is not < 0.5f) return null;
        return WorldManager.ReturnRegionProperties(region.Type) is { IsMurky: true } murky ? murky : null;
    }

    void UpdateHoveredLandmark()
    {
        // A sign before it has a note of its own.
        var isSignPointedAt = Compass.PointedTarget is not null || IsDrifterPointedAt;
        if (!TryReturnPointedLandmark(out var hovered) || isSignPointedAt) hovered = null;
        if (hovered == _hoveredLandmark) return;
        _hoveredLandmark.OrNull()?.SetHovered(false);
        hovered.OrNull()?.SetHovered(true);
        _hoveredLandmark = hovered;
    }

    /// <summary>Drops the tiles that have left the world, and builds those that are missing.</summary>
    void UpdateTiles()
    {
        _tiles.FindAll(tile => !World.Tiles.Contains(tile.WorldTile)).ForEach(RemoveTile);
        foreach (var worldTile in World.Tiles) AddWorldTile(worldTile, async: false);
    }

    void RemoveTile(WorldMapTile tile)
    {
        _tiles.Remove(tile);
        tile.TearDown();
    }

    void AddWorldTile(WorldTile worldTile, bool async)
    {
        if (FindTile(worldTile).Exists()) return;
        var tile = _worldMapTilePrefab.InstantiateOnMap(Transform);
        _tiles.Add(tile);
        tile.Initialize(worldTile, _physicsUpdateInterval, async);
    }

    void ListenForTiles()
    {
        GameEventDispatcher.AddListener(GameEventType.WorldTileAdded, OnWorldTileAdded);
        GameEventDispatcher.AddListener(GameEventType.WorldTileRemoved, OnWorldTileRemoved);
        GameEventType[] ofPlaces =
        [
            GameEventType.LandmarkSpawned, GameEventType.LandmarkDisposed, GameEventType.PointOfInterestSpawned,
            GameEventType.CompassBearingTargetUpdate, GameEventType.DeactivateCompassBearingTarget,
        ];
        foreach (var type in ofPlaces) GameEventDispatcher.AddListener(type, OnPlaceEvent);
    }

    void OnPlaceEvent(GameEvent? gameEvent)
    {
        foreach (var tile in _tiles) tile.OnPlaceEvent(gameEvent);
    }

    void OnWorldTileAdded(GameEvent? gameEvent)
    {
        if (gameEvent is MapEvent { WorldTile: { } added }) AddWorldTile(added, async: true);
    }

    void OnWorldTileRemoved(GameEvent? gameEvent)
    {
        if (gameEvent is not MapEvent { WorldTile: { } removed }) return;
        if (FindTile(removed) is { } tile) RemoveTile(tile);
        FindTile(World.Tiles[0])?.RestoreLastTileFOW();
    }
}
