namespace WrackleGame;

/// <summary>Foam behind a boat, and its sound, while it is under way.</summary>
public sealed class BoatWakeController : Component
{
    [Authored] SoundSource? _sound;

    List<RateOverDistance> _rateOverDistances = [];
    Navigator? _navigator;
    Vector3 _previousPosition;
    bool _isNavigating;

    protected override void OnStarted() =>
        (_rateOverDistances, _navigator) = (GetAllInChildren<RateOverDistance>(), GetInParents<Navigator>());

    // By the frame, as boats move: of several physics steps in one frame, all but the first would find it at rest.
    protected override void OnLateFrame()
    {
        if (Clock.Delta == 0) return;
        var position = Transform.Position.Leveled();
        var isUnderWay = !_navigator.Exists() || IsNavigating(_navigator.State);
        var speed = isUnderWay ? Vector3.Distance(position, _previousPosition) / Clock.Delta : 0;
        foreach (var emitter in _rateOverDistances) emitter.SetParticleSpeed(MathF.Min(speed, 1));
        if (_sound.Exists()) _sound.Enabled = speed > 1;
        _previousPosition = position;
    }

    /// <summary>Not in the first moment of a trip, when the last position may be an old one.</summary>
    bool IsNavigating(NavigatorState state)
    {
        var wasNavigating = _isNavigating;
        _isNavigating = state == NavigatorState.Navigating;
        return wasNavigating && _isNavigating;
    }
}
