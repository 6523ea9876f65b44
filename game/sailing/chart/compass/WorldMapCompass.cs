using System.Runtime.InteropServices;

namespace WrackleGame;

/// <summary>
/// The ring round the town, as wide as drifters swim, with a needle for each place that is looked for. It keeps its north.
/// </summary>
public sealed class WorldMapCompass : Component
{
    [Authored] WorldMapTownheart _townheart = null!;
    [Authored] WorldMapCompassBearing _bearingPrefab = null!;
    /// <summary>Drawn for a radius of 1.</summary>
    [Authored] Transform _rose = null!;
    [Authored] Transform _letters = null!;
    /// <summary>Pixels. Round a smaller ring the letters stand as if it were so wide, or they would lie on the town.</summary>
    [Authored] float _leastRadiusForLetters = 60;

    readonly List<IWorldMapCompassBearingTarget> _targets = [];
    readonly List<WorldMapCompassBearing> _bearings = [];

    public IReadOnlyList<IWorldMapCompassBearingTarget> Targets => _targets;

    /// <summary>The one whose sign is under the pointer.</summary>
    public IWorldMapCompassBearingTarget? PointedTarget => _bearings.Find(bearing => bearing.IsPointedAt).OrNull()?.Target;

    public static bool HasBearingTo(WorldMapScoutingId scoutingId) => ReturnBearingCount(scoutingId) > 0;

    public static int ReturnBearingCount(WorldMapScoutingId scoutingId) =>
        WorldMapManager.WorldMap?.Compass._targets.Count(target => target.IsBearingTo(scoutingId)) ?? 0;

    public void Initialize()
    {
        _rose.LocalScale = new(GameplaySettings.ReturnSwimmingRadius());
        // A load has brought its bearings before there was a compass to hear of them.
        var landmarks = GameManager.WorldManager!.World!.Tiles.SelectMany(tile => tile.Landmarks);
        _targets.AddRange(landmarks.Where(landmark => IsBearingFeatureActive(landmark) && landmark.BearingIcon is not null));
        GameEventDispatcher.AddListener(GameEventType.CompassBearingTargetUpdate, OnBearingEvent);
        GameEventDispatcher.AddListener(GameEventType.DeactivateCompassBearingTarget, OnBearingEvent);
    }

    protected override void OnLateFrame()
    {
        Transform.Position = _townheart.Position;
        var unitsPerPixel = WorldMapManager.WorldMap!.WorldCameraController.UnitsPerPixel;
        _letters.LocalScale = new(MathF.Max(1, _leastRadiusForLetters * unitsPerPixel / GameplaySettings.ReturnSwimmingRadius()));
        for (var i = 0; i < _bearings.Count; i++) _bearings[i].LineUpBehind(CollectionsMarshal.AsSpan(_bearings)[..i]);
    }

    public void UpdateBearings()
    {
        // Their tile has been left behind.
        _targets.RemoveAll(target => target is LandmarkSpawner { WorldTile.IsActive: false });
        var count = 0;
        var town = _townheart.Position;
        foreach (var target in _targets.Where(IsBearingFeatureActive).OrderBy(one => Vector3.Distance(one.WorldPosition, town)))
        {
            if (count == _bearings.Count) _bearings.Add(_bearingPrefab.InstantiateOnMap(Transform));
            _bearings[count++].Activate(_townheart, target);
        }
        foreach (var spare in _bearings.Skip(count)) spare.SceneObject.SetActive(false);
    }

    static bool IsBearingFeatureActive(IWorldMapCompassBearingTarget target) =>
        target.IsBearingActive() && target.BearingFeatures.HasFlag(BearingFeatures.Compass);

    void OnBearingEvent(GameEvent? gameEvent)
    {
        if (gameEvent is not MapEvent { BearingTarget: { } target }) return;
        if (gameEvent.EventType != GameEventType.CompassBearingTargetUpdate || !IsBearingFeatureActive(target))
            _targets.Remove(target);
        else if (target.BearingIcon is not null) _targets.AddUnique(target);
        else Log.Error($"Bearing target \"{target}\" wants to be activated but doesn't have a valid bearing icon!", this);
        UpdateBearings();
    }
}
