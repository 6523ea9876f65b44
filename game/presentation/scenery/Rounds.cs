using System.Numerics;
using Keel;

namespace WrackleGame;

/// <summary>Goes round from point to point for ever and looks where it goes.</summary>
public sealed class Rounds : Component
{
    [Authored] Vector3[] _points = [];
    [Authored] float _speed = 1;

    /// <summary>Seconds of rest at every point.</summary>
    [Authored] float _rest;

    int _next;
    float _waits;

    protected override void OnFrame()
    {
        if (_points.Length == 0) return;
        _waits -= Clock.Delta;
        if (_waits > 0) return;

        var goal = _points[_next];
        var way = (goal - Transform.LocalPosition) with { Y = 0 };
        if (way.LengthSquared() > 0.001f)
            Transform.LocalRotation = Angles.TurnTowards(Transform.LocalRotation, Angles.LookRotation(way), Clock.Delta * 240);
        Transform.LocalPosition = Numbers.MoveTowards(Transform.LocalPosition, goal, _speed * Clock.Delta);
        if (!Transform.LocalPosition.Near(goal)) return;
        _next = (_next + 1) % _points.Length;
        _waits = _rest;
    }
}
