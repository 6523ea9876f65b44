namespace WrackleGame;

/// <summary>
/// One needle of the compass, with its target's sign and distance. Within the ring a landmark has a sign of its own; any other
/// target gets the needle's.
/// </summary>
public sealed class WorldMapCompassBearing : Component
{
    [Authored] Transform _rotationContainer = null!;
    [Authored] BearingSign _disc = null!;
    [Authored] Label _distanceText = null!, _nameText = null!;
    [Authored] WorldMapHoverNote _hoverNote = null!;
    /// <summary>
    /// Shrinks away by the curve as the town leaves its target that far to the west; a quest's only to a limit.
    /// </summary>
    [Authored] Transform _sign = null!;
    [Authored] float _visibleDistance = 2000;
    [Authored] Curve _visibilityCurve = null!;
    [Authored] float _leastQuestSize = 0.8f;
    [Authored] SceneObject _arrow = null!;
    /// <summary>Pixels that sign and distance take up.</summary>
    [Authored] float _room = 60;
    /// <summary>Pixels kept clear round the town, also when the view is so far away that the ring is smaller.</summary>
    [Authored] float _clearance = 80;

    WorldMapTownheart _townheart = null!;
    bool _hasArrow = true;

    public IWorldMapCompassBearingTarget Target { get; private set; } = null!;

    /// <summary>Counted outwards from the ring.</summary>
    public int Row { get; private set; }

    public bool IsShown => _rotationContainer.SceneObject.ActiveInHierarchy;

    public bool IsPointedAt => _hoverNote.IsPointedAt;

    /// <summary>Of its row.</summary>
    float Radius => Math.Max(GameplaySettings.ReturnSwimmingRadius(), Clearance) + Row * Room;

    float Clearance => _clearance * UnitsPerPixel;

    float Room => _room * UnitsPerPixel;

    static float UnitsPerPixel => WorldMapManager.WorldMap!.WorldCameraController.UnitsPerPixel;

    /// <summary>Needles that point nearly the same way stand one behind the other, and share the outermost arrow.</summary>
    public void LineUpBehind(ReadOnlySpan<WorldMapCompassBearing> nearer)
    {
        for ((Row, _hasArrow) = (0, true); FindInTheWay(nearer) is { } inner; Row++) inner._hasArrow = false;
    }

    public void Activate(WorldMapTownheart townheart, IWorldMapCompassBearingTarget target)
    {
        (_townheart, Target, _nameText.Text) = (townheart, target, target.BearingName);
        SceneObject.SetActive(true);
        UpdateBearing();
    }

    protected override void OnLateFrame() => UpdateBearing();

    WorldMapCompassBearing? FindInTheWay(ReadOnlySpan<WorldMapCompassBearing> nearer)
    {
        foreach (var inner in nearer)
        {
            if (inner.Row != Row || !IsShown || !inner.IsShown) continue;
            if (Vector3.Distance(Transform.Forward, inner.Transform.Forward) * Radius < Room) return inner;
        }
        return null;
    }

    void UpdateBearing()
    {
        var (way, radius) = ((Target.WorldPosition - _townheart.Position).Leveled(), GameplaySettings.ReturnSwimmingRadius());
        var fade = _visibilityCurve.Evaluate((-way.X / _visibleDistance).Clamp01());
        var size = new Vector3(Target.Quest is null ? fade : Math.Max(fade, _leastQuestSize));
        var isWithinRing = way.Length() <= radius;
        _rotationContainer.SceneObject.SetActive(size.X > 0 && !(isWithinRing && Target.IsMarkedOnChart));
        _disc.Show(Target);
        Transform.Rotation = Angles.LookRotation(way);
        _rotationContainer.LocalPosition = new(0, 0, isWithinRing ? Math.Max(way.Length(), Clearance) : Radius);
        _arrow.SetActive(_hasArrow && !isWithinRing);
        (_rotationContainer.LocalScale, _sign.LocalScale) = (size * WorldMapLandmark.Scale, size);
        _distanceText.Text = $"{(int)way.Length()} m";
    }
}
