namespace WrackleGame;

/// <summary>
/// The sign over a landmark that a bearing points to. Of several bearings the tracked quest's shows, else the oldest.
/// </summary>
public sealed class WorldMapLandmarkMarker : Component
{
    [Authored] BearingSign _disc = null!;

    readonly List<IWorldMapCompassBearingTarget> _activeBearingTargets = [];
    WorldMapLandmark _landmark = null!;

    public void Initialize(WorldMapLandmark landmark)
    {
        _landmark = landmark;
        SetBearing(landmark.LandmarkSpawner, IsBearingFeatureActive(landmark.LandmarkSpawner));
        // A quest may point here before the piece is set out.
        foreach (var target in WorldMapManager.WorldMap?.Compass.Targets ?? []) UpdateBearing(target, isWithdrawn: false);
    }

    protected override void OnFrame()
    {
        if (_activeBearingTargets is [var shown, ..] && !IsBearingFeatureActive(shown)) SetBearing(shown, false);
        _disc.SceneObject.SetActive(!_landmark.IsArriving);
        if (_activeBearingTargets is [var oldest, ..]) _disc.Show(_activeBearingTargets.Find(BearingSign.IsTracked) ?? oldest);
    }

    public void UpdateBearing(IWorldMapCompassBearingTarget target, bool isWithdrawn)
    {
        if (target.IsBearingTo(_landmark.Spawner)) SetBearing(target, !isWithdrawn && IsBearingFeatureActive(target));
    }

    public bool IsAt(Vector2 pointer) => WorldMapLandmark.IsSignAt(_disc.SceneObject, pointer);

    static bool IsBearingFeatureActive(IWorldMapCompassBearingTarget target) =>
        target.IsBearingActive() && target.BearingFeatures.HasFlag(BearingFeatures.Marker);

    void SetBearing(IWorldMapCompassBearingTarget target, bool isActive)
    {
        if (isActive) _activeBearingTargets.AddUnique(target);
        else _activeBearingTargets.Remove(target);
        SceneObject.SetActive(_activeBearingTargets.Count > 0);
        if (_activeBearingTargets is [var shown, ..]) _disc.Show(shown);
    }
}
