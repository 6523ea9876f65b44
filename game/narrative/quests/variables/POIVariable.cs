namespace WrackleGame;

/// <summary>
/// A patch of debris: the nearest of its kind, or a new one. Not saved: after a load a quest whose objectives had begun finds the
/// nearest again, however far behind the town that lies.
/// </summary>
public sealed class POIVariable : QuestVariableBase
{
    public enum SpawnMode { Distance = 0, Triangulation = 1 }

    const int Iterations = 100;
    const float LandmarkRadius = 150;

    [Authored] PointOfInterestProperties? _poiProperties;
    [Authored] SpawnMode _spawnMode;
    [Authored] float _distanceX = 1500, _distanceY = 500;

    /// <summary>Triangulation places the patch amid the nearest landmarks of these kinds.</summary>
    [Authored] LandmarkBehaviourProviderReference[] _landmarks = [];
    [Authored] float _radius = 250;

    PointOfInterestSpawner? _spawner;

    public PointOfInterestProperties? Kind => _poiProperties;

    public override QuestVariableType Type => QuestVariableType.PointOfInterest;

    public override bool Initialize()
    {
        if (_spawner is not null) return true;
        if (_poiProperties is not { } kind || !WorldManager.TryReturnWorld(out var world)) return false;
        if ((_spawner = FindNearest(world, kind)) is not null) return true;
        if (_spawnMode == SpawnMode.Distance)
            return world.TrySpawnPointOfInterest(out _spawner, kind, _distanceX, _distanceY, _radius, Iterations, LandmarkRadius);
        return Triangulate(world) is { } middle
            && world.TrySpawnPointOfInterest(out _spawner, kind, middle, _radius, Iterations, LandmarkRadius);
    }

    public override bool Validate() => !IsReferencedByActiveObjective() || _spawner?.WorldTile?.IsActive == true;

    public override bool ConditionsAreMet(QuestProperties questProperties)
    {
        if (_poiProperties is null)
            Log.Error($"POI variable conditions for quest '{questProperties}' are not met, POI spawner is NULL!");
        return _poiProperties is not null;
    }

    public override T? Get<T>() where T : class
    {
        Initialize();
        return _spawner as T ?? _poiProperties as T;
    }

    public override void RestoreReferences()
    {
        // Whoever was still speaking of it hasn't dropped anything yet.
        if (OwningQuest is null) return;
        if (_poiProperties is { } kind && WorldManager.TryReturnWorld(out var world)) _spawner = world.GetNearestPOIOfType(kind);
    }

    /// <summary>
    /// Not one that an earlier try has left behind: a caller's quest would fail as soon as it is taken up again.
    /// </summary>
    static PointOfInterestSpawner? FindNearest(World world, PointOfInterestProperties kind)
    {
        var town = world.ShownTownheartPosition;
        var westmost = town.X - GameSettings.Instance!.GameplaySettings.RadioMessageFailDistance;
        return world.AllPointsOfInterest.Where(patch => patch.Properties == kind && patch.WorldPosition.X >= westmost)
            .MinBy(patch => patch.WorldPosition.DistanceToSquared(town));
    }

    Vector3? Triangulate(World world)
    {
        var (sum, count) = (Vector3.Zero, 0);
        foreach (var kind in _landmarks)
        {
            if (world.GetNearestLandmarkOfType(kind) is { } landmark) (sum, count) = (sum + landmark.WorldPosition, count + 1);
            else Log.Error($"Unable to find '{kind}' for POI triangulation");
        }
        return count > 0 ? sum / count : null;
    }
}
