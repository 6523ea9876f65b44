namespace WrackleGame;

/// <summary>One needle of the compass, with its target's sign and distance. It hides for a target within the ring.</summary>
public sealed class WorldMapCompassBearing : Component
{
    [Authored] Transform _rotationContainer = null!;
    [Authored] Image _icon = null!;
    [Authored] Label _distanceText = null!;
    /// <summary>Shrinks by the curve as the town leaves its target that far to the west.</summary>
    [Authored] Transform _sign = null!;
    [Authored] float _visibleDistance = 2000;
    [Authored] Curve _visibilityCurve = null!;
    [Authored] SceneObject _arrow = null!;
    /// <summary>Pixels that sign and distance take up.</summary>
    [Authored] float _room = 48;

    WorldMapTownheart _townheart = null!;
    bool _hasArrow = true;

    public IWorldMapCompassBearingTarget Target { get; private set; } = null!;

    /// <summary>Counted outwards from the ring.</summary>
    public int Row { get; private set; }

    bool IsShown => _rotationContainer.SceneObject.ActiveInHierarchy;

    /// <summary>Of its row.</summary>
    float Radius => GameplaySettings.ReturnSwimmingRadius() + Row * Room;

    float Room => _room * WorldMapManager.WorldMap!.WorldCameraController.UnitsPerPixel;

    /// <summary>Needles that point nearly the same way stand one behind the other, and share the outermost arrow.</summary>
    public void LineUpBehind(ReadOnlySpan<WorldMapCompassBearing> nearer)
    {
        (Row, _hasArrow) = (0, true);
        foreach (var inner in nearer)
        {
            if (inner.Row != Row || !IsShown || !inner.IsShown) continue;
            if (Vector3.Distance(Transform.Forward, inner.Transform.Forward) * Radius >= Room) continue;
            (Row, inner._hasArrow) = (Row + 1, false);
        }
    }

    public void Activate(WorldMapTownheart townheart, IWorldMapCompassBearingTarget target)
    {
        (_townheart, Target, _icon.Sprite) = (townheart, target, target.BearingIcon);
        SceneObject.SetActive(true);
        UpdateBearing();
    }

    protected override void OnLateFrame() => UpdateBearing();

    void UpdateBearing()
    {
        var (way, radius) = ((Target.WorldPosition - _townheart.Position).Leveled(), GameplaySettings.ReturnSwimmingRadius());
        var size = new Vector3(_visibilityCurve.Evaluate((-way.X / _visibleDistance).Clamp01()));
        _rotationContainer.SceneObject.SetActive(way.Length() > radius);
        _rotationContainer.LocalPosition = new(0, 0, Radius);
        _arrow.SetActive(_hasArrow);
        (_rotationContainer.LocalScale, _sign.LocalScale) = (size * WorldMapLandmark.Scale, size);
        _distanceText.Text = $"{(int)way.Length()}";
        Transform.Rotation = Angles.LookRotation(way);
    }
}
