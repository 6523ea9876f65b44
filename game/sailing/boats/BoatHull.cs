using System.Collections;

namespace WrackleGame;

/// <summary>
/// What is seen of a boat, with its crew and load. The boat itself jumps between a berth and the open water before it; the hull
/// glides that way, and pitches and rolls with the waves.
/// </summary>
public sealed class BoatHull : Component
{
    const float HalfLength = 2, HalfBeam = 1;

    [Authored] float _dockingTime = 2.5f, _leavingTime = 2;
    [Authored] Animator? _animator;

    Boat _boat = null!;
    Transform? _berth;
    (Vector3 Position, float Heading) _glideStart;
    float _glideTime, _glideDuration;

    bool IsGliding => _glideTime < _glideDuration;

    protected override void OnCreated() => _boat = GetInParents<Boat>()!;

    protected override void OnLateFrame()
    {
        var goal = _berth.OrNull() ?? _boat.Transform;
        var (position, heading) = (goal.Position, goal.Rotation.Euler().Y);
        if (IsGliding)
        {
            var share = Numbers.SmoothStep(0, 1, (_glideTime += Clock.Delta) / _glideDuration);
            position = Vector3.Lerp(_glideStart.Position, position, share);
            heading = Angles.Lerp(_glideStart.Heading, heading, share);
        }
        var level = Angles.FromEuler(0, heading, 0);
        var (pitch, roll) =
            (Slope(position, level, Vector3.UnitZ * HalfLength), Slope(position, level, Vector3.UnitX * HalfBeam));
        Transform.Position = position.SetY(_boat.Transform.Position.Y + Waves.LiftAt(position.X, position.Z));
        Transform.Rotation = Angles.FromEuler(-pitch, heading, roll);
        _animator.OrNull()?.SetBool("Working", IsGliding || _boat.Navigator.State == NavigatorState.Navigating);
    }

    /// <summary>Ends when it lies in the berth, where it waits for the boat to be moored.</summary>
    public IEnumerator Dock(Transform berth)
    {
        GlideTo(berth, _dockingTime);
        while (IsGliding) yield return null;
    }

    /// <summary>From where it is now, to wherever the boat is put and sails.</summary>
    public void Leave() => GlideTo(null, _leavingTime);

    public void Settle() => GlideTo(null, 0);

    /// <summary>In degrees, from the water on one side of the place to that on the other.</summary>
    static float Slope(Vector3 place, Quaternion level, Vector3 arm)
    {
        var reach = Vector3.Transform(arm, level);
        var rise = Waves.ShownHeightAt(place.X + reach.X, place.Z + reach.Z)
            - Waves.ShownHeightAt(place.X - reach.X, place.Z - reach.Z);
        return float.RadiansToDegrees(MathF.Atan2(rise, 2 * arm.Length()));
    }

    void GlideTo(Transform? berth, float duration) =>
        (_berth, _glideStart, _glideTime, _glideDuration) =
            (berth, (Transform.Position, Transform.Rotation.Euler().Y), 0, duration);
}
