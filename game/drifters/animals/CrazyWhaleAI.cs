namespace WrackleGame;

/// <summary>
/// Swims a loop of waypoints in wide arcs, blows while it is at the surface, and dives under what is in its way.
/// </summary>
public sealed class CrazyWhaleAI : Component
{
    const float Reach = 5, DegreesPerSecond = 5;

    /// <summary>
    /// Metres: how far it keeps from buildings and landmarks, how far ahead it sees them, and how deep it dives.
    /// </summary>
    const float Berth = 14, LookAhead = 16, DiveDepth = 14;

    /// <summary>Metres a second, and seconds between two looks ahead.</summary>
    const float DiveSpeed = 2.5f, LookInterval = 0.5f;

    [Authored] float _whaleSpeed = 2;
    [Authored] Vector3[] _waypoints = [];
    [Authored] int _targetWaypoint;
    /// <summary>Sinks below the route in a dive.</summary>
    [Authored] Transform _body = null!;
    [Authored] Particles _spout = null!;
    [Authored] SoundEvent? _blowSound;
    /// <summary>Seconds.</summary>
    [Authored] float _breathInterval = 7;

    float _nextBreath, _nextLook;
    bool _isDiving;

    protected override void OnStarted()
    {
        Transform.Position = _waypoints[_targetWaypoint];
        Transform.Rotation = Angles.LookRotation(_waypoints[(_targetWaypoint + 1) % _waypoints.Length] - Transform.Position);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
    }

    protected override void OnFrame()
    {
        if (Vector3.Distance(Transform.Position, _waypoints[_targetWaypoint]) < Reach)
            _targetWaypoint = (_targetWaypoint + 1) % _waypoints.Length;
        var wanted = Angles.LookRotation(_waypoints[_targetWaypoint] - Transform.Position);
        Transform.Rotation = Angles.TurnTowards(Transform.Rotation, wanted, DegreesPerSecond * Clock.Delta);
        Transform.Position += Transform.Forward * _whaleSpeed * Clock.Delta;
        KeepClear();

        if (_spout.Transform.Position.Y < 0 || Clock.Now < _nextBreath) return;
        _nextBreath = Clock.Now + _breathInterval;
        _spout.Play();
        AudioManager.Play(_blowSound, _spout.Transform);
    }

    void KeepClear()
    {
        if (Clock.Now >= _nextLook)
        {
            _nextLook = Clock.Now + LookInterval;
            _isDiving = IsCrowded(Transform.Position) || IsCrowded(Transform.Position + Transform.Forward * LookAhead);
        }
        _body.LocalPosition = new(0,
            Numbers.MoveTowards(_body.LocalPosition.Y, _isDiving ? -DiveDepth : 0, DiveSpeed * Clock.Delta), 0);
    }

    static bool IsCrowded(Vector3 place)
    {
        if (place.Y < -DiveDepth) return false;
        foreach (var construction in Community.PlayerCommunity?.Constructions ?? [])
            if (IsWithin(construction.Transform, Berth)) return true;
        if (!WorldManager.TryReturnWorld(out var world)) return false;
        foreach (var spawner in world.AllLandmarks)
            if (spawner.LandmarkBehaviour?.Landmark.OrNull() is { } landmark
                && IsWithin(landmark.Transform, landmark.ReturnClearanceRadius() + Berth)) return true;
        return false;

        bool IsWithin(Transform thing, float distance) => (thing.Position - place).Leveled().Length() < distance;
    }

    // The route goes with the town, and may now lead through a landmark.
    void OnTownheartMoved(GameEvent? gameEvent) => _body.LocalPosition = new(0, -DiveDepth, 0);
}
