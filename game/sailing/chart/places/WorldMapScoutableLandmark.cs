namespace WrackleGame;

/// <summary>
/// Shows as much of a landmark as is known: nothing, a rumour if it is a lookout, or its piece on its outline.
/// </summary>
public sealed class WorldMapScoutableLandmark : Component
{
    [Authored] SceneObject _rumoredVisual = null!;
    [Authored] WorldMapLandmarkMarker _marker = null!;

    bool _isShown;

    public WorldMapLandmark Landmark { get; private set; } = null!;

    public WorldMapLandmarkMarker Marker => _marker;

    public void Initialize(WorldMapLandmark landmark)
    {
        Landmark = landmark;
        SceneObject.Name = $"{landmark.Spawner.Name} ({landmark.Spawner.RegionType})";
        _marker.Initialize(landmark);
        OnSpawnerUpdated(landmark.Spawner);
        landmark.Spawner.UpdatedEvent.Add(OnSpawnerUpdated);
    }

    /// <summary>Not left to the hook: a piece that was never shown gets none.</summary>
    public void TearDown()
    {
        Landmark.ReleaseCollider();
        SceneObject.Destroy();
    }

    void OnSpawnerUpdated(ISpawner spawner)
    {
        var isLookout = Landmark.LandmarkBehaviour.ReturnHasLandmarkActionReference<LandmarkActionRevealMap>();
        _rumoredVisual.SetActive(spawner.ScoutingState == ScoutingState.Rumored && isLookout);
        if (spawner.ScoutingState >= ScoutingState.Confirmed && !_isShown) ShowLandmark();
    }

    void ShowLandmark()
    {
        _isShown = true;
        var settings = LandmarkSettings.Instance;
        settings.LandmarkPolygonVisual.OrNull()?.InstantiateOnMap(Transform).Get<WorldMapLandmarkPolygonVisual>()!
            .Initialize(Landmark);
        if (settings.MapMooringPointPrefab.Exists() && Landmark.ReturnMooringOffset() is { } mooring)
            settings.MapMooringPointPrefab.InstantiateOnMap(Transform).Transform.LocalPosition = mooring;
        Landmark.Show(instant: !SceneObject.ActiveInHierarchy || LoadingScreen.IsLoading);
    }
}
