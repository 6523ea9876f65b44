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

    WorldMapTownheart _townheart = null!;

    public IWorldMapCompassBearingTarget Target { get; private set; } = null!;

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
        _rotationContainer.LocalPosition = new(0, 0, radius);
        (_rotationContainer.LocalScale, _sign.LocalScale) = (size * WorldMapLandmark.Scale, size);
        _distanceText.Text = $"{(int)way.Length()}";
        Transform.Rotation = Angles.LookRotation(way);
    }
}
