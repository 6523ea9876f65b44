/*
 * Scales its visual to 1 or 0 as the town crosses a radius, at once on start and with a tween
 * later.
 */
namespace WrackleGame;

/// <summary>Something on the chart that pops up while the town is near.</summary>
public sealed class WorldMapProximityDisplay : Component
{
    [Authored] SceneObject _visual = null!;
    [Authored] float _range = 225;

    bool _isActive;
    Routine? _tween;

    /// <summary>
    /// Compares squares, so a range of 225 tests against 50625, and the edge itself counts as near.
    /// </summary>
    bool IsTownNear => WorldMapManager.WorldMap!.Townheart.Position.DistanceToSquared(Transform.Position) <= _range * _range;

    protected override void OnStarted() => _visual.Transform.LocalScale = new((_isActive = IsTownNear) ? 1 : 0);

    protected override void OnFrame()
    {
        if (_isActive == IsTownNear) return;
        _isActive = !_isActive;
        // Otherwise an unfinished tween would go on setting the same scale.
        Tweener.StopTween(_tween);
        _tween = Tweener.StartTween(WorldMapLandmark.PopTime, _isActive ? Easing.BounceOut : Easing.BounceIn, true,
            new TransformScaleTweener(_visual.Transform, _isActive ? 1 : 0));
    }
}
