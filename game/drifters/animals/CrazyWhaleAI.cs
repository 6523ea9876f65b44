namespace WrackleGame;

/// <summary>Swims a loop of waypoints in wide arcs, and blows while it is at the surface.</summary>
public sealed class CrazyWhaleAI : Component
{
    const float Reach = 5, DegreesPerSecond = 5;

    [Authored] float _whaleSpeed = 2;
    [Authored] Vector3[] _waypoints = [];
    [Authored] int _targetWaypoint;
    [Authored] Particles _spout = null!;
    /// <summary>Seconds.</summary>
    [Authored] float _breathInterval = 7;

    float _nextBreath;

    protected override void OnStarted()
    {
        Transform.Position = _waypoints[_targetWaypoint];
        Transform.Rotation = Angles.LookRotation(_waypoints[(_targetWaypoint + 1) % _waypoints.Length] - Transform.Position);
    }

    protected override void OnFrame()
    {
        if (Vector3.Distance(Transform.Position, _waypoints[_targetWaypoint]) < Reach)
            _targetWaypoint = (_targetWaypoint + 1) % _waypoints.Length;
        var wanted = Angles.LookRotation(_waypoints[_targetWaypoint] - Transform.Position);
        Transform.Rotation = Angles.TurnTowards(Transform.Rotation, wanted, DegreesPerSecond * Clock.Delta);
        Transform.Position += Transform.Forward * _whaleSpeed * Clock.Delta;

        if (_spout.Transform.Position.Y < 0 || Clock.Now < _nextBreath) return;
        _nextBreath = Clock.Now + _breathInterval;
        _spout.Play();
    }
}
