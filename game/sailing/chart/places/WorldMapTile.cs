/*
 * Keeps the pieces of one world tile on the chart in step with its spawners. Initialize lays fog
 * and sea, then runs SpawnVisuals, at once or spread over frames; later changes come in through
 * OnPlaceEvent. Landmark pieces are held twice, by spawner in a dictionary and by x position in
 * strips, so SpawnLandmarkVisual and DestroyLandmarkVisual must change both together. The strips
 * serve searches by position, the dictionaries serve lookups by spawner. TearDown ends the routine
 * and takes the fog out of its shared list before the object is destroyed.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One tile of the world on the chart: its sea and fog, and a piece for each of its landmarks and patches.</summary>
public sealed class WorldMapTile : Component
{
    [Authored] WorldMapSea _worldMapSea = null!;
    [Authored] WorldMapFogOfWar _fogOfWar = null!;
    [Authored] WorldMapWrackle _pointOfInterestPrefab = null!;
    [Authored] WorldMapScoutableLandmark _scoutableLandmarkPrefab = null!;
    /// <summary>For landmarks without a piece of their own.</summary>
    [Authored] SceneObject _landmarkPrefab = null!;

    /// <summary>
    /// Each value here also stands in one strip of _landmarkClusters through its Landmark.
    /// </summary>
    readonly Dictionary<LandmarkSpawner, WorldMapScoutableLandmark> _landmarks = [];
    readonly Dictionary<PointOfInterestSpawner, WorldMapWrackle> _pointsOfInterest = [];
    /// <summary>Strips from west to east, so that a search looks only at what is near.</summary>
    List<WorldMapLandmark>[] _landmarkClusters = [];
    /// <summary>
    /// In world units. ClusterAt divides by it, so it must be above zero.
    /// </summary>
    float _landmarksInterval;
    /// <summary>
    /// Stays null when the pieces were set out at once.
    /// </summary>
    Routine? _setUp;

    public WorldTile WorldTile { get; private set; } = null!;
    public WorldMapFogOfWar FogOfWar => _fogOfWar;

    /// <param name="worldTile">The tile that it shows.</param>
    /// <param name="landmarksInterval">The width of a cluster.</param>
    /// <param name="async">Sets out one piece a frame, the nearest first.</param>
    public void Initialize(WorldTile worldTile, float landmarksInterval, bool async)
    {
        (WorldTile, _landmarksInterval) = (worldTile, landmarksInterval);
        // Pieces are placed below by their TilePosition, which counts from here.
        Transform.LocalPosition = worldTile.WorldPosition;
        // Rounded up so that the strips cover the whole width: 1000 units at an interval of 300
        // make 4 strips. At least one must exist, or the clamp in SpawnLandmarkVisual would get an
        // upper limit of -1 and throw.
        var clusters = Math.Max(1, (int)MathF.Ceiling(worldTile.WorldBounds.Width / landmarksInterval));
        _landmarkClusters = [.. Enumerable.Range(0, clusters).Select(_ => new List<WorldMapLandmark>())];
        _fogOfWar.Initialize(worldTile);
        _worldMapSea.Initialize(worldTile);
        if (async) _setUp = Routines.Start(SpawnVisuals(), CoroutineMotor.Instance);
        else Routines.RunToEnd(SpawnVisuals());
    }

    public void TearDown()
    {
        // Stopped first, so that no further piece is set out while the others go.
        _setUp?.Stop();
        _fogOfWar.Unregister();
        // The keys are copied because DestroyLandmarkVisual removes entries from the dictionary.
        _landmarks.Keys.ToList().ForEach(DestroyLandmarkVisual);
        SceneObject.Destroy();
    }

    /// <summary>The chart listens for all its tiles, so that no list of listeners keeps one that is gone in memory.</summary>
    public void OnPlaceEvent(GameEvent? gameEvent)
    {
        // The order of the cases matters: the second takes landmark events of other types too, so
        // a disposal must be caught before it or it would spawn the piece again. A null event
        // matches none.
        switch (gameEvent)
        {
            // Needs no check of the tile, since DestroyLandmarkVisual ignores spawners that have
            // no piece here.
            case LandmarkNotificationEvent { EventType: GameEventType.LandmarkDisposed, LandmarkSpawner: { } gone }:
                DestroyLandmarkVisual(gone);
                break;
            case LandmarkNotificationEvent { LandmarkSpawner: { } added } when WorldTile.IsParentOfLandmarkSpawner(added):
                SpawnLandmarkVisual(added);
                break;
            case MapEvent { PointOfInterestSpawner: { } patch } spawned when spawned.WorldTile == WorldTile:
                SpawnPointOfInterestVisual(patch);
                break;
            case MapEvent { BearingTarget: { } target }:
                // Any other event type that carries a target counts as setting it.
                var isWithdrawn = gameEvent.EventType == GameEventType.DeactivateCompassBearingTarget;
                foreach (var scoutable in _landmarks.Values) scoutable.Marker.UpdateBearing(target, isWithdrawn);
                break;
        }
    }

    public void UpdateScouting(Vector3 townPosition, float fowRange, float scoutRange)
    {
        // The scouting range is tested first, so a landmark within both ranges is raised to
        // Scouted and not to Confirmed. With ranges of 100 and 300, one at 80 is scouted, one at
        // 200 confirmed, and one at 400 left as it is. Patches have no middle step: the fog range
        // alone makes them Scouted.
        foreach (var landmark in WorldTile.Landmarks)
        {
            if (landmark.WorldPosition.IsInRangeXZ(townPosition, scoutRange)) landmark.RaiseScoutingState(ScoutingState.Scouted);
            else if (landmark.WorldPosition.IsInRangeXZ(townPosition, fowRange))
                landmark.RaiseScoutingState(ScoutingState.Confirmed);
        }
        foreach (var patch in WorldTile.PointsOfInterest)
            if (patch.WorldPosition.IsInRange(townPosition, fowRange)) patch.RaiseScoutingState(ScoutingState.Scouted);
    }

    /// <summary>Only landmarks near the town have a body.</summary>
    public void UpdatePhyscis(Vector2 position, float rangeSquared)
    {
        // The range comes in squared, so 50 units are passed as 2500, and it is compared with
        // squared distances.
        foreach (var landmark in ReturnLandmarks(position))
        {
            // Either test is enough to give a collider; it is released when both fail.
            var isNear = landmark.Spawner.WorldPosition2D.DistanceToSquared(position) <= rangeSquared;
            if (isNear || landmark.IsInSquareRadius(position, rangeSquared)) landmark.AquireCollider();
            else landmark.ReleaseCollider();
        }
    }

    /// <summary>Those of the position's cluster and of the ones beside it.</summary>
    public IEnumerable<WorldMapLandmark> ReturnLandmarks(Vector2 position, int range = 1)
    {
        // The index isn't clamped, so a position off the tile can fall outside the array, and the
        // loop cuts the range to what exists. With a range of 1, index -1 still finds strip 0,
        // while -2 finds nothing. The strips are read lazily: spawning or destroying a landmark of
        // a visited strip during the walk would break the enumeration.
        var middle = ClusterAt(position.X);
        for (var i = Math.Max(0, middle - range); i <= middle + range && i < _landmarkClusters.Length; i++)
            foreach (var landmark in _landmarkClusters[i]) yield return landmark;
    }

    /// <summary>
    /// Gives false for a patch whose piece isn't set out yet, and for one that is fished out:
    /// WorldMapWrackle destroys its own object, but its entry stays in the dictionary.
    /// </summary>
    public bool TryReturnPointOfInterest([NotNullWhen(true)] out WorldMapPointOfInterest? poi, ISpawner spawner)
    {
        // A new tile sets its pieces out one by one, and the story shows its place at once.
        if (spawner is LandmarkSpawner wanted && WorldTile.IsParentOfLandmarkSpawner(wanted)) SpawnLandmarkVisual(wanted);
        poi = spawner switch
        {
            LandmarkSpawner landmark when _landmarks.TryGetValue(landmark, out var scoutable) => scoutable.Landmark,
            PointOfInterestSpawner patch => _pointsOfInterest.GetValueOrDefault(patch),
            _ => null,
        };
        return poi.Exists();
    }

    public IEnumerable<WorldMapWrackle> GetAllWrackle() => _pointsOfInterest.Values.Where(patch => patch.Exists());

    /// <summary>
    /// Where signs overlap, the first match in the dictionary wins.
    /// </summary>
    [OnlyAlive] public WorldMapLandmark? ReturnLandmarkBySign(Vector2 pointer) =>
        _landmarks.Values.FirstOrDefault(place => place.HasSignAt(pointer)).OrNull()?.Landmark;

    /// <summary>
    /// A snapshot: the alphas are copied into a new array, so later scouting doesn't alter it.
    /// </summary>
    public WorldMapFogOfWar.PersistentData ReturnFogOfWarPersistentData() => new(_fogOfWar);

    public void RestoreLastTileFOW() => _fogOfWar.RestoreLastTileAlphas();

    /// <summary>
    /// With a west edge at 1000 and an interval of 300, x = 1650 gives 2. Floor, since a bare cast
    /// would turn -0.5 into 0 and count a place west of the tile as inside. Callers must limit the
    /// result themselves.
    /// </summary>
    int ClusterAt(float x) => (int)MathF.Floor((x - WorldTile.WorldBounds.X) / _landmarksInterval);

    IEnumerator SpawnVisuals()
    {
        // The nearest to the town first.
        var townheart = WorldManager.TryReturnWorld(out var world) ? world.TownheartMapPosition : Vector2.Zero;
        // Sorted once into a list, so a town that moves while the routine runs doesn't change the
        // order.
        foreach (var place in WorldTile.Places.OrderBy(place => place.WorldPosition2D.DistanceToSquared(townheart)).ToList())
        {
            // Asked again at each step, because frames pass in between and the tile may be gone.
            if (!this.Exists()) yield break;
            // Whatever isn't a patch must be a LandmarkSpawner, or the cast throws. A landmark
            // that added nothing costs no frame.
            if (place is PointOfInterestSpawner patch) SpawnPointOfInterestVisual(patch);
            else if (!SpawnLandmarkVisual((LandmarkSpawner)place)) continue;
            yield return null;
        }
    }

    /// <summary>
    /// True when a new piece was set out. It can be called repeatedly for the same spawner, which
    /// the events, the routine and TryReturnPointOfInterest all rely on.
    /// </summary>
    bool SpawnLandmarkVisual(LandmarkSpawner spawner)
    {
        if (spawner.LandmarkBehaviour is not { } behaviour) return false;
        // The same behaviour keeps its piece; a different one has it replaced.
        if (_landmarks.TryGetValue(spawner, out var shown) && shown.Landmark.LandmarkBehaviour == behaviour) return false;
        // The story has put another landmark in this place.
        DestroyLandmarkVisual(spawner);
        var scoutable = _landmarks[spawner] = _scoutableLandmarkPrefab.InstantiateOnMap(Transform);
        scoutable.Transform.LocalPosition = spawner.TilePosition.Vector3TopDown(0);
        var landmark =
            (behaviour.MapPrefab.OrNull() ?? _landmarkPrefab).InstantiateOnMap(scoutable.Transform).Get<WorldMapLandmark>()!;
        // The landmark is initialized before the piece that carries it is handed it.
        landmark.Initialize(spawner);
        scoutable.Initialize(landmark);
        // Clamped so that a landmark on or past an edge still has a strip: with 4 strips, one
        // exactly on the east edge gets index 4 and goes into strip 3.
        _landmarkClusters[Math.Clamp(ClusterAt(spawner.WorldPosition.X), 0, _landmarkClusters.Length - 1)].Add(landmark);
        return true;
    }

    void DestroyLandmarkVisual(LandmarkSpawner spawner)
    {
        // A spawner without a piece is no error, so callers needn't check first.
        if (!_landmarks.Remove(spawner, out var scoutable)) return;
        // Goes through all strips instead of working out the index again; removing from a list
        // that lacks the landmark does nothing.
        foreach (var cluster in _landmarkClusters) cluster.Remove(scoutable.Landmark);
        scoutable.TearDown();
    }

    void SpawnPointOfInterestVisual(PointOfInterestSpawner spawner)
    {
        // The entry outlasts the piece, so a patch that was fished out isn't set out again.
        if (_pointsOfInterest.ContainsKey(spawner)) return;
        var prefab = spawner.Properties.MapPrefab.OrNull() ?? _pointOfInterestPrefab;
        (_pointsOfInterest[spawner] = prefab.InstantiateOnMap(Transform)).Initialize(spawner);
    }
}
