namespace WrackleGame;

/// <summary>
/// Makes a figure move as a person does. Its legs keep the pace of the ground that it covers; and where the rules turn a drifter
/// at once, or put it on a nearby place of work, the figure turns and walks after it. Those who share a path or a shelf don't
/// walk and stand inside one another.
/// </summary>
[Order(200)] // After all that may move a drifter late in the frame.
public sealed partial class DrifterGait : Component
{
    const string PaceParameter = "Pace", RunningParameter = "Running", CarryingParameter = "Carrying", HopParameter = "Hop";
    const int IntoWater = 1, OutOfWater = 2;

    /// <summary>In metres: less is the deck's own motion.</summary>
    const float ShortestWalk = 0.2f;

    /// <summary>In metres a second: whoever is faster was put there, and didn't run.</summary>
    const float FastestPace = 15;

    [Authored] DrifterRig _rig = null!;
    [Authored] BlobShadow _shadow = null!;

    /// <summary>Degrees a second.</summary>
    [Authored] float _turnSpeed = 720;

    /// <summary>Seconds in which the legs follow a change of pace.</summary>
    [Authored] float _paceLag = 0.08f;

    /// <summary>Below the first it stops running, above the second it begins; in between it goes on as it was.</summary>
    [Authored] RangedFloat _runningPace = new(1.3f, 2.6f);

    [Authored] float _stillPace = 0.4f;
    [Authored] float _catchUpPace = 2.2f;

    /// <summary>Who is put farther away than this is simply there.</summary>
    [Authored] float _longestCatchUp = 4;

    Agent? _agent;
    Vector3 _lastPosition, _lastClimbed, _behind, _shown;
    float _heading;
    bool _isSettled, _wasOnGround, _wasMoving, _isRunning;

    public float Pace { get; private set; }

    /// <summary>How far the figure has gone up somewhere without its drifter.</summary>
    public Vector3 Climbed { get; set; }

    /// <summary>Also between two jobs, when the drifter is idle for a frame or two: the figure stays in its stride.</summary>
    public bool IsStillWalking => IsCatchingUp || (Pace > _stillPace && _agent!.CurrentActivity == Activity.Idling);

    bool IsCatchingUp => !_behind.Near(Vector3.Zero);

    Animator Animator => _rig.MeshAnimator.Animator;

    protected override void OnStarted()
    {
        _agent = GetInParents<Agent>();
        // In a portrait there is nobody to follow.
        Enabled = _agent.Exists();
        if (Enabled) JoinOthers();
    }

    protected override void OnLateFrame()
    {
        var agent = _agent!;
        if (!_isSettled) Settle(agent);
        if (Clock.Delta > 0) Move(agent);
        _shown = agent.Transform.Position + _behind + _aside + Climbed;
        if (agent.IsInWater) _shown.Y += Waves.LiftAt(_shown.X, _shown.Z);
        Transform.Position = _shown;
    }

    protected override void OnDestroyed() => Figures.Value.Remove(this);

    void Move(Agent agent)
    {
        KeepApart(agent);
        Follow(agent);
        Turn(agent);
        _isRunning = Pace > (_isRunning ? _runningPace.Minimum : _runningPace.Maximum);
        Animator.SetFloat(PaceParameter, Pace);
        Animator.SetBool(RunningParameter, _isRunning);
        Animator.SetBool(CarryingParameter, _rig.AnimationTools.IsCarrying);
        // Known before the hop begins, which always leads to the other element.
        if (agent.CurrentActivity != Activity.Transitioning)
            Animator.SetInt(HopParameter, agent.IsInWater ? OutOfWater : IntoWater);
        _rig.MeshAnimator.UpdateAnimator();
        _shadow.Enabled = !agent.IsInWater && agent.CurrentActivity is not (Activity.Transitioning or Activity.Sleeping);
    }

    // A game may begin paused, and nobody must be seen standing on the water meanwhile.
    void Settle(Agent agent)
    {
        (_isSettled, _lastPosition, _heading) = (true, agent.Transform.Position, agent.Transform.Rotation.Euler().Y);
        _rig.MeshAnimator.UpdateAnimator();
        Animator.SetFloat(PaceParameter, 0);
        Animator.Settle();
    }

    void Follow(Agent agent)
    {
        var moved = agent.Transform.Position - _lastPosition;
        var (distance, wasBehind) = (moved.Leveled().Length(), _behind);
        var isOnGround = agent.IsAlive && !agent.IsInWater && !agent.Boat.Exists();
        var isMoving = agent.CurrentActivity is Activity.Moving or Activity.MovingWithItem or Activity.Transitioning;
        var hasWalked = (isMoving || _wasMoving) && distance < FastestPace * Clock.Delta;
        if (!hasWalked && distance > ShortestWalk) _behind -= moved;
        _behind = isOnGround && _wasOnGround && _behind.Length() < _longestCatchUp
            ? Numbers.MoveTowards(_behind, Vector3.Zero, _catchUpPace * Clock.Delta)
            : Vector3.Zero;
        (_lastPosition, _wasOnGround, _wasMoving) = (agent.Transform.Position, isOnGround, isMoving);

        var pace = (moved + _behind - wasBehind + Climbed - _lastClimbed).Leveled().Length() / Clock.Delta;
        _lastClimbed = Climbed;
        if (pace < FastestPace) Pace = Numbers.Lerp(Pace, pace, Clock.Delta / (Clock.Delta + _paceLag));
    }

    void Turn(Agent agent)
    {
        var way = -_behind.Leveled();
        var facesWay = way.Length() > ShortestWalk && agent.Navigator.State == NavigatorState.Idling;
        // Who has nothing to face stays turned as it arrived.
        if (facesWay && agent.CurrentActivity == Activity.Idling) agent.Transform.Rotation = Angles.LookRotation(way);
        var own = agent.Transform.Rotation.Euler().Y;
        _heading = Angles.MoveTowards(_heading, facesWay ? Angles.LookRotation(way).Euler().Y : own, _turnSpeed * Clock.Delta);
        Transform.LocalRotation = Angles.FromEuler(0, Angles.Delta(own, _heading), 0);
    }
}
