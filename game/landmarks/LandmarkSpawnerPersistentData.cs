namespace WrackleGame;

/// <summary>A landmark place in its tile's record.</summary>
[Serializable]
public sealed class LandmarkSpawnerPersistentData(LandmarkSpawner spawner)
{
    readonly int _landmarkBehaviourIndex = spawner.LandmarkBehaviour?.GetIndex() ?? -1;
    readonly LandmarkPersistentData? _persistentData = Capture(spawner);
    readonly Vector3 _position = spawner.TilePosition.Vector3TopDown(0);
    readonly Quaternion _rotation = spawner.Rotation;
    readonly ScoutingState _scoutingState = spawner.ScoutingState;
    readonly BearingFeatures _bearingFeatures = spawner.BearingFeatures;
    readonly BearingIconType _bearingIconOverride = spawner.BearingIconOverride;
    readonly bool _wasSelected = spawner.LandmarkBehaviour?.WasSelected ?? false;
    readonly bool _wasInSight = spawner.LandmarkBehaviour?.WasInSight ?? false;

    [field: NonSerialized]
    public LandmarkSpawner? Instance { get; private set; } = spawner;

    bool IsInScene => Instance?.LandmarkBehaviour?.Landmark.Exists() ?? false;

    /// <summary>
    /// A landmark of a kind that the game no longer has leaves its place free, so that the others keep their numbers.
    /// </summary>
    public void Restore(WorldTile worldTile)
    {
        LandmarkBehaviour? definition = null;
        if (_landmarkBehaviourIndex >= 0)
            PersistenceManager.TryReturnPropertiesReference(_landmarkBehaviourIndex, out definition);
        _persistentData?.Restore();
        var restored = Instance = new(definition, _position, _rotation, _persistentData);
        restored.SetScoutingState(_scoutingState);
        if (restored.LandmarkBehaviour is { } behaviour)
            (behaviour.WasSelected, behaviour.WasInSight) = (_wasSelected, _wasInSight);
        // The compass listens only once the game runs.
        if (_bearingFeatures != BearingFeatures.None)
            FinalUpdate.RegisterGameStartOneShot(() => restored.SetBearingFeatures(_bearingFeatures, _bearingIconOverride));
        worldTile.AddLandmarkSpawner(restored);
    }

    public void PopulateReferences()
    {
        if (IsInScene) _persistentData?.PopulateReferences();
    }

    public void RestoreReferences()
    {
        if (IsInScene) _persistentData?.RestoreReferences();
    }

    // Far from the town only the kept record knows the heaps and what was paid; only who waits there can have changed.
    static LandmarkPersistentData? Capture(LandmarkSpawner spawner)
    {
        var behaviour = spawner.LandmarkBehaviour;
        if (behaviour is null || behaviour.Landmark.Exists() || spawner.PersistentData is not { } kept)
            return LandmarkPersistentData.TryReturnLandmarkPersistentData(out var fresh, behaviour) ? fresh : null;
        if (behaviour is ActionsBehaviour actions
            && actions.TryReturnAction<LandmarkActionRescue>(out var rescue, includeCompleted: true)
            && kept.Behaviour is { } records
            && records.TryGetActionPersistentData<LandmarkActionRescue.PersistentData>(out var waiting)) waiting.Capture(rescue);
        return kept;
    }
}
