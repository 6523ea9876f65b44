using Gear = WrackleGame.MouseMovementCursorProperties.Gear;

namespace WrackleGame;

/// <summary>
/// The body that is steered over the chart and runs against landmarks. It goes by real time, so the town sails as fast at every
/// game speed and while time stands still. Its x and y are the chart's x and z, and it turns against the clock.
/// </summary>
[Order(-795)]
public sealed class WorldMapTownheartPhycis2D : Component
{
    public enum Modes { MoveTo = 0, Velocity = 1, Force = 2 }

    /// <summary>So large beside the mass of 1 that grazing a landmark doesn't spin the town.</summary>
    const float Inertia = 1e5f;
    /// <summary>Metres and degrees a second below which a coasting town has stopped.</summary>
    const float RestingSpeed = 0.5f;
    /// <summary>From the town to the mark that the stick sets.</summary>
    const float IndicatorDistance = 150;

    [Authored] Modes _mode;
    /// <summary>The more, the sooner a pushed town has its speed and loses it again.</summary>
    [Authored] float _drag = 2.5f, _defaultAngulareDrag = 10, _keyAngularDrag = 3, _mouseAngularDrag = 20;
    /// <summary>For a target straight behind.</summary>
    [Authored] float _mouseRotationSpeedMultiplier = 2.5f;
    [Authored] float _ozoneShieldRadius = 36;
    [Authored] public CtlmapAction Forward = new(), Backward = new(), RotateLeft = new(), RotateRight = new();

    WorldMap _worldMap = null!;
    FlatBody _body = null!;
    Vector2? _mouseMovementTarget;
    Vector2 _force;
    float _torque, _distanceMoved;

    public Vector3 Position => _body.Position.Vector3TopDown(0);
    public Quaternion Rotation => Angles.FromEuler(0, -_body.Rotation, 0);
    public Gear Gear { get; private set; }

    /// <summary>The right stick points where to sail, as the held pointer does.</summary>
    public bool FollowsStick { get; set; }

    /// <summary>It was steered in this frame.</summary>
    public bool ProcessedInput { get; private set; }

    /// <summary>What the player wants of it in this frame, whether or not it does that: to turn, to make way, or both.</summary>
    public (bool Turn, bool Way) Helm { get; private set; }

    /// <summary>It made more than half its speed in this frame.</summary>
    public bool Moved { get; private set; }

    Vector2 Ahead => Vector3.Transform(Vector3.UnitZ, Rotation).Vector2TopDown();
    public bool IsCoasting => _body.Velocity.Length() > RestingSpeed || MathF.Abs(_body.AngularVelocity) > RestingSpeed;

    public void Initialize(WorldMap worldMap)
    {
        (_worldMap, _body) = (worldMap, worldMap.Bodies.Add(Vector2.Zero));
        _body.Damping = _drag;
        worldMap.Bodies.Steering.Add(Push);
    }

    protected override void OnEnabled() => SetVelocity(0, 0);

    protected override void OnFrame()
    {
        var seconds = Clock.UnscaledDelta;
        if (seconds <= 0) return;
        (ProcessedInput, Moved, Helm, _force, _torque) = (false, false, default, Vector2.Zero, 0);
        _body.AngularDamping = _defaultAngulareDrag;
        Steer(seconds);
        // Not stepped at rest, or a landmark that the town has built up to would shove it away.
        if (!ProcessedInput && !IsCoasting)
        {
            SetVelocity(0, 0);
            return;
        }
        var from = _body.Position;
        _worldMap.Bodies.Step(seconds);
        var distance = Vector2.Distance(from, _body.Position);
        _distanceMoved += distance;
        Moved = distance > _worldMap.MovementSpeed * 0.5f * seconds;
        _worldMap.Townheart.SetPositionAndRotation(Position, Rotation);
    }

    /// <summary>The way that nobody has paid for yet.</summary>
    public float TakeDistanceMoved()
    {
        var distance = _distanceMoved;
        _distanceMoved = 0;
        return distance;
    }

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation) =>
        (_body.Position, _body.Rotation) = (position.Vector2TopDown(), -rotation.Euler().Y);

    public void SetVelocity(float forwardSpeed, float angularSpeed) =>
        (_body.Velocity, _body.AngularVelocity) = (Ahead * forwardSpeed, angularSpeed);

    public void SetMouseMovementTargetAndDirection(Vector3 target, Gear gear) =>
        (_mouseMovementTarget, Gear) = (target.Vector2TopDown(), gear);

    public void StopMouseMovement() => _mouseMovementTarget = null;

    public void SetFootprint(IEnumerable<WorldMapConstruction> pieces, bool hasShield)
    {
        _body.ClearShapes();
        foreach (var piece in pieces) _body.AddOutline(piece.Polygon);
        if (hasShield) _body.AddDisc(_ozoneShieldRadius);
        _body.SetMass(1, Inertia);
    }

    void Steer(float seconds)
    {
        // Behind a window that stops the game the arrow keys are that window's.
        if (UIManager.IsPaused) return;
        var input =
            WrackleInputManager.GetMovementInput(RotateLeft, RotateRight, Backward, Forward) + WrackleTouchInput.MapSteering;
        if (_worldMap.IsTownMovementBlocked)
        {
            Helm = (input.X != 0, input.Y != 0);
            return;
        }
        if (input.LengthSquared() > 0) MoveWithKeys(Vector2.Clamp(input, -Vector2.One, Vector2.One), seconds);
        if (WrackleInputManager.IsJoystick && FollowsStick) MoveWithJoystick(seconds);
        if (_mouseMovementTarget is { } target && !WrackleInputManager.IsJoystick) MoveTowards(target, Gear, 1, seconds);
    }

    void MoveWithKeys(Vector2 input, float seconds)
    {
        // The same keys move the selection among the buttons round the chart.
        EventSystem.Current.OrNull()?.Select(null);
        if (!input.X.Near(0) && !input.Y.Near(0)) _body.AngularDamping = _keyAngularDrag;
        ApplyMovementAndRotation(input.Y * _worldMap.MovementSpeed, -input.X * _worldMap.RotationSpeed, seconds);
    }

    void MoveWithJoystick(float seconds)
    {
        var (stick, view) = (WrackleInputManager.GetRightStick(), _worldMap.WorldCameraController.Transform);
        var indicator = _worldMap.Townheart.DirectionIndicator;
        indicator.SceneObject.SetActive(stick.LengthSquared() > 0);
        if (!indicator.SceneObject.ActiveSelf) return;
        var way = (view.Right * stick.X + view.Forward * stick.Y).Direction();
        (indicator.Position, indicator.Rotation) = (Position + way * IndicatorDistance, Angles.LookRotation(way));
        MoveTowards(indicator.Position.Vector2TopDown(), Gear.Forward, stick.Length().Clamp01(), seconds);
    }

    void MoveTowards(Vector2 target, Gear gear, float throttle, float seconds)
    {
        var angle = Angles.Signed(gear == Gear.Reverse ? -Ahead : Ahead, target - _body.Position);
        var fastest = _worldMap.RotationSpeed * Numbers.Lerp(1, _mouseRotationSpeedMultiplier, MathF.Abs(angle) / 180);
        var direction = gear switch { Gear.Forward => 1, Gear.Neutral => 0, _ => -1 };
        _body.AngularDamping = _mouseAngularDrag;
        var rotation = Math.Clamp(angle / MathF.Max(seconds, 1 / _mouseAngularDrag), -fastest, fastest);
        ApplyMovementAndRotation(_worldMap.MovementSpeed * direction * throttle, rotation, seconds);
    }

    /// <summary>A town that makes no way has no steerage either.</summary>
    void ApplyMovementAndRotation(float movement, float rotation, float seconds)
    {
        Helm = (rotation != 0, movement != 0);
        movement = Engine.ReturnMoveableDistance(movement);
        if (movement == 0) return;
        ProcessedInput = true;
        switch (_mode)
        {
            case Modes.Force:
                // Just what the drag takes at that speed.
                (_force, _torque) = (Ahead * movement * _drag, rotation * Angles.ToRadians * Inertia * _body.AngularDamping);
                break;
            case Modes.Velocity:
                SetVelocity(movement, rotation);
                break;
            default:
                _body.MoveTo(_body.Position + Ahead * movement * seconds);
                _body.Rotation += rotation * seconds;
                break;
        }
    }

    void Push(float seconds)
    {
        // Within a step the drag also takes its share of the push itself.
        _body.AddForce(_force / (1 - _drag * seconds));
        _body.AddTorque(_torque / (1 - _body.AngularDamping * seconds));
    }
}
