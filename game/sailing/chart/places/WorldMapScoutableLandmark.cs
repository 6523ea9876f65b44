namespace WrackleGame;

/// <summary>
/// Shows as much of a landmark as is known: nothing, a rumour if it is a lookout, or its piece on its outline.
/// </summary>
public sealed class WorldMapScoutableLandmark : Component
{
    [Authored] SceneObject _rumoredVisual = null!;
    /// <summary>The part of it that pops up, and shrinks away again.</summary>
    [Authored] Transform _rumorDisc = null!;
    [Authored] WorldMapLandmarkMarker _marker = null!;

    bool _isRumored, _isShown;
    Routine? _pop;

    public WorldMapLandmark Landmark { get; private set; } = null!;

    public WorldMapLandmarkMarker Marker => _marker;

    bool IsWatched => SceneObject.ActiveInHierarchy && !LoadingScreen.IsLoading;

    public void Initialize(WorldMapLandmark landmark)
    {
        Landmark = landmark;
        SceneObject.Name = $"{landmark.Spawner.Name} ({landmark.Spawner.RegionType})";
        _marker.Initialize(landmark);
        OnSpawnerUpdated(landmark.Spawner);
        landmark.Spawner.UpdatedEvent.Add(OnSpawnerUpdated);
    }

    /// <summary>One of those that hang over it.</summary>
    public bool HasSignAt(Vector2 pointer) => _marker.IsAt(pointer) || Landmark.HasSignAt(pointer);

    /// <summary>Not left to the hook: a piece that was never shown gets none.</summary>
    public void TearDown()
    {
        Landmark.ReleaseCollider();
        SceneObject.Destroy();
    }

    void OnSpawnerUpdated(ISpawner spawner)
    {
        var isLookout = Landmark.LandmarkBehaviour.ReturnHasLandmarkActionReference<LandmarkActionRevealMap>();
        // What the chart has already is no rumour.
        ShowRumor(spawner.ScoutingState == ScoutingState.Rumored && isLookout && !Landmark.IsActive);
        if (spawner.ScoutingState >= ScoutingState.Confirmed && !_isShown) ShowLandmark();
    }

    void ShowRumor(bool isRumored)
    {
        if (isRumored == _isRumored) return;
        _isRumored = isRumored;
        Tweener.StopTween(_pop);
        _rumoredVisual.SetActive(isRumored || IsWatched);
        _rumorDisc.LocalScale = new(IsWatched && isRumored ? 0 : 1);
        if (IsWatched)
            _pop = Tweener.StartTween(WorldMapLandmark.PopTime, isRumored ? Easing.BounceOut : Easing.BounceIn, true,
                new TransformScaleTweener(_rumorDisc, isRumored ? 1 : 0));
    }

    void ShowLandmark()
    {
        _isShown = true;
        var settings = LandmarkSettings.Instance;
        settings.LandmarkPolygonVisual.OrNull()?.InstantiateOnMap(Transform).Get<WorldMapLandmarkPolygonVisual>()!
            .Initialize(Landmark);
        if (settings.MapMooringPointPrefab.Exists() && Landmark.ReturnMooringOffset() is { } mooring)
            settings.MapMooringPointPrefab.InstantiateOnMap(Transform).Transform.LocalPosition = mooring;
        Landmark.Show(instant: !IsWatched);
    }
}
