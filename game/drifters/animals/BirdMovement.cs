namespace WrackleGame;

/// <summary>A bird's flight: in arcs towards a point, at cruising height on long legs, or round and round.</summary>
public sealed class BirdMovement : Component
{
    const float Reach = 2, DescentDistance = 25, LookAhead = 10;

    /// <summary>A tighter circle would be a spin on the spot.</summary>
    const float TightestCircle = 3;
    const float DeepestBank = 35, SettlingRate = 5;

    [Authored] float _speed = 10;
    /// <summary>Degrees a second. Keep the turning radius below two metres, or a bird can orbit its target for ever.</summary>
    [Authored] float _rotationSpeed = 300;
    [Authored] float _cruisingAltitude = 18;
    [Authored] RangedFloat _circlingRadiusRange = new(10, 35), _circlingAltitudeOffsetRange = new(-2, 2);
    [Authored] float _circleRadiusIncreaseSpeed = 2, _circleAltitudeDuration = 2;
    [Authored] Animator _animator = null!;
    /// <summary>The figure, which leans into turns and lags behind in a landing.</summary>
    [Authored] Transform _visual = null!;

    Vector3 _circleCentre;
    float _circleRadius, _circleTargetRadius, _circleTargetAltitude, _circleAltitudeSpeed, _circlingDirection, _angle;
    float _bank;

    protected override void OnLateFrame()
    {
        var share = 1 - MathF.Exp(-SettlingRate * Clock.Delta);
        _visual.SetLocalPose(_visual.LocalPosition * (1 - share),
            Quaternion.Slerp(_visual.LocalRotation, Angles.FromEuler(0, 0, _bank), share));
        _bank = 0;
    }

    public void Initialize()
    {
        var at = Transform.Position;
        Transform.Position = new(Or(at.X, 0), Or(at.Y, _cruisingAltitude), Or(at.Z, 0));

        static float Or(float value, float fallback) => float.IsNaN(value) ? fallback : value;
    }

    /// <summary>One step; true when the target was within reach already.</summary>
    public bool MoveTo(Vector3 target)
    {
        var position = Transform.Position;
        var distance = Vector3.Distance(position, target);
        if (distance <= Reach) return true;
        var aim = distance > DescentDistance
            ? (position + (target - position).Direction() * LookAhead) with { Y = _cruisingAltitude }
            : target;
        var rotation = Angles.TurnTowards(Transform.Rotation, Angles.LookRotation(aim - position), _rotationSpeed * Clock.Delta);
        // In a fast game one step is longer than the reach is wide.
        Step(position + Vector3.Transform(Vector3.UnitZ, rotation) * Math.Min(_speed * Clock.Delta, distance), rotation);
        return false;
    }

    /// <summary>Around the place where the bird is now. It never descends to circle.</summary>
    public void BegingCirclePoint()
    {
        _circleCentre = Transform.Position;
        (_circleRadius, _circleTargetRadius) = (0, _circlingRadiusRange.ReturnRandom());
        _circlingDirection = Dice.Shared.Range(0, 2) == 0 ? -1 : 1;
        _angle = Transform.Rotation.Euler().Y * Angles.ToRadians;
        _circleTargetAltitude = Math.Max(_circleCentre.Y, _cruisingAltitude + _circlingAltitudeOffsetRange.ReturnRandom());
        _circleAltitudeSpeed = (_circleTargetAltitude - _circleCentre.Y) / _circleAltitudeDuration;
    }

    /// <summary>One step of a spiral that widens and climbs to the circle.</summary>
    public void CirclePoint()
    {
        if (Clock.Delta <= 0) return;
        _circleRadius = Math.Min(_circleRadius + _circleRadiusIncreaseSpeed * Clock.Delta, _circleTargetRadius);
        _angle += _speed / Math.Max(_circleRadius, TightestCircle) * Clock.Delta * _circlingDirection;
        var height = Math.Min(Transform.Position.Y + _circleAltitudeSpeed * Clock.Delta, _circleTargetAltitude);
        var (sin, cos) = MathF.SinCos(_angle);
        var next = new Vector3(_circleCentre.X + sin * _circleRadius, height, _circleCentre.Z + cos * _circleRadius);
        Step(next, Angles.LookRotation(next - Transform.Position));
    }

    /// <summary>The bird is on its place at once; its figure glides the last metres after it.</summary>
    public bool Land(AttachableSlots spots)
    {
        var (position, rotation) = (_visual.Position, _visual.Rotation);
        if (!spots.Attach(Transform)) return false;
        (_visual.Position, _visual.Rotation) = (position, rotation);
        return true;
    }

    void Step(Vector3 position, Quaternion rotation)
    {
        var turn = Angles.Delta(Transform.Rotation.Euler().Y, rotation.Euler().Y);
        if (Clock.Delta > 0) _bank = Math.Clamp(-turn / Clock.Delta / 2, -DeepestBank, DeepestBank);
        (Transform.Position, Transform.Rotation) = (position, rotation);
        _animator.SetFloat("VerticalVelocity", Transform.Forward.Y * _speed);
    }
}
