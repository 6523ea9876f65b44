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

    public RectTransform Sign => (RectTransform)_sign;

    public RectTransform Distance => _distanceText.RectTransform;

    public bool IsPointedAt => _hoverNote.IsPointedAt;

    /// <summary>Of its row.</summary>
    float Radius => Math.Max(GameplaySettings.ReturnSwimmingRadius(), Clearance) + Row * Room;

    float Clearance => _clearance * UnitsPerPixel;

    float Room => _room * UnitsPerPixel;

    static float UnitsPerPixel => WorldMapManager.WorldMap!.WorldCameraController.UnitsPerPixel;

    /// <summary>
    /// Needles that point nearly the same way stand one behind the other, and share the outermost arrow. None hides a landmark.
    /// </summary>
    public void LineUpBehind(ReadOnlySpan<WorldMapCompassBearing> nearer)
    {
        (Row, _hasArrow) = (0, true);
        while (true)
        {
            if (FindInTheWay(nearer) is { } inner) inner._hasArrow = false;
            else if (!HidesLandmark()) break;
            Row++;
        }
    }

    public void Activate(WorldMapTownheart townheart, IWorldMapCompassBearingTarget target)
    {
        (_townheart, Target, _nameText.Text) = (townheart, target, target.BearingName);
        SceneObject.SetActive(true);
        UpdateBearing();
    }

    protected override void OnLateFrame()
    {
        UpdateBearing();
        if (!IsShown) return;
        // With an end under a board it would read as another.
        var area = WorldMapManager.WorldMap!.WorldCameraController.ReturnScreenArea(Distance);
        Distance.SceneObject.SetActive(!GameManager.UIManager!.WorldMapCanvas!.IsUnderBoard(area));
    }

    WorldMapCompassBearing? FindInTheWay(ReadOnlySpan<WorldMapCompassBearing> nearer)
    {
        foreach (var inner in nearer)
        {
            if (inner.Row != Row || !IsShown || !inner.IsShown) continue;
            if (Vector3.Distance(Transform.Forward, inner.Transform.Forward) * Radius < Room) return inner;
        }
        return null;
    }

    /// <summary>Beyond its target it would point nowhere, so there it stays.</summary>
    bool HidesLandmark()
    {
        var (town, way) = (_townheart.Position, Vector3.Distance(Target.WorldPosition, _townheart.Position));
        return IsShown && Radius + 2 * Room < way
            && WorldMapManager.WorldMap!.HasPieceWithin((town + Transform.Forward * Radius).Vector2TopDown(), Room * 0.7f);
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
        _rotationContainer.LocalPosition = new(0, 0, KeepInSight(isWithinRing ? Math.Max(way.Length(), Clearance) : Radius));
        _arrow.SetActive(_hasArrow && !isWithinRing);
        (_rotationContainer.LocalScale, _sign.LocalScale) = (size * WorldMapLandmark.Scale, size);
        _distanceText.Text = $"{(int)way.Length()} m";
    }

    /// <summary>Near the town the ring is wider than the view. While the town is in sight, the needle's tip is, too.</summary>
    float KeepInSight(float distance)
    {
        var view = WorldMapManager.WorldMap!.WorldCameraController;
        var (camera, sight, town) = (view.Camera, view.Sight, _townheart.Position);
        var center = camera.WorldToScreen(town).AsVector2();
        if (!sight.Contains(center)) return distance;
        var way = camera.WorldToScreen(town + Transform.Forward * distance).AsVector2() - center;
        var corner = new Vector2(way.X > 0 ? sight.Max.X : sight.X, way.Y > 0 ? sight.Max.Y : sight.Y);
        var shares = Vector2.Abs(corner - center) / Vector2.Abs(way);
        var share = Math.Min(shares.X, shares.Y);
        return share < 1 && camera.ScreenToRay(center + way * share).HitsHeight(0, out var edge)
            ? Vector3.Distance(edge, town)
            : distance;
    }
}
