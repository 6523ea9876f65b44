namespace WrackleGame;

/// <summary>
/// Makes a figure move as its drifter does: its legs keep the pace of the ground that is covered, and where the rules turn the
/// drifter at once, the figure turns after it.
/// </summary>
public sealed class DrifterGait : Component
{
    const string PaceParameter = "Pace", CarryingParameter = "Carrying", HopParameter = "Hop";
    const int IntoWater = 1, OutOfWater = 2;

    /// <summary>In metres a second: whoever is faster was put there, and didn't run.</summary>
    const float FastestPace = 15;

    [Authored] DrifterRig _rig = null!;

    /// <summary>Degrees a second.</summary>
    [Authored] float _turnSpeed = 720;

    /// <summary>Seconds in which the legs follow a change of pace.</summary>
    [Authored] float _paceLag = 0.08f;

    Agent? _agent;
    Vector3 _lastPosition;
    float _heading;
    bool _isSettled;

    public float Pace { get; private set; }

    protected override void OnStarted()
    {
        _agent = GetInParents<Agent>();
        // In a portrait there is nobody to follow.
        Enabled = _agent.Exists();
    }

    protected override void OnLateFrame()
    {
        var agent = _agent!;
        if (!_isSettled) Settle();
        if (Clock.Delta <= 0) return;
        MeasurePace(agent.Transform.Position);
        Turn(agent.Transform.Rotation.Euler().Y);
        var animator = _rig.MeshAnimator.Animator;
        animator.SetFloat(PaceParameter, Pace);
        animator.SetBool(CarryingParameter, _rig.AnimationTools.IsCarrying);
        // Set before the hop begins, which is always to the other element.
        if (agent.CurrentActivity != Activity.Transitioning)
            animator.SetInt(HopParameter, agent.IsInWater ? OutOfWater : IntoWater);
    }

    // A game may begin paused, and nobody must be seen standing on the water meanwhile.
    void Settle()
    {
        (_isSettled, _lastPosition, _heading) = (true, Transform.Position, Transform.Rotation.Euler().Y);
        _rig.MeshAnimator.UpdateAnimator();
        _rig.MeshAnimator.Animator.SetFloat(PaceParameter, 0);
        _rig.MeshAnimator.Animator.Settle();
    }

    void MeasurePace(Vector3 position)
    {
        var pace = (position - _lastPosition).Leveled().Length() / Clock.Delta;
        _lastPosition = position;
        if (pace < FastestPace) Pace = Numbers.Lerp(Pace, pace, Clock.Delta / (Clock.Delta + _paceLag));
    }

    void Turn(float wanted)
    {
        _heading = Angles.MoveTowards(_heading, wanted, _turnSpeed * Clock.Delta);
        Transform.LocalRotation = Angles.FromEuler(0, Angles.Delta(wanted, _heading), 0);
    }
}
